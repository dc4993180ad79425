// What the places behind the lobby are built of. A thing stands at 0 0 and grows upwards, to negative y.
import { box, disc, fading, linear, path, place, radial, svg } from '../../../../Tools/svg_kit.mjs';

export { box, disc, linear, path, place };
export const repeat = (count, draw) => Array.from({ length: count }, (_, i) => draw(i)).join('');
export const any = i => Math.abs(Math.sin(i * 12.9898 + 4.1414) * 43758.5453) % 1;
export const n = value => +value.toFixed(1);
export const group = (more, body) => `<g${Object.entries(more).map(([key, value]) => ` ${key}="${value}"`).join('')}>${body}</g>`;
export const oval = (x, y, rx, ry, more) => `<ellipse cx="${n(x)}" cy="${n(y)}" rx="${n(rx)}" ry="${n(ry)}"${Object.entries(more).map(([key, value]) => ` ${key}="${value}"`).join('')}/>`;

// Light comes from the left. These lie over the colour of any shape.
const DARK = '#160A30';
const shades = linear('round', [[0, '#fff', 0.1], [0.22, '#fff', 0.38], [0.5, '#fff', 0], [1, DARK, 0.55]], { x2: 1, y2: 0 })
  + linear('side', [[0, '#fff', 0.2], [0.45, '#fff', 0], [1, DARK, 0.34]], { x2: 1, y2: 0 })
  + linear('down', [[0, '#fff', 0.28], [0.45, '#fff', 0], [1, DARK, 0.4]])
  + linear('up', [[0, DARK, 0.3], [0.5, DARK, 0], [1, '#fff', 0.22]])
  + radial('ball', [[0, '#fff', 0.6], [0.4, '#fff', 0.08], [0.7, DARK, 0.05], [1, DARK, 0.5]], { cx: 0.32, cy: 0.28, r: 0.8 })
  + linear('pane', [[0, '#FFF6CF'], [0.5, '#FFD36E'], [1, '#FF9E4A']]) + linear('gold', [[0, '#FFF3C0'], [0.45, '#F8C04A'], [1, '#B06A1C']])
  + radial('lamp', fading('#FFC566', 0.95)) + radial('white', fading('#fff', 0.9)) + radial('under', fading(DARK, 0.75));

export const form = (d, fill, shade = 'side', more = {}) => path(d, { fill, ...more }) + path(d, { fill: `url(#${shade})` });
export const rect = (x, y, width, height) => `M${n(x)} ${n(y)}h${n(width)}v${n(height)}h${n(-width)}Z`;
// From its lower middle.
export const wall = (x, y, width, height, fill, shade) => form(rect(x - width / 2, y - height, width, height), fill, shade);
export const glow = (x, y, r, opacity = 1, of = 'lamp') => disc(n(x), n(y), n(r), { fill: `url(#${of})`, 'fill-opacity': opacity });
export const shadow = (width, height = width * 0.16, x = 0) => oval(x, 0, width / 2, height / 2, { fill: 'url(#under)' });

const arch = (x, y, w, h) => `M${n(x - w / 2)} ${n(y)}V${n(y - h + w / 2)}A${n(w / 2)} ${n(w / 2)} 0 0 1 ${n(x + w / 2)} ${n(y - h + w / 2)}V${n(y)}Z`;
export const opening = (x, y, w, h, { frame = '#fff', fill = 'url(#pane)', light = 0.5, bar = true } = {}) =>
  (light ? glow(x, y - h / 2, h * 0.95, light) : '') + path(arch(x, y + w * 0.08, w * 1.34, h + w * 0.3), { fill: frame }) + path(arch(x, y, w, h), { fill })
  + (bar ? path(`M${n(x)} ${n(y)}V${n(y - h)}M${n(x - w / 2)} ${n(y - h * 0.48)}H${n(x + w / 2)}`, { stroke: '#9A5426', 'stroke-width': n(w * 0.09), 'stroke-opacity': 0.6 }) : '');
// Rows of windows over a width; a few are dark.
export const windows = (x, y, width, rows, columns, w, h, step, more = {}) => repeat(rows, row => repeat(columns, i => {
  const isLit = any(row * 7 + i * 3 + x + width) > (more.dark ?? 0.2);
  return opening(x + (columns > 1 ? (i / (columns - 1) - 0.5) * width : 0), y - row * step, w, h, { ...more, ...(isLit ? {} : { fill: '#4A3F7A', light: 0 }) });
}));

