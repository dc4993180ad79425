import { blur, box, disc, linear, path, place, point, radial, suits, svg } from '../../../../Tools/svg_kit.mjs';

// A rounded rectangle inset from the table's rail, which spans 24..976 x 18..1366.
const ring = (inset, more) => box(24 + inset, 18 + inset, 952 - 2 * inset, 1348 - 2 * inset, 440 - inset, more);

const table = svg(600, 840, `<defs>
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
  ${ring(150, { fill: 'none', stroke: '#D6FFE9', 'stroke-opacity': 0.16, 'stroke-width': 3 })}`, { viewBox: '0 0 1000 1400' });

const dealer = svg(112, 112, `<defs>${linear('face', [[0, '#FFFFFF'], [1, '#DCE0F0']])}${linear('rim', [[0, '#FFF0B0'], [0.5, '#F0B43C'], [1, '#A8681A']])}${blur('soft', 2.5)}</defs>
  ${disc(56, 61, 46, { fill: '#000', 'fill-opacity': 0.6, filter: 'url(#soft)' })}
  ${disc(56, 58, 48, { fill: '#7E4A12' })}${disc(56, 53, 48, { fill: 'url(#rim)' })}
  ${Array.from({ length: 24 }, (_, i) => { const [x, y] = point(56, 53, 43, i * 15); return disc(x, y, 1.8, { fill: '#8E5614' }); }).join('')}
  ${disc(56, 54, 38.5, { fill: '#8E5614' })}${disc(56, 53, 38, { fill: 'url(#face)' })}
  <text x="56.5" y="70" font-family="Lato" font-weight="900" font-size="49" text-anchor="middle" fill="#1B2140">D</text>
  ${path('M26 34Q40 14 66 13', { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.8, 'stroke-width': 3, 'stroke-linecap': 'round' })}`);

// ---- Round a player's face; the face itself is 264 of their 304 units across

const SIZE = 304, MIDDLE = 152;
const round = (defs, body) => svg(SIZE, SIZE, `<defs>${defs}${blur('soft', 4)}</defs>${body}`);
const hoop = (r, width, stroke, more = {}) => disc(MIDDLE, MIDDLE, r, { fill: 'none', stroke, 'stroke-width': width, ...more });

const frame = (stops, dark) => round(linear('metal', stops, { x2: 0.5 }) + linear('in', stops.map(([at, colour]) => [1 - at, colour]).reverse()), `
  ${disc(MIDDLE, MIDDLE + 5, 136, { fill: 'none', stroke: '#02041A', 'stroke-opacity': 0.7, 'stroke-width': 14, filter: 'url(#soft)' })}
  ${hoop(136, 17, dark)}${hoop(137.5, 12, 'url(#metal)')}${hoop(130, 3.5, 'url(#in)')}${hoop(142.5, 1.5, '#fff', { 'stroke-opacity': 0.5 })}`);

const seat = round(linear('fill', [[0, '#0C1430', 0.62], [1, '#060A1E', 0.78]]) + linear('edge', [[0, '#FFEFB8'], [1, '#D9962E']]), `
  ${disc(MIDDLE, MIDDLE + 6, 130, { fill: '#000', 'fill-opacity': 0.35, filter: 'url(#soft)' })}${disc(MIDDLE, MIDDLE, 130, { fill: 'url(#fill)' })}
  ${hoop(128, 6, 'url(#edge)', { 'stroke-dasharray': '24.4 15.81', 'stroke-linecap': 'round' })}
  ${path('M152 108V196M108 152H196', { stroke: '#F6C453', 'stroke-width': 15, 'stroke-linecap': 'round' })}`);

const halo = colour => [[0, colour, 0], [0.6, colour, 0], [0.67, colour, 0.95], [0.75, colour, 0.5], [0.86, colour, 0.16], [1, colour, 0]];

