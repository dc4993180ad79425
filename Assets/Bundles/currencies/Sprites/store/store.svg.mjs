// The currencies as large pictures, for rewards and offers.
import { disc, linear, nest, path, point, polygon, radial, suits, svg } from '../../../../../Tools/svg_kit.mjs';
import counters from '../../../../Resources/Sprites/currency/currency.svg.mjs';

const SIZE = 192;
const gold = linear('gold', [[0, '#FFF0B5'], [0.45, '#FBCB57'], [1, '#E2922B']]);
const rim = linear('rim', [[0, '#FFE799'], [1, '#C97F20']]);
const lit = radial('lit', [[0, '#fff', 0.5], [1, '#fff', 0]], { cx: 0.36, cy: 0.26, r: 0.6 });
const picture = (defs, body) => svg(96, 96, `<defs>${gold}${rim}${lit}${defs}</defs>
  <ellipse cx="48" cy="88" rx="28" ry="4" fill="#02041A" fill-opacity=".35"/>${body}`);
const round = (fill, body) => `${disc(48, 50, 39, { fill: '#8F5412' })}${disc(48, 46, 39, { fill: 'url(#rim)' })}
  ${disc(48, 46, 32, { fill })}${body}${disc(48, 46, 32, { fill: 'url(#lit)' })}`;

const wheel = colours => {
  const slices = colours.map((fill, i) => {
    const [from, to] = [i, i + 1].map(at => point(48, 46, 32, at * 360 / colours.length - 90).join(' '));
    return path(`M48 46L${from}A32 32 0 0 1 ${to}Z`, { fill, stroke: '#fff', 'stroke-opacity': 0.55, 'stroke-width': 1.4 });
  }).join('');
  const lamps = Array.from({ length: 12 }, (_, i) => disc(...point(48, 46, 35.5, i * 30), 1.7, { fill: '#fff' })).join('');
  return picture('', round('#fff', `${slices}${lamps}${disc(48, 46, 10, { fill: '#A9631A' })}${disc(48, 45, 9, { fill: 'url(#gold)' })}`)
    + path('M38 3H58L48 20Z', { fill: '#FF5D73', stroke: '#fff', 'stroke-width': 3, 'stroke-linejoin': 'round' }));
};

const bolt = picture(linear('lime', [[0, '#7BF09B'], [1, '#17875C']]), round('url(#lime)',
  path('M54 20L31 50H45L40 73L65 41H51Z', { fill: '#0F5B3E', transform: 'translate(0 3)', stroke: '#0F5B3E', 'stroke-width': 4, 'stroke-linejoin': 'round' })
  + path('M54 20L31 50H45L40 73L65 41H51Z', { fill: 'url(#gold)', stroke: '#FFF3C0', 'stroke-width': 2, 'stroke-linejoin': 'round' })));

const card = (turn, colour, suit, x, y, scale) => `<g transform="rotate(${turn} 48 104)">
  <rect x="28" y="18" width="40" height="56" rx="6" fill="#0E1430" fill-opacity=".35" transform="translate(0 3)"/>
  <rect x="28" y="18" width="40" height="56" rx="6" fill="#fff" stroke="#B9C4F2" stroke-width="1.500"/>
  <g transform="translate(${x} ${y}) scale(${scale})">${path(suits[suit], { fill: colour })}</g></g>`;
const flop = picture('', card(-19, '#1B2140', 's', 31, 22, 0.15) + card(19, '#1B2140', 'c', 50, 22, 0.15)
  + card(0, '#E8405A', 'h', 34.5, 32, 0.27));

const large = { ...counters, wheel: wheel(['#FF5D73', '#FFC93C', '#4FD1A5', '#4AA8FF', '#B07CFF', '#FF9F45']),
  golden_wheel: wheel(['#FFE27A', '#F0A32F', '#FFF0B5', '#F0A32F', '#FFE27A', '#D98C26']), reboost: bolt, flop };

export default Object.fromEntries(Object.entries(large).map(([name, one], i) => [name, svg(SIZE, SIZE, nest(one, `s${i}`, 0, 0, SIZE))]));
