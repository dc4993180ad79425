// What players earned outside of the game and haven't collected yet. Who comes back finds a
// present, once; a push of "currency_rewards" gives more at any time.
import { Currency } from '../balances.mjs';
import { givePacks } from './album.mjs';
import { giveSpins } from './wheels.mjs';

const CURRENCIES = { ...Currency, tickets: 8 };

const present = () => [{
  source: 'Web Shop',
  transaction_ids: ['present'],
  rewards: [{ type: 'chips', amount: 50000 }, { type: 'diamonds', amount: 25 }, { type: 'spins', amount: 2 }],
}];

export function give(player, { type, amount, extra_data }) {
  if (type === 'album_packs') return givePacks(player, extra_data.item_id, amount);
  if (type === 'spins') return giveSpins(player, amount);
  const currency = CURRENCIES[type];
  if (currency) player.currencies[currency] = (player.currencies[currency] ?? 0) + amount;
}

export const events = {
  get_pending_rewards({ trigger, sources }, { player }) {
    if (!player) return;
    if (!player.isNew) player.pending ??= present();
    const waiting = (player.pending ?? []).filter(one => !sources || sources.includes(one.source));
    return { get_pending_rewards: { trigger, rewards_per_source: waiting } };
  },

  claim_pending_rewards({ transaction_ids: ids = [] }, { player }) {
    if (!player) return;
    const isClaimed = one => one.transaction_ids.some(id => ids.includes(id));
    for (const one of player.pending?.filter(isClaimed) ?? []) one.rewards.forEach(reward => give(player, reward));
    player.pending = player.pending?.filter(one => !isClaimed(one));
    return { claim_pending_rewards: { transaction_ids: ids } };
  },
};
