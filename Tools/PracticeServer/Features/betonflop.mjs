// Bet the flop: what is bet while the round before it goes on is taken when that is over, and paid out with the flop.
import { Currency } from '../balances.mjs';
import { seatOf } from '../players.mjs';
import { Stage } from './Poker/table.mjs';

const RANKS = 'A23456789TJQKA';
const all = (cards, isSo) => (cards.every(isSo) ? cards : []);
const isStraight = cards => [...RANKS].some((_, i) => i + 3 <= RANKS.length && cards.every(card => RANKS.slice(i, i + 3).includes(card[0])))
  && new Set(cards.map(card => card[0])).size === 3;

// Each line pays out about 94 of 100 chips. `cards` are those that make it win.
const LINES = [
  { id: 1, title: 'All red', multiplier: 8, cards: flop => all(flop, card => 'HD'.includes(card[1])) },
  { id: 2, title: 'All black', multiplier: 8, cards: flop => all(flop, card => 'SC'.includes(card[1])) },
  { id: 3, title: 'Pair', multiplier: 5.5, cards: flop => flop.filter(card => flop.some(other => other !== card && other[0] === card[0])) },
  { id: 4, title: 'One suit', multiplier: 18, cards: flop => all(flop, card => card[1] === flop[0][1]) },
  { id: 5, title: 'Straight', multiplier: 27, cards: flop => (isStraight(flop) ? flop : []) },
];
const UNITS = [0.5, 1, 2, 5, 10];  // big blinds
const refuse = message => ({ bet_on_flop_v2: { isEnabled: true, error: { code: 400, error: 'bad_bet', message } } });

export const miniGames = ({ player }, { stakes }) => ({ bet_on_flop: {
  enabled: true, bundle_id: 'bet_on_flop', bundle_version: 1, configuration_id: 1, enabled_in_empty_table: false,
  arrangement: Object.fromEntries(LINES.map(({ id, title, multiplier }) => [`line_${id}`, { id, title, multiplier }])),
  bet_units: UNITS.map(blinds => blinds * stakes.bb), free_bet: stakes.bb, freeBetsCount: player.currencies[Currency.btf] ?? 0,
  instructions: [
    'Guess the three cards of the flop.',
    'Tap a line to bet on it, as often as you like.',
    'A right guess pays your bet times its number.',
    'Bets come from your balance, not from the table.',
    'Free bets are used before your chips.',
  ],
  disable_time: 5, shake_limit: 10,
} });

const pay = table => {
  for (const { player, won } of table.flopBets?.splice(0) ?? []) table.room.pay(player, won);
};

export const onStage = table => {
  const isClosing = table.stage === Stage.bets && table.hand.street === 0;
  if (!isClosing) return table.stage === Stage.deal || pay(table);
  const type = table.hand.isOver && !table.hand.isRunOut ? 'bet_on_flop_canceled' : 'bet_on_flop_closed';
  for (const { session } of table.watching)
    session.push('tableNotice', { notice_data: { type }, gameId: table.id, gameNo: table.gameNo });
};

export const events = {
  bet_on_flop_v2({ gameId, gameNo, bets }, session) {
    const { player } = session, table = seatOf(session)?.table;
    if (table?.id !== gameId || table.gameNo !== gameNo || table.hand?.street !== 0) return refuse('The flop is open already');
    const isFair = ({ id, amount, freeBets }) => LINES.some(line => line.id === id)
      && [amount, freeBets].every(number => Number.isSafeInteger(number) && number >= 0);
    if (!Array.isArray(bets) || !bets.every(isFair) || new Set(bets.map(({ id }) => id)).size < bets.length) return refuse('There is no such bet');
    const chips = bets.reduce((sum, { amount }) => sum + amount, 0), free = bets.reduce((sum, { freeBets }) => sum + freeBets, 0);
    table.flopBets ??= [];
    if (table.flopBets.some(bet => bet.player === player)) return refuse('You have bet already');
    if (chips > player.currencies[Currency.chips] || free > (player.currencies[Currency.btf] ?? 0)) return refuse('You have too few chips');
    table.room.pay(player, -chips);
    if (free > 0) player.currencies[Currency.btf] -= free;

    const flop = table.hand.cards.board.slice(0, 3);
    const results = bets.map(({ id, amount, freeBets }) => {
      const { title, multiplier, cards } = LINES.find(line => line.id === id);
      const won = cards(flop);
      return {
        betTypeId: id, title, multiplier, betAmount: amount, freeBetsAmount: freeBets, cards: won,
        winAmount: won.length > 0 ? Math.floor((amount + freeBets * table.stakes.bb) * multiplier) : 0,
      };
    });
    table.flopBets.push({ player, won: results.reduce((sum, { winAmount }) => sum + winAmount, 0) });
    return { bet_on_flop_v2: { cid: player.cid, gameId, gameNo, bets, isEnabled: true, results } };
  },
};
