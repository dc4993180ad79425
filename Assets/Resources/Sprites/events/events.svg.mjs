// What live events are known by, for `ui/event_icon`, their popups and their offers. Each fills 256 x 256 but for a
// little air, and is lit from above.
import { blur, box, disc, linear, nest, path, place, point, polygon, radial, suits, svg } from '../../../../Tools/svg_kit.mjs';
import currency from '../currency/currency.svg.mjs';
import chips from '../table/chips.svg.mjs';

const gold = (id = 'gold', turn = {}) => linear(id, [[0, '#FFF4C2'], [0.4, '#FFCF5C'], [0.75, '#E8982C'], [1, '#B86A18']], turn);
const INK = '#1A1140', EDGE = '#7A430C';
const sparkle = (x, y, size) => path(polygon(x, y, [size, size * 0.22], 8), { fill: '#fff' });
const round = more => ({ 'stroke-linejoin': 'round', 'stroke-linecap': 'round', ...more });
// An outline under a shape of the same path, so that it stands out from any ground.
const solid = (d, fill, line = EDGE, width = 8) => path(d, round({ fill: line, stroke: line, 'stroke-width': width })) + path(d, { fill });
const picture = (defs, body, foot = 84) => svg(256, 256, `<defs>${gold()}${blur('soft', 5)}${defs}</defs>
  <ellipse cx="128" cy="236" rx="${foot}" ry="10" fill="#02041A" fill-opacity=".5" filter="url(#soft)"/>${body}`);

const vault = picture(`${linear('steel', [[0, '#A9B8F0'], [0.5, '#6678C9'], [1, '#37448F']])}${linear('door', [[0, '#DCE5FF'], [0.5, '#92A3E6'], [1, '#5668BB']])}
  ${radial('hole', [[0, '#FFF6CF'], [0.6, '#FFC94F'], [1, '#B86A18']])}`, `
  ${box(48, 210, 34, 24, 8, { fill: '#1E2760' })}${box(174, 210, 34, 24, 8, { fill: '#1E2760' })}
  ${box(22, 24, 212, 198, 34, { fill: '#1E2760' })}${box(27, 24, 202, 190, 30, { fill: 'url(#steel)' })}
  ${box(45, 42, 166, 154, 20, { fill: '#27327A' })}${box(49, 48, 158, 146, 17, { fill: 'url(#door)' })}
  ${[[64, 63], [192, 63], [64, 179], [192, 179]].map(([x, y]) => disc(x, y + 1.5, 6.5, { fill: '#3B4896' }) + disc(x, y, 6, { fill: 'url(#gold)' })).join('')}
  ${disc(128, 124, 59, { fill: '#3B4896' })}${disc(128, 121, 56, { fill: 'url(#gold)' })}${disc(128, 121, 44, { fill: '#27327A' })}
  ${[0, 60, 120].map(turn => `<g transform="rotate(${turn} 128 121)">${box(119, 56, 18, 130, 9, { fill: EDGE })}${box(121, 54, 14, 130, 7, { fill: 'url(#gold)' })}</g>`).join('')}
  ${disc(128, 123, 25, { fill: EDGE })}${disc(128, 121, 23, { fill: 'url(#hole)' })}${place(113, 105, 0.3, path(suits.s, { fill: EDGE }))}
  ${path('M58 34H198', round({ stroke: '#fff', 'stroke-opacity': 0.7, 'stroke-width': 6 }))}${sparkle(196, 72, 18)}
  ${nest(currency.coin_stack, 'c', 158, 154, 92)}`, 100);

const missions = picture(`${linear('red', [[0, '#FF8A80'], [1, '#D92B4C']])}${linear('white', [[0, '#FFFFFF'], [1, '#CBD5FA']])}`, `
  ${disc(118, 138, 104, { fill: '#6E1230' })}${disc(118, 132, 104, { fill: 'url(#red)' })}${disc(118, 132, 80, { fill: 'url(#white)' })}
  ${disc(118, 132, 57, { fill: 'url(#red)' })}${disc(118, 132, 34, { fill: 'url(#white)' })}${disc(118, 132, 14, { fill: '#D92B4C' })}
  ${path('M34 88A96 96 0 0 1 118 38', round({ fill: 'none', stroke: '#fff', 'stroke-opacity': 0.6, 'stroke-width': 7 }))}
  ${path('M124 144L192 76', round({ stroke: '#3A0A1C', 'stroke-opacity': 0.45, 'stroke-width': 17 }))}
  ${path('M120 130L200 50', round({ stroke: EDGE, 'stroke-width': 20 }))}${path('M120 130L200 50', round({ stroke: '#FFCF5C', 'stroke-width': 12 }))}
  ${solid('M188 62L186 32L214 8L218 38L248 42L224 70L194 68Z', 'url(#gold)')}${path('M190 64L216 38', round({ stroke: EDGE, 'stroke-width': 5 }))}`);

