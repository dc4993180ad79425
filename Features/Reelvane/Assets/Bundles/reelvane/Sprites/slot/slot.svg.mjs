// The frame that blinks around a win, and small pictures of the hands: those cards stand out that make them.
import { box, svg } from '../../../../../../../Tools/svg_kit.mjs';

const RED = '#FF6B74', DARK = '#24306B', GOLD = '#F6C453', DIM = '#5C6AA8';
const hand = (cards, isRising = false) => svg(104, 60, cards.map((colour, i) => {
  const y = isRising ? 20 - i * 4 : 12;
  const isLit = colour !== DIM;
  return box(3 + i * 20, y, 18, 34, 4, { fill: isLit ? '#fff' : '#3A4787' })
    + box(8 + i * 20, y + 12, 8, 10, 3, { fill: isLit ? colour : DIM });
}).join(''));

export default {
  frame: svg(96, 96, box(5, 5, 86, 86, 24, { fill: 'none', stroke: GOLD, 'stroke-width': 9 })
    + box(5, 5, 86, 86, 24, { fill: 'none', stroke: '#fff', 'stroke-width': 3 }), { border: [32, 32, 32, 32] }),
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
