// The 52 faces and the back, 180 x 252. Ranks and suits stay readable at half that size.
import { blur, box, disc, linear, path, place, polygon, suits, svg } from '../../../../Tools/svg_kit.mjs';

const WIDTH = 180, HEIGHT = 252;
const inks = {
  red: { base: '#DB1F3D', light: '#F0455C', dark: '#B3122F' },
  black: { base: '#1B2140', light: '#39426F', dark: '#0E1228' },
};
const gold = linear('gold', [[0, '#FFE9A6'], [0.5, '#F6C453'], [1, '#D18F26']]);

function sheet(defs, body) {
  return svg(WIDTH, HEIGHT, `<defs>${defs}${blur('soft', 2)}${linear('paper', [[0, '#FFFFFF'], [1, '#EEF1FA']])}</defs>
    ${box(4, 6, 172, 242, 20, { fill: '#02041A', 'fill-opacity': 0.5, filter: 'url(#soft)' })}
    ${box(3, 2, 174, 245, 20, { fill: 'url(#paper)' })}
    ${body}
    ${box(3.75, 2.75, 172.5, 243.5, 19.25, { fill: 'none', stroke: '#AAB3D1', 'stroke-width': 1.5 })}`);
}

// Headwear in a box of 100 x 60, standing on the suit.
const emblems = {
  k: path('M8 12L30 30L50 4L70 30L92 12L84 54H16Z', { 'stroke-linejoin': 'round' }) + disc(50, 5, 6) + disc(8, 12, 6) + disc(92, 12, 6)
    + path('M18 44H82', { stroke: '#9A5F10', 'stroke-opacity': 0.55, fill: 'none' }),
  q: path('M12 20C20 30 30 28 32 14C36 28 46 28 50 8C54 28 64 28 68 14C70 28 80 30 88 20L80 54H20Z', { 'stroke-linejoin': 'round' })
    + disc(12, 17, 6) + disc(32, 10, 6) + disc(50, 5, 7) + disc(68, 10, 6) + disc(88, 17, 6) + disc(50, 41, 5.5, { fill: '#fff' }),
  j: path('M62 38C58 12 74 -12 100 -14C104 8 92 30 70 40Z', { fill: '#FFF7DF', 'stroke-linejoin': 'round' }) + path('M66 38C70 18 80 2 93 -6M71 22L62 16M74 15L66 6M76 24L88 20M80 15L95 8', { fill: 'none' })
    + path('M20 42C18 22 32 12 50 14C68 16 80 26 80 42Z', { 'stroke-linejoin': 'round' }) + path('M10 38Q50 48 90 38Q98 40 94 48Q50 62 6 48Q2 40 10 38Z', { 'stroke-linejoin': 'round' }),
};

function face(rank, suit) {
  const ink = inks[suit === 'h' || suit === 'd' ? 'red' : 'black'];
  const text = (value, x, size, more = '') =>
    `<text x="${x}" y="74" font-family="Lato" font-weight="900" font-size="${size}" fill="${ink.base}" ${more}>${value}</text>`;
  const index = rank === 't'
    ? `<g transform="translate(13 0) scale(.84 1)">${text('1', -6, 86)}${text('0', 37, 86)}</g>`
    : text(rank.toUpperCase(), 45, 86, 'text-anchor="middle"');
  const court = emblems[rank];
  const pip = path(suits[suit], { fill: 'url(#ink)' });
  return sheet(`${gold}${linear('ink', [[0, ink.light], [0.6, ink.base], [1, ink.dark]])}`, `
    ${index}
    ${place(23, 86, 0.44, path(suits[suit], { fill: ink.base }))}
    ${court
      ? place(68, 142, 0.96, pip) + `<g transform="translate(73 96) scale(.86)" fill="url(#gold)" stroke="#9A5F10" stroke-width="2.5">${court}</g>`
      : place(58, 124, 1.13, pip)}`);
}

const lattice = () => {
  let marks = '';
  for (let row = 0; row < 9; row++)
    for (let column = 0; column < (row % 2 ? 4 : 5); column++)
      marks += place(28 + column * 28 + (row % 2 ? 14 : 0), 22.5 + row * 24, 0.12, path(suits.d, { fill: '#F6C453', 'fill-opacity': 0.42 }));
  return marks;
};

const back = sheet(`${gold}${linear('field', [[0, '#3F55C8'], [1, '#1E2A78']])}${linear('seal', [[0, '#2D3E9F'], [1, '#18215F']])}`, `
  ${box(11, 10, 158, 229, 14, { fill: 'url(#field)' })}
  ${lattice()}
  ${box(17, 16, 146, 217, 10, { fill: 'none', stroke: 'url(#gold)', 'stroke-width': 2.5 })}
  ${path(polygon(90, 124.5, [46, 40], 24), { fill: 'url(#gold)' })}
  ${disc(90, 124.5, 37, { fill: 'url(#seal)' })}
  ${place(66, 99, 0.48, path(suits.s, { fill: 'url(#gold)' }))}`);

export default {
  ...Object.fromEntries([...'cdhs'].flatMap(suit => [...'23456789tjqka'].map(rank => [rank + suit, face(rank, suit)]))),
  back,
};
