// One table: who sits there, and hand after hand at the pace of a real one. It rests while nobody is looking.
import { Currency, balances } from '../../balances.mjs';
import { oneOf, seeded } from '../../chance.mjs';
import { after, moment, sleep } from '../../clock.mjs';
import { decide } from './bots.mjs';
import { deal } from './cards.mjs';
import { Hand } from './hand.mjs';
import { remember } from './records.mjs';
import { pokerData } from './view.mjs';

const SEATS = 5;

// Of a hand. The flop, the turn and the river are opened at `board` + 0, 2 and 4 and bet on one stage later.
export const Stage = { rest: 0, deal: 4, bets: 5, board: 6, winners: 14, end: 15 };

// Milliseconds, as long as clients take to show it.
const PAUSES = {
  rest: 1500,
  card: 300, dealt: 700,  // each card, and after the last one
  sweep: 1300, checked: 600,  // the end of a round with and without bets
  board: 1300,
  runOut: [0, 2600, 2800, 4200], opened: 1600,  // each street when only it decides, after the hands were laid open
  nextWinner: 3500, winners: 4500, lonelyWinner: 3000,
  look: 2200,  // at the cards that would have come, for who has bought them
  end: 1000, reboost: 2500,
};

const WATCHED = 0.55;  // of all pauses, once every person is out of the hand

const MOST_MISSED = 2;  // turns in a row
const LEVEL_PER_HAND = 0.04;

export class Table {
  seats = Array(SEATS).fill(null);
  stage = Stage.rest;
  gameNo = 0;
  hand = null;
  winners = [];
  turn = null;  // the player whose move is awaited
  turnEnds = 0;
  isSweeping = false;
  isLookedAt = false;
  dealer = 0;
  invited = new Map();  // ids, and who called them
  guests = [];  // the bots among them that come
  #isPlaying = false;
  #isShowAwaited = false;
  #stopWaiting = () => {};
  #chance;  // decides for the bots in this hand
  #script;  // what they shall do instead, by seat

  constructor(room, { id, number, stakes, isPrivate = false }) {
    Object.assign(this, { room, id, number, stakes, isPrivate, settings: room.settings });
    this.random = this.#randomFor('people');
  }

