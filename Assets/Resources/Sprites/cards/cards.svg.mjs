// The 52 faces and the back. Rank and suit fill the upper left, as cards lie over one another; they are read at arm's
// length, on a face a tenth of the screen wide.
import { box, disc, linear, path, place, point, polygon, radial, suits, svg } from '../../../../Tools/svg_kit.mjs';

const WIDTH = 225, HEIGHT = 315;
const inks = {
  red: { base: '#D9163A', light: '#F24560', dark: '#A80C2C' },
  black: { base: '#171C3A', light: '#3B4474', dark: '#0A0D22' },
};
const gold = linear('gold', [[0, '#FFF0B8'], [0.45, '#F6C04A'], [1, '#B8741C']]);
const line = (d, colour, width, more = {}) => path(d, { fill: 'none', stroke: colour, 'stroke-width': width, 'stroke-linecap': 'round', 'stroke-linejoin': 'round', ...more });
const oval = (cx, cy, rx, ry, fill, more = '') => `<ellipse cx="${cx}" cy="${cy}" rx="${rx}" ry="${ry}" fill="${fill}" ${more}/>`;

function sheet(defs, body) {
  return svg(WIDTH, HEIGHT, `<defs>${defs}${linear('paper', [[0, '#FFFFFF'], [0.7, '#F8F8FC'], [1, '#E6E9F4']])}<clipPath id="cut">${box(4, 3, 217, 306, 24)}</clipPath></defs>
    ${[0, 1, 2, 3].map(i => box(1 + i, 4 + i, 223 - 2 * i, 310 - 2 * i, 27 - i, { fill: '#02041A', 'fill-opacity': 0.13 })).join('')}
    ${box(4, 3, 217, 307, 24, { fill: '#B9C0D8' })}${box(4, 3, 217, 304, 24, { fill: 'url(#paper)' })}
    <g clip-path="url(#cut)">${body}</g>
    ${box(5, 4, 215, 302, 23, { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.9, 'stroke-width': 2 })}${box(4, 3, 217, 304, 24, { fill: 'none', stroke: '#8F98BC', 'stroke-opacity': 0.6, 'stroke-width': 1.2 })}`);
}

// ---- Kings, queens and jacks: busts in a box of 170 x 215. Each suit is a family of its own.

const families = {
  s: { robe: '#2B357A', deep: '#161C4A', trim: '#8FA2FF', skin: '#F2C6A2', shade: '#D99B78', hair: '#2A2138', shine: '#5A4C78' },
  h: { robe: '#D8284A', deep: '#8C1030', trim: '#FFB0B8', skin: '#FFD9BC', shade: '#EBAA8C', hair: '#C9762E', shine: '#F2AE5C' },
  d: { robe: '#E86A2E', deep: '#9C3414', trim: '#FFD890', skin: '#A96A44', shade: '#834A2E', hair: '#2C1812', shine: '#6A4030' },
  c: { robe: '#1F8070', deep: '#0C4A46', trim: '#A9F0D8', skin: '#E0AC80', shade: '#BD8058', hair: '#5A2E22', shine: '#96593C' },
};
const face = (f, lashes, beard = '') => path('M50 92C50 66 62 56 85 56C108 56 120 66 120 92C120 122 106 142 85 142C64 142 50 122 50 92Z', { fill: f.skin })
  + path('M85 56C108 56 120 66 120 92C120 122 106 142 85 142C98 130 104 112 104 92C104 74 98 62 85 56Z', { fill: f.shade, 'fill-opacity': 0.4 }) + beard
  + [71, 99].map((x, i) => oval(x, 97, 4.3, 5.2, '#1D1428') + disc(x + 1.4, 95, 1.5, { fill: '#fff' }) + (lashes ? line(i ? 'M94 93Q99 88 106 92L108.500 89' : 'M76 93Q71 88 64 92L61.500 89', '#1D1428', 2.4) : '')).join('')
  + line('M63 86Q70 81 77 85M93 85Q100 81 107 86', f.hair, 3.4) + line('M86 98Q90 108 84 110', f.shade, 2.8) + oval(62, 109, 6, 4, '#F0566A', 'fill-opacity=".25"') + oval(108, 109, 6, 4, '#F0566A', 'fill-opacity=".25"');
const ermine = path('M30 166Q85 206 140 166L152 184Q85 232 18 184Z', { fill: '#FFFDF6' }) + [[36, 183], [58, 194], [85, 199], [112, 194], [134, 183]].map(([x, y]) => path(`M${x} ${y - 6}l3.500 9h-7z`, { fill: '#1D1428' })).join('');

