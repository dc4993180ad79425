// The lucky wheel, which is free every few hours, and the golden one, whose spin is bought.
import { Currency } from '../balances.mjs';
import { chanceOf } from '../chance.mjs';
import { now, secondsTo, today } from '../clock.mjs';
import { cashierOf, offer, sell } from '../sales.mjs';
import { chips as chipsBalance, diamonds, xp } from '../topbars.mjs';

const HOURS = 4, MULTIPLIERS = [1, 2, 5];
const chips = value => ({ type: 'coins', value }), spins = value => ({ type: 'spins', value });
const LUCKY = [chips(25000), chips(5000), spins(2), chips(10000), chips(50000), chips(7500), chips(15000), spins(3), chips(250000), chips(12500)];
const GOLDEN = [5000000, 250000, 500000, 150000, 1000000, 300000, 750000, 200000, 2000000, 400000].map(chips);

// Spins are a currency like the others.
const wheelOf = player => (player.wheel ??= {
  get spins() { return player.currencies[Currency.spins] ?? 0; },
  set spins(count) { player.currencies[Currency.spins] = count; },
  next: 0, day: '',
});
// Those that the player has the spins for.
const multipliers = wheel => MULTIPLIERS.filter(multiplier => multiplier <= Math.max(1, wheel.spins));

function wheelData(player) {
  const wheel = wheelOf(player);
  if (wheel.spins === 0 && secondsTo(wheel.next) === 0) wheel.spins = 1;
  return {
    spins: wheel.spins, enabled: true, nextSpin: secondsTo(wheel.next), timeout: 10, spinDuration: 6,
    spinsMultipliers: multipliers(wheel), slices: LUCKY,
  };
}

const give = (player, amount) => { player.currencies[Currency.chips] = (player.currencies[Currency.chips] ?? 0) + amount; };
const anyOf = (slices, practice) => Math.floor(chanceOf(practice, 'wheels')() * slices.length);

const refuse = event => ({ [event]: { error: { code: 403, error: 'no_spins', message: 'No spins left' } } });

// Its spin comes with the purchase.
const goldenCashier = sell(cashierOf(90, 'Golden wheel', [offer(1, { amount: 2.99, sku: 'golden_spin' }, { golden_wheel: 1 })]),
  (player, bought, { practice }) => {
    const wheel = wheelOf(player), index = anyOf(GOLDEN, practice), win = GOLDEN[index].value;
    give(player, win);
    return { golden_spin_results: { win, index, extraSpins: wheel.spins, nextSpin: secondsTo(wheel.next) } };
  });

export const beforeLogin = ({ player }) => { wheelData(player); };  // a free spin that is due is among his balances
export const login = ({ player }) => ({
  wheel_data: wheelData(player),
  login_data: { topbar_config: { lucky_wheel_topbar_elements: [xp, chipsBalance, diamonds] } },
  lobby_data: { lobby_icons: [{ icon: 'lucky_wheel', container: 'left', index: 30 }] },
});
export const onClock = ({ player, push }) => { push('gotWheelData', { wheel_data: wheelData(player) }); };

export const events = {
  get_wheel_data: (request, { player }) => player && { gotWheelData: { wheel_data: wheelData(player) } },

  get_spin_wheel({ spinsMultiplier }, { player, practice }) {
    const wheel = player && wheelOf(player), multiplier = Math.max(1, Number(spinsMultiplier) || 1);
    if (!wheel || wheel.spins < multiplier) return refuse('gotWheel');
    const index = anyOf(LUCKY, practice), { type, value } = LUCKY[index];
    const isFirstDailySpin = wheel.day !== today(), isChips = type === 'coins';
    wheel.day = today();
    wheel.spins -= multiplier;
    if (isChips) give(player, value * multiplier);
    else wheel.spins += value * multiplier;
    if (secondsTo(wheel.next) === 0) wheel.next = now() + HOURS * 3600e3;
    return { gotWheel: { spin_data: {
      win: isChips ? value * multiplier : 0, index, extraSpins: wheel.spins, nextSpin: secondsTo(wheel.next), isFirstDailySpin,
      spinsMultipliers: multipliers(wheel),
    } } };
  },

  get_golden_wheel_data: () => ({ get_golden_wheel_data: { wheel_data: { goldenMultiplier: 20, cashier: goldenCashier, slices: GOLDEN } } }),
};
