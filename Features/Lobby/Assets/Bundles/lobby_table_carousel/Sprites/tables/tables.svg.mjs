// Where the tables stand: a view for each, above which its name is written.
import { blur, box, disc, fading, linear, path, place, radial, suits, svg } from '../../../../../../../Tools/svg_kit.mjs';

const WIDTH = 736, HEIGHT = 740;
const view = (sky, light, defs, body) => svg(WIDTH, HEIGHT, `<defs>${linear('sky', sky)}${blur('soft', 7)}
  ${radial('light', fading(light.colour, 0.95), { gradientUnits: 'userSpaceOnUse', cx: light.x, cy: light.y, r: light.r })}${defs}</defs>
  ${box(0, 0, WIDTH, HEIGHT, 0, { fill: 'url(#sky)' })}${box(0, 0, WIDTH, HEIGHT, 0, { fill: 'url(#light)' })}${body}`);
const repeat = (count, draw) => Array.from({ length: count }, (_, i) => draw(i)).join('');
// Always the same picture, so no Math.random.
const any = i => Math.abs(Math.sin(i * 12.9898) * 43758.5453) % 1;
const stars = (count, below) => repeat(count, i =>
  disc(any(i) * WIDTH, any(i + 50) * below, 1.2 + any(i + 9) * 2.2, { fill: '#fff', 'fill-opacity': 0.35 + any(i + 3) * 0.6 }));
const house = (x, width, top, foot, fill, lamp, seed, size = 14) => {
  const columns = Math.floor((width - 16) / (size * 1.9)), rows = Math.floor((foot - top - 24) / (size * 2.1));
  const first = x + (width - (columns * 1.9 - 0.9) * size) / 2;
  return box(x, top, width, foot - top, 5, { fill }) + repeat(columns * rows, i => any(i + seed) < 0.42 ? '' :
    box(first + (i % columns) * size * 1.9, top + 20 + Math.floor(i / columns) * size * 2.1, size, size * 1.25, 2, { fill: lamp, 'fill-opacity': 0.35 + 0.65 * any(i + seed + 7) }));
};

const boat = (x, y, scale, sail) => place(x, y, scale, path('M0 0H120L100 30H22Z', { fill: '#3B1F3B' })
  + path('M58 -8V-150L116 -8Z', { fill: sail }) + path('M50 -8V-124L6 -8Z', { fill: '#fff', 'fill-opacity': 0.85 }));
const harbour = view([[0, '#163B7A'], [0.45, '#2E8FB5'], [0.66, '#FFB98A']], { colour: '#FFF0B8', x: 500, y: 430, r: 420 },
  linear('sea', [[0, '#3BA5B8'], [0.4, '#17658F'], [1, '#0A2B55']]),
  stars(34, 220) + disc(500, 424, 74, { fill: '#FFF2C4' })
  + path('M0 470C90 396 170 410 250 440C330 470 380 460 440 474V520H0Z', { fill: '#1F5B7E' })
  + box(0, 470, WIDTH, 270, 0, { fill: 'url(#sea)' })
  + repeat(11, i => box(500 - 74 + i * 5 + any(i) * 20, 486 + i * 19, 148 - i * 10, 7, 3.5, { fill: '#FFF0B8', 'fill-opacity': 0.75 - i * 0.055 }))
  + path('M60 470C70 430 190 430 214 470Z', { fill: '#123A57' })
  + path('M112 440L122 220H156L166 440Z', { fill: '#F5F7FF' }) + path('M117 330L119 284H159L161 330ZM113 420L115 376H163L165 420Z', { fill: '#F05A67' })
  + path('M139 208L740 90V270Z', { fill: '#FFF3B5', 'fill-opacity': 0.2 }) + box(120, 188, 38, 34, 6, { fill: '#FFE27A' }) + path('M112 190L139 160L166 190Z', { fill: '#C93A55' })
  + boat(300, 540, 1, '#FF7D6B') + boat(560, 500, 0.6, '#FFD36B'));

const palm = (x, foot, scale) => place(x, foot, scale, path('M-7 0C-2 -120 -14 -200 4 -300H16C4 -200 16 -110 11 0Z', { fill: '#2A1238' })
  + repeat(7, i => `<g transform="translate(10 -300) rotate(${-100 + i * 34})">${path('M0 0C26 -44 92 -52 138 -10C94 -26 44 -14 0 0Z', { fill: i % 2 ? '#1E6B5C' : '#2B8A6B' })}</g>`));
