// A living room on a winter's evening, for a game among friends.
import { box, disc, linear, path, place } from '../../Tools/svg_kit.mjs';
import { WIDTH, HEIGHT, HORIZON, any, area, between, bulbs, glow, glowing, ground, group, light, mixed, repeat, stars, tile } from './scene.mjs';

const FOOT = 520; // where the wall meets the floor

export const defs = `
  ${linear('wall', [[0, '#2A2440'], [0.5, '#5A3F56'], [1, '#8A5A58']], { gradientUnits: 'userSpaceOnUse', x2: 0, y2: FOOT })}
  ${linear('night', [[0, '#0E1A4A'], [0.7, '#2E4A8E'], [1, '#7F8FC8']])}
  ${linear('stone', [[0, '#8E7A86'], [1, '#5A4658']])}${linear('wood', [[0, '#B5764E'], [0.5, '#8A5238'], [1, '#4E2A28']])}
  ${linear('curtain', [[0, '#B24A5E'], [0.3, '#7A2A48'], [0.5, '#C2596A'], [0.8, '#7A2A48'], [1, '#A33F58']], { x2: 1, y2: 0 })}
  ${linear('armchair', [[0, '#3F8F7E'], [0.5, '#2A6A66'], [1, '#163A44']])}
  ${linear('dark', [[0, '#1A0E22', 0.1], [0.4, '#1A0E22', 0.1], [1, '#120A1E', 0.6]])}
  ${light('fire', 720, 430, 760, '#FFB05A', 0.85, '#E0603C')}${light('pool', 720, 1040, 980, '#FFB870', 0.55)}${glowing('lamp', '#FFCB7F')}${glowing('warm', '#FF9445')}`;

const flame = (x, y, scale, colour) => place(x, y, scale, path('M0 0C-34 -6 -38 -44 -18 -70C-16 -52 -6 -50 -6 -62C-8 -88 4 -104 16 -116C14 -90 38 -74 36 -36C34 -12 18 0 0 0Z', { fill: colour }));
const fireplace = place(720, FOOT, 1, box(-190, -330, 380, 330, 6, { fill: 'url(#stone)' })
  + repeat(40, i => { const row = Math.floor(i / 5), x = -186 + (i % 5) * 76 + (row % 2 ? 14 : 0); return box(x, -322 + row * 40, 66, 33, 7, { fill: mixed('#7A6474', '#B59A96', any(i)), 'fill-opacity': 0.75 }); })
  + box(-214, -352, 428, 34, 6, { fill: 'url(#wood)' }) + box(-214, -352, 428, 7, 3, { fill: '#E2A878', 'fill-opacity': 0.8 })
  + path('M-118 0V-170C-118 -236 118 -236 118 -170V0Z', { fill: '#1D0E16' }) + glow('warm', 0, -70, 190, 1)
  + flame(-44, -22, 1.05, '#FF7A36') + flame(38, -22, 1.2, '#FF7A36') + flame(-4, -22, 1.45, '#FF9A40') + flame(-30, -20, 0.7, '#FFC95C') + flame(34, -20, 0.75, '#FFC95C') + flame(0, -20, 0.95, '#FFE08A') + flame(2, -20, 0.5, '#FFF8DC')
  + [[-70, -18, 8], [64, -16, -8], [0, -10, 0]].map(([x, y, turn]) => box(x - 52, y - 12, 104, 24, 12, { fill: '#6B3A2C', transform: `rotate(${turn} ${x} ${y})` })).join('')
  + [-170, -128, 140, 172].map((x, i) => box(x - 8, -398 + i * 6, 16, 46 - i * 6, 2, { fill: '#FFF0DC' }) + glow('lamp', x, -408 + i * 6, 46) + path(`M${x} ${-400 + i * 6}c-7 -8 -4 -16 0 -24c4 8 7 16 0 24z`, { fill: '#FFE9A8' })).join(''));

