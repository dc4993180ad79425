// What the rows of the friends list are marked with.
import { disc, linear, path, svg } from '../../../../../../Tools/svg_kit.mjs';

const stroke = { fill: 'none', stroke: '#fff', 'stroke-linecap': 'round', 'stroke-linejoin': 'round' };

export default {
  hello: svg(72, 72, `<g transform="rotate(-16 38 44)">
    ${path('M26 40V24M35 38V17M44 38V18M53 42V26', { ...stroke, 'stroke-width': 8 })}
    ${path('M26 52L15 42', { ...stroke, 'stroke-width': 8.5 })}
    ${path('M22 38H57V48C57 59 49 66 40 66C30 66 25 60 22 52Z', { fill: '#fff' })}</g>
    ${path('M9 25C10 19 13 14 18 11M62 62C65 59 67 55 67 51', { ...stroke, 'stroke-width': 4.5 })}`),
  more: svg(48, 48, [10, 24, 38].map(y => disc(24, y, 5, { fill: '#fff' })).join('')),
  pick: svg(72, 72, `${disc(36, 36, 28, { fill: '#0A1030', 'fill-opacity': 0.5 })}
    ${disc(36, 36, 28, { fill: 'none', stroke: '#8FA0E8', 'stroke-width': 5 })}`),
  picked: svg(72, 72, `<defs>${linear('on', [[0, '#7CF0A4'], [1, '#2FB565']])}</defs>
    ${disc(36, 36, 31, { fill: 'url(#on)' })}${disc(36, 36, 29.5, { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.45, 'stroke-width': 3 })}
    ${path('M22 37L32 47L51 26', { ...stroke, 'stroke-width': 8 })}`),
};
