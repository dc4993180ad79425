// The rules of one hand: whose turn it is, what he may do, who wins which pot. It knows no clock and no client.
import { best, strongest } from './cards.mjs';

const BOARD = [0, 3, 4, 5];  // cards that lie open before the flop, on it, on the turn and on the river
const sum = (list, amount) => list.reduce((total, one) => total + amount(one), 0);

export class Hand {
  street = 0;
  pot = 0;  // what has been collected from the players
  isFinished = false;

  // `seats` have an index and chips; the cards are those of `deal`.
  constructor({ seats, dealer, sb, bb, cards, isAllInOrFold = false }) {
    Object.assign(this, { dealer, bb, cards, isAllInOrFold, toMatch: bb, minRaise: bb });
    const isAfterDealer = seat => seat.index > dealer;
    this.players = [...seats.filter(isAfterDealer), ...seats.filter(seat => !isAfterDealer(seat))].map(seat => ({
      seat, cards: cards.seats[seat.index], bet: 0, paid: 0, won: 0, action: '', hasActed: false, hasFolded: false,
    }));
    // Between two, the dealer has the small blind and begins.
    const [small, big] = this.players.length === 2 ? [...this.players].reverse() : this.players;
    this.#pay(small, sb, 'sb');
    this.#pay(big, bb, 'bb');
    this.#passOn(big);
  }

  get board() { return this.cards.board.slice(0, BOARD[this.street]); }
  get live() { return this.players.filter(player => !player.hasFolded); }
  get isOver() { return !this.turn && (this.live.length === 1 || this.street === BOARD.length - 1); }
  // Nobody can bet any more, though the board may still decide.
  get isRunOut() { return !this.turn && this.live.length > 1 && this.live.filter(({ seat }) => seat.chips > 0).length < 2; }
  get total() { return sum(this.players, player => player.paid); }

  // `call` is what staying costs; with canRaise he may bring his bet to between `min` and `max`, which is no more than
  // another one can match.
  options(player) {
    const own = player.bet + player.seat.chips;
    const others = Math.max(...this.players.filter(other => other !== player)
      .map(other => other.bet + (other.hasFolded ? 0 : other.seat.chips)));
    const max = Math.min(own, others);
    // After an all-in of less than a full raise, those who have acted may only call.
    const isReopened = !player.hasActed || this.toMatch - player.bet >= this.minRaise;
    return {
      call: Math.max(0, Math.min(this.toMatch, max) - player.bet),
      canRaise: isReopened && max > this.toMatch,
      min: Math.min(this.toMatch + this.minRaise, max),
      max,
    };
  }

  // `amount` is the whole bet of the round that a raise makes. Whether the move was a legal one.
  act(player, action, amount = 0) {
    if (player !== this.turn) return false;
    const { call, canRaise, min, max } = this.options(player);
    const isAllIn = action === 'allin' || (this.isAllInOrFold && ['call', 'bet', 'raise'].includes(action));
    const bet = isAllIn ? max : amount;
    if (action === 'fold') {
      this.#fold(player);
    } else if (action === 'check') {
      if (call > 0) return false;
      player.action = 'check';
    } else if (action === 'call' && !isAllIn) {
      this.#call(player, call);
    } else if (isAllIn || action === 'bet' || action === 'raise') {
      const isWholeStack = bet >= player.bet + player.seat.chips;
      if (bet < min && !isWholeStack && !isAllIn) return false;
      if (canRaise && bet > this.toMatch) this.#raise(player, Math.min(bet, max));
      else this.#call(player, call);
    } else {
      return false;
    }
    player.hasActed = true;
    this.#passOn(player);
    return true;
  }

