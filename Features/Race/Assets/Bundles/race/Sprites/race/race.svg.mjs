// Rubber ducks of the four suits on a pond at dusk.
import { box, disc, linear, path, polygon, radial, suits, svg } from '../../../../../../../Tools/svg_kit.mjs';

const duck = (suit, light, main, dark) => svg(190, 156, `<defs>${
  linear('body', [[0, light], [0.45, main], [1, dark]])}${radial('head', [[0, light], [0.6, main], [1, dark]], { cx: 0.4, cy: 0.3, r: 0.8 })}${
  linear('beak', [[0, '#FFC45A'], [1, '#F07C1E']])}</defs>
  ${path('M10 62C24 80 40 78 56 72C74 65 92 68 104 74L142 66C160 88 152 126 112 136C70 143 30 132 16 102C11 90 8 75 10 62Z', { fill: 'url(#body)' })}
  ${disc(122, 50, 35, { fill: 'url(#head)' })}
  ${path('M149 45C160 38 178 46 183 53C178 65 160 68 148 62Z', { fill: 'url(#beak)' })}
  ${path('M150 55C162 58 172 56 182 53', { fill: 'none', stroke: '#B9500C', 'stroke-width': 2.5, 'stroke-linecap': 'round' })}
  ${disc(133, 41, 9.5, { fill: '#fff' })}${disc(136, 42, 6, { fill: '#1B2140' })}${disc(138, 39.5, 2.2, { fill: '#fff' })}
  ${path('M34 92C50 76 92 78 104 96C98 120 62 126 42 112C46 107 44 100 34 92Z', { fill: light, 'fill-opacity': 0.55 })}
  <g transform="translate(54 83) scale(.34)">${path(suits[suit], { fill: '#fff' })}</g>
  <ellipse cx="110" cy="29" rx="14" ry="7" fill="#fff" fill-opacity=".45" transform="rotate(-24 110 29)"/>
  ${path('M24 72C32 80 44 80 56 76', { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.5, 'stroke-width': 4, 'stroke-linecap': 'round' })}`);

const rosette = (light, main, dark) => svg(96, 96, `<defs>${linear('m', [[0, light], [1, main]])}</defs>
  ${path('M30 54L22 92L37 84L48 94L59 84L74 92L66 54Z', { fill: dark })}
  ${path(polygon(48, 40, [37, 31], 14), { fill: main, stroke: dark, 'stroke-width': 2, 'stroke-linejoin': 'round' })}
  ${disc(48, 40, 25, { fill: 'url(#m)', stroke: '#fff', 'stroke-opacity': 0.7, 'stroke-width': 2.5 })}
  ${path(polygon(48, 41, [15, 6.5], 5), { fill: '#fff', 'fill-opacity': 0.92 })}`);

// Repeats sideways.
const ripple = (y, from, length, opacity) => path(`M${from} ${y}q${length / 4} -7 ${length / 2} 0t${length / 2} 0`, {
  fill: 'none', stroke: '#fff', 'stroke-opacity': opacity, 'stroke-width': 4, 'stroke-linecap': 'round' });
const water = svg(320, 140, `<defs>${linear('w', [[0, '#2E9BC4'], [1, '#1F78AE']])}</defs>${box(0, 0, 320, 140, 0, { fill: 'url(#w)' })}
  ${ripple(26, 24, 70, 0.28)}${ripple(58, 168, 96, 0.2)}${ripple(92, 60, 60, 0.24)}${ripple(118, 206, 80, 0.16)}`);
const rope = svg(120, 24, `${box(0, 9, 120, 6, 0, { fill: '#F4F6FF', 'fill-opacity': 0.75 })}
  ${box(10, 2, 40, 20, 10, { fill: '#E8405A' })}${box(70, 2, 40, 20, 10, { fill: '#fff' })}${box(16, 5, 28, 5, 2.5, { fill: '#fff', 'fill-opacity': 0.4 })}`);

