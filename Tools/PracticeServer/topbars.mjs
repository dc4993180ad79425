// What the bars above the screens can show. The module of a screen lists its own:
//
//   export const login = () => ({ login_data: { topbar_config: { store_topbar_elements: [chips] } } });
export const element = (currency_type, more = {}) =>
  ({ currency_type, show_store_button: false, click_action: 'none', tooltip_config: null, popup_type: '', character_limit: 0, ...more });
const opens = popup_type => ({ show_store_button: true, click_action: 'open_popup', popup_type });

export const xp = element('xp', { ...opens('profile'), show_store_button: false });
export const chips = element('chips', { ...opens('store'), character_limit: 9 });
export const diamonds = element('diamonds', { ...opens('store'), character_limit: 6 });
export const tokens = element('elevator_tokens', { ...opens('out_of_tokens'), character_limit: 6 });
