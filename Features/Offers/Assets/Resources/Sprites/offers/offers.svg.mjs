import { blur, box, disc, linear, nest, path, polygon, radial, svg } from '../../../../../../Tools/svg_kit.mjs';
import counters from '../../../../../../Assets/Resources/Sprites/currency/currency.svg.mjs';

const gold = linear('gold', [[0, '#FFF3C0'], [0.45, '#FBCB57'], [1, '#D98424']]);
const sparkle = (x, y, size) => path(polygon(x, y, [size, size * 0.18], 8), { fill: '#fff' });

// A step of the trail, with a prize on it.
const step = (id, x, y, width, prize, size) => `
  <ellipse cx="${x}" cy="${y + 26}" rx="${width * 0.52}" ry="16" fill="#02041A" fill-opacity=".5" filter="url(#soft)"/>
  ${path(`M${x - width / 2} ${y}v18a${width / 2} ${width * 0.16} 0 0 0 ${width} 0v-18Z`, { fill: 'url(#side)' })}
  <ellipse cx="${x}" cy="${y}" rx="${width / 2}" ry="${width * 0.16}" fill="url(#top)" stroke="#FFE08A" stroke-width="4"/>
  ${nest(counters[prize], id, x - size / 2, y - size * 0.9, size)}`;

export default {
  // White, to be tinted. It keeps the same distance for its shadow as the panels do.
  tile: svg(160, 160, `<defs>${linear('fill', [[0.3, '#FFFFFF'], [0.7, '#B4B4B4']])}${linear('edge', [[0, '#fff', 0.9], [0.5, '#fff', 0.35], [1, '#fff', 0.2]])}${blur('soft', 4)}</defs>
    ${box(9, 12, 142, 136, 36, { fill: '#040720', 'fill-opacity': 0.5, filter: 'url(#soft)' })}
    ${box(8, 6, 144, 140, 36, { fill: 'url(#fill)' })}
    ${box(10, 8, 140, 136, 34, { fill: 'none', stroke: 'url(#edge)', 'stroke-width': 4 })}`, { border: [56, 56, 56, 62] }),
  // Around the tile whose turn it is.
  tile_light: svg(200, 200, `<defs>${blur('soft', 9)}</defs>
    ${box(24, 22, 152, 148, 42, { fill: 'none', stroke: '#FFD45E', 'stroke-width': 16, filter: 'url(#soft)' })}
    ${box(25, 23, 150, 146, 39, { fill: 'none', stroke: '#FFE9A6', 'stroke-width': 6 })}`, { border: [76, 76, 76, 80] }),
  lock: svg(120, 130, `<defs>${gold}${linear('steel', [[0, '#F4F7FF'], [1, '#8C99CE']])}${blur('soft', 4)}</defs>
    <ellipse cx="60" cy="118" rx="44" ry="7" fill="#02041A" fill-opacity=".55" filter="url(#soft)"/>
    ${path('M34 62V42A26 26 0 0 1 86 42V62', { fill: 'none', stroke: '#4C588F', 'stroke-width': 19 })}${path('M34 62V42A26 26 0 0 1 86 42V62', { fill: 'none', stroke: 'url(#steel)', 'stroke-width': 13 })}
    ${box(16, 54, 88, 62, 16, { fill: 'url(#gold)', stroke: '#A9631A', 'stroke-width': 3 })}${box(23, 60, 74, 5, 2.5, { fill: '#fff', 'fill-opacity': 0.7 })}
    ${disc(60, 80, 9, { fill: '#6B3410' })}${path('M56 82H64L67 101H53Z', { fill: '#6B3410' })}`),
  check: svg(150, 150, `<defs>${linear('face', [[0, '#7CF0A4'], [1, '#1E9F58']])}${blur('soft', 5)}</defs>
    ${disc(75, 80, 60, { fill: '#02041A', 'fill-opacity': 0.5, filter: 'url(#soft)' })}${disc(75, 73, 60, { fill: '#fff' })}${disc(75, 73, 52, { fill: 'url(#face)' })}
    ${path('M49 75L68 94L103 55', { fill: 'none', stroke: '#fff', 'stroke-width': 15, 'stroke-linecap': 'round', 'stroke-linejoin': 'round' })}`),
  // Prizes on a way that leads upwards.
  trail: svg(900, 380, `<defs>${gold}${linear('side', [[0, '#7A35D8'], [1, '#3C1680']])}${linear('top', [[0, '#B77CFF'], [1, '#8643E6']])}${blur('soft', 7)}
    ${radial('light', [[0, '#FFE9A8', 0.9], [0.5, '#FFCB57', 0.3], [1, '#FFCB57', 0]])}</defs>
    <ellipse cx="450" cy="185" rx="430" ry="185" fill="url(#light)"/>
    ${path('M120 330Q250 350 290 272T470 236Q590 240 610 190T770 130', { fill: 'none', stroke: '#FFE08A', 'stroke-width': 9, 'stroke-dasharray': '1 24', 'stroke-linecap': 'round' })}
    ${step('a', 130, 306, 170, 'gift_box', 140)}${step('b', 336, 268, 180, 'coin_stack', 158)}
    ${step('c', 552, 250, 180, 'diamond', 150)}${step('d', 762, 232, 216, 'chest_open', 216)}
    ${sparkle(196, 150, 22)}${sparkle(420, 98, 26)}${sparkle(640, 90, 20)}${sparkle(842, 60, 30)}${sparkle(52, 214, 16)}`),
};
