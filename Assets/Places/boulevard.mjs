// A warm evening in a street of cafés.
import { box, disc, linear, path, place } from '../../Tools/svg_kit.mjs';
import { WIDTH, HEIGHT, HORIZON, any, area, between, bulbs, cloud, glow, glowing, ground, group, light, mixed, paving, repeat, stars, wall } from './scene.mjs';

const SIDE = 9400;

export const defs = `
  ${linear('sky', [[0, '#1B1250'], [0.4, '#58307F'], [0.72, '#C95A84'], [1, '#FFC08A']], { gradientUnits: 'userSpaceOnUse', x2: 0, y2: HORIZON })}
  ${linear('road', [[0, '#C77A6C'], [0.12, '#6B3C5E'], [0.5, '#3B2245'], [1, '#2A1A3C']])}
  ${linear('dusk', [[0, '#150B30', 0.55], [0.55, '#2A1440', 0.25], [1, '#FF9B5E', 0.3]])}
  ${linear('bark', [[0, '#2B1524'], [0.6, '#5B3038'], [1, '#A3624A']], { x2: 1, y2: 0 })}
  ${linear('iron', [[0, '#3A2C4E'], [0.4, '#6D5878'], [1, '#1A1228']], { x2: 1, y2: 0 })}
  ${linear('pot', [[0, '#E08A5B'], [0.5, '#B45C45'], [1, '#5E2A34']], { x2: 1, y2: 0 })}
  ${light('end', 720, 450, 520, '#FFD9A0', 1, '#E0607E')}${light('pool', 720, 1040, 1000, '#FF9E5C', 0.5)}${glowing('lamp', '#FFC070')}${glowing('warm', '#FF8A4A')}`;

// Houses on both sides, from the far end of the street to the near one.
const plaster = ['#D98E78', '#C9788A', '#E3A87C', '#B56D8C', '#D2866B'], awnings = ['#D8405A', '#2F8F7F', '#E59A3C', '#7A4BB0', '#C8385E'];
function house(side, i) {
  const d1 = 7 + i * 9, d2 = d1 + 9, u = side * SIDE, high = 15000 + any(i * 5 + side) * 4000, tone = plaster[(i * 2 + (side > 0 ? 1 : 0)) % 5], shade = awnings[(i + (side > 0 ? 2 : 0)) % 5];
  const rows = 4, columns = 5, cell = 9 / columns;
  let out = wall(u, d1, d2, 0, high, { fill: mixed(tone, '#3A1B4A', 0.34) }) + wall(u, d1, d2, high - 900, high, { fill: mixed(tone, '#FFE0B0', 0.25) })
    + wall(u * 1.01, d1, d2, high, high + 1900, { fill: '#46335F' });
  for (let row = 0; row < rows; row++) for (let column = 0; column < columns; column++) {
    const a = d1 + cell * (column + 0.24), b = d1 + cell * (column + 0.76), h = 4700 + row * 2500, lit = any(i * 31 + row * 7 + column * 3 + side) > 0.42;
    out += wall(u, a - 0.12, b + 0.12, h - 160, h + 1760, { fill: mixed(tone, '#FFE6C0', 0.3), 'fill-opacity': 0.6 }) + wall(u, a, b, h, h + 1600, { fill: lit ? (any(column + row + i) > 0.5 ? '#FFD27A' : '#FFB765') : '#33234F' })
      + (row === 1 ? wall(u * 0.985, a - 0.3, b + 0.3, h - 260, h + 420, { fill: '#1E1430', 'fill-opacity': 0.75 }) : '');
  }
  out += wall(u, d1 + 0.3, d2 - 0.3, 250, 3000, { fill: '#FFC46B' }) + repeat(6, k => wall(u, d1 + 0.3 + k * 1.66, d1 + 0.42 + k * 1.66, 0, 3000, { fill: '#4A2638' }))
    + wall(u, d1, d2, 3000, 4000, { fill: '#3B1D38' });
  const strips = 12;
  for (let k = 0; k < strips; k++) {
    const a = d1 + 9 * k / strips, b = d1 + 9 * (k + 1) / strips, at = (uu, d, h) => { const [x, y] = ground(uu, d); return `${x} ${(y - h / d).toFixed(1)}`; };
    const fill = k % 2 ? '#FFF0DC' : shade;
    out += path(`M${at(u, a, 3900)}L${at(u, b, 3900)}L${at(u * 0.84, b, 2900)}L${at(u * 0.84, a, 2900)}Z`, { fill }) + wall(u * 0.84, a, b, 2500, 2900, { fill: mixed(fill, '#2A1038', 0.25) });
  }
  return out;
}
const houses = [-1, 1].map(side => repeat(8, k => house(side, 7 - k))).join('');