const seasonPass = picture(`${linear('paper', [[0, '#B98BFF'], [0.5, '#8247EA'], [1, '#4E1FB0']])}${linear('back', [[0, '#5AD5F2'], [1, '#1F7AC4']])}`, `
  <g transform="rotate(13 128 128)">${solid('M40 66H216V104A20 20 0 0 0 216 144V186H40V144A20 20 0 0 0 40 104Z', 'url(#back)', '#123A70')}</g>
  <g transform="rotate(-9 128 136)">${solid('M20 64H236V112A24 24 0 0 0 236 160V210H20V160A24 24 0 0 0 20 112Z', 'url(#paper)', '#2B0E70', 10)}
  ${path('M36 80H220V104M36 104V80M36 170V194H220V170', round({ fill: 'none', stroke: '#FFCF5C', 'stroke-width': 6 }))}
  ${path('M60 88V186M196 88V186', { stroke: '#fff', 'stroke-opacity': 0.55, 'stroke-width': 5, 'stroke-dasharray': '7 9', 'stroke-linecap': 'round' })}
  ${solid('M78 168L70 106L102 128L128 92L154 128L186 106L178 168Z', 'url(#gold)')}
  ${box(78, 158, 100, 16, 6, { fill: '#E8982C' })}${[[70, 104], [128, 90], [186, 104]].map(([x, y]) => disc(x, y, 9, { fill: '#FFF4C2', stroke: EDGE, 'stroke-width': 4 })).join('')}
  ${disc(128, 146, 9, { fill: '#FF6B94' })}</g>${sparkle(206, 66, 18)}`, 92);

const rays = Array.from({ length: 12 }, (_, i) => {
  const [x, y] = point(128, 124, 118, i * 30 - 9), [x2, y2] = point(128, 124, 118, i * 30 + 9);
  return `M128 124L${x} ${y}L${x2} ${y2}Z`;
}).join('');
const liveOp = picture(`${radial('burst', [[0, '#FFE27A'], [0.6, '#FF9A3D'], [1, '#FF4D6D']], { gradientUnits: 'userSpaceOnUse', cx: 128, cy: 124, r: 118 })}`, `
  ${path(rays, round({ fill: '#FF5A6E', stroke: '#FF5A6E', 'stroke-width': 8 }))}${path(rays, { fill: 'url(#burst)' })}
  ${nest(chips.chip_blue, 'chip', 38, 36, 180)}
  ${solid('M150 22L72 138H118L98 232L190 104H140Z', 'url(#gold)', INK, 16)}${path('M144 42L92 127H128L121 158', round({ fill: 'none', stroke: '#fff', 'stroke-opacity': 0.75, 'stroke-width': 7 }))}`, 60);

const elevator = picture(`${linear('frame', [[0, '#FFE799'], [0.5, '#E8982C'], [1, '#8F4F14']])}${linear('leaf', [[0, '#4FD6C6'], [1, '#0E6A78']])}
  ${linear('light', [[0, '#FFFFFF'], [0.6, '#FFF0A8'], [1, '#FFC94F']])}`, `
  ${path('M30 232V78Q30 18 128 12Q226 18 226 78V232Z', { fill: '#5E3308' })}${path('M36 226V80Q36 24 128 18Q220 24 220 80V226Z', { fill: 'url(#frame)' })}
  ${box(56, 84, 144, 142, 8, { fill: '#3B1F04' })}${box(94, 90, 68, 136, 0, { fill: 'url(#light)' })}
  ${box(60, 90, 44, 136, 3, { fill: 'url(#leaf)' })}${box(152, 90, 44, 136, 3, { fill: 'url(#leaf)' })}
  ${path('M71 104V212M82 104V212M174 104V212M185 104V212', round({ stroke: '#D8FFF4', 'stroke-opacity': 0.55, 'stroke-width': 4 }))}
  ${solid('M128 104L162 146H144V196H112V146H94Z', '#FF5A7A', '#6E1230', 9)}
  ${path('M88 66A42 42 0 0 1 168 66Z', { fill: '#2A1450', stroke: '#5E3308', 'stroke-width': 4 })}${path('M128 64L150 42', round({ stroke: '#FF6B94', 'stroke-width': 7 }))}${disc(128, 64, 6, { fill: '#fff' })}
  ${path('M52 66Q66 36 108 30', round({ fill: 'none', stroke: '#fff', 'stroke-opacity': 0.7, 'stroke-width': 6 }))}`, 106);

