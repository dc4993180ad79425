// What the store sells.
import { Currency } from '../balances.mjs';
import { goldenCashier, spinGolden } from './wheels.mjs';

const offer = (id, price, currencies, more = {}) => ({
  id, price: { type: 0, was_amount: 0, sku: `chips_${id}`, was_sku: '', ...price },
  currencies: Object.entries(currencies).map(([name, value]) => ({ type: Currency[name], value, was_value: 0 })),
  view: { decoration_type: 0, decoration_color: 0, sale_percentage: 0, info_text: '', dynamic_decorator_text: '', overlay: '' },
  already_purchased: 0, available_purchases: 0, isFree: false, ...more,
});

const cashier = (id, title, offers, more = {}) => ({
  id, title, offers, segments: { ids: [1], type: 'all' }, expire: 0, limit: 0, store_type: 0, current_step: 0, ...more,
});

export const cashiers = () => ({
  store: [
    { key: 'chips', order: 1, cashiers: [cashier(1, 'Chips', [
      offer(1, { amount: 1.99 }, { chips: 100000 }),
      offer(2, { amount: 4.99 }, { chips: 300000, diamonds: 10 }, { view: { decoration_type: 1, decoration_color: 1 } }),
      offer(3, { amount: 19.99 }, { chips: 1500000, diamonds: 60 }, { view: { decoration_type: 2, decoration_color: 2 } }),
    ])] },
    { key: 'tokens', order: 2, cashiers: [cashier(2, 'Tokens', [
      offer(1, { type: Currency.diamonds, amount: 20 }, { elevator_tokens: 5 }),
    ])] },
  ],
});

const offers = () => [...cashiers().store.flatMap(set => set.cashiers), goldenCashier].flatMap(({ id, offers }) => offers.map(offer => ({ cashierId: id, offer })));

// What the app store has to know.
export const productIds = () => offers().map(({ offer }) => offer.price).filter(({ type }) => !type).map(({ sku }) => sku);

export const events = {
  // Every receipt is good, once.
  verify_purchase_v2({ receipt, externalId, cashier_id: cashierId, offer_id: offerId }, { player, practice }) {
    const offer = offers().find(one => one.cashierId === cashierId && one.offer.id === offerId)?.offer;
    if (!player || !receipt || !offer) return { verify_purchase_v2: { error: { code: 400, error: 'bad_purchase', message: 'Unknown purchase' } } };
    const used = (practice.receipts ??= new Set()).has(receipt);
    practice.receipts.add(receipt);
    const rewards = offer.currencies.map(({ type, value }) => ({ type, amount: value }));
    if (!used) for (const { type, amount } of rewards) player.currencies[type] = (player.currencies[type] ?? 0) + amount;
    return { verify_purchase_v2: { previous_ltv: 0, purchase_data: {
      rewards, cashierId, offerId, productId: externalId, used, price: String(offer.price.amount),
    }, ...(cashierId === goldenCashier.id && { golden_spin_results: spinGolden(player, receipt) }) } };
  },
};