  get taken() { return this.seats.filter(Boolean); }
  get people() { return this.taken.filter(seat => !seat.bot); }
  get watching() { return this.people.filter(seat => seat.session.isConnected); }
  get chips() { return [...this.taken, ...this.#gone].reduce((sum, seat) => sum + seat.chips, this.#inPots); }
  get canPlay() { return this.taken.filter(seat => seat.chips > 0).length > 1; }
  get leader() { return this.taken.reduce((best, seat) => (seat.chips > (best?.chips ?? 0) ? seat : best), null); }
  get #inPots() { return this.hand && !this.hand.isFinished ? this.hand.total : 0; }
  get #gone() { return (this.hand?.players ?? []).map(({ seat }) => seat).filter(seat => !this.taken.includes(seat)); }

  // ---- Coming and going

  // A bot makes room for a person, and for his double.
  sit(person, chips, { session, bot }) {
    const double = !bot && this.taken.find(seat => seat.bot && seat.person.cid !== this.host && seat.person.avatar === person.avatar);
    if (double) this.leave(double);
    if (!bot && !this.seats.includes(null)) {
      const bots = this.taken.filter(seat => seat.bot);
      const isIdle = seat => !this.#playerAt(seat) || this.#playerAt(seat).hasFolded;
      const polite = bots.find(isIdle) ?? bots[0];
      if (polite) this.leave(polite);
    }
    const index = this.seats.indexOf(null) + 1;
    if (index === 0) return null;
    const seat = { index, table: this, person, chips: 0, session, bot, missed: 0, handsLeft: Infinity };
    if (bot) seat.handsLeft = Math.ceil(bot.manner.stay * (0.5 + this.random()));
    this.seats[index - 1] = seat;
    this.hasOpened = true;
    person.hasLostSeat = false;
    this.room.bringChips(seat, chips);
    this.notice('onlineFriend', '', this.watching.filter(other => !bot && other !== seat));
    this.#showSoon();
    this.wake();
    return seat;
  }

  leave(seat) {
    const player = this.#playerAt(seat);
    if (player) this.hand.leave(player);
    if (this.turn !== this.hand?.turn) this.turn = null;
    this.seats[seat.index - 1] = null;
    if (seat.willReboost) ++seat.person.currencies[Currency.reboosts];  // it hadn't come yet
    this.room.takeChips(seat);
    this.#stopWaiting();
    this.#showSoon();
    if (!seat.bot) this.room.tell('onLeave', seat.session, seat);
  }

  // Chips come between two hands, or at once for who isn't playing this one.
  buyMore(seat, most) {
    seat.wanted = most;
    if (!this.#playerAt(seat) || this.hand.isFinished) this.#bringWanted(seat);
    this.wake();
  }

  #bringWanted(seat) {
    const amount = Math.min((seat.wanted ?? 0) - seat.chips, seat.person.currencies[Currency.chips]);
    seat.wanted = undefined;
    if (amount > 0) {
      this.room.bringChips(seat, amount);
      seat.brokeSince = undefined;
    }
    return Math.max(0, amount);
  }

  // ---- What clients are told

  show() {
    for (const seat of this.watching) seat.session.push('gotPoker', pokerData(this, seat));
  }
  // Once, after what is going on now.
  async #showSoon() {
    if (this.#isShowAwaited) return;
    this.#isShowAwaited = true;
    await sleep(0);
    this.#isShowAwaited = false;
    this.show();
  }
  notice(type, response, seats = this.watching) {
    for (const seat of seats) seat.session.push('tableNotice', { notice_data: { type, response } });
  }

  showCards(seat) {
    const player = this.#playerAt(seat);
    if (!player || !this.hand.isFinished || seat.hasShown) return false;
    seat.hasShown = true;
    this.notice('show_cards', { id: seat.person.cid, card1: player.cards[0], card2: player.cards[1] });
    return true;
  }

  sendGift(from, to, gift) {
    to.gift = { id: gift.id, until: this.gameNo + 10 };
    this.notice('tableGiftAnimation', {
      fromPos: from.index, toPos: to.index, fromName: from.person.cid, toName: to.person.cid,
      expireGameNo: to.gift.until, giftId: gift.id, giftName: gift.name,
    });
  }

  // ---- Moves

  move(seat, action, amount) {
    if (!this.turn || this.turn.seat !== seat) return 'late';
    if (!this.hand.act(this.turn, action, amount)) return 'refused';
    seat.missed = 0;
    this.turn = null;
    this.#stopWaiting();
    return 'ok';
  }

  // More time for who is at the store.
  restartClock(seat) {
    if (seat.brokeSince) seat.brokeSince = moment();
    if (this.turn?.seat !== seat) return;
    this.turnEnds = moment() + this.settings.turn * 1000;
    this.show();
  }

  // ---- Hands

  wake() {
    if (this.#isPlaying) this.#stopWaiting();
    else this.#play();
  }
  close() {
    this.isClosed = true;
    this.#stopWaiting();
    for (const seat of this.watching) seat.session.push('gotPoker', { ...pokerData(this, seat), pos: -1 });
    for (const seat of this.taken) this.leave(seat);
  }

  // Who was called comes first; a stranger makes room for him.
  #seatGuests() {
    const isGuest = ({ person }) => this.guests.includes(person.cid);
    for (const cid of this.guests) {
      const bot = this.room.findPerson(cid);
      const stranger = this.taken.find(seat => seat.bot && !isGuest(seat));
      if (this.taken.some(({ person }) => person === bot) || !(this.seats.includes(null) || stranger) || !this.room.callAway(bot)) continue;
      if (!this.seats.includes(null)) this.leave(stranger);
      this.sit(bot, this.room.buyInOf(bot, this), { bot });
    }
  }

  async #play() {
    this.#isPlaying = true;
    await sleep(0);
    for (;;) {
      this.#changeGuests();
      const broke = this.people.find(seat => seat.brokeSince);
      if (this.isClosed || (!this.canPlay && !broke) || this.watching.length === 0) break;
      this.show();
      if (!this.canPlay) {  // nobody can play against him, but his time to buy runs
        const end = broke.brokeSince + this.room.rebuyTime;
        if (moment() < end) await this.#waitUntil(end);
        else this.#kick(broke);
        continue;
      }
      await this.#pause(PAUSES.rest);
      if (this.isClosed || !this.canPlay) continue;
      await this.#playHand();
      await this.#reboost();
      this.#settle();
    }
    this.#isPlaying = false;
    this.show();
  }

  async #playHand() {
    const seats = this.taken.filter(seat => seat.chips > 0);
    ++this.gameNo;
    const wish = this.room.takeWish(seats);
    this.#chance = this.#randomFor('bots', this.gameNo);
    this.dealer = (seats.find(seat => seat.index > this.dealer) ?? seats[0]).index;
    const cards = deal(seats.map(seat => seat.index), this.#randomFor('cards', this.gameNo), wish);
    this.#script = wish?.moves;
    this.hand = new Hand({
      seats, dealer: this.dealer, sb: this.stakes.sb, bb: this.stakes.bb, cards, isAllInOrFold: this.stakes.game_type_int === 1,
    });
    await this.#showStage(Stage.deal, PAUSES.card * 2 * seats.length + PAUSES.dealt);
    this.stage = Stage.bets;
    await this.#bet();
    while (!this.hand.isOver && !this.isClosed) {
      this.hand.nextStreet();
      const opened = Stage.board + 2 * (this.hand.street - 1);
      await this.#showStage(opened, this.hand.isRunOut ? PAUSES.runOut[this.hand.street] : PAUSES.board);
      if (!this.hand.turn) continue;
      this.stage = opened + 1;
      await this.#bet();
    }
    await this.#showWinners();
  }

  async #bet() {
    while (this.hand.turn) await this.#awaitMove(this.hand.turn);
    this.turn = null;
    this.hand.endRound();
    this.isSweeping = this.hand.players.some(player => player.bet > 0);
    const opened = this.hand.isRunOut ? PAUSES.opened : 0;
    await this.#showStage(this.stage, opened + (this.isSweeping ? PAUSES.sweep : PAUSES.checked));
    this.isSweeping = false;
  }