// Flames round the face of a player who has bet everything.
const flames = (rise, fill, turn) => Array.from({ length: 22 }, (_, i) => {
  const at = i * 16.36 + turn, [x1, y1] = point(200, 200, 128, at - 15), [x2, y2] = point(200, 200, 128, at + 15), [x, y] = point(200, 200, 140, at);
  const high = rise * [1, 0.55, 0.85, 0.45, 0.7][i % 5] * (0.45 + 0.55 * Math.max(0, -Math.sin(at * Math.PI / 180)) + 0.12), lean = (x - 200) * 0.1;
  return path(`M${x1} ${y1}C${x - 16} ${y - high * 0.3} ${x + 9 + lean} ${y - high * 0.55} ${x + lean} ${y - high}C${x + 22 + lean} ${y - high * 0.6} ${x + 16} ${y - high * 0.2} ${x2} ${y2}Z`, { fill });
}).join('');
const blaze = svg(320, 320, `<defs>${radial('heat', [[0, '#FF5A1E', 0], [0.58, '#FF5A1E', 0], [0.67, '#FFB03A', 0.9], [0.8, '#FF4A1E', 0.4], [1, '#FF2A1E', 0]])}${blur('soft', 2)}
  <mask id="face">${box(0, 0, 400, 400, 0, { fill: '#fff' })}${disc(200, 200, 130, { fill: '#000' })}</mask></defs>
  ${disc(200, 200, 194, { fill: 'url(#heat)' })}<g mask="url(#face)"><g filter="url(#soft)">${flames(60, '#E8341E', 4)}${flames(44, '#FF7A22', 12)}${flames(30, '#FFC045', 7)}${flames(16, '#FFF0A8', 0)}</g></g>
  ${disc(200, 200, 131, { fill: 'none', stroke: '#FFE9A0', 'stroke-width': 5 })}`, { viewBox: '0 0 400 400' });

// ---- Ribbons that tell what a player did; their ends are folded back

const ribbon = (light, base, dark, edge = '#FFFFFF') => svg(176, 80, `<defs>${linear('silk', [[0, light], [0.52, base], [1, dark]])}${linear('edge', [[0, edge, 0.85], [1, edge, 0.25]])}${blur('soft', 2.5)}</defs>
  ${path('M14 24H162V66H14Z', { fill: '#000', 'fill-opacity': 0.5, filter: 'url(#soft)' })}
  ${path('M4 20H40V70H4L16 45Z', { fill: dark })}${path('M172 20H136V70H172L160 45Z', { fill: dark })}
  ${path('M26 62L40 70V62Z M150 62L136 70V62Z', { fill: '#000', 'fill-opacity': 0.55 })}
  ${box(26, 8, 124, 54, 7, { fill: 'url(#silk)' })}${box(27.5, 9.5, 121, 51, 6, { fill: 'none', stroke: 'url(#edge)', 'stroke-width': 2 })}
  ${box(32, 12, 112, 15, 6, { fill: '#fff', 'fill-opacity': 0.16 })}`, { border: [44, 34, 44, 34] });

// The name of the hand that wins: a broad golden banner.
const banner = svg(320, 132, `<defs>${linear('silk', [[0, '#8A2BE0'], [0.5, '#5A18A8'], [1, '#32086A']])}${linear('gold', [[0, '#FFF3C0'], [0.5, '#F2B840'], [1, '#A8651A']])}${blur('soft', 4)}</defs>
  ${path('M30 40H290V108H30Z', { fill: '#000', 'fill-opacity': 0.6, filter: 'url(#soft)' })}
  ${[['', 0], ['translate(320 0) scale(-1 1)', 1]].map(([transform]) => `<g transform="${transform || 'translate(0 0)'}">${path('M4 38H74V118H4L24 78Z', { fill: 'url(#gold)' })}${path('M13 43H74V113H13L31 78Z', { fill: '#32086A' })}${path('M50 102L74 118V102Z', { fill: '#14022E' })}</g>`).join('')}
  ${box(48, 12, 224, 92, 14, { fill: 'url(#gold)' })}${box(54, 18, 212, 80, 10, { fill: 'url(#silk)' })}${box(60, 22, 200, 26, 9, { fill: '#fff', 'fill-opacity': 0.14 })}`, { border: [84, 56, 84, 60] });

const pill = (top, bottom, edge) => svg(96, 64, `<defs>${linear('fill', [[0, top, 0.82], [1, bottom, 0.9]])}${linear('edge', [[0, edge, 0.55], [1, edge, 0.12]])}</defs>
  ${box(0, 0, 96, 64, 32, { fill: 'url(#fill)' })}${box(1.25, 1.25, 93.5, 61.5, 30.75, { fill: 'none', stroke: 'url(#edge)', 'stroke-width': 2.5 })}`, { border: [34, 31, 34, 31] });

