// The pages of the calendar and what belongs to them.
import counters from '../../../../../../../Assets/Resources/Sprites/currency/currency.svg.mjs';
import { blur, box, disc, fading, linear, nest, path, polygon, radial, svg } from '../../../../../../../Tools/svg_kit.mjs';

const GOLD = [[0, '#FFF6CF'], [0.25, '#FFD766'], [0.5, '#D08A24'], [0.65, '#FFE08A'], [1, '#B0701C']];
const gold = (id = 'gold', more = {}) => linear(id, GOLD, more);
const star = (x, y, size, more = {}) => path(polygon(x, y, [size, size * 0.24], 8), { fill: '#fff', ...more });

const WIDTH = 300, HEIGHT = 284, HEAD = 62;  // of a page; it keeps 10 units around it for light and shadow
const top = (x, y, width, height, r) => `M${x} ${y + height}V${y + r}Q${x} ${y} ${x + r} ${y}H${x + width - r}Q${x + width} ${y} ${x + width} ${y + r}V${y + height}Z`;

// Two holes in the head, through which it hangs on the calendar.
const page = ({ paper, head, edge, hole = '#0E1430', glow = '', more = '' }) => svg(WIDTH, HEIGHT, `<defs>
  ${linear('paper', paper)}${linear('head', head)}${linear('edge', edge)}${linear('shade', [[0, '#02041A', 0.3], [1, '#02041A', 0]])}${blur('soft', 5)}${radial('light', fading('#fff', 0.9))}</defs>
  ${box(12, 17, 276, 260, 30, { fill: glow || '#02041A', 'fill-opacity': glow ? 0.95 : 0.5, filter: 'url(#soft)' })}
  ${box(10, 10, 280, 262, 30, { fill: 'url(#paper)' })}${more}
  ${path(top(10, 10, 280, HEAD, 30), { fill: 'url(#head)' })}${box(10, 10 + HEAD, 280, 12, 0, { fill: 'url(#shade)' })}
  ${[44, 256].map(x => disc(x, 41, 9, { fill: hole }) + path(`M${x - 8.500} 44A9 9 0 0 0 ${x + 8.500} 44`, { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.45, 'stroke-width': 2.5 })).join('')}
  ${box(12, 12, 276, 258, 28, { fill: 'none', stroke: 'url(#edge)', 'stroke-width': 4 })}`);

const rays = Array.from({ length: 14 }, (_, i) => path('M150 172L136 -40H164Z', { fill: '#fff', 'fill-opacity': 0.32, transform: `rotate(${i * 360 / 14} 150 172)` })).join('');

// The seventh day: a stage of red velvet in a golden frame.
const LAST_WIDTH = 932, LAST_HEIGHT = 322;
const last = ({ from, to, lit }) => svg(LAST_WIDTH, LAST_HEIGHT, `<defs>${gold('frame', { x2: 0.25 })}${linear('velvet', [[0, from], [1, to]])}${blur('soft', 6)}${blur('wide', 14)}
  ${radial('spot', fading('#FFD86B', lit), { cx: 0.5, cy: 0.62, r: 0.62 })}${linear('lip', [[0, '#fff', 0.55], [1, '#fff', 0]])}
  <clipPath id="inside">${box(22, 20, 888, 276, 32)}</clipPath></defs>
  ${box(14, 20, 904, 292, 42, { fill: '#02041A', 'fill-opacity': 0.55, filter: 'url(#soft)' })}
  ${box(10, 8, 912, 300, 44, { fill: '#6A3A0A' })}${box(11, 8, 910, 298, 43, { fill: 'url(#frame)' })}${box(22, 19, 888, 277, 33, { fill: '#4A0820' })}
  <g clip-path="url(#inside)">${box(22, 20, 888, 276, 32, { fill: 'url(#velvet)' })}
    ${Array.from({ length: 15 }, (_, i) => path(`M${22 + i * 64} 10Q${44 + i * 64} 150 ${22 + i * 64} 310H${50 + i * 64}Q${66 + i * 64} 150 ${50 + i * 64} 10Z`, { fill: i % 2 ? '#fff' : '#20000E', 'fill-opacity': i % 2 ? 0.05 : 0.16, filter: 'url(#soft)' })).join('')}
    ${box(22, 20, 888, 276, 0, { fill: 'url(#spot)' })}
    <g filter="url(#wide)">${[-30, -12, 12, 30].map(lean => path('M450 -60L360 380H572L482 -60Z', { fill: '#FFE9A8', 'fill-opacity': 0.12 * lit, transform: `rotate(${lean} 466 -60)` })).join('')}</g></g>
  ${box(24, 21, 884, 273, 31, { fill: 'none', stroke: '#3A0618', 'stroke-opacity': 0.6, 'stroke-width': 4 })}
  ${path('M54 13H878', { stroke: 'url(#lip)', 'stroke-width': 3, 'stroke-linecap': 'round' })}
  ${[[30, 28], [902, 28], [30, 288], [902, 288]].map(([x, y]) => disc(x, y, 13, { fill: '#6A3A0A' }) + disc(x, y - 1, 11.500, { fill: 'url(#frame)' }) + disc(x - 3, y - 4, 3.500, { fill: '#fff', 'fill-opacity': 0.9 })).join('')}`);

