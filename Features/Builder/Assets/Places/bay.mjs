// A bay at sunset.
import { HEIGHT, HORIZON, WIDTH, any, box, bulbs, bush, cloud, cone, disc, dome, flag, form, gable, glow, ground, group, ledge, linear, n, opening, oval, path, place, rect, repeat, ridge, shadow, stars, thing, wall, whole, windows } from './kit.mjs';

const SHORE = 1640;
const glitter = repeat(130, i => {
  const d = any(i + 40), y = HORIZON + 16 + d * d * (SHORE - HORIZON - 40), wide = (20 + any(i) * 120) * (0.35 + d), x = 720 + (any(i + 80) - 0.5) * (260 + d * 1100);
  return box(n(x - wide / 2), n(y), n(wide), n(2 + d * 7), 4, { fill: any(i + 7) > 0.45 ? '#FFE3A8' : '#FF9C8C', 'fill-opacity': n(0.25 + any(i + 2) * 0.5) });
});
const plank = i => { const y = 1900 + i * i * 5.2 + i * 24, next = 1900 + (i + 1) ** 2 * 5.2 + (i + 1) * 24; return box(-20, n(y), WIDTH + 40, n(next - y - 5 - i * 0.4), 4, { fill: ['#8C5468', '#7D4A63', '#94586A', '#744460'][i % 4] }); };

export const scene = ground(
  linear('sky', [[0, '#1D1A5E'], [0.35, '#5A3A94'], [0.66, '#D8618C'], [0.88, '#FF9D6B'], [1, '#FFD58A']], { gradientUnits: 'userSpaceOnUse', x2: 0, y2: HORIZON })
  + linear('sea', [[0, '#FFB07A'], [0.07, '#C9648E'], [0.35, '#5B4796'], [1, '#1F2A6E']]) + linear('sand', [[0, '#FFC98F'], [0.12, '#E39A82'], [1, '#6E4069']]) + linear('deck', [[0, '#A56A6E'], [1, '#3A2348']]),
  whole('url(#sky)') + stars(90, 420, 3) + glow(720, HORIZON - 40, 620, 0.9) + disc(720, HORIZON - 50, 108, { fill: '#FFF0BE' })
  + cloud(250, 560, 460, '#FF9F9A', 0.5) + cloud(1190, 470, 520, '#F58BA6', 0.42) + cloud(860, 690, 420, '#FFC99A', 0.55) + cloud(330, 300, 380, '#8C5BB0', 0.4)
  + ridge(HORIZON - 50, 120, 5, '#8C4C8E', { peaks: 7 }) + ridge(HORIZON - 6, 74, 18, '#5F3A80', { peaks: 9 })
  + box(0, HORIZON, WIDTH, HEIGHT, 0, { fill: 'url(#sea)' }) + glitter
  // The spit of land on which the town will stand.
  + path(`M-20 ${HORIZON + 6}C200 ${HORIZON - 34} 420 ${HORIZON - 12} 720 ${HORIZON - 22}S1260 ${HORIZON - 40} ${WIDTH + 20} ${HORIZON + 2}V${HORIZON + 50}C1200 ${HORIZON + 78} 980 ${HORIZON + 52} 720 ${HORIZON + 66}S260 ${HORIZON + 84} -20 ${HORIZON + 52}Z`, { fill: '#4A6A62' })
  + path(`M-20 ${HORIZON + 40}C260 ${HORIZON + 74} 480 ${HORIZON + 50} 720 ${HORIZON + 56}S1200 ${HORIZON + 68} ${WIDTH + 20} ${HORIZON + 40}V${HORIZON + 58}C1200 ${HORIZON + 88} 980 ${HORIZON + 64} 720 ${HORIZON + 78}S260 ${HORIZON + 96} -20 ${HORIZON + 62}Z`, { fill: '#F2B98A' })
  + repeat(26, i => bush(any(i + 3) * WIDTH, HORIZON + 4 + any(i) * 20, 16 + any(i + 8) * 16, ['#3D6B60', '#4F8068', '#345A5C'], i, 8))
  + path(`M-20 ${SHORE + 60}C260 ${SHORE - 50} 560 ${SHORE + 20} 860 ${SHORE + 6}S1320 ${SHORE - 30} ${WIDTH + 20} ${SHORE + 40}V${HEIGHT}H-20Z`, { fill: 'url(#sand)' })
  + path(`M-20 ${SHORE + 60}C260 ${SHORE - 50} 560 ${SHORE + 20} 860 ${SHORE + 6}S1320 ${SHORE - 30} ${WIDTH + 20} ${SHORE + 40}`, { fill: 'none', stroke: '#FFF1E0', 'stroke-width': 16, 'stroke-opacity': 0.8, 'stroke-linecap': 'round' })
  + repeat(60, i => oval(any(i + 11) * WIDTH, SHORE + 70 + any(i + 31) * 190, 5 + any(i) * 8, 3, { fill: '#FFE2BE', 'fill-opacity': 0.5 }))
  + box(-20, 1890, WIDTH + 40, 640, 0, { fill: '#3A2348' }) + repeat(10, plank) + box(-20, 1886, WIDTH + 40, 14, 0, { fill: '#FFC49A' }));

