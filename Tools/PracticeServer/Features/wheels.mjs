// The lucky wheel, which is free every few hours, and the golden one, whose spin is bought.
import { Currency } from '../balances.mjs';

const HOURS = 8;
const LUCKY = [1000, 2500, 5000, 10000, 1000, 2500, 7500, 50000];
const GOLDEN = [100000, 250000, 500000, 1000000, 150000, 300000, 750000, 5000000];

const slices = values => values.map(value => ({ type: 'chips', value }));
const wheelOf = player => (player.wheel ??= { spins: 1, next: 0 });
const secondsLeft = wheel => Math.max(0, Math.ceil((wheel.next - Date.now()) / 1000));

export function wheelData(player) {
  const wheel = wheelOf(player);
  if (wheel.spins === 0 && secondsLeft(wheel) === 0) wheel.spins = 1;
  return {
    spins: wheel.spins, enabled: true, nextSpin: secondsLeft(wheel), timeout: 10, spinDuration: 4,
    spinsMultipliers: [1, 2, 5], slices: slices(LUCKY),
  };
}

function spin(player, values, multiplier = 1) {
  const index = Math.floor(Math.random() * values.length);
  const win = values[index] * multiplier;
  player.currencies[Currency.chips] = (player.currencies[Currency.chips] ?? 0) + win;
  return { win, index };
}

const refuse = event => ({ [event]: { error: { code: 403, error: 'no_spins', message: 'No spins left' } } });

export const events = {
  get_wheel_data: (request, { player }) => player && { gotWheelData: { wheel_data: wheelData(player) } },

  get_spin_wheel({ spinsMultiplier }, { player }) {
    const wheel = player && wheelOf(player);
    if (!wheel?.spins) return refuse('gotWheel');
    const isFirstDailySpin = !wheel.next;
    wheel.spins -= 1;
    wheel.next = Date.now() + HOURS * 3600e3;
    return { gotWheel: { spin_data: {
      ...spin(player, LUCKY, Math.max(1, Number(spinsMultiplier) || 1)),
      extraSpins: wheel.spins, nextSpin: secondsLeft(wheel), isFirstDailySpin, spinsMultipliers: [1, 2, 5],
    } } };
  },

  get_golden_wheel_data: () => ({ get_golden_wheel_data: { wheel_data: {
    goldenMultiplier: 100, slices: slices(GOLDEN),
    cashier: { id: 90, title: 'Golden wheel', segments: { ids: [1], type: 'all' }, offers: [
      { id: 1, price: { type: 0, amount: 2.99, sku: 'golden_spin' }, currencies: [{ type: Currency.golden_wheel, value: 1 }] },
    ] },
  } } }),
  spin_golden_wheel: (request, { player }) => player
    ? { spin_golden_wheel: { golden_spin_results: { ...spin(player, GOLDEN), extraSpins: 0, nextSpin: 0 } } }
    : refuse('spin_golden_wheel'),
};
