// Packs of cards as they are handed out: whole for lists of rewards, in two parts to be torn open.
import { blur, box, disc, linear, path, place, polygon, radial, suits, svg } from '../../../../../../../Tools/svg_kit.mjs';
import { gold, line, repeat, sparkle } from '../../../../Cards/scene.mjs';

const WIDTH = 460, HEIGHT = 640, TEAR = 112;
const teeth = (y, up) => repeat(20, i => `L${20 + i * 21 + 10.5} ${y + (up ? -9 : 9)}L${20 + (i + 1) * 21} ${y}`);

// What is inside: a fan of cards behind the seal.
const FAN = [['#8C92FF', 'c'], ['#3FD07C', 'd'], ['#FF9A3C', 's'], ['#FF6F95', 'h'], ['#4C9BFF', 's']];
const fan = '<g transform="translate(16 24) scale(.93)">' + FAN.map(([frame, suit], i) => `<g transform="rotate(${(i - 2) * 13.5} 230 540)">${box(168, 170, 124, 176, 15, { fill: '#1A0A3C', 'fill-opacity': 0.35, transform: 'translate(3 6)' })}${box(168, 170, 124, 176, 15, { fill: '#fff' })}${box(175, 177, 110, 162, 10, { fill: frame })}${box(175, 177, 110, 70, 10, { fill: '#fff', 'fill-opacity': 0.22 })}${place(200, 192, 0.6, path(suits[suit], { fill: '#fff', 'fill-opacity': 0.92 }))}</g>`).join('') + '</g>';
// Foil that is full to bursting: bright ridges, dark hollows, creases below the seams.
const creases = (y, down) => repeat(15, i => path(`M${34 + i * 28} ${y}L${44 + i * 28} ${y + down * (26 + (i * 37) % 34)}L${52 + i * 28} ${y}Z`, { fill: i % 2 ? '#fff' : '#1A0A3C', 'fill-opacity': i % 2 ? 0.26 : 0.14 }));

function pack({ foil, light, emblem, stars }) {
  const defs = `${gold}${linear('foil', foil, { x2: 0.7 })}${linear('edge', [[0, '#fff', 0.75], [0.5, '#fff', 0.1], [1, '#000', 0.35]], { x2: 1, y2: 0 })}${linear('glare', [[0, '#fff', 0.55], [1, '#fff', 0]], { x2: 1, y2: 1 })}${radial('lit', [[0, light, 0.9], [1, light, 0]])}${blur('soft', 12)}`;
  const crimps = y => repeat(28, i => line(`M${28 + i * 15} ${y}V${y + 38}`, '#fff', 3, { 'stroke-opacity': 0.28 }));
  const top = path(`M20 20${teeth(20, true)}V${TEAR}${repeat(14, i => `L${440 - i * 30 - 15} ${TEAR + (i % 2 ? 7 : -7)}L${440 - (i + 1) * 30} ${TEAR}`)}Z`, { fill: 'url(#foil)' }) + crimps(28) + path(`M20 74H440V${TEAR - 8}H20Z`, { fill: '#fff', 'fill-opacity': 0.12 }) + line(`M22 74H438`, '#fff', 2.5, { 'stroke-opacity': 0.5 });
  const body = path(`M20 ${TEAR}${repeat(14, i => `L${20 + i * 30 + 15} ${TEAR + (i % 2 ? -7 : 7)}L${20 + (i + 1) * 30} ${TEAR}`)}V620${repeat(20, i => `L${440 - i * 21 - 10.5} 629L${440 - (i + 1) * 21} 620`)}Z`, { fill: 'url(#foil)' })
    + disc(230, 300, 215, { fill: 'url(#lit)', 'fill-opacity': 0.9 }) + creases(TEAR + 10, 1) + creases(564, -1)
    + path('M20 130C46 260 46 440 20 600ZM440 130C414 260 414 440 440 600Z', { fill: '#1A0A3C', 'fill-opacity': 0.22 }) + path('M62 150C84 280 82 420 60 556C74 430 74 290 62 150Z', { fill: '#fff', 'fill-opacity': 0.55 }) + path('M404 170C388 290 390 430 408 540C398 430 396 290 404 170Z', { fill: '#fff', 'fill-opacity': 0.3 }) + path(`M20 ${TEAR}H220L20 430Z`, { fill: 'url(#glare)', 'fill-opacity': 0.5 }) + crimps(576) + line('M22 566H438', '#fff', 2.5, { 'stroke-opacity': 0.5 })
    + fan + place(0, 62, 1, disc(230, 342, 100, { fill: '#1A0A3C', 'fill-opacity': 0.4 }) + disc(230, 334, 97, { fill: 'url(#gold)' }) + disc(230, 334, 84, { fill: emblem }) + disc(230, 334, 75, { fill: 'none', stroke: '#FFE9A8', 'stroke-opacity': 0.6, 'stroke-width': 3, 'stroke-dasharray': '2 11', 'stroke-linecap': 'round' }) + place(172, 274, 1.160, path(suits.s, { fill: 'url(#gold)' })) + line('M158 308C166 282 184 266 206 260', '#fff', 6, { 'stroke-opacity': 0.75 }))
    + repeat(stars, i => path(polygon(230 + (i - (stars - 1) / 2) * 70, 524, [29, 14], 10), { fill: 'url(#gold)', stroke: '#6E3410', 'stroke-width': 5, 'stroke-linejoin': 'round' })) + sparkle(72, 170, 18) + sparkle(392, 470, 16) + sparkle(396, 168, 12);
  const shadow = path('M34 44H426V626H34Z', { fill: '#02041A', 'fill-opacity': 0.5, filter: 'url(#soft)' });
  const edge = (from, to) => path(`M20 ${from}H440V${to}H20Z`, { fill: 'url(#edge)', 'fill-opacity': 0.3 });
  const part = (height, y, drawing) => svg(WIDTH, height, `<defs>${defs}</defs>${drawing}`, { viewBox: `0 ${y} ${WIDTH} ${height}` });
  return { top: part(124, 0, top + edge(20, TEAR - 8)), body: part(540, 100, body + edge(TEAR + 8, 620)), whole: svg(174, 204, `<defs>${defs}</defs><g transform="rotate(6 230 320)">${shadow}${body}${top}${edge(20, 620)}</g>`, { viewBox: '-60 -14 580 680' }) };
}

const kinds = {
  pack_1: { foil: [[0, '#7FC8FF'], [0.45, '#3A78E8'], [1, '#1A2C9C']], light: '#BFE4FF', emblem: '#1A2C8C', stars: 1 },
  pack_2: { foil: [[0, '#FF9AC0'], [0.45, '#E0408C'], [1, '#6E1A8E']], light: '#FFD0E4', emblem: '#6A1470', stars: 2 },
  pack_3: { foil: [[0, '#FFF3B8'], [0.4, '#F7B53C'], [1, '#A84A14']], light: '#FFFBE0', emblem: '#8A2410', stars: 3 },
};

export default Object.fromEntries(Object.entries(kinds).flatMap(([name, kind]) => {
  const { top, body, whole } = pack(kind);
  return [[name, whole], [`${name}_top`, top], [`${name}_body`, body]];
}));
