// The safe that fills and is broken open: its body is seen once the door has gone, hammers and gifts grow with what it
// holds.
import { blur, box, disc, linear, nest, path, place, polygon, radial, suits, svg } from '../../../../../../../Tools/svg_kit.mjs';
import currency from '../../../../../../../Assets/Resources/Sprites/currency/currency.svg.mjs';

const INK = '#141A4A', GOLD = [[0, '#FFF4C2'], [0.4, '#FFCF5C'], [0.75, '#E8982C'], [1, '#B86A18']];
const gold = linear('gold', GOLD), golden = { fill: 'url(#gold)' };
const round = more => ({ 'stroke-linejoin': 'round', 'stroke-linecap': 'round', ...more });
const many = (count, make) => Array.from({ length: count }, (_, i) => make(i)).join('');
const rivet = (x, y, r) => disc(x, y + r / 4, r * 1.12, { fill: INK }) + disc(x, y, r, golden) + disc(x - r / 4, y - r / 3, r / 3, { fill: '#fff', 'fill-opacity': 0.8 });
const sparkle = (x, y, size) => path(polygon(x, y, [size, size * 0.18], 8), { fill: '#fff' });
const stack = (id, x, y, size) => nest(currency.coin_stack, id, x, y, size);

const body = svg(640, 620, `<defs>${gold}${blur('soft', 12)}${linear('steel', [[0, '#B4C4FF'], [0.25, '#7489E0'], [1, '#303C8C']])}
  ${linear('frame', [[0, '#3A479E'], [1, '#8194EA']])}${radial('inside', [[0, '#FFE58A'], [0.55, '#E08A2A'], [1, '#5A2414']], { cy: 0.45, r: 0.7 })}</defs>
  <ellipse cx="320" cy="590" rx="280" ry="20" fill="#02041A" fill-opacity=".6" filter="url(#soft)"/>
  ${[96, 444].map(x => box(x, 540, 100, 54, 16, { fill: INK }) + box(x + 6, 540, 88, 44, 12, { fill: '#4A59B4' })).join('')}
  ${box(34, 22, 572, 546, 78, { fill: INK })}${box(44, 22, 552, 530, 70, { fill: 'url(#steel)' })}
  ${path('M96 42H500', round({ stroke: '#fff', 'stroke-opacity': 0.75, 'stroke-width': 12 }))}
  ${box(78, 62, 484, 454, 50, { fill: 'url(#frame)' })}${box(96, 80, 448, 418, 38, { fill: INK })}${box(104, 88, 432, 402, 32, { fill: 'url(#inside)' })}
  ${box(104, 268, 432, 16, 0, { fill: '#7A3A18' })}${box(104, 264, 432, 8, 0, golden)}
  ${stack('a', 118, 126, 150)}${stack('b', 246, 112, 164)}${stack('c', 376, 126, 150)}
  ${stack('d', 108, 318, 184)}${stack('e', 348, 318, 184)}${stack('f', 218, 306, 204)}
  ${sparkle(200, 130, 30)}${sparkle(450, 330, 36)}${sparkle(320, 300, 24)}`);

const door = svg(500, 470, `<defs>${gold}${linear('plate', [[0, '#E6EDFF'], [0.45, '#9DB0F4'], [1, '#5567C2']])}${linear('inner', [[0, '#7387DE'], [1, '#AABAF8']])}</defs>
  ${[96, 318].map(y => box(0, y, 44, 62, 12, { fill: INK }) + box(5, y + 3, 34, 50, 9, golden)).join('')}
  ${box(20, 2, 472, 462, 54, { fill: INK })}${box(28, 6, 456, 444, 48, { fill: 'url(#plate)' })}
  ${box(64, 40, 384, 376, 34, { fill: '#4453AE' })}${box(68, 46, 376, 370, 32, { fill: 'url(#inner)' })}
  ${path('M76 22H420', round({ stroke: '#fff', 'stroke-width': 9 }))}
  ${[[90, 68], [422, 68], [90, 392], [422, 392]].map(([x, y]) => rivet(x, y, 11)).join('')}
  ${disc(256, 236, 146, { fill: '#3A4799' })}${disc(256, 230, 142, golden)}${disc(256, 230, 122, { fill: '#222C74' })}
  ${many(36, i => `<path d="M256 116V${i % 3 ? 126 : 134}" stroke="#FFE9A8" stroke-width="${i % 3 ? 3 : 6}" stroke-linecap="round" transform="rotate(${i * 10} 256 230)"/>`)}`);

