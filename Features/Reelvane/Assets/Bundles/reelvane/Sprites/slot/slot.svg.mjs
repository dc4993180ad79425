// The slot machine's cabinet, lights and button, and small pictures of the hands, in which the paying cards stand out.
import { blur, box, disc, fading, linear, path, place, point, radial, suits, svg } from '../../../../../../../Tools/svg_kit.mjs';

const RED = '#FF6B74', DARK = '#24306B', GOLD = '#F6C453', DIM = '#96505F';
const hand = (cards, isRising = false) => svg(104, 60, cards.map((colour, i) => {
  const y = isRising ? 20 - i * 4 : 12;
  const isLit = colour !== DIM;
  return box(3 + i * 20, y, 18, 34, 4, { fill: isLit ? '#fff' : '#6B2437' })
    + box(8 + i * 20, y + 12, 8, 10, 3, { fill: isLit ? colour : DIM });
}).join(''));

const brass = linear('brass', [[0, '#FFF3B8'], [0.18, GOLD], [0.5, '#C98A22'], [0.82, '#F0BC4A'], [1, '#8F5A12']]);
const times = (count, draw) => Array.from({ length: count }, (_, i) => draw(i)).join('');

// Red lacquer in a brass rim, with a faint pattern of suits.
const cabinet = svg(1064, 302, `<defs>${brass}${blur('soft', 4)}${linear('lacquer', [[0, '#C92C49'], [0.45, '#96142F'], [1, '#560A1E']])}
    ${radial('light', fading('#FF9A6B', 0.6))}<clipPath id="face">${box(11, 9, 1042, 282, 30)}</clipPath></defs>
  ${box(6, 8, 1052, 290, 36, { fill: '#000', opacity: 0.6, filter: 'url(#soft)' })}
  ${box(4, 2, 1056, 296, 36, { fill: 'url(#brass)' })}${box(11, 9, 1042, 282, 30, { fill: 'url(#lacquer)' })}
  <g clip-path="url(#face)">
    ${times(96, i => place(14 + (i % 24) * 44 + (Math.floor(i / 24) % 2) * 22, 20 + Math.floor(i / 24) * 48, 0.2, path(suits['shcd'[i % 4]], { fill: '#fff', opacity: 0.07 })))}
    ${disc(858, 108, 190, { fill: 'url(#light)' })}
    ${box(0, 206, 1064, 96, 0, { fill: '#2A0410', opacity: 0.55 })}${box(0, 204, 1064, 3, 0, { fill: GOLD, opacity: 0.8 })}
  </g>
  ${box(11, 9, 1042, 282, 30, { fill: 'none', stroke: '#3A0716', 'stroke-width': 2, opacity: 0.7 })}`);

// The frame around the reels. Its bulbs light up in two sets, by turns.
const WIDTH = 740, HEIGHT = 208, EDGE = 11;
const bulbs = [
  ...Array.from({ length: 20 }, (_, i) => [28 + i * 36, EDGE]), ...[50, 86, 122, 158].map(y => [WIDTH - EDGE, y]),
  ...Array.from({ length: 20 }, (_, i) => [WIDTH - 28 - i * 36, HEIGHT - EDGE]), ...[158, 122, 86, 50].map(y => [EDGE, y]),
];
const bezel = svg(WIDTH, HEIGHT, `<defs>${brass}</defs>
  ${box(0, 0, WIDTH, HEIGHT, 28, { fill: 'url(#brass)' })}${box(3, 3, WIDTH - 6, HEIGHT - 6, 25, { fill: '#4A081B' })}
  ${box(18, 18, WIDTH - 36, HEIGHT - 36, 12, { fill: '#1A0209', stroke: GOLD, 'stroke-width': 2.5 })}
  ${bulbs.map(([x, y]) => disc(x, y, 5, { fill: '#B8802A' })).join('')}`);
const lights = isLit => svg(WIDTH + 16, HEIGHT + 16, `<defs>${radial('halo', fading('#FFD874'))}</defs>
  ${bulbs.filter((_, i) => isLit(i)).map(([x, y]) => disc(x + 8, y + 8, 18, { fill: 'url(#halo)' }) + disc(x + 8, y + 8, 5.5, { fill: '#FFFDEB' })).join('')}`);

const spin = (top, bottom, sunk) => svg(192, 192, `<defs>${brass}${blur('soft', 3)}${radial('dome', [[0, top], [1, bottom]], { cy: 0.3, r: 0.8 })}
    ${linear('gloss', [[0, '#fff', 0.6], [1, '#fff', 0]])}</defs>
  ${disc(96, 99, 89, { fill: '#000', opacity: 0.55, filter: 'url(#soft)' })}${disc(96, 95, 90, { fill: 'url(#brass)' })}
  ${times(16, i => disc(...point(96, 95, 82, i * 22.5), 3.2, { fill: '#FFFDEB' }))}
  ${disc(96, 95, 75, { fill: '#0A4526' })}${disc(96, 91 + sunk, 71, { fill: 'url(#dome)' })}
  <ellipse cx="96" cy="${56 + sunk}" rx="48" ry="30" fill="url(#gloss)"/>`);

export default {
  cabinet,
  bezel,
  lights_even: lights(i => i % 2 === 0),
  lights_odd: lights(i => i % 2 === 1),
  spin: spin('#6BEB98', '#128A47', 0),
  spin_pressed: spin('#45C574', '#0E6E39', 5),
  drum: svg(16, 168, `<defs>${linear('ivory', [[0, '#CFC4A8'], [0.5, '#FFFDF4'], [1, '#CFC4A8']])}</defs>${box(0, 0, 16, 168, 0, { fill: 'url(#ivory)' })}`),
  // Lies over a reel and rounds it.
  glass: svg(16, 168, `<defs>${linear('round', [[0, '#1A0209', 0.5], [0.12, '#1A0209', 0.08], [0.3, '#1A0209', 0], [0.75, '#1A0209', 0], [0.9, '#1A0209', 0.16], [1, '#1A0209', 0.6]])}</defs>
    ${box(0, 0, 16, 168, 0, { fill: 'url(#round)' })}`),
  display: svg(64, 64, `<defs>${brass}${linear('dark', [[0, '#12010A'], [1, '#330616']])}</defs>
    ${box(1, 1, 62, 62, 16, { fill: 'url(#dark)', stroke: 'url(#brass)', 'stroke-width': 2 })}`, { border: [20, 20, 20, 20] }),
  frame: svg(96, 96, `<defs>${blur('soft', 3)}</defs>${box(12, 12, 72, 72, 16, { fill: 'none', stroke: '#FFD874', 'stroke-width': 14, filter: 'url(#soft)' })}
    ${box(12, 12, 72, 72, 16, { fill: 'none', stroke: '#fff', 'stroke-width': 5 })}`, { border: [36, 36, 36, 36] }),
  pair: hand([RED, RED, DIM, DIM, DIM]),
  two_pair: hand([RED, RED, DARK, DARK, DIM]),
  three: hand([RED, RED, RED, DIM, DIM]),
  straight: hand([RED, DARK, RED, DARK, DARK], true),
  flush: hand([RED, RED, RED, RED, RED]),
  full_house: hand([RED, RED, RED, DARK, DARK]),
  four: hand([DARK, DARK, DARK, DARK, DIM]),
  straight_flush: hand([RED, RED, RED, RED, RED], true),
  royal_flush: hand([GOLD, GOLD, GOLD, GOLD, GOLD], true),
};
