// The pictures that the banners are drawn with: names of files to SVG text.
import { avatar } from '../../../../Assets/People/portraits.mjs';
import * as boulevard from '../../../../Assets/Places/boulevard.mjs';
import * as harbour from '../../../../Assets/Places/harbour.mjs';
import { view } from '../../../../Assets/Places/scene.mjs';
import * as skyline from '../../../../Assets/Places/skyline.mjs';
import * as vault from '../../../../Assets/Places/vault.mjs';
import currency from '../../../../Assets/Resources/Sprites/currency/currency.svg.mjs';
import store from '../../../../Assets/Bundles/currencies/Sprites/store/store.svg.mjs';
import offers from '../../../../Features/Offers/Assets/Resources/Sprites/offers/offers.svg.mjs';
import { blur, box, disc, fading, linear, nest, path, point, polygon, radial, svg } from '../../../svg_kit.mjs';

const GOLD = [[0, '#FFF6D0'], [0.45, '#FBCB57'], [1, '#D98A26']];
const words = (text, x, y, size, more = {}) =>
  `<text x="${x}" y="${y}" font-family="Quicksand" font-weight="700" font-size="${size}" text-anchor="middle"${Object.entries(more).map(([key, value]) => ` ${key}="${value}"`).join('')}>${text}</text>`;
const sparkle = (x, y, size) => path(polygon(x, y, [size, size * 0.2], 8), { fill: '#fff', 'fill-opacity': 0.95 });

// ---- A card: a place at the top, the dark ground for numbers and the button below

const rays = (x, y, r) => Array.from({ length: 16 }, (_, i) => {
  const [from, to] = [i * 22.5 - 4.5, i * 22.5 + 4.5].map(turn => point(x, y, r, turn).join(' '));
  return path(`M${x} ${y}L${from}L${to}Z`, { fill: 'url(#ray)' });
}).join('');

const card = (place, frame, { ground, shine }, heroes, lines = []) => svg(900, 1200, `<defs>
    ${linear('gold', GOLD)}${linear('ground', [[0, ground, 0], [0.34, ground, 0.92], [1, ground]])}${linear('night', [[0, ground, 0.35], [1, ground, 0]])}
    ${radial('ray', [[0, shine, 0.75], [1, shine, 0]], { gradientUnits: 'userSpaceOnUse', cx: 450, cy: 500, r: 560 })}
    ${radial('glow', fading(shine))}${blur('soft', 12)}<clipPath id="card">${box(6, 6, 888, 1188, 58, {})}</clipPath></defs>
  <g clip-path="url(#card)">${nest(view(place, 900, 1200, frame), 'place', 0, 0, 900)}
    ${box(0, 0, 900, 420, 0, { fill: 'url(#night)' })}${rays(450, 500, 760)}${disc(450, 500, 430, { fill: 'url(#glow)' })}
    ${box(0, 560, 900, 640, 0, { fill: 'url(#ground)' })}
    <ellipse cx="450" cy="716" rx="300" ry="26" fill="#02041A" fill-opacity=".55" filter="url(#soft)"/>${heroes}
    ${lines.map((line, i) => words(line, 450, 830 + i * 62, 46, { fill: '#FFE9D6' })).join('')}</g>
  ${box(8, 8, 884, 1184, 56, { fill: 'none', stroke: '#6A3A10', 'stroke-width': 12 })}
  ${box(8, 8, 884, 1184, 56, { fill: 'none', stroke: 'url(#gold)', 'stroke-width': 8 })}`);

const chest = nest(currency.chest_open, 'chest', 240, 300, 430) + nest(currency.coin_stack, 'left', 90, 500, 230)
  + nest(currency.coin_stack, 'right', 600, 500, 230)
  + sparkle(300, 330, 46) + sparkle(640, 400, 34) + sparkle(180, 520, 26);
const present = nest(currency.gift_box, 'box', 235, 290, 440) + nest(store.wheel, 'wheel', 90, 480, 210) + nest(currency.chips, 'chips', 605, 500, 210)
  + sparkle(330, 320, 40) + sparkle(620, 350, 30) + sparkle(720, 490, 26);
const friends = [[5, 90, 400, 260], [10, 550, 400, 260], [2, 290, 300, 320]].map(([who, x, y, size]) =>
  disc(x + size / 2, y + size / 2 + 6, size / 2 + 14, { fill: '#02041A', 'fill-opacity': 0.4, filter: 'url(#soft)' })
  + disc(x + size / 2, y + size / 2, size / 2 + 12, { fill: 'url(#gold)' }) + nest(avatar(who), `p${who}`, x, y, size)).join('');

// ---- Its title on a ribbon, and its button

const header = (text, [light, dark, back]) => svg(860, 210, `<defs>${linear('silk', [[0, light], [1, dark]])}${blur('soft', 6)}${linear('gold', GOLD)}</defs>
  ${path('M20 66H130V186H20L58 126Z', { fill: back })}${path('M840 66H730V186H840L802 126Z', { fill: back })}
  ${path('M78 166L130 190V166Z', { fill: '#160A2A' })}${path('M782 166L730 190V166Z', { fill: '#160A2A' })}
  ${box(78, 44, 704, 130, 18, { fill: '#02041A', 'fill-opacity': 0.5, filter: 'url(#soft)' })}
  ${box(78, 30, 704, 136, 18, { fill: 'url(#silk)' })}${box(88, 40, 684, 116, 12, { fill: 'none', stroke: 'url(#gold)', 'stroke-width': 4 })}
  ${words(text, 430, 124, 76, { fill: '#2A0E3A', 'fill-opacity': 0.55, textLength: Math.min(640, text.length * 44), lengthAdjust: 'spacingAndGlyphs', dy: 5 })}
  ${words(text, 430, 124, 76, { fill: '#fff', textLength: Math.min(640, text.length * 44), lengthAdjust: 'spacingAndGlyphs' })}`);

