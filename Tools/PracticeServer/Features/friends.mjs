// Who is whose friend. Every player finds a circle of people here who come and go, sit down at tables where he can follow
// them, answer his requests, say hello and call him. Players of one server befriend each other just the same.
import { Currency } from '../balances.mjs';
import { oneOf } from '../chance.mjs';
import { after, every, now } from '../clock.mjs';
import { friendsOf, people, personOf, roomOf } from '../players.mjs';
import { encodePng } from '../../png.mjs';
import { STAKES, isOpenTo } from './Poker/stakes.mjs';
import { callOff, invitation } from './invitations.mjs';

const Status = { none: 0, friend: 1, asked: 2, asks: 3 };  // as the client knows them
const REQUESTS = 2, HOSTS = 3;
const STEP = 9000, ANSWERS_AFTER = 5000;  // milliseconds
const CONTACTS_BONUS = 10000, INVITE_BONUS = 5000;

const seconds = () => Math.floor(now() / 1000);

function whereabouts(practice, cid) {
  const seat = [...roomOf(practice).tables.values()].flatMap(table => table.taken).find(({ person }) => person.cid === cid);
  const known = people(practice).find(one => one.cid === cid);
  return {
    friendId: cid, online: seat || known?.isOnline || practice.sessionOf(cid) ? 1 : 0, lastlogin: known?.lastlogin ?? seconds(),
    gID: seat?.table.id ?? 0, tableId: seat?.table.stakes.tableId ?? 0,
  };
}

// ---- Friendships

// By the other one's id.
function circleOf(practice, player) {
  if (!player.circle) {
    const count = friendsOf(practice), known = people(practice);
    player.circle = new Map(known.slice(0, count).map(({ cid }) => [cid, Status.friend]));
    if (count > 0) for (const { cid } of known.slice(count, count + REQUESTS)) player.circle.set(cid, Status.asks);
  }
  return player.circle;
}

const mutualOf = cid => Number(cid) * 7 % 9;

// For his profile.
export const friendship = ({ player, practice }, cid) => player && cid !== player.cid
  ? { status: circleOf(practice, player).get(cid) ?? Status.none, mutual_friends: mutualOf(cid) } : { status: 0, mutual_friends: 0 };

function notice({ practice }, to, type, { cid, name, avatar = '1' }) {
  practice.sessionOf(to)?.push('generalNotice', { notice_data: { type, response: { from: cid, name, avatar, mutual_friends: mutualOf(cid) } } });
}

function contacts(session) {
  const { practice, player } = session;
  if (!player) return { contacts: [], phone_mutuals: [] };
  const listed = [...circleOf(practice, player)].filter(([, status]) => status !== Status.asked);
  return {
    contacts: listed.map(([cid, status]) => {
      const { name, avatar = '1' } = personOf(practice, cid);
      return { ...whereabouts(practice, cid), displayName: name, avatar, status, notificationsAllowed: cid % 5 ? 1 : 0, notLoggedInRecently: 0 };
    }),
    phone_mutuals: (player.phones ?? []).map(phoneId => ({ phoneId, mutual_friends: Number(phoneId.slice(-1)) % 4 })),
  };
}
const statuses = ({ practice, player }) =>
  ({ contacts: player ? [...circleOf(practice, player).keys()].map(cid => whereabouts(practice, cid)) : [] });

const actions = {
  add(session, other, mine, his) {
    if (mine.get(other.cid) === Status.friend) return false;
    mine.set(other.cid, Status.asked);
    if (his) {
      his.set(session.player.cid, Status.asks);
      notice(session, other.cid, 'add_friend', session.player);
    } else {
      later(session.practice, ANSWERS_AFTER, () => {
        if (mine.get(other.cid) !== Status.asked) return;
        mine.set(other.cid, Status.friend);
        notice(session, session.player.cid, 'accept_friend', other);
      });
    }
    return true;
  },
  accept(session, other, mine, his) {
    if (mine.get(other.cid) !== Status.asks) return false;
    mine.set(other.cid, Status.friend);
    his?.set(session.player.cid, Status.friend);
    notice(session, other.cid, 'accept_friend', session.player);
    return true;
  },
  remove(session, other, mine, his) {
    mine.delete(other.cid);
    if (his?.delete(session.player.cid)) notice(session, other.cid, 'remove_friend', session.player);
    return true;
  },
};
actions.cancel = actions.reject = actions.remove;

