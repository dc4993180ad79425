// node --test Tools/PracticeServer/poker.test.mjs
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { Hand } from './Features/Poker/hand.mjs';
import { best, deal, strongest } from './Features/Poker/cards.mjs';
import { Room } from './Features/Poker/room.mjs';
import { short } from './Features/Poker/view.mjs';
import { Currency } from './balances.mjs';
import { oneOf, seeded } from './chance.mjs';

// A hand with the given chips, seat 1 dealing. Each move is "<seat> <action> [bet]"; "-" ends the round.
function play(chips, moves, { wish, ...more } = {}) {
  const seats = Object.entries(chips).map(([index, chips]) => ({ index: Number(index), chips }));
  const cards = deal(seats.map(({ index }) => index), seeded(1), wish);
  const hand = new Hand({ seats, dealer: 1, sb: 50, bb: 100, cards, ...more });
  for (const move of moves) {
    if (move === '-') {
      assert.equal(hand.turn, undefined, 'the round is over');
      hand.endRound();
      if (!hand.isOver) hand.nextStreet();
      continue;
    }
    const [seat, action, bet] = move.split(' ');
    assert.equal(hand.turn?.seat.index, Number(seat), `whose turn it is for "${move}"`);
    assert.ok(hand.act(hand.turn, action, Number(bet)), move);
  }
  return hand;
}

const chipsOf = hand => Object.fromEntries(hand.players.map(({ seat }) => [seat.index, seat.chips]));

test('the best five of seven cards win, the ace also below the two', () => {
  const board = ['2H', '3D', '4C', 'KD', 'KH'];
  const [straight, trips, kings] = [['AS', '5S'], ['KS', '9C'], ['QS', '9S']].map(own => best([...own, ...board]));
  assert.deepEqual(strongest([kings, straight, trips]), [straight]);
  assert.deepEqual([...straight.cards].sort(), ['2H', '3D', '4C', '5S', 'AS']);
  assert.equal(trips.cards.length, 5);
});

test('between two, the dealer has the small blind, begins, and is last afterwards', () => {
  const hand = play({ 1: 1000, 4: 1000 }, ['1 call', '4 check', '-', '4 check', '1 bet 100', '4 fold']);
  assert.equal(hand.players.find(({ seat }) => seat.index === 1).paid, 200);
  const three = play({ 1: 1000, 3: 1000, 4: 1000 }, ['1 fold']);
  assert.deepEqual(three.players.map(({ seat, bet }) => [seat.index, bet]), [[3, 50], [4, 100], [1, 0]]);
});

test('a raise is at least as large as the one before', () => {
  const hand = play({ 1: 5000, 2: 5000, 3: 5000 }, ['1 raise 400']);
  assert.equal(hand.options(hand.turn).min, 700);
  assert.equal(hand.act(hand.turn, 'raise', 699), false);
  assert.equal(hand.act(hand.turn, 'check'), false);
  assert.equal(hand.act(hand.turn, 'dance'), false);
  assert.equal(hand.turn.seat.index, 2);
});

test('an all-in of less than a raise does not let those raise again who have acted', () => {
  const moves = ['4 raise 400', '1 fold', '2 allin', '3 call'];
  const hand = play({ 1: 5000, 2: 500, 3: 5000, 4: 5000 }, moves);
  assert.equal(hand.turn.seat.index, 4);
  assert.deepEqual(hand.options(hand.turn), { call: 100, canRaise: false, min: 800, max: 5000 });
  const raised = play({ 1: 5000, 2: 700, 3: 5000, 4: 5000 }, moves);
  assert.equal(raised.options(raised.turn).canRaise, true);
  const late = play({ 1: 5000, 2: 500, 3: 5000, 4: 5000 }, moves.slice(0, 3));
  assert.deepEqual([late.options(late.turn).canRaise, late.options(late.turn).min], [true, 800]);
});

