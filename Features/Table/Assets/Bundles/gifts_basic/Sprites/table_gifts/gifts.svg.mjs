// What players give one another at the table.
import { blur, box, disc, linear, path, point, radial, svg } from '../../../../../../../Tools/svg_kit.mjs';

const fill = (d, colour, more = {}) => path(d, { fill: colour, ...more });
const line = (d, colour, width, more = {}) => path(d, { fill: 'none', stroke: colour, 'stroke-width': width, 'stroke-linecap': 'round', 'stroke-linejoin': 'round', ...more });
const oval = (cx, cy, rx, ry, colour, opacity = 1, turn = 0) => `<ellipse cx="${cx}" cy="${cy}" rx="${rx}" ry="${ry}" fill="${colour}" fill-opacity="${opacity}" transform="rotate(${turn} ${cx} ${cy})"/>`;
const many = (count, draw) => Array.from({ length: count }, (_, i) => draw(i)).join('');
const turned = (x, y, angle, body, scale = 1) => `<g transform="translate(${x} ${y}) rotate(${angle}) scale(${scale})">${body}</g>`;
const any = i => Math.abs(Math.sin(i * 12.9898) * 43758.5453) % 1;
const across = { x2: 1, y2: 0 };
const sparkle = (x, y, r, colour = '#fff') => fill(`M${x} ${y - r}Q${x + r * 0.1} ${y - r * 0.1} ${x + r} ${y}Q${x + r * 0.1} ${y + r * 0.1} ${x} ${y + r}Q${x - r * 0.1} ${y + r * 0.1} ${x - r} ${y}Q${x - r * 0.1} ${y - r * 0.1} ${x} ${y - r}Z`, colour);

const gold = linear('gold', [[0, '#FFF6C8'], [0.35, '#FFCB4A'], [0.7, '#E8962A'], [1, '#A85A14']]) + linear('goldAcross', [[0, '#B8661A'], [0.25, '#FFE89A'], [0.5, '#F7B93A'], [0.8, '#C87A1E'], [1, '#FFD970']], across);
const gift = (defs, body, ground = [128, 236, 70]) => svg(256, 256, `<defs>${gold}${blur('soft', 5)}${blur('fine', 1.5)}${defs}</defs>
  ${ground ? oval(ground[0], ground[1], ground[2], ground[2] * 0.16, '#050818', 0.5).replace('<ellipse', '<ellipse filter="url(#soft)"') : ''}${body}`);

const cocktail = gift(linear('drink', [[0, '#FF6A9A'], [0.5, '#FF8A4A'], [1, '#FFD24A']]) + linear('glass', [[0, '#fff', 0.65], [0.4, '#fff', 0.15], [1, '#C9E4FF', 0.4]], across) + linear('straw', [[0, '#FF4F7A'], [1, '#C41F58']]),
  line('M150 96L186 14L208 20', 'url(#straw)', 10) + fill('M122 142H134V218H122Z', '#DDEBFF', { 'fill-opacity': 0.8 }) + oval(128, 226, 46, 11, '#DDEBFF', 0.9) + oval(128, 223, 42, 8, '#fff', 0.5) + line('M126 150V216', '#fff', 2.5)
  + fill('M30 62H226L134 152Q128 156 122 152Z', 'url(#glass)') + fill('M47 78H209L133 148Q128 152 123 148Z', 'url(#drink)') + oval(128, 78, 81, 10, '#FFB0C4') + oval(128, 62, 98, 13, '#fff', 0.18) + `<ellipse cx="128" cy="62" rx="97" ry="12.500" fill="none" stroke="#fff" stroke-opacity=".9" stroke-width="4"/>`
  + many(7, i => disc(92 + any(i) * 70, 88 + any(i + 9) * 26, 2 + any(i + 3) * 4, { fill: '#fff', 'fill-opacity': 0.55 })) + line('M60 78L114 130', '#fff', 6, { 'stroke-opacity': 0.55 })
  + turned(54, 54, -14, disc(0, 0, 32, { fill: '#FF9A2E' }) + disc(0, 0, 26, { fill: '#FFE0A0' }) + many(8, i => fill('M0 -3L8 -21Q0 -27 -8 -21Z', '#FFAE42', { transform: `rotate(${i * 45})` })))
  + turned(176, 60, 0, disc(0, 0, 16, { fill: '#E0244A' }) + disc(-5, -5, 4.5, { fill: '#fff', 'fill-opacity': 0.85 }) + line('M2 -14Q8 -40 26 -46', '#3F8F4A', 4)));

