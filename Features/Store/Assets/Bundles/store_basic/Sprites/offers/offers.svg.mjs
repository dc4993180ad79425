// Where a row's best offer stands, and the paper of a coupon.
import { blur, box, disc, linear, path, place, radial, suits, svg } from '../../../../../../../Tools/svg_kit.mjs';

const gold = linear('gold', [[0, '#FFF3C0'], [0.3, '#F8C14C'], [0.7, '#C9812A'], [1, '#FFD979']]);

// The light falls on the left, where the goods stand.
const stage = ([light, base, deep]) => svg(1016, 440, `<defs>${gold}${blur('soft', 6)}
  ${linear('cloth', [[0, base], [0.6, deep], [1, base]], { x2: 1, y2: 0.3 })}
  ${radial('light', [[0, light], [0.45, light, 0.5], [1, light, 0]], { gradientUnits: 'userSpaceOnUse', cx: 236, cy: 230, r: 420 })}
  ${linear('gloss', [[0, '#fff', 0.26], [1, '#fff', 0]])}</defs>
  ${box(12, 16, 992, 414, 44, { fill: '#030619', 'fill-opacity': 0.6, filter: 'url(#soft)' })}
  ${box(8, 6, 1000, 418, 44, { fill: 'url(#gold)' })}${box(14, 12, 988, 406, 38, { fill: '#5E3208' })}
  ${box(16, 14, 984, 402, 36, { fill: 'url(#cloth)' })}${box(16, 14, 984, 402, 36, { fill: 'url(#light)' })}
  ${[['s', 590, 250, 1.5, -14], ['h', 872, 40, 1.3, 12], ['d', 456, 34, 0.9, -8], ['c', 850, 262, 1.7, 18]].map(([suit, x, y, size, turn]) =>
    place(x, y, size, `<g transform="rotate(${turn} 50 50)">${path(suits[suit], { fill: '#fff', 'fill-opacity': 0.045 })}</g>`)).join('')}
  ${path('M52 14H964Q1000 14 1000 50V64Q508 116 16 64V50Q16 14 52 14Z', { fill: 'url(#gloss)' })}`);

const paper = ([light, base, lip, line]) => {
  const ticket = y => `M30 ${y}H986Q1004 ${y} 1004 ${y + 18}V${y + 38}A18 18 0 0 0 1004 ${y + 74}V${y + 94}Q1004 ${y + 112} 986 ${y + 112}H30Q12 ${y + 112} 12 ${y + 94}V${y + 74}A18 18 0 0 0 12 ${y + 38}V${y + 18}Q12 ${y} 30 ${y}Z`;
  return svg(1016, 136, `<defs>${linear('paper', [[0, light], [1, base]])}${blur('soft', 4)}</defs>
    ${path(ticket(13), { fill: '#030619', 'fill-opacity': 0.55, filter: 'url(#soft)' })}${path(ticket(10), { fill: lip })}${path(ticket(4), { fill: 'url(#paper)' })}
    ${path('M150 16V104', { stroke: line, 'stroke-width': 4, 'stroke-dasharray': '1 11', 'stroke-linecap': 'round' })}`);
};

export default {
  best: stage(['#B98BFF', '#7B3BE6', '#3C1B96']),
  sale: stage(['#FF9C8A', '#E0335C', '#7D1247']),
  coupon: stage(['#7DF0B4', '#16A069', '#0A5350']),
  // Runs over what shall be seen.
  gleam: svg(160, 160, `<defs>${linear('band', [[0, '#fff', 0], [0.5, '#fff', 0.4], [1, '#fff', 0]], { x2: 1, y2: 0 })}</defs>${path('M60 0H150L100 160H10Z', { fill: 'url(#band)' })}`),
  paper: paper(['#FFF6D8', '#FFD984', '#B8772A', '#C48A3A']),
  paper_used: paper(['#D9FBE6', '#8FE6B4', '#1E7F55', '#3FA878']),
};