const window_ = (x, w) => box(x - 12, 76, w + 24, 320, 6, { fill: '#E8D3C4' }) + box(x, 88, w, 296, 3, { fill: 'url(#night)' })
  + `<svg x="${x}" y="88" width="${w}" height="296" viewBox="0 0 ${w} 296">${disc(w * 0.7, 70, 26, { fill: '#FFF6E0' })}${path(`M0 232Q${w * 0.3} 190 ${w * 0.55} 226T${w} 206V296H0Z`, { fill: '#C9D5F5' })}${repeat(5, i => path(`M${20 + i * w / 5} 250l-24 0l12 -30h-8l20 -44l20 44h-8l12 30z`, { fill: '#22386E' }))}${repeat(50, i => disc((any(i) * w).toFixed(0), (any(i + 60) * 346).toFixed(0), (1.2 + any(i + 7) * 2.6).toFixed(1), { fill: '#fff', 'fill-opacity': 0.85 }))}</svg>`
  + box(x + w / 2 - 4, 88, 8, 296, 0, { fill: '#E8D3C4' }) + box(x, 210, w, 8, 0, { fill: '#E8D3C4' }) + box(x - 24, 384, w + 48, 18, 5, { fill: '#F4E3D2' })
  + path(`M${x - 50} 60H${x + 46}C${x + 40} 220 ${x - 4} 280 ${x - 16} 340L${x - 20} 486H${x - 66}Z`, { fill: 'url(#curtain)' }) + path(`M${x + w + 50} 60H${x + w - 46}C${x + w - 40} 220 ${x + w + 4} 280 ${x + w + 16} 340L${x + w + 20} 486H${x + w + 66}Z`, { fill: 'url(#curtain)' })
  + box(x - 74, 50, w + 148, 12, 6, { fill: '#C99A55' });

const spines = ['#D85A5A', '#E5A04A', '#3F8F8A', '#5A6FC0', '#8E5AA8', '#E8D3B0', '#6B9A5A'];
const shelf = (x, w) => box(x, 20, w, FOOT - 20, 6, { fill: '#4A2A2E' }) + box(x + 10, 30, w - 20, FOOT - 44, 2, { fill: '#2A1622' })
  + repeat(4, row => {
    let out = '', at = x + 14, i = 0;
    while (at < x + w - 34) {
      const wide = between(11, 24, at + row * 9), tall = between(62, 94, at * 3 + row);
      out += any(at + row) > 0.12 ? box(at.toFixed(0), (138 + row * 118 - tall).toFixed(0), (wide - 1.5).toFixed(1), tall.toFixed(0), 2, { fill: mixed(spines[Math.floor(any(at * 7 + row) * 7)], '#2A1622', 0.22) }) + box(at.toFixed(0), (138 + row * 118 - tall * 0.8).toFixed(0), (wide - 1.5).toFixed(1), 4, 0, { fill: '#FFE3B0', 'fill-opacity': 0.5 }) : '';
      at += wide; i++;
    }
    return out + box(x + 6, 138 + row * 118, w - 12, 12, 2, { fill: '#7A4638' }) + box(x + 6, 138 + row * 118, w - 12, 3, 1, { fill: '#E0A070', 'fill-opacity': 0.6 });
  });

const boards = repeat(44, row => {
  const d = 40.9 * (0.96 / 40.9) ** (row / 44), next = 40.9 * (0.96 / 40.9) ** ((row + 1) / 44), reach = 760 * d, wide = 520 * Math.max(1, d / 2.5);
  return repeat(Math.ceil(2 * reach / wide) + 1, i => {
    const u = -reach - any(row) * wide + i * wide;
    return tile(u + 5, u + wide, next + 0.004 * d, d, { fill: mixed('#8A5340', '#B87852', any(row * 31 + i)) });
  });
});

const rug = (() => {
  const [cx, cy] = [720, 1330], ring = (rx, ry, more) => `<ellipse cx="${cx}" cy="${cy}" rx="${rx}" ry="${ry}"${Object.entries(more).map(([k, v]) => ` ${k}="${v}"`).join('')}/>`;
  return ring(692, 656, { fill: '#12081A', 'fill-opacity': 0.5, filter: 'url(#soft20)' }) + ring(680, 642, { fill: '#F0DCC0' }) + ring(668, 629, { fill: '#8C2F48' }) + ring(634, 594, { fill: 'none', stroke: '#F0C98A', 'stroke-width': 10 })
    + repeat(48, i => { const a = i / 48 * 2 * Math.PI; return path('M0 -17L13 0L0 17L-13 0Z', { fill: i % 2 ? '#F0C98A' : '#3F8F8A', transform: `translate(${(cx + Math.cos(a) * 596).toFixed(0)} ${(cy + Math.sin(a) * 560).toFixed(0)}) rotate(${(a * 57.3).toFixed(0)})` }); })
    + ring(566, 524, { fill: '#5E1F3C' });
})();

