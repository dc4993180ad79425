import { box, disc, linear, path, place, radial, suits, svg } from '../../../../Tools/svg_kit.mjs';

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

const lamps = [[120, 210, 58, 0.2], [250, 120, 36, 0.26], [395, 190, 24, 0.2], [660, 110, 46, 0.2], [820, 200, 30, 0.26], [965, 130, 66, 0.17], [540, 60, 28, 0.3], [40, 420, 34, 0.12], [1030, 390, 42, 0.12]]
  .map(([x, y, r, opacity]) => disc(x, y, r, { fill: '#FFC66B', 'fill-opacity': opacity * 0.5 }) + disc(x, y, r - 1.5, { fill: 'none', stroke: '#FFE2A8', 'stroke-opacity': opacity * 0.6, 'stroke-width': 3 })).join('');

export default {
  lobby_background: svg(1080, 1920, `<defs>${linear('night', [[0, '#2C3A88'], [0.45, '#1B2459'], [1, '#0E1430']])}
    ${light('top', 540, 330, 900, [[0, '#7288FF', 0.5], [0.4, '#5468E0', 0.2], [1, '#5468E0', 0]])}
    ${light('warm', 540, 1960, 900, [[0, '#8A4FD0', 0.3], [1, '#8A4FD0', 0]])}</defs>
    ${cover('night')}${pattern(0.045, '#AEBBFF')}${cover('top')}${cover('warm')}`),
  table_background: svg(1080, 1920, `<defs>${linear('room', [[0, '#3A2450'], [0.3, '#241C50'], [1, '#0C1029']])}
    ${light('lamp', 540, 120, 900, [[0, '#FFB765', 0.42], [0.35, '#E8844F', 0.17], [1, '#E8844F', 0]])}
    ${light('floor', 540, 1050, 1000, [[0, '#4C63E0', 0.26], [1, '#4C63E0', 0]])}</defs>
    ${cover('room')}${pattern(0.022, '#FFDDB0')}${cover('floor')}${cover('lamp')}${lamps}`),
};
