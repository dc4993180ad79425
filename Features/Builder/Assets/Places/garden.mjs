// A palace garden by moonlight.
import { HEIGHT, HORIZON, WIDTH, any, bulbs, bush, cloud, cone, disc, dome, flag, form, glow, ground, group, ledge, linear, n, opening, oval, path, place, rect, repeat, ridge, shadow, stars, thing, wall, whole, windows, box } from './kit.mjs';

const LEAVES = ['#1F5A5E', '#2B7468', '#3A8A70', '#194A58'], ROSES = ['#FF7FA8', '#FFB3C8', '#FF5C8A', '#FFD6E2'];
// Round hedges beside a path that leads to the palace.
const hedges = repeat(9, i => { const d = 1 + (8 - i) * 0.62, y = HORIZON + 60 + 1000 / d, reach = 900 / d; return [-1, 1].map(side => {
  const x = 720 + side * (90 + reach * 0.62), r = 150 / d;
  return oval(x, y, r * 1.1, r * 0.24, { fill: 'url(#under)' }) + disc(n(x), n(y - r * 0.86), n(r), { fill: LEAVES[(i + (side > 0)) % 3] }) + disc(n(x), n(y - r * 0.86), n(r), { fill: 'url(#ball)' })
    + repeat(9, k => disc(n(x + (any(k + i) - 0.5) * r * 1.3), n(y - r * (0.4 + any(k * 3 + i) * 1)), n(r * 0.07), { fill: ROSES[k % 4] }));
}).join(''); });

export const scene = ground(
  linear('sky', [[0, '#0B1040'], [0.45, '#2B2A7E'], [0.8, '#6A4FB4'], [1, '#B98AE0']], { gradientUnits: 'userSpaceOnUse', x2: 0, y2: HORIZON })
  + linear('lawn', [[0, '#4F8F86'], [0.1, '#2C6A6E'], [0.5, '#1C4A5C'], [1, '#122C48']]) + linear('way', [[0, '#E9D4F4'], [0.25, '#A98CCB'], [1, '#5B4A8C']]),
  whole('url(#sky)') + stars(190, 800, 12) + glow(1060, 360, 420, 0.55, 'white') + disc(1060, 360, 112, { fill: '#FFF9E4' }) + disc(1030, 330, 22, { fill: '#E6DCCB' }) + disc(1092, 386, 15, { fill: '#E6DCCB' }) + disc(1082, 312, 10, { fill: '#E6DCCB' })
  + cloud(1180, 440, 420, '#8C79D6', 0.5) + cloud(240, 520, 460, '#5F55B8', 0.5) + cloud(640, 700, 400, '#A884DC', 0.4)
  + ridge(HORIZON - 30, 130, 9, '#3A3C8C', { peaks: 8 }) + ridge(HORIZON + 4, 66, 27, '#26486C', { peaks: 12 })
  + box(0, HORIZON, WIDTH, HEIGHT, 0, { fill: 'url(#lawn)' })
  + repeat(60, i => bush((i / 59) * WIDTH, HORIZON + 18, 24 + any(i) * 22, LEAVES, i, 8))
  + path(`M640 ${HORIZON + 26}H800C860 1300 1010 1700 1330 ${HEIGHT}H110C430 1700 580 1300 640 ${HORIZON + 26}Z`, { fill: 'url(#way)' })
  + repeat(120, i => { const d = any(i) ** 1.5, y = HORIZON + 60 + d * 1500, w = 90 + d * 500; return oval(720 + (any(i + 50) - 0.5) * w * 1.7, y, 5 + d * 20, 2 + d * 8, { fill: any(i + 5) > 0.5 ? '#fff' : '#4A3C7C', 'fill-opacity': 0.16 }); }) + hedges
  + repeat(70, i => { const y = 1500 + any(i + 4) * 900, x = any(i + 60) * 380; return place(n(i % 2 ? x : WIDTH - x), n(y), n(0.7 + (y - 1500) / 900), repeat(5, k => `<ellipse cx="0" cy="-8" rx="5" ry="8" transform="rotate(${k * 72})" fill="${ROSES[(i + (k % 2)) % 4]}"/>`) + disc(0, 0, 4, { fill: '#FFE9A8' })); })
  + repeat(40, i => glow(any(i + 90) * WIDTH, 1000 + any(i + 70) * 1200, 16, 0.8) + disc(n(any(i + 90) * WIDTH), n(1000 + any(i + 70) * 1200), 3, { fill: '#FFF6C8' })));

