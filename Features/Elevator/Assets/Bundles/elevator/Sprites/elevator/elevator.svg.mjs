// A grand hotel at night: brass doors on every floor, light or a ghost behind them.
import { blur, box, disc, fading, linear, path, point, polygon, radial, suits, svg } from '../../../../../../../Tools/svg_kit.mjs';

const BRASS = [[0, '#FFF0B8'], [0.35, '#F6C453'], [0.7, '#C9842B'], [1, '#8A4D14']];
const brass = linear('brass', BRASS), across = linear('across', BRASS, { x2: 1, y2: 0 });
const round = more => ({ fill: 'none', 'stroke-linecap': 'round', 'stroke-linejoin': 'round', ...more });
const sparkle = (x, y, size, opacity = 1) => path(polygon(x, y, [size, size * 0.2], 8), { fill: '#fff', 'fill-opacity': opacity });

// ---- Doors: the frame has a hole of 224 x 672, each leaf is half of it

const fan = (x, y, from, to, count) => Array.from({ length: count }, (_, i) => {
  const turn = 180 + (180 * (i + 0.5)) / count;
  return `M${point(x, y, from, turn).join(' ')}L${point(x, y, to, turn).join(' ')}`;
}).join('');

const frame = svg(276, 800, `<defs>${brass}${across}${blur('soft', 7)}${linear('wall', [[0, '#1D5C66'], [1, '#0E3440']])}
    ${radial('lamp', [[0, '#FFFBE4'], [0.6, '#FFE08A'], [1, '#E59A32']])}</defs>
  ${path('M10 792V150Q10 14 138 14Q266 14 266 150V792H242V112H34V792Z', { fill: '#02121A', 'fill-opacity': 0.6, filter: 'url(#soft)' })}
  ${path('M8 788V146Q8 10 138 10Q268 10 268 146V788H250V104H26V788Z', { fill: 'url(#brass)' })}
  ${path('M17 786V146Q17 19 138 19Q259 19 259 146V786H255V100H21V786Z', { fill: 'url(#wall)' })}
  ${path('M26 104H250V776H246V108H30V776H26Z', { fill: 'url(#across)' })}
  ${path(fan(138, 98, 44, 70, 11), round({ stroke: 'url(#brass)', 'stroke-width': 4 }))}
  ${path('M98 98A40 40 0 0 1 178 98Z', { fill: '#7A430E' })}${path('M103 96A35 35 0 0 1 173 96Z', { fill: 'url(#lamp)' })}
  ${path('M14 772H262V792Q262 796 258 796H18Q14 796 14 792Z', { fill: 'url(#brass)' })}${box(20, 775, 236, 4, 2, { fill: '#fff', 'fill-opacity': 0.6 })}`);

const leaf = svg(112, 672, `<defs>${linear('metal', [[0, '#0F5B66'], [0.3, '#2FA7A4'], [0.55, '#1B7E85'], [1, '#0B4550']], { x2: 1, y2: 0.25 })}
    ${linear('line', [[0, '#FFE9A6'], [1, '#C98A35']])}</defs>
  ${box(0, 0, 112, 672, 0, { fill: 'url(#metal)' })}
  ${path('M10 10H102V662H10Z', round({ stroke: 'url(#line)', 'stroke-width': 3, 'stroke-opacity': 0.9 }))}
  ${[0, 1, 2, 3, 4].map(i => path(`M112 ${336 - 150 + i * 24}Q${40 + i * 12} ${336 - 120 + i * 24} ${28 + i * 14} 336Q${40 + i * 12} ${336 + 120 - i * 24} 112 ${336 + 150 - i * 24}`, round({ stroke: 'url(#line)', 'stroke-width': 4 }))).join('')}
  ${path('M24 24V72M24 24H70M38 38V60M38 38H60M24 648V600M24 648H70M38 634V612M38 634H60', round({ stroke: 'url(#line)', 'stroke-width': 4 }))}
  ${box(104, 0, 8, 672, 0, { fill: '#052129', 'fill-opacity': 0.55 })}${box(0, 0, 4, 672, 0, { fill: '#fff', 'fill-opacity': 0.22 })}`);

// ---- What is behind them

const rays = (x, y, r, colour, opacity) => Array.from({ length: 14 }, (_, i) => {
  const [a, b] = [i * 360 / 14 - 6, i * 360 / 14 + 6].map(turn => point(x, y, r, turn).join(' '));
  return path(`M${x} ${y}L${a}L${b}Z`, { fill: colour, 'fill-opacity': opacity });
}).join('');
const room = ([back, light, floor], extra) => svg(224, 672, `<defs>${radial('glow', [[0, light], [0.75, back], [1, floor]], { cy: 0.42, r: 0.75 })}
    ${linear('carpet', [[0, '#fff', 0.28], [1, '#fff', 0]])}<clipPath id="room">${box(0, 0, 224, 672, 0)}</clipPath></defs>
  <g clip-path="url(#room)">${box(0, 0, 224, 672, 0, { fill: 'url(#glow)' })}${rays(112, 300, 510, '#fff', 0.13)}
  ${path('M0 672L46 584H178L224 672Z', { fill: floor })}${path('M84 672L98 584H126L140 672Z', { fill: 'url(#carpet)' })}${extra}</g>`);
