// The players of the house as round pictures, and the frames round them.
import { blur, disc, linear, path, polygon, svg } from '../../../../Tools/svg_kit.mjs';
import { avatar } from '../../../People/portraits.mjs';

const ring = (id, stops, dark) => svg(224, 224, `<defs>${linear(id, stops)}${linear('in', [...stops].reverse().map(([at, colour]) => [1 - at, colour]))}${blur('soft', 2)}</defs>
  ${disc(112, 113.5, 100, { fill: 'none', stroke: '#02041A', 'stroke-opacity': 0.6, 'stroke-width': 10, filter: 'url(#soft)' })}
  ${disc(112, 112, 101, { fill: 'none', stroke: dark, 'stroke-width': 15 })}
  ${disc(112, 112, 102, { fill: 'none', stroke: `url(#${id})`, 'stroke-width': 11 })}
  ${disc(112, 112, 96.5, { fill: 'none', stroke: 'url(#in)', 'stroke-width': 3 })}
  ${[0, 90, 180, 270].map(turn => `<g transform="rotate(${turn} 112 112)">${path(polygon(112, 11.5, [8], 4), { fill: dark, stroke: dark, 'stroke-width': 3, 'stroke-linejoin': 'round' })}${path(polygon(112, 11.5, [6.5], 4), { fill: '#fff' })}</g>`).join('')}`);

export default {
  ...Object.fromEntries(Array.from({ length: 16 }, (_, i) => [`player_${i + 1}`, avatar(i + 1)])),
  empty: svg(200, 200, `<defs>${linear('sky', [[0, '#4456AE'], [1, '#222C6B']])}<clipPath id="disc">${disc(100, 100, 96)}</clipPath></defs>
    ${disc(100, 100, 96, { fill: 'url(#sky)' })}<g clip-path="url(#disc)" fill="#93A3EE">${disc(100, 80, 33)}${path('M32 200C32 148 62 126 100 126C138 126 168 148 168 200Z')}</g>
    ${disc(100, 100, 94.5, { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.22, 'stroke-width': 3 })}`),
  // The frames are 224 wide: centred on an avatar of 200 they cover its edge.
  frame_gold: ring('metal', [[0, '#FFF3C0'], [0.35, '#F6C453'], [0.7, '#C98427'], [1, '#FFDB7A']], '#8F5412'),
  frame_silver: ring('metal', [[0, '#FFFFFF'], [0.35, '#C5CEE6'], [0.7, '#8490B8'], [1, '#E4E9F8']], '#4B557F'),
};
