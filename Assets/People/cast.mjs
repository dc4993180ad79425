// Who sits at the tables, with hair, clothes and the room behind.
import { disc, path } from '../../Tools/svg_kit.mjs';
import { fill, line, many, mirror, oval } from './people.mjs';

// ---- Clothes; the shoulders leave the picture

const body = 'M14 330C18 286 58 268 112 256L160 292L208 256C262 268 302 286 306 330Z';
const folds = mirror(line('M70 282Q62 300 62 330M104 274Q96 300 100 330', '#000', 5, { 'stroke-opacity': 0.13 })) + fill('M208 256C262 268 302 286 306 330H230Q236 290 208 256Z', '#000', 0.14);
const tee = (main, neck) => fill('M14 330C18 286 58 268 116 254Q160 292 204 254C262 268 302 286 306 330Z', main) + folds + line('M116 254Q160 292 204 254', neck, 8);
const dress = (main, trim) => fill('M14 330C18 286 58 268 112 256Q120 300 160 304Q200 300 208 256C262 268 302 286 306 330Z', main) + folds + line('M112 256Q120 300 160 304Q200 300 208 256', trim, 5);
const shirt = (main, collar, more = '') => fill(body, main) + folds + line('M160 292V330', '#000', 2.5, { 'stroke-opacity': 0.3 }) + mirror(fill('M126 240L106 262L136 300L160 290Z', collar)) + more;
const suit = (main, lapel, tie) => fill('M112 256L160 300L208 256L214 330H106Z', '#F7F8FF') + fill('M150 292H170L174 330H146Z', tie) + fill('M148 282L160 298L172 282L168 276H152Z', tie)
  + mirror(fill('M14 330C18 286 58 268 112 254L146 330Z', main) + fill('M112 254L92 276L112 288L104 296L148 330Z', lapel) + fill('M124 240L110 258L140 294L152 280Z', '#FFFFFF')) + fill('M208 256C262 268 302 286 306 330H240Z', '#000', 0.16);
const hoodie = (main, inside) => fill('M12 330C16 284 60 264 108 254Q160 300 212 254C260 264 304 284 308 330Z', main) + folds + fill('M96 262C98 236 124 232 130 232Q124 262 160 282Q196 262 190 232C196 232 222 236 224 262C210 292 182 304 160 306C138 304 110 292 96 262Z', inside) + mirror(line('M140 300V328', '#FFFFFF', 4.5));

// ---- Things that come more than once

const strands = (list, colour, width = 2.4, opacity = 0.7) => list.map(d => line(d, colour, width, { 'stroke-opacity': opacity })).join('');
const curls = (list, colour, shine) => list.map(([x, y, r]) => disc(x, y, r, { fill: colour })).join('') + list.map(([x, y, r], i) => i % 2 ? '' : line(`M${x - r * 0.55} ${y + r * 0.1}A${r * 0.6} ${r * 0.6} 0 0 1 ${x + r * 0.3} ${y - r * 0.5}`, shine, r * 0.13, { 'stroke-opacity': 0.6 })).join('');
const specs = (shape, frame, lens = '#BFD8FF', opacity = 0.18) => mirror(path(shape, { fill: lens, 'fill-opacity': opacity, stroke: frame, 'stroke-width': 4.5, 'stroke-linejoin': 'round' }) + line('M112 142L98 138', frame, 4.5) + (opacity < 0.5 ? line('M122 142L130 134M124 150L138 135', '#fff', 2.6, { 'stroke-opacity': 0.55 }) : '')) + line('M154 147Q160 143 166 147', frame, 4.5);
const rounded = 'M111 150A22.500 21 0 0 1 156 150A22.500 21 0 0 1 111 150Z', square = 'M110 135Q134 129 156 135Q158 169 136 170Q111 170 110 135Z';
const stubble = (colour, opacity) => fill('M94 150C104 176 118 186 136 190Q160 178 184 190C202 186 216 176 226 150V240H94Z', colour, opacity, { filter: 'url(#b3)' });
const fullBeard = (colour, shine) => fill('M94 140C102 164 114 182 134 188Q147 180 160 190Q173 180 186 188C206 182 218 164 226 140C232 200 204 246 160 246C116 246 88 200 94 140Z', colour) + strands(['M110 184Q118 214 138 230', 'M210 184Q202 214 182 230', 'M126 200Q134 222 148 236', 'M194 200Q186 222 172 236', 'M160 218V238'], shine, 2.4, 0.5);
const moustache = colour => fill('M160 191C150 184 136 187 126 200C138 205 152 203 160 196C168 203 182 205 194 200C184 187 170 184 160 191Z', colour);