  async #awaitMove(player) {
    const { seat } = player;
    const isHis = () => this.hand.turn === player && this.seats.includes(seat);
    this.turn = player;
    this.turnEnds = moment() + this.settings.turn * 1000;
    this.show();
    if (seat.bot) {
      const [least, most] = seat.bot.manner.thinks;
      await this.#pause(least + (most - least) * this.#chance());
      if (isHis()) this.hand.act(player, ...this.#botMove(player));
      return;
    }
    while (isHis() && this.turn === player && moment() < this.turnEnds) await this.#waitUntil(this.turnEnds);
    if (!isHis() || this.turn !== player) return;
    ++seat.missed;
    if (!this.hand.act(player, 'check')) this.hand.act(player, 'fold');
  }

  #botMove(player) {
    const script = this.#script?.[player.seat.index];
    if (!script) return decide(this.hand, player, player.seat.bot.manner, this.#chance);
    const [action, amount] = (script.shift() ?? 'call').split(' ');
    return [action, Number(amount ?? 0)];
  }

  async #showWinners() {
    this.winners = this.hand.finish();
    for (const [session, played] of remember(this.hand)) this.room.tell('onHand', session, { ...played, table: this });
    const isLonely = this.winners[0].type === 'fold';
    const next = this.winners.slice(1).filter(({ type }) => type !== 'split').length;
    this.stage = Stage.winners;
    this.show();
    await this.#pause(isLonely ? PAUSES.lonelyWinner / 2 : 0);
    this.#chat(isLonely);
    await this.#pause(isLonely ? PAUSES.lonelyWinner / 2 : PAUSES.winners + next * PAUSES.nextWinner);
    await this.#letLook();
    await this.#showStage(Stage.end, PAUSES.end);
    await this.#letLook();
  }

  // Whoever has bought a rabbit hunt gets time to see it, however late he bought it.
  async #letLook() {
    while (this.isLookedAt) {
      this.isLookedAt = false;
      await this.#pause(PAUSES.look);
    }
  }

  // Bots show with what they won, and give presents.
  #chat(isLonely) {
    const [{ player: { seat } }] = this.winners;
    if (isLonely && seat.bot && this.#chance() < seat.bot.manner.talk / 3) this.showCards(seat);
    const giver = oneOf(this.taken, this.#chance), receiver = oneOf(this.taken, this.#chance);
    if (giver?.bot && giver !== receiver && this.#chance() < giver.bot.manner.talk / 8) {
      this.sendGift(giver, receiver, oneOf(this.room.gifts, this.#chance));
    }
  }

  // ---- Between two hands

  #settle() {
    const players = this.hand.players.map(({ seat }) => seat);
    // Who has left gets back the part of his bet that nobody called.
    for (const seat of this.#gone.filter(({ chips }) => chips > 0)) {
      this.room.takeChips(seat);
      seat.session?.push('balance_update', { currencies: balances(seat.person) });
    }
    this.hand = null;
    this.winners = [];
    this.stage = Stage.rest;
    for (const seat of this.taken) {
      seat.hasShown = false;
      --seat.handsLeft;
      if (seat.wanted) this.#bringWanted(seat);
      if (!seat.bot && players.includes(seat)) this.#learn(seat);
      if (seat.chips > 0) seat.brokeSince = undefined;
      else seat.brokeSince ??= moment();
      const isOut = seat.brokeSince && moment() - seat.brokeSince > this.room.rebuyTime;
      if (!seat.bot && (seat.missed >= MOST_MISSED || isOut)) this.#kick(seat);
    }
    this.room.checkChips();
  }

  #kick(seat) {
    seat.isKicked = true;
    seat.person.hasLostSeat = !seat.session.isConnected;  // he is told when he comes back
    if (seat.session.isConnected) seat.session.push('gotPoker', pokerData(this, seat));
    this.leave(seat);
  }

  async #reboost() {
    const reboostData = this.taken.filter(seat => seat.willReboost).map(seat => {
      seat.willReboost = false;
      seat.wanted = this.stakes.tablelimit;
      const reboost = this.#bringWanted(seat);
      if (reboost === 0) ++seat.person.currencies[Currency.reboosts];  // he has won enough meanwhile
      return { id: seat.person.cid, reboost, reboostAmount: seat.person.currencies[Currency.reboosts], potActual: seat.chips };
    });
    if (reboostData.length === 0) return;
    this.notice('reboost', { reboostData });
    await this.#pause(PAUSES.reboost);
  }

  #learn({ index, person, session }) {
    const before = Math.floor(person.level);
    person.level = Math.round((person.level + LEVEL_PER_HAND) * 100) / 100;
    const level = Math.floor(person.level);
    if (level === before) return;
    const reward = { coins: level * 1000, spins: 0 };
    this.room.pay(person, reward.coins);
    session.push('tableNotice', { notice_data: { type: 'levelUp', response: { [`p${index}`]: { id: person.cid, level, reward } } } });
    this.room.tell('onLevel', session, { before, level });
  }

  // Bots whose time is over or who lost all go; others come while there is room.
  #changeGuests() {
    if (this.isClosed || this.watching.length === 0) return;
    for (const seat of this.taken.filter(seat => seat.bot && (seat.chips === 0 || seat.handsLeft <= 0))) this.leave(seat);
    this.#seatGuests();
    const wanted = this.isPrivate ? 0 : this.settings.bots;
    const isFirst = this.gameNo === 0;
    while (this.taken.length < SEATS && this.taken.length - this.people.length < wanted) {
      if (!isFirst && this.canPlay && this.random() < 0.6) break;  // the next one takes a while
      const bot = this.room.findBot(this);
      if (!bot) break;
      this.sit(bot, this.room.buyInOf(bot, this), { bot });
    }
  }

  // ---- Time

  #randomFor(...what) { return seeded(this.settings.seed, this.number, ...what); }
  #playerAt(seat) { return this.hand?.players.find(player => player.seat === seat); }

  async #showStage(stage, pause) {
    this.turn = null;
    this.stage = stage;
    this.show();
    this.room.tell('onStage', this);
    await this.#pause(pause);
  }
  async #pause(ms) {
    // Without a pace the people in the hand set it. When bots are left alone, clients must still keep up.
    const isPeoples = this.hand?.players.some(({ seat, hasFolded }) => !seat.bot && !hasFolded);
    const takesFlopBets = this.stage === Stage.bets && this.isSweeping;  // they are sent now, also by who has folded
    const isWatched = !isPeoples && !takesFlopBets && this.hand && this.stage >= Stage.bets && this.stage < Stage.winners;
    const time = ms * this.settings.pace * (isWatched ? WATCHED : 1) || (isPeoples ? 0 : 2);
    await sleep(this.isClosed ? 0 : time);
  }
  #waitUntil(time) {
    return new Promise(resolve => {
      const callOff = after(time - moment(), resolve);
      this.#stopWaiting = () => { callOff(); resolve(); };
    });
  }
}