const STONE = '#E6DCFF';
const clock = thing(300, 560, shadow(230) + wall(0, 0, 170, 60, '#B7A6E0') + wall(0, -56, 130, 340, STONE) + windows(0, -110, 50, 3, 2, 24, 48, 80, { frame: '#fff', dark: 0.1 }) + opening(0, 0, 44, 76, { frame: '#8F7CC8' })
  + ledge(0, -388, 158, 18, '#fff') + ledge(0, -376, 146, 10, '#B7A6E0') + wall(0, -404, 118, 26, STONE) + glow(0, -330, 90, 0.9) + disc(0, -330, 50, { fill: '#C98A2C' }) + disc(0, -330, 44, { fill: '#FFF8E0' })
  + repeat(12, i => path('M0 -38V-31', { stroke: '#3B2C6C', 'stroke-width': i % 3 ? 3 : 6, transform: `translate(0 -330) rotate(${i * 30})` })) + path('M0 -330L-17 -346M0 -330V-362', { stroke: '#3B2C6C', 'stroke-width': 6, 'stroke-linecap': 'round' }) + disc(0, -330, 5, { fill: '#E8485E' })
  + cone(0, -424, 146, 112, '#4A6FD8') + disc(0, -538, 7, { fill: '#FFE08A' }) + [-66, 66].map(x => cone(x, -402, 26, 44, '#4A6FD8')).join(''));

const tower = (x, h, w) => wall(x, 0, w, h, STONE, 'round') + windows(x, -86, 0, Math.floor((h - 80) / 72), 1, 20, 42, 72, { frame: '#fff', dark: 0.12 }) + ledge(x, -h, w + 18, 14, '#fff') + cone(x, -h - 12, w + 28, w * 1.5, '#C65BB0') + flag(x, -h - 10 - w * 1.45, 36, '#F8C04A');
const palace = thing(470, 540, shadow(450) + glow(0, -200, 280, 0.35) + tower(-104, 330, 56) + tower(104, 330, 56) + wall(0, 0, 250, 250, '#D8CBF8') + windows(0, -150, 170, 1, 4, 26, 62, 70, { frame: '#fff', dark: 0 })
  + repeat(9, i => form(rect(-122 + i * 28, -270, 18, 22), STONE, 'down')) + dome(0, -262, 50, '#D86AC0', 1.1) + disc(0, -362, 8, { fill: '#FFE08A' }) + tower(-184, 226, 66) + tower(184, 226, 66)
  + path('M-84 -132H84V-112H-84Z', { fill: '#fff' }) + [-70, -36, 36, 70].map(x => wall(x, 0, 15, 114, '#FBF6FF', 'round')).join('') + opening(0, 0, 48, 92, { frame: '#F8C04A' }) + ledge(0, 0, 190, 12, '#B7A6E0') + [-110, 110].map((x, i) => bush(x, 0, 26, LEAVES, i)).join(''));

const glass = thing(430, 420, shadow(380) + glow(0, -130, 240, 0.8) + form('M-170 -8V-150Q-170 -190 -120 -200H120Q170 -190 170 -150V-8Z', '#8FE6D0', 'side', { 'fill-opacity': 0.75 })
  + bush(-110, -12, 58, ['#2E8C5C', '#58B87A', '#3FA06A'], 2) + bush(100, -12, 64, ['#2E8C5C', '#58B87A', '#3FA06A'], 5) + bush(0, -20, 74, ['#3FA06A', '#6FCB86', '#2E8C5C'], 9)
  + repeat(18, i => disc(n((any(i + 3) - 0.5) * 280), n(-30 - any(i + 9) * 92), 8, { fill: ['#FFD36E', '#FF7FA8', '#fff', '#FF9D5C'][i % 4] }))
  + path('M-92 -200C-92 -300 -40 -330 0 -340C40 -330 92 -300 92 -200Z', { fill: '#B8FFEC', 'fill-opacity': 0.7 }) + path('M-92 -200C-92 -300 -40 -330 0 -340C40 -330 92 -300 92 -200Z', { fill: 'url(#ball)', 'fill-opacity': 0.7 })
  + path('M-170 -8V-150Q-170 -190 -120 -200H120Q170 -190 170 -150V-8ZM-170 -110H170M-124 -200V-8M-78 -200V-8M-32 -200V-8M32 -200V-8M78 -200V-8M124 -200V-8M-92 -200C-92 -300 -40 -330 0 -340C40 -330 92 -300 92 -200M-40 -200C-40 -290 -16 -326 0 -340C16 -326 40 -290 40 -200M-82 -262H82', { fill: 'none', stroke: '#fff', 'stroke-width': 7, 'stroke-linejoin': 'round' })
  + path('M-32 -8V-90Q0 -124 32 -90V-8Z', { fill: '#FFF0B8', 'fill-opacity': 0.85, stroke: '#fff', 'stroke-width': 7 }) + ledge(0, 0, 360, 16, '#B7A6E0') + disc(0, -350, 11, { fill: '#F8C04A' }));