const stripes = (count, top, bottom, height, fill) => repeat(count, i => {
  if (i % 2) return '';
  const at = t => (bottom + (top - bottom) * t) / 2, a = i / count, b = (i + 1) / count;
  return path(`M${n(-at(a))} ${n(-height * a)}Q0 ${n(-height * a + 12)} ${n(at(a))} ${n(-height * a)}L${n(at(b))} ${n(-height * b)}Q0 ${n(-height * b + 12)} ${n(-at(b))} ${n(-height * b)}Z`, { fill });
});
const lighthouse = thing(430, 570, shadow(260) + form('M-110 0Q-70 -52 -30 -44Q20 -66 62 -40Q96 -36 118 0Z', '#7A5A84', 'down') + place(0, -34, 1,
  glow(0, -420, 190, 0.9) + path('M0 -420L-210 -486V-364Z', { fill: 'url(#west)' }) + path('M0 -420L210 -476V-354Z', { fill: 'url(#east)' })
  + path('M-58 0L-38 -370H38L58 0Q0 14 -58 0Z', { fill: '#FFF6EC' }) + stripes(7, 76, 116, 370, '#E8485E') + path('M-58 0L-38 -370H38L58 0Q0 14 -58 0Z', { fill: 'url(#round)' })
  + opening(0, -4, 30, 58, { frame: '#7A2C4A', light: 0.4 }) + opening(2, -150, 20, 36, { bar: false }) + opening(2, -260, 18, 32, { bar: false })
  + ledge(0, -368, 112, 16, '#3E2A5C') + box(-30, -446, 60, 64, 6, { fill: 'url(#pane)' }) + path('M-30 -446V-382M-10 -446V-382M10 -446V-382M30 -446V-382', { stroke: '#3E2A5C', 'stroke-width': 5 })
  + glow(0, -414, 70, 1, 'white') + cone(0, -442, 90, 54, '#E8485E') + disc(0, -498, 7, { fill: '#FFE08A' })), { defs: linear('east', [[0, '#FFF3C4', 0.75], [1, '#FFF3C4', 0]], { x2: 1, y2: 0 }) + linear('west', [[0, '#FFF3C4', 0], [1, '#FFF3C4', 0.75]], { x2: 1, y2: 0 }) });

const hotel = thing(440, 500, shadow(420) + glow(0, -180, 260, 0.4)
  + wall(-130, 0, 130, 240, '#FFD9C2') + wall(130, 0, 130, 240, '#F6C3BC') + wall(0, 0, 170, 320, '#FFEBDD')
  + windows(-142, -70, 60, 3, 2, 22, 40, 62, { frame: '#fff' }) + windows(142, -70, 60, 3, 2, 22, 40, 62, { frame: '#fff' }) + windows(0, -104, 108, 3, 3, 26, 48, 68, { frame: '#fff' })
  + [-130, 130].map(x => ledge(x, -238, 146, 14, '#fff') + form(`M${x - 66} -250L${x - 48} -300H${x + 48}L${x + 66} -250Z`, '#3E8E9C', 'side') + flag(x, -300, 44, '#F8C04A')).join('')
  + ledge(0, -318, 190, 16, '#fff') + dome(0, -332, 62, '#46A3AC') + disc(0, -446, 8, { fill: '#FFE08A' }) + opening(0, -336, 34, 44, { frame: '#fff', bar: false })
  + path('M-96 -52H96L108 -26H-108Z', { fill: '#E8485E' }) + repeat(7, i => path(`M${-92 + i * 27} -52h13l${(i - 3) * 1.800 + 1} 26h-15Z`, { fill: '#FFF6EC' })) + opening(0, 0, 46, 64, { frame: '#B85A5A' })
  + [-190, -72, 72, 190].map((x, i) => bush(x, 0, 22, ['#3F7F62', '#5CA070', '#2F6458'], i)).join('') + bulbs(-196, -250, 196, -250, 14, 17, 5));