test('who leaves folds, unless nothing is left to decide for him', () => {
  const cases = [
    [{ 1: 500, 2: 5000 }, ['1 allin'], 2, { 1: 600 }],  // asked for an answer to the all-in
    [{ 1: 500, 2: 5000 }, ['1 allin', '2 call'], 2, { 1: 0 }],
    [{ 1: 5000, 2: 5000, 3: 5000 }, ['1 raise 400'], 3, { 1: 4600 }],
  ];
  for (const [chips, moves, leaver, after] of cases) {
    const hand = play(chips, moves), player = hand.players.find(({ seat }) => seat.index === leaver);
    const wasAsked = hand.turn !== undefined;
    hand.leave(player);
    assert.equal(player.hasFolded, wasAsked);
    assert.notEqual(hand.turn, player);
    if (hand.live.length === 1) {
      hand.endRound();
      hand.finish();
    }
    for (const [seat, left] of Object.entries(after)) assert.equal(chipsOf(hand)[seat], left);
  }
});

test('pots', async context => {
  const cases = {
    'each all-in wins from everybody as much as he brought': {
      chips: { 1: 300, 2: 700, 3: 2000, 4: 2000 }, moves: ['4 call', '1 allin', '2 allin', '3 allin', '4 call', '-'],
      wish: { seats: { 1: 'AS AH', 2: 'KS KH', 3: 'QS QH', 4: 'JS JH' }, board: '2C 7D 8H 3S 4D' },
      chipsAfter: { 1: 1200, 2: 1200, 3: 2600, 4: 0 }, types: ['1 win', '2 side', '3 side'],
    },
    'equal hands share, and the odd chip goes to the first after the dealer': {
      chips: { 1: 1000, 2: 1000, 3: 1000 }, moves: ['1 call', '2 raise 225', '3 fold', '1 call', '-', ...Array(3).fill(['2 check', '1 check', '-']).flat()],
      wish: { seats: { 1: 'AS 2H', 2: 'AH 2S', 3: '9C 9D' }, board: 'KC KD KH QS JD' },
      chipsAfter: { 1: 1050, 2: 1050, 3: 900 }, types: ['2 split', '1 split'],
    },
    'three chips among two': {
      chips: { 1: 101, 2: 101, 3: 51 }, moves: ['1 allin', '2 allin', '-'],
      wish: { seats: { 1: 'AS 2H', 2: 'AH 2S', 3: '9C 8D' }, board: 'KC KD KH QS JD' },
      chipsAfter: { 1: 126, 2: 127, 3: 0 }, types: ['2 split', '1 split'],
    },
    'what nobody matched goes back': {
      chips: { 1: 1000, 2: 300 }, moves: ['1 allin', '2 call', '-'],
      wish: { seats: { 1: '2S 7H', 2: 'AH AS' }, board: 'KC KD 9H QS JD' },
      chipsAfter: { 1: 700, 2: 600 }, types: ['2 win'],
    },
    'the last one left wins without showing': {
      chips: { 1: 1000, 2: 1000, 3: 1000 }, moves: ['1 raise 500', '2 fold', '3 fold', '-'],
      chipsAfter: { 1: 1150, 2: 950, 3: 900 }, types: ['1 fold'],
    },
    'one may only go all in or fold where the table says so': {
      chips: { 1: 1000, 2: 2000, 3: 3000 }, moves: ['1 fold', '2 call', '3 bet 400', '-'], isAllInOrFold: true,
      wish: { seats: { 2: '2S 7H', 3: 'AH AS' }, board: 'KC KD 9H QS JD' },
      chipsAfter: { 1: 1000, 2: 0, 3: 5000 }, types: ['3 win'],
    },
  };
  for (const [name, { chips, moves, chipsAfter, types, ...more }] of Object.entries(cases)) {
    await context.test(name, () => {
      const hand = play(chips, moves, more);
      while (!hand.isOver) hand.nextStreet();
      const winners = hand.finish();
      assert.deepEqual(chipsOf(hand), chipsAfter);
      assert.deepEqual(winners.map(({ player, type }) => `${player.seat.index} ${type}`), types);
    });
  }
});