const tree = (x, size, fill) => `${box(x - 4, 108 - size * 0.5, 8, size * 0.5, 2, { fill: '#2B1C40' })}${
  disc(x, 104 - size * 0.75, size * 0.42, { fill })}${disc(x - size * 0.3, 108 - size * 0.5, size * 0.34, { fill })}${disc(x + size * 0.3, 108 - size * 0.5, size * 0.34, { fill })}`;
const lantern = x => `${disc(x, 56, 22, { fill: '#FFC45A', 'fill-opacity': 0.18 })}${box(x - 2, 56, 4, 60, 0, { fill: '#1B1438' })}${
  disc(x, 56, 8, { fill: '#FFE3A0' })}`;
const FANS = ['#E8405A', '#F6C453', '#4E7BFF', '#4ED67F', '#F4F6FF', '#C77DFF'];
const fan = (x, i) => `${box(x - 9, 107, 18, 24, 8, { fill: FANS[i % FANS.length] })}${disc(x, 100, 8, { fill: ['#F0C29B', '#9A6240', '#D69C6F'][i % 3] })}`;
const shore = svg(960, 130, `<defs>${linear('sky', [[0, '#3A2A78'], [0.55, '#B4568F'], [1, '#FFB070']])}</defs>${box(0, 0, 960, 130, 0, { fill: 'url(#sky)' })}
  ${path('M0 92C120 50 240 86 360 66C500 42 620 88 740 70C840 56 900 84 960 92V130H0Z', { fill: '#5B3577' })}
  ${[[70, 80], [210, 62], [330, 92], [520, 70], [650, 88], [800, 64], [890, 84]].map(([x, size], i) => tree(x, size, i % 2 ? '#1F6B5A' : '#195548')).join('')}
  ${box(0, 106, 960, 24, 0, { fill: '#1D7A55' })}${[150, 430, 730].map(lantern).join('')}
  ${[30, 58, 108, 250, 276, 304, 384, 474, 500, 566, 592, 690, 716, 842, 868, 930].map(fan).join('')}${box(0, 122, 960, 8, 0, { fill: '#7A5230' })}`);

const checks = Array.from({ length: 40 }, (_, i) => (i % 2 === Math.floor(i / 2) % 2 ? box((i % 2) * 28, Math.floor(i / 2) * 28, 28, 28, 0, { fill: '#12183A' }) : '')).join('');
const finish = svg(56, 560, `${box(0, 0, 56, 560, 0, { fill: '#fff' })}${checks}`);
const wake = svg(220, 60, `${path('M214 30C160 4 90 2 6 10C60 16 90 20 104 30C90 40 60 44 6 50C90 58 160 56 214 30Z', { fill: '#fff', 'fill-opacity': 0.5 })}
  ${path('M206 30C160 16 110 14 60 20C96 26 96 34 60 40C110 46 160 44 206 30Z', { fill: '#fff', 'fill-opacity': 0.55 })}`);
const foam = svg(180, 40, path('M8 16C24 4 38 22 54 12C70 2 84 20 100 11C116 2 132 20 148 11C160 5 168 8 173 15C168 34 130 38 90 38C48 38 14 34 8 16Z', { fill: '#BFE9F7', 'fill-opacity': 0.9 }));

export default {
  spade: duck('s', '#8DA6FF', '#4163E0', '#22388F'),
  heart: duck('h', '#FF98A4', '#EE4560', '#A81F40'),
  diamond: duck('d', '#FFE79A', '#FFBE2E', '#D98412'),
  club: duck('c', '#93EBB4', '#2FB872', '#14724A'),
  breeze: rosette('#F2B98A', '#B8713D', '#7D4320'), wind: rosette('#FFFFFF', '#A9B6D8', '#6B789E'),
  gale: rosette('#FFE79A', '#F0A92A', '#AD6A10'), storm: rosette('#D9B8FF', '#9455E8', '#5A2A9E'),
  water, rope, shore, finish, wake, foam,
};
