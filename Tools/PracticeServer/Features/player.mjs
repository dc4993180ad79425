// What the server keeps about a signed-in player: balances, tutorial progress, country, contacts.
import { Currency, balances } from '../balances.mjs';

export const events = {
  // `changed_bit` is a mask, not the number of a bit.
  ftue_state_update_v2({ feature, changed_bit: bit }, session) {
    if (!session.player || !feature) return;
    const { ftue } = session.player;
    ftue[feature] = (ftue[feature] ?? 0) | bit;
    return { ftue_state_update_v2: { feature, bitfield: ftue[feature] } };
  },

  get_change_country({ country }, session) {
    if (session.player && country) session.player.country = country;
    return { gotChangeCountry: { change_country: { country: session.player?.country ?? country } } };
  },

  change_name({ displayName }, session) {
    if (!displayName?.trim()) return { change_name: { success: false, error: { code: 400, error: 'bad_name', message: 'Please choose another name' } } };
    if (session.player) session.player.name = displayName;
    return { change_name: { success: true, displayName } };
  },

  get_balance: (request, { player }) => ({ balance_update: { currencies: balances(player) } }),

  // WELCOME, WELCOME1 and so on are good, once each.
  claim_coupon({ couponId }, { player }) {
    const used = (player?.coupons ?? []).includes(couponId);
    const message = couponId === 'SUMMER' ? 'This coupon has expired' : !/^WELCOME\d*$/.test(couponId) ? 'This coupon is not valid' : used && 'You have used this coupon';
    if (message) return { claim_coupon: { error: { code: 404, error: 'no_coupon', message }, coupon_data: { coupon_id: couponId } } };
    if (player) {
      (player.coupons ??= []).push(couponId);
      player.currencies[Currency.chips] += 5000;
    }
    return { claim_coupon: { coupon_data: { coins: 5000, spins: 0, coupon_id: couponId } } };
  },
};