const chipMaster = picture(`${linear('cup', [[0, '#FFF4C2'], [0.35, '#FFCF5C'], [0.65, '#E8982C'], [1, '#FFDD80']], { x2: 1, y2: 0 })}`, `
  ${nest(chips.pile_red, 'r', 12, 158, 92)}${nest(chips.pile_blue, 'b', 152, 158, 92)}${nest(chips.pile_red, 'q', 12, 142, 92)}${nest(chips.pile_blue, 'd', 152, 142, 92)}
  ${path('M66 44H28C26 96 46 122 86 124M190 44H228C230 96 210 122 170 124', round({ fill: 'none', stroke: EDGE, 'stroke-width': 24 }))}
  ${path('M66 44H28C26 96 46 122 86 124M190 44H228C230 96 210 122 170 124', round({ fill: 'none', stroke: '#FFCF5C', 'stroke-width': 12 }))}
  ${solid('M58 18H198C200 96 186 146 144 160V194H172Q182 196 182 214V228H74V214Q74 196 84 194H112V160C70 146 56 96 58 18Z', 'url(#cup)', EDGE, 10)}
  ${path('M78 32C78 88 88 118 108 134', round({ fill: 'none', stroke: '#fff', 'stroke-opacity': 0.8, 'stroke-width': 9 }))}
  ${place(94, 42, 0.7, path(suits.s, { fill: EDGE }))}${path('M82 210H174', round({ stroke: EDGE, 'stroke-opacity': 0.6, 'stroke-width': 5 }))}${sparkle(190, 34, 20)}`, 100);

const card = (turn, suit, ink, x) => `<g transform="rotate(${turn} 128 210)">${box(x, 18, 92, 128, 13, { fill: '#2A1450' })}${box(x + 4, 22, 84, 120, 10, { fill: '#FFFFFF' })}
  ${place(x + 18, 42, 0.56, path(suits[suit], { fill: ink }))}</g>`;
const album = picture(`${linear('cover', [[0, '#FF9C6B'], [0.5, '#E9506A'], [1, '#A32361']])}${linear('pages', [[0, '#FFFFFF'], [1, '#BFC9F0']])}`, `
  ${card(-19, 'h', '#E2304F', 82)}${card(19, 'd', '#E2304F', 82)}${card(0, 's', '#1F2A66', 82)}
  ${box(34, 96, 190, 140, 20, { fill: '#5E0F3C' })}${box(48, 104, 172, 124, 12, { fill: 'url(#pages)' })}${path('M54 224H216M54 216H216', { stroke: '#8A97CC', 'stroke-width': 3 })}
  ${box(34, 92, 190, 120, 20, { fill: 'url(#cover)' })}${box(34, 92, 34, 120, 16, { fill: '#5E0F3C', 'fill-opacity': 0.45 })}
  ${box(82, 108, 126, 88, 12, { fill: 'none', stroke: '#FFCF5C', 'stroke-width': 5 })}
  ${path(polygon(145, 153, [34, 15.5], 10), round({ fill: EDGE, stroke: EDGE, 'stroke-width': 10 }))}${path(polygon(145, 151, [34, 15.5], 10), round({ fill: 'url(#gold)', stroke: '#FFCF5C', 'stroke-width': 3 }))}`, 100);

const pegs = [[52, 60], [128, 48], [204, 60], [90, 106], [166, 106], [44, 150], [212, 150]];
const pachinko = picture(`${linear('board', [[0, '#7C6BFF'], [1, '#2B1F93']])}${radial('ball', [[0, '#FFFFFF'], [0.3, '#FFD9F0'], [0.65, '#FF5FA8'], [1, '#A11866']], { cx: 0.38, cy: 0.3, r: 0.75 })}`, `
  ${box(14, 14, 228, 220, 46, { fill: '#5E3308' })}${box(18, 14, 220, 212, 42, { fill: 'url(#gold)' })}${box(32, 28, 192, 184, 30, { fill: 'url(#board)' })}
  ${path('M32 186H224M80 176V212M176 176V212', round({ stroke: '#FFCF5C', 'stroke-width': 8 }))}${box(84, 190, 88, 22, 4, { fill: '#4ED67F' })}
  ${pegs.map(([x, y]) => disc(x, y + 4, 11, { fill: '#160D5C' }) + disc(x, y, 10, { fill: 'url(#gold)' })).join('')}
  ${path('M70 40C80 70 102 70 108 92', round({ fill: 'none', stroke: '#FF9CCB', 'stroke-opacity': 0.7, 'stroke-width': 9, 'stroke-dasharray': '1 17' }))}
  ${disc(128, 146, 44, { fill: '#160D5C', 'fill-opacity': 0.7 })}${disc(128, 138, 42, { fill: 'url(#ball)' })}<ellipse cx="114" cy="117" rx="15" ry="8" fill="#fff" transform="rotate(-30 114 117)"/>
  ${path(polygon(130, 142, [17, 8], 10), round({ fill: '#fff', stroke: '#fff', 'stroke-width': 4 }))}`, 100);

export default {
  vault, missions, season_pass: seasonPass, live_op: liveOp, elevator, chip_master: chipMaster, album, pachinko,
};
