// The elevator. On each floor one of three doors is opened, and chance alone says what is behind it. Tokens for the ride
// come from hands that are played.
import { Currency } from '../balances.mjs';
import { chanceOf, oneOf } from '../chance.mjs';
import { now } from '../clock.mjs';
import { chips, diamonds, element } from '../topbars.mjs';

export const isEvent = true;

const DAY = 86400e3, LASTS = 3 * DAY;
const State = { start: 0, guess: 1, lose: 2 };
const Door = { win: 0, big: 1, ghost: 2 };

const items = rewards => Object.entries(rewards).map(([type, amount]) => ({ type, amount }));
const win = rewards => ({ type: Door.win, option_rewards: items(rewards) });
const big = rewards => ({ type: Door.big, option_rewards: items(rewards) });
const GHOST = { type: Door.ghost, option_rewards: [] };

// What it costs to get in, or to try once more after the ghost, and what is behind the doors. No ghost haunts the golden floors.
const FLOORS = [
  [5, win({ chips: 10000 }), big({ chips: 20000 }), GHOST],
  [5, win({ chips: 15000 }), big({ chips: 20000, diamonds: 3 }), GHOST],
  [8, win({ chips: 25000 }), big({ chips: 40000, elevator_tokens: 2 }), GHOST],
  [8, win({ chips: 40000 }), win({ diamonds: 10 }), big({ chips: 60000, diamonds: 5 })],
  [12, win({ chips: 60000 }), big({ chips: 90000, reboosts: 1 }), GHOST],
  [16, win({ chips: 90000 }), big({ chips: 120000, diamonds: 10 }), GHOST],
  [16, win({ chips: 120000 }), win({ diamonds: 25 }), big({ chips: 150000, diamonds: 10 })],
  [20, win({ chips: 150000 }), big({ chips: 250000, reboosts: 2 }), GHOST],
];
const GOLDEN = FLOORS.flatMap(([, ...doors], index) => (doors.includes(GHOST) ? [] : index));
const GRAND_PRIZE = items({ chips: 1000000, diamonds: 50, reboosts: 3 });

const FILLS = [3, 4, 5];  // what the bar at the table gives, in turn
const PART = 0.2, PART_OF_WINNERS = 0.3;

const TEXTS = {
  intro_pages_titles: ['One door, one chance', 'Beware of the ghost', 'All the way up'],
  intro_pages_descriptions: [
    'Open a door and take what is behind it. Then the elevator climbs one floor, where there is more.',
    'He takes all that you have won, unless you scare him away with a few tokens. You may get off before that.',
    'On the golden floors nobody haunts the doors. At the top the grand prize is waiting for you.',
  ],
  step_tooltip_text: 'Golden floor: no ghost here!', grand_prize_tooltip_text: 'The grand prize',
  dont_quit_popup_title: 'Getting off here?', dont_quit_popup_description: 'All that you have won is yours. The floors above have more!',
  dont_quit_popup_button_text: 'Stay on board', dont_quit_popup_link_text: 'Take it and get off',
  quit_confirmation_popup_title: 'Leave it to the ghost?', quit_confirmation_popup_description: 'He keeps everything that you have won on this ride.',
  quit_confirmation_popup_button_text: 'Scare him away', quit_confirmation_popup_link_text: 'Give up', quit_confirmation_popup_footer_text: 'Keep your winnings for only',
  machine_play_button_with_price_text: 'Play', machine_quit_button_with_rewards_text: 'Take it and get off',
  machine_quit_button_without_rewards_text: 'Get off', machine_continue_playing_text: 'Back to the doors',
  game_choose_option_text: 'Open a door!', game_lose_text: 'Boo!',
  generic_error_title: '', generic_error_message: '', generic_error_button_text: '',
  table_tooltip_text: 'Play hands to fill the ring. Each time it is full, you get tokens for the elevator!', table_tooltip_show_duration: 4,
};

const metadata = practice => ({
  is_enabled: true, bundle_name: 'elevator', bundle_version: 1,
  dialog_name: 'Elevator', icon_name: 'LobbyIcon', table_icon_name: 'TableIcon', token_info_dialog: 'TokenInfo',
  auto_show: !practice.settings.quiet, auto_show_limit: 1, show_table_icon: true, table_bar_fill_speed: 0.7,
  timer_danger_threshold_seconds: 3 * 3600, override_path: '', sprite_overrides: [], ...TEXTS,
});

// ---- A player's ride

const elevatorOf = player => (player.elevator ??= { state: State.start, floor: 0, doors: [], found: [], won: {}, last: 0, progress: 0, fills: 0 });

function enter(elevator, floor, random) {
  const [, ...doors] = FLOORS[floor];
  Object.assign(elevator, { floor, found: [], doors: doors.map(door => [random(), door]).sort(([a], [b]) => a - b).map(([, door]) => door) });
}

const barOf = ({ progress, fills }, prizes = []) => ({ prizes, progress, next_prize: FILLS[fills % FILLS.length] });

