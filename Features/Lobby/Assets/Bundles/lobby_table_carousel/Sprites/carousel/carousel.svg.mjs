import { box, disc, linear, path, radial, svg } from '../../../../../../../Tools/svg_kit.mjs';

const gold = linear('gold', [[0, '#FFF0B8'], [0.45, '#F6C453'], [1, '#B0741B']]);

export default {
  fade: svg(64, 256, `<defs>${linear('dark', [[0, '#050824', 0], [0.5, '#050824', 0.72], [1, '#050824', 0.94]])}</defs>${box(0, 0, 64, 256, 0, { fill: 'url(#dark)' })}`),
  // A golden frame with nothing in it.
  frame: svg(128, 128, `<defs>${gold}</defs>${box(5, 5, 118, 118, 38, { fill: 'none', stroke: '#050824', 'stroke-opacity': 0.55, 'stroke-width': 9 })}
    ${box(5, 5, 118, 118, 38, { fill: 'none', stroke: 'url(#gold)', 'stroke-width': 6 })}
    ${box(9.5, 9.5, 109, 109, 34, { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.25, 'stroke-width': 2 })}`, { border: [48, 48, 48, 48] }),
  lock_body: svg(200, 170, `<defs>${gold}${radial('hole', [[0, '#2A1803'], [1, '#5B3A0B']])}</defs>
    ${box(10, 14, 180, 152, 34, { fill: '#7A4A0D' })}${box(10, 6, 180, 150, 34, { fill: 'url(#gold)' })}
    ${box(22, 16, 156, 54, 24, { fill: '#fff', 'fill-opacity': 0.24 })}
    ${disc(100, 70, 19, { fill: 'url(#hole)' })}${path('M91 76H109L115 122H85Z', { fill: '#3B2406' })}`),
  lock_shackle: svg(150, 150, `<defs>${linear('steel', [[0, '#F4F6FF'], [0.5, '#B6C1EC'], [1, '#7482BE']])}</defs>
    ${path('M22 150V72A53 53 0 0 1 128 72V150', { fill: 'none', stroke: '#4B578F', 'stroke-width': 32 })}
    ${path('M22 150V72A53 53 0 0 1 128 72V150', { fill: 'none', stroke: 'url(#steel)', 'stroke-width': 25 })}`),
};
