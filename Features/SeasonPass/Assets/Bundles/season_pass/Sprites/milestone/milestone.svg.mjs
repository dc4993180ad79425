// The popup of a reached milestone.
import { linear, path, svg } from '../../../../../../../Tools/svg_kit.mjs';
import rewards from '../../../../../../../Assets/Bundles/general_rewards/Sprites/rewards/rewards.svg.mjs';

const ribbon = svg(1060, 200, `<defs>${linear('front', [[0, '#B07BFF'], [0.5, '#7C42E8'], [1, '#5424B8']])}${linear('back', [[0, '#5A2BC0'], [1, '#381682']])}
  ${linear('gold', [[0, '#FFF3C0'], [0.5, '#FBCB57'], [1, '#D98424']])}</defs>
  <g fill="url(#back)" stroke="url(#gold)" stroke-width="5" stroke-linejoin="round">${path('M6 64H130V188H6L42 126Z')}${path('M1054 64H930V188H1054L1018 126Z')}</g>
  ${path('M66 158L130 188V156Z', { fill: '#220A56' })}${path('M994 158L930 188V156Z', { fill: '#220A56' })}
  ${path('M66 24Q530 -10 994 24V160Q530 126 66 160Z', { fill: 'url(#front)', stroke: 'url(#gold)', 'stroke-width': 8, 'stroke-linejoin': 'round' })}
  ${path('M80 37Q530 4 980 37V66Q530 33 80 66Z', { fill: '#fff', 'fill-opacity': 0.14 })}`);

export default { chest: rewards.chest, ribbon };
