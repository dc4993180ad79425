// A medal for each kind of mission, and what the screen around them needs.
import { blur, box, disc, fading, linear, nest, path, polygon, radial, suits, svg } from '../../../../../../../Tools/svg_kit.mjs';
import cards from '../../../../../../../Assets/Resources/Sprites/cards/cards.svg.mjs';
import counters from '../../../../../../../Assets/Resources/Sprites/currency/currency.svg.mjs';

const gold = linear('gold', [[0, '#FFF3C0'], [0.45, '#FBCB57'], [1, '#D98424']]);
const sparkle = (x, y, size) => path(polygon(x, y, [size, size * 0.2], 8), { fill: '#fff' });

// Motifs stand out of the medal at its upper edge.
const medal = ([light, dark], body) => svg(200, 200, `<defs>${gold}${linear('rim', [[0, '#FFEFB0'], [1, '#B96F1C']])}
  ${radial('face', [[0, light], [1, dark]], { cy: 0.3, r: 0.75 })}${blur('soft', 4)}</defs>
  <ellipse cx="100" cy="188" rx="62" ry="8" fill="#02041A" fill-opacity=".5" filter="url(#soft)"/>
  ${disc(100, 108, 82, { fill: '#7A430E' })}${disc(100, 103, 82, { fill: 'url(#rim)' })}${disc(100, 103, 71, { fill: dark })}${disc(100, 105, 70, { fill: 'url(#face)' })}
  ${body}`);
const card = (code, id, x, y, width, turn) => `<g transform="rotate(${turn} ${x} ${y + width * 1.1})">
  <rect x="${x - width / 2 - 1}" y="${y + 3}" width="${width + 2}" height="${width * 1.4}" rx="7" fill="#02041A" fill-opacity=".45" filter="url(#soft)"/>
  ${nest(cards[code], id, x - width / 2, y, width)}</g>`;
const star = (x, y, size) => path(polygon(x, y, [size, size * 0.48], 10), { fill: 'url(#gold)', stroke: '#9A5A14', 'stroke-width': 3, 'stroke-linejoin': 'round' });

const cup = `<g stroke="#9A5A14" stroke-width="3" stroke-linejoin="round">
  ${path('M62 48H38C38 82 50 96 74 98M138 48H162C162 82 150 96 126 98', { fill: 'none', stroke: '#9A5A14', 'stroke-width': 16 })}
  ${path('M62 48H38C38 82 50 96 74 98M138 48H162C162 82 150 96 126 98', { fill: 'none', stroke: '#FBCB57', 'stroke-width': 9 })}
  ${path('M58 32H142V74C142 104 124 122 100 122C76 122 58 104 58 74Z', { fill: 'url(#gold)' })}
  ${path('M90 120H110V142H90Z', { fill: 'url(#gold)' })}${box(68, 140, 64, 18, 6, { fill: 'url(#gold)' })}</g>
  ${path('M70 40H82V78C82 94 88 104 94 110C78 106 70 94 70 76Z', { fill: '#fff', 'fill-opacity': 0.45 })}${star(102, 74, 22)}`;

