// The set of the night sky, as seen from the roof over the city.
import { box, disc, linear, path, place, polygon, radial, suits } from '../../../../../../../Tools/svg_kit.mjs';
import { line, oval, repeat, scene, shadow, sparkle, stars, turned } from '../../../../Cards/scene.mjs';

const night = { sky: ['#070A2B', '#251C72', '#7A3FB0'], glow: '#BFC8FF', far: stars(80, 336) };
const city = path('M0 300V262H24V244H52V270H78V228H104V258H128V240H150V276H176V232H190V218H204V232H220V264H246V246H288V336H0Z', { fill: '#0B0B34' })
  + repeat(22, i => box(8 + (i * 41) % 272, 280 + (i * 17) % 46, 6, 8, 1, { fill: i % 3 ? '#FFCB72' : '#7FE0FF', 'fill-opacity': 0.8 }));

const moon = scene({ ...night, glow: '#FFF0C0', defs: radial('moon', [[0, '#FFFDF0'], [0.6, '#FFE9A8'], [1, '#F2B45C']], { cx: 0.3, cy: 0.3, r: 0.9 }) },
  path('M178 48C112 40 56 92 60 158C64 224 126 268 190 250C218 242 238 224 248 204C204 222 150 196 140 148C134 106 150 70 178 48Z', { fill: 'url(#moon)' }) + disc(92, 142, 11, { fill: '#F2C476', 'fill-opacity': 0.6 }) + disc(118, 206, 15, { fill: '#F2C476', 'fill-opacity': 0.5 }) + disc(114, 92, 7, { fill: '#F2C476', 'fill-opacity': 0.6 })
  + line('M100 164Q108 172 118 166', '#A8602C', 4.500) + line('M122 178Q132 190 144 182', '#A8602C', 4.500) + line('M196 52V108', '#E6E9FF', 2.400) + path(polygon(196, 128, [24, 11], 10), { fill: 'url(#gold)', stroke: '#FFF3C0', 'stroke-width': 3, 'stroke-linejoin': 'round' }) + line('M236 20V156', '#E6E9FF', 2.400) + path(polygon(236, 170, [16, 7], 10), { fill: 'url(#gold)' }) + city);

const planet = scene({ ...night, glow: '#FFC8E8', defs: linear('body', [[0, '#FFD0A0'], [0.45, '#F2788E'], [1, '#6A2A9C']]) + linear('ring', [[0, '#7FE8FF'], [0.5, '#fff'], [1, '#B88AFF']], { x2: 1, y2: 0 }) },
  turned(-18, 144, 160, path('M20 160C20 128 268 128 268 160', { fill: 'none', stroke: 'url(#ring)', 'stroke-width': 15 }) + disc(144, 160, 82, { fill: 'url(#body)' }) + `<clipPath id="ball">${disc(144, 160, 82)}</clipPath><g clip-path="url(#ball)">`
    + line('M50 118C110 132 170 104 240 120M50 190C120 210 180 176 240 196', '#FFF0D0', 13, { 'stroke-opacity': 0.35 }) + line('M50 216C120 234 180 208 240 222', '#3A1470', 16, { 'stroke-opacity': 0.35 }) + '</g>' + line('M84 128C92 106 112 92 132 90', '#fff', 9, { 'stroke-opacity': 0.7 }) + path('M20 160C20 200 268 200 268 160', { fill: 'none', stroke: 'url(#ring)', 'stroke-width': 15, 'stroke-linecap': 'round' }))
  + disc(52, 64, 14, { fill: '#8FA2FF' }) + disc(47, 59, 5, { fill: '#D6DDFF' }) + disc(238, 262, 20, { fill: '#4FD1C0' }) + disc(232, 255, 7, { fill: '#C0FFF0' }) + sparkle(226, 62, 12));

const comet = scene({ ...night, sky: ['#0A0E3C', '#1F4A9C', '#4FC0D0'], glow: '#D0FFFF', defs: linear('tail', [[0, '#fff', 0], [1, '#FFE08A', 0.95]], { x1: 0.9, y1: 0, x2: 0.2, y2: 0.9 }) + linear('tail2', [[0, '#fff', 0], [1, '#FF8AB4', 0.9]], { x1: 0.9, y1: 0, x2: 0.2, y2: 0.9 }) },
  path('M290 -10L60 176L142 250Z', { fill: 'url(#tail2)' }) + path('M280 20L80 172L128 226Z', { fill: 'url(#tail)' }) + line('M262 66L170 162M208 34L128 122M274 130L176 214', '#fff', 5, { 'stroke-opacity': 0.6, 'stroke-dasharray': '26 18' })
  + path(polygon(100, 206, [66, 33], 10, -70), { fill: '#B86A18', transform: 'translate(0 5)', stroke: '#B86A18', 'stroke-width': 14, 'stroke-linejoin': 'round' }) + path(polygon(100, 206, [66, 33], 10, -70), { fill: 'url(#gold)', stroke: 'url(#gold)', 'stroke-width': 14, 'stroke-linejoin': 'round' })
  + oval(84, 204, 6, 9, '#5A2A0C') + oval(116, 204, 6, 9, '#5A2A0C') + disc(86, 200, 2.500, { fill: '#fff' }) + disc(118, 200, 2.500, { fill: '#fff' }) + line('M90 222Q100 232 110 222', '#5A2A0C', 5) + oval(72, 218, 8, 5, '#FF7A6B', { 'fill-opacity': 0.6 }) + oval(128, 218, 8, 5, '#FF7A6B', { 'fill-opacity': 0.6 }));

