// All tables, and the chips on their way between them and the players' balances.
import { Currency } from '../../balances.mjs';
import { BOTS } from './bots.mjs';
import { deal } from './cards.mjs';
import { STAKES, isOpenTo, recommendedTo } from './stakes.mjs';
import { Table } from './table.mjs';

export const GIFTS = Object.entries({
  Rose: 250, Coffee: 500, Donut: 750, Clover: 1000, Beer: 1500, Balloon: 2000, Cocktail: 2500, Cake: 4000, Teddy: 6000,
  Champagne: 10000, Ring: 25000, Trophy: 50000, Crown: 100000, Rocket: 250000,
}).map(([name, price], i) => ({ id: i + 1, name, price }));

const FIRST_GAME = 5001, FIRST_FRIENDS_GAME = 6001, FIRST_PRIVATE_GAME = 7001;
const REBUY_TIME = 20000;  // milliseconds; the client's offer closes before

// Why somebody can't have a seat, as the client knows it.
export class Refusal extends Error {
  constructor(code, error, message, gameId = 0) {
    super(message);
    this.reply = { error: { code, error, message, title: '', data: gameId ? String(gameId) : '', name: '' } };
  }
}
const FULL = 3, NO_CHIPS = 6, FULL_ON_RETURN = 36;

export class Room {
  tables = new Map();
  gifts = GIFTS;
  rebuyTime = REBUY_TIME;
  #atTables = 0;
  #house = 0;  // what it has won beside the tables, less what it gave
  #wish = undefined;
  #opened = 0;
  #given = new Set();  // the numbers of all games: who comes late to one that has closed isn't led to another
  #withChips = new Set();
  #bots = BOTS.map(bot => ({ ...bot, level: 3 + bot.cid % 40, currencies: {} }));

  // `tell` hears what people have played.
  constructor(settings = {}, tell = () => {}) {
    this.settings = { seed: Math.random(), pace: 1, turn: 15, bots: 4, ...settings };
    this.tell = tell;
  }

  // Closes all tables; those to come are played so.
  change(settings) {
    for (const table of this.tables.values()) table.close();
    this.tables.clear();
    this.#opened = 0;
    this.settings = { ...this.settings, ...settings };
  }

  // ---- Finding a seat

  seatOf(person) {
    for (const table of this.tables.values()) {
      const seat = person && table.people.find(seat => seat.person === person);
      if (seat) return seat;
    }
    return undefined;
  }

