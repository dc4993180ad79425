// The set of the harbour: an evening by the sea.
import { box, disc, linear, path, place, radial } from '../../../../../../../Tools/svg_kit.mjs';
import { line, oval, repeat, scene, shadow, sparkle, stars, turned } from '../../../../Cards/scene.mjs';

const dusk = { sky: ['#22307F', '#7C4FA0', '#F0867A'], glow: '#FFD9A0' }, night = { sky: ['#0C1648', '#25428F', '#4B86C4'], glow: '#BFE0FF' };
const sea = (y, from = '#2F6FB8', to = '#12285E') => linear('sea', [[0, from], [1, to]]) + box(0, y, 288, 340 - y, 0, { fill: 'url(#sea)' })
  + repeat(7, i => line(`M${(i * 83) % 250} ${y + 12 + i * 15}h${26 + i * 6}`, '#fff', 2.4, { 'stroke-opacity': 0.28 }));

const boat = scene(dusk, sea(232, '#E08A8E', '#2B3C86') + disc(206, 92, 30, { fill: '#FFF0C4' }) + shadow(146, 262, 94, 10)
  + path('M142 86L76 222H142Z', { fill: '#FFFFFF' }) + path('M142 86L208 222H142Z', { fill: '#C8D2F4' }) + path('M142 132L110 222H142Z', { fill: '#E9EEFF' })
  + path('M30 196L88 258H200L258 196L142 222Z', { fill: '#F6F8FF' }) + path('M30 196L142 222L88 258Z', { fill: '#D3DBF8' }) + path('M258 196L142 222L200 258Z', { fill: '#AEBBE8' })
  + line('M142 88V222M76 222L142 210L208 222', '#9AA8DC', 1.8) + place(124, 176, 0.16, path('M50 93C44 84 6 62 6 33C6 17 17 7 30 7C39 7 46 12 50 20C54 12 61 7 70 7C83 7 94 17 94 33C94 62 56 84 50 93Z', { fill: '#EF5A72' })));

const gull = scene({ sky: ['#3F8FE0', '#8CCBF5', '#FFE6C2'], glow: '#fff' }, sea(262, '#6FBDE8', '#2868B0')
  + box(122, 232, 44, 110, 8, { fill: '#6B4436' }) + box(116, 224, 56, 18, 8, { fill: '#9A6A4D' }) + line('M128 246V330M156 250V330', '#4A2C26', 3)
  + line('M130 212V226M152 212V226', '#F2953C', 7) + path('M60 200C76 148 116 118 158 122C196 126 206 168 184 196C160 222 104 222 60 200Z', { fill: '#FFFFFF' })
  + path('M60 200C84 222 150 224 180 200C146 206 100 206 60 200Z', { fill: '#C9D6EE' }) + path('M42 214C66 170 106 156 152 166C142 196 96 214 42 214Z', { fill: '#8CA0C8' }) + path('M42 214C58 204 88 206 104 202L48 220Z', { fill: '#2B3560' })
  + disc(178, 104, 42, { fill: '#fff' }) + path('M170 142C190 150 214 138 219 116C216 152 196 168 176 162Z', { fill: '#D9E3F5' })
  + path('M212 92C236 92 254 102 258 114C240 116 222 116 212 112Z', { fill: '#FFB53C' }) + line('M214 104H248', '#C9741C', 2.6) + disc(192, 94, 7.5, { fill: '#1B2140' }) + disc(194.5, 91.500, 2.600, { fill: '#fff' }) + oval(176, 112, 9, 6, '#FF9FA8', { 'fill-opacity': 0.6 }));

const anchor = scene({ ...night, defs: linear('steel', [[0, '#F4F8FF'], [0.5, '#A9BBEA'], [1, '#4C5FAE']]) + linear('rope', [[0, '#FFE2A8'], [1, '#C98A48']]) },
  repeat(9, i => disc(40 + (i * 67) % 220, 60 + (i * 89) % 240, 4 + i % 4 * 3, { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.4, 'stroke-width': 2 }))
  + turned(10, 144, 160, [['#17235C', 26, 4], ['url(#steel)', 17, 0]].map(([stroke, width, dy]) => `<g transform="translate(0 ${dy})">` + disc(144, 62, 20, { fill: 'none', stroke, 'stroke-width': width * 0.8 })
    + line('M144 84V262M98 112H190M60 190C62 240 100 264 144 266C188 264 226 240 228 190', stroke, width) + path('M60 166L36 212L86 204ZM228 166L202 204L252 212Z', { fill: stroke, stroke, 'stroke-width': width * 0.4, 'stroke-linejoin': 'round' }) + '</g>').join('')
    + line('M140 92V250', '#fff', 4, { 'stroke-opacity': 0.7 }))
  + line('M166 66C226 60 240 118 176 128C108 138 92 176 150 186C212 196 208 240 246 262', '#8F5A2A', 15) + line('M166 66C226 60 240 118 176 128C108 138 92 176 150 186C212 196 208 240 246 262', 'url(#rope)', 11) + line('M166 66C226 60 240 118 176 128C108 138 92 176 150 186C212 196 208 240 246 262', '#A8682F', 10, { 'stroke-dasharray': '1.5 9' }));