const lantern = (x, y, s, c) => place(x, y, s, glow(0, -40, 78, 1) + form('M-26 0L-34 -62Q0 -92 34 -62L26 0Q0 10 -26 0Z', c, 'up') + path('M-26 0Q0 10 26 0L20 -20Q0 -12 -20 -20Z', { fill: '#FFF6CF' }) + path('M-12 -6L-15 -76M12 -6L15 -76', { stroke: '#fff', 'stroke-opacity': 0.35, 'stroke-width': 3 }));
const lanterns = thing(350, 330, lantern(-96, -40, 1.05, '#FF9E4A') + lantern(24, -130, 1.4, '#FFB84F') + lantern(118, -36, 0.9, '#FF7F6B') + lantern(-60, -206, 0.8, '#FFC76B') + lantern(112, -222, 0.66, '#FF9E4A') + lantern(-132, -150, 0.55, '#FF8A5C'), { low: 10 });

const jet = (x, y, top, width) => path(`M${x} ${y}Q${x} ${top - 20} ${x - width} ${y + 26}M${x} ${y}Q${x} ${top - 20} ${x + width} ${y + 26}`, { fill: 'none', stroke: '#DDF6FF', 'stroke-width': 7, 'stroke-linecap': 'round', 'stroke-opacity': 0.9 });
const fountain = thing(390, 400, shadow(380, 54) + glow(0, -130, 190, 0.5, 'white') + form('M-172 -58H172Q168 0 104 -2H-104Q-168 0 -172 -58Z', '#C9B8F0', 'round') + oval(0, -60, 172, 30, { fill: '#F4EDFF' }) + oval(0, -58, 154, 23, { fill: '#4FB0E0' }) + oval(-30, -60, 90, 11, { fill: '#B8F0FF', 'fill-opacity': 0.7 })
  + form('M-24 -60L-14 -160H14L24 -60Q0 -50 -24 -60Z', '#D8CBF8', 'round') + form('M-90 -176H90Q78 -138 20 -134H-20Q-78 -138 -90 -176Z', '#C9B8F0', 'round') + oval(0, -178, 90, 16, { fill: '#F4EDFF' }) + oval(0, -177, 77, 11, { fill: '#6CC6EC' })
  + form('M-12 -178L-8 -240H8L12 -178Z', '#D8CBF8', 'round') + oval(0, -242, 36, 9, { fill: '#F4EDFF' }) + [[0, -246, -380, 66], [0, -246, -330, 36], [0, -250, -410, 18]].map(a => jet(...a)).join('') + jet(-76, -176, -190, 44) + jet(76, -176, -190, 44)
  + repeat(26, i => disc(n((any(i) - 0.5) * 260), n(-80 - any(i + 5) * 200), n(2 + any(i + 8) * 4), { fill: '#fff', 'fill-opacity': 0.8 })));

const gazebo = thing(400, 430, shadow(350, 46) + glow(0, -180, 180, 0.7) + path('M-130 -6V-190Q-130 -350 0 -350T130 -190V-6', { fill: 'none', stroke: '#fff', 'stroke-width': 18 }) + path('M-98 -6V-186Q-98 -314 0 -314T98 -186V-6', { fill: 'none', stroke: '#E6DCFF', 'stroke-width': 10 })
  + repeat(11, i => { const a = Math.PI * (1 + i / 10); return path(`M${n(Math.cos(a) * 98)} ${n(-186 + Math.sin(a) * 126)}L${n(Math.cos(a) * 130)} ${n(-190 + Math.sin(a) * 158)}`, { stroke: '#fff', 'stroke-width': 6 }); })
  + repeat(44, i => { const t = i / 43, a = Math.PI * (1 + t), x = t < 0.001 ? -116 : Math.cos(a) * 116, y = -190 + Math.sin(a) * 146; return bush(x, y + 14, 20 + any(i) * 10, LEAVES, i, 6); }) + repeat(16, i => [-1, 1].map(s => bush(s * 118, -i * 12, 16 + any(i) * 9, LEAVES, i + s, 5)).join(''))
  + repeat(40, i => { const t = any(i + 3), a = Math.PI * (1 + t), low = i % 3 === 0, x = low ? (i % 2 ? 118 : -118) : Math.cos(a) * (110 + any(i) * 26), y = low ? -any(i + 6) * 180 : -190 + Math.sin(a) * 150; return disc(n(x), n(y), 11, { fill: ROSES[i % 4] }) + disc(n(x - 2), n(y - 2), 5, { fill: '#fff', 'fill-opacity': 0.55 }); })
  + form('M-66 -66H66V-52H-66Z', '#fff', 'down') + path('M-56 -52V0M56 -52V0M-60 -64V-116M60 -64V-116M-60 -112H60M-30 -112V-64M0 -112V-64M30 -112V-64', { stroke: '#fff', 'stroke-width': 8, 'stroke-linecap': 'round' }) + bulbs(-94, -230, 94, -230, 20, 7, 6));

export const items = { clock_tower: clock, moon_palace: palace, glass_house: glass, sky_lanterns: lanterns, fountain, rose_arch: gazebo };
