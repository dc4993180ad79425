// The banners: a deal, a gift, a link, the weekend's offers, and those of other features.
import { pngOf } from '../drawn.mjs';
import { midnight, now, secondsTo, today } from '../clock.mjs';
import { cashierOf, giveOffer, offer, sell } from '../sales.mjs';
import pictures from './Banners/pictures.mjs';
import { recordOf } from './Poker/records.mjs';
import { STAKES } from './Poker/stakes.mjs';
import { trailBanner } from './offers.mjs';
import { storeBanners } from './store.mjs';

const HOUR = 3600, FOLDER = 'practice';

let round = 0; // all begin anew with each
function stateOf(player) {
  const day = `${today()} ${round}`;
  if (player.banners?.day !== day) player.banners = { day, done: new Set(), seen: new Set(), since: now() };
  return player.banners;
}

// What the same price gave before.
const was = (one, value) => {
  one.currencies[0].was_value = value;
  return one;
};
const once = id => player => void stateOf(player).done.add(id);

const treasure = sell(cashierOf(80, 'Treasure deal', [
  was(offer(1, { amount: 4.99, sku: 'chips_2' }, { chips: 600000 }), 300000),
]), once('treasure'));

const weekend = sell(cashierOf(81, 'Weekend', [
  offer(1, {}, { chips: 15000, diamonds: 5 }, { isFree: true, available_purchases: 1 }),
  was(offer(2, { amount: 1.99, sku: 'chips_1' }, { chips: 200000, diamonds: 10 }, { view: { decoration_type: 4 } }), 100000),
  was(offer(3, { amount: 9.99, sku: 'chips_3' }, { chips: 1400000, diamonds: 60, reboosts: 2 }, { view: { decoration_type: 6, decoration_color: 1 } }), 700000),
].map((one, i) => {
  one.currencies[0].level = 2 + 2 * i; // ever larger piles
  return one;
})), (player, { id }) => { const { bought = {} } = stateOf(player); stateOf(player).bought = { ...bought, [id]: (bought[id] ?? 0) + 1 }; });

// One step after the other, on every other one a gift.
const ladder = sell(cashierOf(82, 'Gem ladder', [
  offer(1, {}, { diamonds: 5 }, { isFree: true, available_purchases: 1 }),
  offer(2, { amount: 0.99, sku: 'diamonds_1' }, { diamonds: 60 }),
  offer(3, {}, { chips: 20000 }, { isFree: true, available_purchases: 1 }),
  offer(4, { amount: 4.99, sku: 'diamonds_2' }, { diamonds: 350, reboosts: 1 }),
  offer(5, {}, { diamonds: 40 }, { isFree: true, available_purchases: 1 }),
]), (player, { id }) => climb(player, id));

function climb(player, id) {
  const state = stateOf(player);
  state.step = Math.max(state.step ?? 0, id);
  if (state.step >= ladder.offers.length) state.done.add('ladder');
}

const PRIZES = [{ type: 1, amount: 20000 }, { type: 10, amount: 10 }, { type: 4, amount: 1 }]; // chips, diamonds, a spin

const drawn = name => ({ path: FOLDER, small_icon: `${name}_icon.png`, bg_image: `${name}.png`, header_image: `${name}_title.png`, close_image: 'close.png' });

// By name, what each says beside the time that it has left.
const BANNERS = {
  treasure: () => ({
    id: 60, type: 'purchase', ...drawn('treasure'), cta_image: 'buy.png', order: 40, hours: 5, cashier: { key: 'treasure', order: 1, cashiers: [treasure] },
    extra: { po_badge: { bg: 'badge.png', num: '2x', liner: 'chips' }, info: 'Twice the chips, once a day. They are yours at once.' },
  }),
  gift: () => ({ id: 61, type: 'reward', ...drawn('gift'), cta_image: 'collect.png', order: 30, hours: 24, prizes: PRIZES }),
  weekend: player => ({
    id: 62, type: 'dynamic_banner', path: FOLDER, small_icon: 'weekend_icon.png', order: 20, hours: 31,
    cashier: { key: 'weekend', order: 1, cashiers: [{ ...weekend, offers: weekend.offers.map(one => ({ ...one, already_purchased: stateOf(player).bought?.[one.id] ?? 0 })) }] },
    extra: {
      bundle_name: 'banner_weekend', prefab_name: 'Weekend', bundle_version: 1, banner_type: 'decoy_offer',
      info: 'The gift is yours once a day. The two deals can be bought as often as you like.', tooltip_duration: 4,
      next_bundles: [{ bundle_path: 'banner_weekend', bundle_version: 1 }],
      texts: [{ key: 'title', value: 'Weekend in the city' }, { key: 'subtitle', value: 'Three deals, one of them on the house' }],
      images: [{ key: 'scene', value: 'weekend.png' }],
    },
  }),
  ladder: player => ({
    id: 67, type: 'dynamic_banner', path: FOLDER, small_icon: 'ladder_icon.png', order: 15, hours: (midnight() - stateOf(player).since) / 3600e3, current_step: stateOf(player).step ?? 0,
    cashier: { key: 'ladder', order: 1, cashiers: [ladder] },
    extra: {
      bundle_name: 'banner_ladder', prefab_name: 'Ladder', bundle_version: 1, banner_type: 'rolling_offer',
      info: 'Take one step after the other. Each one unlocks the next.', tooltip_duration: 4,
      next_bundles: [{ bundle_path: 'banner_ladder', bundle_version: 1 }],
      texts: [{ key: 'title', value: 'Gem ladder' }, { key: 'subtitle', value: 'Every other step is a gift' }],
      images: [{ key: 'icon', value: 'ladder_icon.png' }],  // a banner without any is never shown
    },
  }),
  club: () => ({
    id: 63, type: 'link', ...drawn('club'), cta_image: 'go.png', order: 10, hours: 72,
    extra: { url: 'https://example.com/club', queries: ['cid'] },
  }),
  // These come only when they are asked for.
  seat: () => ({ id: 64, type: 'action', ...drawn('club'), cta_image: 'go.png', order: 10, hours: 72, extra: { action_type: 'quick_join' } }),
  table: () => ({ id: 70, type: 'action', ...drawn('club'), cta_image: 'go.png', order: 10, hours: 72, extra: { action_type: 'quick_join', action_extra: String(STAKES[0].tableId) } }),
  unknown: () => ({ id: 71, type: 'action', ...drawn('club'), cta_image: 'go.png', order: 10, hours: 72, extra: { action_type: 'of_a_later_version' } }),
  shop: () => ({ id: 65, type: 'action', ...drawn('treasure'), cta_image: 'go.png', order: 10, hours: 72, extra: { action_type: 'open_store' } }),
  missions: () => ({ id: 69, type: 'action', ...drawn('treasure'), cta_image: 'go.png', order: 10, hours: 72, extra: { action_type: 'open_daily_missions', action_extra: 'Default' } }),
  ride: () => ({ id: 68, type: 'action', ...drawn('club'), cta_image: 'go.png', order: 10, hours: 72, extra: { action_type: 'open_elevator', custom_trigger: 'elevator' } }),
  phone: () => ({ id: 66, type: 'action', ...drawn('club'), cta_image: 'go.png', order: 10, hours: 72, extra: { action_type: 'add_phone' } }),
};
const SHOWN = ['treasure', 'gift', 'weekend', 'ladder', 'club'];