  // Who leaves folds, unless nothing is left to decide for him.
  leave(player) {
    const isBetting = this.live.filter(({ seat }) => seat.chips > 0).length > 1;
    const mayDecide = player === this.turn || (player.seat.chips > 0 && isBetting);
    if (this.isFinished || player.hasFolded || !mayDecide) return;
    this.#fold(player);
    if (this.turn && (this.live.length === 1 || !this.#mustAct(this.turn))) this.#passOn(this.turn);
  }

  // Collects the bets. What nobody matched goes back.
  endRound() {
    const [highest, next] = [...this.players].sort((a, b) => b.bet - a.bet);
    this.#pay(highest, next.bet - highest.bet);
    this.toMatch = highest.bet;
    this.pot += sum(this.players, player => player.bet);
  }

  nextStreet() {
    ++this.street;
    this.toMatch = 0;
    this.minRaise = this.bb;
    this.#clearBets();
    this.#passOn(this.players.at(-1));
  }

  // Pays the pots out. Tells each winner once, those of the main pot first.
  finish() {
    this.isFinished = true;
    const isShown = this.live.length > 1;
    const hands = new Map(this.live.map(player => [player, isShown ? best([...player.cards, ...this.board]) : {}]));
    const winners = [];
    this.pots().forEach(({ amount, players }, index) => {
      const top = players.length > 1 ? strongest(players.map(player => hands.get(player))) : [hands.get(players[0])];
      const sharers = players.filter(player => top.includes(hands.get(player)));
      const share = Math.floor(amount / sharers.length);
      let odd = amount - share * sharers.length;  // chips that can't be shared go to the first after the dealer
      for (const player of sharers) {
        const won = share + (odd-- > 0 ? 1 : 0);
        player.won += won;
        player.seat.chips += won;
        if (winners.some(winner => winner.player === player)) continue;
        const type = !isShown ? 'fold' : sharers.length > 1 ? 'split' : index === 0 ? 'win' : 'side';
        winners.push({ player, type, name: hands.get(player).name ?? '', cards: hands.get(player).cards ?? [] });
      }
    });
    this.pot = 0;
    this.#clearBets();
    return winners;
  }

  // The main pot and those beside it, each with the players who can win it.
  pots() {
    const levels = [...new Set(this.live.map(({ paid }) => paid))].sort((a, b) => a - b);
    return levels.map((level, index) => {
      const from = levels[index - 1] ?? 0, to = index === levels.length - 1 ? Infinity : level;
      const amount = sum(this.players, ({ paid }) => Math.min(paid, to) - Math.min(paid, from));
      return { amount, players: this.live.filter(({ paid }) => paid >= level) };
    });
  }

  #clearBets() {
    for (const player of this.players) {
      player.bet = 0;
      player.hasActed = false;
      if (!player.hasFolded) player.action = player.seat.chips === 0 ? 'allin' : '';
    }
  }

  #fold(player) {
    player.hasFolded = true;
    player.foldedOn = this.street;
    player.action = 'fold';
  }

  #pay(player, amount, action = player.action) {
    const paid = Math.min(amount, player.seat.chips);
    player.seat.chips -= paid;
    player.bet += paid;
    player.paid += paid;
    player.action = action;
  }

  #call(player, amount) {
    this.#pay(player, amount, amount > 0 ? 'call' : 'check');
    if (player.seat.chips === 0) player.action = 'allin';
  }

  #raise(player, bet) {
    const action = this.toMatch > 0 ? 'raise' : 'bet';
    this.minRaise = Math.max(this.minRaise, bet - this.toMatch);
    this.toMatch = bet;
    this.#pay(player, bet - player.bet, action);
    if (player.seat.chips === 0 || this.isAllInOrFold) player.action = 'allin';
  }

  #mustAct(player) {
    if (!player || player.hasFolded || player.seat.chips === 0) return false;
    const canOthersAct = this.live.some(other => other !== player && other.seat.chips > 0);
    return this.options(player).call > 0 || (!player.hasActed && canOthersAct);
  }

  #passOn(from) {
    const start = this.players.indexOf(from) + 1;
    const next = [...this.players.slice(start), ...this.players.slice(0, start)];
    this.turn = this.live.length > 1 ? next.find(player => this.#mustAct(player)) : undefined;
  }
}
