// The chip master: a ranking by the chips that are won at the tables. The bots there win for themselves, others do it
// somewhere else. Whoever has won enough joins; at the end the first ten get prizes, and the next one begins.
import { chanceOf } from '../chance.mjs';
import { after, now, secondsTo } from '../clock.mjs';
import { people, roomOf, seatOf } from '../players.mjs';
import { give } from './rewards.mjs';

const HOURS = 24, BUY_IN = 25000, LEAST = 12000, STEP = 1.24;
const State = { off: 0, buyIn: 1, live: 2, finished: 3, past: 4 };
const PRIZES = [1000000, 500000, 250000, 150000, 100000, 75000, 50000, 40000, 30000, 20000].map(amount => [{ type: 'chips', amount }]);
const Popup = { never: 0, always: 1 };
const AFTER_HAND = 2600, ELSEWHERE = 3;

const isOff = ({ switched }) => switched?.chipmaster === 'disabled';
function metadata({ origin, player }) {
  const policy = player.chipMasterResult ? Popup.always : Popup.never;
  return {
    eventName: 'Chip Master', popup_policy: policy, hash: `chip-master-${policy}-${origin}`, bundle: 'chip_master', bundle_version: 1,
    override_path: '', sprite_overrides: [], cache_service_url: `${origin}/chipmaster/position?cid={0}&bid={1}`,
  };
}

// The metadata is left out for as long as the one that the client named in its login is the current one.
function newMetadata(session) {
  if (session.chipMasterHash === metadata(session).hash) return {};
  session.chipMasterHash = undefined;
  return { metadata: metadata(session) };
}

function begin(practice, number, ends) {
  const chance = chanceOf(practice, 'chipmaster');
  const scores = new Map(people(practice).map(({ cid }, i) => [cid, Math.round(LEAST * STEP ** (i % 24) * (0.8 + 0.4 * chance()))]));
  practice.chipMaster = { number, ends, scores, joined: new Set() };
}

const ranked = ({ scores, joined }, practice) => [...scores].filter(([cid]) => joined.has(cid) || !practice.accounts.has(cid))
  .sort(([, a], [, b]) => b - a).map(([cid, items]) => ({ cid, items }));
const rankIn = (board, { cid }) => board.findIndex(row => row.cid === cid) + 1;

// Its players keep how it ended until they have seen that.
function current(practice) {
  if (!practice.chipMaster) begin(practice, 1, now() + HOURS * 3600e3);
  const event = practice.chipMaster;
  if (event.ends > now()) return event;
  const board = ranked(event, practice);
  for (const cid of event.joined) practice.accounts.get(cid).chipMasterResult = { board, number: event.number };
  const missed = Math.floor((now() - event.ends) / (HOURS * 3600e3));
  begin(practice, event.number + 1 + missed, event.ends + (missed + 1) * HOURS * 3600e3);
  return practice.chipMaster;
}

function stand({ practice, player }) {
  const event = current(practice), result = player.chipMasterResult;
  const board = result?.board ?? ranked(event, practice), position = rankIn(board, player);
  const state = result ? State.finished : event.joined.has(player.cid) ? State.live : State.buyIn;
  return { event, result, board, position, state, items: board[position - 1]?.items ?? event.scores.get(player.cid) ?? 0 };
}

function told(session) {
  if (isOff(session.practice)) return { state: State.off };
  const { event, result, position, state, items } = stand(session);
  return {
    state, time_left: result ? 0 : secondsTo(event.ends), position, items, ...newMetadata(session),
    offer_data: { buy_in: BUY_IN, first_place_reward: PRIZES[0] },
    bucket_data: { id: String(result?.number ?? event.number), rewards: PRIZES },
    is_claimable: Boolean(result && PRIZES[position - 1]),
  };
}

const win = ({ scores }, cid, chips) => { if (chips > 0) scores.set(cid, (scores.get(cid) ?? 0) + chips); };

