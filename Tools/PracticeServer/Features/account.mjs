// What the server keeps for features: attributes, reboosts, invitations and purchases.
import { Currency } from '../balances.mjs';
import { seatOf } from '../players.mjs';

const reboosts = player => player?.currencies[Currency.reboosts] ?? 0;

export const login = ({ player, practice }) => ({
  login_data: {
    player_attributes: Object.entries({ ...practice.gather('attributes'), ...player.attributes }).map(([key, value]) => ({ key, value })),
  },
  lobby_data: {
    reboost_enable: true,
    reboost_data: {
      reboostCount: reboosts(player), minReboostLevel: 1, isAutoUseEnabled: true, playerAutoUseState: Boolean(player.isAutoReboostOn),
    },
  },
});

export const events = {
  set_player_attribute({ key, value }, { player }) {
    if (player && key) player.attributes[key] = value;
    return { set_player_attribute: { key, value } };
  },

  // Fills up what he has at the table before the next hand, from his own chips.
  reboost(request, session) {
    const { player } = session, seat = seatOf(session);
    const refuse = (code, error, message) => ({ reboost: { error: { code, error, message } } });
    if (!reboosts(player)) return refuse(403, 'no_reboosts', 'No reboosts left');
    if (seat?.willReboost) return refuse(409, 'active', 'Reboost is already active');
    if (player.currencies[Currency.chips] === 0) return refuse(61, 'no_money', 'You have no chips for a reboost');
    player.currencies[Currency.reboosts] -= 1;
    if (seat) seat.willReboost = true;
    return { reboost: { reboostAmount: reboosts(player) } };
  },
  set_auto_reboost: ({ autoReboost }, { player }) => { if (player) player.isAutoReboostOn = autoReboost === true; },
  reboost_amount: (request, { player }) => ({ reboost_amount: { reboostAmount: reboosts(player) } }),
  is_reboost_available: (request, { player }) => ({ is_reboost_available: { is_available: reboosts(player) > 0 } }),
};
