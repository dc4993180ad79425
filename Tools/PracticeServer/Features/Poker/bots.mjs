// Those who take the other seats, and how each of them plays.
import { oneOf } from '../../chance.mjs';
import { strength } from './cards.mjs';

// `nerve` is added to what he thinks of his cards, `drive` is how often he raises with good ones and `bluff` with bad
// ones; `talk` is how readily he gives presents and shows cards, `stay` how many hands he plays, about.
const CAREFUL = { nerve: -0.1, drive: 0.5, bluff: 0.02, talk: 0.3, stay: 40, thinks: [1200, 3500] };
const LOOSE = { nerve: 0.16, drive: 0.25, bluff: 0.06, talk: 0.8, stay: 25, thinks: [600, 2000] };
const BLUFFER = { nerve: 0.04, drive: 0.7, bluff: 0.24, talk: 1, stay: 20, thinks: [800, 4500] };
const STEADY = { nerve: 0, drive: 0.6, bluff: 0.08, talk: 0.5, stay: 35, thinks: [900, 2800] };

export const BOTS = [
  ['Maya Brook', 0, STEADY], ['Leo Hart', 3, LOOSE], ['Amara Bell', 2, BLUFFER], ['Viktor Lund', 5, CAREFUL],
  ['Elsa Falk', 4, CAREFUL], ['Marcus Reed', 6, BLUFFER], ['Leila Noor', 7, STEADY], ['Kenji Mori', 8, LOOSE],
  ['Ines Prado', 9, LOOSE], ['Nora Quist', 0, BLUFFER], ['Omar Haddad', 6, STEADY], ['Zoe Lark', 4, LOOSE],
  ['Tom Birch', 3, CAREFUL], ['Nia Cole', 2, STEADY], ['Hugo Stern', 5, BLUFFER], ['Rosa Vidal', 9, CAREFUL],
].map(([name, avatar, manner], index) => ({ cid: String(900001 + index), name, avatar: String(avatar), manner }));

// His move with these cards: [action, whole bet].
export function decide(hand, player, manner, random) {
  const { call, canRaise, min, max } = hand.options(player);
  const trust = strength(player.cards, hand.board) + manner.nerve + (random() - 0.5) * 0.12;
  if (hand.isAllInOrFold) return [trust > 0.5 ? 'allin' : 'fold'];

  const isBluff = random() < manner.bluff;
  const isGood = trust > 0.62 && random() < manner.drive;
  const isCostly = call > player.seat.chips / 3;
  if (canRaise && (isGood || (isBluff && !isCostly))) {
    const size = hand.street === 0 ? hand.bb * oneOf([1.5, 2, 3], random) : hand.total * oneOf([0.4, 0.6, 1], random);
    const bet = Math.round((hand.toMatch + size) / hand.bb) * hand.bb;
    if (trust > 0.9 && random() < 0.15) return ['allin'];
    return ['bet', Math.min(Math.max(bet, min), max)];
  }
  if (call === 0) return ['check'];
  // The share of the pot that he would have paid says how often he must win; who bets has something, too.
  const needed = call / (hand.total + call) + 0.03 + hand.street * 0.04 + (isCostly ? 0.25 : 0);
  return [trust > needed ? 'call' : 'fold'];
}
