// The hall where the ranking hangs: red velvet under golden light, a podium, and medals for the first three.
import { blur, box, disc, fading, linear, path, place, polygon, radial, suits, svg } from '../../../../../../../Tools/svg_kit.mjs';

const METALS = {
  1: { light: '#FFF4C2', mid: '#FFCF5C', dark: '#D9882A', edge: '#7A430C' },
  2: { light: '#FFFFFF', mid: '#C9D4F2', dark: '#8796C4', edge: '#3A456F' },
  3: { light: '#FFE0C2', mid: '#E39A62', dark: '#A6592B', edge: '#5A2A10' },
};
const metal = ({ light, mid, dark }, id = 'metal') => linear(id, [[0, light], [0.45, mid], [1, dark]]);
const round = more => ({ 'stroke-linejoin': 'round', 'stroke-linecap': 'round', ...more });
const digit = { 1: 'M-9 -17L5 -27V27', 2: 'M-14 -14C-14 -34 16 -32 14 -12C12 2 -8 14 -15 26H16', 3: 'M-13 -23C-2 -33 14 -26 12 -13C11 -4 3 -1 -3 -1C5 -1 15 3 14 14C12 29 -6 31 -15 22' };
const number = (rank, colour, width = 10) => path(digit[rank], round({ fill: 'none', stroke: colour, 'stroke-width': width }));

function medal(rank) {
  const { edge, light } = METALS[rank];
  return svg(128, 128, `<defs>${metal(METALS[rank])}${linear('band', [[0, '#FF6B74'], [1, '#A81E48']])}</defs>
    ${path('M30 4H58L74 52H48Z', { fill: '#7A1236' })}${path('M98 4H70L54 52H80Z', { fill: 'url(#band)' })}
    ${disc(64, 80, 46, { fill: edge })}${disc(64, 78, 43, { fill: 'url(#metal)' })}${disc(64, 78, 33, { fill: 'none', stroke: edge, 'stroke-opacity': 0.45, 'stroke-width': 4 })}
    <g transform="translate(64 78) scale(.84)">${number(rank, edge, 12)}</g>
    ${path('M31 66A36 36 0 0 1 56 44', round({ fill: 'none', stroke: light, 'stroke-width': 6 }))}`);
}

function step(rank, height) {
  const { edge, mid } = METALS[rank];
  return svg(320, height, `<defs>${linear('front', [[0, '#B3284F'], [1, '#5A0F38']])}${metal(METALS[rank])}${linear('top', [[0, '#FF8A97'], [1, '#D23C60']])}</defs>
    ${path(`M8 34H312V${height}H8Z`, { fill: 'url(#front)' })}${path('M40 4H280L312 34H8Z', { fill: 'url(#top)' })}
    ${box(4, 32, 312, 16, 5, { fill: edge })}${box(4, 30, 312, 14, 5, { fill: 'url(#metal)' })}
    <g transform="translate(160 82)">${number(rank, edge, 15)}${number(rank, mid, 9)}</g>`);
}