export default {
  table, dealer, seat, blaze, banner,
  seat_frame: frame([[0, '#FFFFFF'], [0.4, '#AEBBE6'], [0.7, '#6573B0'], [1, '#D0D8F6']], '#2A3266'),
  seat_frame_gold: frame([[0, '#FFF6CC'], [0.4, '#F6C453'], [0.7, '#B9741F'], [1, '#FFE08A']], '#6E3E0C'),
  // White, to be tinted and filled as the time runs.
  timer_ring: round('', hoop(136, 17, '#fff')),
  timer_track: round('', hoop(136, 21, '#050824', { 'stroke-opacity': 0.75 })),
  winner_glow: svg(240, 240, `<defs>${radial('glow', halo('#FFD560'))}</defs>${disc(200, 200, 199, { fill: 'url(#glow)' })}`, { viewBox: '0 0 400 400' }),
  turn_glow: svg(240, 240, `<defs>${radial('glow', halo('#FFFFFF'))}</defs>${disc(200, 200, 199, { fill: 'url(#glow)' })}`, { viewBox: '0 0 400 400' }),
  // Falls from the table's centre onto the player whose turn it is.
  spotlight: svg(320, 512, `<defs>${linear('beam', [[0, '#fff', 0.5], [0.7, '#fff', 0.13], [1, '#fff', 0]])}${blur('soft', 9)}</defs>
    ${path('M142 24H178L276 470Q160 506 44 470Z', { fill: 'url(#beam)', filter: 'url(#soft)' })}`, { pivot: [0.5, 0.05] }),
  ribbon_fold: ribbon('#8E97BC', '#59628C', '#343B60'),
  ribbon_check: ribbon('#5CE0A4', '#18A068', '#08603F'),
  ribbon_call: ribbon('#74ABFF', '#2C66E6', '#173C9A'),
  ribbon_raise: ribbon('#FFC45E', '#F0841E', '#A34808'),
  ribbon_all_in: ribbon('#FF6A6A', '#DC1E3C', '#860A26', '#FFE08A'),
  ribbon_winner: ribbon('#FFF0A8', '#F6BC3A', '#B26E14'),
  outcome: svg(1000, 132, `<defs>${linear('band', [[0, '#0A0B26', 0], [0.26, '#0A0B26', 0.82], [0.74, '#0A0B26', 0.82], [1, '#0A0B26', 0]], { x2: 1, y2: 0 })}
    ${linear('line', [[0.08, '#FFD874', 0], [0.5, '#FFD874'], [0.92, '#FFD874', 0]], { x2: 1, y2: 0 })}</defs>
    ${box(0, 4, 1000, 124, 0, { fill: 'url(#band)' })}${box(0, 4, 1000, 4, 0, { fill: 'url(#line)' })}${box(0, 124, 1000, 4, 0, { fill: 'url(#line)' })}`),
  bet_pill: pill('#0A1026', '#04071A', '#FFFFFF'),
  pot_pill: pill('#24143E', '#0C0520', '#FFD98A'),
  name_plate: svg(96, 72, `<defs>${linear('fill', [[0, '#26315F', 0.96], [1, '#0E1434', 0.96]])}${linear('edge', [[0, '#fff', 0.5], [1, '#fff', 0.1]])}${blur('soft', 2)}</defs>
    ${box(5, 8, 86, 58, 22, { fill: '#000', 'fill-opacity': 0.5, filter: 'url(#soft)' })}
    ${box(4, 3, 88, 60, 22, { fill: 'url(#fill)' })}${box(5, 4, 86, 58, 21, { fill: 'none', stroke: 'url(#edge)', 'stroke-width': 2 })}`, { border: [28, 30, 28, 34] }),
  card_slot: svg(180, 252, `${box(4, 4, 172, 244, 20, { fill: '#000', 'fill-opacity': 0.13 })}
    ${box(5, 5, 170, 242, 19, { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.26, 'stroke-width': 2.5 })}`),
  card_glow: svg(228, 300, `<defs>${blur('soft', 8)}</defs>${box(24, 24, 180, 252, 24, { fill: 'none', stroke: '#FFC53A', 'stroke-width': 18, filter: 'url(#soft)' })}
    ${box(24, 24, 180, 252, 23, { fill: 'none', stroke: '#FFEBA8', 'stroke-width': 7 })}`),
  // What a heap of chips throws on the cloth.
  heap_shadow: svg(128, 64, `<defs>${radial('dark', [[0, '#000', 0.6], [0.6, '#000', 0.35], [1, '#000', 0]])}</defs><ellipse cx="64" cy="32" rx="63" ry="31" fill="url(#dark)"/>`),
};