const button = (text = '') => svg(640, 168, `<defs>${linear('face', [[0, '#7BF09B'], [0.55, '#22B45E'], [1, '#1CA654']])}${linear('gloss', [[0, '#fff', 0.42], [1, '#fff', 0.04]])}${blur('soft', 5)}</defs>
  ${box(14, 24, 612, 136, 56, { fill: '#02041A', 'fill-opacity': 0.5, filter: 'url(#soft)' })}${box(10, 18, 620, 138, 56, { fill: '#0B6B3C' })}
  ${box(10, 6, 620, 136, 56, { fill: 'url(#face)' })}${box(30, 14, 580, 56, 38, { fill: 'url(#gloss)' })}
  ${box(12, 8, 616, 132, 54, { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.45, 'stroke-width': 3 })}
  ${text && words(text, 320, 98, 66, { fill: '#064A28', 'fill-opacity': 0.6 }) + words(text, 320, 94, 66, { fill: '#fff' })}`);

const close = svg(120, 120, `<defs>${linear('face', [[0, '#FF8A86'], [1, '#E5405A']])}</defs>${disc(60, 64, 50, { fill: '#98203F' })}${disc(60, 58, 50, { fill: 'url(#face)' })}
  ${disc(60, 58, 48, { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.5, 'stroke-width': 4 })}${path('M42 40L78 76M78 40L42 76', { stroke: '#fff', 'stroke-width': 12, 'stroke-linecap': 'round' })}`);

const badge = svg(260, 260, `<defs>${linear('face', [[0, '#FF7A9A'], [1, '#D61F5C']])}${linear('gold', GOLD)}${blur('soft', 5)}</defs>
  ${path(polygon(130, 138, [118, 98], 36), { fill: '#02041A', 'fill-opacity': 0.5, filter: 'url(#soft)' })}
  ${path(polygon(130, 128, [120, 100], 36), { fill: 'url(#gold)', stroke: 'url(#gold)', 'stroke-width': 6, 'stroke-linejoin': 'round' })}
  ${disc(130, 128, 92, { fill: 'url(#face)' })}${disc(130, 128, 82, { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.6, 'stroke-width': 4, 'stroke-dasharray': '3 10', 'stroke-linecap': 'round' })}`);

// ---- The icon in the lobby and at the table

const icon = ([light, dark], body) => svg(192, 192, `<defs>${radial('face', [[0, light], [1, dark]], { cx: 0.5, cy: 0.35, r: 0.75 })}${linear('gold', GOLD)}${radial('glow', fading('#fff'))}</defs>
  ${disc(96, 102, 86, { fill: '#02041A', 'fill-opacity': 0.45 })}${disc(96, 96, 88, { fill: 'url(#gold)' })}${disc(96, 96, 88, { fill: 'none', stroke: '#8F5412', 'stroke-width': 3 })}
  ${disc(96, 96, 77, { fill: 'url(#face)' })}${disc(96, 90, 70, { fill: 'url(#glow)', 'fill-opacity': 0.55 })}${body}`);

const VIOLET = ['#B04BFF', '#6A1FD0', '#43108C'], GREEN = ['#2FC98B', '#0E7A58', '#0A4E3C'], RED = ['#FF7A6B', '#D6325C', '#8A1638'];
const plain = { 'close.png': close, 'go.png': button('Let’s go'), 'collect.png': button('Collect'), 'buy.png': button() };

export default {
  ...plain,
  'badge.png': badge,
  'treasure_icon.png': icon(['#C07BFF', '#4B17A0'], nest(currency.chest_open, 'i', 34, 28, 124)),
  'treasure.png': card(vault, { x: 320, y: 60, size: 800 }, { ground: '#1D0B3A', shine: '#FFD98A' }, chest),
  'treasure_title.png': header('Treasure deal', VIOLET),
  'gift_icon.png': icon(['#7BF0B0', '#0E7A58'], nest(currency.gift_box, 'i', 38, 30, 116)),
  'gift.png': card(harbour, { x: 270, y: 40, size: 900 }, { ground: '#06281F', shine: '#B8FFD8' }, present),
  'gift_title.png': header('A gift for you', GREEN),
  'club_icon.png': icon(['#FFB08A', '#C2305E'], nest(avatar(5), 'i', 40, 40, 112)),
  'club.png': card(boulevard, { x: 270, y: 40, size: 900 }, { ground: '#330A22', shine: '#FFC9A0' }, friends, ['Stories, tips and tournaments', 'from players like you']),
  'club_title.png': header('Meet the club', RED),
  'weekend_icon.png': icon(['#7BC4FF', '#1C3FB0'], nest(currency.diamond, 'i', 36, 34, 120)),
  'ladder_icon.png': icon(['#FF9CF0', '#7A1FB0'], nest(currency.diamond, 'i', 20, 74, 76) + nest(currency.diamond, 'j', 62, 48, 76) + nest(currency.diamond, 'k', 102, 22, 76)),
  'trail_icon.png': icon(['#FFD98A', '#C2561E'], nest(currency.gold, 'i', 32, 34, 128)),
  'trail_title.png': offers.trail,
  // The scene of the dynamic banner, whose template has the frame.
  'weekend.png': view(skyline, 960, 620, { x: 170, y: 60, size: 1100 }),
};