const spokes = repeat(12, i => path('M0 0V-168', { stroke: '#F3E4F6', 'stroke-width': 5, transform: `rotate(${i * 30})` }));
const seats = ['#FF6B74', '#FFC93C', '#4FD1A5', '#5AB0FF', '#C48BFF', '#FF9D5C'];
const wheel = thing(430, 500, shadow(300) + path('M-112 0L0 -236L112 0', { fill: 'none', stroke: '#8A5AA8', 'stroke-width': 20, 'stroke-linejoin': 'round' }) + path('M-112 0L0 -236L112 0', { fill: 'none', stroke: '#C79BE0', 'stroke-width': 7, 'stroke-linejoin': 'round' })
  + ledge(0, 0, 260, 18, '#5B3A78') + place(0, -256, 1, glow(0, 0, 220, 0.5) + spokes + [168, 118].map(r => disc(0, 0, r, { fill: 'none', stroke: '#B07CD8', 'stroke-width': 12 }) + disc(0, 0, r, { fill: 'none', stroke: '#FFE9FF', 'stroke-width': 4 })).join('')
    + repeat(24, i => { const a = i * Math.PI / 12; return glow(Math.cos(a) * 168, Math.sin(a) * 168, 18, 0.8) + disc(n(Math.cos(a) * 168), n(Math.sin(a) * 168), 5, { fill: '#FFF3CF' }); })
    + disc(0, 0, 26, { fill: '#E8485E' }) + disc(0, 0, 26, { fill: 'url(#ball)' }) + path('M0 -15L4 -5H14L6 2L9 13L0 6L-9 13L-6 2L-14 -5H-4Z', { fill: '#FFE08A' })
    + repeat(12, i => { const a = i * Math.PI / 6 + 0.01; return place(n(Math.cos(a) * 168), n(Math.sin(a) * 168), 1, path('M0 0V12', { stroke: '#fff', 'stroke-width': 4 }) + form('M-20 12H20Q20 42 0 42T-20 12Z', seats[i % 6], 'round') + form('M-22 12Q0 -10 22 12Z', '#fff', 'side')); })));

const gores = ['#FF6B74', '#FFE9C8', '#FFB03C', '#FFE9C8', '#FF6B74'];
const balloon = thing(230, 330, place(0, -96, 1, glow(0, -90, 130, 0.6)
  + repeat(5, i => { const a = -90 + i * 36, b = a + 36; return path(`M0 -212C${n(a * 1.3)} -212 ${n(a * 1.28)} -76 ${n(a * 0.26)} 0H${n(b * 0.26)}C${n(b * 1.28)} -76 ${n(b * 1.3)} -212 0 -212Z`, { fill: gores[i] }); })
  + path('M0 -212C-117 -212 -115 -76 -23 0H23C115 -76 117 -212 0 -212Z', { fill: 'url(#ball)' }) + path('M-60 -92Q0 -72 60 -92', { fill: 'none', stroke: '#FFD36E', 'stroke-width': 7 })
  + path('M-22 2L-18 40M22 2L18 40M0 4V40', { stroke: '#FFE9C8', 'stroke-width': 3 }) + glow(0, 14, 30, 1) + form('M-22 40H22L17 76H-17Z', '#B8733E', 'side') + path('M-21 48H21M-20 58H20M-18 67H18', { stroke: '#7A4424', 'stroke-width': 2.5 }) + ledge(0, 44, 50, 9, '#E0A060')), { low: 24 });

