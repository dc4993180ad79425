// What the server keeps for features: attributes, reboosts, invitations and purchases.
import { Currency } from '../balances.mjs';
import { cashiers } from './store.mjs';
import { seatOf } from './table.mjs';

const reboosts = player => player?.currencies[Currency.reboosts] ?? 0;

function findOffer(cashierId, offerId) {
  const cashier = cashiers().store.flatMap(set => set.cashiers).find(({ id }) => id === cashierId);
  return cashier?.offers.find(({ id }) => id === offerId);
}

export const events = {
  set_player_attribute({ key, value }, { player }) {
    if (player && key) player.attributes[key] = value;
    return { set_player_attribute: { key, value } };
  },

  // Fills up what he has at the table before the next hand, from his own chips.
  reboost(request, session) {
    const { player } = session, seat = seatOf(session);
    const refuse = (code, error, message) => ({ reboost: { error: { code, error, message } } });
    if (!reboosts(player)) return refuse(403, 'no_reboosts', 'No reboosts left');
    if (seat?.willReboost) return refuse(409, 'active', 'Reboost is already active');
    if (player.currencies[Currency.chips] === 0) return refuse(61, 'no_money', 'You have no chips for a reboost');
    player.currencies[Currency.reboosts] -= 1;
    if (seat) seat.willReboost = true;
    return { reboost: { reboostAmount: reboosts(player) } };
  },
  set_auto_reboost: ({ autoReboost }, { player }) => { if (player) player.isAutoReboostOn = autoReboost === true; },
  reboost_amount: (request, { player }) => ({ reboost_amount: { reboostAmount: reboosts(player) } }),
  is_reboost_available: (request, { player }) => ({ is_reboost_available: { is_available: reboosts(player) > 0 } }),

  banners: () => ({ banners: { banners: [] } }),
  banners_refresh: () => ({ banners_refresh: { banners: [] } }),

  // Every receipt is good, once.
  verify_purchase_v2({ receipt, externalId, cashier_id: cashierId, offer_id: offerId }, { player, practice }) {
    const offer = findOffer(cashierId, offerId);
    if (!player || !receipt || !offer) return { verify_purchase_v2: { error: { code: 400, error: 'bad_purchase', message: 'Unknown purchase' } } };
    const used = (practice.receipts ??= new Set()).has(receipt);
    practice.receipts.add(receipt);
    const rewards = offer.currencies.map(({ type, value }) => ({ type, amount: value }));
    if (!used) for (const { type, amount } of rewards) player.currencies[type] = (player.currencies[type] ?? 0) + amount;
    return { verify_purchase_v2: { previous_ltv: 0, purchase_data: {
      rewards, cashierId, offerId, productId: externalId, used, price: String(offer.price.amount),
    } } };
  },
};