const courts = {
  k: (f, suit) => path('M0 220C2 176 32 160 62 152H108C138 160 168 176 170 220Z', { fill: f.robe }) + path('M85 160V220H170C168 176 138 160 108 152Z', { fill: f.deep, 'fill-opacity': 0.45 }) + ermine
    + path('M44 74C36 100 40 132 50 146C58 176 112 176 120 146C130 132 134 100 126 74Z', { fill: f.hair })
    + face(f, false, path('M49 100C58 112 66 114 85 113C104 114 112 112 121 100C124 130 112 160 85 162C58 160 46 130 49 100Z', { fill: f.hair }) + path('M62 124Q70 146 85 154Q100 146 108 124', { fill: 'none', stroke: f.shine, 'stroke-width': 3, 'stroke-linecap': 'round' }))
    + path('M85 114C76 108 64 112 58 122C68 126 80 125 85 119C90 125 102 126 112 122C106 112 94 108 85 114Z', { fill: f.shine }) + line('M79 128Q85 131 91 128', '#7A1F30', 3)
    + path('M44 72L36 22L62 44L85 8L108 44L134 22L126 72Q85 58 44 72Z', { fill: 'url(#gold)', stroke: '#8F5412', 'stroke-width': 2, 'stroke-linejoin': 'round' }) + path('M43 66Q85 50 127 66L125 78Q85 64 45 78Z', { fill: '#FFE9A8', stroke: '#8F5412', 'stroke-width': 1.6 })
    + disc(36, 20, 5.5, { fill: '#FFE9A8' }) + disc(85, 7, 6.5, { fill: '#FFE9A8' }) + disc(134, 20, 5.5, { fill: '#FFE9A8' }) + place(74, 29, 0.22, path(suits[suit], { fill: f.deep })),
  q: (f, suit) => path('M85 46C36 46 34 86 38 122C40 152 26 172 20 196H150C144 172 130 152 132 122C136 86 134 46 85 46Z', { fill: f.hair }) + line('M40 110C42 146 34 168 28 188M130 110C128 146 136 168 142 188', f.shine, 4)
    + path('M6 220C10 184 36 170 62 162L85 186L108 162C134 170 160 184 164 220Z', { fill: f.robe }) + path('M85 186L108 162C134 170 160 184 164 220H85Z', { fill: f.deep, 'fill-opacity': 0.4 }) + path('M70 132H100V164L85 186L70 164Z', { fill: f.shade })
    + line('M62 162L85 186L108 162', f.trim, 5) + [[70, 158], [77, 165], [85, 168], [93, 165], [100, 158]].map(([x, y]) => disc(x, y, 3.6, { fill: '#fff' })).join('') + place(77, 172, 0.16, path(suits[suit], { fill: '#FFE08A' }))
    + face(f, true) + path('M75 122Q80 118.500 85 121Q90 118.500 95 122Q90 130 85 130Q80 130 75 122Z', { fill: '#C41F42' })
    + path('M46 104C40 62 62 50 87 50C112 50 130 62 124 104C120 84 108 72 88 66C74 76 54 82 46 104Z', { fill: f.hair }) + line('M88 62C76 74 60 78 52 90', f.shine, 2.6)
    + disc(47, 118, 4.5, { fill: '#FFE08A' }) + disc(123, 118, 4.5, { fill: '#FFE08A' })
    + path('M44 58C46 40 40 30 36 24C50 30 58 28 62 14C68 26 78 24 85 4C92 24 102 26 108 14C112 28 120 30 134 24C130 30 124 40 126 58Q85 40 44 58Z', { fill: 'url(#gold)', stroke: '#8F5412', 'stroke-width': 2, 'stroke-linejoin': 'round' })
    + [[36, 22], [62, 12], [85, 4], [108, 12], [134, 22]].map(([x, y]) => disc(x, y, 5, { fill: '#fff', stroke: '#C9A9A0', 'stroke-width': 1 })).join('') + place(75, 23, 0.2, path(suits[suit], { fill: f.deep })),
  j: (f, suit) => path('M42 84C34 110 36 134 44 148H126C134 134 136 110 128 84Z', { fill: f.hair }) + line('M48 110Q46 130 52 142M122 110Q124 130 118 142', f.shine, 3.5)
    + path('M4 220C6 182 34 166 62 158H108C136 166 164 182 166 220Z', { fill: f.robe }) + path('M85 166V220H166C164 182 136 166 108 158Z', { fill: f.deep, 'fill-opacity': 0.45 }) + line('M85 178V220', f.trim, 6)
    + Array.from({ length: 7 }, (_, i) => oval(46 + i * 13, 158 + 9 * Math.sin((i / 6) * Math.PI), 10, 11, i % 2 ? '#FFFFFF' : '#E6E9F6')).join('') + face(f, false) + line('M76 124Q86 131 95 122', '#9C2A3A', 3.2)
    + path('M46 100C42 78 48 66 60 62H112C124 66 128 78 124 100C120 84 112 78 100 76C86 82 60 78 46 100Z', { fill: f.hair })
    + path('M100 50C104 20 130 2 160 2C166 26 150 52 116 60Z', { fill: '#FFFDF0', stroke: '#D9C9A0', 'stroke-width': 1.5 }) + line('M108 54C118 32 134 16 152 8M122 36L114 26M132 25L126 14M126 32L142 32M138 20L154 20', '#D0B070', 2)
    + path('M38 68C34 36 60 22 92 26C122 30 134 46 130 68Q84 48 38 68Z', { fill: f.robe }) + path('M92 26C122 30 134 46 130 68Q110 58 92 56Z', { fill: f.deep, 'fill-opacity': 0.5 }) + path('M32 72Q84 46 138 72Q142 80 136 84Q84 60 34 84Q28 80 32 72Z', { fill: 'url(#gold)', stroke: '#8F5412', 'stroke-width': 1.6 }) + place(66, 32, 0.2, path(suits[suit], { fill: '#FFE9A8' })),
};

