// The pachinko board. Hands that are played bring balls, and where a ball will land is decided before it is dropped. What
// it gives waits until the player collects it, or comes back.
import { Currency } from '../balances.mjs';
import { chanceOf } from '../chance.mjs';
import { now } from '../clock.mjs';
import { give } from './rewards.mjs';

const DAYS = 7, WELCOME = 10, BALLS = Currency.balls;
const reward = (type, amount) => ({ type, amount });

// From the outside to the middle, with how many of a hundred balls land there.
const BUCKETS = [
  { reward: reward('chips', 50000), share: 8 }, { reward: reward('diamonds', 3), share: 25 },
  { reward: reward('chips', 5000), share: 42 }, { reward: reward('balls', 2), share: 25 },
];
const HITS = [[[0, 0], 52], [[1, 0], 16], [[0, 1], 16], [[1, 1], 8], [[2, 0], 4], [[0, 2], 4]];
const BUMPERS = [{ cap: 10, reward: reward('chips', 100000) }, { cap: 15, reward: reward('diamonds', 20) }];
const MILESTONES = [[20, reward('chips', 25000)], [60, reward('diamonds', 15)], [150, reward('chips', 500000)]];
const POINTS = { ball: 1, bumper: 5, chips: 1 }, CHIPS = 50000, CAP = MILESTONES.at(-1)[0];
// `min_balls` says from how many balls on a multiplier is offered; one that is chosen holds as long as they are enough.
const MULTIPLIERS = [[1, 0], [3, 6], [5, 15], [10, 40]].map(([mul, min_balls]) => ({ mul, min_balls }));
const WAYS = { play_hand: 1, win_hand: 2, big_hand: 5 }, BIG_HAND = 5;  // a straight

const picture = asset_name => ({ bundle_path: 'pachinko', asset_name, bundle_version: 1 });
const haptic = (intensity, is_rumble = false) => ({ intensity, sharpness: 0.5, is_rumble });
const METADATA = {
  pachinko_bundle_version: 1, out_of_balls_asset_name: 'currencies/PachinkoOutOfBallsStore', is_show_out_of_on_run_complete: false,
  haptics_data: { press_feedback: haptic(0.4), ball_drop_end_feedback: haptic(1, true), bumper_hit_feedback: haptic(0.7) },
  board_data: { popup_asset_name: 'pachinko/PachinkoBoard' },
  widget_data: { widget_prefab: 'pachinko/PachinkoIcon' },
  how_to_get_panel_map: {
    play_hand: { general_text: 'Play a hand to its end', general_image_config_data: picture('board/way_play') },
    win_hand: { general_text: 'Win a pot', general_image_config_data: picture('board/way_win') },
    big_hand: { general_text: 'Make a straight or better', general_image_config_data: picture('board/way_big') },
  },
};

function drawn(table, random) {
  let left = random() * table.reduce((sum, [, share]) => sum + share, 0);
  return table.find(([, share]) => (left -= share) < 0)?.[0] ?? table[0][0];
}
function nextRun(random) {
  const bucket = drawn(BUCKETS.map(({ share }, i) => [i, share]), random), last = 2 * (BUCKETS.length - 1);
  return { result_index: random() < 0.5 ? bucket : last - bucket, bumper_hits: drawn(HITS, random) };
}

function boardOf({ player, practice }) {
  if (!(player.pachinko?.ends > now())) {
    const waiting = player.pachinko?.waiting ?? [];
    player.pachinko = { ends: now() + DAYS * 86400e3, points: 0, bumpers: BUMPERS.map(() => 0), waiting, next: nextRun(chanceOf(practice, 'pachinko')) };
    if (!player.hadBalls) player.currencies[BALLS] = (player.currencies[BALLS] ?? 0) + WELCOME;
    player.hadBalls = true;
  }
  return player.pachinko;
}

function collect(player) {
  for (const won of player.pachinko?.waiting.splice(0) ?? []) give(player, won);
}

const told = ({ player }, board) => ({
  cid: player.cid, enabled: true, balls_balance: player.currencies[BALLS] ?? 0,
  promo_bar_progress: { progress: Math.min(board.points, CAP), cap: CAP }, next_run_result: board.next,
  bumpers: BUMPERS.map(({ cap, reward }, i) => ({ progress_data: { progress: board.bumpers[i], cap }, bumper_rewards: [reward] })),
});