const coffee = gift(linear('cup', [[0, '#FFFFFF'], [0.6, '#F0F2FA'], [1, '#B8BFDC']], across) + radial('brew', [[0, '#C88450'], [0.7, '#8A4E2A'], [1, '#5A2E18']]),
  oval(122, 218, 104, 20, '#9AA4CC') + oval(122, 213, 104, 19, '#F4F6FD') + oval(122, 212, 76, 12, '#CFD5EA') + line('M190 120C244 108 240 182 178 174', '#DCE0F0', 17) + line('M190 118C240 108 236 176 180 170', '#FFFFFF', 9)
  + fill('M42 96H202C202 170 178 214 122 214C66 214 42 170 42 96Z', 'url(#cup)') + fill('M76 152C76 136 98 132 106 146C114 132 136 136 136 152C136 170 114 180 106 188C98 180 76 170 76 152Z', '#F0506E') + oval(122, 96, 80, 20, '#E4E8F5') + oval(122, 99, 71, 15.5, 'url(#brew)')
  + line('M84 99Q122 84 160 99Q122 112 84 99M100 99Q122 92 144 99', '#FFE9CC', 4) + many(3, i => line(`M${88 + i * 34} 66C${74 + i * 34} 50 ${102 + i * 34} 42 ${88 + i * 34} 18`, '#fff', 8, { 'stroke-opacity': 0.6, filter: 'url(#fine)' })) + line('M56 116Q62 164 88 190', '#fff', 7, { 'stroke-opacity': 0.9 }));

const beer = gift(linear('ale', [[0, '#FFD75A'], [0.6, '#F7A21E'], [1, '#C86A10']]) + linear('rim', [[0, '#fff', 0.75], [0.3, '#fff', 0.12], [0.8, '#fff', 0.08], [1, '#fff', 0.5]], across),
  line('M176 104H206Q226 104 226 126V164Q226 188 204 188H176', '#E8F0FF', 19, { 'stroke-opacity': 0.75 }) + line('M176 100H206Q222 102 222 124', '#fff', 5)
  + box(44, 66, 138, 166, 18, { fill: '#E8F0FF', 'fill-opacity': 0.5 }) + box(54, 72, 118, 146, 11, { fill: 'url(#ale)' }) + many(3, i => box(68 + i * 34, 100, 17, 104, 8, { fill: '#FFF0A8', 'fill-opacity': 0.35 }))
  + many(13, i => disc(64 + any(i) * 98, 110 + any(i + 20) * 96, 1.8 + any(i + 7) * 3.6, { fill: '#fff', 'fill-opacity': 0.65 })) + box(44, 66, 138, 166, 18, { fill: 'url(#rim)' })
  + [[52, 70, 22], [78, 52, 26], [112, 46, 30], [146, 54, 26], [174, 72, 21], [96, 74, 24], [132, 76, 24]].map(([x, y, r]) => disc(x, y + 4, r, { fill: '#E9D9B8' })).join('') + [[52, 70, 22], [78, 52, 26], [112, 46, 30], [146, 54, 26], [174, 72, 21], [96, 74, 24], [132, 76, 24]].map(([x, y, r]) => disc(x, y, r, { fill: '#FFFDF4' })).join('')
  + fill('M58 82V118Q58 130 67 130Q76 130 76 118V84Z', '#FFFDF4') + line('M62 58Q74 40 92 42M104 30Q118 24 130 32', '#fff', 5), [118, 236, 76]);

