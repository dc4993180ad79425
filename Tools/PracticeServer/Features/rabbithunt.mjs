// The rabbit hunt: what the board would have been, for who sat at a hand that ended early.
import { roomOf, seatOf } from '../players.mjs';
import { Stage } from './Poker/table.mjs';

const FREE_USES = 1;  // for a new player

const isFree = player => (player.hunts ?? 0) < FREE_USES;
const costAt = ({ stakes }) => stakes.bb * 2;
const priceFor = (player, table) => ({
  price: costAt(table), is_next_free_use: isFree(player),
  price_text: isFree(player) ? 'FREE' : costAt(table) < 1000 ? String(costAt(table)) : `${costAt(table) / 1000}K`,
});
const refuse = message => ({ rabbit_hunt_use: { feature_enabled: true, error: { code: 403, error: 'no_hunt', message } } });

export const login = () => ({ lobby_data: {
  rabbit: { metadata: { bundle_name: 'rabbit_hunt', bundle_version: 1, button_interactable_time: 3.5 } },
} });

export const events = {
  rabbit_hunt_get_state(request, session) {
    const table = seatOf(session)?.table;
    return { rabbit_hunt_get_state: { feature_enabled: Boolean(table), price_metadata: table ? priceFor(session.player, table) : {} } };
  },

  rabbit_hunt_use(request, session) {
    const seat = seatOf(session), { player, practice } = session;
    const { table } = seat ?? {};
    const own = table?.hand?.players.find(one => one.seat === seat);
    if (!own || table.stage < Stage.winners || table.hand.board.length === 5) return refuse('There is nothing to look for');
    if (!isFree(player)) {
      if (seat.chips < costAt(table)) return refuse('You need more chips');
      roomOf(practice).spendChips(seat, costAt(table));
    }
    player.hunts = (player.hunts ?? 0) + 1;
    table.isLookedAt = true;
    return { rabbit_hunt_use: { feature_enabled: true, price_metadata: priceFor(player, table), cards: table.hand.cards.board } };
  },
};
