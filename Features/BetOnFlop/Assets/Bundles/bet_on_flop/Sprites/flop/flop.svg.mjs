// Three cards, of which one is still to be guessed.
import { path, suits, svg } from '../../../../../../../Tools/svg_kit.mjs';

const card = (turn, x, fill, body) => `<g transform="translate(${x} 0) rotate(${turn} 48 110)">
  <rect x="27" y="16" width="42" height="60" rx="7" fill="#02041A" fill-opacity=".4" transform="translate(0 3)"/>
  <rect x="27" y="16" width="42" height="60" rx="7" fill="${fill}" stroke="#fff" stroke-width="3"/>${body}</g>`;
const suit = (name, fill, x, y, scale) => `<g transform="translate(${x} ${y}) scale(${scale})">${path(suits[name], { fill })}</g>`;
const question = path('M40 38C40 31 44 28 48 28C53 28 57 31.500 57 36.500C57 43 48.500 43 48.500 51', {
  fill: 'none', stroke: '#F6C453', 'stroke-width': 6.5, 'stroke-linecap': 'round', 'stroke-linejoin': 'round',
}) + '<circle cx="48.500" cy="61" r="4" fill="#F6C453"/>';

export default {
  flop: svg(192, 192, `<g transform="scale(2)">${card(-20, 0, '#fff', suit('s', '#1B2140', 33, 24, 0.2))}${
    card(20, 0, '#fff', suit('h', '#E8405A', 43, 24, 0.2))}${card(0, 0, '#C8304A', question)}</g>`),
  undo: svg(72, 72, path('M24 12L11 25L24 38M12 25H42C53 25 61 32 61 42C61 52 53 59 42 59H24', {
    fill: 'none', stroke: '#fff', 'stroke-width': 6, 'stroke-linecap': 'round', 'stroke-linejoin': 'round',
  })),
};
