// What the places where one plays have in common. A scene is 1440 x 2520: phones of every shape see its middle, slim
// ones all of its height, wide ones all of its width.
import { box, disc, fading, linear, path, radial, svg } from '../../Tools/svg_kit.mjs';

export const WIDTH = 1440, HEIGHT = 2520, HORIZON = 470;

export const repeat = (count, draw) => Array.from({ length: count }, (_, i) => draw(i)).join('');
// Always the same picture, so no Math.random.
export const any = i => Math.abs(Math.sin(i * 12.9898 + 4.1414) * 43758.5453) % 1;
export const between = (from, to, seed) => from + (to - from) * any(seed);
const n = value => +value.toFixed(1);

export const mixed = (a, b, part) => '#' + [1, 3, 5].map(at =>
  Math.round(parseInt(a.slice(at, at + 2), 16) * (1 - part) + parseInt(b.slice(at, at + 2), 16) * part).toString(16).padStart(2, '0')).join('');

// Light that fades out round a place; towards its end it may take on another colour.
export const light = (id, x, y, r, colour, peak = 1, last = colour) =>
  radial(id, fading(colour, peak).map(([at, , opacity]) => [at, mixed(colour, last, Math.min(1, at * 1.6)), opacity]), { gradientUnits: 'userSpaceOnUse', cx: x, cy: y, r });
export const area = (fill, more) => box(0, 0, WIDTH, HEIGHT, 0, { fill, ...more });
export const group = (more, body) => `<g${Object.entries(more).map(([key, value]) => ` ${key}="${value}"`).join('')}>${body}</g>`;

// A lamp's glow is a picture of its own colour over whatever it lights; "lit" names the gradient made by `glowing`.
export const glowing = (id, colour) => radial(id, fading(colour));
export const glow = (id, x, y, r, opacity = 1) => disc(n(x), n(y), n(r), { fill: `url(#${id})`, 'fill-opacity': opacity });

// ---- The ground, seen from above the table: u from the middle outwards, d how far away (1 is the picture's lower edge).

export const ground = (u, d) => [n(WIDTH / 2 + u / d), n(HORIZON + (HEIGHT - HORIZON) / d)];
export const tile = (u1, u2, d1, d2, more) =>
  path(`M${ground(u1, d1).join(' ')}L${ground(u2, d1).join(' ')}L${ground(u2, d2).join(' ')}L${ground(u1, d2).join(' ')}Z`, more);

// A part of a wall beside the road, from height h1 to h2.
export const wall = (u, d1, d2, h1, h2, more) => {
  const at = (d, h) => { const [x, y] = ground(u, d); return `${x} ${n(y - h / d)}`; };
  return path(`M${at(d1, h1)}L${at(d1, h2)}L${at(d2, h2)}L${at(d2, h1)}Z`, more);
};

// Stones in courses; those of one tone are one shape.
export function paving(tones, { from = 0.97, to = 6, depth = 0.05, width = 150, joint = 7, half = 5000 }) {
  const shapes = tones.map(() => '');
  for (let row = 0, d = from; d < to; row++, d += depth * Math.max(1, d / 2.4)) {
    const next = d + depth * Math.max(1, d / 2.4), wide = width * Math.max(1, d / 2.4), reach = Math.min(half, 760 * next);
    for (let u = -Math.ceil(reach / wide) * wide - (row % 2 ? wide / 2 : 0); u < reach; u += wide) {
      const [x1, y1] = ground(u + joint, d + 0.006), [x2] = ground(u + wide - joint, d + 0.006), [x3, y3] = ground(u + wide - joint, next), [x4] = ground(u + joint, next);
      shapes[Math.floor(any(row * 61 + u) * tones.length)] += `M${x1} ${y1}L${x2} ${y1}L${x3} ${y3}L${x4} ${y3}Z`;
    }
  }
  return shapes.map((d, i) => path(d, { fill: tones[i] })).join('');
}

// Bulbs on a cable that hangs from one point to the other.
export function bulbs(x1, y1, x2, y2, sag, count, lit, { size = 8, cable = '#120D1F', colour = '#FFF3CF', reach = 7 } = {}) {
  const at = t => [n(x1 + (x2 - x1) * t), n(y1 + (y2 - y1) * t + sag * 4 * t * (1 - t))];
  const line = path(`M${x1} ${y1}Q${(x1 + x2) / 2} ${(y1 + y2) / 2 + sag * 2} ${x2} ${y2}`, { fill: 'none', stroke: cable, 'stroke-width': size * 0.35 });
  return line + repeat(count, i => {
    const [x, y] = at((i + 0.5) / count);
    return glow(lit, x, y + size * 1.4, size * reach, 0.6) + box(x - size * 0.4, y, size * 0.8, size * 0.9, 1, { fill: cable })
      + `<ellipse cx="${x}" cy="${n(y + size * 1.7)}" rx="${size * 0.85}" ry="${size * 1.1}" fill="${colour}"/>`;
  });
}

export const stars = (count, below, seed = 0) => repeat(count, i =>
  disc(n(any(i + seed) * WIDTH), n(any(i + seed + 500) ** 1.3 * below), n(0.8 + any(i + 9) ** 4 * 2.6), { fill: '#fff', 'fill-opacity': n(0.25 + any(i + 3) * 0.7) }));

export const cloud = (x, y, width, height, fill, opacity, seed = 1) => {
  const id = `cloud${Math.round(x)}-${Math.round(y)}`;
  return radial(id, fading(fill, opacity * 1.5)) + repeat(9, i =>
    `<ellipse cx="${n(x + (i - 4) * width / 9 + between(-20, 20, seed + i))}" cy="${n(y + between(-0.4, 0.4, seed + i + 20) * height)}" rx="${n(width * between(0.16, 0.36, seed + i + 40))}" ry="${n(height * between(0.35, 0.8, seed + i + 60))}" fill="url(#${id})"/>`);
};

// Over a whole screen a blur takes seconds, unless it looks no further than it must.
export const soften = (id, deviation, more = 0.12) =>
  `<filter id="${id}" x="${-more}" y="${-more}" width="${1 + 2 * more}" height="${1 + 2 * more}" color-interpolation-filters="sRGB"><feGaussianBlur stdDeviation="${deviation}"/></filter>`;

const shared = `${soften('soft20', 20, 0.3)}${radial('shade', fading('#08051A', 0.85))}
  ${linear('above', [[0, '#03040F', 0.5], [1, '#03040F', 0]])}${linear('below', [[0, '#03040F', 0], [0.55, '#03040F', 0.55], [1, '#03040F', 0.82]])}`;

// The place around the table. The buttons lie over the picture's lower end, the table's name over its upper one: both
// are kept dark and quiet.
export const scene = (defs, body, table) => svg(WIDTH, HEIGHT, `<defs>${shared}${defs}</defs>${body}
  ${box(0, 0, WIDTH, 420, 0, { fill: 'url(#above)' })}${box(0, 1620, WIDTH, 900, 0, { fill: 'url(#below)' })}${table}`, { 'data-jpeg': 88 });

// The same place without its table, as a smaller picture.
export const view = ({ defs, body }, width, height, { x = 250, y = 60, size = 900 } = {}) => svg(width, height,
  `<defs>${shared}${defs}</defs>${body}`, { viewBox: `${x} ${y} ${size} ${n(size * height / width)}`, 'data-jpeg': 88 });
