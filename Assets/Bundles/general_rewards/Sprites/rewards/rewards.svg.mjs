import { blur, box, disc, linear, nest, path, polygon, radial, svg } from '../../../../../Tools/svg_kit.mjs';
import counters from '../../../../Resources/Sprites/currency/currency.svg.mjs';

const gold = linear('gold', [[0, '#FFF3C0'], [0.45, '#FBCB57'], [1, '#D98424']]);
const sparkle = (x, y, size) => path(polygon(x, y, [size, size * 0.2], 8), { fill: '#fff' });

const coin = (x, y, turn = 0, r = 17) => `<g transform="translate(${x} ${y}) rotate(${turn})">
  <ellipse cy="4" rx="${r}" ry="${r * 0.62}" fill="#A9631A"/>
  <ellipse rx="${r}" ry="${r * 0.62}" fill="url(#gold)" stroke="#B87420"/>
  <ellipse rx="${r * 0.66}" ry="${r * 0.4}" fill="none" stroke="#C97F20" stroke-width="2"/></g>`;
const heap = [[62, 96, -18], [92, 88, 8], [124, 84, -6], [156, 88, 12], [184, 97, 20], [76, 106, 10], [108, 100, -12],
  [142, 101, 6], [170, 108, -10], [92, 116, 4], [126, 115, -4], [154, 117, 14]].map(([x, y, turn]) => coin(x, y, turn)).join('');

// An open chest, full to the brim.
const chest = svg(480, 400, `<defs>${gold}${blur('soft', 4)}
  ${linear('wood', [[0, '#A65B34'], [1, '#6B3019']])}${linear('lid', [[0, '#C3713F'], [1, '#8A4526']])}
  ${linear('inside', [[0, '#3B1526'], [1, '#7A3418']])}${radial('light', [[0, '#FFF6CF'], [0.45, '#FFD867', 0.75], [1, '#FFD867', 0]])}</defs>
  <g transform="scale(2)">
    <ellipse cx="120" cy="186" rx="92" ry="8" fill="#02041A" fill-opacity=".55" filter="url(#soft)"/>
    ${path('M34 96L44 44Q48 22 72 18Q120 8 168 18Q192 22 196 44L206 96Z', { fill: 'url(#gold)', stroke: '#9C5A17', 'stroke-width': 3, 'stroke-linejoin': 'round' })}
    ${path('M46 96L55 48Q58 34 76 30Q120 21 164 30Q182 34 185 48L194 96Z', { fill: 'url(#inside)' })}
    ${path('M86 28L80 96M154 28L160 96', { stroke: '#D98424', 'stroke-width': 7, 'stroke-opacity': 0.5 })}
    <ellipse cx="120" cy="84" rx="84" ry="52" fill="url(#light)"/>
    ${nest(counters.diamond, 'd', 60, 44, 50)}${nest(counters.chips, 'c', 126, 40, 58)}
    ${heap}
    ${path('M32 110H208L198 174Q197 182 188 182H52Q43 182 42 174Z', { fill: 'url(#wood)', stroke: '#4E210F', 'stroke-width': 3, 'stroke-linejoin': 'round' })}
    ${path('M38 140H202M42 162H198', { stroke: '#4E210F', 'stroke-opacity': 0.45, 'stroke-width': 2.5 })}
    ${path('M62 110H84L88 182H68ZM156 110H178L172 182H152Z', { fill: 'url(#gold)', stroke: '#9C5A17', 'stroke-width': 2 })}
    ${box(27, 102, 186, 19, 7, { fill: 'url(#gold)', stroke: '#9C5A17', 'stroke-width': 2.5 })}
    ${box(104, 100, 32, 42, 9, { fill: 'url(#gold)', stroke: '#9C5A17', 'stroke-width': 2.5 })}
    ${disc(120, 116, 5.5, { fill: '#5A2A10' })}${path('M117 118H123L125 131H115Z', { fill: '#5A2A10' })}
    ${sparkle(84, 58, 15)}${sparkle(168, 60, 11)}${sparkle(196, 30, 13)}${sparkle(126, 86, 8)}${sparkle(52, 30, 9)}
  </g>`);

// Carries a title; its ends are folded back.
const ribbon = svg(880, 190, `<defs>${linear('front', [[0, '#FF7A8B'], [0.5, '#E8405A'], [1, '#B81E49']])}${linear('back', [[0, '#B81E49'], [1, '#86123A']])}</defs>
  ${path('M8 56H150V176H8L52 116Z', { fill: 'url(#back)' })}${path('M872 56H730V176H872L828 116Z', { fill: 'url(#back)' })}
  ${path('M84 146L150 176V146Z', { fill: '#520A26' })}${path('M796 146L730 176V146Z', { fill: '#520A26' })}
  ${path('M84 20Q440 -8 796 20V148Q440 120 84 148Z', { fill: 'url(#front)' })}
  ${path('M96 32Q440 5 784 32M96 134Q440 108 784 134', { fill: 'none', stroke: '#FFD98A', 'stroke-width': 4 })}`);

export default { chest, ribbon };
