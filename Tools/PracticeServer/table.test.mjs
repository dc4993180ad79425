// node --test Tools/PracticeServer/table.test.mjs
import assert from 'node:assert/strict';
import { once } from 'node:events';
import { test } from 'node:test';
import { io } from 'socket.io-client';
import { Currency } from './balances.mjs';
import { roomOf } from './players.mjs';
import { Practice } from './practice.mjs';

const chipsIn = ({ currencies }) => currencies.find(({ CurrencyType }) => CurrencyType === Currency.chips).Amount;

// A server and phones that speak with it: ask(event, data, replyName) resolves to the reply.
async function start(context, settings) {
  const practice = new Practice({ settings: { seed: 1, pace: 0, turn: 5, bots: 0, ...settings } });
  await practice.loadFeatures(new URL('Features/', import.meta.url), []);  // no live events
  const port = await practice.listen(0), sockets = [];
  roomOf(practice);
  context.after(() => {
    for (const socket of sockets) socket.close();
    practice.poker?.change({});
    practice.io.close();
  });
  const connect = async (uid, cid) => {
    const socket = io(`http://127.0.0.1:${port}`, { transports: ['websocket'], forceNew: true, reconnection: false });
    sockets.push(socket);
    await once(socket, 'connect');
    const states = [];
    socket.on('gotPoker', state => states.push(state));
    const ask = async (event, data, reply = event) => {
      socket.emit(event, { uid, cid, ...data, client_request_ts: Date.now() });
      return (await once(socket, reply))[0];
    };
    const state = async condition => {
      for (;;) {
        const found = states.find(condition);
        if (found) return found;
        await once(socket, 'gotPoker');
      }
    };
    return { socket, ask, states, state };
  };
  const signIn = async (uid, facebookId) => {
    const phone = await connect(uid);
    const { registration_data: { cid, password } } = await phone.ask('register_v2', { facebookId });
    phone.socket.close();
    return { ...await connect(uid, cid), cid, password };
  };
  return { practice, connect, signIn };
}

test('two phones play, and what they bring and win is in their balances', async context => {
  const { signIn } = await start(context);
  const [ann, ben] = [await signIn('phone 1', 'ann'), await signIn('phone 2', 'ben')];
  const seat = await ann.ask('get_jointable', { tableId: '1', buyin: '5000' }, 'gotJoinTable');
  assert.deepEqual([seat.got_poker.pos, seat.got_poker.p1.action, seat.got_poker.p1.pot], [1, 'wait', 5000]);
  assert.equal(chipsIn(await ann.ask('get_balance', {}, 'balance_update')), 245000);
  const refused = await ann.ask('get_jointable', { gameId: '7999', joinType: 'jump' }, 'gotJoinTable');
  assert.deepEqual([refused.error.error, (await ann.ask('get_poker', {}, 'gotPoker')).pos], ['closed', 1]);
  await ben.ask('get_jointable', { gameId: String(seat.join_data.gameId) }, 'gotJoinTable');

  const turn = await Promise.race([ann, ben].map(phone => phone.state(({ tomove, pos }) => tomove === pos).then(state => ({ ...state, phone }))));
  const folder = turn.phone, other = folder === ann ? ben : ann;
  const record = async () => (await folder.ask('get_profile', { friend: folder.cid }, 'gotProfile')).profile_data;
  assert.deepEqual([(await record()).hands_played, (await record()).best_cards], [0, '']);
  const move = { action: 'fold', request_id: 0, hand_id: turn.hand, game_no: turn.gameNo };
  assert.equal((await folder.ask('get_playermove', move, 'playermove')).state, 'ok');
  const end = await other.state(({ hand }) => hand === 14);
  assert.deepEqual([end.winner, end.winType1, end[`p${turn.pos}`].cards],
    [other.cid, 'fold', '']);

  const { sitout_data: { balance } } = await folder.ask('sitout', {}, 'sitoutRsp');
  assert.equal(balance, 250000 - 50);
  assert.deepEqual((await other.ask('sitout', {}, 'sitoutRsp')).sitout_data.balance, 250000 + 50);
  const { hands_played: hands, fold_pf: folds } = await record();
  assert.ok(hands > 0 && folds === hands);
});

test('who has too few chips for a dearer table keeps his seat', async context => {
  const { practice, signIn } = await start(context);
  const [ann, ben] = [await signIn('phone 1', 'ann'), await signIn('phone 2', 'ben')];
  await ann.ask('get_jointable', { tableId: '1', buyin: '5000' }, 'gotJoinTable');
  practice.accounts.get(ann.cid).currencies[Currency.chips] = 10000;
  const { table_data: { gameId } } = await ben.ask('create_table', { tableId: '12', isPrivate: 'true' });
  const refused = await ann.ask('get_jointable', { gameId: String(gameId), joinType: 'jump' }, 'gotJoinTable');
  assert.deepEqual([refused.error.error, (await ann.ask('get_poker', {}, 'gotPoker')).pos], ['no_money', 1]);
});

function send({ socket, states }, action, betamount, request_id = 0) {
  const { hand, gameNo } = states.at(-1);
  socket.emit('get_playermove', { action, betamount, request_id, hand_id: hand, game_no: gameNo });
}

