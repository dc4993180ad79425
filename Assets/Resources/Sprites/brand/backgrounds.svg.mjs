import { box, fading, linear, path, radial, suits, svg } from '../../../../Tools/svg_kit.mjs';

const pattern = (opacity, fill) => {
  const order = ['s', 'h', 'c', 'd'];
  let marks = '';
  for (let row = 0; row < 14; row++)
    for (let column = 0; column < 8; column++) {
      const x = column * 154 + (row % 2 ? 77 : 0) - 36, y = row * 146 - 20;
      marks += `<g transform="translate(${x} ${y}) rotate(${(row + column) % 2 ? 12 : -12} 36 36) scale(.72)">${path(suits[order[(column + row * 2 + (row >> 1)) % 4]])}</g>`;
    }
  return `<g fill="${fill}" fill-opacity="${opacity}">${marks}</g>`;
};
const light = (id, x, y, r, list) => radial(id, list, { gradientUnits: 'userSpaceOnUse', cx: x, cy: y, r });
const cover = fill => box(0, 0, 1080, 1920, 0, { fill: `url(#${fill})` });

export default {
  lobby_background: svg(1080, 1920, `<defs>${linear('night', [[0, '#2C3A88'], [0.45, '#1B2459'], [1, '#0E1430']])}
    ${light('top', 540, 330, 900, fading('#6D84FF', 0.5))}
    ${light('warm', 540, 1960, 900, fading('#8A4FD0', 0.32))}</defs>
    ${cover('night')}${pattern(0.045, '#AEBBFF')}${cover('top')}${cover('warm')}`, { 'data-jpeg': 92 }),
  table_background: svg(1080, 1920, `<defs>${linear('room', [[0, '#3A2450'], [0.3, '#221B4E'], [1, '#0C1029']])}
    ${light('lamp', 540, 120, 900, fading('#FF9E62', 0.34))}
    ${light('floor', 540, 1050, 1000, fading('#4C63E0', 0.3))}</defs>
    ${cover('room')}${pattern(0.022, '#FFDDB0')}${cover('floor')}${cover('lamp')}`, { 'data-jpeg': 92 }),
};
