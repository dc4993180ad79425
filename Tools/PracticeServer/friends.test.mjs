// node --test Tools/PracticeServer/friends.test.mjs
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { roomOf } from './players.mjs';
import { Practice } from './practice.mjs';

async function start(settings) {
  const practice = new Practice({ settings: { pace: 0, ...settings } });
  await practice.loadFeatures(new URL('Features/', import.meta.url), []);  // no live events
  const player = cid => {
    const session = { practice, pushed: [], isConnected: true, push: (event, data) => session.pushed.push([event, data]) };
    session.player = { cid, name: `Player ${cid}`, level: 3, currencies: { 1: 1000000 } };
    session.ask = (event, request = {}) => practice.events[event](request, session);
    session.friends = () => session.ask('get_contacts').gotContacts.contacts.map(({ friendId, status }) => `${friendId} ${status}`);
    session.notices = () => session.pushed.map(([, { notice_data: notice }]) => `${notice?.type} ${notice?.response.from}`);
    practice.accounts.set(cid, session.player);
    practice.sessions.add(session);
    return session;
  };
  return { practice, player };
}

test('two players befriend each other, and part', async () => {
  const { player } = await start({ friends: 0 });
  const [ann, ben] = [player('1'), player('2')];
  assert.equal(ann.ask('friends', { action: 'add', friend: '2' }).friends.success, true);
  assert.deepEqual([ann.friends(), ben.friends()], [[], ['1 3']]);
  ben.ask('friends', { action: 'accept', friend: '1' });
  assert.deepEqual([ann.friends(), ben.friends()], [['2 1'], ['1 1']]);
  assert.deepEqual(ben.ask('friends', { action: 'accept', friend: '1' }).friends, { action: 'accept', success: false, friendCid: '1', status: 1 });
  ann.ask('send_hello', { playerId: '2' });
  ann.ask('friends', { action: 'remove', friend: '2' });
  assert.deepEqual(ben.friends(), []);
  assert.deepEqual([ann.notices(), ben.notices()], [['accept_friend 2'], ['add_friend 1', 'hello 1', 'remove_friend 1']]);
});

test('a friend can be followed to his table', async context => {
  const { practice, player } = await start({ friends: 3, pace: 0.01 });
  const ann = player('1');
  const host = ann.ask('get_contacts').gotContacts.contacts.find(({ gID }) => gID);
  context.after(() => { clearInterval(practice.lives); roomOf(practice).change({}); });
  const seat = (await ann.ask('get_jointable', { tableId: host.tableId, gameId: host.gID })).gotJoinTable;
  assert.equal(seat.join_data.gameId, host.gID);
  assert.ok(Object.values(seat.got_poker).some(one => one?.id === host.friendId));
});
