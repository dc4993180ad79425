// Accounts live as long as the server. A client that comes back with credentials of an earlier run gets its account
// again under the same id.
import crypto from 'node:crypto';
import { Currency, balances, welcome } from '../balances.mjs';
import { roomOf, seatOf } from '../players.mjs';
import { recordOf } from './Poker/records.mjs';
import { Refusal } from './Poker/room.mjs';

const KEYS = ['facebookId', 'googleId', 'appleId', 'phoneId'];

// Every message carries the last known player id; only with a password does it claim to be that player.
const claimsId = request => Boolean(request.cid && request.password);

function find(practice, request) {
  const known = practice.accounts;
  if (claimsId(request)) return known.get(request.cid);
  const key = KEYS.find(key => request[key]);
  return key && [...known.values()].find(player => player.credentials[key] === request[key]);
}

// Clients keep theirs beyond the life of this server, so that another run mustn't give the same again.
const newCredentials = () => ({ cid: String(crypto.randomInt(1e6, 1e9)), password: crypto.randomBytes(12).toString('hex') });

// His own for as long as he comes back, unless somebody else has it.
const FACES = 10;
function faceFor(practice, cid) {
  const taken = [...practice.accounts.values()].map(({ avatar }) => avatar);
  const faces = Array.from({ length: FACES }, (_, i) => String(((Number(cid) || 0) + i) % FACES));
  return faces.find(face => !taken.includes(face)) ?? faces[0];
}

// Facebook tells its players' names; a new guest or a phone has none yet.
const FACEBOOK_NAMES = ['Alex Rivers', 'Robin Vale', 'Sam Archer', 'Kim Foster', 'Noel Baker'];
function facebookName(practice) {
  const taken = [...practice.accounts.values()].map(({ name }) => name);
  return FACEBOOK_NAMES.find(name => !taken.includes(name)) ?? FACEBOOK_NAMES[0];
}

function create(practice, request, unknownName = '', { cid, password } = claimsId(request) ? request : newCredentials()) {
  const player = {
    cid,
    name: request.displayName || (request.facebookId ? facebookName(practice) : unknownName),
    avatar: faceFor(practice, cid),
    country: request.countryCode || 'US',
    level: 3.25,
    currencies: { ...welcome },
    ftue: {},
    attributes: {},
    credentials: { cid, password },
  };
  recordOf(player).hands = practice.settings.hands ?? 0;
  link(practice, player, request);
  practice.accounts.set(cid, player);
  return player;
}

function link(practice, player, request) {
  if (request.facebookId) player.name ||= facebookName(practice);
  for (const key of [...KEYS, 'accessToken']) if (request[key]) player.credentials[key] = request[key];
}

export const login = ({ player }) => ({ login_data: {
  playerId: player.cid,
  playerDisplay: player.name,
  password: player.credentials.password,
  playerRank: 'Rookie',
  currencies: balances(player),
  playerAvatar: player.avatar,
  country: player.country,
  xpLvl: player.level,
  client_level: String(Math.floor(player.level)),
  show_logout: true,
  session_id: crypto.randomUUID(),
  gdpr_delete_enabled: true,
  ftue_states: Object.entries(player.ftue).map(([feature, bitfield]) => ({ feature, bitfield })),
} });

const refuse = (code, error, message) => ({ error: { code, error, message, title: '', data: '', name: '' } });

// Whose app was closed at a table finds his seat again, unless his turn went by meanwhile.
function keptSeat(player, session) {
  const seat = seatOf(session);
  if (seat?.session === session) return {};
  const isLost = seat ? seat.missed > 0 : player.hasLostSeat;
  player.hasLostSeat = false;
  if (isLost) roomOf(session.practice).leave(player);
  return seat || isLost ? { active_table: { gameId: isLost ? 0 : seat.table.id } } : {};
}