const lighthouse = scene({ sky: ['#0B1440', '#3B3F94', '#E27A86'], glow: '#FFE9A8', defs: linear('tower', [[0, '#fff'], [0.5, '#EAD8E6'], [1, '#8E79B4']], { x2: 1, y2: 0 }) + linear('red', [[0, '#FF7A70'], [0.5, '#E0405A'], [1, '#7E1F56']], { x2: 1, y2: 0 }) + linear('beam', [[0, '#FFF3BE', 0.9], [1, '#FFF3BE', 0]], { x2: 1, y2: 0 }) + linear('beamLeft', [[0, '#FFF3BE', 0], [1, '#FFF3BE', 0.9]], { x2: 1, y2: 0 }), far: stars(40, 180) },
  path('M150 84L300 30V132L150 98Z', { fill: 'url(#beam)' }) + path('M138 84L-12 44V122L138 98Z', { fill: 'url(#beamLeft)' }) + sea(258, '#7A5CA8', '#14205A')
  + path('M40 290C60 246 106 250 144 244C186 250 232 244 250 290Z', { fill: '#2A2C5E' }) + path('M56 282C80 254 112 258 144 252C120 268 90 272 56 282Z', { fill: '#5A5C9C' })
  + path('M116 114H172L186 256H102Z', { fill: 'url(#tower)' }) + path('M113 146H175L178.500 180H109.500ZM106.500 212H181.500L184.500 244H103.500Z', { fill: 'url(#red)' })
  + box(106, 102, 76, 14, 5, { fill: '#2B2C66' }) + box(120, 70, 48, 34, 6, { fill: '#FFF6CE' }) + line('M132 70V104M144 70V104M156 70V104', '#B8741C', 3) + path('M112 72L144 38L176 72Z', { fill: 'url(#red)' }) + disc(144, 36, 6, { fill: 'url(#gold)' })
  + path('M134 256V232A10 10 0 0 1 154 232V256Z', { fill: '#43306E' }) + disc(144, 162, 8, { fill: '#FFE7A0', stroke: '#7E1F56', 'stroke-width': 3 }));

const bottle = scene({ ...night, sky: ['#0E5A7A', '#1E97A8', '#FFE0A8'], glow: '#E8FFF4', defs: linear('glass', [[0, '#E8FFF6', 0.75], [0.5, '#8FE3D0', 0.5], [1, '#2C9A94', 0.7]]) + linear('paper', [[0, '#FFF6DC'], [1, '#E9C78C']]) },
  path('M0 262C70 236 190 250 288 230V336H0Z', { fill: '#F2CF92' }) + path('M0 284C90 262 190 276 288 256V336H0Z', { fill: '#DFAE6C' }) + shadow(150, 262, 104, 12)
  + turned(-24, 144, 180, path('M46 130H186C206 130 206 156 222 158H262V196H222C206 198 206 226 186 226H46C30 226 24 214 24 178C24 142 30 130 46 130Z', { fill: 'url(#glass)', stroke: '#E8FFF8', 'stroke-width': 4 })
    + box(60, 150, 112, 56, 8, { fill: 'url(#paper)' }) + oval(60, 178, 10, 28, '#C99B58') + oval(60, 178, 5, 16, '#8E6230') + line('M84 166H158M84 178H150M84 190H160', '#B88A50', 3.6) + box(110, 146, 16, 64, 3, { fill: '#E0405A' }) + disc(118, 178, 13, { fill: '#B41F44' }) + disc(118, 178, 8, { fill: '#F2687E' })
    + box(252, 160, 30, 34, 7, { fill: '#A8683A' }) + box(252, 160, 30, 10, 5, { fill: '#D89A60' }) + line('M50 142H180', '#fff', 7, { 'stroke-opacity': 0.8 }))
  + path('M222 296l7 -14l7 14l15 2l-11 10l3 15l-14 -7l-14 7l3 -15l-11 -10z', { fill: '#FF8A6B', stroke: '#D9583E', 'stroke-width': 3, 'stroke-linejoin': 'round' }));

const whale = scene({ sky: ['#0A0F3C', '#1F2C86', '#5A4FC0'], glow: '#FFF1C8', rays: true, defs: linear('back', [[0, '#8FB4FF'], [0.5, '#4569D8'], [1, '#1C2C80']]) + radial('moon', [[0, '#FFFDF0'], [1, '#FFE3A0']]), far: stars(70, 250, 4) },
  disc(196, 84, 50, { fill: 'url(#moon)' }) + disc(180, 70, 8, { fill: '#F4D08A', 'fill-opacity': 0.6 }) + disc(212, 98, 11, { fill: '#F4D08A', 'fill-opacity': 0.5 })
  + '<g transform="translate(-16 0)">' + path('M38 204C42 130 106 96 164 116C214 134 226 176 246 178C258 160 252 140 238 126C262 126 276 142 272 160C284 152 292 158 292 170C284 206 244 226 214 234C160 258 44 262 38 204Z', { fill: 'url(#back)' })
  + path('M38 204C44 262 160 258 214 234C160 236 92 236 38 204Z', { fill: '#E6EEFF' }) + repeat(6, i => line(`M${62 + i * 19} ${220 + i * 1.5}Q${82 + i * 19} ${236 + i} ${102 + i * 18} ${238 - i}`, '#9FB4EA', 2.4))
  + path('M112 206C104 244 124 270 146 268C152 246 142 220 132 208Z', { fill: '#2D46A8' }) + disc(78, 180, 7.500, { fill: '#0E1430' }) + disc(80.500, 177.500, 2.600, { fill: '#fff' }) + line('M48 206Q66 216 88 206', '#1C2C80', 3.600)
  + line('M106 112C104 84 86 78 74 88M106 112C108 82 126 74 138 86M106 112V76', '#CFE6FF', 6) + '</g>' + sparkle(62, 70, 9) + sparkle(146, 64, 7) + sparkle(250, 226, 12, '#FFF2C0')
  + path('M0 276C60 254 100 286 150 272C200 258 240 284 288 268V336H0Z', { fill: '#16226E' }) + path('M0 298C60 282 110 306 160 294C210 282 250 302 288 290V336H0Z', { fill: '#0C1450' }));

export default { paper_boat: boat, seagull: gull, anchor, lighthouse, bottle, whale };