const arch = place(720, HORIZON + 4, 1, path('M-74 0V-118H-66V-134H66V-118H74V0H30V-58C30 -98 -30 -98 -30 -58V0Z', { fill: '#B75F80' }) + path('M-80 -134H80V-146H-80Z M-74 -108H74V-103H-74Z', { fill: '#D98390' })
  + path('M0 -146V-168M-10 -168H10', { stroke: '#D98390', 'stroke-width': 4 }) + path('M30 0V-58C30 -98 -30 -98 -30 -58V0H-22V-56C-22 -88 22 -88 22 -56V0Z', { fill: '#8C4674' }));

// A plane tree with small lights in its crown; its foot is at x, y.
function tree(x, y, scale, seed) {
  const spread = (count, wide, high, turn = 0) => Array.from({ length: count }, (_, i) => {
    const angle = i * 2.39996 + seed + turn, r = Math.sqrt((i + 0.5) / count);
    return [Math.cos(angle) * r * wide, -650 + Math.sin(angle) * r * high];
  });
  // Tufts of leaves: the lower and inner ones catch the light of street and bulbs.
  const tufts = (count, wide, high, size, tones, opacity = 1) => group({ 'fill-opacity': opacity }, spread(count, wide, high).map(([bx, by], i) => {
    const r = size * between(0.7, 1.25, seed + i * 7), warm = Math.min(1, Math.max(0, (by + 800) / 330)) * 0.7 + any(i + seed) * 0.3;
    return path(`M${repeat(9, k => {
      const turn = (k / 9) * 2 * Math.PI + i, far = r * (k % 2 ? 0.78 : 1.06);
      return `${k ? 'L' : ''}${(bx + Math.cos(turn) * far).toFixed(0)} ${(by + Math.sin(turn) * far * 0.9).toFixed(0)}`;
    })}Z`, { fill: mixed(tones[0], tones[1], warm), stroke: mixed(tones[0], tones[1], warm), 'stroke-width': (r * 0.5).toFixed(0), 'stroke-linejoin': 'round' });
  }).join(''));
  const leaves = spread(30, 214, 164).map(([bx, by], i) => disc(bx.toFixed(0), by.toFixed(0), between(48, 66, seed + i).toFixed(0), { fill: mixed('#14233F', '#223F4C', any(i)) })).join('')
    + tufts(120, 272, 218, 13, ['#16283F', '#28494F']) + tufts(110, 240, 186, 15, ['#1D3A4F', '#3C5F58']) + tufts(110, 214, 160, 9, ['#2F5A5C', '#8F8A5A'], 0.85) + tufts(60, 200, 150, 5, ['#7F9A6A', '#FFC27A'], 0.8);
  return place(x, y, scale, `<ellipse cx="10" cy="2" rx="156" ry="34" fill="url(#shade)"/>`
    + path('M-34 0C-20 -120 -28 -240 -20 -420L-110 -560L-92 -572L-10 -474L0 -620H22L24 -470L112 -580L126 -566L30 -400C24 -240 26 -120 44 0Q4 16 -34 0Z', { fill: 'url(#bark)' })
    + leaves + spread(26, 240, 186, 1).map(([lx, ly]) => glow('lamp', lx, ly, 48, 0.85) + disc(lx.toFixed(0), ly.toFixed(0), 6, { fill: '#FFF3CF' })).join(''));
}

