// The missions of the day. Whatever people play at the tables advances them; they give season tokens too, for which a
// module may export `onSeasonTokens = (session, amount) => ({ ... })` and so add to the answer of a collect.
import { balances, Currency } from '../balances.mjs';
import { midnight, now, today } from '../clock.mjs';
import { element, tokens } from '../topbars.mjs';
import { STAKES } from './Poker/stakes.mjs';
import { give } from './rewards.mjs';

const PRICE = { regular: 5, premium: 10 }, EXTRAS = 2;
const ROWS = ['regular', 'premium'];

// What counts for a mission in one hand.
const GAINS = {
  hands: () => 1,
  wins: ({ won }) => (won > 0 ? 1 : 0),
  chips_won: ({ won }) => won,
  flops: ({ board, hasFolded }) => (board.length > 0 && !hasFolded ? 1 : 0),
  pairs: ({ made }) => (made?.rank >= 3 ? 1 : 0),
  aces: ({ cards }) => cards.filter(card => card[0] === 'A').length,
  table: ({ won, table }, { tableId }) => (won > 0 && table.stakes.tableId === tableId ? 1 : 0),
};

const mission = (type, cap, [title, ...args], [subtitle, ...more], rewards, hidden = {}) => ({
  type, cap, progress: 0, finished: false, title: { template: title, args: args.map(String) },
  subtitle: { template: subtitle, args: more.map(String) },
  mission_rewards: Object.entries(rewards).map(([type, amount]) => ({ type, amount })), hidden,
});
const atTable = ({ tableId }) => mission('table', 1, ['Win at {0:stakes}', tableId], ['One pot is enough'],
  { chips: 15000, season_pass_tokens: 40 }, { tableId });

// One list for each place; who has collected the first gets the next.
const PLAN = () => ({
  regular: [
    [mission('hands', 10, ['Play {0} hands', 10], ['At any table'], { season_pass_tokens: 60, chips: 10000 }),
      mission('hands', 25, ['Play {0} hands', 25], ['At any table'], { season_pass_tokens: 80, chips: 25000 })],
    [mission('wins', 3, ['Win {0} pots', 3], ['However small'], { chips: 20000, season_pass_tokens: 40 }), atTable(STAKES[1])],
    [mission('chips_won', 50000, ['Win {0:kilo} chips', 50000], ['In any pots'], { diamonds: 5, season_pass_tokens: 50 })],
  ],
  premium: [
    [mission('flops', 8, ['See {0} flops', 8], ['Stay for the cards'], { chips: 60000, season_pass_tokens: 100 })],
    [mission('pairs', 3, ['Make two pair {0} times', 3], ['Or anything better'], { diamonds: 15, season_pass_tokens: 100 })],
    [mission('aces', 4, ['Get dealt {0} aces', 4], ['In your own hand'], { chips: 80000, diamonds: 10, season_pass_tokens: 120 })],
  ],
});
const EXTRA = {
  regular: () => mission('hands', 5, ['Play {0} hands', 5], ['A quick one'], { chips: 15000, season_pass_tokens: 50 }),
  premium: () => mission('wins', 2, ['Win {0} pots', 2], ['A quick one'], { chips: 60000, season_pass_tokens: 100 }),
};
const EMPTY = { type: 'EMPTY' };

function dayOf(session) {
  const { player } = session, before = player.missions;
  if (before?.day !== today()) {
    const plan = PLAN();
    player.missions = { day: today(), plan, shown: {}, extras: { regular: EXTRAS, premium: EXTRAS } };
    for (const row of ROWS) player.missions.shown[row] = plan[row].map(place => place.shift());
    const finished = ROWS.flatMap(row => before?.shown[row] ?? []).filter(mission => mission.finished);
    if (finished.length > 0) payLate(session, finished);
  }
  return player.missions;
}

// Returns what the season says about its tokens.
function pay(session, rewards) {
  for (const reward of rewards) give(session.player, reward);  // which knows no tokens
  return session.practice.gather('onSeasonTokens', session, rewards.find(({ type }) => type === 'season_pass_tokens')?.amount ?? 0);
}

