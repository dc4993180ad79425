// The album of cards. Who wins at the tables gets a pack every few pots; other features give some with `packs`, like any reward.
import fs from 'node:fs';
import { chanceOf, oneOf } from '../chance.mjs';
import { now } from '../clock.mjs';
import { seatOf } from '../players.mjs';
import { give } from './rewards.mjs';

const BUNDLE = 'album_1', DAYS = 28, POTS_FOR_PACK = 3;
const file = new URL(`../../../Features/Album/Assets/Bundles/${BUNDLE}/AlbumClientData.json`, import.meta.url);
// Other modules give packs through this one, so it also loads for a game without the album.
const content = fs.existsSync(file) ? JSON.parse(fs.readFileSync(file)) : { cards_data: [], album_sets: [] };
const CARDS = content.cards_data, SETS = content.album_sets.map(({ set_id }) => set_id);

// How many cards, the stars that one of them has at least, and how likely a card is one that he lacks.
const PACKS = { 1: { cards: 3, stars: 1, luck: 0.35 }, 2: { cards: 4, stars: 2, luck: 0.5 }, 3: { cards: 5, stars: 3, luck: 0.65 } };
const LOOKS = { 1: 1, 2: 2, 3: 3, 12: 1 };  // pack 12 only comes with the testers' faked push
const POINTS = [0, 3, 6, 12, 25, 50];  // for a duplicate, by its stars

export const isEvent = true;
export const packs = (id, amount = 1) => ({ type: 'album_packs', amount, extra_data: { item_id: String(id) } });
const chips = amount => ({ type: 'chips', amount }), diamonds = amount => ({ type: 'diamonds', amount });
const SET_REWARDS = [[chips(50000), diamonds(5)], [chips(75000), diamonds(10)], [chips(100000), packs(1)], [chips(150000), diamonds(15)], [chips(250000), packs(2)], [chips(400000), packs(3)]];
const ALBUM_REWARDS = [chips(5000000), diamonds(250), packs(3, 3)];
const STORE = [
  { item_id: 'pack_1', price: 25, hours: 1, rewards: [packs(1)] }, { item_id: 'chips', price: 50, hours: 4, rewards: [chips(40000)] },
  { item_id: 'pack_2', price: 75, hours: 8, rewards: [packs(2)] }, { item_id: 'pack_3', price: 150, hours: 24, rewards: [packs(3)] },
];

// A new album begins every four weeks. Packs that wait are opened for that one.
const season = () => Math.floor(now() / (DAYS * 86400e3));
const endOf = number => (number + 1) * DAYS * 86400e3;

function albumOf(player) {
  if (player.album?.season !== season())
    player.album = { season: season(), cards: {}, packs: player.album?.packs ?? {}, points: 0, cooldowns: {}, pots: 0, hasStarter: player.album?.hasStarter ?? false };
  return player.album;
}

export function givePacks(player, id, amount = 1) {
  const { packs } = albumOf(player);
  packs[id] = (packs[id] ?? 0) + amount;
}

const lacks = (album, setId) => CARDS.some(card => card.set_id === setId && !album.cards[card.card_id]);
const isComplete = album => SETS.every(setId => !lacks(album, setId));

function draw(album, id, random) {
  const { cards, stars, luck } = PACKS[id];
  if (album.finds?.length) return album.finds.splice(0, cards).map(found => CARDS.find(({ card_id }) => card_id === found));
  const drawn = [];  // a pack has no card twice
  for (let i = 0; i < cards; ++i) {
    const rare = i === cards - 1 ? stars : 1;
    const others = CARDS.filter(card => card.stars_amount >= rare && !drawn.includes(card));
    const pool = others.filter(card => random() < 1 / card.stars_amount);
    const missing = pool.filter(card => !album.cards[card.card_id]);
    drawn.push(oneOf(missing.length && random() < luck ? missing : pool.length ? pool : others, random));
  }
  return drawn;
}

function unpack(player, ids, random) {
  const album = albumOf(player), before = SETS.filter(setId => lacks(album, setId)), wasComplete = before.length === 0;
  let points_received = 0;
  const results = ids.filter(id => PACKS[id] && album.packs[id] > 0 && album.packs[id]--).map(pack_id => {
    const drawn = draw(album, pack_id, random), new_cards = [];
    for (const { card_id, stars_amount } of drawn) {
      if (album.cards[card_id]) points_received += POINTS[stars_amount];
      else new_cards.push(card_id);
      album.cards[card_id] = (album.cards[card_id] ?? 0) + 1;
    }
    return { pack_id, cards_received: drawn.map(card => card.card_id), new_cards };
  });
  album.points += points_received;
  const sets_finished = before.filter(setId => !lacks(album, setId)), album_finished = !wasComplete && isComplete(album);
  const prizes = [...sets_finished.flatMap(setId => SET_REWARDS[SETS.indexOf(setId)]), ...(album_finished ? ALBUM_REWARDS : [])];
  for (const prize of prizes) give(player, prize);
  return { results, sets_finished, album_finished, points_received };
}

const pairs = amounts => Object.entries(amounts).filter(([, amount]) => amount > 0).map(([item_id, amount]) => ({ item_id, amount }));
const asset = (bundle_path, asset_name) => ({ bundle_path, asset_name, bundle_version: 1 });
const page = (picture, ...texts) => ({ generic_texts: texts, generic_images_configs: [picture] });