export const cone = (x, y, width, height, fill) => form(`M${n(x - width / 2)} ${n(y)}Q${n(x - width * 0.14)} ${n(y - height * 0.42)} ${n(x)} ${n(y - height)}Q${n(x + width * 0.14)} ${n(y - height * 0.42)} ${n(x + width / 2)} ${n(y)}Q${n(x)} ${n(y + width * 0.12)} ${n(x - width / 2)} ${n(y)}Z`, fill, 'round');
export const gable = (x, y, width, height, fill) => form(`M${n(x - width / 2)} ${n(y)}L${n(x)} ${n(y - height)}L${n(x + width / 2)} ${n(y)}Z`, fill, 'side');
export const dome = (x, y, r, fill, tall = 1) => form(`M${n(x - r)} ${n(y)}C${n(x - r * 1.22)} ${n(y - r * 0.95 * tall)} ${n(x - r * 0.3)} ${n(y - r * 1.1 * tall)} ${n(x)} ${n(y - r * 1.75 * tall)}C${n(x + r * 0.3)} ${n(y - r * 1.1 * tall)} ${n(x + r * 1.22)} ${n(y - r * 0.95 * tall)} ${n(x + r)} ${n(y)}Z`, fill, 'round');
export const flag = (x, y, height, fill) => path(`M${n(x)} ${n(y)}v${n(-height)}`, { stroke: '#F6E3B0', 'stroke-width': 4 })
  + form(`M${n(x)} ${n(y - height)}q${n(height * 0.35)} ${n(-height * 0.12)} ${n(height * 0.6)} ${n(height * 0.08)}t${n(height * 0.5)} ${n(height * 0.04)}l${n(-height * 0.14)} ${n(height * 0.2)}l${n(height * 0.12)} ${n(height * 0.2)}q${n(-height * 0.3)} ${n(height * 0.1)} ${n(-height * 0.55)} ${n(-height * 0.04)}t${n(-height * 0.53)} ${n(-height * 0.06)}Z`, fill, 'down');
export const ledge = (x, y, width, height, fill) => form(rect(x - width / 2, y - height, width, height), fill, 'down');
export const bush = (x, y, r, tones, seed = 1, count = 16) => repeat(count, i => {
  const turn = i * 2.4 + seed, far = Math.sqrt((i + 0.5) / count) * r;
  return disc(n(x + Math.cos(turn) * far), n(y - r * 0.6 + Math.sin(turn) * far * 0.66), n(r * (0.3 + any(i + seed) * 0.16)), { fill: tones[Math.floor(any(i * 3 + seed) * tones.length)] });
});
export const bulbs = (x1, y1, x2, y2, sag, count, size = 6, colours = ['#FFF3CF']) => path(`M${x1} ${y1}Q${(x1 + x2) / 2} ${(y1 + y2) / 2 + sag * 2} ${x2} ${y2}`, { fill: 'none', stroke: '#2A1740', 'stroke-width': size * 0.4 })
  + repeat(count, i => {
    const t = (i + 0.5) / count, x = x1 + (x2 - x1) * t, y = y1 + (y2 - y1) * t + sag * 4 * t * (1 - t);
    return glow(x, y + size, size * 5, 0.7) + disc(n(x), n(y + size), size, { fill: colours[i % colours.length] });
  });

// A thing of a place: its picture is as large as told, and stands on the middle of its lower edge, `low` above it.
export const thing = (width, height, body, { defs = '', low = 14 } = {}) =>
  svg(width, height, `<defs>${shades}${defs}</defs>${place(width / 2, height - low, 1, body)}`);

export const WIDTH = 1440, HEIGHT = 2520, HORIZON = 930;
// What is there before anything is built.
export const ground = (defs, body) => svg(WIDTH, HEIGHT, `<defs>${shades}${defs}</defs>${body}`, { 'data-jpeg': 88 });
export const whole = (fill, more) => box(0, 0, WIDTH, HEIGHT, 0, { fill, ...more });
export const stars = (count, below, seed = 0) => repeat(count, i => disc(n(any(i + seed) * WIDTH), n(any(i + seed + 500) ** 1.2 * below), n(1 + any(i + 9) ** 4 * 3), { fill: '#fff', 'fill-opacity': n(0.3 + any(i + 3) * 0.7) }));
export const cloud = (x, y, width, fill, opacity = 0.8) => group({ opacity, fill }, repeat(6, i => oval(x + (i - 2.500) * width * 0.16, y - Math.sin((i + 0.6) * 0.62) * width * 0.075, width * (0.12 + any(i + x) * 0.05), width * (0.045 + any(i + y) * 0.03), {})) + oval(x, y + width * 0.02, width * 0.52, width * 0.035, {}));
// A line of hills from the left edge to the right one.
export const ridge = (y, height, seed, fill, { peaks = 9, sharp = false, down = HORIZON + 40 } = {}) => {
  const at = Array.from({ length: peaks + 1 }, (_, i) => [n((i / peaks) * (WIDTH + 200) - 100), n(y - any(i * 5 + seed) * height)]);
  const line = sharp ? at.map(([px, py]) => `L${px} ${py}`).join('') : at.slice(1).map(([px, py], i) => `Q${at[i][0] + (px - at[i][0]) * 0.5} ${n(Math.min(at[i][1], py) - height * 0.2)} ${px} ${py}`).join('');
  return form(`M-100 ${down}L${at[0].join(' ')}${line}L${WIDTH + 100} ${down}Z`, fill, 'down');
};
