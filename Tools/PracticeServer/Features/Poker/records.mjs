// What people have played and won so far, for their cards.
import { Currency } from '../../balances.mjs';
import { best, strongest } from './cards.mjs';

export const recordOf = person => (person.record ??= { hands: 0, wins: 0, folds: [0, 0, 0, 0], pot: 0, chips: 0 });

// After its winners have been paid. Returns what each of the people did, with his session.
export function remember({ players, board }) {
  return players.filter(({ seat }) => !seat.bot).map(({ seat, cards, paid, won, hasFolded, foldedOn }) => {
    const record = recordOf(seat.person);
    ++record.hands;
    if (won > 0) ++record.wins;
    record.pot = Math.max(record.pot, won);
    record.chips = Math.max(record.chips, seat.person.currencies[Currency.chips] + seat.chips);
    if (hasFolded) ++record.folds[foldedOn];
    const made = !hasFolded && board.length > 0 ? best([...cards, ...board]) : undefined;
    if (made) [record.best] = strongest([record.best, made].filter(Boolean));
    return [seat.session, { bet: paid, won, cards, board, made, hasFolded }];
  });
}
