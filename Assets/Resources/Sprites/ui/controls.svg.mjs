import { blur, box, disc, fading, linear, path, point, radial, svg } from '../../../../Tools/svg_kit.mjs';

const GREEN = [[0, '#5FE08A'], [1, '#1FAE5B']], GOLD = [[0, '#FFE596'], [0.5, '#F8C450'], [1, '#E59E2C']];
const hollowEdge = linear('edge', [[0, '#02040f', 0.6], [0.5, '#8fa0ff', 0.15], [1, '#a9b6ff', 0.4]]);
const tick = (x, y, scale) => path('M0 11L9 20L27 0', {
  transform: `translate(${x} ${y}) scale(${scale})`, fill: 'none', stroke: '#fff', 'stroke-width': 7, 'stroke-linecap': 'round', 'stroke-linejoin': 'round',
});

const fill = colours => svg(64, 36, `<defs>${linear('fill', colours)}${linear('gloss', [[0, '#fff', 0.6], [1, '#fff', 0.1]])}</defs>
  ${box(4, 4, 56, 28, 14, { fill: 'url(#fill)' })}${box(11, 7, 42, 8, 4, { fill: 'url(#gloss)' })}`, { border: [20, 17, 20, 17] });

const toggle = (on) => svg(128, 76, `<defs>${linear('track', on ? [[0, '#199A50'], [1, '#35CC73']] : [[0, '#0C1136'], [1, '#1D265F']])}
  ${hollowEdge}${linear('knob', [[0, '#FFFFFF'], [1, '#D5DCF7']])}${blur('soft', 3)}</defs>
  ${box(4, 6, 120, 64, 32, { fill: 'url(#track)' })}
  ${box(5, 7, 118, 62, 31, { fill: 'none', stroke: 'url(#edge)', 'stroke-width': 2 })}
  ${disc(on ? 92 : 36, 41, 26, { fill: '#02051a', 'fill-opacity': 0.5, filter: 'url(#soft)' })}
  ${disc(on ? 92 : 36, 38, 26, { fill: on ? 'url(#knob)' : '#B4BEE8' })}`);

const checkbox = on => svg(72, 72, `<defs>${linear('on', GREEN)}${hollowEdge}</defs>
  ${box(6, 6, 60, 60, 18, { fill: on ? 'url(#on)' : '#10173F' })}
  ${box(7.5, 7.5, 57, 57, 16.5, { fill: 'none', stroke: on ? '#fff' : '#7383D6', 'stroke-opacity': on ? 0.45 : 1, 'stroke-width': 3 })}
  ${on ? tick(20.5, 24.5, 1.15) : ''}`);

const radio = on => svg(72, 72, `<defs>${linear('on', GREEN)}</defs>
  ${disc(36, 36, 30, { fill: '#10173F' })}
  ${disc(36, 36, 28, { fill: 'none', stroke: on ? '#4ED67F' : '#7383D6', 'stroke-width': on ? 4 : 3 })}
  ${on ? disc(36, 36, 16, { fill: 'url(#on)' }) : ''}`);

const tab = on => svg(96, 88, on
  ? `<defs>${linear('fill', [[0, '#6B82F2'], [1, '#4258CC']])}${linear('edge', [[0, '#fff', 0.6], [0.4, '#fff', 0.12], [1, '#fff', 0.08]])}${blur('soft', 2.5)}</defs>
     ${box(5, 9, 86, 74, 26, { fill: '#040720', 'fill-opacity': 0.5, filter: 'url(#soft)' })}
     ${box(4, 4, 88, 78, 26, { fill: 'url(#fill)' })}
     ${box(5, 5, 86, 76, 25, { fill: 'none', stroke: 'url(#edge)', 'stroke-width': 2 })}`
  : box(4, 4, 88, 78, 26, { fill: '#8FA0FF', 'fill-opacity': 0.1 }), { border: [34, 40, 34, 42] });

const spinner = Array.from({ length: 10 }, (_, i) => {
  const [x, y] = point(48, 48, 35, -90 + i * 36);
  return disc(x, y, 4 + i * 0.4, { fill: '#fff', 'fill-opacity': (0.12 + (0.88 * i) / 9).toFixed(2) });
}).join('');

export default {
  progress_track: svg(64, 36, `<defs>${hollowEdge}${linear('fill', [[0, '#080C28'], [1, '#151D4E']])}</defs>
    ${box(0, 0, 64, 36, 18, { fill: 'url(#fill)' })}${box(1, 1, 62, 34, 17, { fill: 'none', stroke: 'url(#edge)', 'stroke-width': 2 })}`, { border: [20, 17, 20, 17] }),
  progress_fill: fill(GOLD),
  progress_fill_green: fill(GREEN),
  slider_knob: svg(84, 84, `<defs>${linear('knob', [[0, '#FFFFFF'], [1, '#D3DAF6']])}${linear('dot', GOLD)}${blur('soft', 3.5)}</defs>
    ${disc(42, 46, 31, { fill: '#02051a', 'fill-opacity': 0.55, filter: 'url(#soft)' })}
    ${disc(42, 41, 32, { fill: 'url(#knob)' })}${disc(42, 41, 13, { fill: 'url(#dot)' })}`),
  toggle_on: toggle(true),
  toggle_off: toggle(false),
  checkbox: checkbox(false),
  checkbox_on: checkbox(true),
  radio: radio(false),
  radio_on: radio(true),
  tab: tab(false),
  tab_on: tab(true),
  badge: svg(48, 48, `<defs>${linear('red', [[0, '#FF7A7A'], [1, '#E32846']])}${blur('soft', 1.6)}</defs>
    ${disc(24, 25, 18.5, { fill: '#02051a', 'fill-opacity': 0.5, filter: 'url(#soft)' })}
    ${disc(24, 23, 20, { fill: '#fff' })}${disc(24, 23, 16, { fill: 'url(#red)' })}`, { border: [23, 23, 23, 24] }),
  white: svg(8, 8, box(0, 0, 8, 8, 0, { fill: '#fff' })),
  round_white: svg(64, 64, box(0, 0, 64, 64, 28, { fill: '#fff' }), { border: [30, 30, 30, 30] }),
  circle_white: svg(128, 128, disc(64, 64, 63, { fill: '#fff' })),
  soft_circle: svg(128, 128, `<defs>${radial('glow', fading('#fff'))}</defs>
    ${disc(64, 64, 64, { fill: 'url(#glow)' })}`),
  gradient_down: svg(8, 256, `<defs>${linear('fade', [[0, '#fff', 1], [1, '#fff', 0]])}</defs>${box(0, 0, 8, 256, 0, { fill: 'url(#fade)' })}`),
  spinner: svg(96, 96, spinner),
  divider: svg(256, 4, `<defs>${linear('line', [[0, '#C6D0FF', 0], [0.2, '#C6D0FF', 0.4], [0.8, '#C6D0FF', 0.4], [1, '#C6D0FF', 0]], { x2: 1, y2: 0 })}</defs>
    ${box(0, 1, 256, 2, 0, { fill: 'url(#line)' })}`),
  scrollbar: svg(12, 40, box(0, 0, 12, 40, 6, { fill: '#C6D0FF', 'fill-opacity': 0.55 }), { border: [6, 8, 6, 8] }),
};
