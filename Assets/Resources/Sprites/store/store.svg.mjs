import { blur, box, disc, linear, nest, path, polygon, svg } from '../../../../Tools/svg_kit.mjs';
import currency from '../currency/currency.svg.mjs';

const shine = linear('shine', [[0, '#FFFFFF'], [0.5, '#F0F0F0'], [1, '#C4C4C4']]);

// A VIP's crown on the metal of his tier.
const vip = ([light, colour, dark]) => svg(128, 128, `<defs>${linear('face', [[0, light], [0.5, colour], [1, dark]])}${linear('edge', [[0, '#FFF3C0'], [1, '#C98A2B']])}${blur('soft', 3)}</defs>
  ${path(polygon(64, 68, [54], 6), { fill: '#02051A', 'fill-opacity': 0.5, filter: 'url(#soft)' })}
  ${path(polygon(64, 62, [52], 6), { fill: 'url(#edge)', stroke: 'url(#edge)', 'stroke-width': 8, 'stroke-linejoin': 'round' })}
  ${path(polygon(64, 62, [45], 6), { fill: 'url(#face)', stroke: 'url(#face)', 'stroke-width': 6, 'stroke-linejoin': 'round' })}
  ${['#000', '#fff'].map((fill, i) => path('M36 80L32 47L50 60L64 38L78 60L96 47L92 80Z', { fill, 'fill-opacity': i ? 1 : 0.3, transform: `translate(0 ${i ? 0 : 3})`, stroke: fill, 'stroke-opacity': i ? 1 : 0.3, 'stroke-width': 5, 'stroke-linejoin': 'round' })).join('')}
  ${[[32, 44], [64, 34], [96, 44]].map(([x, y]) => disc(x, y, 6, { fill: '#fff' })).join('')}`);
const tiers = [['#E6A56B', '#B06A35', '#6E3A17'], ['#E4ECF8', '#9FB0CE', '#5C6C8E'], ['#FFDF7A', '#E9A52B', '#9A5E10'], ['#9BE8FF', '#3C9BEA', '#174F9E'], ['#E29BFF', '#9A44E8', '#4C1797']];

// The others are white, to be tinted.
export default {
  // As large pictures.
  ...Object.fromEntries(['ticket', 'gift_box', 'coin_stack'].map(name => [name, svg(320, 320, nest(currency[name], name, 0, 0, 320))])),
  ...Object.fromEntries(tiers.map((colours, i) => [`vip_${i + 1}`, vip(colours)])),
  ribbon: svg(160, 72, `<defs>${shine}${blur('soft', 2.5)}</defs>
    ${path('M2 16H34V62H2L15 39Z', { fill: '#8C8C8C' })}${path('M158 16H126V62H158L145 39Z', { fill: '#8C8C8C' })}
    ${path('M18 52H34V63Z', { fill: '#4A4A4A' })}${path('M142 52H126V63Z', { fill: '#4A4A4A' })}
    ${box(18, 8, 124, 46, 5, { fill: '#02051A', 'fill-opacity': 0.45, filter: 'url(#soft)' })}
    ${box(18, 4, 124, 48, 5, { fill: 'url(#shine)' })}${box(22, 8, 116, 3, 1.5, { fill: '#fff' })}`, { border: [60, 30, 60, 30] }),
  burst: svg(160, 160, `<defs>${shine}${blur('soft', 3)}</defs>
    ${path(polygon(80, 84, [72, 60], 32), { fill: '#02051A', 'fill-opacity': 0.5, filter: 'url(#soft)' })}
    ${path(polygon(80, 78, [74, 62], 32), { fill: 'url(#shine)', stroke: 'url(#shine)', 'stroke-width': 4, 'stroke-linejoin': 'round' })}
    <circle cx="80" cy="78" r="54" fill="none" stroke="#fff" stroke-opacity=".7" stroke-width="3" stroke-dasharray="2 7" stroke-linecap="round"/>`),
};
