// What offers give: the more the larger the heap.
import { blur, nest, path, polygon, radial, svg } from '../../../../../Tools/svg_kit.mjs';
import currency from '../../../../Resources/Sprites/currency/currency.svg.mjs';
import chips from '../../../../Resources/Sprites/table/chips.svg.mjs';

const SIZE = 320, STEP = 15 / 96;
const sparkle = (x, y, size) => path(polygon(x, y, [size, size * 0.2], 8), { fill: '#fff' });

let parts = 0;
const put = (picture, x, y, width) => nest(picture, `p${++parts}`, x - width / 2, y, width);
// A column of chips standing at x, y.
const column = (x, y, width, colours) => colours.map((colour, i) => put(chips[`pile_${colour}`], x, y - width - i * STEP * width, width)).join('');
const tower = (x, y, width, colour, count, top = colour) =>
  column(x, y, width, [...Array(count - 1).fill(colour), top]);
const at = (picture, x, y, width) => put(picture, x, y - width, width);

const heap = (body, sparkles = [], width = 125) => svg(SIZE, SIZE, `<defs>${blur('ground', 7)}${radial('halo', [[0, '#FFE9A8', 0.55], [1, '#FFE9A8', 0]])}</defs>
  <ellipse cx="160" cy="284" rx="${width}" ry="20" fill="#02041A" fill-opacity=".55" filter="url(#ground)"/>${body}
  ${sparkles.map(one => sparkle(...one)).join('')}`);

export default {
  chips_1: heap(tower(118, 262, 150, 'blue', 2) + tower(204, 296, 150, 'red', 3), [[250, 186, 15]], 112),
  chips_2: heap(tower(160, 226, 128, 'green', 5) + tower(92, 272, 132, 'blue', 4) + tower(214, 292, 140, 'red', 4), [[262, 176, 16], [128, 96, 12]]),
  chips_3: heap(tower(104, 232, 118, 'purple', 7) + tower(210, 228, 118, 'green', 8)
    + tower(62, 280, 120, 'blue', 4) + tower(256, 278, 120, 'gold', 5) + tower(158, 298, 132, 'red', 6), [[232, 52, 17], [122, 96, 12], [280, 172, 13]], 140),
  chips_4: heap(tower(160, 214, 100, 'gold', 10) + tower(88, 228, 100, 'purple', 8) + tower(232, 228, 100, 'teal', 9)
    + tower(54, 280, 102, 'blue', 5) + tower(266, 280, 102, 'green', 5) + tower(114, 294, 110, 'black', 7) + tower(206, 297, 110, 'red', 7),
  [[188, 26, 17], [262, 84, 14], [70, 104, 13], [140, 176, 12]], 145),
  chips_5: heap(tower(66, 226, 98, 'purple', 9) + tower(254, 226, 98, 'teal', 9)
    + at(currency.chest_open, 160, 282, 230)
    + tower(52, 290, 98, 'blue', 5) + tower(268, 290, 98, 'red', 6) + tower(122, 306, 88, 'gold', 2) + tower(200, 308, 88, 'green', 2),
  [[160, 44, 20], [84, 64, 14], [282, 66, 15], [212, 92, 13]], 150),
  diamonds_1: heap(at(currency.diamond, 160, 280, 210), [[214, 112, 18]], 70),
  diamonds_2: heap(at(currency.diamond, 160, 196, 150) + at(currency.diamond, 92, 284, 164) + at(currency.diamond, 222, 288, 172), [[266, 150, 17], [128, 74, 13]], 120),
  diamonds_3: heap(at(currency.diamond, 160, 150, 124) + at(currency.diamond, 96, 206, 136) + at(currency.diamond, 226, 208, 136)
    + at(currency.diamond, 64, 286, 126) + at(currency.diamond, 256, 286, 126) + at(currency.diamond, 160, 294, 168), [[262, 118, 16], [70, 130, 13], [186, 44, 14]], 145),
  diamonds_4: heap(at(currency.diamond, 92, 168, 112) + at(currency.diamond, 228, 168, 112) + at(currency.diamond, 160, 146, 132)
    + at(currency.chest_open, 160, 292, 246) + at(currency.diamond, 112, 176, 80) + at(currency.diamond, 208, 176, 80) + at(currency.diamond, 160, 174, 100)
    + at(currency.diamond, 56, 298, 104) + at(currency.diamond, 262, 300, 110), [[196, 36, 18], [278, 204, 14], [62, 92, 14]], 150),
};
