import { blur, box, disc, linear, path, place, radial, suits, svg } from '../../../../Tools/svg_kit.mjs';

// A rounded rectangle inset from the table's rail, which spans 24..976 x 18..1366.
const ring = (inset, more) => box(24 + inset, 18 + inset, 952 - 2 * inset, 1348 - 2 * inset, 440 - inset, more);

const table = svg(1000, 1400, `<defs>
  ${radial('felt', [[0, '#2FB980'], [0.35, '#1C9767'], [0.7, '#0D6E4C'], [1, '#064A35']], { cx: 0.5, cy: 0.4, r: 0.62 })}
  ${linear('rail', [[0, '#4A3543'], [0.45, '#2B1E2D'], [1, '#160F1C']])}
  ${linear('gold', [[0, '#FFEBAE'], [0.3, '#F0B745'], [0.7, '#B97C22'], [1, '#F2C560']])}
  ${linear('sheen', [[0, '#FFE1C4', 0.62], [0.25, '#FFD6C0', 0.2], [1, '#C9A6FF', 0.12]])}
  ${linear('mark', [[0, '#fff', 0.08], [1, '#fff', 0.03]])}
  ${blur('soft', 10)}${blur('pad', 9)}${blur('inner', 16)}
  <clipPath id="play">${ring(78, {})}</clipPath><clipPath id="outer">${ring(0, {})}</clipPath></defs>
  ${box(30, 40, 940, 1334, 430, { fill: '#02030F', 'fill-opacity': 0.6, filter: 'url(#soft)' })}
  ${ring(0, { fill: 'url(#rail)' })}
  <g clip-path="url(#outer)">
    ${ring(30, { fill: 'none', stroke: 'url(#sheen)', 'stroke-width': 20, filter: 'url(#pad)' })}
    ${ring(1.5, { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.16, 'stroke-width': 3 })}
  </g>
  ${ring(66, { fill: '#0A0610', 'fill-opacity': 0.75 })}
  ${ring(70, { fill: 'url(#gold)' })}
  ${ring(77, { fill: 'url(#felt)' })}
  <g clip-path="url(#play)">
    ${ring(70, { fill: 'none', stroke: '#01130D', 'stroke-opacity': 0.75, 'stroke-width': 34, filter: 'url(#inner)' })}
    ${place(340, 800, 3.2, path(suits.s, { fill: 'url(#mark)' }))}
  </g>
  ${ring(150, { fill: 'none', stroke: '#D6FFE9', 'stroke-opacity': 0.16, 'stroke-width': 3 })}`);

const dealer = svg(64, 64, `<defs>${linear('face', [[0, '#FFFFFF'], [1, '#DDE2F2']])}${linear('rim', [[0, '#FFE596'], [1, '#CF8F27']])}${blur('soft', 2)}</defs>
  ${disc(32, 34, 25, { fill: '#01130D', 'fill-opacity': 0.6, filter: 'url(#soft)' })}
  ${disc(32, 32, 27, { fill: '#A8701C' })}${disc(32, 30, 27, { fill: 'url(#rim)' })}${disc(32, 30, 22.5, { fill: 'url(#face)' })}
  <text x="32.5" y="41" font-family="Lato" font-weight="900" font-size="31" text-anchor="middle" fill="#1B2140">D</text>`);

const seat = svg(176, 176, `<defs>${linear('fill', [[0, '#0B2D2B', 0.72], [1, '#061B20', 0.72]])}${linear('edge', [[0, '#FFE9A6', 0.95], [1, '#C98E2B', 0.8]])}${blur('soft', 4)}</defs>
  ${disc(88, 92, 76, { fill: '#000', 'fill-opacity': 0.35, filter: 'url(#soft)' })}
  ${disc(88, 88, 76, { fill: 'url(#fill)' })}
  ${disc(88, 88, 75, { fill: 'none', stroke: 'url(#edge)', 'stroke-width': 4, 'stroke-dasharray': '14.635 8.926', 'stroke-linecap': 'round' })}
  ${path('M88 62V114M62 88H114', { stroke: '#F6C453', 'stroke-width': 9, 'stroke-linecap': 'round' })}`);

const glow = colour => [[0, colour, 0], [0.58, colour, 0], [0.66, colour, 0.95], [0.76, colour, 0.42], [0.88, colour, 0.11], [1, colour, 0]];

export default {
  table,
  dealer,
  seat,
  seat_frame: svg(176, 176, `<defs>${linear('edge', [[0, '#93A5FF'], [1, '#3E4FAE']])}${blur('soft', 2.5)}</defs>
    ${disc(88, 90, 75, { fill: 'none', stroke: '#000', 'stroke-width': 6, 'stroke-opacity': 0.45, filter: 'url(#soft)' })}
    ${disc(88, 88, 75, { fill: 'none', stroke: 'url(#edge)', 'stroke-width': 7 })}`),
  timer_ring: svg(176, 176, disc(88, 88, 78, { fill: 'none', stroke: '#fff', 'stroke-width': 11 })),
  winner_glow: svg(288, 288, `<defs>${radial('glow', glow('#FFD560'))}</defs>${disc(144, 144, 143, { fill: 'url(#glow)' })}`),
  // Falls from the table's centre onto the player whose turn it is.
  spotlight: svg(320, 512, `<defs>${linear('beam', [[0, '#fff', 0.5], [0.7, '#fff', 0.13], [1, '#fff', 0]])}${blur('soft', 9)}</defs>
    ${path('M142 24H178L276 470Q160 506 44 470Z', { fill: 'url(#beam)', filter: 'url(#soft)' })}`, { pivot: [0.5, 0.05] }),
  bet_pill: svg(96, 56, `<defs>${linear('fill', [[0, '#04211C', 0.86], [1, '#021410', 0.86]])}${linear('edge', [[0, '#E9FFF5', 0.34], [1, '#E9FFF5', 0.08]])}</defs>
    ${box(0, 0, 96, 56, 28, { fill: 'url(#fill)' })}${box(1, 1, 94, 54, 27, { fill: 'none', stroke: 'url(#edge)', 'stroke-width': 2 })}`, { border: [30, 27, 30, 27] }),
  name_plate: svg(96, 72, `<defs>${linear('fill', [[0, '#2C3983'], [1, '#161E52']])}${linear('edge', [[0, '#fff', 0.45], [1, '#fff', 0.1]])}${blur('soft', 2)}</defs>
    ${box(5, 8, 86, 58, 20, { fill: '#000', 'fill-opacity': 0.5, filter: 'url(#soft)' })}
    ${box(4, 3, 88, 60, 20, { fill: 'url(#fill)' })}${box(5, 4, 86, 58, 19, { fill: 'none', stroke: 'url(#edge)', 'stroke-width': 2 })}`, { border: [28, 30, 28, 34] }),
  card_slot: svg(180, 252, `${box(4, 4, 172, 244, 20, { fill: '#01281C', 'fill-opacity': 0.3 })}
    ${box(5, 5, 170, 242, 19, { fill: 'none', stroke: '#D6FFE9', 'stroke-opacity': 0.24, 'stroke-width': 2 })}`),
  card_glow: svg(228, 300, `<defs>${blur('soft', 8)}</defs>${box(24, 24, 180, 252, 24, { fill: 'none', stroke: '#FFD04F', 'stroke-width': 16, filter: 'url(#soft)' })}
    ${box(24, 24, 180, 252, 23, { fill: 'none', stroke: '#FFE08A', 'stroke-width': 6 })}`),
};
