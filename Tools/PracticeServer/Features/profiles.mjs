// Players' cards, and reports about players.
import { Currency } from '../balances.mjs';
import { personOf, playersRecord } from '../players.mjs';
import { friendship } from './friends.mjs';

const BEST_HANDS = [
  'AS,KS,QS,JS,TS', '9H,9S,9D,9C,KH', 'KD,KS,KH,7S,7H', 'AC,JC,9C,6C,3C', '9D,8S,7H,6C,5D', 'QS,QD,QC,AH,4D', 'AH,AD,8S,8C,KD', 'JD,TD,9D,8D,7D',
];

// That of somebody made up always is the same one.
const record = number => {
  const hands = 180 + (number * 7919) % 5200, folds = share => Math.round(hands * (share + (number % 7) / 70));
  return {
    hands_played: hands, hands_pct: `${18 + number % 17}%`, best_cards: BEST_HANDS[number % BEST_HANDS.length],
    balance_rec: 90000 + (number * 104729) % 4900000, pot_rec: 12000 + (number * 15485) % 640000,
    fold_pf: folds(0.24), fold_f: folds(0.17), fold_t: folds(0.09), fold_r: folds(0.04),
  };
};

export function profile(cid, { player, practice }) {
  const isOwn = player?.cid === cid;
  const person = isOwn ? player : personOf(practice, cid);
  const number = Number(cid) || 0;
  return {
    ...(person?.credentials ? playersRecord(person) : record(number)), player_id: cid, full_name: person?.name ?? 'Maya Brook', avatar: person?.avatar ?? '1',
    balance_chip: isOwn ? player.currencies[Currency.chips] : 18000, country: isOwn ? player.country : 'PT', level: person?.level ?? 3 + number % 40,
    friends_feature: true, ...friendship({ player, practice }, cid),
  };
}

// The client keeps these until their hash is another one.
const REPORTS = {
  hash: 'reports-1', is_active: true, report_cooldown_seconds: 120, max_toggles: 6, screenshot_width: 540, screenshot_height: 960,
  dialog_title: 'Report a player', dialog_subtitle: 'What happened? We look into every report.',
  report_types: [
    ['language', 'Offensive language'], ['video', 'Offensive video'], ['name', 'Offensive picture or name'],
    ['team_play', 'Playing together'], ['spam', 'Spam or advertising'], ['other', 'Something else'],
  ].map(([id, text]) => ({ id, name: id, button_text: text })),
  report_text_dialog_data: {
    report_text_placeholder: 'What did you see or hear?', report_email_placeholder: 'Your e-mail (optional)',
    report_text_bottom_label: 'We only write to you about this report.',
  },
};
export const config = (session, { rp_hash: known }) => ({ report_player_data: known === REPORTS.hash ? { hash: '' } : REPORTS });

export function login({ player }) {
  const { hands_pct: handsperc, hands_played: handsplayed } = playersRecord(player);
  return { login_data: { handsperc, handsplayed } };
}

export const events = {
  get_profile: ({ friend }, session) => ({ gotProfile: { profile_data: profile(String(friend), session) } }),
};
