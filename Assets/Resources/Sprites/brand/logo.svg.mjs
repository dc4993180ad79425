import { blur, box, disc, linear, path, place, polygon, radial, suits, svg } from '../../../../Tools/svg_kit.mjs';

// Letter and its advance in Quicksand Bold, in ems; set one by one so that a heart can dot the i.
const letters = [['D', 0.715], ['r', 0.434], ['a', 0.623], ['v', 0.562], ['ı', 0.236], ['k', 0.569]];
const SIZE = 196, GAP = 7, BASE = 186;

let x = (720 - letters.reduce((sum, [, advance]) => sum + advance * SIZE + GAP, -GAP)) / 2;
let heartX = 0;
const glyphs = letters.map(([letter, advance]) => {
  const at = x;
  if (letter === 'ı') heartX = at + (advance * SIZE) / 2;
  x += advance * SIZE + GAP;
  return `<text x="${at.toFixed(2)}" y="${BASE}">${letter}</text>`;
}).join('');
const HEART = 0.5;
const heart = more => place(heartX - 50 * HEART, 18, HEART, path(suits.h, more));
const word = (more, dy = 0) => `<g transform="translate(0 ${dy})" font-family="Quicksand" font-weight="700" font-size="${SIZE}" stroke-linejoin="round" ${more}>${glyphs}</g>`;

const logo = svg(720, 260, `<defs>
  ${linear('gold', [[0, '#FFF6CF'], [0.42, '#FFD970'], [0.58, '#F6B93B'], [1, '#E8962A']], { gradientUnits: 'userSpaceOnUse', x1: 0, x2: 0, y1: 46, y2: 190 })}
  ${linear('red', [[0, '#FF8087'], [0.5, '#EE3552'], [1, '#C81A3C']])}${blur('soft', 7)}</defs>
  <g filter="url(#soft)" opacity=".55">${word('fill="#02041A" stroke="#02041A" stroke-width="34"', 18)}</g>
  ${word('fill="#1A226A" stroke="#1A226A" stroke-width="38"', 8)}
  ${heart({ fill: '#1A226A', stroke: '#1A226A', 'stroke-width': 46, 'stroke-linejoin': 'round' })}
  ${word('fill="#3B4DC0" stroke="#3B4DC0" stroke-width="32"')}
  ${heart({ fill: '#3B4DC0', stroke: '#3B4DC0', 'stroke-width': 34, 'stroke-linejoin': 'round' })}
  ${word('fill="#2A3799" stroke="#2A3799" stroke-width="26"', 1)}
  ${word('fill="#9C5A12" stroke="#9C5A12" stroke-width="10"', 8)}
  ${word('fill="url(#gold)" stroke="url(#gold)" stroke-width="10"')}
  ${place(heartX - 50 * HEART, 23, HEART, path(suits.h, { fill: '#7E0F27' }))}${heart({ fill: 'url(#red)' })}
  ${place(heartX - 50 * HEART, 18, HEART, path('M17 33C17 23 23 17 31 17', { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.75, 'stroke-width': 8, 'stroke-linecap': 'round' }))}`);

const spade = more => place(38, 34, 1.8, path(suits.s, { 'stroke-linejoin': 'round', ...more }));
const icon = svg(256, 256, `<defs>${radial('room', [[0, '#5468E4'], [0.55, '#2F3EA6'], [1, '#171F60']], { cy: 0.32, r: 0.75 })}
  ${linear('gold', [[0, '#FFF3C2'], [0.5, '#FBC852'], [1, '#E2902A']])}${linear('rim', [[0, '#FFE9A6'], [1, '#C98529']])}${blur('soft', 7)}</defs>
  ${box(0, 0, 256, 256, 58, { fill: 'url(#rim)' })}${box(7, 7, 242, 242, 51, { fill: 'url(#room)' })}
  <g transform="translate(0 12)" filter="url(#soft)" opacity=".5">${spade({ fill: '#02041A' })}</g>
  <g transform="translate(0 7)">${spade({ fill: '#96550F', stroke: '#96550F', 'stroke-width': 4 })}</g>
  ${spade({ fill: 'url(#gold)', stroke: 'url(#gold)', 'stroke-width': 4 })}
  <text x="129" y="164" text-anchor="middle" font-family="Quicksand" font-weight="700" font-size="92" fill="#232E86" stroke="#232E86" stroke-width="6" stroke-linejoin="round">D</text>`);

const rays = Array.from({ length: 14 }, (_, i) =>
  path('M384 384L352 8H416Z', { fill: 'url(#ray)', transform: `rotate(${(i * 360) / 14 + 6} 384 384)` })).join('');
const splash = svg(768, 768, `<defs>${radial('glow', [[0, '#FFE7A0', 0.75], [0.3, '#F9C659', 0.36], [0.65, '#F6B040', 0.09], [1, '#F6B040', 0]])}
  ${radial('ray', [[0, '#FFE9AE', 0.34], [0.6, '#FFDF8F', 0.12], [1, '#FFDF8F', 0]], { gradientUnits: 'userSpaceOnUse', cx: 384, cy: 384, r: 376 })}${blur('soft', 4)}</defs>
  <g filter="url(#soft)">${rays}</g>${disc(384, 384, 383, { fill: 'url(#glow)' })}`);

export default { logo, app_icon: icon, splash_glow: splash };