const check = svg(112, 112, `<defs>${linear('green', [[0, '#8DF5AC'], [0.5, '#2EC16C'], [1, '#0E8A4A']])}${blur('soft', 4)}</defs>
  ${disc(56, 62, 44, { fill: '#02041A', 'fill-opacity': 0.5, filter: 'url(#soft)' })}${disc(56, 54, 46, { fill: '#fff' })}${disc(56, 54, 39, { fill: 'url(#green)' })}
  ${path('M36 56L50 70L77 40', { fill: 'none', stroke: '#0A6B38', 'stroke-opacity': 0.5, 'stroke-width': 12, 'stroke-linecap': 'round', 'stroke-linejoin': 'round', transform: 'translate(0 3)' })}
  ${path('M36 56L50 70L77 40', { fill: 'none', stroke: '#fff', 'stroke-width': 12, 'stroke-linecap': 'round', 'stroke-linejoin': 'round' })}`);

const SHIELD = 'M48 7C58 15 70 18 82 18C84 48 74 70 48 85C22 70 12 48 14 18C26 18 38 15 48 7Z';
const slot = svg(96, 96, `<defs>${linear('hollow', [[0, '#0A0F30'], [1, '#1C2560']])}</defs>
  ${path(SHIELD, { fill: 'url(#hollow)', stroke: '#8FA0FF', 'stroke-opacity': 0.55, 'stroke-width': 3.5, 'stroke-dasharray': '8 6' })}`);

// Its name stands on a ribbon.
const ribbon = svg(372, 92, `<defs>${gold('band')}${linear('tail', [[0, '#B0701C'], [1, '#7A430C']])}${linear('lip', [[0, '#fff', 0.7], [1, '#fff', 0]])}${blur('soft', 4)}</defs>
  ${[[8, 84, 34], [364, 288, 338]].map(([end, start, notch]) => path(`M${end} 26H${start}V84H${end}L${notch} 55Z`, { fill: 'url(#tail)' })).join('')}
  ${box(44, 12, 284, 66, 14, { fill: '#02041A', 'fill-opacity': 0.5, filter: 'url(#soft)' })}${box(44, 6, 284, 66, 14, { fill: 'url(#band)' })}${box(48, 10, 276, 26, 11, { fill: 'url(#lip)' })}`);

// The calendar's rings.
const ring = svg(44, 96, `<defs>${linear('metal', [[0, '#8A5010'], [0.3, '#FFF6CF'], [0.6, '#F2B544'], [1, '#7A430C']], { x2: 1, y2: 0 })}</defs>
  ${box(6, 8, 32, 82, 16, { fill: 'none', stroke: '#02041A', 'stroke-opacity': 0.5, 'stroke-width': 10 })}${box(6, 5, 32, 82, 16, { fill: 'none', stroke: 'url(#metal)', 'stroke-width': 9 })}`);

const whole = (name, size) => svg(size, size, nest(counters[name], 'n', 0, 0, size));

// A shield that broke, by the side on which each half lies.
const CRACK = 'L132 62L104 88L140 122L112 150L126 190L116 240';
const half = side => svg(240, 240, `<defs><clipPath id="half">${path(`M${side} 0H120${CRACK}H${side}Z`)}</clipPath><clipPath id="whole">${path(SHIELD, { transform: 'scale(2.5)' })}</clipPath></defs>
  <g clip-path="url(#half)">${nest(counters.shield, 'n', 0, 0, 240)}
    <g clip-path="url(#whole)">${path(`M120 0${CRACK}`, { fill: 'none', stroke: '#0A1048', 'stroke-opacity': 0.85, 'stroke-width': 12, 'stroke-linejoin': 'round' })}</g></g>`);

export default {
  page: page({ paper: [[0.2, '#4A5CC4'], [1, '#34429C']], head: [[0, '#7D92F5'], [1, '#5B70DC']], edge: [[0, '#C6D2FF', 0.75], [1, '#8FA0FF', 0.25]] }),
  page_past: page({ paper: [[0.2, '#202A6A'], [1, '#1A2258']], head: [[0, '#33408C'], [1, '#2A357A']], edge: [[0, '#8FA0FF', 0.35], [1, '#8FA0FF', 0.1]], hole: '#0A0F2C' }),
  page_today: page({ paper: [[0.2, '#FFD75E'], [1, '#F59A23']], head: [[0, '#FF7A5C'], [1, '#DE3158']], edge: [[0, '#FFFFFF'], [1, '#FFEFB8']], hole: '#7A1230', glow: '#FFC93C',
    more: `<clipPath id="in">${box(10, 10, 280, 262, 30)}</clipPath><g clip-path="url(#in)">${rays}${disc(150, 172, 120, { fill: 'url(#light)' })}</g>` }),
  page_back: page({ paper: [[0.2, '#3C4BA6'], [1, '#27327E']], head: [[0, '#5A6DD0'], [1, '#4658B8']], edge: [[0, '#C6D2FF', 0.5], [1, '#8FA0FF', 0.2]],
    more: `${disc(150, 172, 62, { fill: '#1A2258', 'fill-opacity': 0.55 })}${path('M122 152A28 28 0 1 1 164 176Q150 184 150 198', { fill: 'none', stroke: '#AEBBFF', 'stroke-width': 15, 'stroke-linecap': 'round' })}${disc(150, 221, 9.500, { fill: '#AEBBFF' })}` }),
  last_day: last({ from: '#8E1440', to: '#4A0A2C', lit: 0.45 }),
  last_day_today: last({ from: '#F0456B', to: '#8E1440', lit: 1 }),
  check, slot, ring, ribbon,
  shield: whole('shield', 240), shield_left: half(0), shield_right: half(240), chest: whole('chest', 150), chest_open: whole('chest_open', 150),
  shine: svg(128, 128, star(64, 64, 58)),
};
