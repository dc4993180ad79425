// Night over the city, from a roof.
import { box, disc, linear, path, place } from '../../Tools/svg_kit.mjs';
import { WIDTH, HEIGHT, HORIZON, any, area, between, bulbs, cloud, glow, glowing, ground, group, light, mixed, paving, repeat, stars, tile } from './scene.mjs';

const RAIL = 4.4; // how far away the glass at the roof's edge stands

export const defs = `
  ${linear('sky', [[0, '#070A2B'], [0.4, '#1C1A5E'], [0.72, '#5B2F93'], [1, '#D0578F']], { gradientUnits: 'userSpaceOnUse', x2: 0, y2: 640 })}
  ${linear('haze', [[0, '#E0609A', 0], [1, '#FF7FA8', 0.55]])}
  ${linear('floor', [[0, '#4A3A86'], [0.3, '#262358'], [1, '#0D0F2C']])}
  ${linear('glass', [[0, '#B9D4FF', 0.3], [0.5, '#8FA8FF', 0.08], [1, '#8FE9FF', 0.2]])}
  ${linear('dark', [[0, '#0A0C2A', 0], [0.6, '#0A0C2A', 0.15], [1, '#0A0C2A', 0.6]])}
  ${linear('planter', [[0, '#5C5798'], [1, '#232250']])}${linear('sofa', [[0, '#7C6BD8'], [1, '#39317E']])}
  ${light('glare', 720, 640, 944, '#FF6FA8', 0.7, '#5A3BC0')}${light('pool', 720, 1040, 980, '#6F7BFF', 0.5)}${light('moon', 1090, 160, 260, '#FFF0D8', 0.75, '#8F86FF')}
  ${glowing('lamp', '#FFCB80')}${glowing('cyan', '#52E6FF')}${glowing('pink', '#FF5FA8')}`;

// Towers: wall, lit windows in rows, a lighter side towards the moon.
function tower(x, width, top, foot, tone, lamps, seed, { size = 9, crown = '', lit = 0.5 } = {}) {
  const columns = Math.max(2, Math.floor((width - 10) / (size * 1.7))), rows = Math.floor((foot - top - 14) / (size * 2.1)), gap = (width - 8) / columns;
  const panes = lamps.map(() => '');
  for (let row = 0; row < rows; row++) for (let column = 0; column < columns; column++) {
    const pick = any(seed * 17 + row * 5.3 + column * 11.7);
    if (pick > lit || any(seed + row) < 0.12) continue;
    panes[Math.floor(pick / lit * lamps.length * 0.999)] += `M${(x + 4 + column * gap + gap * 0.2).toFixed(1)} ${(top + 12 + row * size * 2.1).toFixed(1)}h${(gap * 0.6).toFixed(1)}v${(size * 1.25).toFixed(1)}h-${(gap * 0.6).toFixed(1)}z`;
  }
  return crown + box(x, top, width, foot - top, 2, { fill: tone }) + box(x + width * 0.72, top, (width * 0.28).toFixed(1), foot - top, 2, { fill: '#FFB0E0', 'fill-opacity': 0.1 })
    + box(x, top, width, 4, 1, { fill: '#FFC8EE', 'fill-opacity': 0.35 }) + panes.map((d, i) => path(d, { fill: lamps[i], 'fill-opacity': 0.9 })).join('');
}
const spire = (x, top, high, colour) => path(`M${x - 5} ${top}L${x} ${top - high}L${x + 5} ${top}Z`, { fill: colour }) + glow('pink', x, top - high, 34) + disc(x, top - high, 3, { fill: '#FFD0E4' });
const warm = ['#FFE3A0', '#FFC36B', '#FFD9C0'], cool = ['#9FE8FF', '#D6F4FF', '#7FB0FF'], rose = ['#FFB0D8', '#FFE3A0', '#FF8FC4'];

