// The set of the royal court: the faces of the cards, at home.
import { disc, path, place, suits } from '../../../../../../../Tools/svg_kit.mjs';
import { bust } from '../../../../../../../Assets/Resources/Sprites/cards/cards.svg.mjs';
import { line, repeat, scene } from '../../../../Cards/scene.mjs';

const HALLS = { c: ['#0A3A3E', '#1F8070', '#A9F0D8'], d: ['#7A2410', '#E86A2E', '#FFD890'], h: ['#5E0A2C', '#D8284A', '#FFC0C0'], s: ['#10154A', '#3B4ABF', '#B8C6FF'] };

// Curtains to both sides, a window with the suit above the throne.
function portrait(rank, suit, rays = false) {
  const [deep, tone, light] = HALLS[suit];
  const folds = [0, 1, 2].map(i => path(`M${i * 19} 0H${i * 19 + 19}C${i * 19 + 15} 130 ${i * 14 + 6} 230 ${i * 10 + 4} 336H${i * 10 - 8}C${i * 14} 220 ${i * 19} 130 ${i * 19} 0Z`, { fill: i % 2 ? tone : deep })).join('');
  return scene({ sky: [tone, light], glow: '#FFF3C8', rays, far: repeat(15, i => place(66 + (i % 3) * 62, 16 + Math.floor(i / 3) * 66, 0.3, path(suits[suit], { fill: '#fff', 'fill-opacity': 0.22 }))) },
    `${folds}<g transform="translate(288 0) scale(-1 1)">${folds}</g>${line('M0 10Q72 44 144 16Q216 44 288 10', 'url(#gold)', 7)}${disc(144, 18, 9, { fill: 'url(#gold)' })}
    <g transform="translate(18 42) scale(1.480)">${bust(rank, suit)}</g>`);
}

export default {
  jack_of_clubs: portrait('j', 'c'), jack_of_diamonds: portrait('j', 'd'), queen_of_spades: portrait('q', 's'), queen_of_hearts: portrait('q', 'h'),
  king_of_diamonds: portrait('k', 'd', true), king_of_hearts: portrait('k', 'h', true),
};
