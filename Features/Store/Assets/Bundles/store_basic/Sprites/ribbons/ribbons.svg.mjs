// Small flags beside the title of a row.
import { linear, path, svg } from '../../../../../../../Tools/svg_kit.mjs';

const flag = (text, [light, dark]) => svg(220, 88, `<defs>${linear('cloth', [[0, light], [1, dark]])}</defs>
  ${path('M4 10H216L196 44L216 78H4Z', { fill: 'url(#cloth)' })}${path('M4 10H216L212 17H4Z', { fill: '#fff', 'fill-opacity': 0.35 })}
  <text x="100" y="60" font-family="Quicksand" font-weight="700" font-size="44" text-anchor="middle" fill="#fff">${text}</text>`);

export default { sale: flag('SALE', ['#FF7C84', '#D92B46']), new: flag('NEW', ['#6BE59A', '#17875C']) };
