// The features that modules bring, switched on unless testers say otherwise, and open from their level on.
function togglesOf({ player, practice }) {
  const switched = practice.switched ?? {};
  const levels = { ...Object.fromEntries(Object.keys(switched).map(type => [type, 0])), ...practice.gather('features') };
  return Object.entries(levels).map(([type, level]) => {
    const unlock_level = switched[type] === 'locked' ? Math.max(level, (player?.level ?? 0) + 1) : level;
    return { type, unlock_level, state: switched[type] ?? (player?.level >= unlock_level ? 'enabled' : 'locked') };
  });
}

export const login = session => ({ login_data: { features: togglesOf(session) } });

export const events = {
  features_toggle: (request, session) => ({ features_toggle: { features: togglesOf(session) } }),
};

// {"album": "disabled"}; also "enabled" and "locked".
export const routes = {
  'POST /practice/features': ({ practice, json }) => {
    practice.switched = { ...practice.switched, ...json() };
    for (const session of practice.sessions) {
      session.push('features_toggle', { features: togglesOf(session) });
      if (session.player) practice.tell('onClock', session);
    }
    return practice.switched;
  },
};
