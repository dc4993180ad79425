// What the store sells: chips and diamonds, at times in a sale, or for who has a coupon.
import { Currency } from '../balances.mjs';
import { cashierOf, giveOffer, offer, soldElsewhere, tellSeller } from '../sales.mjs';
import { element } from '../topbars.mjs';
import { idsOf } from './banners.mjs';

const HOUR = 3600, SALE = 50, COUPON = 25; // percent more
const VIP = [10, 15, 25, 35, 40]; // percent less, by tier
const VIP_TIERS = ['Bronze', 'Silver', 'Gold', 'Diamond'].map((name, id) => ({ id, description: `${name}: ${VIP[id]}% off in the store` }));
const Decoration = { popular: 1, best: 2, was: 4, sale: 8 }, Colour = { red: 0, purple: 1, yellow: 2 };

// price, chips, diamonds, picture, decoration
const CHIPS = [
  [1.99, 100000, 3, 2], [4.99, 300000, 10, 3, 'popular'], [9.99, 700000, 25, 4], [19.99, 2500000, 60, 6, 'best'],
  [29.99, 3000000, 100, 4], [49.99, 5500000, 200, 5], [99.99, 12000000, 500, 6],
];
const DIAMONDS = [[0.99, 40, 2], [4.99, 250, 3, 'popular'], [9.99, 600, 5]];

const withLevel = (made, level) => { made.currencies[0].level = level; return made; };
const look = decoration => ({ decoration_type: Decoration[decoration] ?? 0, decoration_color: decoration === 'best' ? Colour.yellow : Colour.red });

// `more` percent for the same price.
const chips = (more = 0, decoration = 0, limit = 0) => CHIPS.map(([amount, value, diamonds, level, mark], i) => {
  const made = withLevel(offer(i + 1, { amount, sku: `chips_${i + 1}` }, { chips: value * (1 + more / 100), ...(diamonds && { diamonds }) },
    { view: { ...look(mark), sale_percentage: more }, available_purchases: limit }), level);
  if (more) made.currencies[0].was_value = value;
  if (more && mark !== 'best') made.view.decoration_type = 0;
  made.view.decoration_type |= decoration;
  return made;
});
const diamonds = () => DIAMONDS.map(([amount, value, level, mark], i) =>
  withLevel(offer(i + 1, { amount, sku: `diamonds_${i + 1}` }, { diamonds: value }, { view: look(mark) }), level));

const regular = () => cashierOf(1, 'Chips', chips(), { prefab_name: 'regular' });
const gems = () => cashierOf(2, 'Diamonds', diamonds(), { prefab_name: 'regular' });
const sale = () => cashierOf(3, 'Chips', chips(SALE, Decoration.was | Decoration.sale, 1).slice(0, 4),
  { prefab_name: 'sale', ribbon: 'sale', store_type: 2, expire: 2 * HOUR, info_text: 'Each offer once, for two hours.' });
const coupon = () => cashierOf(4, 'Chips', chips(COUPON, Decoration.was), {
  prefab_name: 'coupon', store_type: 1, expire: HOUR, limit: 1,
  pre_apply_text: `${COUPON}% more chips\nwith your next purchase · {0}`, post_apply_text: `${COUPON}% more chips · {0}`,
});

// The app store knows each tier's prices as products of their own.
const vipPrice = (price, tier) => VIP[tier] ? {
  ...price, amount: Math.round(price.amount * (100 - VIP[tier])) / 100, sku: `${price.sku}_vip${tier}`, was_amount: price.amount, was_sku: price.sku,
} : price;

// At his price, and with what he has bought of it.
const soldTo = (player, { settings }) => cashier => {
  for (const one of cashier.offers) {
    one.already_purchased = player?.bought?.[`${cashier.id}_${one.id}`] ?? 0;
    one.price = vipPrice(one.price, settings.vip);
  }
  return cashier;
};
const setOf = (key, order, player, practice, ...cashiers) => ({ key, order, cashiers: cashiers.map(soldTo(player, practice)) });
const stateOf = practice => (practice.store ??= { sale: false, coupon: false, empty: false });