// Of 'k', 'q' or 'j', for other pictures: 170 x 215, with a gradient "gold".
export const bust = (rank, suit) => courts[rank](families[suit], suit);

function card(rank, suit) {
  const ink = inks[suit === 'h' || suit === 'd' ? 'red' : 'black'], f = families[suit];
  const text = (value, x, more = '') => `<text x="${x}" y="96" font-family="Lato" font-weight="900" fill="${ink.base}" ${more || 'font-size="113"'}>${value}</text>`;
  const index = rank === 't' ? `<g transform="translate(15 0) scale(.8 1)">${text('1', -8)}${text('0', 46)}</g>` : text(rank.toUpperCase(), 55, `text-anchor="middle" font-size="${rank === 'q' ? 103 : 113}"`);
  const defs = gold + linear('ink', [[0, ink.light], [0.55, ink.base], [1, ink.dark]]) + linear('tint', [[0, f.trim, 0], [1, f.trim, 0.55]]);
  if (courts[rank]) {
    return sheet(defs, `${path('M4 315V250L221 96V315Z', { fill: 'url(#tint)' })}<g transform="translate(54 97) scale(1.03)">${courts[rank](f, suit)}</g>
      ${index}${place(27, 108, 0.56, path(suits[suit], { fill: ink.base }))}`);
  }
  const large = place(76, 158, 1.38, path(suits[suit], { fill: 'url(#ink)' }));
  const crest = rank !== 'a' ? '' : Array.from({ length: 24 }, (_, i) => {
    const [x1, y1] = point(145, 226, 82, i * 15), [x2, y2] = point(145, 226, i % 2 ? 92 : 104, i * 15);
    return y1 < 136 && x1 < 110 ? '' : line(`M${x1} ${y1}L${x2} ${y2}`, '#EFAF3C', 3, { 'stroke-opacity': 0.75 });
  }).join('');
  return sheet(defs, `${index}${place(27, 108, 0.56, path(suits[suit], { fill: ink.base }))}${crest}${large}`);
}

// ---- The back: rays from a golden spade in a net of diamonds

const lattice = () => {
  let marks = '';
  for (let row = 0; row < 17; row++)
    for (let column = 0; column < 10; column++) {
      const x = 22 + column * 20 + (row % 2 ? 10 : 0), y = 20 + row * 17;
      if (x < 208) marks += path(`M${x} ${y - 7}L${x + 6} ${y}L${x} ${y + 7}L${x - 6} ${y}Z`, { fill: row % 2 ? '#FFD877' : '#FF9FB0' });
    }
  return `<g fill-opacity=".36">${marks}</g>`;
};
const spray = Array.from({ length: 32 }, (_, i) => {
  const [x1, y1] = point(112.5, 155, 50, i * 11.25), [x2, y2] = point(112.5, 155, i % 2 ? 62 : 72, i * 11.25);
  return line(`M${x1} ${y1}L${x2} ${y2}`, '#FFDF90', i % 2 ? 1.6 : 2.6) + (i % 2 ? '' : disc(x2, y2, 2.6, { fill: '#FFF0B8' }));
}).join('');
const back = sheet(`${gold}${linear('field', [[0, '#D42B50'], [0.5, '#A51540'], [1, '#6A0A30']])}${radial('seal', [[0, '#5A2C9C'], [1, '#2A1260']])}${radial('middle', [[0, '#FF7A8C', 0.75], [1, '#FF7A8C', 0]])}`, `
  ${box(13, 12, 199, 285, 17, { fill: 'url(#field)' })}${lattice()}${disc(112.5, 155, 110, { fill: 'url(#middle)' })}
  ${box(20, 19, 185, 271, 12, { fill: 'none', stroke: 'url(#gold)', 'stroke-width': 3 })}${box(26, 25, 173, 259, 8, { fill: 'none', stroke: '#FFDF90', 'stroke-opacity': 0.5, 'stroke-width': 1.2 })}
  ${[[34, 33], [191, 33], [34, 276], [191, 276]].map(([x, y]) => path(polygon(x, y, [11, 4], 8), { fill: 'url(#gold)' })).join('')}
  ${spray}${disc(112.5, 155, 48, { fill: 'url(#gold)' })}${disc(112.5, 155, 43, { fill: 'url(#seal)' })}${disc(112.5, 155, 38, { fill: 'none', stroke: '#FFDF90', 'stroke-opacity': 0.5, 'stroke-width': 1.2 })}
  ${place(84.5, 125, 0.56, path(suits.s, { fill: 'url(#gold)' }))}`);

export default {
  ...Object.fromEntries([...'cdhs'].flatMap(suit => [...'23456789tjqka'].map(rank => [rank + suit, card(rank, suit)]))),
  back,
};
