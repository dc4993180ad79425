// The prize wheels. A disc of ten slices is 860 across, its frame 1040; both are drawn about their middle.
import chips from '../../../../../../Assets/Resources/Sprites/table/chips.svg.mjs';
import { blur, box, disc, fading, linear, nest, path, place, point, radial, suits, svg } from '../../../../../../Tools/svg_kit.mjs';

const COUNT = 10, RADIUS = 430, HALF = 180 / COUNT;
const WIDTH = 268, HEIGHT = 432, TIP = [WIDTH / 2, HEIGHT - 1]; // of a slice, which stands on its tip

const arc = (cx, cy, r, from, to) => {
  const [x, y] = point(cx, cy, r, from), [toX, toY] = point(cx, cy, r, to);
  return `${x} ${y}A${r} ${r} 0 0 1 ${toX} ${toY}`;
};
const wedge = (r, spread = HALF) => `M${TIP.join(' ')}L${arc(...TIP, r, -90 - spread, -90 + spread)}Z`;
const user = (cx, cy, r) => ({ gradientUnits: 'userSpaceOnUse', cx, cy, r });

// Velvet that is darkest at the middle and at the rim, where the frame's shadow lies.
const slice = ([inner, main, light, rim]) => svg(WIDTH, HEIGHT, `<defs>
  ${radial('cloth', [[0, inner], [0.3, inner], [0.62, main], [0.9, light], [0.965, main], [1, rim]], user(...TIP, RADIUS))}
  ${linear('side', [[0, '#fff', 0.16], [0.5, '#fff', 0], [1, '#000', 0.2]], { x2: 1, y2: 0 })}</defs>
  ${path(wedge(RADIUS, HALF + 0.2), { fill: 'url(#cloth)' })}${path(wedge(RADIUS, HALF + 0.2), { fill: 'url(#side)' })}`);

const GOLD = [[0, '#FFF6CF'], [0.22, '#FFD766'], [0.48, '#C77F1E'], [0.62, '#FFE08A'], [0.82, '#E39A2C'], [1, '#8A5010']];
const gold = (id, more = { x1: 0.1, x2: 0.9 }) => linear(id, GOLD, more);
const ring = (c, from, to, fill, more = {}) => disc(c, c, (from + to) / 2, { fill: 'none', stroke: fill, 'stroke-width': to - from, ...more });

const BULBS = 20, bulbs = draw => Array.from({ length: BULBS }, (_, i) => draw(...point(520, 520, 473, -90 + (i + 0.5) * 360 / BULBS), i)).join('');

const frame = ([deep, enamel, shine]) => svg(1040, 1040, `<defs>${gold('outer')}${gold('inner', { x1: 0.9, x2: 0.1, y1: 1, y2: 0 })}
  ${radial('band', [[0.86, deep], [0.91, enamel], [0.945, shine], [1, deep]], user(520, 520, 506))}
  ${linear('sheen', [[0, '#fff', 0.55], [0.3, '#fff', 0.05], [0.6, '#000', 0.1], [1, '#000', 0.42]])}
  ${radial('socket', [[0, '#4A2A08'], [0.7, '#7A4A12'], [1, '#FFE9A8']])}${radial('glass', [[0, '#FFF3C4'], [0.45, '#D9A441'], [1, '#7E4D12']], { cx: 0.4, cy: 0.35 })}${blur('soft', 7)}</defs>
  ${disc(520, 534, 497, { fill: 'none', stroke: '#02041A', 'stroke-opacity': 0.55, 'stroke-width': 30, filter: 'url(#soft)' })}
  ${ring(520, 436, 510, 'url(#band)')}${ring(520, 436, 510, 'url(#sheen)')}
  ${ring(520, 497, 513, 'url(#outer)')}${ring(520, 511, 514, '#5E3608')}${ring(520, 497, 498.500, '#5E3608', { 'stroke-opacity': 0.8 })}
  ${ring(520, 428, 445, 'url(#inner)')}${ring(520, 443.5, 445, '#5E3608', { 'stroke-opacity': 0.8 })}${ring(520, 427.5, 429, '#3B1F04')}
  ${bulbs((x, y) => disc(x, y + 1.5, 17, { fill: '#02041A', 'fill-opacity': 0.45 }) + disc(x, y, 16, { fill: 'url(#socket)' }) + disc(x, y, 12, { fill: 'url(#glass)' }))}`);

