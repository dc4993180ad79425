// The slot machine at the tables: five cards from a whole deck, paid by the hand that they make. It gives back 91 of
// 100 chips.
import { Currency } from '../balances.mjs';
import { chanceOf } from '../chance.mjs';
import { roomOf } from '../players.mjs';
import { best, deal } from './Poker/cards.mjs';
import { STAKES } from './Poker/stakes.mjs';

// By the rank of the hand; `cards` are those that make it.
const HANDS = [
  { rank: 10, hand: 'royal_flush', display_name: 'Royal flush', multiplier: 2500, cards: 5 },
  { rank: 9, hand: 'straight_flush', display_name: 'Straight flush', multiplier: 500, cards: 5 },
  { rank: 8, hand: 'four', display_name: 'Four of a kind', multiplier: 100, cards: 4 },
  { rank: 7, hand: 'full_house', display_name: 'Full house', multiplier: 40, cards: 5 },
  { rank: 6, hand: 'flush', display_name: 'Flush', multiplier: 25, cards: 5 },
  { rank: 5, hand: 'straight', display_name: 'Straight', multiplier: 20, cards: 5 },
  { rank: 4, hand: 'three', display_name: 'Three of a kind', multiplier: 6, cards: 3 },
  { rank: 3, hand: 'two_pair', display_name: 'Two pair', multiplier: 3, cards: 4 },
  { rank: 2, hand: 'pair', display_name: 'Pair', multiplier: 1, cards: 2 },
];
const NO_CHIPS = 39;
const FREE_SPINS = 3;  // for a new player
const MULTIPLIERS = [0.5, 1, 2, 5, 10];

const config_data = {
  metadata: {
    slot_id: 'reelvane', slot_bundle_name: 'reelvane', slot_bundle_ver: 1,
    button_text: 'Slots', button_free_spins_text: 'Free spins', spin_length: 1, paytable_auto_close: 6,
    latest_win_text: 'Won', good_luck_text: 'Good luck!', free_spins_text: 'Free spin', total_bet_text: 'Bet',
    win_frame_blinks: 3, win_frame_blink_frequency: 0.18, quick_close_delay: 0.15, slot_pre_animation_delay: 0.3,
    slot_request_timeout: 6, paytable_text: '{0}: a free spin is worth {1}. Pays times the bet',
  },
  paytable: HANDS.map(({ hand, display_name, multiplier }) => ({ hand, display_name, multiplier })),
  tables: STAKES.map(({ tableId, bb }) => ({ tableId, bet: bb, free_bet: bb, multipliers: MULTIPLIERS })),
  hash: 'reelvane-1',
};

const stateOf = player => (player.slots ??= { free_spins: FREE_SPINS, latest_win: 0 });

export const login = ({ player }, request) => ({ lobby_data: { reelvane: {
  enabled: true, user_data: { free_spins: stateOf(player).free_spins, latest_win: stateOf(player).latest_win },
  config_data: request?.sp_hash === config_data.hash ? { hash: '' } : config_data,
} } });

const sorted = ({ cards, rank }) => (rank === 5 || rank === 6 || rank >= 9 ? cards
  : cards.toSorted((a, b) => count(cards, b) - count(cards, a) || (a < b ? -1 : 1)));
const count = (cards, card) => cards.filter(other => other[0] === card[0]).length;

export const events = {
  // A spin that is asked for again is the same one, and paid once.
  reelvane_do_spin({ bet, spin_id: id, table_id: tableId }, { player, practice }) {
    const slots = stateOf(player);
    if (id && slots.last?.id === id) return slots.last.reply;
    const table = config_data.tables.find(one => one.tableId === tableId);
    const refuse = (code, message) => ({ reelvane_spin: { error: { code, error: 'no_spin', message } } });
    if (!table?.multipliers.some(multiplier => Math.trunc(multiplier * table.bet) === bet)) return refuse(400, 'There is no such bet');
    const isFree = slots.free_spins > 0;
    if (!isFree && player.currencies[Currency.chips] < bet) return refuse(NO_CHIPS, 'You need more chips');
    if (isFree) --slots.free_spins;
    else roomOf(practice).pay(player, -bet);
    const wished = practice.slotHand;
    practice.slotHand = undefined;
    const made = best(deal([], chanceOf(practice, 'reelvane'), { board: wished }).board);
    const isRoyal = made.rank === 9 && ['T', 'A'].every(rank => made.cards.some(card => card[0] === rank));
    const pays = HANDS.find(({ rank }) => rank === (isRoyal ? 10 : made.rank));
    const win = pays ? pays.multiplier * (isFree ? table.free_bet : bet) : 0;
    roomOf(practice).pay(player, win);
    slots.latest_win = win;
    const reply = { [isFree ? 'reelvane_free_spin' : 'reelvane_spin']: {
      free_spins: slots.free_spins, win, winText: pays?.display_name ?? '', hand_data: { hand: sorted(made), highlighted: pays?.cards ?? 0 },
    } };
    slots.last = { id, reply };
    return reply;
  },
  get_reelvane: (request, session) => ({ reelvane: login(session, request).lobby_data.reelvane }),
};

// {"hand": "AS AH KD KC 2S"} is what the next spin stops on; {"free": 0} says how many free spins everybody has.
export const routes = {
  'POST /practice/slots': ({ practice, json }) => {
    const { hand, free } = json();
    practice.slotHand = hand;
    for (const session of practice.sessions) {
      if (free === undefined || !session.player) continue;
      stateOf(session.player).free_spins = free;
      session.push('reelvane', login(session).lobby_data.reelvane);
    }
    return {};
  },
};