function told({ player, practice }, more = {}) {
  const elevator = elevatorOf(player);
  if (elevator.doors.length === 0) enter(elevator, 0, chanceOf(practice, 'elevator'));
  return {
    state: elevator.state, tokens_balance: player.currencies[Currency.elevator_tokens] ?? 0,
    time_left_seconds: Math.ceil((LASTS - now() % LASTS) / 1000), metadata: metadata(practice),
    currentStep: { index: elevator.floor, fee: FLOORS[elevator.floor][0], options: elevator.doors },
    numberOfSteps: FLOORS.length, special_indices: GOLDEN, bar: barOf(elevator),
    grand_prize: GRAND_PRIZE.map(grand_prize_reward => ({ grand_prize_reward })), last_guess_index: elevator.last,
    ...(elevator.state === State.start ? {} : { player_all_prizes: items(elevator.won) }), ...more,
  };
}

const add = (elevator, rewards) => { for (const { type, amount } of rewards) elevator.won[type] = (elevator.won[type] ?? 0) + amount; };

// The ride is over, and what was won is the player's. Returns what only the answer that ends it tells.
function settle({ player: { currencies } }, elevator) {
  const won = items(elevator.won);
  for (const { type, amount } of won) currencies[Currency[type]] = (currencies[Currency[type]] ?? 0) + amount;
  Object.assign(elevator, { state: State.start, won: {}, doors: [] });
  return { player_all_prizes: won, updated_items_balance: won.map(({ type }) => ({ type, amount: currencies[Currency[type]] })) };
}

const refuse = (code, message) => ({ error: { code, error: 'elevator', message } });

const answers = {
  get_elevator_data: session => told(session),

  start_elevator(session) {
    const { player: { currencies } } = session, elevator = elevatorOf(session.player), [fee] = FLOORS[elevator.floor];
    if (elevator.state === State.guess) return refuse(403, 'You are on your way already');
    if ((currencies[Currency.elevator_tokens] ?? 0) < fee) return refuse(1000, 'You need more tokens');
    currencies[Currency.elevator_tokens] -= fee;
    elevator.state = State.guess;
    return told(session);
  },

  guess_elevator(session) {
    const elevator = elevatorOf(session.player), random = chanceOf(session.practice, 'elevator');
    if (elevator.state !== State.guess) return refuse(403, 'The doors are closed');
    const wanted = session.practice.elevatorFinds, closed = elevator.doors.map((_, i) => i).filter(i => !elevator.found.includes(i));
    const guess_index = closed.find(i => elevator.doors[i].type === wanted) ?? oneOf(closed, random);
    const door = elevator.doors[guess_index];
    elevator.found.push(guess_index);
    elevator.last = guess_index;
    if (door === GHOST) {
      elevator.state = State.lose;
      return told(session, { guess_index });
    }
    add(elevator, door.option_rewards);
    if (elevator.floor + 1 < FLOORS.length) {
      enter(elevator, elevator.floor + 1, random);
      return told(session, { guess_index });
    }
    add(elevator, GRAND_PRIZE);
    return told(session, { guess_index, ...settle(session, elevator) });
  },

  quit_elevator(session) {
    const elevator = elevatorOf(session.player);
    if (elevator.state === State.start) return refuse(403, 'The ride is over already');
    if (elevator.state === State.lose) elevator.won = {};
    return told(session, settle(session, elevator));
  },
};
export const events = Object.fromEntries(Object.entries(answers).map(([event, answer]) =>
  [event, (request, session) => session.player && { [event]: answer(session) }]));

// ---- Its tokens

export const login = () => ({
  login_data: { elevator: { wasSwitched: false }, topbar_config: { elevator_topbar_elements: [chips, diamonds, element('elevator_tokens', { click_action: 'open_popup', popup_type: 'tokens_info', character_limit: 6 })]
    .map(one => ({ ...one, show_store_button: false })) } },
  lobby_data: { lobby_icons: [{ icon: 'elevator', container: 'left', index: 38 }] },
});

export function onHand(session, { won }) {
  const elevator = elevatorOf(session.player), { currencies } = session.player, prizes = [];
  elevator.progress += won > 0 ? PART_OF_WINNERS : PART;
  if (elevator.progress >= 1) {
    elevator.progress -= 1;
    prizes.push(FILLS[elevator.fills++ % FILLS.length]);
    currencies[Currency.elevator_tokens] = (currencies[Currency.elevator_tokens] ?? 0) + prizes[0];
  }
  elevator.progress = Math.round(elevator.progress * 100) / 100;
  session.push('elevator_bar_progress', barOf(elevator, prizes));
}

export const routes = {
  // What everybody finds from now on, as long as there is such a door: {"finds": "win"}, "big", "ghost" or "anything". All
  // rides are over, without prizes, and there are tokens for the next ones, which begin on "floor" 8 if wanted.
  'POST /practice/elevator': ({ practice, json }) => {
    const { finds = 'win', floor = 1 } = json();
    practice.elevatorFinds = Door[finds];
    for (const player of practice.accounts.values()) {
      Object.assign(elevatorOf(player), { state: State.start, won: {} });
      enter(elevatorOf(player), floor - 1, chanceOf(practice, 'elevator'));
      player.currencies[Currency.elevator_tokens] = Math.max(10, FLOORS[floor - 1][0]);
    }
    return {};
  },
};
