// What the server keeps about a signed-in player: profile, balances, tutorial progress, country, contacts.
import { balances } from '../balances.mjs';
import { friendship, personOf } from './friends.mjs';

function profile(cid, { player, practice }) {
  const isOwn = player?.cid === cid;
  const friend = personOf(practice, cid);
  return {
    player_id: cid, full_name: isOwn ? player.name : friend?.name ?? 'Maya Brook', balance_chip: isOwn ? player.currencies[1] : 18000,
    avatar: (isOwn ? player : friend)?.avatar ?? '1', hands_pct: '24', hands_played: 132, country: isOwn ? player.country : 'PT', balance_rec: 410000,
    pot_rec: 56000, best_cards: 'KD|KS|7H|7S|2C', fold_pf: 31, fold_f: 22, fold_t: 11, fold_r: 6,
    level: isOwn ? player.level : friend?.level ?? 8.5, friends_feature: true,
    ...friendship({ player, practice }, cid),
  };
}

export const events = {
  ftue_state_update_v2({ feature, changed_bit: bit }, session) {
    if (!session.player || !feature) return;
    const { ftue } = session.player;
    ftue[feature] = (ftue[feature] ?? 0) | (bit >= 0 && bit < 31 ? 1 << bit : 0);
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

  get_profile: ({ friend }, session) => ({ gotProfile: { profile_data: profile(friend, session) } }),
  get_balance: (request, { player }) => ({ balance_update: { currencies: balances(player) } }),

  claim_coupon: ({ couponId }) => couponId === 'WELCOME'
    ? { claim_coupon: { coupon_data: { coins: 5000, spins: 2, coupon_id: couponId } } }
    : { claim_coupon: { error: { code: 404, error: 'no_coupon', message: 'This coupon is not valid' }, coupon_data: { coupon_id: couponId } } },
};
