// The mystery boxes at the end of the track, and the chamber that they stand in. A box is seen over its front corner;
// body, treasure and lid have the same size, so that they lie on one another.
import { blur, box, disc, fading, linear, nest, path, polygon, radial, svg } from '../../../../../../../Tools/svg_kit.mjs';
import counters from '../../../../../../../Assets/Resources/Sprites/currency/currency.svg.mjs';

const GOLD = [[0, '#FFF6CF'], [0.3, '#FFD766'], [0.55, '#E39A2C'], [0.7, '#FFE08A'], [1, '#C07C1E']];
const SILVER = [[0, '#FFFFFF'], [0.3, '#DCE8FF'], [0.55, '#93A8DC'], [0.7, '#E6EEFF'], [1, '#7488C4']];
const FREE = { lit: ['#5FA8FF', '#2F5FE0'], dark: ['#3566E0', '#1A2F96'], top: ['#A5D4FF', '#5A9BFF'], metal: SILVER, line: '#18246E', glow: '#9FE8FF', gem: '#58D5FF' };
const PREMIUM = { lit: ['#C465FF', '#7A2FD8'], dark: ['#8637DC', '#43158E'], top: ['#E7B0FF', '#B25CFA'], metal: GOLD, line: '#5E2E08', glow: '#FFE27A', gem: '#FF5C8A' };

const fade = ([from, to]) => [[0, from], [1, to]];
const paints = ({ lit, dark, top, metal, glow }) => `<defs>${linear('lit', fade(lit))}${linear('dark', fade(dark))}${linear('top', fade(top))}
  ${linear('metal', metal, { x2: 0.3 })}${radial('glow', fading(glow, 0.85))}${blur('soft', 5)}</defs>`;
const sparkle = (x, y, size) => path(polygon(x, y, [size, size * 0.2], 8), { fill: '#fff' });

// Draws the same flat picture on the left and on the right face, whose upper edges meet at (200, y).
const faces = (y, width, draw) => `<g transform="translate(${200 - width} ${y - width * 0.3}) skewY(16.7)">${draw('lit')}</g>
  <g transform="translate(200 ${y}) skewY(-16.7)">${draw('dark')}</g>`;

// 70 wide and 120 high, around its origin.
const question = (colour, width, more = {}) => `<g fill="${colour}">${path('M-27 -26C-27 -44 -15 -53 1 -53C18 -53 29 -43 29 -28C29 -8 2 -8 2 14',
  { fill: 'none', stroke: colour, 'stroke-width': width, 'stroke-linecap': 'round', ...more })}${disc(2, 44, width * 0.6, more)}</g>`;

const body = look => svg(400, 400, `${paints(look)}
  ${path('M62 174L200 136L338 174L200 216Z', { fill: look.glow, stroke: look.line, 'stroke-width': 5, 'stroke-linejoin': 'round' })}
  ${faces(216, 138, side => `${box(0, 0, 138, 166, 4, { fill: `url(#${side})`, stroke: look.line, 'stroke-width': 5 })}${disc(69, 90, 70, { fill: 'url(#glow)', opacity: 0.6 })}
    ${box(7, 7, 124, 152, 3, { fill: 'none', stroke: 'url(#metal)', 'stroke-width': 12 })}${box(14, 14, 110, 138, 2, { fill: 'none', stroke: '#0A0630', 'stroke-opacity': 0.4, 'stroke-width': 3 })}
    ${[[0, 166, 1], [138, 166, -1]].map(([x, y, way]) => path(`M${x} ${y}h${38 * way}L${x} ${y - 38}Z`, { fill: 'url(#metal)', stroke: look.line, 'stroke-width': 2.5, 'stroke-linejoin': 'round' }) + disc(x + 11 * way, y - 11, 4, { fill: look.line })).join('')}
    <g transform="translate(69 92) scale(.8)">${question(look.glow, 30, { filter: 'url(#soft)' })}${question('#0A0630', 24, { opacity: 0.45 })}${question('#fff', 16)}</g>
    ${side === 'dark' ? box(0, 0, 138, 166, 4, { fill: '#0A0630', 'fill-opacity': 0.16 }) : ''}`)}`);

const lid = look => svg(400, 400, `${paints(look)}
  ${path('M62 188L200 230L338 188', { fill: 'none', stroke: look.glow, 'stroke-width': 18, filter: 'url(#soft)' })}
  ${faces(186, 152, side => `${box(0, 0, 152, 42, 4, { fill: `url(#${side})`, stroke: look.line, 'stroke-width': 5 })}${box(2, 26, 148, 14, 2, { fill: 'url(#metal)' })}
    ${[30, 76, 122].map(x => disc(x, 14, 4.5, { fill: 'url(#metal)' })).join('')}`)}
  ${path('M48 140L200 98L352 140L200 186Z', { fill: 'url(#metal)', stroke: look.line, 'stroke-width': 5, 'stroke-linejoin': 'round' })}
  ${path('M88 140L200 109L312 140L200 174Z', { fill: 'url(#top)', stroke: '#0A0630', 'stroke-opacity': 0.3, 'stroke-width': 3 })}
  <ellipse cx="200" cy="141" rx="40" ry="14" fill="url(#metal)" stroke="${look.line}" stroke-width="3"/>
  ${path('M200 142L164 100L180 76H220L236 100Z', { fill: look.gem, stroke: '#fff', 'stroke-width': 3.5, 'stroke-linejoin': 'round' })}
  ${path('M180 76L188 100H164ZM220 76L200 76L212 100Z', { fill: '#fff', 'fill-opacity': 0.55 })}${path('M200 142L212 100H236Z', { fill: '#0A0630', 'fill-opacity': 0.25 })}
  ${path('M188 100H212L200 142Z', { fill: '#fff', 'fill-opacity': 0.28 })}${sparkle(228, 80, 20)}`);

