import { blur, box, linear, nest, path, polygon, svg } from '../../../../Tools/svg_kit.mjs';
import currency from '../currency/currency.svg.mjs';

const shine = linear('shine', [[0, '#FFFFFF'], [0.5, '#F0F0F0'], [1, '#C4C4C4']]);

// The others are white, to be tinted.
export default {
  // As large pictures.
  ...Object.fromEntries(['ticket', 'gift_box', 'coin_stack', 'chest'].map(name => [name, svg(320, 320, nest(currency[name], name, 0, 0, 320))])),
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