const champagne = gift(linear('bottle', [[0, '#0E4A38'], [0.3, '#3FA07A'], [0.5, '#17694E'], [1, '#072C24']], across) + linear('foil', [[0, '#A85A14'], [0.3, '#FFF0B0'], [0.6, '#F2B03A'], [1, '#9A5010']], across),
  turned(124, 150, 16, fill('M-19 -66C-19 -40 -44 -34 -44 -2V76Q-44 88 -32 88H32Q44 88 44 76V-2C44 -34 19 -40 19 -66Z', 'url(#bottle)') + fill('M-19 -106H19V-54Q0 -42 -19 -54Z', 'url(#foil)') + box(-22, -112, 44, 13, 5, { fill: 'url(#foil)' }) + box(-44, 8, 88, 50, 3, { fill: '#FFF6DE' }) + box(-44, 13, 88, 3, 0, { fill: '#E0A030' }) + box(-44, 50, 88, 3, 0, { fill: '#E0A030' }) + fill('M0 20l5 10l11 1l-8 8l2 11l-10 -5l-10 5l2 -11l-8 -8l11 -1z', '#E0A030') + line('M-30 0V74', '#BFFFE0', 7, { 'stroke-opacity': 0.6 }))
  + turned(176, 24, 32, box(-12, -16, 24, 27, 6, { fill: '#D8A068' }) + oval(0, -16, 14, 8, '#F0C08A')) + many(15, i => disc(134 + any(i) * 78, 10 + any(i + 5) * 58, 3 + any(i + 11) * 7, { fill: i % 3 ? '#FFF3B8' : '#fff', 'fill-opacity': 0.92 })) + sparkle(214, 74, 15) + sparkle(112, 26, 13, '#FFE48A'), [112, 238, 58]);

const cake = gift(linear('sponge', [[0, '#FFD9A0'], [1, '#E09A54']]) + linear('icing', [[0, '#FFC4DA'], [1, '#F2709E']]) + linear('plate', [[0, '#fff'], [1, '#B8BFDC']]),
  oval(128, 218, 110, 18, '#9AA4CC') + oval(128, 212, 110, 18, 'url(#plate)') + fill('M38 116H218V196Q128 230 38 196Z', 'url(#sponge)') + fill('M38 148Q128 182 218 148V164Q128 198 38 164Z', '#FFF6F0') + fill('M38 158Q128 192 218 158V165Q128 199 38 165Z', '#E0244A')
  + fill('M38 106V136Q44 156 56 142Q66 132 72 152Q80 172 92 156Q102 142 110 160Q120 176 132 160Q142 144 152 158Q164 170 172 150Q180 134 192 146Q210 156 218 132V106Z', 'url(#icing)') + oval(128, 106, 90, 25, '#FFD9E8') + oval(128, 103, 80, 20, '#FFE9F2')
  + many(9, i => { const [x, y] = point(0, 0, 1, i * 40 + 20); return disc(128 + x * 72, 101 + y * 17, 9.5, { fill: i % 2 ? '#E0244A' : '#FF4F74' }) + disc(125 + x * 72, 98 + y * 17, 3, { fill: '#fff', 'fill-opacity': 0.8 }); })
  + [[96, '#5AB8FF'], [128, '#FFD24A'], [160, '#7ADF9A']].map(([x, colour], i) => box(x - 6, 46 - (i === 1) * 8, 12, 56, 4, { fill: colour }) + many(3, k => line(`M${x - 5} ${62 + k * 14}L${x + 5} ${55 + k * 14}`, '#fff', 3.5)) + disc(x, 26 - (i === 1) * 8, 19, { fill: '#FFC24A', 'fill-opacity': 0.28 }) + fill(`M${x} ${44 - (i === 1) * 8}c-13 -9 -8 -22 0 -33c8 11 13 24 0 33z`, '#FF8A2E') + fill(`M${x} ${43 - (i === 1) * 8}c-6 -5 -4 -11 0 -17c4 6 6 12 0 17z`, '#FFF3B8')).join(''));

