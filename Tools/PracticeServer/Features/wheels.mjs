// The lucky wheel, which is free every few hours, and the golden one, whose spin is bought.
import { Currency } from '../balances.mjs';

const HOURS = 4, NEW_PLAYERS_SPINS = 3, MULTIPLIERS = [1, 2, 5];
const chips = value => ({ type: 'coins', value }), spins = value => ({ type: 'spins', value });
const LUCKY = [chips(25000), chips(5000), spins(2), chips(10000), chips(50000), chips(7500), chips(15000), spins(3), chips(250000), chips(12500)];
const GOLDEN = [5000000, 250000, 500000, 150000, 1000000, 300000, 750000, 200000, 2000000, 400000].map(chips);

const wheelOf = player => (player.wheel ??= { spins: NEW_PLAYERS_SPINS, next: 0, day: '' });
export const giveSpins = (player, count) => { wheelOf(player).spins += count; };
const secondsLeft = wheel => Math.max(0, Math.ceil((wheel.next - Date.now()) / 1000));
// Those that the player has the spins for.
const multipliers = wheel => MULTIPLIERS.filter(multiplier => multiplier <= Math.max(1, wheel.spins));

export function wheelData(player) {
  const wheel = wheelOf(player);
  if (wheel.spins === 0 && secondsLeft(wheel) === 0) wheel.spins = 1;
  return {
    spins: wheel.spins, enabled: true, nextSpin: secondsLeft(wheel), timeout: 10, spinDuration: 6,
    spinsMultipliers: multipliers(wheel), slices: LUCKY,
  };
}

const give = (player, amount) => { player.currencies[Currency.chips] = (player.currencies[Currency.chips] ?? 0) + amount; };
const anyOf = slices => Math.floor(Math.random() * slices.length);

const refuse = event => ({ [event]: { error: { code: 403, error: 'no_spins', message: 'No spins left' } } });

export const goldenCashier = {
  id: 90, title: 'Golden wheel', segments: { ids: [1], type: 'all' },
  offers: [{ id: 1, price: { type: 0, amount: 2.99, sku: 'golden_spin' }, currencies: [{ type: Currency.golden_wheel, value: 1 }] }],
};

// Comes with the purchase, and again with each answer about the same one.
export function spinGolden(player, receipt) {
  const wheel = wheelOf(player), spun = (wheel.golden ??= {});
  if (!spun[receipt]) {
    const index = anyOf(GOLDEN), win = GOLDEN[index].value;
    give(player, win);
    spun[receipt] = { win, index };
  }
  return { ...spun[receipt], extraSpins: wheel.spins, nextSpin: secondsLeft(wheel) };
}

export const events = {
  get_wheel_data: (request, { player }) => player && { gotWheelData: { wheel_data: wheelData(player) } },

  get_spin_wheel({ spinsMultiplier }, { player }) {
    const wheel = player && wheelOf(player), multiplier = Math.max(1, Number(spinsMultiplier) || 1);
    if (!wheel || wheel.spins < multiplier) return refuse('gotWheel');
    const index = anyOf(LUCKY), { type, value } = LUCKY[index], today = new Date().toDateString();
    const isFirstDailySpin = wheel.day !== today, isChips = type === 'coins';
    wheel.day = today;
    wheel.spins -= multiplier;
    if (isChips) give(player, value * multiplier);
    else wheel.spins += value * multiplier;
    if (secondsLeft(wheel) === 0) wheel.next = Date.now() + HOURS * 3600e3;
    return { gotWheel: { spin_data: {
      win: isChips ? value * multiplier : 0, index, extraSpins: wheel.spins, nextSpin: secondsLeft(wheel), isFirstDailySpin,
      spinsMultipliers: multipliers(wheel),
    } } };
  },

  get_golden_wheel_data: () => ({ get_golden_wheel_data: { wheel_data: { goldenMultiplier: 100, cashier: goldenCashier, slices: GOLDEN } } }),
};
