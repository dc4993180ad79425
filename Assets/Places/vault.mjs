// Before the open vault, where everything is at stake.
import { box, disc, linear, path, place, point } from '../../Tools/svg_kit.mjs';
import { WIDTH, HEIGHT, any, area, between, glow, glowing, ground, group, light, mixed, paving, repeat } from './scene.mjs';

export const defs = `
  ${linear('wall', [[0, '#14101E'], [0.6, '#33202E'], [1, '#5A2A30']], { gradientUnits: 'userSpaceOnUse', x2: 0, y2: 700 })}
  ${linear('steel', [[0, '#F0E6E8'], [0.3, '#A08E9C'], [0.6, '#5A4A5E'], [1, '#C0AEB8']], { x2: 0.6 })}${linear('steelDark', [[0, '#7A6878'], [1, '#2A1E30']])}
  ${linear('bar', [[0, '#FFF0B0'], [0.5, '#F0B040'], [1, '#A8651C']])}${linear('barSide', [[0, '#D08A2C'], [1, '#6E3A14']])}
  ${linear('gloom', [[0, '#1A0A14', 0], [0.4, '#1A0A14', 0.25], [1, '#0C0410', 0.75]])}
  ${light('inside', 720, 330, 700, '#FFD870', 1, '#D04A2C')}${light('pool', 720, 1040, 1000, '#FF7A4A', 0.5)}${glowing('lamp', '#FFD070')}${glowing('warm', '#FF5A4A')}`;

const bar = (x, y, s) => place(x, y, s, path('M-50 0L-40 -34H40L50 0Z', { fill: 'url(#bar)' }) + path('M-40 -34L-30 -46H50L40 -34Z', { fill: '#FFF6CC' }) + path('M50 0L40 -34L50 -46L60 -12Z', { fill: 'url(#barSide)' }) + path('M-24 -8L-20 -26H20L24 -8Z', { fill: 'none', stroke: '#A8651C', 'stroke-opacity': 0.6, 'stroke-width': 3 }));
const pile = (x, y, s, rows) => place(x, y, s, `<ellipse cx="10" cy="2" rx="${rows * 62 * 1.3}" ry="34" fill="url(#shade)"/>` + repeat(rows, row => repeat(rows - row, i => bar((i - (rows - row - 1) / 2) * 108, -row * 38, 1))) + glow('lamp', 0, -rows * 20, rows * 75, 0.35)
  + repeat(rows * 2, i => place(between(-rows * 48, rows * 48, i + x), between(-rows * 38, -8, i + 9), between(0.3, 0.8, i), path('M0 -30Q2 -2 30 0Q2 2 0 30Q-2 2 -30 0Q-2 -2 0 -30Z', { fill: '#fff' }))));

const R = 300;
const doorway = place(720, 330, 1, disc(0, 0, R + 66, { fill: '#140C18' }) + disc(0, 0, R + 58, { fill: 'url(#steel)' }) + disc(0, 0, R + 30, { fill: 'url(#steelDark)' })
  + repeat(24, i => { const [x, y] = point(0, 0, R + 44, i * 15); return disc(x, y, 7.5, { fill: '#4A3A4E' }) + disc(x - 2, y - 2, 4.5, { fill: '#F0E0E4' }); })
  + `<svg x="${-R}" y="${-R}" width="${2 * R}" height="${2 * R}" viewBox="${-R} ${-R} ${2 * R} ${2 * R}"><clipPath id="hole">${disc(0, 0, R)}</clipPath><g clip-path="url(#hole)">${disc(0, 0, R, { fill: '#8A3A20' })}${glow('lamp', 0, 0, 420, 1)}
    ${repeat(14, row => box(-300, -232 + row * 42, 600, 5, 0, { fill: '#5A2414' }) + repeat(11, i => place(-300 + i * 60, -232 + row * 42, 0.5, bar(0, 0, 1.05))))}
    ${repeat(12, i => path('M0 0L-26 -460H26Z', { fill: '#FFF3C0', 'fill-opacity': 0.13, transform: `rotate(${i * 30})` }))}${glow('lamp', 0, -20, 300, 0.55)}</g></svg>`
  + disc(0, 0, R + 2, { fill: 'none', stroke: '#FFE9A8', 'stroke-width': 5 }));