const donut = gift(radial('dough', [[0, '#FFD08A'], [0.8, '#E09A4A'], [1, '#A8622A']]) + linear('glaze', [[0, '#FF9AC8'], [0.5, '#F5589E'], [1, '#C42E78']]) + `<mask id="hole">${box(0, 0, 256, 256, 0, { fill: '#fff' })}${oval(128, 135, 27, 24, '#000')}</mask>`,
  '<g mask="url(#hole)">' + disc(128, 132, 102, { fill: 'url(#dough)' }) + fill(`M${many(90, i => { const a = i / 45 * Math.PI, [x, y] = point(128, 126, 87 + 5 * Math.sin(5 * a) + 3.5 * Math.sin(8 * a + 1), i * 4); return `${i ? 'L' : ''}${x} ${y}`; })}Z`, 'url(#glaze)', { stroke: '#E8458E', 'stroke-width': 9, 'stroke-linejoin': 'round' })
  + oval(128, 131, 36, 35, '#8A4A1E') + oval(128, 137, 33, 30, '#D8944E') + fill('M93 126A35 33 0 0 1 163 126Q128 108 93 126Z', '#B83A74')
  + many(34, i => { const [x, y] = point(128, 126, 52 + any(i * 3) * 34, i * 137.5); return turned(x, y, any(i) * 180, box(-8, -3, 16, 6, 3, { fill: ['#FFE45A', '#6AD8FF', '#fff', '#9AF08A', '#B48AFF'][i % 5] })); }) + line('M54 106Q66 62 112 48', '#fff', 9, { 'stroke-opacity': 0.65 }) + line('M124 46L132 45', '#fff', 9, { 'stroke-opacity': 0.65 }) + '</g>', [128, 238, 84]);

const petal = (d, tone, edge) => fill(d, tone) + line(d, edge, 2.5, { 'stroke-opacity': 0.6 });
const rose = gift(linear('r1', [[0, '#FF6A80'], [1, '#C0143C']]) + linear('r2', [[0, '#FF8A98'], [1, '#D8244C']]) + linear('r3', [[0, '#E0284E'], [1, '#7E0A2A']]) + linear('leaf', [[0, '#6AD88A'], [1, '#156A48']]),
  line('M128 132C122 170 140 200 124 240', '#2A8A54', 11) + line('M125 140C119 170 137 200 121 238', '#7ADF9A', 3, { 'stroke-opacity': 0.7 }) + fill('M126 196C150 158 196 160 216 176C196 208 158 214 126 196Z', 'url(#leaf)') + line('M130 195Q166 180 204 178', '#BFF5C8', 3) + fill('M128 216C106 180 66 182 46 196C62 226 98 234 128 216Z', 'url(#leaf)') + line('M124 214Q92 200 58 198', '#BFF5C8', 3)
  + fill('M84 128C96 152 160 152 172 128L186 150Q128 172 70 150Z', '#2A8A54') + petal('M56 62C40 106 66 150 128 150C190 150 216 106 200 62C184 42 72 42 56 62Z', 'url(#r3)', '#FF9AAA')
  + petal('M128 22C176 14 204 44 194 74C180 112 76 112 62 74C52 44 80 14 128 22Z', 'url(#r1)', '#FFB0BC') + petal('M88 40C100 20 160 18 170 42C180 72 160 88 128 88C96 88 78 70 88 40Z', 'url(#r3)', '#FF9AAA') + petal('M104 42C114 28 150 30 152 48C154 66 140 72 126 70C108 68 98 58 104 42Z', 'url(#r2)', '#FFC4CC') + line('M118 50C126 40 142 44 138 54C134 60 126 58 126 54', '#8E0E30', 4)
  + petal('M56 62C38 106 62 148 118 150C130 128 92 112 56 62Z', 'url(#r1)', '#FFB0BC') + petal('M200 62C218 106 194 148 138 150C120 128 164 112 200 62Z', 'url(#r2)', '#FFC4CC') + line('M66 86Q76 116 100 134', '#fff', 5, { 'stroke-opacity': 0.35 }), [124, 242, 40]);

