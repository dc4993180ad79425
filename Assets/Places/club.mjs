// The great hall of a club, where players from everywhere meet.
import { box, disc, linear, path, place, polygon } from '../../Tools/svg_kit.mjs';
import { WIDTH, HEIGHT, HORIZON, any, area, glow, glowing, ground, group, light, mixed, repeat, tile } from './scene.mjs';

export const defs = `
  ${linear('wall', [[0, '#1A1030'], [0.5, '#3E1F48'], [1, '#7A3A50']], { gradientUnits: 'userSpaceOnUse', x2: 0, y2: 640 })}
  ${linear('marble', [[0, '#7A4A5E'], [0.25, '#FFE6CC'], [0.45, '#D9A698'], [1, '#4A2748']], { x2: 1, y2: 0 })}
  ${linear('gold', [[0, '#FFF3C4'], [0.4, '#F0B84E'], [1, '#8E5420']])}${linear('goldAcross', [[0, '#8E5420'], [0.3, '#FFF0B8'], [0.6, '#E5A440'], [1, '#7A4418']], { x2: 1, y2: 0 })}
  ${linear('velvet', [[0, '#5A1038'], [0.25, '#C03058'], [0.5, '#6E1640'], [0.75, '#B52C54'], [1, '#4A0C30']], { x2: 1, y2: 0 })}
  ${linear('gloom', [[0, '#1A0A24', 0.05], [0.45, '#1A0A24', 0.3], [1, '#0E0618', 0.75]])}
  ${linear('opening', [[0, '#5E2A58'], [1, '#FFB27A']])}
  ${light('chandelier', 720, 230, 640, '#FFD892', 1, '#D0506E')}${light('pool', 720, 1040, 1000, '#FFC07A', 0.5)}${glowing('lamp', '#FFD08A')}${glowing('warm', '#FF9A5A')}`;

const column = (x, top, foot, w) => box(x - w * 0.72, foot - w * 0.3, w * 1.44, w * 0.34, 4, { fill: 'url(#goldAcross)' }) + box(x - w * 0.6, foot - w * 0.5, w * 1.2, w * 0.22, 6, { fill: 'url(#marble)' })
  + path(`M${x - w * 0.44} ${top}H${x + w * 0.44}L${x + w * 0.5} ${foot - w * 0.5}H${x - w * 0.5}Z`, { fill: 'url(#marble)' }) + repeat(5, i => path(`M${x - w * 0.3 + i * w * 0.15} ${top}V${foot - w * 0.5}`, { stroke: '#4A2748', 'stroke-opacity': 0.25, 'stroke-width': w * 0.035 }))
  + path(`M${x - w * 0.44} ${top}C${x - w * 0.6} ${top - w * 0.1} ${x - w * 0.74} ${top - w * 0.2} ${x - w * 0.7} ${top - w * 0.42}H${x + w * 0.7}C${x + w * 0.74} ${top - w * 0.2} ${x + w * 0.6} ${top - w * 0.1} ${x + w * 0.44} ${top}Z`, { fill: 'url(#gold)' }) + box(x - w * 0.82, top - w * 0.58, w * 1.64, w * 0.18, 3, { fill: 'url(#gold)' });
const sconce = (x, y, scale) => place(x, y, scale, glow('lamp', 0, -20, 130, 0.9) + path('M0 40V0M-36 -4C-36 24 36 24 36 -4', { fill: 'none', stroke: '#E5A440', 'stroke-width': 7 }) + disc(0, 44, 11, { fill: '#E5A440' })
  + [-36, 0, 36].map(at => path(`M${at - 13} -8L${at - 18} -46H${at + 18}L${at + 13} -8Z`, { fill: '#FFF1CC' })).join(''));

// An arch into a lit room, curtains at its sides.
const arch = (x, w, high, foot) => path(`M${x - w / 2 - 16} ${foot}V${foot - high + w / 2}A${w / 2 + 16} ${w / 2 + 16} 0 0 1 ${x + w / 2 + 16} ${foot - high + w / 2}V${foot}Z`, { fill: 'url(#gold)' })
  + path(`M${x - w / 2} ${foot}V${foot - high + w / 2}A${w / 2} ${w / 2} 0 0 1 ${x + w / 2} ${foot - high + w / 2}V${foot}Z`, { fill: 'url(#opening)' })
  + `<svg x="${x - w / 2}" y="${foot - high}" width="${w}" height="${high}" viewBox="0 0 200 ${200 * high / w}">${repeat(6, i => glow('lamp', 26 + i * 30, 150 + (i % 2) * 30, 34, 0.9) + disc(26 + i * 30, 150 + (i % 2) * 30, 5, { fill: '#FFF3D0' }))}</svg>`
  + path(`M${x - w / 2} ${foot}V${foot - high + w / 2}C${x - w / 2} ${foot - high + w * 0.2} ${x - w * 0.3} ${foot - high + w * 0.06} ${x} ${foot - high}C${x - w * 0.1} ${foot - high * 0.64} ${x - w * 0.3} ${foot - high * 0.5} ${x - w * 0.36} ${foot - high * 0.36}L${x - w * 0.3} ${foot}Z`, { fill: 'url(#velvet)' })
  + path(`M${x + w / 2} ${foot}V${foot - high + w / 2}C${x + w / 2} ${foot - high + w * 0.2} ${x + w * 0.3} ${foot - high + w * 0.06} ${x} ${foot - high}C${x + w * 0.1} ${foot - high * 0.64} ${x + w * 0.3} ${foot - high * 0.5} ${x + w * 0.36} ${foot - high * 0.36}L${x + w * 0.3} ${foot}Z`, { fill: 'url(#velvet)' });

