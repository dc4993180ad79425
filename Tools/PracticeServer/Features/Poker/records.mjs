// What people have played and won so far, for their cards.
import { Currency } from '../../balances.mjs';
import { best, strongest } from './cards.mjs';

export const recordOf = person => (person.record ??= { hands: 0, wins: 0, folds: [0, 0, 0, 0], pot: 0, chips: 0 });

// After its winners have been paid.
export function remember(hand) {
  for (const { seat, cards, won, hasFolded, foldedOn } of hand.players) {
    if (seat.bot) continue;
    const record = recordOf(seat.person);
    ++record.hands;
    if (won > 0) ++record.wins;
    record.pot = Math.max(record.pot, won);
    record.chips = Math.max(record.chips, seat.person.currencies[Currency.chips] + seat.chips);
    if (hasFolded) ++record.folds[foldedOn];
    else if (hand.board.length > 0) [record.best] = strongest([record.best, best([...cards, ...hand.board])].filter(Boolean));
  }
}