const win = room(['#F2A73B', '#FFF4C9', '#B5611C'], sparkle(40, 70, 13, 0.8) + sparkle(184, 118, 10, 0.7) + sparkle(34, 480, 9, 0.7));
const big = room(['#C23FB4', '#FFE3F4', '#5A1C8C'], [[36, 60, 18], [188, 92, 22], [28, 510, 16], [196, 496, 14], [112, 34, 14]].map(([x, y, size]) => sparkle(x, y, size, 0.95)).join(''));

const haunted = svg(224, 672, `<defs>${radial('dark', [[0, '#3C4C8C'], [0.55, '#18204E'], [1, '#070A20']], { cy: 0.45, r: 0.8 })}</defs>
  ${box(0, 0, 224, 672, 0, { fill: 'url(#dark)' })}${path('M84 0V120M140 0V86', round({ stroke: '#0A0E28', 'stroke-width': 7 }))}
  ${path('M84 120q10 16-4 26M140 86q-12 14 2 30', round({ stroke: '#0A0E28', 'stroke-width': 4 }))}
  ${path('M0 40L60 0M0 74Q34 52 94 0M20 0Q26 30 0 56M44 0Q48 24 30 40', round({ stroke: '#A9B7F2', 'stroke-opacity': 0.28, 'stroke-width': 2 }))}
  ${path('M0 672L46 600H178L224 672Z', { fill: '#050818' })}`);

// He wears the cap of the lift boy that he once was.
const ghost = svg(300, 340, `<defs>${linear('sheet', [[0, '#FFFFFF'], [0.6, '#E3EAFF'], [1, '#A8B8F5', 0.9]])}${linear('cap', [[0, '#FF6F7D'], [1, '#B91F45']])}${brass}${blur('soft', 9)}
    ${radial('mouth', [[0, '#5B1F4E'], [1, '#1B1030']])}</defs>
  ${path('M58 318Q40 70 150 66Q260 70 242 318Z', { fill: '#8FA6FF', 'fill-opacity': 0.5, filter: 'url(#soft)' })}
  ${path('M66 196Q22 188 20 142Q20 124 34 128Q46 134 50 154Q58 168 74 166ZM234 196Q278 188 280 142Q280 124 266 128Q254 134 250 154Q242 168 226 166Z', { fill: 'url(#sheet)', stroke: '#8E9FE0', 'stroke-width': 4 })}
  ${path('M58 300Q48 60 150 58Q252 60 242 300Q238 322 220 308Q206 290 192 306Q176 326 160 306Q150 294 140 306Q124 326 108 306Q94 290 80 308Q62 322 58 300Z', { fill: 'url(#sheet)', stroke: '#8E9FE0', 'stroke-width': 4 })}
  ${path('M80 290Q72 110 120 84', round({ stroke: '#fff', 'stroke-width': 12, 'stroke-opacity': 0.9 }))}
  <ellipse cx="118" cy="156" rx="17" ry="24" fill="#1B2140"/><ellipse cx="182" cy="156" rx="17" ry="24" fill="#1B2140"/>${disc(124, 146, 7, { fill: '#fff' })}${disc(188, 146, 7, { fill: '#fff' })}
  ${path('M98 122Q112 108 130 120M202 122Q188 108 170 120', round({ stroke: '#1B2140', 'stroke-width': 7 }))}
  <ellipse cx="150" cy="214" rx="25" ry="31" fill="url(#mouth)"/><ellipse cx="150" cy="232" rx="15" ry="11" fill="#FF7FA0"/>
  <ellipse cx="88" cy="190" rx="15" ry="9" fill="#FF9DB8" fill-opacity=".65"/><ellipse cx="212" cy="190" rx="15" ry="9" fill="#FF9DB8" fill-opacity=".65"/>
  <g transform="rotate(-9 150 60)">${path('M104 66V30Q104 16 150 16Q196 16 196 30V66Q150 80 104 66Z', { fill: 'url(#cap)', stroke: '#6E1230', 'stroke-width': 4 })}
    ${path('M104 56Q150 70 196 56V67Q150 81 104 67Z', { fill: 'url(#brass)' })}<ellipse cx="150" cy="25" rx="42" ry="9" fill="#FF9AA2" fill-opacity=".7"/>${disc(150, 14, 8, { fill: 'url(#brass)', stroke: '#8A4D14', 'stroke-width': 2 })}</g>
  ${[0, 1].map(i => disc(150, 264 + i * 24, 5, { fill: 'url(#brass)' })).join('')}`);

// ---- The house