const street = (x, y, scale) => place(x, y, scale, `<ellipse cx="6" cy="2" rx="91" ry="21" fill="url(#shade)"/>` + glow('warm', 0, -640, 420, 0.5)
  + path('M-30 0L-16 -60H-9L-7 -540H7L9 -60H16L30 0Q0 10 -30 0Z', { fill: 'url(#iron)' }) + box(-15, -330, 30, 12, 5, { fill: '#6D5878' }) + box(-20, -72, 40, 14, 6, { fill: '#6D5878' })
  + path('M-70 -560C-70 -520 -8 -520 0 -556C8 -520 70 -520 70 -560', { fill: 'none', stroke: '#3A2C4E', 'stroke-width': 9 })
  + [-70, 0, 70].map((at, i) => { const up = i === 1 ? -60 : 0; return glow('lamp', at, -600 + up, 130, 0.9) + `<circle cx="${at}" cy="${-598 + up}" r="35" fill="#FFE3A4"/><circle cx="${at - 8}" cy="${-606 + up}" r="17" fill="#FFF9E6"/>` + path(`M${at - 18} ${-564 + up}H${at + 18}L${at + 8} ${-548 + up}H${at - 8}Z M${at - 9} ${-631 + up}H${at + 9}L${at} ${-650 + up}Z`, { fill: '#3A2C4E' }); }).join(''));

// Flowers in a pot, and a little table with a candle and two cups.
const flowers = (x, y, scale, colours, seed) => place(x, y, scale, `<ellipse cx="10" cy="2" rx="143" ry="34" fill="url(#shade)"/>`
  + path('M-62 0L-82 -122H82L62 0Q0 18 -62 0Z', { fill: 'url(#pot)' }) + path('M-90 -142H90V-112Q0 -98 -90 -112Z', { fill: '#E59A6C' }) + path('M-90 -114Q0 -100 90 -114V-104Q0 -88 -90 -104Z', { fill: '#3A1626', 'fill-opacity': 0.4 })
  + repeat(26, i => `<ellipse cx="${(Math.cos(i * 2.4) * Math.sqrt(i) * 23).toFixed(0)}" cy="${(-196 + Math.sin(i * 2.4) * Math.sqrt(i) * 15).toFixed(0)}" rx="34" ry="14" transform="rotate(${i * 47} ${(Math.cos(i * 2.4) * Math.sqrt(i) * 23).toFixed(0)} ${(-196 + Math.sin(i * 2.4) * Math.sqrt(i) * 15).toFixed(0)})" fill="${i % 3 ? '#2F6F5F' : '#4F9468'}"/>`)
  + repeat(17, i => {
    const fx = Math.cos(i * 2.39996 + seed) * Math.sqrt(i + 0.4) * 27, fy = -206 + Math.sin(i * 2.39996 + seed) * Math.sqrt(i + 0.4) * 18, tone = colours[i % colours.length];
    return group({ transform: `translate(${fx.toFixed(0)} ${fy.toFixed(0)}) rotate(${i * 31})` }, repeat(5, k => `<ellipse cx="0" cy="-11" rx="8.500" ry="12" transform="rotate(${k * 72})" fill="${mixed(tone, '#FFFFFF', k % 2 ? 0.16 : 0)}"/>`) + disc(0, 0, 5.5, { fill: '#FFE08A' }));
  }));