// Lies still over the turning disc: light from above, and the frame's shadow.
const gloss = svg(880, 880, `<defs>
  ${radial('depth', [[0, '#000', 0], [0.86, '#000', 0], [0.95, '#00020F', 0.14], [1, '#00020F', 0.5]], user(440, 432, 436))}
  ${linear('top', [[0, '#fff', 0.3], [1, '#fff', 0]])}${linear('foot', [[0, '#050A40', 0], [1, '#02041A', 0.13]])}${blur('soft', 9)}</defs>
  ${disc(440, 440, 431, { fill: 'url(#depth)' })}
  ${path(`M${arc(440, 440, 431, 20, 160)}Z`, { fill: 'url(#foot)' })}
  ${path(`M${arc(440, 440, 412, 205, 335)}Q440 330 ${point(440, 440, 412, 205).join(' ')}Z`, { fill: 'url(#top)', filter: 'url(#soft)' })}`);

// What turns with the slices and covers their seams: golden rods with a peg at the rim.
const trim = svg(880, 880, `<defs>${linear('rod', [[0, '#8A5010'], [0.35, '#FFF0B5'], [0.6, '#F2B544'], [1, '#7A430C']], { x2: 1, y2: 0 })}
  ${radial('peg', [[0, '#FFFFFF'], [0.35, '#FFE9A8'], [0.75, '#D9912B'], [1, '#6E3F0B']], { cx: 0.4, cy: 0.34, r: 0.62 })}</defs>
  ${Array.from({ length: COUNT }, (_, i) => `<g transform="rotate(${(i + 0.5) * 2 * HALF} 440 440)">
    ${path('M438.2 440L437 30H443L441.8 440Z', { fill: '#02041A', 'fill-opacity': 0.3, transform: 'translate(3 0)' })}
    ${path('M438.2 440L437 18H443L441.8 440Z', { fill: 'url(#rod)' })}
    ${disc(441, 29, 11, { fill: '#02041A', 'fill-opacity': 0.45 })}${disc(440, 26, 10.500, { fill: 'url(#peg)' })}</g>`).join('')}`);

const hub = ([dark, main, light]) => svg(240, 240, `<defs>${gold('rim')}${gold('bevel', { x1: 0.9, x2: 0.1, y1: 1, y2: 0 })}${gold('suit', { x2: 0.4 })}
  ${radial('dome', [[0, light], [0.5, main], [1, dark]], { cx: 0.42, cy: 0.32, r: 0.7 })}${blur('soft', 6)}${linear('lit', [[0, '#fff', 0.5], [1, '#fff', 0]])}</defs>
  ${disc(120, 130, 100, { fill: '#02041A', 'fill-opacity': 0.6, filter: 'url(#soft)' })}
  ${disc(120, 120, 102, { fill: '#5E3608' })}${disc(120, 120, 100, { fill: 'url(#rim)' })}${disc(120, 120, 84, { fill: 'url(#bevel)' })}${disc(120, 120, 76, { fill: '#5E3608' })}
  ${disc(120, 120, 74, { fill: 'url(#dome)' })}
  ${place(75, 74, 0.9, path(suits.s, { fill: dark, 'fill-opacity': 0.7 }))}${place(75, 70, 0.9, path(suits.s, { fill: 'url(#suit)', stroke: '#7A430C', 'stroke-width': 1.5 }))}
  <ellipse cx="120" cy="82" rx="52" ry="28" fill="url(#lit)"/>`);

// Hangs on its pin; its tip is what the pegs push.
const pointer = svg(120, 176, `<defs>${linear('left', [[0, '#FF9A8F'], [1, '#D91F45']])}${linear('right', [[0, '#E5405A'], [1, '#8C0F2E']])}${gold('edge')}
  ${radial('pin', [[0, '#FFFFFF'], [0.4, '#FFE9A8'], [1, '#A8681B']], { cx: 0.4, cy: 0.34, r: 0.65 })}${blur('soft', 5)}</defs>
  ${path('M60 172L16 62A46 46 0 1 1 104 62Z', { fill: '#02041A', 'fill-opacity': 0.5, filter: 'url(#soft)', transform: 'translate(0 4)' })}
  ${path('M60 166L15 62A47 47 0 1 1 105 62Z', { fill: 'url(#edge)', stroke: '#5E3608', 'stroke-width': 1.5, 'stroke-linejoin': 'round' })}
  ${path('M60 148L25 58A37 37 0 0 1 60 11Z', { fill: 'url(#left)' })}${path('M60 148L95 58A37 37 0 0 0 60 11Z', { fill: 'url(#right)' })}
  ${path('M33 40A30 30 0 0 1 58 17L58 30Q42 34 38 52Z', { fill: '#fff', 'fill-opacity': 0.35 })}
  ${disc(60, 51, 17, { fill: '#5E3608' })}${disc(60, 49, 16, { fill: 'url(#pin)' })}`, { pivot: [0.5, 0.71] });

