import { box, disc, fading, linear, path, polygon, radial, suits, svg } from '../../../../../../../Tools/svg_kit.mjs';

const GOLD = [[0, '#FFF3B8'], [0.35, '#F9C646'], [0.75, '#C67A16'], [1, '#8A4B0B']];
const round = more => ({ 'stroke-linecap': 'round', 'stroke-linejoin': 'round', ...more });
const picture = (size, defs, body) => svg(size, size, `<defs>${defs}</defs>${body}`);

// The back wall: a night over a bright fair, with rays behind the middle and a lane to each bucket.
const W = 938, H = 900, rays = Array.from({ length: 24 }, (_, i) => {
  const at = a => `${W / 2 + 900 * Math.cos(a)} ${424 + 900 * Math.sin(a)}`, turn = (i * Math.PI) / 12;
  return path(`M${W / 2} 424L${at(turn)}L${at(turn + Math.PI / 24)}Z`, { fill: '#9C7BFF', 'fill-opacity': 0.1 });
}).join('');
const stars = Array.from({ length: 70 }, (_, i) => {
  const x = (i * 373.7) % W, y = (i * 211.3) % 640;
  return disc(x.toFixed(1), y.toFixed(1), 1 + (i % 4) * 0.7, { fill: i % 5 ? '#D9CBFF' : '#FFD9A0', 'fill-opacity': 0.16 + (i % 3) * 0.12 });
}).join('');
const lanes = Array.from({ length: 7 }, (_, i) =>
  box(i * 134, 700, 134, 200, 0, { fill: ['#F6C453', '#5AA8FF', '#4ED67F', '#FF7DB8', '#4ED67F', '#5AA8FF', '#F6C453'][i], 'fill-opacity': 0.16 })).join('');
const wall = svg(W, H, `<defs>${linear('sky', [[0, '#2A1470'], [0.45, '#4620A8'], [0.78, '#2B1480'], [1, '#140A48']])}
  ${radial('light', fading('#C08BFF', 0.55), { cy: 0.47, r: 0.6 })}${linear('foot', [[0, '#0B0530', 0], [1, '#0B0530', 0.75]])}</defs>
  ${box(0, 0, W, H, 0, { fill: 'url(#sky)' })}${rays}${box(0, 0, W, H, 0, { fill: 'url(#light)' })}${stars}${lanes}
  ${box(0, 640, W, 260, 0, { fill: 'url(#foot)' })}`, { 'data-jpeg': 92 });

// A golden frame with round corners, for any size.
const frame = svg(120, 120, `<defs>${linear('gold', GOLD)}${linear('inner', [[0, '#8A4B0B'], [1, '#FFE48F']])}</defs>
  ${path('M44 0H76A44 44 0 0 1 120 44V76A44 44 0 0 1 76 120H44A44 44 0 0 1 0 76V44A44 44 0 0 1 44 0ZM46 18A28 28 0 0 0 18 46V74A28 28 0 0 0 46 102H74A28 28 0 0 0 102 74V46A28 28 0 0 0 74 18Z', { fill: 'url(#gold)', 'fill-rule': 'evenodd' })}
  ${box(17, 17, 86, 86, 28, { fill: 'none', stroke: 'url(#inner)', 'stroke-width': 3 })}${box(3, 3, 114, 114, 42, { fill: 'none', stroke: '#FFF6CC', 'stroke-opacity': 0.6, 'stroke-width': 2 })}
  ${path('M0 46V44A44 44 0 0 1 44 0', { fill: 'none' })}`, { border: [56, 56, 56, 56] });

// Every other lamp on it; half as large as it is shown, as light is soft.
const LAMPS = [...Array.from({ length: 14 }, (_, i) => [62 + i * 65.4, 9]), ...Array.from({ length: 14 }, (_, i) => [965, 62 + i * 66.6]),
  ...Array.from({ length: 14 }, (_, i) => [912 - i * 65.4, 981]), ...Array.from({ length: 14 }, (_, i) => [9, 928 - i * 66.6])];
const lamps = rest => svg(487, 495, `<defs>${radial('lamp', [[0, '#FFFFFF'], [0.28, '#FFFBE0'], [0.4, '#FFE48F', 0.75], [1, '#FFB84D', 0]])}</defs>
  ${LAMPS.filter((_, i) => i % 2 === rest).map(([x, y]) => disc(x / 2, y / 2, 10, { fill: 'url(#lamp)' })).join('')}`);

const peg = (rim, face) => picture(44, `${radial('face', face, { cx: 0.38, cy: 0.32, r: 0.75 })}`, `
  ${disc(22, 27, 13, { fill: '#0B0530', 'fill-opacity': 0.5 })}${disc(22, 22, 13, { fill: rim })}${disc(22, 22, 11, { fill: 'url(#face)' })}
  <ellipse cx="18" cy="17" rx="4.5" ry="3" fill="#fff" fill-opacity="0.9" transform="rotate(-35 18 17)"/>`);