test('amounts beside chips are short', () => {
  assert.deepEqual([0, 950, 1000, 1150, 1540, 2250000, 12340000].map(short), ['0', '950', '1K', '1.2K', '1.5K', '2.25M', '12.3M']);
});

// ---- Whole tables

const settings = { seed: 7, pace: 0, turn: 5, bots: 0 };
const person = (cid, chips = 250000) => ({ cid: String(cid), name: `Player ${cid}`, level: 3, currencies: { [Currency.chips]: chips } });

// A client that answers every turn with a random legal move.
class Client {
  isConnected = true;
  constructor(room, person, random) {
    Object.assign(this, { room, person, random });
    this.join();
  }
  join(request = { tableId: 1 }) { this.seat = this.room.join(this.person, this, request); }
  push(event, data) {
    if (event === 'tableNotice' && data.notice_data.type === 'levelUp') this.reward(data.notice_data.response);
    if (event !== 'gotPoker' || !this.isConnected) return;
    this.onState?.(data);
    if (data.tomove === data.pos && data.pos > 0 && !this.isAsleep) queueMicrotask(() => this.move(data));
  }
  reward(levels) { this.rewards = (this.rewards ?? 0) + Object.values(levels)[0].reward.coins; }
  move({ checked, mraise, maxraise, bb }) {
    const raises = mraise > 0 ? [['bet', mraise], ['bet', Math.min(maxraise, mraise + bb)], ['allin']] : [];
    const moves = [[checked ? 'check' : 'call'], [checked ? 'check' : 'call'], [checked ? 'check' : 'fold'], ...raises];
    const state = this.seat.table.move(this.seat, ...oneOf(moves, this.random));
    assert.notEqual(state, 'refused');
  }
}

// Resolves at the first state of a client for which it holds.
const until = (client, condition) => new Promise(resolve => {
  client.onState = state => {
    if (!condition(state)) return;
    client.onState = undefined;
    resolve(state);
  };
});

function checkSecrets({ pos, hand, tomove, ...state }) {
  const canStillBet = [1, 2, 3, 4, 5].map(seat => state[`p${seat}`]).filter(player => player?.cards && player.action !== 'fold' && player.pot > 0);
  const isOpen = hand >= 14 || (tomove === -1 && canStillBet.length < 2);
  for (let seat = 1; seat <= 5; ++seat) {
    const { cards = '', action } = state[`p${seat}`] ?? {};
    if (seat === pos || ['', 'fd|fd'].includes(cards)) continue;
    assert.ok(isOpen && action !== 'fold', `seat ${pos} sees ${cards} of seat ${seat} at stage ${hand}`);
  }
}

test('thousands of hands: each ends, no chip is lost, no card is seen too early', { timeout: 120000 }, async () => {
  for (const tableId of [1, 4]) {
    const room = new Room(settings), random = seeded('clients', tableId);
    const people = [1, 2, 3, 4, 5, 6].map(cid => person(cid, 1e9));
    const clients = people.slice(0, 5).map(one => Object.assign(new Client(room, one, random), { onState: checkSecrets }));
    if (tableId === 4) for (const client of clients) client.join({ tableId });
    const { table } = clients[0].seat;
    const stages = new Set();
    const atTables = () => [...room.tables.values()].reduce((sum, table) => sum + table.chips, 0);
    const total = () => people.reduce((sum, one) => sum + one.currencies[Currency.chips], 0) + atTables()
      - clients.reduce((sum, client) => sum + (client.rewards ?? 0), 0);
    while (table.gameNo < 1000) {
      await until(clients[0], state => {
        checkSecrets(state);
        stages.add(state.hand);
        return state.hand === 15;
      });
      assert.equal(total(), 6e9);
      // People come and go at any moment.
      const client = oneOf(clients.slice(1), random);
      if (random() < 0.1) {
        room.leave(client.person);
        setImmediate(() => client.join({ tableId }));
      } else {
        for (const client of clients) if (client.seat.chips === 0) client.join({ gameId: table.id, type: 'rebuy' });
      }
    }
    assert.deepEqual([...stages].sort((a, b) => a - b), tableId === 1 ? [0, 4, 5, 6, 7, 8, 9, 10, 11, 14, 15] : [0, 4, 5, 6, 8, 10, 14, 15]);
    for (const client of clients) room.leave(client.person);
    room.change({});
    await new Promise(setImmediate);
    assert.equal(total(), 6e9);
  }
});