const leafOf = turn => `<g transform="rotate(${turn} 128 114)">${fill('M128 110C96 92 70 62 88 34C100 16 122 22 128 40C134 22 156 16 168 34C186 62 160 92 128 110Z', 'url(#clover)')}${line('M128 106V52M128 76Q112 66 104 50M128 76Q144 66 152 50', '#B9F5A8', 3, { 'stroke-opacity': 0.7 })}${line('M90 44Q94 32 106 32', '#fff', 5, { 'stroke-opacity': 0.55 })}</g>`;
const clover = gift(radial('clover', [[0, '#2AA85E'], [0.5, '#3FCB74'], [1, '#118048']], { gradientUnits: 'userSpaceOnUse', cx: 128, cy: 114, r: 104 }),
  line('M128 118C132 170 150 206 184 232', '#1C8A50', 12) + line('M127 124C132 172 148 204 180 228', '#8AF0A8', 3) + [20, 110, 200, 290].map(leafOf).join('') + disc(128, 114, 7, { fill: '#D8FFB8' }) + sparkle(204, 44, 17, '#FFF3A8') + sparkle(46, 176, 13, '#FFF3A8') + [[76, 76], [178, 128]].map(([x, y]) => oval(x, y, 6, 8, '#E9FFF6', 0.85, 30)).join(''), [160, 238, 44]);

const teddy = gift(radial('fur', [[0, '#E8AE74'], [0.7, '#C07F46'], [1, '#7E4A24']], { cx: 0.4, cy: 0.3, r: 0.75 }) + radial('belly', [[0, '#FFEBCB'], [1, '#E8BE8A']]),
  [-1, 1].map(s => oval(128 + s * 56, 212, 33, 27, 'url(#fur)') + oval(128 + s * 60, 214, 17, 15, '#FFE3BC') + oval(128 + s * 62, 158, 21, 34, 'url(#fur)', 1, -s * 34)).join('') + oval(128, 174, 58, 54, 'url(#fur)') + oval(128, 182, 36, 36, 'url(#belly)')
  + [-1, 1].map(s => disc(128 + s * 58, 44, 27, { fill: 'url(#fur)' }) + disc(128 + s * 57, 46, 15, { fill: '#FFD0B0' })).join('') + oval(128, 88, 74, 65, 'url(#fur)') + oval(128, 108, 37, 28, 'url(#belly)') + oval(128, 96, 14, 10, '#3A1E1C') + oval(124, 93, 4, 2.5, '#fff', 0.8) + line('M128 106V114M112 114Q120 126 128 114Q136 126 144 114', '#3A1E1C', 4)
  + [-1, 1].map(s => oval(128 + s * 32, 78, 8.5, 10, '#2A1418') + disc(131 + s * 32, 74, 3.4, { fill: '#fff' }) + oval(128 + s * 50, 102, 11, 7, '#FF7A7A', 0.4)).join('') + fill('M128 150L88 134V168ZM128 150L168 134V168Z', '#E0244A') + disc(128, 150, 10, { fill: '#FF5A7A' }) + line('M94 142L112 149M162 142L144 149', '#8E0E30', 3)
  + fill('M128 208C112 196 104 186 108 176C113 168 124 170 128 178C132 170 143 168 148 176C152 186 144 196 128 208Z', '#F0405E'), [128, 240, 82]);

const balloon = gift(radial('b1', [[0, '#FF9AB0'], [0.5, '#F2325C'], [1, '#A80E38']], { cx: 0.35, cy: 0.28, r: 0.85 }) + radial('b2', [[0, '#FFE9A0'], [0.5, '#FFB52E'], [1, '#C06A10']], { cx: 0.35, cy: 0.28, r: 0.85 }) + radial('b3', [[0, '#A8DCFF'], [0.5, '#3E8CF5'], [1, '#1A44A8']], { cx: 0.35, cy: 0.28, r: 0.85 }),
  line('M62 142C74 190 124 196 128 244M196 146C186 190 134 200 128 244M128 150C120 190 134 210 128 244', '#E8ECFA', 2.6) + oval(62, 94, 42, 51, 'url(#b2)') + fill('M62 143l-8 11h16z', '#C06A10') + oval(45, 72, 8, 15, '#fff', 0.65, 22) + oval(196, 98, 42, 51, 'url(#b3)') + fill('M196 147l-8 11h16z', '#1A44A8') + oval(179, 76, 8, 15, '#fff', 0.65, 22)
  + fill('M128 152C88 122 56 92 62 52C68 18 112 12 128 46C144 12 188 18 194 52C200 92 168 122 128 152Z', 'url(#b1)') + fill('M128 150l-9 13h18z', '#A80E38') + oval(84, 50, 10, 19, '#fff', 0.7, 24) + disc(96, 78, 4, { fill: '#fff', 'fill-opacity': 0.6 }) + fill('M128 226L110 214V238ZM128 226L146 214V238Z', '#FF7A9A') + disc(128, 226, 6, { fill: '#FFC4D4' }), null);

