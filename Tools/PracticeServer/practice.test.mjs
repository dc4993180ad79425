// node --test Tools/PracticeServer/practice.test.mjs
import assert from 'node:assert/strict';
import { once } from 'node:events';
import { test } from 'node:test';
import { io } from 'socket.io-client';
import { Currency } from './balances.mjs';
import { secondsTo, now, today } from './clock.mjs';
import { Practice } from './practice.mjs';

async function start(context, feature, settings) {
  const practice = new Practice({ settings: { seed: 1, pace: 0, turn: 5, bots: 2, ...settings } });
  await practice.loadFeatures(new URL('Features/', import.meta.url), []);  // no live events
  practice.addFeature(feature);
  const origin = `http://127.0.0.1:${await practice.listen(0)}`;
  const socket = io(origin, { transports: ['websocket'], forceNew: true, reconnection: false });
  context.after(() => {
    socket.close();
    practice.poker?.change({});
    practice.io.close();
  });
  await once(socket, 'connect');
  const ask = async (event, data = {}, reply = event) => {
    socket.emit(event, { ...data, client_request_ts: Date.now() });
    return (await once(socket, reply))[0];
  };
  const fetchJson = async (path, body, headers = {}) => {
    const response = await fetch(origin + path, { method: 'POST', body: JSON.stringify(body), headers });
    return response.ok ? response.json() : response.status;
  };
  return { practice, socket, ask, fetchJson };
}

test('a module brings all of its feature', async context => {
  const ends = now() + 2 * 86400e3, hands = [], changes = [];
  const { socket, ask, fetchJson } = await start(context, {
    login: ({ player }) => ({ parade: { for: player.cid, expire: secondsTo(ends) }, lobby_data: { lobby_icons: [{ icon: 'parade' }] } }),
    config: () => ({ parade_time: 3 }),
    features: { parade: 2, later: 50 },
    attributes: { parade_seen: 1 },
    rest: { 'POST parade/join/*': ({ rest, json }, { player }) => {
      player.currencies[Currency.diamonds] += json().prize;
      return { joined: rest, name: player.cid };
    } },
    onHand: (session, { bet, won, cards, table }) => hands.push([session.player.cid, bet, won, cards.length, table.stakes.tableId]),
    onBalance: (session, change) => changes.push(change),
    onClock: session => { session.push('parade', { expire: secondsTo(ends) }); },
  });
  assert.equal((await ask('get_config', {}, 'gotConfig')).config_data.parade_time, 3);
  const { registration_data: { cid }, login_data: login } = await ask('register_v2', { facebookId: 'ann' });
  assert.equal(login.parade.for, cid);
  assert.ok(Math.abs(login.parade.expire - 2 * 86400) < 10);
  assert.deepEqual(login.lobby_data.lobby_icons.filter(({ icon }) => ['banners', 'parade'].includes(icon)).length, 2);
  assert.deepEqual(login.login_data.player_attributes, [{ key: 'parade_seen', value: 1 }]);
  const features = Object.fromEntries(login.login_data.features.map(({ type, state }) => [type, state]));
  assert.deepEqual([features.parade, features.later], ['enabled', 'locked']);

  assert.deepEqual(await fetchJson('/rest/parade/join/7', { prize: 5 }, { cid }), { joined: '7', name: cid });
  assert.deepEqual(changes, [{ currency: Currency.diamonds, before: 40, now: 45 }]);
  assert.equal(await fetchJson('/rest/parade/join/7', { prize: 5 }, { cid: '1' }), 401);

  const switched = once(socket, 'features_toggle');
  await fetchJson('/practice/features', { parade: 'disabled' });
  assert.equal((await switched)[0].features[0].state, 'disabled');

  const before = today(), told = once(socket, 'parade');
  await fetchJson('/practice/clock', { days: 1, hours: 23, minutes: 59 });
  assert.ok((await told)[0].expire <= 60 && before !== today());
  const { server_ts: time } = await ask('get_balance', {}, 'balance_update');
  assert.ok(Math.abs(time - now()) < 5000);

  socket.on('gotPoker', ({ tomove, pos, hand, gameNo }) => {
    if (tomove === pos) socket.emit('get_playermove', { action: 'fold', request_id: 0, hand_id: hand, game_no: gameNo });
  });
  await ask('get_jointable', { tableId: '1' }, 'gotJoinTable');
  while (hands.length === 0) await once(socket, 'gotPoker');
  const [[player, bet, won, cards, tableId]] = hands;
  assert.deepEqual([player, won, cards, tableId], [cid, 0, 2, 1]);
  assert.ok([0, 50, 100].includes(bet));
});

test('a seed repeats what is won', async context => {
  const spins = async seed => {
    const { ask } = await start(context, {}, { seed });
    await ask('register_v2', { facebookId: 'ann' });
    const slices = [];
    while (slices.length < 3) slices.push((await ask('get_spin_wheel', {}, 'gotWheel')).spin_data.index);
    return slices;
  };
  assert.deepEqual(await spins('a'), await spins('a'));
  assert.notDeepEqual(await spins('a'), await spins('c'));
});