const boulevard = view([[0, '#3A1F78'], [0.4, '#B5459A'], [0.68, '#FFA25E']], { colour: '#FFE08F', x: 368, y: 470, r: 420 },
  linear('road', [[0, '#6B3A78'], [1, '#24153F']]),
  stars(22, 170) + disc(368, 452, 92, { fill: '#FFE9A8' })
  + house(0, 128, 250, 530, '#4A2470', '#FFD67A', 1) + house(118, 90, 330, 530, '#5C2C80', '#FFD67A', 4)
  + house(616, 128, 226, 530, '#4A2470', '#FFD67A', 8) + house(530, 96, 320, 530, '#5C2C80', '#FFD67A', 11)
  + path('M0 520H736V740H0Z', { fill: '#3D1D55' }) + path('M322 520H414L700 740H36Z', { fill: 'url(#road)' })
  + repeat(4, i => path(`M${365 - i * 3} ${532 + i * 44}H${371 + i * 3}L${374 + i * 4} ${556 + i * 48}H${362 - i * 4}Z`, { fill: '#FFE9A8', 'fill-opacity': 0.85 }))
  + palm(236, 560, 0.8) + palm(500, 560, 0.8) + palm(106, 660, 1.35) + palm(618, 660, 1.35));

const skyline = view([[0, '#0C1140'], [0.5, '#47267F'], [0.85, '#E0568F']], { colour: '#FF8FC0', x: 368, y: 560, r: 520 }, '',
  stars(60, 320) + disc(570, 130, 58, { fill: '#FFF3D6' }) + disc(548, 116, 52, { fill: '#1A164F' })
  + repeat(9, i => house(i * 84 - 10, 78, 300 + any(i + 1) * 170, 740, '#4B2E86', '#FFC4EC', i, 9))
  + house(306, 124, 130, 740, '#23195C', '#FFE08A', 31) + path('M362 130L368 40L374 130Z', { fill: '#FFE08A' })
  + house(20, 130, 300, 740, '#1C154E', '#8FE3FF', 21) + house(170, 116, 230, 740, '#281C66', '#FFB2D9', 25)
  + house(450, 118, 260, 740, '#1C154E', '#FFE08A', 41) + house(588, 136, 200, 740, '#281C66', '#8FE3FF', 47));

const chip = (x, y, colour) => path(`M${x - 84} ${y}V${y + 26}A84 30 0 0 0 ${x + 84} ${y + 26}V${y}Z`, { fill: colour })
  + repeat(5, i => box(x - 72 + i * 32, y + 18 + [0, 9, 11, 9, 0][i], 15, 22, 2, { fill: '#fff', 'fill-opacity': 0.9 }))
  + `<ellipse cx="${x}" cy="${y}" rx="84" ry="30" fill="${colour}" stroke="#fff" stroke-opacity=".55" stroke-width="4"/><ellipse cx="${x}" cy="${y}" rx="52" ry="17" fill="#fff" fill-opacity=".25"/>`;
const stack = (x, y, count, colour) => repeat(count, i => chip(x, y - i * 30, colour));
const ace = (x, y, turn, suit, colour) => `<g transform="translate(${x} ${y}) rotate(${turn})">${box(-104, -146, 208, 292, 24, { fill: '#000', 'fill-opacity': 0.3, transform: 'translate(0 12)' })}
  ${box(-104, -146, 208, 292, 24, { fill: '#fff' })}${place(-58, -46, 1.16, path(suits[suit], { fill: colour }))}
  <text x="-86" y="-76" font-family="Quicksand" font-weight="700" font-size="72" fill="${colour}">A</text></g>`;
const allIn = view([[0, '#5E0F3E'], [0.6, '#C22E45'], [1, '#7A1638']], { colour: '#FFD36B', x: 368, y: 300, r: 460 }, '',
  repeat(16, i => path('M368 300L330 -420H406Z', { fill: '#FFE9A8', 'fill-opacity': 0.13, transform: `rotate(${i * 22.5} 368 300)` }))
  + ace(280, 262, -14, 's', '#1B2140') + ace(452, 262, 14, 'h', '#E8304E')
  + stack(190, 540, 3, '#7D4BE0') + stack(546, 540, 4, '#1F9E6B') + stack(368, 570, 5, '#F0A92E'));

export default {
  harbour, boulevard, skyline, all_in: allIn,
  fade: svg(64, 128, `<defs>${linear('dark', [[0, '#050824', 0], [1, '#050824', 0.85]])}</defs>${box(0, 0, 64, 128, 0, { fill: 'url(#dark)' })}`),
};
