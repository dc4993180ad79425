// What players are given outside of any feature. Who comes back finds a present to collect, once.
import { Currency, balances } from '../balances.mjs';
import { givePacks } from './album.mjs';

const present = () => [{
  source: 'Web Shop',
  transaction_ids: ['present'],
  rewards: [{ type: 'chips', amount: 50000 }, { type: 'diamonds', amount: 25 }, { type: 'spins', amount: 2 }],
}];

export function give(player, { type, amount, extra_data }) {
  if (type === 'album_packs') return givePacks(player, extra_data.item_id, amount);
  const currency = Currency[type];
  if (currency) player.currencies[currency] = (player.currencies[currency] ?? 0) + amount;
}

export const features = { appcharge: 0 };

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

const signedIn = practice => [...practice.sessions].filter(({ player }) => player);

export const routes = {
  'POST /practice/give': ({ practice, json }) => {
    const { told = ['currency_rewards'], ...item } = json();
    for (const { player, push } of signedIn(practice)) {
      give(player, item);
      const news = {
        currency_rewards: { source: 'support', title: 'A gift for you', subtitle: 'With our thanks', rewarded_items: [item] },
        balance_update: { currencies: balances(player) },
      };
      for (const event of told) push(event, news[event]);
    }
    return {};
  },

  'POST /practice/pending': ({ practice, json }) => {
    const { source = 'purchase_appcharge', ...item } = json();
    for (const { player } of signedIn(practice)) {
      practice.transactions = (practice.transactions ?? 0) + 1;
      (player.pending ??= []).push({ source, transaction_ids: [`t${practice.transactions}`], rewards: [item] });
    }
    return {};
  },
};
