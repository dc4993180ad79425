// The weekend of lightning: what one collects, and the storm above it.
import { blur, disc, linear, nest, path, radial, svg } from '../../../../../../../Tools/svg_kit.mjs';
import cards from '../../../../../../../Assets/Resources/Sprites/cards/cards.svg.mjs';
import currency from '../../../../../../../Assets/Resources/Sprites/currency/currency.svg.mjs';
import events from '../../../../../../../Assets/Resources/Sprites/events/events.svg.mjs';

const gold = linear('gold', [[0, '#FFF8D0'], [0.4, '#FFD95C'], [1, '#F08A1E']]);
const BOLT = 'M64 6L20 70H50L36 122L92 50H60Z';
const round = more => ({ 'stroke-linejoin': 'round', 'stroke-linecap': 'round', ...more });
const bolt = path(BOLT, round({ fill: '#3A1466', stroke: '#3A1466', 'stroke-width': 14 })) + path(BOLT, { fill: 'url(#gold)' }) +
  path('M60 20L30 64H56L48 90', round({ fill: 'none', stroke: '#fff', 'stroke-opacity': 0.8, 'stroke-width': 4 }));

const cloud = (x, y, size, fill) => `<g transform="translate(${x} ${y}) scale(${size})">
  ${path('M-150 60C-190 60 -196 4 -150 2C-150 -46 -90 -62 -62 -34C-40 -84 44 -84 60 -30C104 -58 150 -30 142 6C190 8 186 60 150 60Z', { fill })}</g>`;
const strike = (x, y, size, turn) => `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${size})">
  ${path('M0 0L-26 84L8 76L-22 168L44 58L10 64L32 0Z', round({ fill: '#FFE56B', stroke: '#fff', 'stroke-width': 4 }))}</g>`;
const storm = svg(960, 560, `<defs>${gold}${blur('soft', 16)}${linear('dark', [[0, '#5B3FC4'], [1, '#2A1A78']])}${linear('pale', [[0, '#8E76F2'], [1, '#4A33B4']])}
  ${radial('glow', [[0, '#FFE56B', 0.75], [1, '#FF8A3D', 0]])}</defs>
  ${disc(480, 290, 270, { fill: 'url(#glow)' })}
  ${strike(210, 250, 1.25, 12)}${strike(742, 250, 1.25, -12)}${strike(116, 210, 0.8, 20)}${strike(846, 210, 0.8, -20)}
  ${cloud(306, 170, 0.95, 'url(#dark)')}${cloud(654, 170, 0.95, 'url(#dark)')}${cloud(480, 112, 1.35, 'url(#pale)')}
  ${nest(events.live_op, 'chip', 290, 120, 380)}
  ${cloud(172, 204, 0.8, 'url(#pale)')}${cloud(788, 204, 0.8, 'url(#pale)')}`);

const ground = ([light, dark], body) => svg(128, 128, `<defs>${gold}${linear('ground', [[0, light], [1, dark]])}</defs>
  ${disc(64, 66, 60, { fill: '#0B0E33' })}${disc(64, 63, 60, { fill: 'url(#ground)' })}${body}`);

export default {
  bolt: svg(112, 128, `<defs>${gold}</defs>${bolt}`),
  storm,
  task_hand: ground(['#5E8BFF', '#1F2F9C'], `<g transform="rotate(-12 64 64)">${nest(cards.kh, 'a', 26, 24, 50)}</g><g transform="rotate(12 64 64)">${nest(cards.as, 'b', 54, 24, 50)}</g>`),
  task_river: ground(['#3FD39A', '#0D5B45'], `${nest(cards['9d'], 'a', 14, 40, 38)}${nest(cards.jc, 'b', 45, 36, 38)}${nest(cards.qh, 'c', 76, 40, 38)}`),
  task_win: ground(['#B177FF', '#4A1C97'], nest(currency.coin_stack, 'c', 14, 12, 100)),
};