const ring = gift(linear('ice', [[0, '#FFFFFF'], [0.5, '#A8E4FF'], [1, '#4A9AF0']]) + linear('velvet', [[0, '#E0305A'], [1, '#7A0E34']]),
  `<circle cx="128" cy="158" r="64" fill="none" stroke="#8A4A10" stroke-width="26"/><circle cx="128" cy="156" r="64" fill="none" stroke="url(#goldAcross)" stroke-width="22"/>` + line('M74 144A58 58 0 0 1 106 104', '#fff', 5, { 'stroke-opacity': 0.85 }) + line('M88 196A56 56 0 0 0 168 196', '#8A4A10', 4, { 'stroke-opacity': 0.5 })
  + fill('M92 92L104 106H152L164 92L156 84H100Z', 'url(#gold)') + fill('M74 52L96 22H160L182 52L128 104Z', 'url(#ice)') + fill('M74 52H182L128 104Z', '#3E86E8', { 'fill-opacity': 0.35 }) + fill('M102 52L128 104L154 52Z', '#fff', { 'fill-opacity': 0.5 }) + fill('M96 22L102 52L128 22L154 52L160 22Z', '#fff', { 'fill-opacity': 0.6 }) + line('M74 52H182M96 22L102 52L128 104L154 52L160 22M102 52L128 22L154 52', '#fff', 2.4)
  + line('M74 52L96 22H160L182 52L128 104Z', '#2E74D8', 2.6, { 'stroke-opacity': 0.6 }) + sparkle(186, 26, 24) + sparkle(66, 84, 14) + sparkle(196, 88, 11, '#BFEBFF'), [128, 240, 62]);

const crown = gift(linear('cap', [[0, '#F04A78'], [1, '#7E1048']]),
  fill('M56 158C56 96 100 78 128 78C156 78 200 96 200 158Z', 'url(#cap)') + fill('M40 178L20 76L78 122L128 34L178 122L236 76L216 178Q128 208 40 178Z', 'url(#gold)', { stroke: '#9A5010', 'stroke-width': 4, 'stroke-linejoin': 'round' }) + fill('M48 160L34 96L80 132L128 54L136 68L96 148Q70 156 48 160Z', '#fff', { 'fill-opacity': 0.28 })
  + fill('M36 170Q128 204 220 170L214 212Q128 242 42 212Z', 'url(#goldAcross)', { stroke: '#9A5010', 'stroke-width': 4, 'stroke-linejoin': 'round' }) + [[20, 72, 13], [128, 30, 16], [236, 72, 13]].map(([x, y, r]) => disc(x, y, r, { fill: 'url(#gold)', stroke: '#9A5010', 'stroke-width': 3 }) + disc(x - r * 0.3, y - r * 0.35, r * 0.3, { fill: '#fff' })).join('')
  + fill('M128 186L146 204L128 224L110 204Z', '#E0244A', { stroke: '#fff', 'stroke-width': 3 }) + fill('M128 186L134 204L128 224L110 204Z', '#FF8A9E', { 'fill-opacity': 0.7 }) + [[74, '#3E9CF5'], [182, '#3E9CF5']].map(([x, c]) => oval(x, 200, 12, 11, c) + oval(x - 3, 196, 4, 3, '#fff', 0.9)).join('') + fill('M128 100C142 118 150 130 150 142A22 22 0 0 1 106 142C106 130 114 118 128 100Z', '#27B47A') + oval(119, 140, 5, 10, '#C8FFE0', 0.9, 14) + sparkle(196, 108, 16));

