// The set of the boulevard: a warm evening between the cafés.
import { box, disc, linear, path, place, polygon, radial } from '../../../../../../../Tools/svg_kit.mjs';
import { line, oval, repeat, scene, shadow, sparkle, stars, turned } from '../../../../Cards/scene.mjs';

const rose = { sky: ['#4A1F68', '#B84A80', '#FFAE86'], glow: '#FFE2B4' }, honey = { sky: ['#7A2E5E', '#E0705E', '#FFD08A'], glow: '#FFF3CF' };
const counter = (y, top = '#A8583E', front = '#6E3032') => box(0, y, 288, 340 - y, 0, { fill: front }) + box(0, y, 288, 14, 0, { fill: top });
const roofs = path('M0 250V206H30V190H52V214H92V178L112 160L132 178V220H176V196H214V176H232V210H288V336H0Z', { fill: '#33174F' })
  + repeat(12, i => box(12 + i * 23, 232 + (i % 3) * 22, 9, 13, 2, { fill: '#FFCB72', 'fill-opacity': i % 4 ? 0.9 : 0.3 }));

const coffee = scene({ ...honey, defs: linear('cup', [[0, '#fff'], [0.6, '#F0E6F4'], [1, '#B9A2CC']], { x2: 1, y2: 0 }) + radial('milk', [[0, '#FFE9C8'], [1, '#C98A54']]) }, counter(256)
  + shadow(144, 266, 116, 12) + oval(144, 254, 112, 20, '#C9B4D8') + oval(144, 248, 112, 19, '#FFFFFF') + oval(144, 246, 74, 10, '#E0D2EC')
  + disc(222, 178, 26, { fill: 'none', stroke: '#BCA6D0', 'stroke-width': 14 }) + disc(222, 175, 26, { fill: 'none', stroke: '#fff', 'stroke-width': 11 })
  + path('M62 136H226C226 206 196 246 144 246C92 246 62 206 62 136Z', { fill: 'url(#cup)' }) + oval(144, 136, 82, 22, '#fff') + oval(144, 138, 72, 17, '#7A3F2A') + oval(144, 140, 66, 14, 'url(#milk)')
  + path('M144 152C132 146 118 140 120 134C122 128 138 130 144 136C150 130 166 128 168 134C170 140 156 146 144 152Z', { fill: '#FFF8EA' }) + line('M84 160C86 190 98 214 116 226', '#fff', 7)
  + ['M112 108C98 90 126 76 112 54', 'M144 104C128 82 162 66 146 38', 'M176 108C164 90 190 76 178 56'].map(d => line(d, '#fff', 8, { 'stroke-opacity': 0.5 })).join(''));

const croissant = scene({ ...rose, defs: linear('crust', [[0, '#FFD98A'], [0.5, '#E8963C'], [1, '#9C4E1E']]) }, counter(262, '#C77A6C', '#7A3A50')
  + shadow(144, 270, 120, 12) + oval(144, 262, 122, 17, '#E4D3EA') + oval(144, 257, 122, 16, '#fff')
  + [['#8A431A', 5, 7], ['url(#crust)', 0, 0]].map(([fill, dy, width]) => `<g transform="translate(0 ${dy})" fill="${fill}" stroke="${fill}" stroke-width="${width}" stroke-linejoin="round">`
    + '<path d="M34 236C22 214 34 186 58 172L92 206C76 214 62 240 52 246C44 246 38 242 34 236Z"/><path d="M254 236C266 214 254 186 230 172L196 206C212 214 226 240 236 246C244 246 250 242 254 236Z"/>'
    + '<path d="M54 176C62 142 90 128 114 132L118 198C104 196 92 200 84 210Z"/><path d="M234 176C226 142 198 128 174 132L170 198C184 196 196 200 204 210Z"/><path d="M106 134C118 116 170 116 182 134L176 200C160 194 128 194 112 200Z"/></g>').join('')
  + line('M62 170C72 146 88 138 104 138M126 128C138 124 152 124 162 128M186 138C202 140 216 150 224 168M42 218C42 204 48 194 56 186', '#FFF3C8', 6, { 'stroke-opacity': 0.85 })
  + ['M120 100C110 86 132 76 122 58', 'M164 100C154 86 176 76 166 58'].map(d => line(d, '#fff', 7, { 'stroke-opacity': 0.45 })).join(''));