const city = group({ opacity: 0.8 }, repeat(26, i => tower(-20 + i * 58, 52, 400 + any(i * 3) * 130, 944, mixed('#6B3F9C', '#A3508F', any(i)), [['#FFC9E4'], ['#FFE0B8']][i % 2], i, { size: 5, lit: 0.35 })))
  + repeat(15, i => tower(-30 + i * 102, 84, 300 + any(i * 7 + 2) * 190, 944, mixed('#33286F', '#4A2F80', any(i)), [warm, cool, rose][i % 3], i + 40, { size: 6.5, lit: 0.45 }))
  + tower(214, 104, 176, 944, '#241F5C', warm, 90, { crown: path('M230 178V150H302V178ZM246 150V128H286V150Z', { fill: '#2E2868' }) + spire(266, 128, 96, '#4A3F90') })
  + tower(560, 92, 250, 944, '#2B2466', cool, 93, { crown: path('M560 252L606 204L652 252Z', { fill: '#3B3280' }) + spire(606, 210, 62, '#5A4FA0') })
  + tower(812, 116, 210, 944, '#221D58', rose, 95, { crown: path('M812 212C812 172 928 172 928 212Z', { fill: '#3A3180' }) + spire(870, 184, 70, '#5A4FA0') })
  + tower(1120, 110, 268, 944, '#2A2364', warm, 97, { crown: box(1136, 246, 30, 24, 2, { fill: '#332B70' }) + box(1180, 236, 38, 34, 2, { fill: '#332B70' }) })
  + tower(-30, 170, 226, 944, '#19164A', cool, 101, { size: 12 }) + tower(1296, 190, 190, 944, '#19164A', warm, 103, { size: 12 })
  + tower(106, 96, 430, 944, '#201B55', rose, 105, { size: 10 }) + tower(408, 120, 470, 944, '#1D1950', warm, 107, { size: 10 }) + tower(966, 128, 452, 944, '#1D1950', cool, 109, { size: 10 });

const sign = (x, y, colour, lit, body) => place(x, y, 1, glow(lit, 0, 0, 130, 0.6) + group({ fill: 'none', stroke: colour, 'stroke-width': 7, 'stroke-linecap': 'round', 'stroke-linejoin': 'round' }, body) + group({ fill: 'none', stroke: '#fff', 'stroke-width': 2.5, 'stroke-linecap': 'round', 'stroke-linejoin': 'round' }, body));

// The roof's edge: glass between thin posts, lit from below.
const [, edge] = ground(0, RAIL), high = 250;
const balustrade = box(0, edge - high, WIDTH, high, 0, { fill: 'url(#glass)' })
  + repeat(9, i => path(`M${i * 180 + 20} ${edge}l50 -${high}h46l-50 ${high}z`, { fill: '#fff', 'fill-opacity': 0.055 }) + box(i * 180 - 4, edge - high, 8, high, 2, { fill: '#2A2860' }) + box(i * 180 - 4, edge - high, 2.5, high, 1, { fill: '#B9C4FF', 'fill-opacity': 0.7 }))
  + box(0, edge - high - 8, WIDTH, 14, 4, { fill: '#3B3880' }) + box(0, edge - high - 8, WIDTH, 4, 2, { fill: '#D5DAFF', 'fill-opacity': 0.75 })
  + box(0, edge - 24, WIDTH, 46, 0, { fill: '#52E6FF', 'fill-opacity': 0.5, filter: 'url(#soft20)' }) + box(0, edge - 5, WIDTH, 8, 3, { fill: '#BFF8FF' });

// Grasses in a box of w.
const planter = (x, y, scale, w, seed, lit) => place(x, y, scale, `<ellipse cx="${w / 2}" cy="2" rx="${w * 0.62 * 1.3}" ry="34" fill="url(#shade)"/>`
  + repeat(w / 3.4, i => {
    const at = 8 + any(i + seed) * (w - 16), lean = between(-90, 90, i * 3 + seed), tall = between(110, 250, i * 5 + seed);
    return path(`M${at.toFixed(0)} -100Q${(at + lean * 0.2).toFixed(0)} ${(-100 - tall * 0.7).toFixed(0)} ${(at + lean).toFixed(0)} ${(-100 - tall).toFixed(0)}Q${(at + lean * 0.35 + 8).toFixed(0)} ${(-100 - tall * 0.6).toFixed(0)} ${(at + 9).toFixed(0)} -100Z`, { fill: mixed(any(i) > 0.5 ? '#1F6F78' : '#2E4F8C', lit, any(i * 9) * 0.45) });
  }) + path(`M0 -112H${w}L${w - 10} 0H10Z`, { fill: 'url(#planter)' }) + box(-4, -118, w + 8, 14, 4, { fill: '#8C86D0' }) + box(14, -6, w - 28, 5, 2, { fill: '#52E6FF' }) + glow('cyan', w / 2, 0, w * 0.7, 0.35));

