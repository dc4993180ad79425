// Chips of every value: lying flat as seen from above (chip_...), and one from the player's side (pile_...), for heaps in
// which each lies 15 units of 96 above the one before. stack_... are three of a colour at once.
import { disc, linear, path, place, point, radial, suits, svg } from '../../../../Tools/svg_kit.mjs';

// light, colour, dark, spots
const colours = {
  white: ['#FFFFFF', '#E4E7F2', '#8D95B4', '#4A6CF0'],
  red: ['#FF6A78', '#D81F42', '#7E0A28', '#FFFFFF'],
  blue: ['#6FA0FF', '#2456E0', '#122A7C', '#FFFFFF'],
  green: ['#58DE98', '#129A56', '#055030', '#FFFFFF'],
  black: ['#5E668C', '#262B4A', '#0C0F22', '#FFD98A'],
  purple: ['#C48CFF', '#7B36DC', '#3C1680', '#FFFFFF'],
  orange: ['#FFB566', '#F0741E', '#8C3608', '#FFFFFF'],
  pink: ['#FFA6CF', '#EE4A98', '#8A1A58', '#FFFFFF'],
  teal: ['#7AF0EC', '#14A3AE', '#06545E', '#FFFFFF'],
  gold: ['#FFF0B0', '#F2B233', '#8E5410', '#7A1038'],
};
const values = {
  1: 'white', 5: 'red', 10: 'blue', 25: 'green', 50: 'orange', 100: 'black', 500: 'purple', '1K': 'gold', '5K': 'pink', '10K': 'teal',
  '25K': 'green', '50K': 'orange', '100K': 'blue', '500K': 'purple', '1M': 'red', '10M': 'black', '100M': 'gold',
};

const arc = (cx, cy, outer, inner, from, to, squash = 1) => {
  const at = (radius, angle) => { const [x, y] = point(0, 0, radius, angle); return `${(cx + x).toFixed(2)} ${(cy + y * squash).toFixed(2)}`; };
  return `M${at(outer, from)}A${outer} ${outer * squash} 0 0 1 ${at(outer, to)}L${at(inner, to)}A${inner} ${inner * squash} 0 0 0 ${at(inner, from)}Z`;
};
const oval = (cx, cy, rx, squash, more) => `<ellipse cx="${cx}" cy="${cy}" rx="${rx}" ry="${(rx * squash).toFixed(2)}"${Object.entries(more).map(([key, value]) => ` ${key}="${value}"`).join('')}/>`;

const defs = ([light, base, dark, spot]) => `<defs>${linear('body', [[0, light], [0.5, base], [1, base]], { x2: 0.4 })}${radial('inlay', [[0, light], [0.55, base], [1, dark]], { cx: 0.4, cy: 0.3, r: 0.85 })}
  ${linear('spot', [[0, spot], [1, spot, 0.86]])}${linear('sheen', [[0, '#fff', 0.75], [0.45, '#fff', 0.08], [1, '#000', 0.3]], { x2: 0.5 })}${linear('side', [[0, dark, 0.75], [0.3, '#fff', 0.16], [0.62, dark, 0], [1, dark, 0.85]], { x2: 1, y2: 0 })}${radial('soft', [[0, '#000', 0.7], [0.84, '#000', 0.55], [1, '#000', 0]])}</defs>`;