  // That of a host is only for those who follow him there.
  open(stakes, { isPrivate = false, host } = {}) {
    let id = isPrivate ? FIRST_PRIVATE_GAME : host ? FIRST_FRIENDS_GAME : FIRST_GAME;
    while (this.#given.has(id)) ++id;
    this.#given.add(id);
    const table = new Table(this, { id, number: host ? id : ++this.#opened, stakes, isPrivate });
    table.host = host;
    this.tables.set(id, table);
    this.#withChips.add(table);
    return table;
  }

  join(person, session, { tableId, gameId, buyIn, type }) {
    const isElsewhere = type === 'new' && !tableId;  // at another table like the one he left
    const old = this.seatOf(person);
    const known = this.tables.get(gameId);
    if (old && (old.table === known || (!gameId && old.table.stakes.tableId === tableId)) && !isElsewhere) {
      old.session = session;
      old.missed = 0;
      const isPlaying = old.table.hand?.players.some(({ seat }) => seat === old) && !old.table.hand.isFinished;  // he may be all in
      const hasBought = type === 'rejoin' && !isPlaying && old.chips === 0 && old.person.currencies[Currency.chips] >= old.table.stakes.tablelow;
      if (type === 'rebuy' || hasBought) old.table.buyMore(old, this.#buyIn(old.person, old.table, buyIn, old.chips) + old.chips);
      old.table.wake();
      return old;
    }

    const isReturning = type === 'rejoin' || type === 'rebuy';
    const refuse = (error, message, id) => { throw new Refusal(isReturning ? FULL_ON_RETURN : FULL, error, message, id); };
    if (gameId && !known) refuse('closed', 'This table has closed', gameId);
    if (known && !isElsewhere && known.people.length === known.seats.length) refuse('full', 'This table is full', known.id);
    if (known && !isElsewhere) this.#buyIn(person, known, buyIn, old?.chips);  // who is refused there keeps his seat here
    if (old) old.table.leave(old);
    const table = known && !isElsewhere ? known : this.#findTable(person, known?.stakes.tableId ?? tableId, known);
    return table.sit(person, this.#buyIn(person, table, buyIn), { session });
  }

  #findTable(person, tableId, except) {
    const stakes = STAKES.find(one => one.tableId === tableId) ?? recommendedTo(person);
    if (!isOpenTo(person, stakes)) throw new Refusal(403, 'locked', `You can play here from level ${stakes.unlock_level}`);
    const free = [...this.tables.values()].filter(table => table !== except && table.stakes === stakes && !table.isPrivate && !table.host
      && table.people.length < table.seats.length);
    return free.sort((a, b) => b.people.length - a.people.length)[0] ?? this.open(stakes);
  }

  #buyIn(person, { stakes }, wanted, owned = 0) {
    const chips = person.currencies[Currency.chips];
    if (chips + owned < stakes.tablelow) throw new Refusal(NO_CHIPS, 'no_money', 'You need more chips for this table');
    const most = Math.min(chips, stakes.tablelimit - owned);
    return Math.min(Math.max(wanted || stakes.tablelimit, stakes.tablelow), most);
  }

  leave(person) {
    const seat = this.seatOf(person);
    seat?.table.leave(seat);
  }

  // ---- Chips

  bringChips(seat, amount) {
    if (!Number.isSafeInteger(amount) || amount < 0 || amount > seat.person.currencies[Currency.chips])
      throw new Error(`${seat.person.name} can't bring ${amount} chips`);
    seat.person.currencies[Currency.chips] -= amount;
    seat.chips += amount;
    this.#atTables += amount;
  }
  takeChips(seat) {
    seat.person.currencies[Currency.chips] += seat.chips;
    this.#atTables -= seat.chips;
    seat.chips = 0;
  }
  spendChips(seat, amount) {
    seat.chips -= amount;
    this.#atTables -= amount;
    this.#house += amount;
  }
  // From the house to a balance, or to the house if it is less than nothing.
  pay(person, amount) {
    person.currencies[Currency.chips] = (person.currencies[Currency.chips] ?? 0) + amount;
    this.#house -= amount;
  }
  // Those of these people, all bots, the tables and the house: as many after each game as before.
  countChips(people) {
    return [...people, ...this.#bots].reduce((sum, { currencies }) => sum + (currencies[Currency.chips] ?? 0), this.#house + this.#findChips());
  }
  #findChips() { return [...this.#withChips].reduce((sum, table) => sum + table.chips, 0); }
  // What players brought and didn't take back must lie on the tables.
  checkChips() {
    const found = this.#findChips();
    for (const table of this.#withChips) if (table.isClosed && table.chips === 0) this.#withChips.delete(table);
    if (found !== this.#atTables) throw new Error(`There are ${found} chips on the tables, but players brought ${this.#atTables}`);
  }

  // ---- Bots

  findBot(table) {
    // Who was called to another table is on his way there.
    const busy = [...this.tables.values()]
      .flatMap(one => [...one.taken.map(seat => seat.person.cid), ...(one === table ? [] : one.invited.keys())]);
    let free = this.#bots.filter(bot => !busy.includes(bot.cid));
    // Nobody sits beside his double.
    const others = free.filter(bot => !table.taken.some(seat => seat.person.avatar === bot.avatar));
    if (others.length) free = others;
    return free[Math.floor(table.random() * free.length)];
  }
  // From a table of bots; those who play with people stay there.
  callAway(bot) {
    const seat = [...this.tables.values()].flatMap(table => table.taken).find(({ person }) => person === bot);
    if (seat?.table.people.length > 0) return false;
    seat?.table.leave(seat);
    return true;
  }
  // They always have enough.
  buyInOf(bot, { stakes, random }) {
    this.pay(bot, stakes.tablelimit * 10 - (bot.currencies[Currency.chips] ?? 0));
    return Math.round((0.3 + random() * 0.7) * stakes.tablelimit / stakes.bb) * stakes.bb;
  }
  findPerson(cid) { return this.#bots.find(bot => bot.cid === cid); }
  // Whoever is called to a table can play.
  teach(person) {
    const { manner } = BOTS[person.cid % BOTS.length];
    return this.findPerson(person.cid) ?? this.#bots[this.#bots.push({ ...person, manner, level: 3 + person.cid % 40, currencies: {} }) - 1];
  }

  // ---- For testers

  // How the next hand goes that is dealt anywhere; README.md tells the form.
  wish(wish) {
    deal([1, 2, 3, 4, 5], Math.random, wish);  // throws if there are no such cards
    this.#wish = wish;
  }
  takeWish(seats) {
    const wish = this.#wish;
    if (wish?.game && wish.game !== seats[0].table.id) return undefined;
    this.#wish = undefined;
    for (const seat of seats) {
      const chips = wish?.chips?.[seat.index];
      if (!chips) continue;
      this.takeChips(seat);
      this.bringChips(seat, Math.min(chips, seat.person.currencies[Currency.chips]));
    }
    return wish;
  }
}