const skyline = Array.from({ length: 9 }, (_, i) => `M${135 - 150 + i * 37.5} 0L${135 - 420 + i * 105} 480`).join('');
const hall = svg(270, 480, `<defs>${linear('night', [[0, '#0F4B58'], [0.4, '#0C3346'], [1, '#081528']])}${radial('glow', fading('#4FE0CF', 0.6))}${radial('warm', fading('#FFB24D', 0.4))}</defs>
  ${box(0, 0, 270, 480, 0, { fill: 'url(#night)' })}${path(skyline, { stroke: '#9FF3E4', 'stroke-opacity': 0.055, 'stroke-width': 1.5, fill: 'none' })}
  <ellipse cx="135" cy="90" rx="210" ry="170" fill="url(#glow)"/><ellipse cx="150" cy="430" rx="210" ry="110" fill="url(#warm)"/>
  ${[[28, 150], [238, 118], [22, 320], [246, 300], [130, 40]].map(([x, y], i) => `<g fill-opacity=".05" transform="translate(${x - 14} ${y - 14}) rotate(${i * 41} 14 14) scale(.3)">${path(suits['shdc'[i % 4]], { fill: '#fff' })}</g>`).join('')}`);

// A storey, with more above and below it than is seen at rest: the elevator stops with a swing.
const storey = ([high, middle, low], pattern, [near, far]) => svg(866, 1158, `<defs>${linear('wall', [[0, low], [0.18, high], [0.5, middle], [1, low]])}${brass}${linear('carpet', [[0, far], [1, near]])}
    ${radial('spill', fading('#FFD98A', 0.6))}${radial('lamp', fading('#FFE9B0', 0.85))}</defs>
  ${box(0, 0, 866, 1158, 0, { fill: 'url(#wall)' })}
  ${path(Array.from({ length: 10 }, (_, row) => Array.from({ length: 14 }, (_, i) => {
    const x = i * 66 - (row % 2) * 33, y = 212 + row * 76;
    return `M${x} ${y}Q${x + 33} ${y - 72} ${x + 66} ${y}M${x + 12} ${y}Q${x + 33} ${y - 46} ${x + 54} ${y}M${x + 24} ${y}Q${x + 33} ${y - 20} ${x + 42} ${y}`;
  }).join('')).join(''), round({ stroke: pattern, 'stroke-opacity': 0.24, 'stroke-width': 2.5 }))}
  ${[147, 433, 719].map(x => `<ellipse cx="${x}" cy="190" rx="190" ry="150" fill="url(#lamp)"/>`).join('')}
  ${box(0, 0, 866, 132, 0, { fill: low })}${box(0, 128, 866, 9, 0, { fill: 'url(#brass)' })}${box(0, 143, 866, 3, 0, { fill: 'url(#brass)', 'fill-opacity': 0.6 })}
  ${box(0, 934, 866, 224, 0, { fill: 'url(#carpet)' })}${box(0, 924, 866, 11, 0, { fill: 'url(#brass)' })}
  ${[147, 433, 719].map(x => `<ellipse cx="${x}" cy="992" rx="150" ry="40" fill="url(#spill)"/>`).join('')}${box(0, 1026, 866, 5, 0, { fill: 'url(#brass)', 'fill-opacity': 0.8 })}`, { 'data-jpeg': 92 });

const cabin = svg(132, 96, `<defs>${brass}${linear('inner', [[0, '#FFF6D2'], [1, '#FFC65A']])}${blur('soft', 5)}</defs>
  ${box(8, 10, 116, 80, 18, { fill: '#FFD77A', 'fill-opacity': 0.75, filter: 'url(#soft)' })}${box(8, 8, 116, 80, 18, { fill: 'url(#brass)', stroke: '#7A430E', 'stroke-width': 3 })}
  ${box(18, 17, 96, 62, 11, { fill: 'url(#inner)' })}`);
const shaft = svg(96, 96, `<defs>${linear('well', [[0, '#041A24'], [1, '#0B3240']], { x2: 1, y2: 0 })}${brass}</defs>
  ${box(2, 2, 92, 92, 30, { fill: 'url(#brass)' })}${box(7, 7, 82, 82, 26, { fill: 'url(#well)' })}`, { border: [34, 34, 34, 34] });
const sign = svg(128, 96, `<defs>${brass}${linear('plate', [[0, '#0E3A47'], [1, '#072530']])}${blur('soft', 4)}</defs>
  ${box(8, 12, 112, 80, 26, { fill: '#02121A', 'fill-opacity': 0.5, filter: 'url(#soft)' })}${box(6, 5, 116, 80, 26, { fill: 'url(#brass)' })}${box(12, 11, 104, 68, 21, { fill: 'url(#plate)' })}`, { border: [44, 40, 44, 44] });

export default {
  frame, leaf, win, big, haunted, ghost, hall, cabin, shaft, sign,
  storey: storey(['#2A8C8C', '#14606B', '#082A38'], '#F6C453', ['#3A0D2A', '#8C2A4A']),
  golden_storey: storey(['#F3B545', '#B86E1E', '#5A2A10'], '#FFF0B8', ['#2E1260', '#6B35B8']),
};