const wheel = svg(240, 240, `<defs>${gold}${radial('hub', [[0, '#FFF8DA'], [0.6, '#FFCF5C'], [1, '#B86A18']])}</defs>
  ${many(3, i => `<g transform="rotate(${i * 60} 120 120)">${box(104, 8, 32, 224, 16, { fill: '#7A430C' })}${box(108, 10, 24, 216, 12, golden)}${disc(120, 20, 18, { fill: '#7A430C' })}${disc(120, 18, 15, golden)}${disc(120, 222, 18, { fill: '#7A430C' })}${disc(120, 220, 15, golden)}</g>`)}
  ${disc(120, 124, 50, { fill: '#7A430C' })}${disc(120, 120, 48, { fill: 'url(#hub)' })}${place(89, 88, 0.62, path(suits.s, { fill: '#8F5412' }))}`);

const hammer = (metal, edge, grip, ornaments = '') => svg(300, 300, `<defs>${linear('metal', metal)}${linear('grip', grip, { x2: 1, y2: 0 })}</defs><g transform="translate(10 12) scale(.93) rotate(38 150 150)">
  ${box(131, 88, 38, 206, 17, { fill: '#35160A' })}${box(136, 92, 28, 196, 13, { fill: 'url(#grip)' })}
  ${many(4, i => path(`M137 ${206 + i * 19}L163 ${196 + i * 19}`, round({ stroke: '#35160A', 'stroke-opacity': 0.6, 'stroke-width': 6 })))}
  ${box(52, 16, 196, 98, 22, { fill: edge })}${box(59, 20, 182, 84, 17, { fill: 'url(#metal)' })}
  ${box(84, 18, 14, 88, 0, { fill: edge, 'fill-opacity': 0.5 })}${box(202, 18, 14, 88, 0, { fill: edge, 'fill-opacity': 0.5 })}
  ${path('M74 34H226', round({ stroke: '#fff', 'stroke-opacity': 0.8, 'stroke-width': 8 }))}${ornaments}</g>`);

const gift = (wrap, lid, edge) => svg(160, 160, `<defs>${gold}${linear('wrap', wrap)}${linear('lid', lid)}</defs>
  ${box(22, 68, 116, 82, 14, { fill: edge })}${box(27, 68, 106, 76, 10, { fill: 'url(#wrap)' })}${box(66, 68, 28, 76, 0, golden)}
  ${box(12, 46, 136, 38, 12, { fill: edge })}${box(17, 49, 126, 29, 8, { fill: 'url(#lid)' })}${box(64, 49, 32, 29, 0, golden)}
  ${[['#7A430C', 17], ['#FFCF5C', 10]].map(([stroke, width]) => path('M80 48C60 46 36 36 42 20C50 6 74 22 80 48C86 22 110 6 118 20C124 36 100 46 80 48Z', round({ fill: 'none', stroke, 'stroke-width': width }))).join('')}
  ${path('M34 76V134', round({ stroke: '#fff', 'stroke-opacity': 0.35, 'stroke-width': 7 }))}`);

export default {
  body, door, wheel,
  hammer_1: hammer([[0, '#F0C39A'], [1, '#A5622F']], '#4A2410', [[0, '#8F5A33'], [1, '#5E3418']]),
  hammer_2: hammer([[0, '#F4F8FF'], [0.5, '#AFC0EE'], [1, '#6476BE']], '#232C66', [[0, '#D94862'], [1, '#8A1736']]),
  hammer_3: hammer(GOLD, '#7A430C', [[0, '#9B62F0'], [1, '#5A22B4']], place(130, 40, 0.42, path(suits.s, { fill: '#8F3A12' }))),
  gift_1: gift([[0, '#4FD67F'], [1, '#157A45']], [[0, '#8CF0AE'], [1, '#2FA862']], '#0B4A2A'),
  gift_2: gift([[0, '#5FA8FF'], [1, '#2450C4']], [[0, '#9CCBFF'], [1, '#3F7BE8']], '#122A70'),
  gift_3: gift([[0, '#FF6B94'], [1, '#B41A58']], [[0, '#FF9CB8'], [1, '#E23C74']], '#5E0F3C'),
};
