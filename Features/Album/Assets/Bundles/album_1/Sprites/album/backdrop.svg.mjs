// The place where the album lies: violet velvet under a lamp.
import { box, disc, fading, linear, path, place, radial, suits, svg } from '../../../../../../../Tools/svg_kit.mjs';
import { repeat } from '../../../../Cards/scene.mjs';

const SUITS = ['s', 'h', 'c', 'd'];
export default {
  backdrop: svg(540, 960, `<defs>${linear('velvet', [[0, '#5A2FB8'], [0.42, '#33208A'], [1, '#110C40']])}${radial('lamp', fading('#FFB8F0', 0.55))}${radial('warm', fading('#FFD98A', 0.5))}</defs>
    ${box(0, 0, 540, 960, 0, { fill: 'url(#velvet)' })}
    ${repeat(84, i => place(14 + (i % 6) * 94 + (Math.floor(i / 6) % 2) * 47, 10 + Math.floor(i / 6) * 70, 0.36, path(suits[SUITS[(i + Math.floor(i / 6)) % 4]], { fill: '#fff', 'fill-opacity': 0.045 })))}
    ${disc(270, 60, 460, { fill: 'url(#lamp)' })}${disc(270, 200, 300, { fill: 'url(#warm)', 'fill-opacity': 0.55 })}`, { 'data-jpeg': 90 }),
};
