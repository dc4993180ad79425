import { blur, box, disc, linear, nest, path, place, polygon, radial, suits, svg } from '../../../../Tools/svg_kit.mjs';
import chips from '../table/chips.svg.mjs';

const GOLD = [[0, '#FFF0B5'], [0.45, '#FBCB57'], [1, '#E2922B']];
const gold = linear('gold', GOLD), rim = linear('rim', [[0, '#FFE799'], [1, '#C97F20']]);
const picture = (defs, body, shadow = [48, 86, 30]) => svg(96, 96, `<defs>${defs}${blur('soft', 2)}</defs>
  ${shadow ? `<ellipse cx="${shadow[0]}" cy="${shadow[1]}" rx="${shadow[2]}" ry="4" fill="#02041A" fill-opacity=".5" filter="url(#soft)"/>` : ''}${body}`);
const sparkle = (x, y, size, opacity = 0.95) => path(polygon(x, y, [size, size * 0.24], 8), { fill: '#fff', 'fill-opacity': opacity });

// A coin lying flat, seen from the player's side.
const coin = (x, y, rx = 21) => {
  const ry = rx * 0.44, thick = 8;
  return path(`M${x - rx} ${y}v${thick}A${rx} ${ry} 0 0 0 ${x + rx} ${y + thick}v-${thick}Z`, { fill: 'url(#side)' })
    + path(`M${x - rx * 0.55} ${y + ry * 0.9}v${thick - 1}M${x} ${y + ry + 0.5}v${thick - 1}M${x + rx * 0.55} ${y + ry * 0.9}v${thick - 1}`, { stroke: '#8F5412', 'stroke-opacity': 0.55, 'stroke-width': 1.8 })
    + `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="url(#gold)" stroke="#B87420" stroke-width="1"/>`
    + `<ellipse cx="${x}" cy="${y}" rx="${rx * 0.66}" ry="${ry * 0.64}" fill="#E79F31" fill-opacity=".75"/>`;
};
const side = linear('side', [[0, '#F0AE3C'], [0.5, '#D38A25'], [1, '#A9631A']], { x2: 1, y2: 0 });
const pile = (x, y, count, rx) => Array.from({ length: count }, (_, i) => coin(x + (i % 2 ? 1 : -0.5), y - i * 8, rx)).join('');

const bar = (x, y) => path(`M${x + 9} ${y}H${x + 35}L${x + 44} ${y + 19}Q${x + 44.5} ${y + 22} ${x + 41} ${y + 22}H${x + 3}Q${x - 0.5} ${y + 22} ${x} ${y + 19}Z`, { fill: 'url(#front)', stroke: '#A9631A', 'stroke-width': 1 })
  + path(`M${x + 9} ${y}H${x + 35}L${x + 38} ${y + 6}H${x + 6}Z`, { fill: '#FFF3C0' });

