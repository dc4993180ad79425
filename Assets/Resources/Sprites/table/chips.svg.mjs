// Chips seen from above, and as small stacks seen from the player's side.
import { blur, disc, linear, path, point, svg } from '../../../../Tools/svg_kit.mjs';

const colours = {
  red: ['#F25566', '#C81F3C', '#7E0F27'],
  blue: ['#5B8CFF', '#2B55D9', '#17307F'],
  green: ['#3FCB80', '#14924F', '#075A30'],
  black: ['#5A638F', '#2A3054', '#11152B'],
  purple: ['#B376FF', '#7C3BD6', '#451C84'],
  gold: ['#FFE08A', '#EFAE35', '#95601A'],
};

const wedge = (cx, cy, outer, inner, from, to, squash = 1) => {
  const flat = (radius, angle) => {
    const [x, y] = point(0, 0, radius, angle);
    return `${(cx + x).toFixed(2)} ${(cy + y * squash).toFixed(2)}`;
  };
  return `M${flat(outer, from)}A${outer} ${outer * squash} 0 0 1 ${flat(outer, to)}L${flat(inner, to)}A${inner} ${inner * squash} 0 0 0 ${flat(inner, from)}Z`;
};

const marks = (cx, cy, outer, inner, squash) => Array.from({ length: 6 }, (_, i) =>
  path(wedge(cx, cy, outer, inner, i * 60 + 15, i * 60 + 45, squash), { fill: '#fff', 'fill-opacity': 0.95 })).join('');

const defs = ([light, base]) => `<defs>${linear('face', [[0, light], [1, base]])}${linear('rim', [[0, '#fff', 0.7], [0.5, '#fff', 0.1], [1, '#000', 0.25]])}${blur('soft', 2)}</defs>`;

const chip = colour => svg(96, 96, `${defs(colour)}
  ${disc(48, 50.5, 40, { fill: '#000', 'fill-opacity': 0.5, filter: 'url(#soft)' })}
  ${disc(48, 49, 42, { fill: colour[2] })}
  ${disc(48, 46, 42, { fill: 'url(#face)' })}
  ${marks(48, 46, 42, 32.5, 1)}
  ${disc(48, 46, 27, { fill: colour[2], 'fill-opacity': 0.35 })}
  ${disc(48, 46, 27, { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.85, 'stroke-width': 2.5 })}
  ${path('M48 31L51.6 42.4L63 46L51.6 49.6L48 61L44.4 49.6L33 46L44.4 42.4Z', { fill: '#fff', 'fill-opacity': 0.92 })}
  ${disc(48, 46, 41, { fill: 'none', stroke: 'url(#rim)', 'stroke-width': 2 })}`);

function stack(colour, count) {
  const rx = 38, squash = 0.62, ry = rx * squash, step = 11, bottom = 63;
  let layers = '';
  for (let i = 0; i < count; i++) {
    const y = bottom - i * step;
    const side = (from, to, more) => {
      const at = angle => point(0, 0, rx, angle);
      const [x1, y1] = at(from), [x2, y2] = at(to);
      return path(`M${48 + x1} ${y + y1 * squash}A${rx} ${ry} 0 0 1 ${48 + x2} ${y + y2 * squash}v-${step - 1}A${rx} ${ry} 0 0 0 ${48 + x1} ${y + y1 * squash - step + 1}Z`, more);
    };
    layers += side(0, 180, { fill: colour[1] });
    for (const at of [8, 52, 96, 140]) layers += side(at + i * 7, at + 24 + i * 7, { fill: '#fff', 'fill-opacity': 0.92 });
    layers += path(`M${48 - rx} ${y}A${rx} ${ry} 0 0 0 ${48 + rx} ${y}`, { fill: 'none', stroke: colour[2], 'stroke-width': 2, 'stroke-opacity': 0.9 });
  }
  const top = bottom - count * step + 1, ellipse = (scale, more) =>
    `<ellipse cx="48" cy="${top}" rx="${rx * scale}" ry="${ry * scale}"${Object.entries(more).map(([key, value]) => ` ${key}="${value}"`).join('')}/>`;
  return svg(96, 96, `${defs(colour)}
    <ellipse cx="48" cy="${bottom + 1.5}" rx="${rx + 2}" ry="${ry + 1}" fill="#000" fill-opacity=".5" filter="url(#soft)"/>
    ${layers}${ellipse(1, { fill: 'url(#face)' })}${marks(48, top, rx, rx * 0.76, squash)}
    ${ellipse(0.62, { fill: colour[2], 'fill-opacity': 0.35 })}${ellipse(0.62, { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.85, 'stroke-width': 2 })}
    ${ellipse(0.985, { fill: 'none', stroke: 'url(#rim)', 'stroke-width': 1.5 })}`);
}

export default Object.fromEntries(Object.entries(colours).flatMap(([name, colour]) => [
  [`chip_${name}`, chip(colour)],
  [`stack_${name}`, stack(colour, 3)],
]));
