// The calendar of daily rewards: four weeks, a gift at the end of each, and shields that save the streak from missed days.
// A day is claimed once; what the server tells at a login is only true for the player once he has claimed it.
import { midnight, secondsTo } from '../clock.mjs';
import { give } from './rewards.mjs';

const DAY = 86400e3, MOST_SHIELDS = 3, SHIELD_VALUE = 15000, HASH = 'practice-1';
const today = () => Math.round(midnight() / DAY);

const item = (type, amount) => ({ type, amount });
const chips = amount => item('chips', amount * 1000), spins = amount => item('spins', amount),
  diamonds = amount => item('diamonds', amount), shield = item('shields', 1);

const WEEK = [[chips(10)], [chips(15), spins(1)], [shield], [chips(25)], [diamonds(10)], [chips(40), shield], [chips(100), spins(5), diamonds(25)]];
const richer = factor => ({ type, amount }) => item(type, type === 'chips' ? amount * factor : amount);
const WEEKS = [1, 2, 3, 5].map(factor => WEEK.map(rewards => rewards.map(richer(factor))));
const GIFTS = [
  [chips(150), diamonds(20), shield], [chips(300), diamonds(40), spins(5)], [chips(600), diamonds(60), spins(10)],
  [chips(2000), diamonds(150), spins(20), item('reboosts', 3)],
];

const metadata = {
  footer_text: 'Come back every day: a missed day costs a shield, or your streak',
  bundle_name: 'daily_bonus_basic', bundle_version: 1, shield_value: SHIELD_VALUE, gift_tooltip_autoclose: 3, card_tooltip_autoclose: 5,
  rewards_config: WEEKS.map(days => ({ days: days.map(rewards => ({ rewards_v2: rewards })) })),
  tier_rewards_config: GIFTS.map(rewards => ({ rewards_v2: rewards })),
  first_week_bar_values: [12, 12, 12, 12, 12, 12, 28], weekly_bar_values: [12, 12, 12, 12, 12, 12, 28], weekly_bar_sum: 100,
};

// What he claimed last, and when.
const stateOf = ({ player, practice }) => (player.calendar ??= { tier: 1, day: 0, shields: 0, claimed: today() - (practice.settings.quiet ? 0 : 1), ...practice.calendar });

// The day that follows; the first one after the last.
function next({ tier, day, shields, claimed }) {
  const missed = Math.max(0, today() - claimed - 1), used = missed <= shields ? missed : 0;
  const start = tier === WEEKS.length && day === WEEK.length ? { tier: 1, day: 0 } : { tier, day };
  const place = missed > shields ? { tier: 1, day: 1 }
    : start.day === WEEK.length ? { tier: start.tier + 1, day: 1 } : { ...start, day: start.day + 1 };
  let held = missed > shields ? 0 : shields - used;
  // A day's shield that finds no room comes as chips.
  const rewards = WEEKS[place.tier - 1][place.day - 1].map(reward => {
    if (reward.type !== 'shields') return reward;
    if (held < MOST_SHIELDS) return ++held && reward;
    return { ...item('chips', SHIELD_VALUE), converted_item: reward };
  });
  // A gift's shield that finds no room is lost.
  const gift = place.day === WEEK.length ? GIFTS[place.tier - 1] : [];
  held = Math.min(MOST_SHIELDS, held + gift.filter(({ type }) => type === 'shields').length);
  return { start, place, used, rewards, gift, shields: held };
}

export const isEvent = true;
export const login = (session, { rc_hash: hash }) => {
  const state = stateOf(session), { start, place, used, rewards, gift } = next(state);
  return { lobby_data: { reward_calendar: {
    enabled: true, seconds_to_next_reward: secondsTo(midnight()), display_cards_policy: 2,
    ...(hash === HASH ? { hash: '' } : { hash: HASH, metadata }),
    status: {
      status_changed: state.claimed < today(), shields_used: used, max_shields: MOST_SHIELDS, start_shields: state.shields,
      start_tier: start.tier, start_day: start.day, updated_tier: place.tier, updated_day: place.day,
      rewards_v2: rewards, tier_rewards_v2: gift,
    },
  } } };
};

export const events = {
  reward_calendar_claim(request, session) {
    const { player } = session, state = player && stateOf(session);
    if (!state || state.claimed >= today()) return { reward_calendar_claim: { status_changed: false, updated_level: 0 } };
    const { place, rewards, gift, shields } = next(state);
    for (const reward of [...rewards, ...gift]) give(player, reward);
    player.calendar = { ...place, shields, claimed: today() };
    return { reward_calendar_claim: { status_changed: true, updated_level: player.level } };
  },
};

export const routes = {
  // {"tier": 1, "day": 6, "shields": 2, "missed": 2}: what everybody has claimed last, and how many days he missed since.
  'POST /practice/calendar': ({ practice, json }) => {
    const { tier = 1, day = 0, shields = 0, missed = 0 } = json();
    practice.calendar = { tier, day, shields, claimed: today() - 1 - missed };
    for (const player of practice.accounts.values()) player.calendar = { ...practice.calendar };
    return practice.calendar;
  },
};