// What an open box shows. Its lower edge follows the box's rim.
const treasure = svg(400, 400, `<defs>${linear('beam', [[0, '#FFF3B8', 0], [1, '#FFF3B8', 0.9]])}${blur('soft', 8)}<clipPath id="rim">${path('M0 0H400V155L200 215L0 155Z')}</clipPath></defs>
  <g clip-path="url(#rim)">${path('M30 16H370L330 176L200 214L70 176Z', { fill: 'url(#beam)', filter: 'url(#soft)' })}
  ${[['coin_stack', 66, 88, 120], ['coin_stack', 214, 84, 124], ['diamond', 150, 40, 104], ['chips', 132, 106, 136]].map(([name, ...at], i) => nest(counters[name], `t${i}`, ...at)).join('')}</g>
  ${sparkle(92, 66, 22)}${sparkle(300, 52, 26)}${sparkle(258, 28, 12)}`);

const pedestal = look => svg(440, 150, `${paints(look)}<ellipse cx="220" cy="92" rx="204" ry="46" fill="#02041A" fill-opacity=".55" filter="url(#soft)"/>
  ${path('M24 58V80A196 50 0 0 0 416 80V58Z', { fill: 'url(#dark)', stroke: 'url(#metal)', 'stroke-width': 5 })}
  <ellipse cx="220" cy="58" rx="196" ry="50" fill="url(#lit)" stroke="url(#metal)" stroke-width="7"/>
  <ellipse cx="220" cy="60" rx="160" ry="38" fill="#0A0630" fill-opacity=".45" filter="url(#soft)"/>`);

// A starry niche between curtains, in a golden frame.
const WIDTH = 620, HEIGHT = 1000;
const stars = Array.from({ length: 46 }, (_, i) => {
  const x = 40 + (i * 233) % 540, y = 40 + (i * 397) % 920;
  return i % 5 ? disc(x, y, 1.5 + i % 3, { fill: '#fff', 'fill-opacity': 0.45 }) : `<g opacity=".6">${sparkle(x, y, 11)}</g>`;
}).join('');
const curtain = `${path('M20 20H150C140 150 90 250 52 300C70 420 56 700 74 980H20Z', { fill: 'url(#velvet)' })}
  ${[56, 88, 120].map(x => path(`M${x} 20C${x - 4} 140 ${x * 0.6} 240 ${20 + x * 0.2} 300`, { fill: 'none', stroke: '#2A0420', 'stroke-opacity': 0.35, 'stroke-width': 7 })).join('')}
  ${path('M40 310C48 500 38 720 48 980', { fill: 'none', stroke: '#2A0420', 'stroke-opacity': 0.35, 'stroke-width': 7 })}${box(14, 288, 50, 20, 10, { fill: 'url(#gold)' })}`;
const chamber = svg(WIDTH, HEIGHT, `<defs>${linear('gold', GOLD, { x2: 0.4 })}${linear('night', [[0, '#1C3AA8'], [0.48, '#141456'], [0.52, '#22105C'], [1, '#5A1FA6']])}
  ${linear('velvet', [[0, '#8E1440'], [0.6, '#E0386A'], [1, '#9A1848']], { x2: 1, y2: 0 })}${blur('soft', 6)}<clipPath id="inside">${box(24, 22, 572, 950, 40)}</clipPath></defs>
  ${box(14, 20, 592, 968, 52, { fill: '#02041A', 'fill-opacity': 0.55, filter: 'url(#soft)' })}${box(10, 8, 600, 978, 54, { fill: '#6A3A0A' })}${box(11, 8, 598, 975, 53, { fill: 'url(#gold)' })}
  <g clip-path="url(#inside)">${box(0, 0, WIDTH, HEIGHT, 0, { fill: 'url(#night)' })}${stars}${curtain}<g transform="translate(${WIDTH} 0) scale(-1 1)">${curtain}</g></g>
  ${box(24, 22, 572, 950, 40, { fill: 'none', stroke: '#3A1A04', 'stroke-opacity': 0.7, 'stroke-width': 4 })}`);

const ribbon = svg(520, 124, `<defs>${linear('band', GOLD)}${linear('tail', [[0, '#B0701C'], [1, '#7A430C']])}${linear('lip', [[0, '#fff', 0.7], [1, '#fff', 0]])}${blur('soft', 5)}</defs>
  ${[[6, 90, 36], [514, 430, 484]].map(([end, start, notch]) => path(`M${end} 34H${start}V112H${end}L${notch} 73Z`, { fill: 'url(#tail)' })).join('')}
  ${box(50, 22, 420, 88, 18, { fill: '#02041A', 'fill-opacity': 0.5, filter: 'url(#soft)' })}${box(50, 14, 420, 88, 18, { fill: 'url(#band)' })}${box(55, 19, 410, 34, 14, { fill: 'url(#lip)' })}`);

export default {
  chamber, ribbon, treasure,
  free_body: body(FREE), free_lid: lid(FREE), free_pedestal: pedestal(FREE),
  premium_body: body(PREMIUM), premium_lid: lid(PREMIUM), premium_pedestal: pedestal(PREMIUM),
};