// ---- Their lives

const chance = share => Math.random() < share;
const later = (practice, ms, act) => after(ms * (practice.settings.pace ?? 1), act);

function sitDown(practice, person) {
  const room = roomOf(practice), bot = room.findPerson(person.cid);
  if (!bot || whereabouts(practice, person.cid).gID) return;
  const table = room.open(oneOf(STAKES.filter(stakes => isOpenTo({ level: 1 }, stakes))), { host: person.cid });
  for (const one of [bot, ...[room.findBot(table)].filter(other => other && other !== bot)])
    table.sit(one, room.buyInOf(one, table), { bot: one });
}

function standUp(practice, table) {
  if (table.people.length > 0) return;
  table.close();
  roomOf(practice).tables.delete(table.id);
  callOff(practice, table, table.host);
}

function live(practice) {
  const tables = [...roomOf(practice).tables.values()].filter(({ host }) => host);
  const players = [...practice.sessions].filter(({ player, isConnected }) => player?.circle && isConnected);
  const friends = people(practice).filter(({ cid }) => players.some(({ player }) => player.circle.get(cid) === Status.friend));
  if (friends.length === 0) return;

  const restless = oneOf(friends);
  if (!whereabouts(practice, restless.cid).gID) {
    restless.isOnline = !restless.isOnline;
    restless.lastlogin = seconds();
  }
  if (tables.length >= HOSTS && chance(0.3)) standUp(practice, oneOf(tables));
  if (tables.length < HOSTS) sitDown(practice, oneOf(friends.filter(({ isOnline }) => isOnline)) ?? restless);

  for (const session of players) {
    const { player } = session, mine = friends.filter(({ cid }) => player.circle.get(cid) === Status.friend);
    session.push('online_users', statuses(session));
    if (mine.length === 0) continue;
    const isPlaying = roomOf(practice).seatOf(player);  // and rather left alone
    if (chance(isPlaying ? 0.01 : 0.03)) notice(session, player.cid, 'hello', oneOf(mine));
    const stranger = people(practice).find(({ cid }) => !player.circle.has(cid));
    if (stranger && chance(0.04)) {
      player.circle.set(stranger.cid, Status.asks);
      notice(session, player.cid, 'add_friend', stranger);
    }
    const table = oneOf(tables.filter(({ host }) => player.circle.get(host) === Status.friend));
    if (table && !table.isClosed && !table.invited.has(player.cid) && chance(isPlaying ? 0.015 : 0.08)) {
      const host = personOf(practice, table.host);
      table.invited.set(player.cid, host);
      session.push('direct_invite', invitation(table, host, true));
    }
  }
}

// From the first time that somebody looks for his friends.
function beginLives(practice) {
  const pace = practice.settings.pace ?? 1;
  if (practice.lives || pace === 0) return;
  for (const person of people(practice).slice(0, Math.min(2, friendsOf(practice)))) sitDown(practice, person);
  practice.lives = true;
  every(STEP * pace, () => {
    try {
      live(practice);
    } catch (error) {
      console.error('friends:', error);
    }
  });
}

// ---- Rewards

const inboxOf = player => (player.inbox ??= []);

// Somebody who got the player's link joins him.
function bringFriend(session) {
  const { practice, player } = session;
  const guest = people(practice).findLast(({ cid }) => !circleOf(practice, player).has(cid));
  if (!guest) return;
  player.circle.set(guest.cid, Status.friend);
  inboxOf(player).push({
    id: (practice.lastInboxItem = (practice.lastInboxItem ?? 0) + 1), sender: guest.cid, displayName: guest.name, avatar: guest.avatar,
    reward: INVITE_BONUS, type: 'invite',
  });
  notice(session, player.cid, 'new_friend', guest);
  practice.sessionOf(player.cid)?.push('gotInbox', { inbox_data: player.inbox });
}