// What was finished before midnight is the player's, collected or not.
function payLate(session, missions) {
  const sums = {};
  for (const { type, amount } of missions.flatMap(mission => mission.mission_rewards)) sums[type] = (sums[type] ?? 0) + amount;
  const rewards = Object.entries(sums).map(([type, amount]) => ({ type, amount }));
  pay(session, rewards);
  const rewarded_items = rewards.filter(({ type }) => Currency[type]);
  session.push('currency_rewards', { source: 'daily_missions', title: 'Finished missions', subtitle: 'Here are their prizes', rewarded_items });
}

const told = ({ hidden, ...mission }) => mission;
const rowOf = type => ROWS[Number(type)];
const hasPass = ({ player }) => Boolean(player.season?.hasPass) && player.season.ends > now();
const refuse = (event, message) => ({ [event]: { error: { code: 403, error: 'no_mission', message } } });

function stateOf(session) {
  const { shown, extras } = dayOf(session);
  return {
    metadata: {
      enabled: true, bundle_name: 'daily_missions', bundle_version: 1, override_path: '', sprite_overrides: [],
      timer_finished_text: 'New missions!',
    },
    day_end_ts: midnight(), premium_purchased: hasPass(session),
    regular_missions: shown.regular.map(told), premium_missions: shown.premium.map(told),
    extra_mission_price: Object.fromEntries(ROWS.map(row => [row, { type: Currency.elevator_tokens, value: PRICE[row] }])),
    has_extra_regular: extras.regular, has_extra_premium: extras.premium,
  };
}

function advance(session, gainOf) {
  const { shown } = dayOf(session);
  ROWS.forEach((row, type) => shown[row].forEach((mission, index) => {
    if (mission.type === 'EMPTY' || mission.finished || (row === 'premium' && !hasPass(session))) return;
    const before = mission.progress;
    mission.progress = Math.min(mission.cap, before + gainOf(mission));
    mission.finished = mission.progress === mission.cap;
    if (mission.progress > before) session.push('daily_missions_progress', { mission: told(mission), type, index, old_progress: before });
  }));
}

export const isEvent = true;
export const features = { daily_missions: 0 };
export const login = () => ({ login_data: { topbar_config: { daily_missions_topbar_elements: [element('chips', { character_limit: 9 }), element('diamonds'), tokens] } } });
export const onHand = (session, hand) => advance(session, mission => GAINS[mission.type](hand, mission.hidden));

export const events = {
  daily_missions_get_data: (request, session) => session.player && { daily_missions_get_data: stateOf(session) },

  daily_missions_collect({ type, index }, session) {
    if (!session.player) return;
    const { shown, plan, extras } = dayOf(session), row = rowOf(type), mission = shown[row]?.[index];
    if (!mission?.finished) return refuse('daily_missions_collect', 'There is nothing to collect');
    shown[row][index] = plan[row][index]?.shift() ?? EMPTY;
    return { daily_missions_collect: {
      type, index, new_mission: told(shown[row][index]), mission_rewards: mission.mission_rewards, has_extra: extras[row],
      ...pay(session, mission.mission_rewards),
    } };
  },

  daily_missions_buy_extra_mission({ type, index }, session) {
    if (!session.player) return;
    const { shown, extras } = dayOf(session), row = rowOf(type), { currencies } = session.player;
    const tokens = currencies[Currency.elevator_tokens] ?? 0;
    if (shown[row]?.[index]?.type !== 'EMPTY' || extras[row] < 1) return refuse('daily_missions_buy_extra_mission', 'There are no more missions today');
    if (tokens < PRICE[row]) return refuse('daily_missions_buy_extra_mission', 'You need more tokens');
    currencies[Currency.elevator_tokens] = tokens - PRICE[row];
    --extras[row];
    shown[row][index] = EXTRA[row]();
    return { daily_missions_buy_extra_mission: { type, index, new_mission: told(shown[row][index]), has_extra: extras[row] } };
  },
};

export const routes = {
  // All of everybody's missions come closer to their end, {"part": 0.5} by half of them; {"tokens": 5} buy an extra one.
  'POST /practice/missions': ({ practice, json }) => {
    const { part = 1, tokens = 0 } = json();
    for (const session of practice.sessions) {
      if (!session.player) continue;
      advance(session, ({ cap }) => Math.ceil(cap * part));
      const { currencies } = session.player;
      currencies[Currency.elevator_tokens] = (currencies[Currency.elevator_tokens] ?? 0) + tokens;
      if (tokens) session.push('balance_update', { currencies: balances(session.player) });
    }
    return {};
  },
};
