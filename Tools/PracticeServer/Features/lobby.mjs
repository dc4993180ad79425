// How the lobby looks: its buttons, icons and tips, the tour for new players, and what is new.
import { chips, diamonds, tokens, xp } from '../topbars.mjs';
import { STAKES } from './Poker/stakes.mjs';

const button = (button_action, icon_prefab_name, button_text, { ribbon, effects = [] } = {}) =>
  ({ button_action, icon_prefab_name, button_text, ribbon_data: ribbon && { ribbon_text: ribbon, ribbon_prefab_name: 'red' }, effects });

const barOf = practice => ({
  bundle_name: 'bottom_bar_basic',
  bundle_version: 1,
  buttons: [button(1, 'store', 'Store'), button(2, 'friends', 'Friends'), ...practice.gather('bottomBar').buttons ?? [],
    button(3, 'invite', 'Invite', { ribbon: '+5K each', effects: ['sparkle'] }), button(4, 'private_table', 'My table')],
});

const tips = () => ({
  tipTime: 5,
  tipKeys: [
    'Position is power;Who acts last knows the most',
    'Fold more, win more;Most hands aren’t worth a bet',
    'Say hello;Your camera opens the table',
    'Watch the board;Three of a suit can be a flush',
    'Mind your chips;Sit down with what you can lose',
    'Bring a friend;You both get chips for it',
  ],
});

const PART = { FriendInvite: 3, Wheel: 4, QuickJoin: 5, BottomBar: 6, TablesCarousel: 7 };
const step = (part, clickable = false) => ({ type: PART[part], clickable, block_bg_click: false });

const tour = () => ({
  id: 1,
  steps: [step('TablesCarousel'), step('Wheel'), step('BottomBar'), step('QuickJoin', true)],
});

// Icons stand where their modules say, higher ones further up: { icon: 'vault', container: 'left', index: 5 }.
export const login = ({ practice }) => ({
  login_data: {
    topbar_config: { top_bars_type: 'multiple_currencies', force_fallback: false, lobby_topbar_elements: [xp, chips, diamonds, tokens] },
    bottom_bar: barOf(practice),
    lobby_ftue: tour(),
  },
  lobby_data: {
    tips_data: tips(),
    restart_app_config: { seconds_delay: 3600, restart_type: 2 },
    popup_priority: {
      login_flow_data: { priorities: {}, rules: { max_popups: 1, delay: 1 } },
      back_from_game_flow_data: { priorities: {}, rules: { max_popups: 1, delay: 1 } },
    },
  },
});

// Tables that open with a level show so in the lobby.
export function onLevel(session, { before, level }) {
  for (const { tableId, unlock_level: needed } of STAKES) {
    if (needed <= before || needed > level) continue;
    session.push('visual_indicator', {
      indicator_type: 'new_table', indicator_context: 'lobby', data: JSON.stringify({ table_id: tableId }), expire_in: 7 * 86400,
    });
  }
}