// The door stands open at the left, seen at an angle.
const door = group({ transform: 'translate(226 350) scale(.4 1)' }, disc(-40, 6, 330, { fill: '#1E1424' }) + disc(-20, 3, 326, { fill: 'url(#steelDark)' }) + disc(0, 0, 322, { fill: 'url(#steel)' }) + disc(0, 0, 270, { fill: 'url(#steelDark)' }) + disc(0, 0, 256, { fill: '#6B5868' })
  + repeat(16, i => { const [x, y] = point(0, 0, 296, i * 22.5); return disc(x, y, 14, { fill: '#3A2C40' }) + disc(x - 3, y - 3, 9, { fill: '#F0E0E4' }); })
  + repeat(5, i => path('M-13 0L-9 -190H9L13 0Z', { fill: 'url(#bar)', transform: `rotate(${i * 72 + 12})` }) + group({ transform: `rotate(${i * 72 + 12})` }, disc(0, -190, 20, { fill: 'url(#bar)' }))) + disc(0, 0, 130, { fill: 'none', stroke: '#F0B040', 'stroke-width': 15 }) + disc(0, 0, 46, { fill: 'url(#bar)' }) + disc(-10, -12, 15, { fill: '#fff', 'fill-opacity': 0.7 }));
const boxes = repeat(60, i => { const x = 1106 + (i % 4) * 90, y = 40 + Math.floor(i / 4) * 46; return y > 660 ? '' : box(x, y, 84, 40, 4, { fill: mixed('#6A5468', '#4A3850', any(i)) }) + box(x, y, 84, 3, 1, { fill: '#F0D8D8', 'fill-opacity': 0.4 }) + disc(x + 66, y + 20, 6, { fill: '#E5A440' }) + box(x + 12, y + 14, 30, 11, 2, { fill: '#C9A9A0', 'fill-opacity': 0.7 }); });

export const body = area('url(#wall)') + repeat(14, i => box(0, i * 52, WIDTH, 2, 0, { fill: '#000', 'fill-opacity': 0.3 })) + boxes + glow('inside', 720, 330, 700) + doorway + door
  + box(0, 690, WIDTH, HEIGHT - 690, 0, { fill: '#2E1622' }) + paving(['#5A2E38', '#662F3C', '#4E2834', '#733A42'], { to: 9.2, depth: 0.18, width: 330, joint: 6 }) + box(0, 690, WIDTH, HEIGHT - 690, 0, { fill: 'url(#gloom)' })
  + path('M420 690H1020L1560 2520H-120Z', { fill: '#FFB050', 'fill-opacity': 0.14, filter: 'url(#soft20)' }) + glow('pool', 720, 1040, 1000)
  + pile(470, 800, 0.8, 3) + pile(1010, 790, 0.7, 3) + pile(110, 1160, 1, 4) + pile(1360, 1160, 1, 4) + pile(240, 1880, 1, 3) + pile(1210, 1880, 1, 3);

export const look = {
  felt: ['#5A5468', '#3A3448', '#231E30', '#120E1C'], rail: ['#A82C3C', '#6A1426', '#2E0612'], trim: ['#FFF3C0', '#F0B040', '#8A4A14'],
  edge: '#14040A', line: '#FFD58A',
  mark: place(676, 1296, 0.9, path('M50 4C56 15 93 36 93 60C93 74 83 82 72 82C64 82 57 78 53 71C54 82 58 90 67 96H33C42 90 46 82 47 71C43 78 36 82 28 82C17 82 7 74 7 60C7 36 44 15 50 4Z')),
};
