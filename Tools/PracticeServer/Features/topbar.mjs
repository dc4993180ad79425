// What the bars above the screens show.
const element = (currency_type, more = {}) =>
  ({ currency_type, show_store_button: false, click_action: 'none', tooltip_config: null, popup_type: '', character_limit: 0, ...more });
const opens = popup_type => ({ show_store_button: true, click_action: 'open_popup', popup_type });

const xp = element('xp', { ...opens('profile'), show_store_button: false });
const chips = element('chips', { ...opens('store'), character_limit: 9 });
const diamonds = element('diamonds', { ...opens('store'), character_limit: 6 });
const tokens = element('elevator_tokens', { ...opens('out_of_tokens'), character_limit: 6 });

export const topBars = () => ({
  top_bars_type: 'multiple_currencies',
  force_fallback: false,
  lobby_topbar_elements: [xp, chips, diamonds, tokens],
  store_topbar_elements: [element('chips', { character_limit: 9 }), element('diamonds')],
  lucky_wheel_topbar_elements: [xp, chips, diamonds],
  poker_table_topbar_elements: [chips, diamonds, tokens],
  arena_book_topbar_elements: [chips, diamonds],
  elevator_topbar_elements: [chips, tokens],
  daily_missions_topbar_elements: [chips, diamonds, tokens],
});