const economy = player => ({
  duplicate_store: STORE.map(({ hours, ...item }) => ({ ...item, cooldown_end_utc: albumOf(player).cooldowns[item.item_id] ?? 0 })),
  complete_rewards: ALBUM_REWARDS,
  card_sets: SETS.map((set_id, i) => ({ set_id, rewards: SET_REWARDS[i] })),
  metadata: { album_client_data: asset(BUNDLE, 'AlbumClientData'), info_pages_data: [
    page(asset('album_packs', 'packs/pack_2'), 'Open packs', 'Win pots at the tables: every third one brings a pack. Others come with complete sets and for duplicates.'),
    page(asset(BUNDLE, 'album/book'), 'Complete sets', 'Six cards make a set. Each set has its own prize, and the whole album the greatest.'),
    page(asset(BUNDLE, 'album/points'), 'Swap duplicates', 'Cards that you have already bring points, which buy more packs.'),
  ] },
});

const refuse = (status, message) => { throw Object.assign(new Error(message), { status }); };

export const features = { album: 1 };
export const bottomBar = { buttons: [{ button_action: 7, icon_prefab_name: 'album', button_text: 'Album', effects: [] }] };

export const rest = {
  'GET album/state': (request, { player }) => {
    const { cards, points, season, hasStarter } = albumOf(player);
    return { time_to_end_utc: endOf(season), current_cards: pairs(cards), starter_album_packs: pairs({ 2: hasStarter ? 0 : 1 }), duplicate_points: points };
  },
  'GET album/state/packs': (request, { player }) => ({ pending_packs: pairs(albumOf(player).packs) }),
  'GET album/economy': (request, { player }) => economy(player),
  'GET album/packs/starter': (request, { player }) => {
    const album = albumOf(player), gift = album.hasStarter ? [] : [packs(2)];
    album.hasStarter = true;
    for (const pack of gift) give(player, pack);
    return { packs: gift };
  },
  'POST album/unpack': (request, { player, practice }) => unpack(player, request.json().packs_ids, chanceOf(practice, 'album')),
  'POST album/exchange': (request, { player }) => {
    const album = albumOf(player), item = STORE.find(({ item_id }) => item_id === request.json().item_id);
    if (!item || album.points < item.price || album.cooldowns[item.item_id] > now()) refuse(409, 'This can’t be had now');
    album.points -= item.price;
    album.cooldowns[item.item_id] = now() + item.hours * 3600e3;
    for (const reward of item.rewards) give(player, reward);
    return { rewards: item.rewards, cooldown_end_utc: album.cooldowns[item.item_id] };
  },
  'POST album/reset': (request, { player }) => {
    const album = albumOf(player);
    if (!isComplete(album)) refuse(409, 'The album isn’t complete');
    album.cards = {};
    return economy(player);
  },

  // ---- For testers
  'POST album/cheats/packs/add': (request, { player }) => {
    for (const { pack_id, amount } of request.json().packs) givePacks(player, pack_id, amount);
    return {};
  },
  'POST album/cheats/cards/add': (request, { player }) => {
    const { cards } = albumOf(player);
    for (const id of request.json().cards_ids) cards[id] = (cards[id] ?? 0) + 1;
    return {};
  },
  'POST album/cheats/complete': (request, { player }) => {
    const { cards } = albumOf(player);
    for (const { card_id } of CARDS) cards[card_id] ??= 1;
    return {};
  },
  'POST album/cheats/reset': (request, { player }) => { delete player.album; return {}; },
};

function reward(session, pack, title) {
  give(session.player, pack);
  const subtitle = seatOf(session) ? 'It waits for you in the lobby' : 'What will be in it?';
  session.push('currency_rewards', { source: 'album', title, subtitle, rewarded_items: [pack] });
}

export function onHand(session, { won }) {
  const album = albumOf(session.player);
  if (won > 0 && ++album.pots % POTS_FOR_PACK === 0) reward(session, packs(album.pots % (POTS_FOR_PACK * 3) ? 1 : 2), 'A pack of cards!');
}

export const routes = {
  // Lists of rewards show packs wherever the player is.
  'GET /rest/album/packs': () => ({ packs_graphics: Object.entries(LOOKS).map(([pack_id, look]) => ({
    pack_id, graphics: { unpack_graphics: asset('album_packs', `Pack${look}`), rewards_graphics: asset('album_packs', `packs/pack_${look}`) },
  })) }),
  // {"pack": 3, "amount": 2, "cards": ["101"], "points": 90} for everybody; "all" leaves out the last card of each set.
  // "finds" says what is in the next packs. Whatever duplicates buy can be had again.
  'POST /practice/album': ({ practice, json }) => {
    const { pack, amount = 1, cards = [], finds, points = 50 } = json();
    const given = cards === 'all' ? CARDS.filter((card, i) => card.set_id === CARDS[i + 1]?.set_id).map(card => card.card_id) : cards;
    for (const player of practice.accounts.values()) {
      const album = albumOf(player);
      album.points += points;
      album.cooldowns = {};
      if (finds) album.finds = finds;
      for (const id of given) album.cards[id] ??= 1;
    }
    for (const session of practice.sessions) if (pack && session.player) reward(session, packs(pack, amount), 'A pack of cards!');
    return {};
  },
};