test('a seed makes a game repeatable, bots included', async () => {
  const game = async seed => {
    const room = new Room({ ...settings, seed, bots: 4 });
    const client = new Client(room, person(1), seeded('me')), states = [];
    await until(client, ({ timer_ts, ...state }) => {
      states.push(state);
      return state.gameNo === 30 && state.hand === 14;
    });
    room.change({});
    return states;
  };
  const [first, second, other] = [await game('a'), await game('a'), await game('b')];
  assert.deepEqual(first, second);
  assert.notDeepEqual(first.slice(0, 9), other.slice(0, 9));
  assert.ok(first.some(state => [1, 2, 3, 4, 5].every(seat => state[`p${seat}`])), 'all seats are taken');
});

test('who does not answer checks where that is free', async () => {
  const room = new Room({ ...settings, turn: 0.02 });
  const [awake, asleep] = [1, 2].map(cid => new Client(room, person(cid), seeded(cid)));
  awake.move = ({ checked }) => awake.seat.table.move(awake.seat, checked ? 'check' : 'call');
  asleep.isAsleep = true;
  const end = await until(awake, ({ hand }) => hand === 14);
  assert.notEqual(end.winType1, 'fold');
  room.change({});
});

test('who does not answer folds, and is sent away after two turns', async () => {
  const room = new Room({ ...settings, turn: 0.02 });
  const [awake, asleep] = [1, 2].map(cid => new Client(room, person(cid), seeded(cid)));
  asleep.isAsleep = true;
  await until(asleep, state => state.pos === -1 || state[`p${state.pos}`].action === 'kicked');
  await new Promise(setImmediate);
  assert.equal(room.seatOf(asleep.person), undefined);
  assert.equal(awake.person.currencies[Currency.chips] + awake.seat.chips + asleep.person.currencies[Currency.chips], 500000);
});

test('a person takes a bot’s seat, and finds his own again after a cut', async () => {
  const room = new Room({ ...settings, bots: 4 });
  const first = new Client(room, person(1), seeded(1));
  await until(first, state => state.hand === 5);
  const second = new Client(room, person(2), seeded(2));
  assert.equal(second.seat.table, first.seat.table);
  await until(first, state => state.gameNo > 2 && state.hand === 5);
  const before = first.seat;
  first.isConnected = false;
  const again = new Client(room, first.person, seeded(1));
  assert.equal(again.seat, before);
  const state = await until(again, state => state.hand === 5);
  assert.match(state[`p${state.pos}`].cards, /^..\|..$/);
  room.change({});
});

test('a seat is refused for a reason', () => {
  const room = new Room(settings);
  const refused = (cid, chips, request, code) =>
    assert.throws(() => room.join(person(cid, chips), { push() {} }, request), ({ reply }) => reply.error.code === code);
  refused(1, 1999, { tableId: 1 }, 6);
  refused(1, 250000, { gameId: 77, type: 'rejoin' }, 36);
  refused(1, 250000, { gameId: 77, tableId: 1 }, 3);  // whoever follows a friend doesn't want to sit among others
  refused(1, 250000, { tableId: 3 }, 403);
  const clients = [1, 2, 3, 4, 5].map(cid => new Client(room, person(cid), seeded(cid)));
  refused(6, 250000, { gameId: clients[0].seat.table.id }, 3);
  assert.notEqual(new Client(room, person(7), seeded(7)).seat.table, clients[0].seat.table);
  room.change({});
});

test('who comes late to a table that has closed is not led to another', () => {
  const room = new Room(settings);
  const numbers = [1, 2].map(cid => {
    const { table } = new Client(room, person(cid), seeded(cid)).seat;
    room.change({});
    return table.id;
  });
  assert.notEqual(numbers[0], numbers[1]);
});