const bistro = (x, y, scale) => place(x, y, scale, `<ellipse cx="6" cy="4" rx="169" ry="39" fill="url(#shade)"/>` + glow('warm', 0, -290, 260, 0.5)
  + path('M-7 -220H7V-20L64 0H44L0 -12L-44 0H-64L-7 -20Z', { fill: 'url(#iron)' }) + '<ellipse cx="0" cy="-214" rx="150" ry="42" fill="#1E1430"/><ellipse cx="0" cy="-224" rx="150" ry="42" fill="#F3DCC8"/><ellipse cx="0" cy="-224" rx="134" ry="35" fill="#FFF0E0"/>'
  + [-74, 78].map(cx => `<ellipse cx="${cx}" cy="-222" rx="36" ry="11" fill="#D9A9A0"/><ellipse cx="${cx}" cy="-225" rx="34" ry="10" fill="#fff"/>` + path(`M${cx - 20} -254C${cx - 20} -226 ${cx + 20} -226 ${cx + 20} -254Z`, { fill: '#FFF6EC' }) + `<ellipse cx="${cx}" cy="-254" rx="20" ry="6" fill="#6B3626"/>` + path(`M${cx + 19} -250Q${cx + 34} -250 ${cx + 16} -236`, { fill: 'none', stroke: '#FFF6EC', 'stroke-width': 4 })).join('')
  + glow('lamp', 0, -290, 120, 0.9) + path('M-15 -222V-270H15V-222Q0 -214 -15 -222Z', { fill: '#FF9E62' }) + path('M0 -276C-12 -286 -6 -302 0 -314C6 -302 12 -286 0 -276Z', { fill: '#FFF3C0' }));

export const body = area('url(#sky)') + stars(70, 240, 30) + cloud(560, 210, 520, 34, '#FF9A8E', 0.4, 2) + cloud(900, 320, 420, 24, '#FFC49A', 0.5, 12)
  + glow('end', 720, 450, 520) + arch + box(0, HORIZON, WIDTH, HEIGHT - HORIZON, 0, { fill: 'url(#road)' }) + houses
  + paving(['#5B3A5E', '#6B4566', '#7A4F69', '#533558', '#865A6C'], { to: 7, half: SIDE * 0.8 })
  + box(0, HORIZON, WIDTH, HEIGHT - HORIZON, 0, { fill: 'url(#dusk)', transform: `translate(0 ${HEIGHT + HORIZON}) scale(1 -1)` }) + glow('pool', 720, 1040, 1000)
  + repeat(6, i => [-1, 1].map(side => { const d = 42 - i * 6.3, [x, y] = ground(side * 4500, d), s = 5.2 / d; return tree(x, y, s, i * 9 + side); }).join(''))
  + street(300, 800, 0.66) + street(1140, 800, 0.66) + tree(30, 1190, 1.2, 77) + tree(1410, 1190, 1.2, 41)
  + bulbs(330, 350, 1110, 350, 60, 15, 'lamp', { size: 7 }) + bulbs(160, 130, 1280, 130, 110, 17, 'lamp', { size: 10 })
  + // What the table hides, a smaller picture of the street shows.
  + flowers(428, 745, 0.42, ['#C79BFF', '#FFD0F0', '#8F7BFF'], 4) + bistro(510, 775, 0.5) + bistro(930, 775, 0.5) + flowers(1012, 745, 0.42, ['#FF6F91', '#FFB0C4', '#FF8F6B'], 1)
  + flowers(268, 1830, 0.92, ['#FF6F91', '#FFB0C4', '#FF8F6B'], 1) + flowers(1180, 1850, 0.92, ['#C79BFF', '#FFD0F0', '#8F7BFF'], 4) + bistro(90, 2090, 1.05) + bistro(1350, 2090, 1.05);

export const look = {
  felt: ['#D85468', '#B02F4E', '#7C1A3B', '#4A0D2A'], rail: ['#6E4468', '#3F2547', '#1C0F26'], trim: ['#FFF0C0', '#EDB95C', '#96602A'],
  edge: '#120A1C', line: '#FFE3D0',
  mark: place(720, 1340, 1, repeat(8, i => path('M0 0C-26 -40 -20 -78 0 -104C20 -78 26 -40 0 0Z', { transform: `rotate(${i * 45})`, 'fill-opacity': 0.07 })) + disc(0, 0, 22)),
};
