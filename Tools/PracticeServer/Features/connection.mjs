// What a client meets before it has signed in: may it start, what is the configuration.
import { now } from '../clock.mjs';

const isWinter = () => [11, 0, 1].includes(new Date(now()).getMonth());

export const config = ({ origin }) => ({
  rest_api_url: `${origin}/rest`,
  reset_app_in_bg: 600,
  kick_timer: 15,
  responseTimer: 10,
  backgroundTimer: 60,
  isShowMaxBuyin: 1,
  guest_mode: 1,
  block_users: 1,
  serverSuffix: 'practice',
  registerBonus: 50000,
  contactsBonus: 10000,
  facebookBonus: 100000,
  phoneBonus: 25000,
  googleBonus: 25000,
  hello_cooldown: 300,
  inv_prmt_dur: 10,
  inv_prmt_itr: 50,
  profile_cooldown: 30,
  signup_type: 'default',
  framerate: 60,
  currency_sign: '$',
  action_resend_enabled: true,
  should_show_ftue: true,
  camera_overlay_active: isWinter(),
  sesr: true,
  phone_verification: {
    phone_verification_retry_text: 'New code in {0}s',
    phone_verification_send_code_again: 'No message yet?',
    phone_verification_phone_min_chars: 7,
    phone_verification_send_sms_again_retry_time: 30,
  },
  sms_failure_contact_support_count: 1,
  registration_rewards: [
    { link_type: 'Guest', amount: 50000 },
    { link_type: 'Phone', amount: 25000 },
    { link_type: 'Facebook', amount: 100000 },
    { link_type: 'Google', amount: 25000 },
  ],
});

export const events = {
  get_config: (request, session) => ({ gotConfig: { config_data: session.practice.gather('config', session, request) } }),
};

const place = {
  status: 'success', country: 'United States', countryCode: 'US', region: 'NV', regionName: 'Nevada', city: 'Reno', zip: '89501',
  timezone: 'America/Los_Angeles', isp: 'Practice Net', query: '203.0.113.7',
};

export const routes = {
  'GET /geo/*': () => place,
  // A scenario's "merge" makes it an update ("isSoft", "isForce") or a maintenance ("maintenanceBreak": 1).
  'GET /api/status': () => ({
    isSoft: false,
    isForce: false,
    maintenanceBreak: 0,
    versionMessage: '',
    remoteTimeout: 3,
    bootstrap: { endpoint: 1, buttons_enabled: 0 },
  }),
  'GET /api/maintenance': () => ({ maintenance: false, message: '' }),
};