// The first evening belongs to the game; offers wait in their icons.
const knowsTheGame = player => recordOf(player).hands >= 10;
const usual = ({ settings }) => ({ shown: SHOWN, opens: settings.quiet ? [] : ['treasure'] });

function bannersOf(player, practice) {
  if (!player) return [];
  const { shown, opens, seconds } = practice.banners ?? (knowsTheGame(player) ? usual(practice) : { shown: SHOWN, opens: [] });
  const { done, seen, since } = stateOf(player);
  const own = shown.filter(name => BANNERS[name] && !done.has(name)).map(name => {
    const { hours, ...banner } = BANNERS[name](player);
    return {
      location: 'all', closable: 1, show_timer: true, show_in_private: true, claim_count: 0, max_claims: 1,
      lobby_auto_open: opens.includes(name) && !seen.has(banner.id),
      expire: secondsTo(since + 1000 * (seconds ?? hours * HOUR)), ...banner,
    };
  }).filter(({ expire }) => expire > 0);
  const trail = trailBanner(player);
  return [...own, ...(trail ? [{ path: FOLDER, small_icon: 'trail_icon.png', header_image: 'trail_title.png', order: 5, ...trail }] : []),
    ...storeBanners(player, practice)];
}

// Of those that run.
export const idsOf = (player, practice) => ({ banners: bannersOf(player, practice).map(({ id }) => id) });
const nameOf = id => Object.keys(BANNERS).find(name => BANNERS[name]({}).id === Number(id));

export const login = () => ({ lobby_data: { lobby_icons: [{ icon: 'banners', container: 'left', index: 20 }] } });
export const onClock = ({ player, practice, push }) => { push('banners', { banners: bannersOf(player, practice) }); };

export const events = {
  banners: (request, { player, practice }) => ({ banners: { banners: bannersOf(player, practice) } }),
  banners_refresh: (request, { player, practice }) => ({ banners_refresh: idsOf(player, practice) }),

  banner_view({ banner_id: id }, { player }) {
    if (player) stateOf(player).seen.add(Number(id));
    return { banner_view: { banner_id: Number(id), auto_open: false } };
  },

  banner_claim({ banner_id: id }, { player }) {
    if (!player) return;
    const name = nameOf(id), isGift = name === 'gift', { done } = stateOf(player);
    if (isGift && done.has('gift')) return { banner_claim: { ok: false, banner: Number(id), error: { code: 409, error: 'claimed', message: 'You have taken this gift already' } } };
    if (isGift || name === 'phone') done.add(name);
    if (isGift) {
      giveOffer(player, { currencies: PRIZES.map(({ type, amount }) => ({ type, value: amount })) });
    }
    return { banner_claim: { ok: true, banner: Number(id), claim_count: 1, auto_open: false, rewards_new_format: isGift ? PRIZES : [] } };
  },
};

// The free offers of the dynamic banners.
export function claimBannerGift(player, cashierId, id) {
  const { bought = {}, step = 0 } = stateOf(player), isLadder = cashierId === ladder.id;
  const gift = (isLadder ? ladder : weekend).offers.find(one => one.isFree && one.id === id);
  const isThere = gift && (isLadder ? id === step + 1 : !bought[id]);
  if (!isThere) return { error: { code: 409, error: 'claimed', message: 'You have taken this gift already' } };
  if (isLadder) climb(player, id);
  else stateOf(player).bought = { ...bought, [id]: 1 };
  giveOffer(player, gift);
  return { claimed_rewards: gift.currencies.map(({ type, value }) => ({ type, amount: value })) };
}

export const routes = {
  'GET /DirectAssets/practice/*': ({ rest }) => (Object.hasOwn(pictures, rest) ? pngOf(pictures[rest]) : undefined),
  // {"shown": ["treasure", "gift", "weekend", "club"], "opens": ["gift"], "seconds": 60}: from now on, and as if nobody had
  // used any of them.
  'POST /practice/banners': ({ practice, json }) => {
    practice.banners = { ...usual(practice), ...json() };
    ++round;
    for (const session of practice.sessions) if (session.player) onClock(session);
    return practice.banners;
  },
};