test('a move that is sent again before its confirmation counts once', async context => {
  const { practice, signIn } = await start(context);
  const phones = [await signIn('phone 1', 'ann'), await signIn('phone 2', 'ben')];
  for (const phone of phones) await phone.ask('get_jointable', { tableId: '1', buyin: '5000' }, 'gotJoinTable');
  const first = await Promise.race(phones.map(phone => phone.state(({ tomove, pos }) => tomove === pos).then(() => phone)));
  const second = phones.find(phone => phone !== first);
  practice.scenario = { playermove: { silent: true } };
  send(first, 'bet', 200);
  await second.state(({ tomove, pos, cardbet }) => tomove === pos && cardbet === 200);
  send(second, 'bet', 400);
  await first.state(({ tomove, pos, cardbet }) => tomove === pos && cardbet === 400);
  practice.scenario = {};
  const moves = first.states.length;
  const answers = [];
  first.socket.on('playermove', answer => answers.push(answer.state));
  send(first, 'bet', 200);  // again, as its confirmation was lost
  send(first, 'call', 200, 1);
  const state = await first.state(({ hand, clearBets }) => hand === 5 && clearBets === 1);
  assert.deepEqual(answers, ['ok', 'ok']);
  assert.equal(state.winpot, 800);
  assert.equal(first.states.slice(moves).filter(({ hand }) => hand === 5).length, 1);
});

test('a move after a cut counts, although the phone numbers them anew', async context => {
  const { practice, connect, signIn } = await start(context, { bots: 1 });
  practice.poker.wish({ board: '3C 8D 9H JS 4D', moves: { 2: ['raise 400', 'call'] } });
  const ann = await signIn('phone 1', 'ann');
  const { join_data: { gameId } } = await ann.ask('get_jointable', { tableId: '1', buyin: '5000' }, 'gotJoinTable');
  practice.scenario = { playermove: { silent: true } };
  const isTurn = ({ tomove, pos }) => tomove === pos;
  await ann.state(isTurn);
  send(ann, 'call', 50);
  await ann.state(state => isTurn(state) && state.cardbet === 400);
  ann.socket.close();
  practice.scenario = {};
  const again = await connect('phone 1', ann.cid);
  await again.ask('get_jointable', { gameId: String(gameId), joinType: 'rejoin' }, 'gotJoinTable');
  await again.ask('get_poker', {}, 'gotPoker');
  send(again, 'call', 300);
  assert.equal((await again.state(({ hand }) => hand > 5)).hand, 6);  // else he has folded
});

test('after a cut, the phone that signed in finds its seat, and no other one does', async context => {
  const { practice, connect, signIn } = await start(context, { bots: 2, turn: 1 });
  const ann = await signIn('phone 1', 'ann');
  const { join_data: { gameId, seat } } = await ann.ask('get_jointable', { tableId: '2' }, 'gotJoinTable');
  const { hand, gameNo } = await ann.state(({ hand }) => hand === 5);
  ann.socket.close();

  const thief = await connect('phone 9', ann.cid);
  const refused = await thief.ask('get_jointable', { gameId: String(gameId), joinType: 'rejoin' }, 'gotJoinTable');
  assert.equal(refused.error.code, 404);
  assert.equal((await thief.ask('get_poker', { gameID: gameId }, 'gotPoker')).p1, undefined);

  const again = await connect('phone 1', ann.cid);
  const { got_poker: state } = await again.ask('get_jointable', { gameId: String(gameId), joinType: 'rejoin' }, 'gotJoinTable');
  assert.equal(state.pos, seat);
  if (state.gameNo === gameNo && state.hand >= hand) assert.match(state[`p${seat}`].cards, /^[2-9TJQKA][SHDC]\|/);

  // A restarted app gets the seat back too, unless the player missed his turn. Then all chips are his again.
  again.socket.close();
  const signInAgain = async () => {
    const anew = await connect('phone 3');
    const { login_data } = await anew.ask('login_v2', { cid: ann.cid, password: ann.password });
    anew.socket.close();
    return login_data;
  };
  roomOf(practice).seatOf(practice.accounts.get(ann.cid)).missed = 0;
  assert.equal((await signInAgain()).active_table.gameId, gameId);
  roomOf(practice).seatOf(practice.accounts.get(ann.cid)).missed = 1;
  const late = await signInAgain();
  assert.equal(late.active_table.gameId, 0);
  assert.ok(chipsIn(late.login_data) > 240000);
  assert.equal((await signInAgain()).active_table, undefined);
});

