// The cards' frames, which take the colour of their set, and what else the album is made of.
import { blur, box, disc, linear, path, place, polygon, radial, suits, svg } from '../../../../../../../Tools/svg_kit.mjs';
import { gold, line, repeat, sparkle } from '../../../../Cards/scene.mjs';

const WIDTH = 320, HEIGHT = 448;
const rounded = (x, y, width, height, r) => `M${x + r} ${y}H${x + width - r}A${r} ${r} 0 0 1 ${x + width} ${y + r}V${y + height - r}A${r} ${r} 0 0 1 ${x + width - r} ${y + height}H${x + r}A${r} ${r} 0 0 1 ${x} ${y + height - r}V${y + r}A${r} ${r} 0 0 1 ${x + r} ${y}Z`;
const card = (defs, body) => svg(WIDTH, HEIGHT, `<defs>${gold}${defs}</defs>${body}`);

// Light greys, to be tinted.
const frame = card(linear('rim', [[0, '#FFFFFF'], [0.5, '#D6D6D6'], [1, '#8C8C8C']]) + linear('plate', [[0, '#7A7A7A'], [1, '#B8B8B8']]),
  path(`${rounded(6, 4, 308, 434, 30)}${rounded(20, 18, 280, 334, 17)}`, { fill: 'url(#rim)', 'fill-rule': 'evenodd' }) + path('M20 352H300V408A17 17 0 0 1 283 425H37A17 17 0 0 1 20 408Z', { fill: 'url(#plate)' })
  + path(rounded(20, 18, 280, 334, 17), { fill: 'none', stroke: '#555', 'stroke-opacity': 0.55, 'stroke-width': 3 }) + path(rounded(8, 6, 304, 430, 28), { fill: 'none', stroke: '#fff', 'stroke-width': 2.5 }) + line('M40 425H280', '#fff', 2, { 'stroke-opacity': 0.3 }));
const rareFrame = card(linear('rich', [[0, '#FFFBE0'], [0.22, '#FFD45E'], [0.45, '#F09A2A'], [0.62, '#FFE69A'], [0.8, '#E8902A'], [1, '#9C5212']], { x2: 0.45 }),
  path(`${rounded(6, 4, 308, 434, 30)}${rounded(20, 18, 280, 334, 17)}M20 352H300V408A17 17 0 0 1 283 425H37A17 17 0 0 1 20 408Z`, { fill: 'url(#rich)', 'fill-rule': 'evenodd' })
  + path(rounded(20, 18, 280, 334, 17), { fill: 'none', stroke: '#7A3A08', 'stroke-opacity': 0.7, 'stroke-width': 3 }) + path('M20 354H300V408A17 17 0 0 1 283 425H37A17 17 0 0 1 20 408Z', { fill: 'none', stroke: '#7A3A08', 'stroke-opacity': 0.5, 'stroke-width': 2.5 })
  + path(rounded(8, 6, 304, 430, 28), { fill: 'none', stroke: '#FFFBE6', 'stroke-width': 2.5 }) + [[20, 18], [300, 18], [20, 425], [300, 425]].map(([x, y]) => path(polygon(x, y, [13, 5], 8), { fill: '#FFFDF0', stroke: '#B86A18', 'stroke-width': 1.5 })).join(''));
// Crosses a card's picture from left to right.
const glint = svg(150, 260, `<defs>${linear('beam', [[0, '#FFF9DC', 0], [0.35, '#FFF9DC', 0.5], [0.5, '#fff', 0.75], [0.62, '#FFF9DC', 0.4], [1, '#FFF9DC', 0]], { x2: 1, y2: 0 })}</defs><g transform="translate(150 0) skewX(-24) translate(-60 0)">${box(0, 0, 66, 260, 0, { fill: 'url(#beam)' })}</g>`);
const shade = card(blur('soft', 5), path(rounded(9, 10, 302, 430, 30), { fill: '#04061C', 'fill-opacity': 0.55, filter: 'url(#soft)' }) + path(rounded(6, 4, 308, 434, 30), { fill: '#0C1038' }));

const missing = card(linear('slot', [[0, '#1C2658'], [1, '#111740']]),
  path(rounded(6, 4, 308, 434, 30), { fill: 'url(#slot)' }) + path(rounded(14, 12, 292, 418, 23), { fill: 'none', stroke: '#6F80D8', 'stroke-opacity': 0.6, 'stroke-width': 4, 'stroke-dasharray': '15 12', 'stroke-linecap': 'round' })
  + place(96, 92, 1.280, path(suits.s, { fill: '#33418A' })) + `<text x="160" y="196" font-family="Quicksand" font-weight="700" font-size="78" text-anchor="middle" fill="#8FA0EE">?</text>`);

