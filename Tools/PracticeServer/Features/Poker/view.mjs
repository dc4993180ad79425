// What a player is told of his table: "gotPoker".
import { Currency } from '../../balances.mjs';
import { moment, shownAt } from '../../clock.mjs';
import { best, strength } from './cards.mjs';
import { Stage } from './table.mjs';

const METER = 43;  // steps of the meter that shows how good one's cards are

// As the client writes amounts beside chips: "950", "1.5K", "2.25M".
export function short(amount) {
  const [size, letter] = [[1e12, 'T'], [1e9, 'B'], [1e6, 'M'], [1e3, 'K']].find(([size]) => amount >= size) ?? [1, ''];
  const decimals = (size === 1e6 || size === 1e9) && amount < size * 10 ? 2 : 1;
  const parts = 10 ** decimals;
  return Math.round(amount / (size / parts)) / parts + letter;
}

// What a player's cards are now, worked out once on each street.
const ratings = new WeakMap();
function rating(player, { board }) {
  let rating = ratings.get(player);
  if (rating?.cards !== board.length) {
    const handRank = Math.max(1, Math.round(strength(player.cards, board) * METER));
    rating = { cards: board.length, handRank, handName: best([...player.cards, ...board]).name };
    ratings.set(player, rating);
  }
  return rating;
}

function seatData(table, seat, player, isOwn) {
  const { stage, hand } = table;
  const isEnd = stage >= Stage.winners;
  const isShown = (isEnd || hand?.isRunOut) && player && !player.hasFolded && hand.live.length > 1;
  const cards = !player || stage < Stage.bets ? []
    : isOwn || isShown ? player.cards
    : player.hasFolded ? [] : ['fd', 'fd'];
  const won = isEnd && player ? player.won : 0;
  const isWaiting = hand ? !player : seat.chips === 0 || !table.canPlay;
  return {
    id: seat.person.cid, display: seat.person.name, avat: seat.person.avatar ?? '1', xpLvl: seat.person.level,
    bank: isOwn ? seat.person.currencies[Currency.chips] : 0,
    pot: seat.chips - (stage === Stage.winners ? won : 0),  // the chips are still on their way
    potwin: won,
    bet: String(player?.bet ?? 0), lbet: short(player?.bet ?? 0),
    action: seat.isKicked ? 'kicked' : isWaiting ? 'wait' : player?.action ?? '',
    cards: cards.join('|'),
    canShowCards: Boolean(isOwn && isEnd && player && !isShown && !seat.hasShown),
    reboost: 0, reboostAmount: seat.person.currencies[Currency.reboosts] ?? 0,
  };
}

export function pokerData(table, own) {
  const { stage, hand, stakes, settings } = table;
  const me = hand?.players.find(player => player.seat === own);
  const isBetting = hand && !hand.isFinished;
  const { call = 0, canRaise = false, min = 0, max = 0 } = isBetting && me && !me.hasFolded ? hand.options(me) : {};
  const toMatch = isBetting ? (me ? me.bet + call : hand.toMatch) : 0;
  const isRaised = isBetting && hand.toMatch > (hand.street === 0 ? hand.bb : 0);
  const { handRank = 0, handName = '' } = me && !me.hasFolded && stage >= Stage.bets ? rating(me, hand) : {};
  const data = {
    gameID: table.id, gameNo: table.gameNo, tablename: stakes.tablename, sb: stakes.sb, bb: stakes.bb,
    pos: own && table.seats.includes(own) ? own.index : -1,
    balance: own?.person.currencies[Currency.chips] ?? 0, mylbet: me?.bet ?? 0, rake: 0,
    hand: stage, dealer: hand?.dealer ?? -1, tomove: table.turn?.seat.index ?? -1,
    speed: settings.turn, timer_ts: shownAt(Math.max(table.turnEnds, moment())), clearBets: table.isSweeping ? 1 : 0,
    checked: call === 0, cardbet: toMatch, last_bet: hand?.toMatch ?? 0,
    mraise: canRaise ? min : 0, maxraise: canRaise ? max : toMatch,
    bet_status: isRaised ? 1 : hand?.street > 0 ? 2 : 0,
    tablepot: short(hand?.isFinished ? (stage === Stage.winners ? hand.total : 0) : hand?.pot ?? 0),
    winpot: hand?.total ?? 0, tablecards: hand && stage > Stage.bets ? hand.board.join('|') : '',
    handRank, handName,
    chip_leader: table.leader?.index ?? -1,
    wait_message: 'The next player will be here soon',
  };
  for (const [i, seat] of table.seats.entries()) {
    const player = hand?.players.find(player => player.seat.index === i + 1 && (!seat || player.seat === seat));
    if (seat) data[`p${i + 1}`] = seatData(table, seat, player, seat === own);
    else if (player?.bet > 0) data[`p${i + 1}`] = { ghost: true, lbet: short(player.bet), action: player.action };
  }
  if (stage !== Stage.winners) return data;
  data.winner = table.winners[0].player.seat.person.cid;
  for (const [i, { player, type, name, cards }] of table.winners.entries()) {
    Object.assign(data, {
      [`winner${i + 1}`]: player.seat.person.cid, [`win${i + 1}`]: cards.join(','),
      [`winType${i + 1}`]: type, [`winName${i + 1}`]: name,
    });
  }
  return data;
}