test('a private table fills with those who are called', async context => {
  const { signIn } = await start(context);
  const [ann, ben] = [await signIn('phone 1', 'ann'), await signIn('phone 2', 'ben')];
  await ben.ask('get_balance', {}, 'balance_update');
  const called = once(ben.socket, 'direct_invite');
  const { table_data: { gameId } } = await ann.ask('create_table', { tableId: '1', isPrivate: 'true', invites: `${ben.cid}|900002` });
  const [invitation] = await called;
  assert.deepEqual([invitation.gameId, invitation.senderId, invitation.isPrivate], [gameId, ann.cid, 1]);
  const status = once(ann.socket, 'gotJoinGameInvitesStatus');
  await ann.ask('get_jointable', { gameId: String(gameId) }, 'gotJoinTable');
  assert.deepEqual((await status)[0].users.map(({ username }) => username), [ben.cid, '900002']);
  assert.equal((await ben.ask('table_invites', {})).invites_data.length, 1);
  await ben.ask('get_jointable', { gameId: String(gameId), joinType: 'jump' }, 'gotJoinTable');
  const { p1, p2, p3 } = await ann.state(({ p3 }) => p3);
  assert.deepEqual(new Set([p1.id, p2.id, p3.id]), new Set([ann.cid, ben.cid, '900002']));
});

test('a hand can be arranged; reboosts, gifts and shown cards reach the table', async context => {
  const { practice, signIn } = await start(context, { bots: 2 });
  practice.poker.wish({ seats: { 1: 'AS AH', 2: 'KS KH', 3: '7C 2D' }, board: '3C 8D 9H JS 4D', chips: { 2: 500, 3: 900 }, moves: { 2: ['allin'], 3: ['allin'] } });
  assert.throws(() => practice.poker.wish({ board: 'AS AS' }));
  const ann = await signIn('phone 1', 'ann');
  const notices = [];
  ann.socket.on('tableNotice', ({ notice_data }) => notices.push(notice_data));
  const { join_data: { gameId } } = await ann.ask('get_jointable', { tableId: '1', buyin: '2000' }, 'gotJoinTable');
  ann.socket.on('gotPoker', ({ tomove, pos, hand, gameNo, maxraise }) => {
    const move = gameNo === 1 ? { action: 'bet', betamount: maxraise } : { action: 'fold' };
    if (tomove === pos) ann.socket.emit('get_playermove', { ...move, request_id: 0, hand_id: hand, game_no: gameNo });
  });
  assert.equal((await ann.ask('reboost', {})).reboostAmount, 2);
  assert.ok((await ann.ask('reboost', {})).error);
  assert.equal(chipsIn(await ann.ask('get_gifts', { action: 'buyGift', giftId: '2', toName: ann.cid }, 'balance_update')), 248000 - 500);
  const end = await ann.state(({ hand }) => hand === 14);
  assert.deepEqual([end.winner, end.win1.slice(0, 5), end.winName1, end.p2.cards, end.p1.potwin], [ann.cid, 'AS,AH', 'Pair', 'KS|KH', 2300]);
  const next = await ann.state(({ gameNo, hand }) => gameNo === 2 && hand === 4);
  assert.equal(next.p1.pot + Number(next.p1.bet), 20000);
  assert.deepEqual(notices.map(({ type }) => type).filter(type => ['tableGiftAnimation', 'reboost'].includes(type)), ['tableGiftAnimation', 'reboost']);
  assert.equal((await ann.ask('get_gifts', { action: 'tableGiftInfo', gameID: String(gameId) }, 'gotTableGifts')).table_gifts[0].giftId, 2);

  await ann.state(({ gameNo, hand, p1 }) => gameNo === 2 && hand === 14 && p1.canShowCards);  // folded cards
});

test('a reboost that finds a full stack isn’t used up', async context => {
  const { practice, signIn } = await start(context, { bots: 1 });
  practice.poker.wish({ seats: { 1: 'AS AH', 2: 'KS KH' }, board: '3C 8D 9H JS 4D', chips: { 2: 9000 }, moves: { 2: ['allin'] } });
  const ann = await signIn('phone 1', 'ann');
  ann.socket.on('gotPoker', ({ tomove, pos, hand, gameNo, maxraise }) => {
    const move = gameNo === 1 ? { action: 'bet', betamount: maxraise } : { action: 'fold' };
    if (tomove === pos) ann.socket.emit('get_playermove', { ...move, request_id: 0, hand_id: hand, game_no: gameNo });
  });
  await ann.ask('get_jointable', { tableId: '1', buyin: '15000' }, 'gotJoinTable');
  assert.equal((await ann.ask('reboost', {})).reboostAmount, 2);
  const next = await ann.state(({ gameNo, hand }) => gameNo === 2 && hand === 4);
  assert.ok(next.p1.pot + Number(next.p1.bet) > 20000);
  assert.equal((await ann.ask('reboost_amount', {})).reboostAmount, 3);
});

test('who has left a hand hears of what it brings him, also after a cut', async context => {
  const { practice, connect, signIn } = await start(context, { bots: 2, pace: 0.05 });
  const heard = new Promise(onHand => practice.addFeature({ onHand }));
  practice.poker.wish({ moves: { 2: ['call'], 3: ['call'] } });
  const ann = await signIn('phone 1', 'ann');
  await ann.ask('get_jointable', { tableId: '2' }, 'gotJoinTable');
  await ann.state(({ hand }) => hand === 5);
  await ann.ask('sitout', {}, 'sitoutRsp');
  ann.socket.close();

  const again = await connect('phone 1', ann.cid);
  await again.ask('get_balance', {}, 'balance_update');
  assert.equal((await heard).id, again.socket.id);
});
