// What the server keeps about a signed-in player: tutorial progress and country.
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
};
