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
  const { edge, light } = METALS[rank];
  return svg(320, height, `<defs>${linear('front', [[0, '#C93560'], [0.5, '#8A1C4A'], [1, '#4E0C34']])}${metal(METALS[rank])}${linear('top', [[0, '#FF9AA4'], [1, '#D23C60']])}${radial('lit', fading('#FFD9A0', 0.6))}</defs>
    ${path(`M8 34H312V${height}H8Z`, { fill: 'url(#front)' })}<ellipse cx="160" cy="44" rx="150" ry="90" fill="url(#lit)" clip-path="inset(0)"/>${path('M40 4H280L312 34H8Z', { fill: 'url(#top)' })}
    ${path(`M22 62H298V${height}M22 62V${height}`, round({ fill: 'none', stroke: light, 'stroke-opacity': 0.28, 'stroke-width': 2.5 }))}
    ${box(4, 32, 312, 18, 5, { fill: edge })}${box(4, 30, 312, 15, 5, { fill: 'url(#metal)' })}${path('M12 34H308', round({ stroke: '#fff', 'stroke-opacity': 0.6, 'stroke-width': 2.5 }))}`);
}

// A drape of velvet: folds from the rail to where it is tied, and on to the floor.
const FOLDS = 7, TIE = 560;
const edgeOf = i => i / FOLDS;
const above = at => `${166 * at} 0C${162 * at} 210 ${140 * at} 420 ${52 * at} ${TIE}`;
const fold = (i, from, to) => path(`${from}${to}Z`, { fill: i % 2 ? 'url(#fold)' : 'url(#fold2)' });
const reversed = at => `L${52 * at} ${TIE}C${140 * at} 420 ${162 * at} 210 ${166 * at} 0`;
const drape = Array.from({ length: FOLDS }, (_, i) => fold(i, `M${above(edgeOf(i))}`, reversed(edgeOf(i + 1)))
  + fold(i, `M${52 * edgeOf(i)} ${TIE}C${70 * edgeOf(i)} 640 ${84 * edgeOf(i)} 780 ${80 * edgeOf(i)} 960`, `L${80 * edgeOf(i + 1)} 960C${84 * edgeOf(i + 1)} 780 ${70 * edgeOf(i + 1)} 640 ${52 * edgeOf(i + 1)} ${TIE}`)).join('')
  + path(`M${above(1)}C70 640 84 780 80 960`, { fill: 'none', stroke: 'url(#trim)', 'stroke-width': 5 })
  + path(`M-4 ${TIE - 14}Q30 ${TIE + 10} 58 ${TIE - 12}V${TIE + 6}Q30 ${TIE + 30} -4 ${TIE + 8}Z`, { fill: 'url(#trim)', stroke: '#7A430C', 'stroke-width': 2 })
  + path(`M46 ${TIE + 6}L38 ${TIE + 62}H60L54 ${TIE + 6}Z`, { fill: 'url(#trim)', stroke: '#7A430C', 'stroke-width': 2 }) + disc(50, TIE + 6, 9, { fill: '#FFE08A', stroke: '#7A430C', 'stroke-width': 2 });
const swag = x => `<g transform="translate(${x} 0)">${path('M-4 0H112V22C96 74 12 74 -4 22Z', { fill: 'url(#swag)' })}${[14, 30, 46].map(y => path(`M0 ${y - 14}Q54 ${y + 34} 108 ${y - 14}`, { fill: 'none', stroke: '#4A0A2A', 'stroke-opacity': 0.3, 'stroke-width': 4 })).join('')}
  ${path('M-4 22C12 74 96 74 112 22', { fill: 'none', stroke: 'url(#trim)', 'stroke-width': 6 })}</g>`;
const beam = (x, turn) => path(`M${x - 10} -20L${x - 96} 700H${x + 96}L${x + 10} -20Z`, { fill: 'url(#beam)', transform: `rotate(${turn} ${x} 0)`, filter: 'url(#soft)' });
const hall = svg(540, 960, `<defs>${linear('night', [[0, '#7C1846'], [0.4, '#4A1143'], [0.75, '#260C38'], [1, '#170A2C']])}${radial('glow', fading('#FFB84D', 0.8))}${radial('floor', fading('#FF8A6A', 0.4))}
  ${linear('fold', [[0, '#6E0F34'], [0.45, '#D63A60'], [1, '#7A1236']], { x2: 1, y2: 0 })}${linear('fold2', [[0, '#5A0A2C'], [0.5, '#B0244C'], [1, '#5E0C2E']], { x2: 1, y2: 0 })}
  ${linear('swag', [[0, '#7A1236'], [0.6, '#D63A60'], [1, '#9C1C42']])}${linear('trim', [[0, '#FFF0B0'], [0.5, '#F6B944'], [1, '#B86A18']])}${linear('dusk', [[0.3, '#140624', 0], [0.46, '#140624', 0.72], [1, '#140624', 0.6]])}${linear('beam', [[0, '#FFE9A8', 0.5], [0.5, '#FFE9A8', 0.2], [0.95, '#FFE9A8', 0]])}${blur('soft', 7)}</defs>
  ${box(0, 0, 540, 960, 0, { fill: 'url(#night)' })}<ellipse cx="270" cy="250" rx="420" ry="310" fill="url(#glow)"/>${beam(150, -15)}${beam(270, 0)}${beam(390, 15)}
  <ellipse cx="270" cy="930" rx="420" ry="170" fill="url(#floor)"/>${drape}<g transform="translate(540 0) scale(-1 1)">${drape}</g>${box(0, 0, 540, 960, 0, { fill: 'url(#dusk)' })}${[0, 1, 2, 3, 4].map(i => swag(i * 108)).join('')}`, { 'data-jpeg': 92 });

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
