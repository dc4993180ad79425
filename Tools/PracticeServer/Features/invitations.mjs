// Private tables and calling friends to a table. Bots that are called come after a while.
import { after } from '../clock.mjs';
import { personOf, roomOf, seatOf } from '../players.mjs';
import { PRIVATE_STAKES, STAKES } from './Poker/stakes.mjs';

const ACCEPTS_AFTER = 5000;  // milliseconds
const SECONDS_TO_COME = { wait_timer: 60, remove_timer: 120 };

export const invitation = (table, { cid, name, avatar = '1' }, isDirect = false) => ({
  is_direct_invite: isDirect, isPrivate: table.isPrivate ? 1 : 0, gameId: table.id, tableId: table.stakes.tableId,
  senderId: cid, senderName: name, senderAvatar: avatar,
  ...Object.fromEntries(table.taken.map(({ index, person }) => [`p${index}`, `${person.cid}|${person.name}`])),
});

function call({ practice, player }, table, friends) {
  const room = roomOf(practice);
  for (const cid of friends?.split(/[|,]/).filter(Boolean) ?? []) {
    table.invited.set(cid, player);
    practice.sessionOf(cid)?.push('direct_invite', invitation(table, player, true));
    const friend = !practice.accounts.has(cid) && personOf(practice, cid);
    if (!friend) continue;
    room.teach(friend);
    after(ACCEPTS_AFTER * room.settings.pace, () => {
      table.guests.push(cid);
      table.wake();
    });
  }
}

// Who of those called hasn't come yet, for whoever called them.
export function calledBy({ practice, player }, table) {
  const users = [...table.invited].filter(([cid, by]) => by === player && !table.taken.some(({ person }) => person.cid === cid))
    .map(([cid]) => {
      const friend = practice.sessionOf(cid)?.player ?? roomOf(practice).findPerson(cid);
      return { username: cid, avatar: friend?.avatar ?? '1', online: friend ? 1 : 0 };
    });
  return users.length && { gotJoinGameInvitesStatus: { gameId: table.id, ...SECONDS_TO_COME, users } };
}

// A host hears when a friend whom he has called opens the game.
export function beforeLogin({ practice, player }) {
  for (const table of roomOf(practice).tables.values()) {
    const host = table.invited.get(player.cid);
    table.notice('onlineUser', player.cid, table.watching.filter(({ person }) => person === host));
  }
}

// An invitation holds while its host is there, or on his way.
const holds = (table, host) => host && (!table.hasOpened || table.taken.some(({ person }) => person.cid === host.cid));

const invitationsTo = ({ practice, player }) => ({
  fake: false,
  invites_data: [...roomOf(practice).tables.values()]
    .filter(table => holds(table, table.invited.get(player?.cid)))
    .map(table => invitation(table, table.invited.get(player.cid))),
});

// Those whom a host has called hear that he has left.
export function callOff(practice, table, cid) {
  for (const session of practice.sessions) {
    if (table.invited.get(session.player?.cid)?.cid === cid) session.push('table_invites', invitationsTo(session));
  }
}
export const onLeave = ({ practice }, { table, person }) => callOff(practice, table, person.cid);

export const events = {
  create_table({ tableId, isPrivate, invites }, session) {
    const stakes = [...STAKES, ...PRIVATE_STAKES].find(one => one.tableId === Number(tableId)) ?? PRIVATE_STAKES[0];
    const table = roomOf(session.practice).open(stakes, { isPrivate: isPrivate === 'true' });
    call(session, table, invites);
    return { create_table: { table_data: { gameId: table.id, tablelow: stakes.tablelow, tablelimit: stakes.tablelimit } } };
  },

  send_table_invites({ invites }, session) {
    const seat = seatOf(session);
    if (!seat) return;
    call(session, seat.table, invites);
    return calledBy(session, seat.table) || undefined;
  },

  table_invites: (request, session) => ({ table_invites: invitationsTo(session) }),
};