function othersWin(practice, event, table) {
  if (event.lastHand === `${table.id}/${table.gameNo}`) return;
  event.lastHand = `${table.id}/${table.gameNo}`;
  for (const { seat, won, paid } of table.hand.players) if (seat.bot) win(event, seat.person.cid, won - paid);
  const chance = chanceOf(practice, 'chipmaster'), away = people(practice);
  for (let i = 0; i < ELSEWHERE; ++i) {
    const { cid } = away[Math.floor(chance() * away.length)];
    win(event, cid, Math.round((event.scores.get(cid) ?? 0) * 0.06 * chance()));
  }
}

function gained(session, gain) {
  if (isOff(session.practice)) return;
  const { practice, player } = session, event = current(practice);
  win(event, player.cid, gain);
  const joins = !event.joined.has(player.cid) && event.scores.get(player.cid) >= BUY_IN;
  if (joins) event.joined.add(player.cid);
  if (gain <= 0 || player.chipMasterResult) return;
  const status = told(session);
  if (!seatOf(session)) return session.push('chipmaster', status);
  session.push('tableNotice', { notice_data: { type: 'chipmaster', hash: metadata(session).hash, response: [{
    has_registered_now: joins, cid: player.cid, gain, updated_items: status.items, position: status.position,
    ...(joins && { registration_data: status }),
  }] } });
}

export const isEvent = true;
export function login(session, request) {
  session.chipMasterHash = request?.cm_hash;
  return { lobby_data: { lobby_icons: [{ icon: 'chipmaster', container: 'left', index: 40 }] } };
}
// Once the winners have been shown.
export function onHand(session, { bet, won, table }) {
  othersWin(session.practice, current(session.practice), table);
  after(AFTER_HAND * (roomOf(session.practice).settings.pace ?? 1), () => gained(session, won > 0 ? won - bet : 0));
}
export const onClock = session => { session.push('chipmaster', told(session)); };

export const events = {
  chipmaster: (request, session) => session.player && { chipmaster: told(session) },

  chipmaster_leaderboard(request, session) {
    if (!session.player) return;
    const { board, position, items } = stand(session);
    return { chipmaster_leaderboard: { position, leaderboard: board, user: { cid: session.player.cid, items }, hash: metadata(session).hash } };
  },

  chipmaster_claim_reward(request, session) {
    const { player } = session;
    if (!player?.chipMasterResult) return { chipmaster_claim_reward: { error: { code: 71, error: 'claimed', message: 'This prize has been collected' } } };
    const gain = PRIZES[stand(session).position - 1] ?? [];
    player.chipMasterResult = undefined;
    for (const reward of gain) give(player, reward);
    return { chipmaster_claim_reward: { gain, updated_xp_level: player.level, hash: metadata(session).hash } };
  },
};

export const routes = {
  'GET /chipmaster/position': ({ practice, query: { cid } }) => {
    const player = practice.accounts.get(cid);
    return player && { position: stand({ practice, player }).position };
  },
  // {"chips": 50000}: everybody who is here wins so many.
  'POST /practice/chipmaster': ({ practice, json }) => {
    const { chips = BUY_IN } = json();
    for (const session of practice.sessions) if (session.player) gained(session, chips);
    return {};
  },
  // {"position": 2}: everybody is paid for that rank of an earlier event, and told so by a status or, with
  // "isClaimed": true, by the reply to a claim.
  'POST /practice/chipmaster/past': ({ practice, json }) => {
    const { position = 1, isClaimed } = json(), reward = PRIZES[position - 1] ?? [];
    for (const session of [...practice.sessions].filter(({ player }) => player)) {
      const { player } = session;
      for (const item of reward) give(player, item);
      if (isClaimed) session.push('chipmaster_claim_past_reward', { gain: reward, updated_xp_level: player.level, hash: metadata(session).hash });
      else session.push('chipmaster', { ...told(session), state: State.past, time_left: 0, position, items: 20 * BUY_IN, is_claimable: reward.length > 0, reward, updatedXpLevel: player.level });
    }
    return {};
  },
  // It ends now, and everybody who is here has won it.
  'POST /practice/chipmaster/end': ({ practice }) => {
    const event = current(practice), here = [...practice.sessions].filter(({ player }) => player);
    const best = Math.max(...event.scores.values());
    here.forEach(({ player }, i) => { event.joined.add(player.cid); event.scores.set(player.cid, best + here.length - i); });
    event.ends = now() - 1;
    here.forEach(onClock);
    return {};
  },
};