// The lights that burn: every second one, with its glow.
const lights = svg(1040, 1040, `<defs>${radial('glow', fading('#FFD25A', 0.95))}${radial('bulb', [[0, '#FFFFFF'], [0.55, '#FFF6C8'], [1, '#FFC93C']])}</defs>
  ${bulbs((x, y, i) => (i % 2 ? '' : disc(x, y, 44, { fill: 'url(#glow)' }) + disc(x, y, 12.500, { fill: 'url(#bulb)' })))}`);

// The colours of a disc that turns too fast to tell its slices apart.
const smear = colours => svg(440, 440, `<defs>${radial('smear', colours, user(220, 220, 215))}${blur('soft', 7)}${linear('streak', [[0, '#fff', 0], [0.5, '#fff', 0.3], [1, '#fff', 0]], { x2: 1, y2: 0 })}</defs>
  ${disc(220, 220, 214, { fill: 'url(#smear)' })}
  ${[66, 104, 126, 150, 176, 196].map((r, i) => disc(220, 220, r, { fill: 'none', stroke: i % 2 ? '#fff' : '#000', 'stroke-opacity': i % 2 ? 0.1 : 0.1, 'stroke-width': i % 2 ? 7 : 12, filter: 'url(#soft)' })).join('')}`);

// A stage in the dark with a light on it, to be tinted.
const stage = svg(540, 960, `<defs>
  ${radial('light', [[0, '#FFFFFF'], [0.25, '#C4C4C4'], [0.55, '#6E6E6E'], [1, '#262626']], user(270, 470, 620))}
  ${linear('beam', [[0, '#fff', 0.34], [1, '#fff', 0]])}${linear('floor', [[0, '#000', 0], [1, '#000', 0.6]])}${blur('soft', 14)}${blur('softer', 3)}</defs>
  ${box(0, 0, 540, 960, 0, { fill: 'url(#light)' })}
  <g filter="url(#soft)">${[-34, -14, 14, 34].map(lean => path('M255 -40L150 760H390L285 -40Z', { fill: 'url(#beam)', transform: `rotate(${lean} 270 -40)` })).join('')}</g>
  <g filter="url(#softer)">${Array.from({ length: 46 }, (_, i) => disc((i * 197) % 540, (i * 331) % 960, 4 + (i * 7) % 17, { fill: '#fff', 'fill-opacity': (0.03 + (i % 5) * 0.018).toFixed(3) })).join('')}</g>
  ${box(0, 640, 540, 320, 0, { fill: 'url(#floor)' })}`, { 'data-jpeg': 88 });

const crown = svg(260, 170, `<defs>${gold('gold')}${gold('band', { x1: 0.9, x2: 0.1, y1: 1, y2: 0 })}${radial('ruby', [[0, '#FFB3B8'], [0.4, '#F03A5A'], [1, '#8C0F2E']], { cx: 0.38, cy: 0.3 })}${blur('soft', 5)}</defs>
  ${path('M36 132L14 46L78 86L130 16L182 86L246 46L224 132Z', { fill: '#02041A', 'fill-opacity': 0.5, filter: 'url(#soft)', transform: 'translate(0 8)' })}
  ${path('M36 132L14 46L78 86L130 16L182 86L246 46L224 132Z', { fill: 'url(#gold)', stroke: '#7A430C', 'stroke-width': 3, 'stroke-linejoin': 'round' })}
  ${path('M130 16L182 86L246 46L224 132H130Z', { fill: '#7A430C', 'fill-opacity': 0.22 })}
  ${box(30, 122, 200, 32, 12, { fill: 'url(#band)', stroke: '#7A430C', 'stroke-width': 3 })}
  ${[[14, 42, 12], [130, 16, 14], [246, 42, 12]].map(([x, y, r]) => disc(x, y, r, { fill: 'url(#ruby)', stroke: '#FFE08A', 'stroke-width': 3 })).join('')}
  ${[62, 96, 130, 164, 198].map((x, i) => disc(x, 138, i % 2 ? 6 : 9, { fill: i % 2 ? '#FFF6CF' : 'url(#ruby)' })).join('')}`);

