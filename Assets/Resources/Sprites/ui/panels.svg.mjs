// Nine-slice surfaces. Each keeps 8 units free at the sides, 6 above and 14 below for its shadow.
import { blur, box, linear, path, svg } from '../../../../Tools/svg_kit.mjs';

const SIZE = 128, LEFT = 8, TOP = 6, WIDTH = SIZE - 16, HEIGHT = SIZE - 20;

// The colour runs only between the corners, the part that stretches.
function surface({ from, to, edge = [0.42, 0.1], line = '#fff', radius = 28, shadow = 0.42, width = 2, extra = '' }) {
  const cut = 44 / HEIGHT;
  return svg(SIZE, SIZE, `<defs>
    ${linear('fill', [[cut, from], [1 - cut, to]])}
    ${linear('edge', [[0, line, edge[0]], [cut, line, (edge[0] + edge[1]) / 2], [1, line, edge[1]]])}
    ${blur('soft', 4)}</defs>
    ${box(LEFT + 1, TOP + 5, WIDTH - 2, HEIGHT - 1, radius, { fill: '#040720', 'fill-opacity': shadow, filter: 'url(#soft)' })}
    ${box(LEFT, TOP, WIDTH, HEIGHT, radius, { fill: 'url(#fill)' })}
    ${extra}
    ${box(LEFT + width / 2, TOP + width / 2, WIDTH - width, HEIGHT - width, radius - width / 2, { fill: 'none', stroke: 'url(#edge)', 'stroke-width': width })}`,
  { border: [48, 48, 48, 50] });
}

// A hollow: shaded under its upper edge, lit on its lower one.
function hollow({ width = 96, height = 96, radius, fill, opacity = 1, border }) {
  return svg(width, height, `<defs>
    ${linear('shade', [[0, '#020412', 0.5], [0.16, '#020412', 0.12], [0.3, '#020412', 0]])}
    ${linear('edge', [[0, '#02040f', 0.55], [0.5, '#8fa0ff', 0.12], [1, '#a9b6ff', 0.34]])}</defs>
    ${box(0, 0, width, height, radius, { fill, 'fill-opacity': opacity })}
    ${box(0, 0, width, height, radius, { fill: 'url(#shade)' })}
    ${box(1, 1, width - 2, height - 2, radius - 1, { fill: 'none', stroke: 'url(#edge)', 'stroke-width': 2 })}`, { border });
}

const capsule = (from, to, edge, opacity = 1) => svg(96, 64, `<defs>
  ${linear('fill', [[0, from, opacity], [1, to, opacity]])}${linear('edge', [[0, edge, 0.5], [1, edge, 0.12]])}</defs>
  ${box(0, 0, 96, 64, 32, { fill: 'url(#fill)' })}
  ${box(1, 1, 94, 62, 31, { fill: 'none', stroke: 'url(#edge)', 'stroke-width': 2 })}`, { border: [34, 31, 34, 31] });

const tooltip = '#F4F6FF';

export default {
  panel: surface({ from: '#35449C', to: '#232D70' }),
  panel_dark: surface({ from: '#1D2660', to: '#141B49', edge: [0.28, 0.07] }),
  panel_light: surface({ from: '#FFFFFF', to: '#EEF1FD', edge: [1, 0.7], shadow: 0.36 }),
  panel_gold: surface({ from: '#3A4699', to: '#222A6B', line: '#FFD874', edge: [1, 0.62], width: 4 }),
  row: svg(96, 96, `<defs>${linear('fill', [[0.3, '#4051AE'], [0.7, '#36459B']])}${linear('edge', [[0, '#fff', 0.34], [0.4, '#fff', 0.1], [1, '#fff', 0.04]])}</defs>
    ${box(0, 2, 96, 94, 22, { fill: '#0C1238', 'fill-opacity': 0.5 })}
    ${box(0, 0, 96, 92, 22, { fill: 'url(#fill)' })}
    ${box(1, 1, 94, 90, 21, { fill: 'none', stroke: 'url(#edge)', 'stroke-width': 2 })}`, { border: [28, 28, 28, 32] }),
  inset: hollow({ radius: 24, fill: '#10173F', opacity: 0.78, border: [30, 30, 30, 30] }),
  field: hollow({ width: 96, height: 96, radius: 26, fill: '#0D1336', border: [32, 32, 32, 32] }),
  field_on: svg(96, 96, `${box(0, 0, 96, 96, 26, { fill: '#0D1336' })}
    ${box(2, 2, 92, 92, 24, { fill: 'none', stroke: '#F6C453', 'stroke-width': 4 })}`, { border: [32, 32, 32, 32] }),
  pill: capsule('#1A2258', '#10163F', '#AEBBFF', 0.92),
  pill_light: capsule('#5163C6', '#4050AC', '#FFFFFF'),
  toast: surface({ from: '#141A42', to: '#141A42', edge: [0.4, 0.14], line: '#BFCaff' }),
  tooltip: surface({ from: tooltip, to: tooltip, edge: [1, 1], shadow: 0.4, radius: 24 }),
  // Overlaps the tooltip's lower edge by 4 units.
  tooltip_arrow: svg(48, 28, path('M2 0H46L28.6 21.4Q24 27 19.4 21.4Z', { fill: tooltip })),
  shadow: svg(96, 96, `<defs>${blur('soft', 11)}</defs>${box(26, 26, 44, 44, 16, { fill: '#000', filter: 'url(#soft)' })}`, { border: [46, 46, 46, 46] }),
};
