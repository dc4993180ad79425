// Cards are texts as on the wire: "AS", "TD".
import pokersolver from 'pokersolver';

const RANKS = '23456789TJQKA';
const DECK = [...RANKS].flatMap(rank => [...'SHDC'].map(suit => rank + suit));

// Two cards for each seat and five for the board. What is wished for ({ seats: { 1: "AS AH" }, board: "KD" }) comes
// first, the rest is shuffled.
export function deal(seats, random, wish = {}) {
  const words = text => text?.split(/[ |,]+/).filter(Boolean) ?? [];
  const wished = [...seats.map(seat => words(wish.seats?.[seat])), words(wish.board)];
  const deck = DECK.filter(card => !wished.flat().includes(card));
  if (deck.length + wished.flat().length !== DECK.length) throw new Error('A deck has each card once');
  for (let i = deck.length - 1; i > 0; --i) {
    const other = Math.floor(random() * (i + 1));
    [deck[i], deck[other]] = [deck[other], deck[i]];
  }
  const take = (cards, count) => {
    while (cards.length < count) cards.push(deck.pop());
    return cards.slice(0, count);
  };
  const board = wished.pop();
  return { seats: Object.fromEntries(seats.map((seat, i) => [seat, take(wished[i], 2)])), board: take(board, 5) };
}

// The best five of up to seven cards: their name, the cards, and `rank` from 1 (high card) to 9 (straight flush).
export function best(cards) {
  const solved = pokersolver.Hand.solve(cards);
  const five = solved.cards.slice(0, 5).map(({ value, suit }) => (value === '1' ? 'A' : value) + suit.toUpperCase());
  return { solved, name: solved.name, rank: solved.rank, cards: five };
}

// Those of the given hands (as from `best`) that beat all others.
export function strongest(hands) {
  const winners = pokersolver.Hand.winners(hands.map(({ solved }) => solved));
  return hands.filter(({ solved }) => winners.includes(solved));
}

// By rank: what a hand is worth that the board has no part in.
const WORTH = [0, 0.08, 0.4, 0.66, 0.78, 0.86, 0.9, 0.95, 0.99, 1];

// How good a player's cards are, from 0 to 1, roughly.
export function strength(own, board) {
  const [high, low] = own.map(card => RANKS.indexOf(card[0]) + 2).sort((a, b) => b - a);
  if (board.length === 0) {
    if (high === low) return 0.45 + high / 14 * 0.55;
    const isSuited = own[0][1] === own[1][1];
    return Math.max(0.03, (high + low) / 50 + (isSuited ? 0.06 : 0) + (high - low === 1 ? 0.05 : 0) - (high < 10 ? 0.1 : 0));
  }
  const hand = best([...own, ...board]), shared = best(board);
  if (hand.rank === shared.rank) return 0.05 + high / 14 * 0.2;
  const isPairHigh = hand.rank === 2 && RANKS.indexOf(hand.cards[0][0]) + 2 >= 11;
  const suits = [...own, ...board].map(card => card[1]);
  const isFlushNear = board.length < 5 && own.some(card => suits.filter(suit => suit === card[1]).length === 4);
  return Math.min(1, WORTH[hand.rank] + (isPairHigh ? 0.15 : 0) + (isFlushNear ? 0.15 : 0));
}
