// What the pictures on the album's cards have in common: 288 x 336, with the thing itself large in the middle, lit from
// above, before a sky of its set's colours.
import { box, disc, fading, linear, path, polygon, radial, svg } from '../../../../Tools/svg_kit.mjs';

export const WIDTH = 288, HEIGHT = 336;

export const repeat = (count, draw) => Array.from({ length: count }, (_, i) => draw(i)).join('');
// Always the same picture, so no Math.random.
export const any = i => Math.abs(Math.sin(i * 12.9898 + 4.1414) * 43758.5453) % 1;
export const oval = (cx, cy, rx, ry, fill, more = {}) =>
  `<ellipse cx="${cx}" cy="${cy}" rx="${rx}" ry="${ry}" fill="${fill}"${Object.entries(more).map(([key, value]) => ` ${key}="${value}"`).join('')}/>`;
export const line = (d, stroke, width, more = {}) =>
  path(d, { fill: 'none', stroke, 'stroke-width': width, 'stroke-linecap': 'round', 'stroke-linejoin': 'round', ...more });
export const turned = (degrees, x, y, body) => `<g transform="rotate(${degrees} ${x} ${y})">${body}</g>`;
export const sparkle = (x, y, size, fill = '#fff') => path(polygon(x, y, [size, size * 0.2], 8), { fill });
export const shadow = (x, y, rx, ry = 9) => oval(x, y, rx, ry, '#080420', { 'fill-opacity': 0.34 });

export const GOLD = [[0, '#FFF6CC'], [0.35, '#FFD366'], [0.7, '#EE9C2E'], [1, '#A85A18']];
export const gold = linear('gold', GOLD) + linear('goldAcross', GOLD, { x2: 1, y2: 0.3 });

export const stars = (count, below, seed = 0) => repeat(count, i =>
  disc((any(i + seed) * WIDTH).toFixed(1), (any(i + seed + 50) * below).toFixed(1), (0.7 + any(i + seed + 9) ** 3 * 1.9).toFixed(1), { fill: '#fff', 'fill-opacity': (0.3 + any(i + 3) * 0.6).toFixed(2) }));

// `sky` from above to below, `glow` behind the thing; rays shine behind what is rare.
export const scene = ({ sky, glow = '#fff', rays = false, defs = '', far = '' }, body) => svg(WIDTH * 1.5, HEIGHT * 1.5, `<defs>
    ${linear('sky', sky.map((colour, i) => [(i / (sky.length - 1)).toFixed(2), colour]))}${radial('halo', fading(glow, 0.85))}${gold}${defs}</defs>
  ${box(0, 0, WIDTH, HEIGHT, 0, { fill: 'url(#sky)' })}${far}
  ${rays ? repeat(16, i => path(`M144 150L${144 + 330 * Math.cos(i * Math.PI / 8)} ${150 + 330 * Math.sin(i * Math.PI / 8)}L${144 + 330 * Math.cos(i * Math.PI / 8 + 0.18)} ${150 + 330 * Math.sin(i * Math.PI / 8 + 0.18)}Z`, { fill: glow, 'fill-opacity': 0.16 })) : ''}
  ${disc(144, 150, 170, { fill: 'url(#halo)', 'fill-opacity': 0.75 })}${body}`, { viewBox: `0 0 ${WIDTH} ${HEIGHT}`, 'data-jpeg': 90 });