// The lobby's icon: a small wheel that turns in its rim.
const MINI = ['#4F8BFF', '#8A4BF0', '#4F8BFF', '#FFC23C', '#4F8BFF', '#8A4BF0', '#4F8BFF', '#F0456B'];
const iconDisc = svg(160, 160, `<defs>${radial('deep', [[0, '#fff', 0.25], [0.6, '#fff', 0], [1, '#02041A', 0.5]])}${gold('gold')}</defs>
  ${MINI.map((fill, i) => path(`M80 80L${arc(80, 80, 66, i * 45 - 22.7, i * 45 + 22.7)}Z`, { fill })).join('')}
  ${MINI.map((_, i) => path('M79 80L78.4 15H81.6L81 80Z', { fill: '#FFE08A', transform: `rotate(${i * 45 + 22.5} 80 80)` })).join('')}
  ${MINI.map((_, i) => disc(...point(80, 80, 47, i * 45), 6.500, { fill: '#fff', 'fill-opacity': 0.9 })).join('')}${disc(80, 80, 66, { fill: 'url(#deep)' })}`);
const iconRim = svg(180, 201, `<defs>${gold('rim')}${gold('hub', { x1: 0.9, x2: 0.1, y1: 1, y2: 0 })}${linear('red', [[0, '#FF8A86'], [1, '#C81E40']])}${blur('soft', 4)}${linear('lit', [[0, '#fff', 0.5], [1, '#fff', 0]])}</defs><g transform="translate(0 12)">
  ${disc(90, 108, 70, { fill: 'none', stroke: '#02041A', 'stroke-opacity': 0.5, 'stroke-width': 16, filter: 'url(#soft)' })}
  ${disc(90, 100, 71, { fill: 'none', stroke: '#5E3608', 'stroke-width': 17 })}${disc(90, 100, 71, { fill: 'none', stroke: 'url(#rim)', 'stroke-width': 14 })}
  ${Array.from({ length: 12 }, (_, i) => disc(...point(90, 100, 71, i * 30 + 15), 4, { fill: '#FFFBE6' })).join('')}
  ${path('M38 62A64 64 0 0 1 142 62Q90 44 38 62Z', { fill: 'url(#lit)' })}
  ${disc(90, 102, 19, { fill: '#5E3608' })}${disc(90, 100, 18, { fill: 'url(#hub)' })}${place(80, 89.500, 0.2, path(suits.s, { fill: '#7A430C' }))}
  ${path('M90 56L72 20A20 20 0 1 1 108 20Z', { fill: 'url(#red)', stroke: '#FFE9A8', 'stroke-width': 4, 'stroke-linejoin': 'round' })}${disc(90, 19, 6, { fill: '#FFE9A8' })}</g>`);

// A heap of stacks, those behind first: [colour, chips, x, y of the lowest].
const HEAP = [['purple', 5, 208, 196], ['blue', 7, 120, 190], ['gold', 9, 288, 214], ['red', 8, 44, 228], ['green', 4, 196, 250], ['gold', 3, 112, 282], ['blue', 2, 262, 290]];
const heap = svg(420, 420, HEAP.flatMap(([colour, count, x, y], stack) =>
  Array.from({ length: count }, (_, i) => nest(chips[`pile_${colour}`], `s${stack}i${i}`, x + (i % 2 ? 2 : -1), y - i * 18, 116))).join(''));

export default {
  chips: heap,
  slice: slice(['#2A56D8', '#3D7BFF', '#6FB0FF', '#1C3FA8']),
  slice_special: slice(['#C4541A', '#FF9E2B', '#FFD95E', '#B5560F']),
  slice_ruby: slice(['#6E0A2C', '#B3153F', '#E23A5C', '#5A0722']),
  slice_gold: slice(['#B06A12', '#EFA92F', '#FFDF7A', '#96560C']),
  slice_light: svg(WIDTH, HEIGHT, `<defs>${radial('light', [[0.2, '#fff', 0], [0.8, '#fff', 0.75], [1, '#fff', 1]], user(...TIP, RADIUS))}</defs>
    ${path(wedge(RADIUS, HALF + 0.2), { fill: 'url(#light)' })}`),
  trim, gloss, lights, pointer, stage, crown,
  frame: frame(['#0B1552', '#2C46C8', '#7E9BFF']),
  frame_gold: frame(['#4A0418', '#A3123A', '#FF6B86']),
  hub: hub(['#0D1A66', '#2E4FE0', '#8FB4FF']),
  hub_gold: hub(['#5A0722', '#B3153F', '#FF8FA5']),
  smear: smear([[0, '#1F3FC0'], [0.5, '#2F55E0'], [0.9, '#4F78F5'], [1, '#16309A']]),
  smear_gold: smear([[0, '#8C3A20'], [0.5, '#D0622E'], [0.9, '#F29A52'], [1, '#7A2C1A']]),
  icon_disc: iconDisc,
  icon_rim: iconRim,
  // For the spins that it has won, in the middle of the screen.
  prize_disc: svg(330, 330, nest(iconDisc, 'disc', 0, 0, 330)),
  prize_rim: svg(360, 402, nest(iconRim, 'rim', 0, 0, 360)),
};