const curtain = (turn, id) => `<g transform="${turn}">${path('M0 0H66C62 90 52 190 26 268C14 304 8 350 0 380Z', { fill: `url(#${id})` })}
  ${[14, 29, 43, 55].map((x, i) => path(`M${x} 0C${x - 1} 110 ${x * 0.8} 200 ${x * 0.42} ${300 - i * 18}`, { fill: 'none', stroke: i % 2 ? '#FF7A8E' : '#3D0624', 'stroke-opacity': 0.34, 'stroke-width': 3 })).join('')}
  ${path('M26 268C14 304 8 350 0 380', { fill: 'none', stroke: '#FFCF5C', 'stroke-width': 2.4 })}</g>`;
const beam = (x, turn) => path(`M${x} -10L${x - 46} 330H${x + 46}Z`, { fill: 'url(#beam)', transform: `rotate(${turn} ${x} 0)` });
const hall = svg(270, 480, `<defs>${linear('night', [[0, '#6E1542'], [0.4, '#43103F'], [1, '#170A2C']])}${radial('glow', fading('#FFB84D', 0.75))}
  ${linear('velvet', [[0, '#A81E48'], [0.5, '#7A1236'], [1, '#4A0A2A']])}${linear('beam', [[0, '#FFE9A8', 0.45], [0.5, '#FFE9A8', 0.16], [0.9, '#FFE9A8', 0]])}</defs>
  ${box(0, 0, 270, 480, 0, { fill: 'url(#night)' })}<ellipse cx="135" cy="120" rx="210" ry="150" fill="url(#glow)"/>
  ${beam(70, -17)}${beam(135, 0)}${beam(200, 17)}
  ${[[30, 420], [226, 396], [92, 452], [176, 440]].map(([x, y], i) => `<g fill-opacity=".07" transform="translate(${x - 14} ${y - 14}) rotate(${i * 37} 14 14) scale(.3)">${path(suits['shdc'[i]], { fill: '#fff' })}</g>`).join('')}
  ${curtain('', 'velvet')}${curtain('translate(270 0) scale(-1 1)', 'velvet')}`);

export default {
  hall,
  medal_1: medal(1), medal_2: medal(2), medal_3: medal(3),
  step_1: step(1, 300), step_2: step(2, 246), step_3: step(3, 206),
  crown: svg(128, 96, `<defs>${metal(METALS[1])}</defs>
    ${path('M14 82L6 26L38 48L64 8L90 48L122 26L114 82Z', round({ fill: METALS[1].edge, stroke: METALS[1].edge, 'stroke-width': 10 }))}
    ${path('M14 80L6 26L38 48L64 8L90 48L122 26L114 80Z', { fill: 'url(#metal)' })}${path('M20 72H108', round({ stroke: METALS[1].edge, 'stroke-opacity': 0.5, 'stroke-width': 5 }))}
    ${[[6, 25], [64, 9], [122, 25]].map(([x, y]) => disc(x, y, 6, { fill: '#FF6B94', stroke: METALS[1].edge, 'stroke-width': 3 })).join('')}`),
  // The player's own row, which shines.
  own_row: svg(96, 96, `<defs>${linear('fill', [[0.25, '#FFE08A'], [0.75, '#F0A63A']])}</defs>${box(0, 2, 96, 94, 22, { fill: '#3B1704', 'fill-opacity': 0.6 })}
    ${box(0, 0, 96, 92, 22, { fill: 'url(#fill)' })}${box(2, 2, 92, 88, 20, { fill: 'none', stroke: '#FFF8DC', 'stroke-opacity': 0.85, 'stroke-width': 3 })}`, { border: [28, 28, 28, 32] }),
  panel: svg(128, 128, `<defs>${linear('fill', [[0.4, '#7A2F72'], [0.6, '#43184A']])}${linear('edge', [[0, '#FFF4C2'], [0.5, '#F6C453'], [1, '#B86A18']])}${blur('soft', 4)}</defs>
    ${box(9, 11, 110, 107, 28, { fill: '#0C0212', 'fill-opacity': 0.5, filter: 'url(#soft)' })}${box(8, 6, 112, 108, 28, { fill: 'url(#fill)' })}
    ${box(10, 8, 108, 104, 26, { fill: 'none', stroke: 'url(#edge)', 'stroke-width': 4 })}`, { border: [48, 48, 48, 50] }),
  row: svg(96, 96, `<defs>${linear('fill', [[0.3, '#6B2A63'], [0.7, '#552053']])}${linear('edge', [[0, '#fff', 0.34], [0.4, '#fff', 0.1], [1, '#fff', 0.04]])}</defs>
    ${box(0, 2, 96, 94, 22, { fill: '#17051F', 'fill-opacity': 0.5 })}${box(0, 0, 96, 92, 22, { fill: 'url(#fill)' })}
    ${box(1, 1, 94, 90, 21, { fill: 'none', stroke: 'url(#edge)', 'stroke-width': 2 })}`, { border: [28, 28, 28, 32] }),
};