const trophy = gift(linear('base', [[0, '#5A3A8A'], [1, '#241248']]),
  line('M62 62H34C26 110 54 130 82 134M194 62H222C230 110 202 130 174 134', '#9A5010', 17) + line('M62 62H36C30 104 56 126 82 130M194 62H220C226 104 200 126 174 130', '#FFD25E', 10)
  + fill('M112 150H144L150 196H106Z', 'url(#goldAcross)') + fill('M54 36H202C206 110 182 164 128 164C74 164 50 110 54 36Z', 'url(#goldAcross)', { stroke: '#9A5010', 'stroke-width': 3 }) + oval(128, 37, 75, 13, '#A85A14') + oval(128, 36, 66, 9, '#6E340C') + oval(128, 33, 75, 10, '#FFF0B0', 0.55) + line('M72 60Q74 116 102 144', '#fff', 8, { 'stroke-opacity': 0.8 })
  + fill('M128 64l11 23l25 3l-18 17l5 25l-23 -12l-23 12l5 -25l-18 -17l25 -3z', '#FFF8DC', { stroke: '#B8701A', 'stroke-width': 3, 'stroke-linejoin': 'round' }) + box(86, 190, 84, 16, 5, { fill: 'url(#goldAcross)' }) + box(72, 204, 112, 34, 7, { fill: 'url(#base)' }) + box(98, 212, 60, 18, 4, { fill: 'url(#gold)' }) + sparkle(204, 30, 18));

const rocket = gift(linear('hull', [[0, '#FFFFFF'], [0.45, '#F2F4FC'], [1, '#98A2CC']], across) + linear('red', [[0, '#FF6A7E'], [1, '#B0143E']], across) + linear('fire', [[0, '#FFF6B8'], [0.35, '#FFC23A'], [0.7, '#FF6A2A'], [1, '#F0305A', 0]]) + radial('pane', [[0, '#C8F4FF'], [0.7, '#3EA4F0'], [1, '#1A56B0']], { cx: 0.35, cy: 0.3, r: 0.8 }),
  many(7, i => disc([40, 66, 92, 60, 30, 108, 84][i], [206, 226, 236, 196, 232, 214, 206][i], [22, 24, 18, 17, 16, 15, 15][i], { fill: i % 2 ? '#E4E8F8' : '#fff', 'fill-opacity': 0.85 }))
  + turned(142, 112, 38, fill('M-24 70C-30 104 -10 116 0 150C10 116 30 104 24 70Z', 'url(#fire)') + fill('M-11 70C-13 92 -4 98 0 116C4 98 13 92 11 70Z', '#FFFBE0') + fill('M-36 14C-66 30 -70 62 -64 86L-28 64ZM36 14C66 30 70 62 64 86L28 64Z', 'url(#red)') + fill('M0 -112C42 -74 48 -8 28 72H-28C-48 -8 -42 -74 0 -112Z', 'url(#hull)') + fill('M0 -112C19 -95 30 -73 36 -50Q0 -34 -36 -50C-30 -73 -19 -95 0 -112Z', 'url(#red)')
    + disc(0, -14, 22, { fill: '#C43A58' }) + disc(0, -14, 16, { fill: 'url(#pane)' }) + line('M-9 -18Q-7 -25 1 -26', '#fff', 4) + disc(0, 32, 9, { fill: '#FFC23A' }) + box(-30, 62, 60, 13, 4, { fill: '#5A638F' }) + fill('M-6 26H6V90L0 98L-6 90Z', '#D8244C') + line('M-26 -36Q-33 10 -22 56', '#fff', 6, { 'stroke-opacity': 0.9 }))
  + sparkle(48, 54, 15, '#FFE48A') + sparkle(90, 26, 9) + sparkle(222, 196, 12, '#9AE4FF'), null);

export default { cocktail, coffee, beer, champagne, cake, donut, rose, clover, teddy, balloon, ring, crown, trophy, rocket };