function admit(player, session, request) {
  session.player = player;
  player.phone = request.uid;
  const kept = keptSeat(player, session);  // before his balances are told
  session.practice.tell('beforeLogin', session);
  return {
    login_data: { ...session.practice.gather('login', session, request), ...kept },
    registration_data: { ...player.credentials, displayName: player.name },
  };
}

// Who comes back after a cut connection doesn't sign in again: his id and his phone tell who he is.
export function recognise({ cid, uid }, { practice }) {
  const player = practice.accounts.get(cid);
  return player?.phone && player.phone === uid ? player : null;
}

// The player, who may also have signed in at an earlier run of this server.
export function signedIn(request, session) {
  if (session.player) return session.player;
  const { cid, uid } = request;
  if (!cid || session.practice.accounts.has(cid)) throw new Refusal(404, 'unknown_user', 'Please sign in again');
  session.player = create(session.practice, request, `Guest${cid}`, { cid });  // the password comes with his next login
  session.player.phone = uid;
  return session.player;
}

const initial = () => ({ temp_id: crypto.randomBytes(30).toString('base64'), registration_flow_type: 2 });

// Signing in by phone takes two requests: one for the message with the code, which is always 1234, and one with it.
// After five messages to one number there are no more.
const PHONE_FLOW = 2, CODE = '1234', MOST_MESSAGES = 5;

function phoneStep(practice, { flow_type: flow, phoneId, code }) {
  if (flow !== PHONE_FLOW) return undefined;
  if (!phoneId) return refuse(400, 'no_number', 'Which phone?');
  if (code) return code === CODE ? undefined : refuse(17, 'wrong_code', 'That isn’t the code. Please try again.');
  const messages = (practice.messages ??= new Map());
  messages.set(phoneId, (messages.get(phoneId) ?? 0) + 1);
  return messages.get(phoneId) > MOST_MESSAGES ? refuse(13, 'too_many', 'You have asked for many codes. We can help you.') : {};
}

export const events = {
  user_init: () => ({ user_init: initial() }),

  login_v2(request, session) {
    const player = find(session.practice, request)
      ?? (claimsId(request) && create(session.practice, request, `Guest${request.cid}`));
    if (!player) return { login_v2: refuse(404, 'unknown_user', 'Unknown user') };
    const step = !claimsId(request) && phoneStep(session.practice, request);
    if (step) return { login_v2: step };
    if (claimsId(request) && request.password !== (player.credentials.password ??= request.password))
      return { login_v2: refuse(502, 'bad_credentials', 'Wrong player id or password') };
    player.isNew = false;
    return { login_v2: admit(player, session, request) };
  },

  register_v2(request, session) {
    if (find(session.practice, request)) return { register_v2: refuse(506, 'already_registered', 'Already registered') };
    const step = phoneStep(session.practice, request);
    if (step) return { register_v2: step };
    const player = create(session.practice, request);
    player.isNew = true;
    player.ftue.lobby_ftue = 0;  // he is shown around
    return { register_v2: admit(player, session, request) };
  },

  link_v2(request, session) {
    if (!session.player) return { link_v2: refuse(404, 'unknown_user', 'Unknown user') };
    const step = phoneStep(session.practice, request);
    if (step) return { link_v2: step };
    const other = find(session.practice, { ...request, cid: undefined });
    if (other && other !== session.player) return { link_v2: refuse(505, 'already_linked', 'Linked to another player') };
    // Who is in the game already gets chips for it; the others have them with their registration.
    const isNew = KEYS.some(key => request[key] && !session.player.credentials[key]);
    if (session.player.name && isNew) session.player.currencies[Currency.chips] += request.facebookId ? 100000 : 25000;
    link(session.practice, session.player, request);
    return { link_v2: admit(session.player, session, request) };
  },

  get_login_new(request, session) {
    const player = find(session.practice, request) ?? create(session.practice, request, 'Guest');
    return { gotLogin: admit(player, session, request).login_data };
  },
};

export const routes = {
  'GET /api/init'({ path, query, practice }) {
    practice.received.push({ event: path, data: query });
    return initial().temp_id;
  },
};
