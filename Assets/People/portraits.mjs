import { blur, box, disc, fading, linear, radial, svg } from '../../Tools/svg_kit.mjs';
import { cast } from './cast.mjs';
import { EYES, FRAME, MOUTH, layers, many } from './people.mjs';

const any = i => Math.abs(Math.sin(i * 12.9898) * 43758.5453) % 1;

// A room out of focus: light from one side, something tall and dark, lamps as soft discs.
const room = ([light, deep, lamp], seed) => `${linear('wall', [[0, light], [1, deep]], { x1: 0.1, x2: 0.7 })}${radial('sun', fading(lamp, 0.9))}${blur('far', 9)}${blur('near', 1.6)}
  ${box(0, 0, 320, 320, 0, { fill: 'url(#wall)' })}<g filter="url(#far)">${box(20 + any(seed) * 200, 40, 70, 300, 8, { fill: deep, 'fill-opacity': 0.55 })}${box(10 + any(seed + 3) * 220, 20, 90, 110, 8, { fill: lamp, 'fill-opacity': 0.4 })}</g>
  ${disc(70, 60, 210, { fill: 'url(#sun)', 'fill-opacity': 0.7 })}
  <g filter="url(#near)">${many(11, i => disc((any(seed * 7 + i) * 320).toFixed(0), (any(seed * 5 + i + 40) * 220).toFixed(0), (7 + any(i + seed) * 17).toFixed(0), { fill: lamp, 'fill-opacity': (0.14 + any(i * 3 + seed) * 0.3).toFixed(2) }))}</g>`;

// What lies behind a person, half as fine: it is out of focus anyway.
export const rooms = Object.fromEntries(cast.map((person, i) => [`${i + 1}`, svg(160, 160, room(person.room, i + 1), { viewBox: FRAME.join(' '), 'data-jpeg': 86 })]));

const cut = ([x, y, width, height], defs, body, scale = 1) => svg(width * scale, height * scale, `<defs>${defs}</defs>${body}`, { viewBox: `${x} ${y} ${width} ${height}` });

export const faces = Object.fromEntries(cast.flatMap((person, i) => {
  const { defs, figure, eyes, lids, mouth, smile, talk } = layers(person), name = `${i + 1}`;
  return [
    [name, cut(FRAME, defs, figure, 320 / FRAME[2])],
    [`${name}_eyes`, cut(EYES, defs, eyes)], [`${name}_lids`, cut(EYES, defs, lids)],
    [`${name}_mouth`, cut(MOUTH, defs, mouth)], [`${name}_smile`, cut(MOUTH, defs, smile)], [`${name}_talk`, cut(MOUTH, defs, talk)],
  ];
}));

// The whole picture, smiling, as a round one of 200.
export const avatar = number => {
  const person = cast[number - 1], { defs, figure, eyes, mouth, smile } = layers(person);
  return svg(200, 200, `<defs>${defs}<clipPath id="disc">${disc(160, 150, 129)}</clipPath></defs><g clip-path="url(#disc)">${room(person.room, number)}${figure}${eyes}${number % 3 ? mouth : smile}</g>
    ${disc(160, 150, 127, { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.3, 'stroke-width': 4 })}`, { viewBox: FRAME.join(' ') });
};
