// Who is here, and where he sits: players with accounts, bots, and others whom one meets among friends.
import { Currency } from './balances.mjs';
import { now } from './clock.mjs';
import { BOTS } from './Features/Poker/bots.mjs';
import { recordOf } from './Features/Poker/records.mjs';
import { Room } from './Features/Poker/room.mjs';

// A seat that was left during a hand keeps its session, which may have been cut since.
const present = (practice, session) => (session.player && !session.isConnected && practice.sessionOf(session.player.cid)) || session;
const teller = practice => (name, about, ...more) => practice.tell(name, name === 'onHand' ? present(practice, about) : about, ...more);

export const roomOf = practice => (practice.poker ??= new Room(practice.settings, teller(practice)));
export const seatOf = ({ practice, player }) => roomOf(practice).seatOf(player);

// How many friends a new player has.
export const friendsOf = practice => practice.settings.friends ?? 10;

const MORE_NAMES = [
  'ليلى الخطيب', 'Maximiliane Charlotte von Hohenberg-Waldenstein', '🦊 Foxy 🎲', 'דנה לוי', '小林 さくら', 'Zoë Ångström', 'Łukasz Żółć', 'Jo',
];
const PHOTOGRAPHS = ['100200300401', '5', '100200300415'];  // as social networks number them
const FIRST = ['Ada', 'Bruno', 'Clara', 'Dario', 'Edith', 'Felix', 'Greta', 'Henry', 'Iris', 'Jonas'];
const LAST = ['Abbot', 'Baker', 'Cruz', 'Duval', 'Evans', 'Frost', 'Grant', 'Hale', 'Ivers', 'Jensen'];

const nameOf = number => MORE_NAMES[number] ?? `${FIRST[number % 10]} ${LAST[Math.floor(number / 10) % 10]}${number >= 100 ? ` ${number}` : ''}`;

// Those who play at the tables come first, but for some whose names are hard to show.
const KNOWN = BOTS.toSpliced(6, 0, ...MORE_NAMES.slice(0, 3).map((name, i) => ({ cid: String(910000 + i), name, avatar: PHOTOGRAPHS[i] })));
export function people(practice) {
  return (practice.people ??= Array.from({ length: KNOWN.length + friendsOf(practice) }, (_, i) => ({
    ...KNOWN[i] ?? { cid: String(910000 + i), name: nameOf(i - BOTS.length), avatar: String(i % 10) },
    isOnline: i % 3 !== 2, lastlogin: Math.floor(now() / 1000) - Math.floor(40 * 2.1 ** (i % 16)),
  })));
}

export const personOf = (practice, cid) => practice.accounts.get(cid) ?? roomOf(practice).findPerson(cid)
  ?? people(practice).find(one => one.cid === cid);

export function playersRecord(player) {
  const { hands, wins, folds, pot, chips, best } = recordOf(player);
  const [fold_pf, fold_f, fold_t, fold_r] = folds;
  return {
    hands_played: hands, hands_pct: `${Math.round(100 * wins / Math.max(hands, 1))}%`, best_cards: best?.cards.join() ?? '',
    balance_rec: Math.max(chips, player.currencies[Currency.chips]), pot_rec: pot, fold_pf, fold_f, fold_t, fold_r,
  };
}
