// Packs of cards as they are handed out: whole for lists of rewards, in two parts to be torn open.
import { blur, disc, linear, path, place, polygon, radial, suits, svg } from '../../../../../../../Tools/svg_kit.mjs';
import { gold, line, repeat, sparkle } from '../../../../Cards/scene.mjs';

const WIDTH = 460, HEIGHT = 640, TEAR = 112;
const teeth = (y, up) => repeat(20, i => `L${20 + i * 21 + 10.5} ${y + (up ? -9 : 9)}L${20 + (i + 1) * 21} ${y}`);

function pack({ foil, light, emblem, stars }) {
  const defs = `${gold}${linear('foil', foil, { x2: 0.7 })}${linear('edge', [[0, '#fff', 0.75], [0.5, '#fff', 0.1], [1, '#000', 0.35]], { x2: 1, y2: 0 })}${linear('glare', [[0, '#fff', 0.55], [1, '#fff', 0]], { x2: 1, y2: 1 })}${radial('lit', [[0, light, 0.9], [1, light, 0]])}${blur('soft', 12)}`;
  const crimps = y => repeat(28, i => line(`M${28 + i * 15} ${y}V${y + 38}`, '#fff', 3, { 'stroke-opacity': 0.28 }));
  const top = path(`M20 20${teeth(20, true)}V${TEAR}${repeat(14, i => `L${440 - i * 30 - 15} ${TEAR + (i % 2 ? 7 : -7)}L${440 - (i + 1) * 30} ${TEAR}`)}Z`, { fill: 'url(#foil)' }) + crimps(28) + path(`M20 74H440V${TEAR - 8}H20Z`, { fill: '#fff', 'fill-opacity': 0.12 }) + line(`M22 74H438`, '#fff', 2.5, { 'stroke-opacity': 0.5 });
  const body = path(`M20 ${TEAR}${repeat(14, i => `L${20 + i * 30 + 15} ${TEAR + (i % 2 ? -7 : 7)}L${20 + (i + 1) * 30} ${TEAR}`)}V620${repeat(20, i => `L${440 - i * 21 - 10.5} 629L${440 - (i + 1) * 21} 620`)}Z`, { fill: 'url(#foil)' })
    + disc(230, 340, 205, { fill: 'url(#lit)', 'fill-opacity': 0.8 }) + path(`M20 ${TEAR}H220L20 430Z`, { fill: 'url(#glare)', 'fill-opacity': 0.5 }) + crimps(576) + line('M22 566H438', '#fff', 2.5, { 'stroke-opacity': 0.5 })
    + disc(230, 336, 132, { fill: '#1A0A3C', 'fill-opacity': 0.35 }) + disc(230, 328, 128, { fill: 'url(#gold)' }) + disc(230, 328, 113, { fill: emblem }) + disc(230, 328, 102, { fill: 'none', stroke: '#FFE9A8', 'stroke-opacity': 0.6, 'stroke-width': 3, 'stroke-dasharray': '2 12', 'stroke-linecap': 'round' }) + place(153, 248, 1.540, path(suits.s, { fill: 'url(#gold)' }))
    + repeat(stars, i => path(polygon(230 + (i - (stars - 1) / 2) * 74, 512, [30, 14.500], 10), { fill: 'url(#gold)', stroke: '#6E3410', 'stroke-width': 5, 'stroke-linejoin': 'round' })) + sparkle(84, 196, 22) + sparkle(384, 466, 18) + sparkle(372, 184, 12);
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