const chandelier = place(720, 60, 1, path('M0 -80V40', { stroke: '#E5A440', 'stroke-width': 6 })
  + [[250, 190, 11], [170, 130, 9], [90, 74, 5]].map(([r, y, count], ring) => `<ellipse cx="0" cy="${y}" rx="${r}" ry="${r * 0.2}" fill="none" stroke="#B57728" stroke-width="11"/><ellipse cx="0" cy="${y - 3}" rx="${r}" ry="${r * 0.2}" fill="none" stroke="#FFDF98" stroke-width="4"/>`
    + path(`M0 ${y - 100}Q${-r * 0.5} ${y - 70} ${-r} ${y}M0 ${y - 100}Q${r * 0.5} ${y - 70} ${r} ${y}`, { fill: 'none', stroke: '#FFDF98', 'stroke-opacity': 0.7, 'stroke-width': 2.5 })
    + repeat(count * 2, i => { const a = i / count * Math.PI, x = Math.cos(a) * r, yy = y + Math.sin(a) * r * 0.2; return path(`M${x.toFixed(0)} ${(yy + 8).toFixed(0)}l6 16l-6 14l-6 -14z`, { fill: '#FFFFFF', 'fill-opacity': 0.8 }) + (i % 2 ? '' : box((x - 4).toFixed(0), (yy - 26).toFixed(0), 8, 24, 2, { fill: '#FFF6E4' }) + glow('lamp', x, yy - 32, 44) + disc(x.toFixed(0), (yy - 32).toFixed(0), 5, { fill: '#fff' })); })).join('')
  + repeat(9, i => path(`M${-48 + i * 12} ${200}L${-48 + i * 12} ${226 + 34 * Math.sin((i + 0.5) / 9 * Math.PI)}`, { stroke: '#fff', 'stroke-opacity': 0.65, 'stroke-width': 4, 'stroke-dasharray': '5 4' })));

const floor = repeat(22, row => {
  const d = 0.94 * 1.125 ** row, next = d * 1.125, cell = 330;
  const count = Math.min(60, Math.ceil(760 * next / cell)), out = [];
  for (let i = -count; i < count; i++) if ((i + row) % 2) out.push(`M${ground(i * cell, d).join(' ')}L${ground((i + 1) * cell, d).join(' ')}L${ground((i + 1) * cell, next).join(' ')}L${ground(i * cell, next).join(' ')}Z`);
  return path(out.join(''), { fill: '#E9B9A0', 'fill-opacity': 0.34 });
});

const rope = (x, y, scale) => place(x, y, scale, path('M-330 -212Q-165 -90 0 -212Q165 -90 330 -212', { fill: 'none', stroke: '#5A1038', 'stroke-width': 28 }) + path('M-330 -216Q-165 -94 0 -216Q165 -94 330 -216', { fill: 'none', stroke: '#D84468', 'stroke-width': 16 })
  + [-330, 0, 330].map(at => `<ellipse cx="${at + 4}" cy="2" rx="81" ry="22" fill="url(#shade)"/>` + path(`M${at - 48} 0Q${at} -26 ${at + 48} 0Q${at} 14 ${at - 48} 0Z`, { fill: 'url(#goldAcross)' }) + box(at - 9, -236, 18, 232, 5, { fill: 'url(#goldAcross)' }) + disc(at, -248, 20, { fill: 'url(#gold)' }) + disc(at - 6, -254, 6, { fill: '#fff', 'fill-opacity': 0.8 })).join(''));

export const body = area('url(#wall)') + repeat(16, i => path(polygon(45 + i * 90, 90, [24], 4), { fill: '#FFC08A', 'fill-opacity': 0.06 }) + path(polygon(i * 90, 180, [24], 4), { fill: '#FFC08A', 'fill-opacity': 0.06 }) + path(polygon(45 + i * 90, 270, [24], 4), { fill: '#FFC08A', 'fill-opacity': 0.06 }) + path(polygon(i * 90, 360, [24], 4), { fill: '#FFC08A', 'fill-opacity': 0.06 }))
  + arch(720, 250, 430, 560) + arch(420, 170, 350, 580) + arch(1020, 170, 350, 580) + sconce(570, 370, 0.7) + sconce(870, 370, 0.7)
  + box(0, 560, WIDTH, HEIGHT - 560, 0, { fill: '#3F1E40' }) + floor + box(0, 560, WIDTH, HEIGHT - 560, 0, { fill: 'url(#gloom)' }) + glow('chandelier', 720, 230, 640)
  + [[302, 620, 62], [1138, 620, 62]].map(([x, foot, w]) => column(x, 150, foot, w)).join('') + [[150, 800, 120], [1290, 800, 120]].map(([x, foot, w]) => column(x, 90, foot, w)).join('') + sconce(150, 420, 1) + sconce(1290, 420, 1)
  + `<ellipse cx="720" cy="640" rx="380" ry="80" fill="#FFC98A" fill-opacity=".3" filter="url(#soft20)"/>` + glow('pool', 720, 1040, 1000) + chandelier
  + rope(120, 1930, 0.92) + rope(1320, 1930, 0.92);

export const look = {
  felt: ['#4B8DF0', '#2A62CC', '#183F92', '#0C2560'], rail: ['#7A3448', '#48182E', '#200816'], trim: ['#FFF3C4', '#F0B84E', '#8E5420'],
  edge: '#14060F', line: '#FFE9C0',
  mark: place(720, 1340, 1, disc(0, 0, 84, { fill: 'none', 'stroke-width': 4 }) + '<ellipse rx="42" ry="84" fill="none" stroke-width="3"/><path d="M0 -84V84M-84 0H84M-72 -42H72M-72 42H72" stroke-width="3"/>'),
};
