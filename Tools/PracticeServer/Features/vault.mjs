// The vault: it takes something with every hand that people play, and whoever buys it open gets what is in it and the
// gifts that it has reached.
import { Currency } from '../balances.mjs';
import { now, secondsTo } from '../clock.mjs';
import { cashierOf, offer, sell } from '../sales.mjs';

const CAP = 100000, BEGIN = 5000, HOURS = 72, PER_HAND = 3000, PER_BET = 0.25;
const reward = (type, amount) => ({ type, amount });
const MILESTONES = [
  { percentage: 0.3, rewards: [reward('diamonds', 10)] },
  { percentage: 0.65, rewards: [reward('reboosts', 3), reward('diamonds', 15)] },
  { percentage: 1, rewards: [reward('chips', 50000), reward('elevator_tokens', 10), reward('diamonds', 25)] },
];

const META = {
  bundle_name: 'vault', bundle_version: 1, dialog_name: 'VaultPopup', icon_name: 'VaultIcon', table_icon_name: 'VaultTableIcon',
  auto_show: true, auto_show_limit: 1, reset_auto_count: false, wait_for_iap: true, wait_for_iap_timeout: 5,
  text_cta_button_full: 'Break it open  {0}', text_cta_button_notfull: 'Break it open  {0}',
  timer_danger_threshold_seconds: 6 * 3600, send_danger_push: true, delay_before_vault_request: 0,
  count_up_animation_duration: 1.2, use_progress_bar_percent: false, indicator_percent_threshold: 1,
};

// The next one begins where the last has ended.
function vaultOf(player) {
  if (!(player.vault?.ends > now())) player.vault = { ends: now() + HOURS * 3600e3, amount: BEGIN };
  return player.vault;
}

const cashier = sell(cashierOf(95, 'Vault', [offer(1, { amount: 3.99, sku: 'vault_1' }, { chips: CAP })]), player => {
  const vault = vaultOf(player), gains = { chips: vault.amount };
  const reached = MILESTONES.filter(({ percentage }) => vault.amount >= CAP * percentage);
  for (const { type, amount } of reached.flatMap(({ rewards }) => rewards)) gains[type] = (gains[type] ?? 0) + amount;
  vault.amount = BEGIN;
  return { gains: Object.entries(gains).map(([name, value]) => ({ type: Currency[name], value })) };
});

function told({ player }) {
  const { amount, ends } = vaultOf(player);
  return { is_active: true, amount, cap: CAP, is_full: amount >= CAP, cashier, time_left: secondsTo(ends), meta: META, milestones: MILESTONES };
}

function fill({ player }, chips) {
  const vault = vaultOf(player), gain = Math.min(CAP - vault.amount, chips);
  vault.amount += gain;
  return gain;
}

export const isEvent = true;
export const login = session => session.player && {
  login_data: { vault: told(session) },
  lobby_data: { lobby_icons: [{ icon: 'vault', container: 'left', index: 45 }] },
};
export function onHand(session, { bet }) {
  const gain = fill(session, PER_HAND + Math.floor(bet * PER_BET));
  if (gain > 0) session.push('vault_bar_progress', { gain });
}

export const events = { vault: (request, session) => session.player && { vault: told(session) } };

export const routes = {
  // {"part": 0.5} puts half of what it can hold into everybody's vault.
  'POST /practice/vault': ({ practice, json }) => {
    const { part = 1 } = json();
    for (const session of practice.sessions) {
      if (!session.player) continue;
      fill(session, Math.ceil(CAP * part));
      session.push('vault', told(session));
    }
    return {};
  },
};
