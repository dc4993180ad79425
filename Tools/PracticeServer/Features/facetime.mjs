// Who shows his face at a table earns keys, and with all of them a present.
import { Currency, balances } from '../balances.mjs';

const KEY_PER_SAMPLE = 0.12;  // about a minute for a key
const IN_PROGRESS = 1, CLAIMABLE = 2;

const event = (id, keys_amount, reward_amount, gift_icon_id, more = {}) => ({
  event_id: id, keys_amount, keys: Array(keys_amount).fill(4), reward_type: Currency.chips, reward_amount,
  reward_range: reward_amount.toLocaleString('en-US'), gift_icon_id, gift_animation_id: 'red',
  tooltip_title_text: 'Good to see you!', tooltip_text: 'Stay on camera and earn keys for this gift.', ...more,
});
const EVENTS = [
  event('hello', 2, 5000, 'gift', { gift_animation_id: 'green' }),
  event('smile', 3, 20000, 'chest'),
  event('shine', 4, 25, 'cards', { reward_type: Currency.diamonds }),
];

const stateOf = player => (player.faceTime ??= { event: EVENTS[0], keys: 0 });
const isOpen = ({ event, keys }) => keys >= event.keys_amount;
const progress = state => ({
  event_state: isOpen(state) ? CLAIMABLE : IN_PROGRESS, key_index: Math.floor(state.keys), progress: state.keys % 1,
});

export function login({ player }) {
  const state = stateOf(player), { event_state, key_index, progress: part } = progress(state);
  return { lobby_data: {
    facetime: {
      enabled: true, sample_batch_size: 3, bundle_version: 1, bundle_name: 'facetime',
      ui_configs: { auto_open: 2, open_on_key_gain: true, retries_bundle_download: 3, tooltip_auto_close_timer: 6 },
      facetime_events: EVENTS,
      player_facetime_event_state: {
        facetime_event_id: state.event.event_id, facetime_event_state: event_state, player_key_progress: part, key_index,
      },
    },
    face_detection: {
      face_recognition_metadata: { face_session_sample_rate: 5, face_session_sample_length: 10, face_session_tolerance: 60 },
    },
  } };
}

export const events = {
  facetime_update({ positive_samples: samples }, { player }) {
    if (!player) return;
    const state = stateOf(player);
    const seen = Math.min(Math.max(Math.floor(Number(samples)) || 0, 0), 3);
    state.keys = Math.min(state.keys + seen * KEY_PER_SAMPLE, state.event.keys_amount);
    return { facetime_update: progress(state) };
  },

  facetime_claim({ event_id: id }, { player }) {
    if (!player) return;
    const state = stateOf(player), { event } = state;
    if (event.event_id !== id || !isOpen(state))
      return { facetime_claim: { error: { code: 409, error: 'not_open', message: 'This gift isn’t open yet' } } };
    const next = EVENTS[(EVENTS.indexOf(event) + 1) % EVENTS.length];
    player.faceTime = { event: next, keys: 0 };
    player.currencies[event.reward_type] = (player.currencies[event.reward_type] ?? 0) + event.reward_amount;
    return {
      facetime_claim: { next_event: next.event_id, reward_type: event.reward_type, reward_amount: event.reward_amount },
      balance_update: { currencies: balances(player) },
    };
  },
};
