import { blur, nest, path, polygon, radial, svg } from '../../../../../../../Tools/svg_kit.mjs';
import chips from '../../../../../../../Assets/Resources/Sprites/table/chips.svg.mjs';

// A tower of chips standing on (x, y), its colours from the bottom up.
const tower = (id, x, y, size, colours) => colours.map((colour, i) =>
  nest(chips[`pile_${colour}`], `${id}${i}`, x - size / 2 + (i * 7) % 5 - 2, y - size * 0.79 - i * size * 0.155, size)).join('');
const many = (count, ...colours) => Array.from({ length: count }, (_, i) => colours[Math.floor(i / 2) % colours.length]);
const lying = (id, colour, x, y, size, turn) => `<g transform="translate(${x} ${y}) rotate(${turn}) scale(1 .62)">${nest(chips[`chip_${colour}`], id, -size / 2, -size / 2, size)}</g>`;
const sparkle = (x, y, size) => path(polygon(x, y, [size, size * 0.16], 8), { fill: '#fff' });

export default {
  hero: svg(840, 440, `<defs>${blur('soft', 14)}${radial('light', [[0, '#FFE9A8', 0.85], [0.5, '#FFCB57', 0.3], [1, '#FFCB57', 0]])}</defs>
    <ellipse cx="420" cy="220" rx="400" ry="215" fill="url(#light)"/>
    <ellipse cx="420" cy="398" rx="330" ry="26" fill="#02041A" fill-opacity=".6" filter="url(#soft)"/>
    ${tower('a', 300, 348, 150, many(8, 'purple', 'white'))}${tower('b', 540, 348, 150, many(7, 'green', 'orange'))}
    ${tower('c', 420, 366, 176, many(10, 'gold', 'red'))}
    ${tower('d', 190, 376, 144, many(3, 'blue'))}${tower('e', 648, 378, 144, many(4, 'teal', 'pink'))}
    ${lying('f', 'red', 292, 392, 104, -14)}${lying('g', 'gold', 546, 396, 104, 12)}${lying('h', 'blue', 104, 402, 84, 20)}${lying('i', 'purple', 738, 402, 84, -16)}
    ${sparkle(420, 92, 34)}${sparkle(318, 164, 20)}${sparkle(560, 170, 24)}${sparkle(176, 282, 16)}${sparkle(672, 262, 18)}`),
};
