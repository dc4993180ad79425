// A small slot machine, for its button at the table.
import { box, disc, linear, path, place, suits, svg } from '../../../../../../Tools/svg_kit.mjs';

const reel = ([suit, fill], i) => box(19 + i * 27, 46, 25, 40, 5, { fill: '#FFFDF4' }) + place(21.5 + i * 27, 56, 0.2, path(suits[suit], { fill }));

export default {
  machine: svg(128, 128, `<defs>${linear('red', [[0, '#E8475C'], [1, '#8C1230']])}</defs>
    ${path('M106 82H118V40', { fill: 'none', stroke: '#DCE2F8', 'stroke-width': 6, 'stroke-linejoin': 'round' })}${disc(118, 34, 9, { fill: '#FF6B74' })}
    ${path('M10 44Q10 12 58 12Q107 12 107 44V104Q107 114 97 114H20Q10 114 10 104Z', { fill: 'url(#red)', stroke: '#F6C453', 'stroke-width': 5 })}
    ${[[34, 32], [50, 27], [67, 27], [83, 32]].map(([x, y]) => disc(x, y, 4.5, { fill: '#FFF3B8' })).join('')}
    ${box(16, 43, 85, 46, 7, { fill: '#3A0716' })}${[['h', '#E0354B'], ['s', '#1B2140'], ['d', '#E0354B']].map(reel).join('')}
    ${box(38, 96, 41, 9, 4.5, { fill: '#F6C453' })}`),
};