export const login = ({ player }) => ({ login_data: { isContactsBonus: player.phones ? 1 : 0 }, lobby_data: { inviteBonus: INVITE_BONUS } });

export const events = {
  get_contacts(request, session) {
    if (session.player) beginLives(session.practice);
    return { gotContacts: contacts(session) };
  },
  online_users: (request, session) => ({ online_users: statuses(session) }),

  post_contacts({ type, contacts: posted = '' }, { player }) {
    if (!player) return;
    const isFirst = type === 'phone' && !player.phones;
    if (type === 'phone') player.phones = [...new Set([...player.phones ?? [], ...posted.split('|')])];
    if (isFirst) player.currencies[Currency.chips] += CONTACTS_BONUS;
    return { postedContacts: { post_data: { success: true, balance: player.currencies[Currency.chips] } } };
  },

  friends({ action, friend: cid }, session) {
    const { player, practice } = session;
    if (!player) return;
    const other = personOf(practice, cid), mine = circleOf(practice, player);
    const account = practice.accounts.get(cid);
    const success = Boolean(other && other !== player && actions[action]?.(session, other, mine, account && circleOf(practice, account)));
    return { friends: { action, success, friendCid: cid, status: mine.get(cid) ?? Status.none } };
  },

  send_hello({ playerId }, session) {
    const { player, practice } = session;
    if (player) notice(session, playerId, 'hello', player);
    const friend = people(practice).find(({ cid }) => cid === playerId);
    if (player && friend?.isOnline) later(practice, ANSWERS_AFTER, () => notice(session, player.cid, 'hello', friend));
    return { gotHello: {} };
  },

  invite(request, session) {
    const { player, practice } = session;
    if (player) later(practice, ANSWERS_AFTER * 4, () => bringFriend(session));
    return { invite: { code: `INV${player?.cid ?? ''}`, message: 'Play poker with me!', link: '' } };
  },

  get_inbox: (request, { player }) => ({ gotInbox: { inbox_data: player ? inboxOf(player) : [] } }),
  get_inbox_claim_reward({ inbox_id: ids = '' }, { player }) {
    if (!player) return;
    const claimed = inboxOf(player).filter(({ id }) => ids.split(',').includes(String(id)));
    player.inbox = player.inbox.filter(item => !claimed.includes(item));
    for (const { reward } of claimed) player.currencies[Currency.chips] += reward;
    return { gotInboxClaimReward: { success: claimed.length > 0, id: claimed.map(({ id }) => id) } };
  },
};

// A photograph of anybody, as social networks have them.
function photograph(id) {
  const size = 128, hue = Number(BigInt.asUintN(16, BigInt(id))) % 360, pixels = Buffer.alloc(size * size * 4);
  const tint = angle => [0, 120, 240].map(turn => 128 + Math.round(90 * Math.cos((angle - turn) * Math.PI / 180)));
  const [back, shirt, skin] = [tint(hue), tint(hue + 150), [236, 188, 150].map(value => value - hue % 70)];
  for (let y = 0; y < size; ++y) for (let x = 0; x < size; ++x) {
    const isHead = Math.hypot(x - 64, (y - 52) * 0.86) < 27, isHair = Math.hypot(x - 64, y - 44) < 31 && y < 46;
    const colour = isHair ? shirt.map(value => value >> 2) : isHead ? skin : Math.hypot((x - 64) * 0.8, y - 128) < 44 ? shirt : back;
    pixels.set([...colour, 255], (y * size + x) * 4);
  }
  return encodePng({ width: size, height: size, pixels });
}

export const routes = {
  'GET /graph/*': ({ rest }) => (/^\d{1,20}\/picture$/.test(rest) ? photograph(rest.split('/')[0]) : undefined),
};
