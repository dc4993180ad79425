// The live op: whatever people do at the tables gives points, at dearer tables more. Each bar that they fill has a
// prize. When one is over the next begins.
import { balances } from '../balances.mjs';
import { now, secondsTo } from '../clock.mjs';
import { seatOf } from '../players.mjs';
import { give } from './rewards.mjs';

const LASTS = 2 * 86400e3;
const TASKS = [
  { value: 2, title: 'Play a hand', sub: 'Every one counts', isDone: () => true },
  { value: 3, title: 'See the river', sub: 'Stay until the last card', isDone: ({ board, hasFolded }) => board.length === 5 && !hasFolded },
  { value: 5, title: 'Win a pot', sub: 'However small', isDone: ({ won }) => won > 0 },
];
const MULTIPLIERS = { 1: 1, 2: 2, 3: 3, 4: 2 };  // by table
const BARS = [
  [10, { chips: 10000 }], [20, { reboosts: 3 }], [35, { chips: 30000 }], [50, { diamonds: 10 }],
  [75, { chips: 75000 }], [100, { spins: 5 }], [150, { chips: 250000 }],
].map(([cap, rewards]) => ({ cap, rewards: Object.entries(rewards).map(([type, amount]) => ({ type, amount })) }));

const barAt = (level, s) => ({ c: BARS[level].cap, s, l: level + 1, rewards: BARS[level].rewards });

function current(practice) {
  const last = practice.liveOp;
  if (!last || last.ends <= now()) practice.liveOp = { number: (last?.number ?? 0) + 1, ends: now() + LASTS };
  return practice.liveOp;
}

function progressOf({ player, practice }) {
  const { number } = current(practice);
  if (player.liveOp?.number !== number) player.liveOp = { number, level: 0, points: 0 };
  return player.liveOp;
}

function told(session) {
  const { number, ends } = current(session.practice), { level, points } = progressOf(session);
  const complete = level === BARS.length, shown = barAt(complete ? level - 1 : level, points);
  return {
    liveOp: {
      hash: `lightning_rush_${number}`, id: `lightning_rush_${number}`, type: 'points', bundle_id: 'lightning_rush', bundle_ver: 1,
      timer_threshold: 3600, button_text: 'Play now', info: '',
      missions: TASKS.map(({ isDone, ...task }, i) => ({ ...task, index: i + 1 })),
      multipliers: Object.entries(MULTIPLIERS).map(([key, value]) => ({ key: Number(key), value })),
    },
    mission: { cid: session.player.cid, level: level + 1, complete, cap: shown.c, prog: points, bar: [shown], rewards: shown.rewards },
    expire: secondsTo(ends), metadata: { hide_icon: false, hide_timer: false },
  };
}

function gain(session, points) {
  const { player } = session, progress = progressOf(session), { level } = progress, bar = [];
  let left = points;
  while (progress.level < BARS.length) {
    const { cap, rewards } = BARS[progress.level], missing = cap - progress.points;
    bar.push(barAt(progress.level, progress.points));
    if (left < missing) {
      progress.points += left;
      left = 0;
      break;
    }
    left -= missing;
    for (const reward of rewards) give(player, reward);
    ++progress.level;
    progress.points = 0;
  }
  if (bar.length === 0) return;
  const complete = progress.level === BARS.length;
  if (bar.length > 1) bar.at(-1).s = complete ? bar.at(-1).c : progress.points;
  if (seatOf(session)) {
    session.push('mission', { mission: [{ cid: player.cid, bar, gain: points - left, level: progress.level + 1, complete }] });
    return;
  }
  // His hand has ended after he left its table, where clients would ask for the balance by themselves.
  session.push('live_ops', told(session));
  if (progress.level > level) session.push('balance_update', { currencies: balances(player) });
}

export const isEvent = true;
export const features = { live_ops: 0 };
export const login = () => ({ lobby_data: { lobby_icons: [{ icon: 'live_op', container: 'left', index: 50 }] } });
export const seated = session => ({ mission: told(session).mission });
export const onClock = session => session.push('live_ops', told(session));
export const onHand = (session, { table, ...hand }) => {
  const points = TASKS.reduce((sum, { value, isDone }) => sum + (isDone(hand) ? value : 0), 0);
  gain(session, points * (MULTIPLIERS[table.stakes.tableId] ?? 0));
};

export const events = { live_ops: (request, session) => session.player && { live_ops: told(session) } };

export const routes = {
  // {"points": 40} for everybody, as after a hand.
  'POST /practice/liveops': ({ practice, json }) => {
    for (const session of practice.sessions) if (session.player) gain(session, json().points ?? 10);
    return {};
  },
};