const dark = ['#4A3340', '#2A1A24', '#150B12'], black = ['#3B3A52', '#1B1A2A', '#0B0A14'], chestnut = ['#9A5A38', '#663420', '#3A1A14'], blond = ['#FFE3A0', '#E8B45A', '#A8702E'],
  ginger = ['#FFA45C', '#D8662A', '#8C3616'], silver = ['#FFFFFF', '#D3D8E8', '#8F97B4'], brown = ['#7E4A34', '#4A281E', '#281210'];

const longBack = 'M86 150C74 70 118 34 162 36C206 38 246 72 234 150C230 190 258 226 250 284C214 306 106 306 70 284C62 226 90 190 86 150Z';
const shortTop = 'M93 148C82 84 112 42 164 42C214 44 240 86 227 148C221 140 219 130 217 120C196 122 166 116 146 102C132 116 108 120 104 124Q102 138 93 148Z';

// Behind them: two colours of a room out of focus, and what shines in it.
export const cast = [
  { skin: 'tan', hair: dark, iris: '#6B3E20', lash: 3, lips: true, head: 'slim', ears: false, lift: 1, thick: 5,
    room: ['#FF9A76', '#B43A6A', '#FFE0A8'], wear: dress('#F4F0FF', '#FFFFFF') + line('M132 262Q160 286 188 262', '#FFD25E', 2.5) + disc(160, 277, 5, { fill: '#FFD25E' }),
    back: fill(longBack, 'url(#hair)') + strands(['M82 170C76 210 72 246 84 286', 'M238 170C244 210 248 246 236 286', 'M98 190C90 230 92 262 104 292'], '#8A5A5C'),
    front: fill('M92 176C80 96 104 50 164 46C216 48 240 96 228 176C224 140 214 116 190 84C166 118 110 118 92 176Z', 'url(#hair)') + strands(['M188 82C164 110 120 112 100 146', 'M182 70C150 92 116 98 100 126', 'M196 84C212 106 220 128 224 150'], '#8A5A5C') + mirror(disc(98, 186, 5, { fill: '#FFD25E' })) },
  { skin: 'fair', hair: chestnut, iris: '#3E7A9A', head: 'strong', thick: 8,
    room: ['#6FD0C0', '#1C6E86', '#FFF0C0'], wear: shirt('#35589E', '#4A70BC'), beard: fullBeard('#6E3A24', '#B0744A'), moustache: moustache('#7A422A'),
    front: fill(shortTop, 'url(#hair)') + strands(['M146 100C158 84 178 70 206 70', 'M132 96C146 74 168 60 192 58', 'M112 104C118 84 136 66 156 60'], '#D08A58') },
  { skin: 'deep', hair: ['#4A2C30', '#26141A', '#12080C'], iris: '#3A1C12', lash: 3, lips: true, head: 'oval', ears: false, thick: 5,
    room: ['#FFC85A', '#D8642E', '#FFF3C8'], wear: dress('#8A3FD8', '#C08AFF'),
    back: curls([[160, 74, 62], [104, 84, 42], [216, 84, 42], [78, 122, 36], [242, 122, 36], [72, 164, 32], [248, 164, 32], [84, 202, 28], [236, 202, 28], [126, 46, 34], [194, 46, 34], [160, 36, 32]], '#26141A', '#6E4A4C'),
    front: curls([[110, 96, 20], [130, 78, 21], [154, 70, 21], [178, 72, 21], [200, 84, 20], [214, 104, 16], [101, 118, 14]], '#321C22', '#7E5654') + mirror(disc(96, 196, 15, { fill: 'none', stroke: '#FFD25E', 'stroke-width': 5 })) },
  { skin: 'olive', hair: dark, iris: '#4A2C16', head: 'strong', thick: 8, brow: '#241418',
    room: ['#8FA6FF', '#3444B4', '#FFD9A8'], wear: hoodie('#F0F2FC', '#C6CCE6'), beard: stubble('#2A1A1C', 0.38), moustache: moustache('#3A2422').replace('/>', ' fill-opacity=".55"/>'),
    back: fill('M92 100H228V160H92Z', 'url(#hair)'), shade: fill('M90 60H230V132Q160 108 90 132Z', '#5A2E20', 0.6, { filter: 'url(#b7)' }),
    front: fill('M90 118C82 58 112 32 160 32C208 32 238 58 230 118Q160 88 90 118Z', '#E23A56') + fill('M176 33C212 38 236 64 230 118Q204 100 176 98Z', '#000', 0.18) + line('M160 33V92M118 44Q108 70 110 104', '#A01C3A', 3) + fill('M88 118Q160 80 232 118Q250 126 252 138Q160 98 68 138Q70 126 88 118Z', '#B4203E') + line('M76 133Q160 94 244 133', '#FF8A98', 3, { 'stroke-opacity': 0.6 })
      + path('M160 50L165 62L178 62L168 70L172 83L160 75L148 83L152 70L142 62L155 62Z', { fill: '#fff' }) },
  { skin: 'porcelain', hair: blond, iris: '#3A8A6E', lash: 2, lips: true, head: 'oval', brow: '#B8823E', thick: 5,
    room: ['#B4E89A', '#2E8A6A', '#FFFBD0'], wear: tee('#FF7A9A', '#FFA8BC'), glasses: specs(rounded, '#3A3F8C'),
    back: disc(162, 36, 32, { fill: 'url(#hair)' }) + strands(['M140 26Q162 12 184 28', 'M136 40Q162 24 188 42'], '#FFF0C0', 3),
    front: fill('M92 156C80 84 112 44 162 44C212 44 240 84 228 156C224 124 214 104 190 86C164 106 120 104 106 122Q98 136 92 156Z', 'url(#hair)') + strands(['M188 84C164 98 128 98 108 116', 'M180 66C150 78 124 84 108 102', 'M196 88C212 102 220 120 224 138'], '#FFF3CC', 3) },
  { skin: 'fair', hair: silver, iris: '#4A6A8C', head: 'strong', brow: '#C4CADA', thick: 8, lift: 1,
    room: ['#D8B48A', '#6E3F2E', '#FFE6B0'], wear: suit('#2B3568', '#1C2450', '#D83A58'), moustache: moustache('#E8ECF6') + strands(['M134 197Q146 190 156 194', 'M186 197Q174 190 164 194'], '#A4ACC4', 2),
    marks: mirror(line('M110 166Q114 172 120 173M128 190Q122 196 122 206', '#B8785C', 2, { 'stroke-opacity': 0.55 })) + line('M136 104Q160 99 184 104', '#B8785C', 2, { 'stroke-opacity': 0.4 }),
    front: fill(shortTop, 'url(#hair)') + strands(['M146 100C158 84 178 70 206 70', 'M132 96C146 74 168 60 192 58', 'M112 104C118 84 136 66 156 60'], '#A4ACC4') },
  { skin: 'brown', hair: black, iris: '#2E180E', head: 'strong', thick: 7, brow: '#1C1014',
    room: ['#7FD8FF', '#1F5EB8', '#FFF3D0'], wear: suit('#F2B03A', '#D08A22', '#2A3266'), beard: fullBeard('#22141A', '#5E4248'), moustache: moustache('#22141A'), glasses: specs(square, '#161422', '#161422', 0.1),
    shade: '', marks: oval(136, 88, 22, 9, '#fff', 0.3, -22) },
  { skin: 'tan', hair: dark, iris: '#5A3418', lash: 3, lips: true, head: 'slim', ears: false, thick: 5,
    room: ['#FFC4D6', '#A8508C', '#FFF0E0'], back: fill('M80 160C66 70 112 26 160 26C208 26 254 70 240 160C238 214 262 250 270 330H50C58 250 82 214 80 160Z', '#157E86'),
    wear: fill('M30 330C36 280 76 256 112 240Q160 276 208 240C244 256 284 280 290 330Z', '#1E9AA0') + line('M92 262Q160 306 232 256M76 290Q160 336 246 286', '#0E6670', 5, { 'stroke-opacity': 0.7 }) + line('M96 256Q160 298 226 250', '#7FE6E0', 2.5, { 'stroke-opacity': 0.6 }),
    front: path('M160 28C104 28 80 74 86 142C92 198 122 244 160 246C198 244 228 198 234 142C240 74 216 28 160 28ZM160 76C196 76 212 100 211 140C210 188 186 226 160 228C134 226 110 188 109 140C108 100 124 76 160 76Z', { fill: '#2BB4B2', 'fill-rule': 'evenodd' })
      + line('M104 92Q122 52 168 48M96 122Q110 78 146 64M100 178Q116 220 150 238', '#8FF0E6', 3.4, { 'stroke-opacity': 0.7 }) + line('M218 92Q226 130 214 180', '#0E6670', 5, { 'stroke-opacity': 0.4 }) },
  { skin: 'porcelain', hair: black, iris: '#2E1C16', narrow: 3, head: 'oval', thick: 7, lift: 1,
    room: ['#C8A0FF', '#5A30B8', '#A8F0FF'], wear: hoodie('#2FC89A', '#1A8E70'),
    front: fill('M93 146C80 96 88 66 104 56L98 42L122 46L130 26L150 40L168 20L180 38L206 28L204 48L228 56L220 72C236 96 234 126 227 146C222 134 219 124 217 114L196 122L188 104L168 120L156 102L136 118L124 106Q106 122 93 146Z', 'url(#hair)') + strands(['M122 62L140 80', 'M166 44L174 66', 'M202 58L194 80', 'M108 86L122 98'], '#7A7AA8', 4)
      + line('M90 148C74 34 246 34 230 148', '#F4F6FF', 11) + line('M92 130C84 44 236 44 228 130', '#B0B8DC', 3) + mirror(`<rect x="72" y="130" width="28" height="52" rx="14" fill="#FF4F7A"/><rect x="77" y="137" width="7" height="26" rx="3.500" fill="#fff" fill-opacity=".55"/>`) },
  { skin: 'brown', hair: dark, iris: '#2E180E', lash: 3, lips: true, head: 'oval', ears: false, thick: 5,
    room: ['#FF9AA8', '#A42E62', '#FFE0B0'], wear: dress('#FFC43E', '#FFE89A') + [[126, 258], [137, 267], [148, 273], [160, 275], [172, 273], [183, 267], [194, 258]].map(([x, y]) => disc(x, y, 6, { fill: '#FFFDF8' }) + disc(x - 2, y - 2, 2, { fill: '#fff' })).join(''),
    back: fill('M82 150C70 70 112 34 160 34C208 34 250 70 238 150C240 184 246 206 236 222C214 240 106 240 84 222C74 206 80 184 82 150Z', 'url(#hair)'),
    front: fill('M92 178C78 92 106 44 160 44C214 44 242 92 228 178Q216 160 214 118Q160 98 106 118Q104 160 92 178Z', 'url(#hair)') + strands(['M108 112Q112 76 150 62', 'M124 108Q132 78 170 66', 'M214 114Q210 82 184 66', 'M96 150Q94 120 104 98'], '#94606A', 3) },
  { skin: 'fair', hair: silver, iris: '#4A7A9A', lash: 1, lips: true, head: 'round', brow: '#B8BED0', thick: 5, lift: 1,
    room: ['#A8C8FF', '#4A5AA8', '#FFE9C0'], wear: shirt('#7A5AC0', '#9A7ADC', [[132, 264], [146, 274], [160, 278], [174, 274], [188, 264]].map(([x, y]) => disc(x, y, 5.5, { fill: '#FFFDF8' })).join('')), glasses: specs(rounded, '#C23A5E'),
    marks: mirror(line('M110 168Q114 173 120 174M126 190Q120 197 121 206', '#B8785C', 2, { 'stroke-opacity': 0.5 })),
    back: curls([[160, 66, 50], [112, 82, 34], [208, 82, 34], [92, 118, 25], [228, 118, 25], [92, 150, 18], [228, 150, 18]], '#C6CCDE', '#FFFFFF'),
    front: curls([[110, 98, 20], [130, 80, 22], [156, 72, 22], [182, 76, 22], [204, 92, 20], [98, 120, 14], [220, 116, 15]], '#E4E8F2', '#FFFFFF') + mirror(disc(98, 178, 5.5, { fill: '#FFFDF8' })) },
  { skin: 'olive', hair: black, iris: '#3A2010', head: 'strong', ears: false, thick: 8, brow: '#1C1014',
    room: ['#FFD08A', '#9A4A2A', '#FFF3C8'], wear: shirt('#F4F2EA', '#FFFFFF'), beard: fullBeard('#1E1418', '#54424A'), moustache: moustache('#1E1418'),
    front: fill('M84 128C62 62 108 12 164 14C220 14 258 62 236 128C222 100 200 84 168 62C136 88 102 98 84 128Z', '#E8501E') + fill('M168 62C200 84 222 100 236 128C252 82 238 40 206 22C214 44 198 58 168 62Z', '#A82E0C', 0.55)
      + strands(['M166 60C130 74 98 88 84 118', 'M170 48C130 56 92 74 80 102', 'M178 34C134 38 96 54 82 82', 'M174 22C142 22 112 34 98 54'], '#FFA87A', 3.4) + strands(['M172 62C202 80 224 96 234 118', 'M186 56C212 70 232 88 238 102'], '#7A1E06', 3) },
  { skin: 'porcelain', hair: ginger, iris: '#3A9A62', lash: 2, lips: true, head: 'oval', ears: false, brow: '#B8562A', thick: 5,
    room: ['#9AE0E8', '#22707E', '#FFE0C0'], wear: tee('#2E7A5E', '#5AB08A'),
    marks: mirror([[116, 172], [124, 178], [132, 172], [120, 184], [130, 184], [140, 178], [112, 180]].map(([x, y]) => disc(x, y, 1.9, { fill: '#C8643C', 'fill-opacity': 0.65 })).join('')) + disc(160, 168, 1.7, { fill: '#C8643C', 'fill-opacity': 0.6 }),
    back: fill('M84 150C72 70 114 34 160 34C206 34 248 70 236 150C248 180 236 200 252 226C240 250 256 270 244 300C200 312 120 312 76 300C64 270 80 250 68 226C84 200 72 180 84 150Z', 'url(#hair)') + strands(['M84 170C94 200 74 226 88 262C92 276 84 288 86 298', 'M236 170C226 200 246 226 232 262', 'M100 200C108 226 94 250 104 290', 'M220 200C212 226 226 250 216 290'], '#FFC88A', 3),
    front: fill('M92 180C78 96 104 46 160 46C216 46 242 96 228 180C222 140 204 108 160 82C116 108 98 140 92 180Z', 'url(#hair)') + strands(['M158 80C126 98 106 124 98 152', 'M152 64C122 78 104 100 96 128', 'M162 80C194 98 214 124 222 152', 'M168 64C198 78 216 100 224 128'], '#FFCF98', 3) },
  { skin: 'porcelain', hair: black, iris: '#2A1814', lash: 3, lips: true, narrow: 2.5, head: 'round', ears: false, thick: 5,
    room: ['#FFB4C0', '#C04A7A', '#FFFBE0'], wear: shirt('#FFFFFF', '#F0F2FC', fill('M150 286L160 296L170 286L180 300L160 304L140 300Z', '#E23A56')),
    back: fill('M82 150C70 70 112 34 160 34C208 34 250 70 238 150C240 210 250 250 246 300H74C70 250 80 210 82 150Z', 'url(#hair)') + strands(['M84 180V290', 'M236 180V290', 'M98 210V290', 'M222 210V290'], '#5C5C86', 3),
    front: fill('M90 190C76 92 106 44 160 44C214 44 244 92 230 190Q218 160 216 124Q200 128 190 122Q176 128 160 123Q144 128 130 122Q120 128 104 124Q102 160 90 190Z', 'url(#hair)') + strands(['M130 118Q130 84 150 62', 'M160 119Q160 84 166 62', 'M190 118Q190 84 180 62', 'M110 118Q108 92 124 70'], '#6A6A98', 3) + line('M104 84Q160 42 216 84', '#F0506E', 8) },
  { skin: 'deep', hair: black, iris: '#2A140C', head: 'oval', thick: 7, brow: '#160C10',
    room: ['#8AF0B4', '#1A7A74', '#FFF0A8'], wear: tee('#FF8A3A', '#FFB478') + line('M122 262Q160 306 198 262', '#FFD25E', 4), beard: stubble('#120A0E', 0.35),
    back: fill('M96 92H224V140H96Z', '#1B1A2A', 0.85),
    front: many(13, i => { const x = 98 + i * 10.3, lift = Math.sin(i / 12 * Math.PI); return line(`M${x + (160 - x) * 0.2} ${112 - lift * 22}C${x - 6} ${84 - lift * 20} ${x + 10} ${64 - lift * 14} ${x + (x - 160) * 0.24} ${46 - lift * 18 + (i % 3) * 7}`, i % 2 ? '#2A2230' : '#1A141E', 14) + line(`M${x + (160 - x) * 0.2 - 3} ${104 - lift * 22}C${x - 8} ${84 - lift * 20} ${x + 7} ${66 - lift * 14} ${x + (x - 160) * 0.24 - 2} ${50 - lift * 18 + (i % 3) * 7}`, '#7A6678', 2.4, { 'stroke-dasharray': '3 5', 'stroke-opacity': 0.8 }); }) + disc(99, 168, 4, { fill: '#FFD25E' }) },
  { skin: 'tan', hair: blond, iris: '#4A8AB0', head: 'strong', brow: '#A8763A', thick: 8,
    room: ['#FFCF8A', '#B0603A', '#FFF0D0'], wear: shirt('#C23A3A', '#D85A50', fill('M112 258Q160 306 208 258L200 282Q160 318 120 282Z', '#2E5AA8') + [[136, 282], [160, 292], [184, 282]].map(([x, y]) => disc(x, y, 3, { fill: '#fff' })).join('')), beard: stubble('#A8702E', 0.4), moustache: moustache('#C08A44'),
    back: fill('M90 104H230V178Q222 190 216 176H104Q98 190 90 178Z', 'url(#hair)'), shade: fill('M90 60H230V138Q160 112 90 138Z', '#7A3E20', 0.6, { filter: 'url(#b7)' }),
    front: fill('M100 108C94 60 104 26 128 24C146 24 148 36 160 36C172 36 174 24 192 24C216 26 226 60 220 108Q160 88 100 108Z', '#B0713E') + fill('M186 24C216 26 226 60 220 108Q200 98 184 97Z', '#5A2E18', 0.4) + fill('M101 92Q160 70 219 92L220 110Q160 88 100 110Z', '#4A2416')
      + fill('M20 92C50 118 100 104 160 102C220 104 270 118 300 92C292 132 232 134 160 124C88 134 28 132 20 92Z', '#C4834A') + line('M28 100C56 122 104 110 160 108C216 110 264 122 292 100', '#F0B878', 3, { 'stroke-opacity': 0.7 }) },
];
