// What a player is offered who has run out of something, and a trail of offers with gifts among them.
import { Currency, balances } from '../balances.mjs';
import { midnight, secondsTo, sleep, today } from '../clock.mjs';
import { roomOf, seatOf } from '../players.mjs';
import { cashierOf, giveOffer, offer, sell } from '../sales.mjs';
import { claimBannerGift } from './banners.mjs';
import { STAKES } from './Poker/stakes.mjs';

const POPULAR = 1, BEST = 2, SALE = 8;
const refuse = message => ({ error: { code: 404, error: 'no_offer', message } });

// Its main currency, with the picture of that level and what the store gives for the price.
const look = (level, one, was = 0) => {
  Object.assign(one.currencies[0], { level, was_value: was });
  return one;
};

// ---- Out of chips: a gift once a day, and better prices than in the store

const gift = look(2, offer(1, {}, { chips: 25000 }, { isFree: true }));
const forChips = sell(cashierOf(70, 'Out of chips?', [
  gift,
  look(3, offer(2, { amount: 1.99, sku: 'chips_1' }, { chips: 150000 }), 100000),
  look(4, offer(3, { amount: 4.99, sku: 'chips_2' }, { chips: 450000 }, { view: { decoration_type: POPULAR } }), 300000),
  look(6, offer(4, { amount: 19.99, sku: 'chips_4' }, { chips: 3500000, diamonds: 60 }, { view: { decoration_type: BEST, decoration_color: 2 } }), 2500000),
], { prefab_name: 'out_of_chips_1/OutOfChips', bundle_version: 1 }));

const forTokens = sell(cashierOf(71, 'Need more tokens?', [offer(1, { amount: 4.99, sku: 'tokens_1' }, { elevator_tokens: 10 })]));
const forBalls = sell(cashierOf(73, 'Need more balls?', [offer(1, { amount: 4.99, sku: 'balls_1' }, { balls: 25 })]));

// Three that are enough to sit down there.
function chipsFor(player, tableId) {
  const least = STAKES.find(one => one.tableId === Number(tableId))?.tablelow ?? 0;
  const offers = forChips.offers.filter(one => one.currencies[0].value >= least && (one !== gift || player.giftDay !== today()));
  return { ...forChips, offers: offers.length > 3 ? offers.filter(one => one.id !== 2) : offers };
}

// ---- The trail. It begins anew every day. Its pictures' levels count from 0, those of cards from 1.

const trail = sell(cashierOf(72, 'Trail', [
  look(1, offer(1, {}, { chips: 10000 }, { isFree: true })),
  look(2, offer(2, { amount: 1.99, sku: 'chips_1' }, { chips: 180000, diamonds: 10 })),
  offer(3, {}, { diamonds: 15 }, { isFree: true }),
  look(4, offer(4, { amount: 4.99, sku: 'chips_2', was_amount: 9.99, was_sku: 'chips_3' }, { chips: 600000, diamonds: 30, reboosts: 2 }, { view: { decoration_type: SALE, sale_percentage: 50 } })),
  look(5, offer(5, {}, { chips: 250000, reboosts: 3 }, { isFree: true })),
]), (player, { id }) => { if (trail.offers[stepOf(player).at]?.id === id) ++stepOf(player).at; });

function stepOf(player) {
  if (player.trail?.day !== today()) player.trail = { day: today(), at: 0 };
  return player.trail;
}

// None when it has been walked to its end.
export function trailBanner(player) {
  const { at } = stepOf(player);
  if (at >= trail.offers.length) return undefined;
  return {
    id: 72, type: 'rolling_offer', location: 'all', expire: secondsTo(midnight()), show_timer: true, closable: 1,
    current_step: at, cashier: { key: 'trail', order: 1, cashiers: [trail] },
    extra: {
      rolling_offer_subtitle: 'A gift on every other step', rolling_offer_color: 'purple', tooltip_duration: 4,
      offer_info_text: 'Take the steps before this one first.',
      info: 'Take one step after the other. Each gift waits behind the offer before it.',
    },
  };
}

export const events = {
  out_of_currency({ type, table_id: tableId }, { player }) {
    const cashier = player && { [Currency.chips]: () => chipsFor(player, tableId), [Currency.elevator_tokens]: () => forTokens, [Currency.balls]: () => forBalls }[type]?.();
    return { out_of_currency: cashier ? { cashier, offer_type: 'purchase', value: 0 } : refuse('There is no offer for you') };
  },

  claim_free_offer(request, { player }) {
    if (!player || player.giftDay === today()) return { claim_free_offer: { success: false, ...refuse('You have taken today’s gift already') } };
    player.giftDay = today();
    giveOffer(player, gift);
    return { claim_free_offer: { success: true, cashier: { ...forChips, offers: [gift] } } };
  },

  claim_free_offer_v2({ offer_id: id, cashier_id: cashier }, { player }) {
    if (player && cashier !== trail.id) return { claim_free_offer_v2: claimBannerGift(player, cashier, id) };
    const step = player && stepOf(player), next = step && trail.offers[step.at];
    if (!next?.isFree || next.id !== id) return { claim_free_offer_v2: refuse('This gift isn’t there any more') };
    ++step.at;
    giveOffer(player, next);
    return { claim_free_offer_v2: { claimed_rewards: next.currencies.map(({ type, value }) => ({ type, amount: value })) } };
  },
};

// Leaves everybody with so many chips, also at the tables; there between two hands. Today's gift is there again.
async function leaveWith(practice, session, chips) {
  const { player } = session, seat = seatOf(session);
  while (seat?.table.hand && !seat.table.isClosed) await sleep(1);
  if (seat) roomOf(practice).takeChips(seat);
  player.currencies[Currency.chips] = chips;
  delete player.giftDay;
  session.push('balance_update', { currencies: balances(player) });
  seat?.table.show();
}

export const routes = {
  'POST /practice/chips': ({ practice, json }) => {
    const { chips = 0 } = json();
    for (const session of practice.sessions) if (session.player) leaveWith(practice, session, chips);
    return {};
  },
};