const cart = thing(330, 400, shadow(300, 40) + glow(0, -200, 170, 0.4) + [-66, 74].map(x => disc(x, -38, 40, { fill: '#3A2348' }) + disc(x, -38, 32, { fill: '#FFE9C8' }) + repeat(8, i => path(`M${x} -38v-30`, { stroke: '#E8485E', 'stroke-width': 6, transform: `rotate(${i * 45} ${x} -38)` })) + disc(x, -38, 9, { fill: '#F8C04A' })).join('')
  + form('M-118 -162H118L104 -58Q0 -44 -104 -58Z', '#FF8FA8', 'round') + form('M-124 -174H124V-154H-124Z', '#FFF6EC', 'down') + path('M-112 -120Q0 -104 112 -120', { fill: 'none', stroke: '#fff', 'stroke-width': 8, 'stroke-dasharray': '16 12' })
  + path('M-100 -172V-290M100 -172V-290', { stroke: '#FFF6EC', 'stroke-width': 9 })
  + [['#FFB3C8', -60], ['#FFF0C2', -10], ['#A8E6CF', 42]].map(([c, x]) => form(`M${x - 18} -196H${x + 18}L${x} -166Z`, '#E0A060', 'side') + disc(x, -208, 23, { fill: c }) + disc(x, -208, 23, { fill: 'url(#ball)' })).join('') + disc(-60, -236, 7, { fill: '#E8485E' })
  + repeat(8, i => path(`M${-136 + i * 34} -288h34l${n(-(i - 3) * 7)} -58h${n(-34 + 14)}Z`, { fill: i % 2 ? '#FFF6EC' : '#E8485E' })) + path('M-136 -288H136L88 -346H-88Z', { fill: 'url(#side)' })
  + repeat(8, i => path(`M${-136 + i * 34} -289h34v10a17 17 0 0 1 -34 0Z`, { fill: i % 2 ? '#FFE3D6' : '#C9364E' })) + bulbs(-100, -268, 100, -268, 12, 8, 5));

const parasol = thing(400, 420, shadow(360, 46) + path('M20 0L-6 -330', { stroke: '#FFF0D8', 'stroke-width': 12, 'stroke-linecap': 'round' })
  + repeat(6, i => { const a = -168 + i * 56, b = a + 56; return path(`M-8 -366Q${n(a * 0.72)} -344 ${n(a - 6)} -232Q${n((a + b) / 2 - 6)} -250 ${n(b - 6)} -232Q${n(b * 0.72)} -344 -8 -366Z`, { fill: i % 2 ? '#FFF6EC' : '#2FA8B8' }); })
  + path('M-8 -366Q-122 -344 -174 -232H162Q112 -344 -8 -366Z', { fill: 'url(#round)' }) + disc(-8, -368, 9, { fill: '#F8C04A' })
  + [-96, 92].map((x, i) => place(x, 0, i ? 1 : -1, '') + group({ transform: `translate(${x} 0) scale(${i ? 1 : -1} 1)` }, path('M-62 -4L-30 -62M40 -4L24 -58', { stroke: '#B8733E', 'stroke-width': 10, 'stroke-linecap': 'round' }) + path('M-68 -56L36 -52L86 -148', { fill: 'none', stroke: '#E0A060', 'stroke-width': 13, 'stroke-linecap': 'round', 'stroke-linejoin': 'round' }) + form('M-64 -66L38 -62L84 -146L66 -154L26 -84L-62 -88Z', i ? '#FF8F6B' : '#FFD36E', 'side') + path('M-40 -88L-40 -66M-10 -87V-64M20 -85L18 -64M40 -108L56 -96M54 -134L72 -122', { stroke: '#fff', 'stroke-width': 9, 'stroke-opacity': 0.8 }))).join('')
  + form('M-22 -60H26V-52H-22Z', '#E0A060', 'down') + path('M2 -52V0', { stroke: '#B8733E', 'stroke-width': 9 }) + form('M-12 -100H14L8 -60H-6Z', '#FFB03C', 'round') + path('M2 -98L16 -122', { stroke: '#E8485E', 'stroke-width': 4 }) + disc(-10, -100, 9, { fill: '#FF6B74' }));

export const items = { lighthouse, grand_hotel: hotel, ferris_wheel: wheel, balloon, ice_cream_cart: cart, beach_chairs: parasol };
