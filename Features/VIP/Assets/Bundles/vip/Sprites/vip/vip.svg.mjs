import { blur, disc, linear, path, polygon, radial, svg } from '../../../../../../../Tools/svg_kit.mjs';

// Light, metal, shadow and gem of each tier.
const TIERS = [
  { light: '#FFE3C2', metal: '#D98A54', dark: '#7A3F1C', gem: ['#FFC9A0', '#C4622B'] },
  { light: '#FFFFFF', metal: '#AEBBDD', dark: '#4B557F', gem: ['#D7FBFF', '#3E9BE8'] },
  { light: '#FFF3C0', metal: '#F0B43C', dark: '#8F5412', gem: ['#FF9DB0', '#C3173F'] },
  { light: '#F3E4FF', metal: '#A97BFF', dark: '#3B1B86', gem: ['#FFFFFF', '#6FD6FF'] },
];

const metal = ({ light, metal, dark }) => linear('metal', [[0, light], [0.4, metal], [0.75, dark], [1, metal]]);
const gemFill = ({ gem }) => linear('gem', [[0, gem[0]], [1, gem[1]]]);
const gem = (x, y, r, { dark }) => path(polygon(x, y, [r + 4], 6), { fill: dark }) + path(polygon(x, y, [r], 6), { fill: 'url(#gem)' })
  + path(polygon(x - r * 0.2, y - r * 0.3, [r * 0.45], 6), { fill: '#fff', 'fill-opacity': 0.55 });

// As large as the seats' frames: a ring of 346 round a picture of 300.
const frame = (tier, hasRibbon) => svg(346, 346, `<defs>${metal(tier)}${gemFill(tier)}${blur('soft', 3)}</defs>
  ${disc(173, 176, 155, { fill: 'none', stroke: '#02041A', 'stroke-opacity': 0.6, 'stroke-width': 16, filter: 'url(#soft)' })}
  ${disc(173, 173, 155, { fill: 'none', stroke: tier.dark, 'stroke-width': 25 })}
  ${disc(173, 173, 156, { fill: 'none', stroke: 'url(#metal)', 'stroke-width': 18 })}
  ${disc(173, 173, 146, { fill: 'none', stroke: tier.light, 'stroke-opacity': 0.8, 'stroke-width': 3 })}
  ${[45, 135, 225, 315].map(turn => `<g transform="rotate(${turn} 173 173)">${gem(173, 17, 9, tier)}</g>`).join('')}
  ${hasRibbon ? `<g transform="translate(173 20)">${path('M-44 14L-26 -12L-10 8L0 -18L10 8L26 -12L44 14Z', { fill: 'url(#metal)', stroke: tier.dark, 'stroke-width': 4, 'stroke-linejoin': 'round' })}${gem(0, 6, 7, tier)}</g>` : gem(173, 17, 12, tier)}`);

const badge = tier => svg(160, 160, `<defs>${metal(tier)}${gemFill(tier)}${blur('soft', 4)}${radial('face', [[0, '#4A5AC4'], [1, '#141C5C']])}</defs>
  ${path(polygon(80, 84, [70], 6), { fill: '#02041A', 'fill-opacity': 0.6, filter: 'url(#soft)' })}
  ${path(polygon(80, 78, [70], 6), { fill: tier.dark, stroke: tier.dark, 'stroke-width': 10, 'stroke-linejoin': 'round' })}
  ${path(polygon(80, 77, [68], 6), { fill: 'url(#metal)', stroke: 'url(#metal)', 'stroke-width': 8, 'stroke-linejoin': 'round' })}
  ${path(polygon(80, 78, [54], 6), { fill: 'url(#face)', stroke: tier.dark, 'stroke-width': 4, 'stroke-linejoin': 'round' })}
  ${path('M46 98L40 58L62 76L80 46L98 76L120 58L114 98Z', { fill: 'url(#metal)', stroke: tier.dark, 'stroke-width': 4, 'stroke-linejoin': 'round' })}
  ${gem(80, 84, 10, tier)}`);

export default Object.fromEntries(TIERS.flatMap((tier, i) =>
  [[`frame_${i}`, frame(tier, false)], [`frame_ribbon_${i}`, frame(tier, true)], [`badge_${i}`, badge(tier)]]));
