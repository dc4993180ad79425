// The race: who wins is decided with the bet, as is what each contestant pays. All have the same chance, so that 94 of 100
// chips come back.
import { Currency } from '../balances.mjs';
import { chanceOf, oneOf } from '../chance.mjs';
import { today } from '../clock.mjs';
import { seatOf } from '../players.mjs';

const MULTIPLIERS = { breeze: 2, wind: 3, gale: 4, storm: 6 };
const BETS = [1, 2, 5, 10, 25], FREE_BETS = 2;  // big blinds; a day

function freeBetsOf(player) {
  if (player.race?.day !== today()) player.race = { day: today(), free: FREE_BETS };
  return player.race;
}
function shuffled(list, random) {
  const left = [...list];
  return list.map(() => left.splice(Math.floor(random() * left.length), 1)[0]);
}
const refuse = message => ({ mini_game_start: { mini_game_type: 'race', error: { code: 400, error: 'bad_bet', message } } });

export const isEvent = true;

export const miniGames = ({ player }, { stakes }) => ({ race: {
  enabled: true, bundle_id: 'race', bundle_version: 1, configuration_id: 1, enabled_in_empty_table: true,
  free_bet_daily: freeBetsOf(player).free, free_bet_daily_amount: stakes.bb, info_popup_timer: 5,
  bets: BETS.map(blinds => blinds * stakes.bb), default_bet_index: 1, multipliers: MULTIPLIERS,
} });

export const events = {
  mini_game_start({ game_type, bet_option, bet_amount, is_free_bet }, session) {
    const { player, practice } = session, table = seatOf(session)?.table;
    if (game_type !== 'race' || !table || table.isPrivate) return refuse('There is no such game here');
    const free = freeBetsOf(player), { bb } = table.stakes, amount = is_free_bet ? bb : bet_amount;
    const names = Object.keys(MULTIPLIERS);
    if (!names[bet_option] || !BETS.some(blinds => blinds * bb === amount)) return refuse('There is no such bet');

    const told = { mini_game_type: 'race', is_killswitch_engaged: false, has_enough_chips: true, is_free_bet: !!is_free_bet && free.free > 0 };
    if (is_free_bet && free.free === 0) return { mini_game_start: { ...told, free_bets_left: 0 } };
    if (!is_free_bet && player.currencies[Currency.chips] < amount) return { mini_game_start: { ...told, has_enough_chips: false } };
    if (is_free_bet) free.free--;
    else table.room.pay(player, -amount);

    const random = chanceOf(practice, 'race');
    const lanes = shuffled(names, random), winner = practice.raceWinner ?? oneOf([...lanes.keys()], random), prize = amount * MULTIPLIERS[lanes[bet_option]];
    if (winner === bet_option) table.room.pay(player, prize);
    return { mini_game_start: {
      ...told, winning_option: winner, reward_data: { [Currency.chips]: prize }, free_bets_left: free.free,
      multipliers: Object.fromEntries(lanes.map(name => [name, MULTIPLIERS[name]])),
    } };
  },
};

// {"winner": 3} is the lane that wins from now on. Nobody has free bets left today.
export const routes = {
  'POST /practice/race': ({ practice, json }) => {
    practice.raceWinner = json().winner;
    for (const player of practice.accounts.values()) freeBetsOf(player).free = 0;
    return {};
  },
};