const lantern = scene({ ...rose, sky: ['#1B1250', '#6A3488', '#F08A7E'], glow: '#FFD98A', far: stars(30, 150) + roofs, defs: linear('iron', [[0, '#5A4A80'], [0.4, '#9C8AC0'], [1, '#241A44']], { x2: 1, y2: 0 }) + linear('flame', [[0, '#FFFDE8'], [1, '#FFC04A']]) },
  shadow(144, 312, 60, 8) + box(136, 180, 16, 132, 3, { fill: 'url(#iron)' }) + box(128, 236, 32, 12, 6, { fill: 'url(#iron)' }) + path('M114 312C116 296 128 292 130 280H158C160 292 172 296 174 312Z', { fill: 'url(#iron)' })
  + line('M104 192H184', '#2A1E4C', 9) + disc(100, 192, 7, { fill: 'url(#gold)' }) + disc(188, 192, 7, { fill: 'url(#gold)' })
  + path('M100 90H188L172 178H116Z', { fill: 'url(#flame)' }) + line('M100 90L116 178M188 90L172 178M144 90V178M106 120H182', '#2A1E4C', 6) + path('M90 92L114 60H174L198 92Z', { fill: 'url(#iron)' }) + path('M122 60C124 42 164 42 166 60Z', { fill: '#5A4A80' }) + disc(144, 38, 8, { fill: 'url(#gold)' }) + box(110, 174, 68, 12, 5, { fill: 'url(#iron)' })
  + line('M112 98L124 168', '#fff', 5, { 'stroke-opacity': 0.9 }) + [[62, 74], [232, 112], [54, 158], [222, 52]].map(([x, y], i) => turned(i * 40 - 50, x, y, turned(28, x, y, oval(x - 7, y - 4, 8, 5, '#FFF0CC')) + turned(-28, x, y, oval(x + 7, y - 4, 8, 5, '#FFE0A8')) + line(`M${x} ${y - 5}V${y + 7}`, '#5A2A50', 3.4))).join(''));

const gramophone = scene({ ...honey, defs: linear('wood', [[0, '#C9744A'], [1, '#6A2A2E']]) + radial('horn', [[0, '#5E2A10'], [0.35, '#D98428'], [0.8, '#FFE08A'], [1, '#F2A83C']]) }, counter(272)
  + shadow(138, 280, 104, 11) + box(54, 214, 164, 60, 10, { fill: 'url(#wood)' }) + box(44, 204, 184, 18, 8, { fill: '#E0905E' }) + box(78, 232, 116, 26, 6, { fill: '#4A1C28', 'fill-opacity': 0.6 }) + disc(136, 245, 9, { fill: 'url(#gold)' })
  + oval(122, 200, 74, 13, '#1B1230') + oval(122, 197, 74, 13, '#33244E') + oval(122, 197, 54, 9, 'none', { stroke: '#6A5690', 'stroke-width': 1.6 }) + oval(122, 197, 22, 4.500, '#EF5A72')
  + line('M206 200C232 190 226 150 196 146', '#8A4A14', 17) + line('M206 200C232 190 226 150 196 146', 'url(#gold)', 11)
  + turned(-24, 136, 100, repeat(9, i => turned(i * 40, 136, 98, oval(136, 46, 30, 36, i % 2 ? '#F2A83C' : '#FFC85A'))) + disc(136, 98, 62, { fill: 'url(#horn)' }) + disc(136, 98, 20, { fill: '#4A1E10' }))
  + [[36, 178, -12], [246, 70, 10], [252, 132, -6]].map(([x, y, turn]) => turned(turn, x, y, oval(x - 5, y + 16, 8, 6, '#fff') + line(`M${x + 2} ${y + 15}V${y - 12}C${x + 8} ${y - 8} ${x + 14} ${y - 4} ${x + 13} ${y + 4}`, '#fff', 4))).join(''));

