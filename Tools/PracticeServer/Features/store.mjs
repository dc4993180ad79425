// What the store sells.
import { Currency } from '../balances.mjs';
import { cashierOf, give, offer, soldElsewhere, tellSeller } from '../sales.mjs';
import { goldenCashier, spinGolden } from './wheels.mjs';

export const cashiers = () => ({
  store: [
    { key: 'chips', order: 1, cashiers: [cashierOf(1, 'Chips', [
      offer(1, { amount: 1.99, sku: 'chips_1' }, { chips: 100000 }),
      offer(2, { amount: 4.99, sku: 'chips_2' }, { chips: 300000, diamonds: 10 }, { view: { decoration_type: 1, decoration_color: 1 } }),
      offer(3, { amount: 19.99, sku: 'chips_3' }, { chips: 1500000, diamonds: 60 }, { view: { decoration_type: 2, decoration_color: 2 } }),
    ])] },
    { key: 'tokens', order: 2, cashiers: [cashierOf(2, 'Tokens', [
      offer(1, { type: Currency.diamonds, amount: 20 }, { elevator_tokens: 5 }),
    ])] },
  ],
});

const offers = () => [...cashiers().store.flatMap(set => set.cashiers), goldenCashier, ...soldElsewhere()].flatMap(({ id, offers }) => offers.map(offer => ({ cashierId: id, offer })));

// What the app store has to know.
export const productIds = () => [...new Set(offers().map(({ offer }) => offer.price).filter(({ type, sku }) => !type && sku).map(({ sku }) => sku))];

export const events = {
  // Every receipt is good, once.
  verify_purchase_v2({ receipt, externalId, cashier_id: cashierId, offer_id: offerId }, { player, practice }) {
    const offer = offers().find(one => one.cashierId === cashierId && one.offer.id === offerId)?.offer;
    if (!player || !receipt || !offer) return { verify_purchase_v2: { error: { code: 400, error: 'bad_purchase', message: 'Unknown purchase' } } };
    const used = (practice.receipts ??= new Set()).has(receipt);
    practice.receipts.add(receipt);
    const rewards = offer.currencies.map(({ type, value }) => ({ type, amount: value }));
    if (!used) {
      give(player, offer);
      tellSeller(cashierId, player, offer);
    }
    return { verify_purchase_v2: { previous_ltv: 0, purchase_data: {
      rewards, cashierId, offerId, productId: externalId, used, price: String(offer.price.amount),
    }, ...(cashierId === goldenCashier.id && { golden_spin_results: spinGolden(player, receipt) }) } };
  },
};