// A low table with two glasses.
const drinks = (x, y, scale) => place(x, y, scale, '<ellipse cx="0" cy="6" rx="195" ry="52" fill="url(#shade)"/><ellipse cx="0" cy="-50" rx="140" ry="42" fill="#191848"/>' + box(-50, -60, 100, 64, 8, { fill: '#191848' })
  + '<ellipse cx="0" cy="-64" rx="140" ry="42" fill="#4A4696"/><ellipse cx="0" cy="-67" rx="130" ry="37" fill="#6A66BC"/>' + glow('lamp', 4, -110, 170, 0.65)
  + [[-62, '#FF7FA0', -1], [58, '#FFC05C', 1]].map(([at, colour, lean]) => glow('pink', at, -150, 70, 0.35) + path(`M${at - 2.5} -72V-120H${at + 2.5}V-72Z`, { fill: '#E6EBFF', 'fill-opacity': 0.8 }) + `<ellipse cx="${at}" cy="-70" rx="24" ry="7" fill="#E6EBFF" fill-opacity=".6"/>`
    + path(`M${at - 42} -188H${at + 42}L${at} -116Z`, { fill: '#E6EBFF', 'fill-opacity': 0.3 }) + path(`M${at - 34} -175H${at + 34}L${at} -117Z`, { fill: colour }) + `<ellipse cx="${at}" cy="-175" rx="34" ry="6" fill="#fff" fill-opacity=".45"/><ellipse cx="${at}" cy="-188" rx="42" ry="8" fill="none" stroke="#fff" stroke-opacity=".8" stroke-width="2.5"/>`
    + disc(at + lean * 22, -190, 12, { fill: '#B6F06A' }) + disc(at + lean * 22, -190, 7, { fill: '#E6FFC0' })).join('')
  + path('M-13 -74V-100H13V-74Q0 -68 -13 -74Z', { fill: '#FFB36B' }) + path('M0 -104C-8 -112 -4 -122 0 -130C4 -122 8 -112 0 -104Z', { fill: '#FFF3C0' }));

export const body = area('url(#sky)') + stars(170, 420, 60) + glow('moon', 1090, 160, 260) + disc(1090, 160, 50, { fill: '#FFF4DE' }) + disc(1074, 148, 10, { fill: '#E9D6D0', 'fill-opacity': 0.6 }) + disc(1104, 174, 14, { fill: '#E9D6D0', 'fill-opacity': 0.6 }) + disc(1106, 142, 6, { fill: '#E9D6D0', 'fill-opacity': 0.6 })
  + cloud(380, 270, 620, 30, '#C060B0', 0.35, 3) + cloud(1010, 360, 600, 30, '#FF86B0', 0.35, 8) + glow('glare', 720, 640, 900) + city + box(0, 380, WIDTH, 480, 0, { fill: 'url(#haze)' })
  + sign(1378, 420, '#FF5FA8', 'pink', path('M0 -44C14 -20 46 -8 46 18C46 36 24 40 12 26C14 40 18 46 24 52H-24C-18 46 -14 40 -12 26C-24 40 -46 36 -46 18C-46 -8 -14 -20 0 -44Z')) + sign(68, 470, '#52E6FF', 'cyan', path('M-42 -46H42L6 -4V40H26M6 40H-26M-6 40V-4L-42 -46M-24 -28H24'))
  + box(0, edge, WIDTH, HEIGHT - edge, 0, { fill: 'url(#floor)' }) + paving(['#2D2C6A', '#34327A', '#2A2862', '#383684'], { to: RAIL - 0.1, depth: 0.16, width: 330, joint: 5 })
  + group({ filter: 'url(#soft20)' }, repeat(16, i => box((any(i * 3) * WIDTH).toFixed(0), edge + 6, between(14, 40, i).toFixed(0), between(240, 760, i + 4).toFixed(0), 12, { fill: ['#FF7FB4', '#7FE6FF', '#FFD08A'][i % 3], 'fill-opacity': 0.2 })))
  + box(0, edge, WIDTH, HEIGHT - edge, 0, { fill: 'url(#dark)' }) + balustrade + glow('pool', 720, 1040, 980)
  + planter(-30, 1010, 0.9, 330, 3, '#8FE0C0') + planter(1170, 1010, 0.9, 330, 9, '#8FE0C0') + drinks(730, 1050, 0.75)
  + planter(-90, 1850, 1.25, 300, 13, '#FF9AC4') + planter(1155, 1850, 1.25, 300, 19, '#FF9AC4') + drinks(330, 2070, 1) + drinks(1110, 2070, 1)
  + bulbs(-60, 150, 730, 60, 120, 13, 'lamp', { size: 9, cable: '#0A0A24' }) + bulbs(710, 60, 1500, 150, 120, 13, 'lamp', { size: 9, cable: '#0A0A24' });

export const look = {
  felt: ['#6E6BF0', '#4A42C8', '#2E2690', '#1A1560'], rail: ['#4B4C7C', '#262850', '#0F1028'], trim: ['#E8FBFF', '#6FE0FF', '#2C6FC0'],
  edge: '#0A0A1E', line: '#D6DCFF',
  mark: place(720, 1340, 1, repeat(7, i => { const tall = [34, 62, 84, 112, 76, 58, 30][i]; return box(-91 + i * 26, 50 - tall, 22, tall, 2); }) + path('M-100 60H100', { 'stroke-width': 3 })),
};