const chair = (x, y, scale, flip) => group({ transform: `translate(${x} ${y}) scale(${flip ? -scale : scale} ${scale})` }, '<ellipse cx="20" cy="6" rx="260" ry="52" fill="url(#shade)"/>'
  + path('M-150 -60V-330C-150 -440 110 -440 120 -330V-60Z', { fill: 'url(#armchair)' }) + path('M-126 -330C-126 -416 90 -416 98 -330', { fill: 'none', stroke: '#8FD8C0', 'stroke-opacity': 0.5, 'stroke-width': 7 })
  + [[-60, -300], [20, -300], [-20, -230], [-90, -230], [58, -230]].map(([bx, by]) => disc(bx, by, 7, { fill: '#153C46' })).join('')
  + path('M-120 -170H150V-70H-120Z', { fill: '#4FA590' }) + box(-126, -186, 282, 60, 28, { fill: '#6FC0A6' }) + path('M-176 -210C-176 -250 -104 -250 -104 -210V-30H-176Z M104 -210C104 -250 186 -250 186 -210V-30H104Z', { fill: '#2F7A72' }) + path('M-168 -212C-166 -240 -112 -240 -112 -212M112 -212C114 -240 176 -240 178 -212', { fill: 'none', stroke: '#9FE0C8', 'stroke-opacity': 0.6, 'stroke-width': 6 })
  + box(-160, -36, 26, 40, 4, { fill: '#4E2A28' }) + box(142, -36, 26, 40, 4, { fill: '#4E2A28' })
  + group({ transform: 'rotate(-14 20 -230)' }, box(-40, -278, 116, 96, 22, { fill: '#F2B25C' }) + path('M-26 -262L62 -198M-26 -198L62 -262', { stroke: '#FFE0A0', 'stroke-width': 5 })));
const plant = (x, y, scale) => place(x, y, scale, '<ellipse cx="6" cy="4" rx="104" ry="26" fill="url(#shade)"/>'
  + repeat(13, i => group({ transform: `translate(0 -110) rotate(${-78 + i * 13})` }, path('M0 0C-34 -60 -34 -150 0 -236C34 -150 34 -60 0 0Z', { fill: mixed('#1F5E58', '#5FA870', any(i * 3)) }) + path('M0 0V-220', { stroke: '#B9E0A0', 'stroke-opacity': 0.4, 'stroke-width': 3 })))
  + path('M-56 -120H56L44 0H-44Z', { fill: '#E8D3C4' }) + path('M10 -120H56L44 0H10Z', { fill: '#8A5A68', 'fill-opacity': 0.35 }));

export const body = area('url(#wall)') + repeat(24, i => box(i * 60, 0, 30, FOOT, 0, { fill: '#FFD0A0', 'fill-opacity': 0.035 })) + shelf(-30, 300) + shelf(1170, 300) + window_(316, 190) + window_(934, 190)
  + box(0, FOOT - 34, WIDTH, 38, 0, { fill: '#4E2A28' }) + box(0, FOOT - 34, WIDTH, 6, 0, { fill: '#C98A60' }) + glow('fire', 720, 430, 760) + fireplace
  + box(0, FOOT, WIDTH, HEIGHT - FOOT, 0, { fill: '#5A3230' }) + boards + box(0, FOOT, WIDTH, HEIGHT - FOOT, 0, { fill: 'url(#dark)' })
  + `<ellipse cx="720" cy="${FOOT + 60}" rx="420" ry="90" fill="#FFA95C" fill-opacity=".35" filter="url(#soft20)"/>` + rug + glow('pool', 720, 1040, 980)
  + plant(240, 720, 0.8) + plant(1200, 720, 0.8) + chair(250, 1950, 1, false) + chair(1190, 1950, 1, true)
  + bulbs(-40, 30, 730, 20, 66, 15, 'lamp', { size: 7 }) + bulbs(710, 20, 1480, 30, 66, 15, 'lamp', { size: 7 });

export const look = {
  felt: ['#3FC98A', '#1C9A68', '#0D6B4B', '#064633'], rail: ['#C08055', '#7C4A38', '#3A1E22'], trim: ['#FFF0C0', '#E5A94C', '#8A5520'],
  edge: '#200F16', line: '#E0FFEF',
  mark: place(670, 1290, 1, path('M50 4L98 46H84V92H60V62H40V92H16V46H2Z', { 'stroke-linejoin': 'round', 'stroke-width': 4 })),
};