const telescope = scene({ ...night, glow: '#FFE2B0', defs: linear('tube', [[0, '#C8D4FF'], [0.4, '#5A72E0'], [1, '#1F2A80']]) }, city + line('M144 186L88 308M144 186L200 308M144 186V312', '#3A1E14', 13) + line('M144 186L88 308M144 186L200 308M144 186V312', '#B5764E', 7)
  + turned(-32, 144, 160, box(36, 146, 46, 40, 8, { fill: '#26307A' }) + box(70, 138, 106, 56, 9, { fill: 'url(#tube)' }) + box(166, 126, 86, 80, 12, { fill: 'url(#tube)' }) + box(70, 136, 15, 60, 5, { fill: 'url(#gold)' }) + box(160, 122, 17, 88, 6, { fill: 'url(#gold)' }) + box(238, 120, 20, 92, 8, { fill: 'url(#gold)' }) + oval(258, 166, 9, 40, '#BFF0FF') + line('M92 150H150M184 142H230', '#fff', 6, { 'stroke-opacity': 0.65 }))
  + disc(144, 190, 17, { fill: '#8A4A14' }) + disc(144, 187, 16, { fill: 'url(#gold)' }) + sparkle(246, 46, 17, '#FFF3C0') + sparkle(204, 28, 8) + sparkle(60, 84, 10));

const rocket = scene({ ...night, sky: ['#10104A', '#5A2A9C', '#FF7F92'], glow: '#FFE2B0', defs: linear('hull', [[0, '#fff'], [0.55, '#E6E9FF'], [1, '#8C96D0']], { x2: 1, y2: 0 }) + linear('fire', [[0, '#FFF6B0'], [0.4, '#FFB03C'], [1, '#FF4A5E', 0]]) },
  turned(24, 144, 160, path('M112 222C108 268 130 290 144 330C158 290 180 268 176 222Z', { fill: 'url(#fire)' }) + path('M128 222C126 250 138 268 144 286C150 268 162 250 160 222Z', { fill: '#FFFBE0' }) + path('M98 150C66 172 60 206 68 240L112 214ZM190 150C222 172 228 206 220 240L176 214Z', { fill: '#E0304E' }) + path('M98 150C66 172 60 206 68 240L84 230C80 196 88 172 98 158Z', { fill: '#FF7F92' })
    + path('M144 24C104 64 88 130 106 222H182C200 130 184 64 144 24Z', { fill: 'url(#hull)' }) + path('M144 24C126 42 113 64 105 90H183C175 64 162 42 144 24Z', { fill: '#E0304E' }) + path('M144 24C126 42 113 64 105 90H126C130 64 136 42 144 24Z', { fill: '#FF7F92' }) + box(108, 212, 72, 16, 6, { fill: '#3A428C' }) + disc(144, 134, 27, { fill: 'url(#gold)' }) + disc(144, 134, 19, { fill: '#1F4A9C' }) + line('M133 130C136 122 142 120 148 120', '#BFF0FF', 5) + box(137, 184, 14, 56, 7, { fill: '#E0304E' }))
  + place(42, 268, 1, oval(0, 40, 60, 26, '#fff', { 'fill-opacity': 0.85 }) + disc(36, 26, 26, { fill: '#fff', 'fill-opacity': 0.85 }) + disc(-16, 22, 20, { fill: '#fff', 'fill-opacity': 0.85 })));

// The constellation that every player looks for.
const ace = [[50, 4], [74, 34], [93, 60], [72, 82], [53, 71], [67, 97], [33, 97], [47, 71], [28, 82], [7, 60], [26, 34]].map(([x, y]) => [x * 2 + 44, y * 2 + 30]);
const constellation = scene({ ...night, sky: ['#05061F', '#141A66', '#4A2AA0'], glow: '#9FD8FF', rays: true, far: stars(130, 336, 21) },
  place(44, 30, 2, path(suits.s, { fill: '#8FD8FF', 'fill-opacity': 0.24, stroke: '#CFF0FF', 'stroke-width': 1.6, 'stroke-dasharray': '1 3.6', 'stroke-linecap': 'round' }))
  + ace.map(([x, y], i) => disc(x, y, i % 3 ? 13 : 19, { fill: 'url(#halo)' }) + path(polygon(x, y, [i % 3 ? 11 : 17, i % 3 ? 3 : 4.500], 8), { fill: i % 3 ? '#fff' : '#FFE9A0' })).join('') + city);

export default { moon, planet, comet, telescope, rocket, constellation };