const post = svg(26, 150, `<defs>${linear('gold', GOLD, { x2: 1, y2: 0 })}</defs>
  ${path('M4 150V13A9 9 0 0 1 22 13V150Z', { fill: '#0B0530', 'fill-opacity': 0.45, transform: 'translate(2 4)' })}${path('M4 150V13A9 9 0 0 1 22 13V150Z', { fill: 'url(#gold)' })}${disc(12, 12, 3.5, { fill: '#FFFDE8' })}`);

const ball = picture(64, `${radial('ball', [[0, '#FFFFFF'], [0.22, '#FFDDF0'], [0.6, '#FF5FA8'], [0.92, '#A3156B'], [1, '#D44A97']], { cx: 0.36, cy: 0.3, r: 0.78 })}`, disc(32, 32, 30, { fill: 'url(#ball)' }));
const mark = picture(64, '', path(polygon(32, 32, [16, 7.4], 10), round({ fill: '#fff', 'fill-opacity': 0.85 })));
const shine = picture(64, '', '<ellipse cx="23" cy="16" rx="11" ry="6" fill="#fff" fill-opacity="0.95" transform="rotate(-32 23 16)"/>');

const bumper = (a, b, c) => picture(176, `${linear('gold', GOLD)}${radial('dome', [[0, a], [0.55, b], [1, c]], { cx: 0.4, cy: 0.3, r: 0.8 })}`, `
  ${disc(88, 98, 76, { fill: '#0B0530', 'fill-opacity': 0.5 })}${disc(88, 88, 78, { fill: 'url(#gold)' })}${disc(88, 88, 66, { fill: '#1B0C57' })}${disc(88, 88, 52, { fill: 'url(#dome)' })}
  ${path('M52 70A42 42 0 0 1 108 46', round({ fill: 'none', stroke: '#fff', 'stroke-opacity': 0.55, 'stroke-width': 7 }))}`);
const ring = picture(176, '', disc(88, 88, 59, { fill: 'none', stroke: '#fff', 'stroke-width': 12 }));

const hole = picture(140, `${linear('gold', GOLD)}${radial('dark', [[0, '#05021C'], [0.7, '#12073F'], [1, '#2C1580']])}`, `
  ${disc(70, 77, 54, { fill: '#0B0530', 'fill-opacity': 0.5 })}${disc(70, 70, 56, { fill: 'url(#gold)' })}${disc(70, 70, 45, { fill: '#6B3A0A' })}${disc(70, 70, 42, { fill: 'url(#dark)' })}
  ${path('M24 58A48 48 0 0 1 62 21', round({ fill: 'none', stroke: '#FFFBE0', 'stroke-opacity': 0.8, 'stroke-width': 4 }))}`);
const arrow = picture(80, linear('green', [[0, '#D9FFE3'], [0.5, '#4ED67F'], [1, '#17875C']]), path('M28 12H52V36H68L40 68L12 36H28Z', round({ fill: 'url(#green)', stroke: '#0D5138', 'stroke-width': 5 })));

const way = (colour, body) => picture(150, linear('ground', [[0, colour[0]], [1, colour[1]]]), `${disc(75, 80, 68, { fill: '#000', 'fill-opacity': 0.25 })}${disc(75, 75, 68, { fill: 'url(#ground)' })}${disc(75, 75, 64, { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.35, 'stroke-width': 4 })}${body}`);
const card = (x, turn, suit, colour) => `<g transform="translate(${x} 40) rotate(${turn} 24 36)">${box(0, 0, 50, 70, 9, { fill: '#fff', stroke: '#1B2140', 'stroke-opacity': 0.25, 'stroke-width': 2 })}${path(suits[suit], { fill: colour, transform: 'translate(10 18) scale(0.3)' })}</g>`;
const cup = `${path('M50 42H100V62C100 82 90 92 75 92C60 92 50 82 50 62Z', { fill: '#FFE48F' })}${path('M50 50H38C38 68 44 74 54 76M100 50H112C112 68 106 74 96 76', round({ fill: 'none', stroke: '#FFE48F', 'stroke-width': 7 }))}${box(69, 90, 12, 14, 2, { fill: '#F9C646' })}${box(54, 102, 42, 11, 5, { fill: '#FFE48F' })}`;

export default {
  lamps_odd: lamps(1), lamps_even: lamps(0),
  wall, frame, post, ball, ball_mark: mark, ball_shine: shine, hole, arrow, bumper_ring: ring,
  peg: peg('#7A4310', [[0, '#FFFCE0'], [0.5, '#F6C453'], [1, '#A86412']]), peg_lit: peg('#fff', [[0, '#FFFFFF'], [0.6, '#FFF3A8'], [1, '#FFCF5C']]),
  bumper: bumper('#FF9CCB', '#E0317F', '#7C0F49'), bumper_lit: bumper('#FFFFFF', '#FFB8DC', '#FF5FA8'),
  way_play: way(['#5AA8FF', '#2553C4'], card(30, -12, 's', '#1B2140') + card(68, 10, 'h', '#E0334A')), way_win: way(['#FF9D5C', '#C0431D'], cup),
  way_big: way(['#B58BFF', '#5A2BC9'], path(polygon(75, 76, [46, 21], 10), round({ fill: '#FFE48F', stroke: '#FFF6CC', 'stroke-width': 5 }))),
};