const balloon = scene({ sky: ['#4E8FE8', '#A8C8F8', '#FFD6C0'], glow: '#fff', defs: linear('shine', [[0, '#fff', 0.5], [0.4, '#fff', 0], [1, '#3A0A3C', 0.4]], { x2: 1, y2: 0 }) + linear('basket', [[0, '#D9944E'], [1, '#8A4A24']]), far: [[40, 236, 1], [236, 206, 0.8], [26, 80, 0.6], [250, 60, 0.7]].map(([x, y, s]) => place(x, y, s, oval(0, 0, 44, 15, '#fff') + disc(-12, -10, 17, { fill: '#fff' }) + disc(12, -7, 13, { fill: '#fff' }))).join('') },
  line('M96 190L126 262M192 190L162 262M128 206L134 262M160 206L154 262', '#7A4A34', 3) + box(118, 258, 52, 42, 8, { fill: 'url(#basket)' }) + box(112, 254, 64, 12, 6, { fill: '#F2B66C' }) + line('M122 276H166M122 288H166', '#6E3618', 2.400)
  + path('M144 30C70 30 46 86 58 130C68 168 104 190 116 214H172C184 190 220 168 230 130C242 86 218 30 144 30Z', { fill: '#EF4F78' }) + path('M144 30C114 34 94 76 100 130C104 166 122 190 128 214H160C166 190 184 166 188 130C194 76 174 34 144 30Z', { fill: '#FFD766' }) + path('M144 30C130 40 124 90 126 130C128 166 136 190 138 214H150C152 190 160 166 162 130C164 90 158 40 144 30Z', { fill: '#EF4F78' })
  + path('M57 126C94 146 194 146 231 126C229 140 222 152 213 163C178 176 110 176 75 163C66 152 59 140 57 126Z', { fill: '#5A3BC0' }) + repeat(5, i => path(polygon(84 + i * 30, 152 - Math.abs(i - 2) * -0 - (2 - Math.abs(i - 2)) * -2.500, [8, 3.600], 10), { fill: '#FFE9A8' }))
  + path('M144 30C70 30 46 86 58 130C68 168 104 190 116 214H172C184 190 220 168 230 130C242 86 218 30 144 30Z', { fill: 'url(#shine)' }));

const cat = scene({ sky: ['#150B3A', '#5A2A86', '#F27AA0'], glow: '#FFE9B8', rays: true, far: stars(50, 200, 11) + disc(144, 132, 92, { fill: '#FFEFC4' }) + disc(104, 100, 13, { fill: '#F4D08A', 'fill-opacity': 0.6 }) + disc(196, 168, 17, { fill: '#F4D08A', 'fill-opacity': 0.5 }), defs: linear('fur', [[0, '#4A3A86'], [1, '#17103C']]) },
  path('M0 266L288 238V336H0Z', { fill: '#6E2A4E' }) + repeat(8, i => path(`M${i * 40 - 6} ${268 - i * 4}q20 26 40 -4v22q-20 26 -40 4z`, { fill: i % 2 ? '#8E3A5E' : '#A84A6C' }))
  + line('M196 240C252 244 256 186 228 176C214 172 210 186 220 190', '#1E1448', 17) + path('M94 252C84 196 108 156 146 154C190 156 208 204 198 244Z', { fill: 'url(#fur)' })
  + path('M92 118L90 62L124 86C136 82 152 82 164 86L198 62L196 118C202 154 176 172 144 172C112 172 86 154 92 118Z', { fill: 'url(#fur)' }) + path('M98 92L97 74L112 86ZM190 92L191 74L176 86Z', { fill: '#F08AA8' })
  + [120, 168].map(x => oval(x, 122, 14, 15, '#FFD84A') + oval(x, 122, 4.500, 12, '#1A0E30') + disc(x + 4, 116, 3, { fill: '#fff' })).join('') + path('M138 140H150L144 147Z', { fill: '#FF9FB4' }) + line('M144 147Q138 156 130 152M144 147Q150 156 158 152', '#B9A2E8', 2.600) + line('M104 144L76 138M104 151L78 154M184 144L212 138M184 151L210 154', '#CFC0F4', 2)
  + line('M120 252V218M170 250V216', '#120A30', 4) + path('M114 166Q144 186 174 166L172 178Q144 196 116 178Z', { fill: '#EF4F78' }) + disc(144, 190, 9, { fill: 'url(#gold)' }) + sparkle(54, 60, 10) + sparkle(240, 52, 13) + sparkle(250, 210, 8));

export default { coffee, croissant, lantern, gramophone, balloon, cat };