export default {
  chips: picture('', nest(chips.chip_blue, 'b', 30, 4, 62) + nest(chips.chip_red, 'r', 4, 22, 72), null),
  diamond: picture(`${linear('left', [[0, '#8DF0FF'], [1, '#2FA9F2']])}${linear('mid', [[0, '#D7FBFF'], [1, '#58CBFB']])}${linear('right', [[0, '#4CC2FA'], [1, '#1B6FDB']])}`, `
    <g stroke-linejoin="round" stroke-width="1.5">
    ${path('M24 16H72L88 38L48 84L8 38Z', { fill: '#2F9BEF', stroke: '#1A5CC0', 'stroke-width': 5 })}
    ${path('M24 16L32 38H8Z', { fill: '#A8F3FF' })}${path('M24 16H48L32 38Z', { fill: '#6FDBFF' })}${path('M48 16L64 38H32Z', { fill: '#E6FDFF' })}
    ${path('M48 16H72L64 38Z', { fill: '#63D0FD' })}${path('M72 16L88 38H64Z', { fill: '#37A8F3' })}
    ${path('M8 38H32L48 84Z', { fill: 'url(#left)' })}${path('M32 38H64L48 84Z', { fill: 'url(#mid)' })}${path('M64 38H88L48 84Z', { fill: 'url(#right)' })}</g>
    ${sparkle(28, 27, 10)}${sparkle(76, 52, 6, 0.8)}`, [48, 87, 18]),
  token: picture(`${linear('face', [[0, '#C78BFF'], [1, '#7A35D8']])}${rim}${gold}`, `
    ${path(polygon(48, 50, [40], 6), { fill: '#8F5412', stroke: '#8F5412', 'stroke-width': 8, 'stroke-linejoin': 'round' })}
    ${path(polygon(48, 46, [40], 6), { fill: 'url(#rim)', stroke: 'url(#rim)', 'stroke-width': 8, 'stroke-linejoin': 'round' })}
    ${path(polygon(48, 46, [33], 6), { fill: 'url(#face)', stroke: 'url(#face)', 'stroke-width': 6, 'stroke-linejoin': 'round' })}
    ${path('M48 27L64 45H54V63H42V45H32Z', { fill: '#4D1C97', transform: 'translate(0 2.5)', stroke: '#4D1C97', 'stroke-width': 4, 'stroke-linejoin': 'round' })}
    ${path('M48 27L64 45H54V63H42V45H32Z', { fill: 'url(#gold)', stroke: 'url(#gold)', 'stroke-width': 4, 'stroke-linejoin': 'round' })}`),
  gold: picture(linear('front', [[0, '#FFD765'], [1, '#D98C26']]), `${bar(26, 27)}${bar(3, 51)}${bar(49, 51)}${sparkle(62, 27, 11)}${sparkle(14, 53, 7, 0.85)}`, [48, 75, 42]),
  xp: picture(`${linear('star', [[0, '#9FE0FF'], [0.5, '#4B9BFF'], [1, '#3A55E6']])}${linear('lit', [[0, '#fff', 0.75], [1, '#fff', 0]])}`, `
    <g stroke-linejoin="round">${path(polygon(48, 52, [36, 18.5], 10), { fill: '#1C2F9C', stroke: '#1C2F9C', 'stroke-width': 11 })}
    ${path(polygon(48, 47, [36, 18.5], 10), { fill: '#DDF3FF', stroke: '#DDF3FF', 'stroke-width': 11 })}
    ${path(polygon(48, 47, [35, 18], 10), { fill: 'url(#star)', stroke: 'url(#star)', 'stroke-width': 4 })}</g>
    ${path('M48 14L56.5 34L48 47L39.5 34Z', { fill: 'url(#lit)' })}`, [48, 87, 26]),
  season_token: picture(`${linear('sea', [[0, '#6BE6F2'], [1, '#1D74C9']])}${rim}${gold}`, `
    ${disc(48, 50, 39, { fill: '#8F5412' })}${disc(48, 46, 39, { fill: 'url(#rim)' })}${disc(48, 46, 32, { fill: 'url(#sea)' })}
    <g stroke-linejoin="round">${path(polygon(48, 50, [23, 10.5], 10), { fill: '#124B8B', stroke: '#124B8B', 'stroke-width': 5 })}
    ${path(polygon(48, 47, [23, 10.5], 10), { fill: 'url(#gold)', stroke: '#FFF3C0', 'stroke-width': 3 })}</g>
    ${path('M20 36A31 31 0 0 1 62 17', { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.6, 'stroke-width': 5, 'stroke-linecap': 'round' })}`, [48, 88, 28]),
  ball: picture(`${radial('ball', [[0, '#FFFFFF'], [0.22, '#FFDDF0'], [0.6, '#FF5FA8'], [0.92, '#A3156B'], [1, '#D44A97']], { cx: 0.36, cy: 0.3, r: 0.78 })}`, `
    ${disc(48, 46, 37, { fill: 'url(#ball)' })}${path(polygon(49, 49, [20, 9.2], 10), { fill: '#fff', 'fill-opacity': 0.85 })}
    <ellipse cx="37" cy="26" rx="13" ry="7" fill="#fff" transform="rotate(-32 37 26)"/>`),
  shield: picture(`${rim}${linear('blue', [[0, '#6FB1FF'], [1, '#2A4FD8']])}`, `
    ${path('M48 9C58 17 70 20 82 20C84 50 74 72 48 87C22 72 12 50 14 20C26 20 38 17 48 9Z', { fill: '#8F5412', transform: 'translate(0 3)' })}
    ${path('M48 7C58 15 70 18 82 18C84 48 74 70 48 85C22 70 12 48 14 18C26 18 38 15 48 7Z', { fill: 'url(#rim)' })}
    ${path('M48 16C57 22 66 25 75 25.500C75 48 67 65 48 77C29 65 21 48 21 25.500C30 25 39 22 48 16Z', { fill: 'url(#blue)' })}
    ${path('M48 16C57 22 66 25 75 25.500C75 48 67 65 48 77Z', { fill: '#14276F', 'fill-opacity': 0.28 })}
    ${path('M34 46L44 56L63 35', { fill: 'none', stroke: '#fff', 'stroke-width': 8, 'stroke-linecap': 'round', 'stroke-linejoin': 'round' })}`, [48, 87, 22]),
  ticket: picture(`${linear('paper', [[0, '#FF8E76'], [1, '#DE3158']])}${gold}`, `<g transform="rotate(-14 48 48)">
    ${[['#8A1736', 4], ['url(#paper)', 0]].map(([fill, dy]) => path(`M12 ${24 + dy}H84Q89 ${24 + dy} 89 ${29 + dy}V${39 + dy}A9 9 0 0 0 89 ${57 + dy}V${67 + dy}Q89 ${72 + dy} 84 ${72 + dy}H12Q7 ${72 + dy} 7 ${67 + dy}V${57 + dy}A9 9 0 0 0 7 ${39 + dy}V${29 + dy}Q7 ${24 + dy} 12 ${24 + dy}Z`, { fill })).join('')}
    ${path('M27 30V66M69 30V66', { stroke: '#fff', 'stroke-opacity': 0.7, 'stroke-width': 2.5, 'stroke-dasharray': '4 4.5', 'stroke-linecap': 'round' })}
    ${path(polygon(48, 49.5, [16, 7.4], 10), { fill: '#A51D3F', stroke: '#A51D3F', 'stroke-width': 3, 'stroke-linejoin': 'round' })}
    ${path(polygon(48, 47.5, [16, 7.4], 10), { fill: 'url(#gold)', stroke: 'url(#gold)', 'stroke-width': 3, 'stroke-linejoin': 'round' })}</g>`, [48, 84, 34]),
  gift_box: picture(`${linear('wrap', [[0, '#A96BFF'], [1, '#6A2FCB']])}${linear('lid', [[0, '#C592FF'], [1, '#8A49E6']])}${gold}`, `
    ${box(15, 42, 66, 44, 7, { fill: 'url(#wrap)' })}${box(15, 42, 66, 10, 2, { fill: '#3C1584', 'fill-opacity': 0.45 })}${box(40, 42, 16, 44, 0, { fill: 'url(#gold)' })}
    ${box(9, 28, 78, 19, 6, { fill: 'url(#lid)' })}${box(39, 28, 18, 19, 0, { fill: 'url(#gold)' })}
    <g fill="none" stroke-width="7.5" stroke-linecap="round" stroke-linejoin="round">
    ${path('M48 28C36 28 22 22 26 13C30 5 44 12 48 28C52 12 66 5 70 13C74 22 60 28 48 28Z', { stroke: '#B06A1A', transform: 'translate(0 1.5)' })}
    ${path('M48 27C36 27 22 21 26 12C30 4 44 11 48 27C52 11 66 4 70 12C74 21 60 27 48 27Z', { stroke: '#FBCB57' })}</g>
    ${box(41.5, 20, 13, 11, 4.5, { fill: '#FFE08A' })}`, [48, 87, 36]),
  card_pack: picture(`${linear('foil', [[0, '#FF6B8B'], [0.45, '#D92F77'], [1, '#7A1F8E']], { x2: 0.6 })}${linear('glare', [[0, '#fff', 0.6], [1, '#fff', 0]], { x2: 1, y2: 1 })}${gold}`, `<g transform="rotate(7 48 48)">
    ${path(`M20 8${'l3.5 -3l3.5 3'.repeat(8)}V86${'l-3.5 3l-3.5 -3'.repeat(8)}Z`, { fill: 'url(#foil)' })}
    ${path('M20 15H76M20 79H76', { stroke: '#fff', 'stroke-opacity': 0.55, 'stroke-width': 2 })}
    ${path('M20 16H52L20 66Z', { fill: 'url(#glare)', 'fill-opacity': 0.6 })}
    ${disc(48, 47, 20, { fill: '#4A1266', 'fill-opacity': 0.6 })}${disc(48, 47, 19, { fill: 'none', stroke: 'url(#gold)', 'stroke-width': 2.5 })}
    ${place(36.5, 35, 0.23, path(suits.s, { fill: 'url(#gold)' }))}</g>`, [46, 87, 28]),
  coin_stack: picture(`${gold}${side}`, `${pile(66, 50, 4, 20)}${pile(29, 60, 3, 20)}${pile(52, 73, 2, 20)}${sparkle(72, 22, 10)}`, [48, 84, 40]),
  chest: picture(`${linear('wood', [[0, '#B8683A'], [1, '#7A3A22']])}${linear('lid', [[0, '#D98A4E'], [1, '#9A5030']])}${gold}${rim}${side}`, `
    ${path('M12 40C12 20 24 12 48 12C72 12 84 20 84 40Z', { fill: 'url(#lid)' })}
    ${path('M12 40C12 20 24 12 48 12C72 12 84 20 84 40', { fill: 'none', stroke: '#FFD79A', 'stroke-opacity': 0.5, 'stroke-width': 2 })}
    ${path('M24 16C19 21 17 29 17 41H29C29 29 30 20 33 13.500ZM72 16C77 21 79 29 79 41H67C67 29 66 20 63 13.500Z', { fill: 'url(#gold)' })}
    ${box(12, 44, 72, 41, 6, { fill: 'url(#wood)' })}${path('M12 58H84M12 71H84', { stroke: '#4E2113', 'stroke-opacity': 0.5, 'stroke-width': 2 })}
    ${box(17, 46, 12, 39, 0, { fill: 'url(#rim)' })}${box(67, 46, 12, 39, 0, { fill: 'url(#rim)' })}
    ${box(8, 37, 80, 12, 4, { fill: '#8F5412' })}${box(8, 36, 80, 11, 4, { fill: 'url(#gold)' })}
    ${box(37, 34, 22, 27, 6, { fill: '#8F5412' })}${box(37, 32, 22, 27, 6, { fill: 'url(#gold)' })}
    ${disc(48, 43, 4, { fill: '#5A2F0C' })}${path('M46.5 43L45.5 52H50.500L49.5 43Z', { fill: '#5A2F0C' })}`, [48, 87, 40]),
  // The same with its lid thrown back, full of gold.
  chest_open: picture(`${linear('wood', [[0, '#B8683A'], [1, '#7A3A22']])}${linear('inside', [[0, '#5A2A18'], [1, '#2E120A']])}${gold}${rim}${side}`, `
    ${path('M10 40C10 12 24 3 48 3C72 3 86 12 86 40Z', { fill: 'url(#inside)', stroke: '#8F5412', 'stroke-width': 2 })}
    ${path('M10 40C10 12 24 3 48 3C72 3 86 12 86 40', { fill: 'none', stroke: 'url(#gold)', 'stroke-width': 5 })}
    ${path('M27 7C22 13 20 25 20 40H28C28 25 29 13 34 4.500ZM69 7C74 13 76 25 76 40H68C68 25 67 13 62 4.500Z', { fill: '#B87420', 'fill-opacity': 0.75 })}
    ${pile(30, 42, 2, 15)}${pile(66, 42, 2, 15)}${pile(48, 36, 2, 16)}${pile(40, 46, 1, 14)}${pile(58, 47, 1, 14)}
    ${sparkle(36, 20, 8)}${sparkle(62, 27, 6, 0.85)}
    ${box(12, 50, 72, 36, 6, { fill: 'url(#wood)' })}${path('M12 62H84M12 73H84', { stroke: '#4E2113', 'stroke-opacity': 0.5, 'stroke-width': 2 })}
    ${box(17, 52, 12, 34, 0, { fill: 'url(#rim)' })}${box(67, 52, 12, 34, 0, { fill: 'url(#rim)' })}
    ${box(8, 46, 80, 10, 4, { fill: '#8F5412' })}${box(8, 45, 80, 9, 4, { fill: 'url(#gold)' })}
    ${box(39, 48, 18, 20, 5, { fill: '#8F5412' })}${box(39, 46.500, 18, 20, 5, { fill: 'url(#gold)' })}`, [48, 88, 40]),
};