const cashiersFor = (player, practice) => {
  const { coupon: hasCoupon, empty } = stateOf(practice);
  return { store: empty ? [] : [setOf('chips', 1, player, practice, regular(), ...(hasCoupon ? [coupon()] : [])), setOf('diamonds', 2, player, practice, gems())] };
};

export const login = ({ player, practice }) => ({
  cashiers: cashiersFor(player, practice),
  login_data: {
    vip: { current_tier: Number(practice.settings.vip ?? -1), factor: 1, tiers: VIP_TIERS, bundle_name: 'vip', bundle_version: 1 },
    topbar_config: { store_topbar_elements: [element('chips', { character_limit: 9 }), element('diamonds')] },
  },
});

// What the list of banners says of the store: a sale and a coupon change it while the game runs.
export const storeBanners = (player, practice) => {
  const state = stateOf(practice);
  const banner = (id, type, cashier) => ({ id, type, location: 'none', order: -1, expire: cashier.expire, cashier: setOf('chips', 1, player, practice, cashier) });
  return [...(state.sale ? [banner(901, 'sale', sale())] : []), ...(state.coupon ? [banner(902, 'coupon', coupon())] : [])];
};

const inStore = () => [regular(), gems(), sale(), coupon()];
const offersOf = cashiers => cashiers.flatMap(({ id, offers }) => offers.map(offer => ({ cashierId: id, offer })));

// What the app store has to know.
const productIds = () => {
  const prices = offersOf([...inStore(), ...soldElsewhere()]).map(({ offer }) => offer.price);
  const forVips = offersOf(inStore()).flatMap(({ offer }) => VIP.map((_, tier) => vipPrice(offer.price, tier)));
  return [...new Set([...prices, ...forVips].filter(({ type, sku }) => !type && sku).map(({ sku }) => sku))];
};

export const events = {
  // Every receipt is good, once.
  verify_purchase_v2({ receipt, externalId, cashier_id: cashierId, offer_id: offerId }, session) {
    const { player, practice } = session;
    const granted = (practice.receipts ??= new Map()), before = granted.get(receipt);
    // Whoever asks again may not know any more what it was for.
    if (before) return { verify_purchase_v2: { ...before, purchase_data: { ...before.purchase_data, used: true } } };
    const cashiers = [...inStore().map(soldTo(player, practice)), ...soldElsewhere()];
    const offer = offersOf(cashiers).find(one => one.cashierId === cashierId && one.offer.id === offerId)?.offer;
    if (!player || !receipt || !offer) return { verify_purchase_v2: { error: { code: 400, error: 'bad_purchase', message: 'Unknown purchase' } } };
    const id = `${cashierId}_${offerId}`;
    (player.bought ??= {})[id] = (player.bought[id] ?? 0) + 1;
    const { gains = offer.currencies, ...more } = tellSeller(cashierId, player, offer, session) ?? {};
    giveOffer(player, { currencies: gains });
    const answer = { previous_ltv: player.spent ?? 0, purchase_data: {
      rewards: gains.map(({ type, value }) => ({ type, amount: value })),
      cashierId, offerId, productId: externalId, used: false, price: String(offer.price.amount),
    }, ...more };
    player.spent = answer.previous_ltv + offer.price.amount;
    granted.set(receipt, answer);
    return { verify_purchase_v2: answer };
  },
};

// {"sale": true, "coupon": true} at once, {"empty": true} from the next login on.
export const routes = {
  'GET /api/skus': () => ({ product_ids: productIds() }),
  'POST /practice/store': ({ practice, json }) => {
    Object.assign(stateOf(practice), json());
    for (const session of practice.sessions) session.push('banners_refresh', idsOf(session.player, practice));
    return stateOf(practice);
  },
  // {"reward": 2500, "type": "invite"}: chips for everybody, who finds them when he comes to the lobby.
  'POST /practice/reward': ({ practice, json }) => {
    const { reward, type = 'reward' } = json();
    for (const player of practice.accounts?.values() ?? []) (player.inbox ??= []).push({
      id: (practice.lastInboxItem = (practice.lastInboxItem ?? 0) + 1), sender: '', displayName: '', avatar: '', reward, type,
    });
    return {};
  },
};
