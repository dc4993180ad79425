// Live-operation features that are switched on; a test switches others with a scenario or a push.
export const events = {
  features_toggle: (request, session) => ({ features_toggle: { features: session.practice.features ?? [] } }),
};