// The top of a chip: eight spots on its edge, a ring of dashes, and an inlay with its value.
function top(cx, cy, r, squash, [light, base, dark, spot], label) {
  const ink = base === '#E4E7F2' ? '#2A3F9C' : '#FFFFFF', size = label ? [0, 0.62, 0.56, 0.44, 0.36][label.length] * r : 0;
  const emblem = label
    ? `<text x="0" y="${(size * 0.36).toFixed(1)}" font-family="Lato" font-weight="900" font-size="${size.toFixed(1)}" text-anchor="middle" fill="${ink}">${label}</text>`
    : place(-0.26 * r, -0.27 * r, 0.0052 * r, path(suits.s, { fill: ink }));
  return oval(cx, cy, r, squash, { fill: 'url(#body)' })
    + Array.from({ length: 8 }, (_, i) => path(arc(cx, cy, r, r * 0.74, i * 45 + 11, i * 45 + 34, squash), { fill: 'url(#spot)' })).join('')
    + oval(cx, cy, r * 0.74, squash, { fill: dark, 'fill-opacity': 0.5 }) + oval(cx, cy + 0.6, r * 0.7, squash, { fill: base })
    + Array.from({ length: 16 }, (_, i) => path(arc(cx, cy, r * 0.685, r * 0.63, i * 22.5 + 4, i * 22.5 + 15, squash), { fill: spot, 'fill-opacity': 0.75 })).join('')
    + oval(cx, cy, r * 0.585, squash, { fill: '#000', 'fill-opacity': 0.3 }) + oval(cx, cy + 0.8, r * 0.565, squash, { fill: 'url(#inlay)' })
    + `<g transform="translate(${cx} ${cy}) scale(1 ${squash})"><g transform="translate(0 1.4)" opacity=".35">${emblem.replaceAll(ink, dark)}</g>${emblem}</g>`
    + oval(cx, cy, r * 0.985, squash, { fill: 'none', stroke: 'url(#sheen)', 'stroke-width': r * 0.045 });
}

const chip = (colour, label) => svg(104, 104, `${defs(colour)}${disc(64, 69, 58, { fill: 'url(#soft)' })}
  ${disc(64, 66, 56, { fill: colour[2] })}${top(64, 61, 56, 1, colour, label)}`, { viewBox: '0 0 128 128' });

const R = 44, SQUASH = 0.56, STEP = 15;
const edge = (cy, colour, turn) => {
  const side = (from, to, more) => {
    const [x1, y1] = point(0, 0, R, from), [x2, y2] = point(0, 0, R, to);
    return path(`M${48 + x1} ${(cy + y1 * SQUASH).toFixed(2)}A${R} ${R * SQUASH} 0 0 1 ${48 + x2} ${(cy + y2 * SQUASH).toFixed(2)}v${STEP}A${R} ${R * SQUASH} 0 0 0 ${48 + x1} ${(cy + y1 * SQUASH + STEP).toFixed(2)}Z`, more);
  };
  return side(0, 180, { fill: colour[1] }) + [-34, 11, 56, 101, 146].map(at => [Math.max(0, at + turn), Math.min(180, at + 23 + turn)]).filter(([a, b]) => b > a).map(([a, b]) => side(a, b, { fill: colour[3] })).join('')
    + side(0, 180, { fill: 'url(#side)' }) + path(`M${48 - R} ${cy + STEP}A${R} ${R * SQUASH} 0 0 0 ${48 + R} ${cy + STEP}`, { fill: 'none', stroke: colour[2], 'stroke-width': 1.6 });
};
const pile = (colour, count) => {
  const low = 96 - R * SQUASH - STEP - 4 + (count - 1) * STEP, height = 96 + (count - 1) * STEP;
  return svg(96, height, `${defs(colour)}${oval(49, low + STEP + 1, R + 3, SQUASH, { fill: 'url(#soft)' })}
    ${Array.from({ length: count }, (_, i) => edge(low - i * STEP, colour, (i * 17) % 29 - 12)).join('')}${top(48, low - (count - 1) * STEP, R, SQUASH, colour)}`);
};

export default {
  ...Object.fromEntries(Object.entries(colours).flatMap(([name, colour]) => [[`chip_${name}`, chip(colour)], [`pile_${name}`, pile(colour, 1)], [`stack_${name}`, pile(colour, 3)]])),
  ...Object.fromEntries(Object.entries(values).flatMap(([value, name]) => [[`chip_${value}`, chip(colours[name], value)], [`pile_${value}`, pile(colours[name], 1)]])),
};
