// Cashiers and their offers. Features that sell outside of the store list theirs, so that purchases of them are granted.
// What the function returns goes with the answer about the purchase, but for `gains`, which he gets in place of what the
// offer lists:
//
//   const cashier = sell(cashierOf(70, 'Chips', [offer(1, { amount: 1.99, sku: 'chips_1' }, { chips: 150000 })]),
//     (player, offer, session) => { ++player.step; });
import { Currency } from './balances.mjs';

export const offer = (id, price, currencies, { view, ...more } = {}) => ({
  id, price: { type: 0, was_amount: 0, sku: '', was_sku: '', ...price },
  currencies: Object.entries(currencies).map(([name, value]) => ({ type: Currency[name], value, was_value: 0 })),
  view: {
    decoration_type: 0, decoration_color: 0, sale_percentage: 0, info_text: '', dynamic_decorator_text: '', overlay: '', ...view,
  },
  already_purchased: 0, available_purchases: 0, isFree: false, ...more,
});

export const cashierOf = (id, title, offers, more = {}) => ({
  id, title, offers, segments: { ids: [1], type: 'all' }, expire: 0, limit: 0, store_type: 0, current_step: 0, ...more,
});

const sales = new Map();

export function sell(cashier, bought = () => {}) {
  sales.set(cashier.id, { cashier, bought });
  return cashier;
}
export const soldElsewhere = () => [...sales.values()].map(({ cashier }) => cashier);
export const tellSeller = (cashierId, ...purchase) => sales.get(cashierId)?.bought(...purchase);

export function giveOffer(player, offer) {
  for (const { type, value } of offer.currencies) player.currencies[type] = (player.currencies[type] ?? 0) + value;
}