const back = card(linear('field', [[0, '#5A3AD8'], [0.5, '#3422A0'], [1, '#1A1262']]) + radial('light', [[0, '#B9A2FF', 0.9], [1, '#B9A2FF', 0]]),
  path(rounded(6, 4, 308, 434, 30), { fill: 'url(#gold)' }) + path(rounded(17, 15, 286, 412, 21), { fill: 'url(#field)' }) + disc(160, 221, 190, { fill: 'url(#light)', 'fill-opacity': 0.6 })
  + `<clipPath id="cut">${path(rounded(17, 15, 286, 412, 21))}</clipPath><g clip-path="url(#cut)">${repeat(24, i => path(`M160 221L${(160 + 300 * Math.cos(i * Math.PI / 12)).toFixed(1)} ${(221 + 300 * Math.sin(i * Math.PI / 12)).toFixed(1)}L${(160 + 300 * Math.cos(i * Math.PI / 12 + 0.12)).toFixed(1)} ${(221 + 300 * Math.sin(i * Math.PI / 12 + 0.12)).toFixed(1)}Z`, { fill: '#fff', 'fill-opacity': 0.1 }))}</g>`
  + path(rounded(28, 26, 264, 390, 14), { fill: 'none', stroke: '#FFDF90', 'stroke-opacity': 0.6, 'stroke-width': 2 }) + disc(160, 221, 78, { fill: 'url(#gold)' }) + disc(160, 221, 69, { fill: '#2A1A80' }) + place(110, 168, 1, path(suits.s, { fill: 'url(#gold)' }))
  + [[52, 50], [268, 50], [52, 392], [268, 392]].map(([x, y]) => path(polygon(x, y, [15, 5], 8), { fill: 'url(#gold)' })).join(''));

const star = svg(64, 64, `<defs>${gold}</defs>${path(polygon(32, 34, [27, 13], 10), { fill: '#5A2A0C', stroke: '#5A2A0C', 'stroke-width': 7, 'stroke-linejoin': 'round' })}${path(polygon(32, 32, [25, 12.500], 10), { fill: 'url(#gold)', stroke: 'url(#gold)', 'stroke-width': 4, 'stroke-linejoin': 'round' })}${path('M32 9L37 25L32 32Z', { fill: '#fff', 'fill-opacity': 0.6 })}`);

const ribbon = svg(150, 64, `<defs>${linear('red', [[0, '#FF7F8C'], [0.5, '#F0405A'], [1, '#B4163E']])}</defs>${path('M6 12H144L130 32L144 54H6L18 32Z', { fill: '#7A0E2E' })}${path('M4 8H142L129 29L142 50H4L16 29Z', { fill: 'url(#red)', stroke: '#fff', 'stroke-width': 2.5, 'stroke-linejoin': 'round' })}`);

// The points that come for duplicates.
const points = svg(128, 128, `<defs>${gold}${linear('violet', [[0, '#E0A8FF'], [0.5, '#9C4FE8'], [1, '#4A1C9C']])}</defs>${disc(64, 68, 56, { fill: '#2A0E5E' })}${disc(64, 62, 56, { fill: 'url(#gold)' })}${disc(64, 62, 45, { fill: 'url(#violet)' })}
  <g transform="rotate(-12 56 62)">${box(34, 36, 34, 48, 7, { fill: '#FFF0C8', 'fill-opacity': 0.6 })}</g><g transform="rotate(10 72 62)">${box(54, 34, 36, 52, 7, { fill: '#FFFDF4' })}${place(59, 47, 0.26, path(suits.s, { fill: '#9C4FE8' }))}</g>${line('M24 48C30 34 40 26 54 22', '#fff', 6, { 'stroke-opacity': 0.7 })}`);

const book = svg(256, 256, `<defs>${gold}${linear('leather', [[0, '#7A5AF0'], [0.5, '#4A32C0'], [1, '#241470']])}${linear('pages', [[0, '#FFFDF2'], [1, '#D8C8A8']])}</defs>
  <ellipse cx="128" cy="232" rx="100" ry="12" fill="#02041A" fill-opacity=".4"/><g transform="rotate(-6 128 128)">${box(46, 24, 176, 206, 18, { fill: '#180C50' })}${box(58, 32, 160, 190, 8, { fill: 'url(#pages)' })}${line('M212 44V212M206 44V212', '#B8A688', 2)}
  ${box(38, 18, 166, 204, 18, { fill: 'url(#leather)' })}${box(38, 18, 30, 204, 14, { fill: '#1E1060', 'fill-opacity': 0.6 })}${box(80, 34, 110, 172, 10, { fill: 'none', stroke: 'url(#gold)', 'stroke-width': 5 })}
  ${disc(135, 118, 42, { fill: 'url(#gold)' })}${disc(135, 118, 35, { fill: '#2A1A80' })}${place(110, 91, 0.5, path(suits.s, { fill: 'url(#gold)' }))}${[[94, 48], [176, 48], [94, 192], [176, 192]].map(([x, y]) => sparkle(x, y, 10, '#FFE9A0')).join('')}</g>`);

export default { frame, rare_frame: rareFrame, glint, shade, missing, back, star, ribbon, points, book };
