// The season pass: missions give tokens, tokens lead from milestone to milestone. What wasn't collected when a season
// ends comes with the player's next login.
import { Currency } from '../balances.mjs';
import { now } from '../clock.mjs';
import { cashierOf, offer, sell } from '../sales.mjs';
import { give } from './rewards.mjs';

const DAYS = 28, LENGTH = 25, PER_BOX = 250;
const list = rewards => Object.entries(rewards).map(([type, amount]) => ({ type, amount }));

// In turn, ever more; each fifth is a large one. The first is a welcome and costs nothing.
const FREE = [{ chips: 10000 }, { elevator_tokens: 5 }, { chips: 15000 }, { diamonds: 4 }, { chips: 20000 }];
const PREMIUM = [{ chips: 40000 }, { diamonds: 10 }, { reboosts: 1 }, { chips: 60000 }, { chips: 80000, diamonds: 15, spins: 1 }];
const at = (table, i) => {
  const round = Math.floor(i / table.length) + 1;
  return list(Object.fromEntries(Object.entries(table[i % table.length]).map(([type, amount]) => [type, amount * round])));
};
const TRACK = Array.from({ length: LENGTH }, (_, i) =>
  ({ milestone_rewards: at(FREE, i), milestone_premium_rewards: at(PREMIUM, i), tokens_required: i && 50 + 10 * i, mystery: false }));

// Who is through opens one box after another.
const BOXES = [[{ chips: 50000 }, { chips: 150000 }], [{ diamonds: 10 }, { diamonds: 40 }], [{ chips: 80000 }, { spins: 2, reboosts: 2 }]].map(
  ([free, premium]) => ({ milestone_rewards: list(free), milestone_premium_rewards: list(premium), tokens_required: PER_BOX, mystery: true }));
const milestone = i => TRACK[i] ?? BOXES[(i - LENGTH) % BOXES.length];

const begin = () => {
  const season = { ends: now() + DAYS * 86400e3, reached: 0, collected: 0, tokens: 0, hasPass: false, prizes: { free: [], premium: [] } };
  reachNext(season);
  return season;
};
function reachNext(season) {
  const { milestone_rewards: free, milestone_premium_rewards: premium } = milestone(season.reached++);
  season.prizes.free.push(...free);
  season.prizes.premium.push(...premium);
}

const won = ({ prizes, hasPass }) => [...prizes.free, ...(hasPass ? prizes.premium : [])];

function seasonOf(player) {
  if (player.season?.ends > now()) return player.season;
  if (player.season) player.leftOver = [...(player.leftOver ?? []), ...won(player.season)];
  return (player.season = begin());
}

const cashier = sell(cashierOf(96, 'Season pass', [offer(1, { amount: 9.99, sku: 'season_pass' }, {})]), player => {
  seasonOf(player).hasPass = true;
});

function told({ player }) {
  const { ends, reached, collected, tokens, hasPass, prizes } = seasonOf(player);
  return {
    metadata: {
      enabled: true, bundle_name: 'season_pass', bundle_version: 1, override_path: '', sprite_overrides: [],
      purchase_text_prefix: 'Get the pass  ', mystery_box_tooltip_text_format: 'Reach milestone {0}. From there on, every 250 tokens open one!',
    },
    milestones: [...TRACK, ...BOXES], current_milestone: reached, last_collected_milestone: collected, tokens_balance: tokens,
    premium_purchased: hasPass, prizes, cashier, event_end_ts: ends,
  };
}

function addTokens({ player }, amount) {
  const season = seasonOf(player), before = season.reached;
  season.tokens += amount;
  for (let price; season.tokens >= (price = milestone(season.reached).tokens_required); season.tokens -= price) reachNext(season);
  const { reached, tokens, prizes } = season;
  return { season_pass_progress: { current_milestone: reached, balance: tokens, prizes }, number_of_completed_milestones: reached - before };
}

export const isEvent = true;
export const features = { season_pass: 0 };
export const onSeasonTokens = addTokens;

export const beforeLogin = ({ player }) => {
  seasonOf(player);
  player.leftOver?.forEach(reward => give(player, reward));
};
export const login = ({ player }) => {
  const balance_change = player.leftOver ?? [];
  player.leftOver = [];
  return { login_data: { season_pass: { balance_change } } };
};

export const events = {
  get_season_pass_data: (request, session) => session.player && { get_season_pass_data: told(session) },

  season_pass_collect(request, { player }) {
    if (!player) return;
    const season = seasonOf(player);
    const prizes = won(season);
    for (const reward of prizes) give(player, reward);
    season.prizes = { free: [], premium: season.hasPass ? [] : season.prizes.premium };
    season.collected = season.reached;
    return { season_pass_collect: { rewards: prizes.map(({ type, amount }) => ({ type: Currency[type], value: amount })) } };
  },
};

export const routes = {
  // {"tokens": 500} for everybody, who sees them when he comes to the lobby.
  'POST /practice/season': ({ practice, json }) => {
    const { tokens = 0 } = json();
    for (const session of practice.sessions) if (session.player) addTokens(session, tokens);
    return {};
  },
};
