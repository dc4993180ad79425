// The places that players build behind their lobby: two arenas of two chapters, each with three groups of two items.
import { Currency, balances } from '../balances.mjs';
import { diamonds, element } from '../topbars.mjs';

const PER_HAND = 1, PER_WIN = 3;

const item = (name, price) => ({ name, price: price ? { type: Currency.diamonds, amount: price, was_amount: 0, sku: '', was_sku: '' } : { type: 0, amount: 0 } });
const chapter = (name, bundle_name, groups) => ({ name, bundle_name, bundle_version: 1, item_groups: groups.map(items => ({ items: items.map(one => item(...one)) })) });
const arena = (name, book, chapters) => ({ name, chapters, arena_book_preview_bundle_name: book, arena_book_preview_bundle_version: 1 });

const ARENAS = [
  arena('Sunset Coast', 'builder_book_coast', [
    chapter('Lantern Bay', 'builder_bay', [[['Lighthouse', 5], ['Ice Cream Cart', 5]], [['Ferris Wheel', 10], ['Beach Chairs', 5]], [['Grand Hotel', 15], ['Balloon', 10]]]),
    chapter('Moonlit Garden', 'builder_garden', [[['Fountain', 10], ['Clock Tower', 10]], [['Glass House', 15], ['Rose Arch', 10]], [['Moon Palace', 25], ['Sky Lanterns', 15]]]),
  ]),
  arena('Far Horizons', 'builder_book_far', [
    chapter('Frosty Peak', 'builder_peak', [[['Ski Lodge', 15], ['Snowman', 10]], [['Great Fir', 20], ['Sleigh', 15]], [['Ice Castle', 30], ['Cable Car', 20]]]),
    chapter('Golden Oasis', 'builder_oasis', [[['Lily Pool', 20], ['Star Tower', 20]], [['Sun Gate', 25], ['Bazaar', 20]], [['Golden Palace', 40], ['Flying Carpet', 30]]]),
  ]),
];
const REWARDS = [[{ type: Currency.chips, amount: 50000 }, { type: Currency.diamonds, amount: 10 }], [{ type: Currency.chips, amount: 100000 }, { type: Currency.diamonds, amount: 20 }]];

const stateOf = player => (player.builder ??= { current_arena: 1, current_chapter: 1, current_item_group: 1, finished_in_current_item_group: [] });
const groupsOf = state => ARENAS[state.current_arena - 1]?.chapters[state.current_chapter - 1]?.item_groups ?? [];
const open = state => (groupsOf(state)[state.current_item_group - 1]?.items ?? []).filter(({ name }) => !state.finished_in_current_item_group.includes(name));
const owned = (player, type) => player.currencies[type] ?? 0;
const payable = player => open(stateOf(player)).filter(({ price: { type, amount } }) => !type || owned(player, type) >= amount).length;

// Moves on to the next group, chapter or arena once the group is built. Returns the reward, if a chapter has ended.
function advance(player) {
  const state = stateOf(player);
  if (open(state).length) return [];
  state.finished_in_current_item_group = [];
  if (state.current_item_group++ < groupsOf(state).length) return [];
  const reward = REWARDS[state.current_chapter - 1];
  for (const { type, amount } of reward) player.currencies[type] = owned(player, type) + amount;
  const isLastChapter = state.current_chapter === ARENAS[state.current_arena - 1].chapters.length;
  if (isLastChapter && state.current_arena === ARENAS.length) return (state.current_arena = -1), reward;
  state.current_item_group = 1;
  state.current_chapter = isLastChapter ? 1 : state.current_chapter + 1;
  if (isLastChapter) ++state.current_arena;
  return reward;
}

const builder = player => ({ is_active: true, arenas: ARENAS, user_state: stateOf(player) });

// Only new players get the tutorial.
function ledIn(player) {
  if (!player.isNew) player.ftue.builder ??= 1;
  return builder(player);
}

export const isEvent = true;
export const login = ({ player }) => player && {
  login_data: { topbar_config: { arena_book_topbar_elements: [element('chips', { character_limit: 9 }), { ...diamonds, show_store_button: true, popup_type: 'diamond_popup' }] } },
  lobby_data: { builder: ledIn(player) },
};

export const onHand = (session, { won }) => {
  const { player } = session;
  player.currencies[Currency.diamonds] = owned(player, Currency.diamonds) + (won > 0 ? PER_WIN : PER_HAND);
  session.push('balance_update', { currencies: balances(player).filter(({ CurrencyType }) => CurrencyType === Currency.diamonds) });
  if (payable(player) > 0) session.push('visual_indicator', { indicator_type: 'buildable_items', indicator_context: 'lobby', data: '', expire_in: 86400 });
};

export const events = {
  builder_build({ item: name }, { player }) {
    if (!player) return;
    const refuse = (code, error, message) => ({ builder_build: { error: { code, error, message } } });
    const state = stateOf(player), wanted = open(state).find(one => one.name === name);
    if (!wanted) return refuse(404, 'no_item', 'This is built already, or not open yet');
    const { type, amount } = wanted.price;
    if (type && owned(player, type) < amount) return refuse(800, 'no_diamonds', 'You need more diamonds');
    if (type) player.currencies[type] -= amount;
    state.finished_in_current_item_group.push(name);
    const reward = advance(player);
    return { builder_build: { next_state: structuredClone(state), built_item_id: name, buildable_items_count: payable(player), ...(reward.length && { reward }) } };
  },
};

export const routes = {
  // {"arena": 2, "chapter": 1, "group": 3, "diamonds": 500}: where everybody builds from his next login on.
  'POST /practice/builder': ({ practice, json }) => {
    const { arena: current_arena = 1, chapter: current_chapter = 1, group = 1, diamonds: amount } = json();
    for (const player of practice.accounts.values()) {
      player.builder = { current_arena, current_chapter, current_item_group: group, finished_in_current_item_group: [] };
      if (amount !== undefined) player.currencies[Currency.diamonds] = amount;
    }
    return {};
  },
};