export default {
  hands: medal(['#5E8BFF', '#1F2F9C'], card('kh', 'a', 76, 44, 74, -14) + card('as', 'b', 124, 44, 74, 14)),
  wins: medal(['#B177FF', '#4A1C97'], cup + sparkle(146, 34, 14)),
  chips_won: medal(['#3FD39A', '#0D5B45'], nest(counters.chips, 'c', 34, 22, 132) + sparkle(150, 50, 14)),
  flops: medal(['#FF9C5C', '#A53A1C'], card('9d', 'a', 60, 56, 62, -20) + card('jc', 'b', 140, 56, 62, 20) + card('qh', 'c', 100, 40, 66, 0)),
  pairs: medal(['#FF7FA6', '#97204F'], card('8s', 'a', 58, 60, 54, -22) + card('8d', 'b', 86, 46, 56, -8) + card('jh', 'c', 114, 46, 56, 8) + card('jc', 'd', 142, 60, 54, 22)),
  aces: medal(['#FFD166', '#B06A12'], card('ad', 'a', 68, 50, 68, -18) + card('ah', 'b', 132, 50, 68, 18) + card('as', 'c', 100, 36, 72, 0)),
  table: medal(['#57C7F2', '#155A96'], `<ellipse cx="100" cy="122" rx="76" ry="40" fill="#5B2A14"/><ellipse cx="100" cy="114" rx="76" ry="40" fill="url(#gold)"/>
    <ellipse cx="100" cy="113" rx="66" ry="32" fill="#17875C"/><ellipse cx="100" cy="110" rx="56" ry="25" fill="#2BB07C"/>${nest(counters.coin_stack, 'c', 58, 34, 84)}`),
  other: medal(['#8FB4FF', '#2A3FA8'], `${disc(100, 100, 52, { fill: '#fff' })}${disc(100, 100, 41, { fill: '#F0475B' })}${disc(100, 100, 28, { fill: '#fff' })}${disc(100, 100, 15, { fill: '#F0475B' })}
    ${path('M100 100L158 38', { stroke: '#7A430E', 'stroke-width': 13, 'stroke-linecap': 'round' })}${path('M100 100L158 38', { stroke: '#FBCB57', 'stroke-width': 8, 'stroke-linecap': 'round' })}
    ${path('M146 50L150 26L170 14L172 32L188 36L174 54L152 56Z', { fill: 'url(#gold)', stroke: '#9A5A14', 'stroke-width': 3, 'stroke-linejoin': 'round' })}`),
  lock: svg(120, 130, `<defs>${gold}${linear('steel', [[0, '#F4F7FF'], [1, '#8C99CE']])}${blur('soft', 4)}</defs>
    <ellipse cx="60" cy="120" rx="44" ry="7" fill="#02041A" fill-opacity=".55" filter="url(#soft)"/>
    ${path('M34 62V42A26 26 0 0 1 86 42V62', { fill: 'none', stroke: '#4C588F', 'stroke-width': 19 })}${path('M34 62V42A26 26 0 0 1 86 42V62', { fill: 'none', stroke: 'url(#steel)', 'stroke-width': 13 })}
    ${box(16, 54, 88, 62, 16, { fill: 'url(#gold)', stroke: '#A9631A', 'stroke-width': 3 })}${box(23, 60, 74, 5, 2.5, { fill: '#fff', 'fill-opacity': 0.7 })}
    ${path('M60 72L66 82L76 76L72 98H48L44 76L54 82Z', { fill: '#6B3410' })}`),
  // A card that waits for a press, lit from behind.
  light: svg(220, 220, `<defs>${blur('soft', 13)}</defs>${box(36, 34, 148, 144, 40, { fill: '#FFD45E', filter: 'url(#soft)' })}`, { border: [84, 84, 84, 88] }),
  // Its frame, on any panel.
  frame: svg(128, 128, `<defs>${linear('edge', [[0, '#FFE9A6'], [1, '#F2B544']])}</defs>${box(10.5, 8.5, 107, 103, 25.5, { fill: 'none', stroke: 'url(#edge)', 'stroke-width': 5 })}`,
    { border: [48, 48, 48, 50] }),
  // The panel of missions that come with the pass; it keeps the same distance for its shadow as others do.
  premium: svg(128, 128, `<defs>${linear('fill', [[0.4, '#6A3FC4'], [0.6, '#40248A']])}${linear('edge', [[0, '#FFE9A6', 0.95], [1, '#E0A04A', 0.6]])}${blur('soft', 4)}</defs>
    ${box(9, 11, 110, 107, 28, { fill: '#040720', 'fill-opacity': 0.42, filter: 'url(#soft)' })}${box(8, 6, 112, 108, 28, { fill: 'url(#fill)' })}
    ${box(9.5, 7.5, 109, 105, 26.5, { fill: 'none', stroke: 'url(#edge)', 'stroke-width': 3 })}`, { border: [48, 48, 48, 50] }),
  // Evening sky behind it all, with a light where the season's bar stands.
  sky: svg(270, 480, `<defs>${linear('night', [[0, '#3A2A8C'], [0.45, '#24306B'], [1, '#0E1430']])}${radial('glow', fading('#B98BFF', 0.85))}${radial('low', fading('#3E7BFF', 0.5))}</defs>
    ${box(0, 0, 270, 480, 0, { fill: 'url(#night)' })}<ellipse cx="135" cy="40" rx="230" ry="150" fill="url(#glow)"/><ellipse cx="40" cy="400" rx="190" ry="170" fill="url(#low)"/>
    ${[[30, 120], [226, 96], [60, 222], [206, 246], [118, 168], [24, 330], [246, 372], [150, 420]].map(([x, y], i) => `<g fill-opacity="${0.08 + i % 3 * 0.04}" transform="translate(${x - 14} ${y - 14}) rotate(${i * 37} 14 14) scale(.28)">${path(suits['shdc'[i % 4]], { fill: '#fff' })}</g>`).join('')}`),
};