function play(session, multiplier) {
  const { player, practice } = session, board = boardOf(session), { next, points } = board, rewards = [];
  const middle = BUCKETS.length - 1, { reward: won } = BUCKETS[middle - Math.abs(next.result_index - middle)];
  rewards.push({ ...won, amount: won.amount * multiplier });
  board.points += POINTS.ball * multiplier;
  next.bumper_hits.forEach((hits, i) => {
    board.bumpers[i] += hits * multiplier;
    for (; board.bumpers[i] >= BUMPERS[i].cap; board.bumpers[i] -= BUMPERS[i].cap) {
      rewards.push(BUMPERS[i].reward);
      board.points += POINTS.bumper;
    }
  });
  board.chips = (board.chips ?? 0) + rewards.reduce((sum, { type, amount }) => sum + (type === 'chips' ? amount : 0), 0);
  board.points += POINTS.chips * Math.floor(board.chips / CHIPS);
  board.chips %= CHIPS;
  for (const [target, prize] of MILESTONES) if (points < target && board.points >= target) rewards.push(prize);
  player.currencies[BALLS] -= multiplier;
  for (const one of rewards) {
    if (one.type === 'balls') give(player, one);
    else board.waiting.push(one);
  }
  board.next = nextRun(chanceOf(practice, 'pachinko'));
  return { current_run_result: next, rewards };
}

const refuse = (status, message) => { throw Object.assign(new Error(message), { status }); };

export const isEvent = true;
export const features = { pachinko: 0 };

export const beforeLogin = session => {
  boardOf(session);
  collect(session.player);
};
export const login = () => ({ lobby_data: { lobby_icons: [{ icon: 'pachinko', container: 'left', index: 60 }] } });

function giveBalls(session, amount) {
  const { currencies } = session.player;
  currencies[BALLS] = (currencies[BALLS] ?? 0) + amount;
  session.push('balance_update', { currencies: [{ CurrencyType: BALLS, Amount: currencies[BALLS] }] });
}

export const onHand = (session, { won, made, hasFolded }) => {
  if (hasFolded) return;
  giveBalls(session, WAYS.play_hand + (won > 0 ? WAYS.win_hand : 0) + (made?.rank >= BIG_HAND ? WAYS.big_hand : 0));
};

// The board is over for a moment, and then there is another one.
export const onClock = session => {
  if (!(session.player.pachinko?.ends <= now())) return;
  const state = session.practice.switched?.pachinko ?? 'enabled';
  for (const now of ['disabled', state]) session.push('features_toggle', { features: [{ type: 'pachinko', unlock_level: 0, state: now }] });
};

export const rest = {
  'GET pachinko/state': (request, session) => {
    const board = boardOf(session);
    return {
      ...told(session, board), multipliers: MULTIPLIERS, buckets: BUCKETS.map(({ reward }) => ({ items_rewards: [reward] })),
      promo_bar: {
        milestones: MILESTONES.map(([points, prize]) => ({ points, milestone_rewards: [prize] })),
        progression: {
          ball_drop: { points: POINTS.ball, win_amount: 0 }, chips_won: { points: POINTS.chips, win_amount: CHIPS },
          bumper_finish: { points: POINTS.bumper, win_amount: 0 },
        },
      },
      how_to_get_balls_info_hands: { how_to_get_balls_text: 'Balls come with the hands that you play', hands_to_amount: WAYS },
      end_timestamp_utc: board.ends, metadata: METADATA,
    };
  },
  'POST pachinko/play': (request, session) => {
    const { balls_multiplier: multiplier } = request.json(), owned = session.player.currencies[BALLS] ?? 0;
    if (!MULTIPLIERS.some(({ mul }) => mul === multiplier) || owned < multiplier) refuse(409, 'You don’t have that many balls');
    const result = play(session, multiplier);
    return { ...told(session, boardOf(session)), ...result };
  },
  'POST pachinko/claim': (request, session) => {
    collect(session.player);
    return told(session, boardOf(session));
  },
  'POST pachinko/cheats/get-balls': (request, session) => {
    giveBalls(session, request.json().amount ?? 0);
    return { newAmount: session.player.currencies[BALLS] };
  },
  'POST pachinko/cheats/reset-progress': (request, session) => {
    session.player.pachinko = undefined;
    return told(session, boardOf(session));
  },
  'POST pachinko/cheats/play': (request, session) => {
    const { balls_multiplier: multiplier = 1, bucket_index, bumper_hits } = request.json();
    boardOf(session).next = { result_index: bucket_index, bumper_hits };
    const result = play(session, multiplier);
    return { ...told(session, boardOf(session)), ...result };
  },
};

export const routes = {
  // {"balls": 50} for everybody. Their next ball does what "next" says, or lands in the middle.
  'POST /practice/pachinko': ({ practice, json }) => {
    const { balls = 0, next = { result_index: 3, bumper_hits: [0, 0] } } = json();
    for (const session of practice.sessions) {
      if (!session.player) continue;
      boardOf(session).next = next;
      if (balls) giveBalls(session, balls);
    }
    return {};
  },
};
