// The season's track, its prizes and the pass.
import { blur, box, disc, fading, linear, nest, path, polygon, radial, suits, svg } from '../../../../../../../Tools/svg_kit.mjs';
import counters from '../../../../../../../Assets/Resources/Sprites/currency/currency.svg.mjs';
import missions from '../../../../../../Missions/Assets/Bundles/daily_missions/Sprites/missions/missions.svg.mjs';

const GOLD = [[0, '#FFF6CF'], [0.3, '#FFD766'], [0.55, '#E39A2C'], [0.7, '#FFE08A'], [1, '#C07C1E']];
const sparkle = (x, y, size) => path(polygon(x, y, [size, size * 0.2], 8), { fill: '#fff' });

// Without rounded ends: the steps of the track stand side by side.
const bar = (colours, gloss) => svg(16, 40, `<defs>${linear('fill', colours)}</defs>${box(0, 0, 16, 40, 0, { fill: 'url(#fill)' })}
  ${box(0, 6, 16, 8, 0, { fill: '#fff', 'fill-opacity': gloss })}`);

const card = ({ fill, edge, width = 3, light }) => svg(128, 128, `<defs>${linear('fill', fill)}${linear('edge', edge)}${blur('soft', 4)}${radial('light', fading(light, 0.8), { cy: 0.42, r: 0.6 })}</defs>
  ${box(9, 11, 110, 107, 28, { fill: '#040720', 'fill-opacity': 0.45, filter: 'url(#soft)' })}${box(8, 6, 112, 108, 28, { fill: 'url(#fill)' })}
  ${box(9.500, 7.500, 109, 105, 26.500, { fill: 'none', stroke: 'url(#edge)', 'stroke-width': width })}`, { border: [48, 48, 48, 50] });

// A chest that glows from within.
const mystery = picture => svg(420, 400, `<defs>${radial('halo', fading('#FFE27A', 0.9))}${linear('gold', GOLD)}${blur('soft', 8)}</defs>
  ${disc(210, 190, 190, { fill: 'url(#halo)' })}${nest(picture, 'c', 40, 40, 340)}`);

// The pass itself: a golden card with a crown.
const pass = svg(620, 420, `<defs>${linear('gold', GOLD, { x2: 0.5 })}${linear('face', [[0, '#8F57F0'], [0.55, '#5A2BC0'], [1, '#321684']], { x2: 0.4 })}${linear('lip', [[0, '#fff', 0.6], [1, '#fff', 0]])}
  ${radial('spot', fading('#D9B4FF', 0.9), { cx: 0.5, cy: 0.3, r: 0.6 })}${blur('soft', 12)}<clipPath id="in">${box(66, 66, 488, 288, 30)}</clipPath></defs>
  <g transform="rotate(-6 310 210)">${box(50, 66, 520, 320, 44, { fill: '#02041A', 'fill-opacity': 0.55, filter: 'url(#soft)' })}
  ${box(46, 48, 528, 324, 46, { fill: '#7A430C' })}${box(46, 44, 528, 324, 46, { fill: 'url(#gold)' })}${box(66, 64, 488, 284, 30, { fill: 'url(#face)' })}
  <g clip-path="url(#in)">${box(66, 66, 488, 288, 0, { fill: 'url(#spot)' })}
    ${'shdc'.split('').map((suit, i) => `<g transform="translate(${86 + i * 116} ${i % 2 ? 240 : 84}) rotate(${i * 23 - 30} 50 50) scale(.9)" fill-opacity=".1">${path(suits[suit], { fill: '#fff' })}</g>`).join('')}
    ${path('M40 380L210 20H290L120 380Z', { fill: '#fff', 'fill-opacity': 0.14 })}</g>
  <g stroke="#8A4E10" stroke-width="6" stroke-linejoin="round">${path('M196 262L176 146L242 192L310 108L378 192L444 146L424 262Z', { fill: 'url(#gold)' })}${box(194, 262, 232, 38, 12, { fill: 'url(#gold)' })}</g>
  ${[[176, 140, 15], [310, 102, 18], [444, 140, 15]].map(([x, y, r]) => disc(x, y, r, { fill: '#FFF0B5', stroke: '#8A4E10', 'stroke-width': 5 })).join('')}
  ${[[250, '#58D5FF'], [310, '#FF6B8B'], [370, '#58D5FF']].map(([x, fill]) => path(`M${x} 266L${x + 13} 281L${x} 296L${x - 13} 281Z`, { fill, stroke: '#fff', 'stroke-opacity': 0.7, 'stroke-width': 2 })).join('')}
  ${sparkle(118, 104, 30)}${sparkle(506, 310, 26)}${sparkle(480, 96, 18)}</g>`);

export default {
  bar: bar([[0, '#060A26'], [0.3, '#121A48'], [1, '#1B2560']], 0),
  bar_free: bar([[0, '#8FB8FF'], [0.45, '#3F74F5'], [1, '#2A4FC8']], 0.35),
  bar_premium: bar([[0, '#FFEFA8'], [0.45, '#FBC74E'], [1, '#D98A25']], 0.45),
  free: card({ fill: [[0.2, '#4A5FC8'], [1, '#2B3A92']], edge: [[0, '#C6D2FF', 0.7], [1, '#8FA0FF', 0.2]], light: '#8FB4FF' }),
  premium: card({ fill: [[0.2, '#7C49DE'], [1, '#40208E']], edge: [[0, '#FFE9A6'], [1, '#E0A04A', 0.7]], width: 4, light: '#D9B4FF' }),
  parcel: svg(320, 320, nest(counters.gift_box, 'g', 0, 0, 320)),
  mystery_open: mystery(counters.chest_open),
  lock: missions.lock,
  light: missions.light,
  // Stands behind the next step.
  next: svg(160, 160, `<defs>${linear('fill', [[0, '#FFE08A', 0.5], [0.5, '#FFE08A', 0.16], [1, '#FFE08A', 0.5]])}${blur('soft', 5)}</defs>
    ${box(14, 14, 132, 132, 40, { fill: 'none', stroke: '#FFD45E', 'stroke-width': 8, 'stroke-opacity': 0.7, filter: 'url(#soft)' })}
    ${box(14, 14, 132, 132, 40, { fill: 'url(#fill)', stroke: '#FFE9A6', 'stroke-width': 4 })}`, { border: [60, 60, 60, 60] }),
  pass,
};
