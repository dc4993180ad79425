// The poker tables, as clients speak to them. Poker/ has the game itself.
import { Currency } from '../balances.mjs';
import { roomOf, seatOf } from '../players.mjs';
import { chips, diamonds, tokens } from '../topbars.mjs';
import { pokerData } from './Poker/view.mjs';
import { Refusal } from './Poker/room.mjs';
import { PRIVATE_STAKES, STAKES, isOpenTo, recommendedTo } from './Poker/stakes.mjs';
import { calledBy } from './invitations.mjs';
import { signedIn } from './login.mjs';

// How far raises go in one press: by the big blind, the last bet or the pot.
const MULTIPLIERS = [
  { status: 0, multiplier_prefix: '', bar_default_multiplier: 3, multipliers: [2, 3, 4] },
  { status: 1, multiplier_prefix: '', bar_default_multiplier: 3, multipliers: [2, 3, 4] },
  { status: 2, multiplier_prefix: 'Pot', bar_default_multiplier: 0.5, multipliers: [0.5, 1, 2] },
];

function joined({ table, index, person, willReboost = false }, type) {
  return {
    join_data: {
      seat: index, isPrivate: table.isPrivate, tableId: table.stakes.tableId, gameId: table.id,
      tabletype: table.isPrivate ? 'f' : 's', joinType: type, table_session: `session-${table.id}`,
      game_type_int: table.stakes.game_type_int,
    },
    got_poker: pokerData(table, table.seats[index - 1]),
    reboost: { amount: person.currencies[Currency.reboosts] ?? 0, active: willReboost },
    video_settings: { fps: 24, width: 360, height: 360, factor: 1 },
    bet_status: MULTIPLIERS,
  };
}

const readyRoom = {
  hash: 'practice-1', timer_button_auto_start: true, recommended_tables_enabled: false,
  ooc_quick_title_text: 'Get chips and join them',
};

export const login = ({ player }) => ({
  login_data: {
    show_cards_duration: 3,
    in_game_camera_timeout: 15,
    allow_no_camera: true,
    create_private_table_strategy: 1,
    table_art: { enabled: true, timeout: 3 },
    topbar_config: { poker_table_topbar_elements: [chips, diamonds, tokens] },
  },
  lobby_data: {
    tables: [...STAKES, ...PRIVATE_STAKES].map(one =>
      ({ ...one, isActive: isOpenTo(player, one), isRecommended: one === recommendedTo(player) })),
    tables_config_id: 1,
    next_open: { start: 0, end: 24, active: true },
    ready_room: readyRoom,
  },
});

const refuse = (code, error, message) => ({ error: { code, error, message } });

export const events = {
  get_jointable(request, session) {
    const type = request.joinType || 'new';
    try {
      const seat = roomOf(session.practice).join(signedIn(request, session), session, {
        tableId: Number(request.tableId) || 0, gameId: Number(request.gameId) || 0, buyIn: Math.floor(Number(request.buyin)) || 0,
        type: request.joinType,
      });
      return { gotJoinTable: { ...joined(seat, type), ...session.practice.gather('seated', session) }, ...calledBy(session, seat.table) };
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      return { gotJoinTable: error.reply };
    }
  },

  get_poker(request, session) {
    const seat = seatOf(session);
    if (!seat) return { gotPoker: refuse(404, 'no_game', 'This table has closed') };
    seat.session = session;
    return { gotPoker: pokerData(seat.table, seat) };
  },

  // A move is repeated until it is confirmed, and then its number may come again for the next one.
  async get_playermove(request, session) {
    const { action, betamount = 0, request_id, hand_id: stage, game_no: gameNo } = request;
    const seat = seatOf(session);
    if (!seat) return;
    const key = [session.id, gameNo, stage, request_id].join();  // who comes back numbers his moves anew
    const isRepeated = seat.lastMove?.key === key && !seat.lastMove.isConfirmed;
    const isCurrent = gameNo === seat.table.gameNo && stage === seat.table.stage;
    const state = isRepeated ? 'ok' : isCurrent ? seat.table.move(seat, action, Number(betamount)) : 'late';
    if (state === 'ok' && !isRepeated) seat.lastMove = { key };
    const { lastMove } = seat;
    const isSent = await session.push('playermove', { action, state, request_id }, request);
    if (isSent && state === 'ok') lastMove.isConfirmed = true;
    if (state === 'refused') return { gotPoker: pokerData(seat.table, seat) };
  },

  get_heartbeat: () => ({ gotHeartbeat: {} }),
  reset_move_clock(request, session) {
    const seat = seatOf(session);
    seat?.table.restartClock(seat);
  },

  show_cards(request, session) {
    const seat = seatOf(session);
    return { show_cards: seat?.table.showCards(seat) ? {} : refuse(403, 'not_now', 'There are no cards to show') };
  },

  sitout(request, { practice, player }) {
    roomOf(practice).leave(player);
    return { sitoutRsp: { sitout_data: { message: '', balance: player?.currencies[Currency.chips] ?? 0, allow_no_camera: true } } };
  },

  update_active_tables: (request, { player }) => ({ update_active_tables: {
    tableIds: STAKES.filter(one => !player || isOpenTo(player, one)).map(one => one.tableId),
    visibleTableIds: STAKES.map(one => one.tableId),
    recommended_table: player ? recommendedTo(player).tableId : STAKES[0].tableId,
    tables_config_id: 1,
  } }),
};

export const routes = {
  'POST /practice/tables': ({ practice, json }) => { roomOf(practice).change(json()); return {}; },
  'GET /practice/tables': ({ practice }) => [...roomOf(practice).tables.values()].filter(table => table.people.length > 0).map(table => ({
    game: table.id, name: table.stakes.tablename, hand: table.gameNo, stage: table.stage, turn: table.turn?.seat.index,
    seats: Object.fromEntries(table.taken.map(({ index, person, chips, bot }) => [index, { name: person.name, chips, isBot: Boolean(bot) }])),
  })),
  'GET /practice/chips': ({ practice }) => {
    const room = roomOf(practice), people = [...practice.accounts.values()];
    const own = person => ({ balance: person.currencies[Currency.chips], table: room.seatOf(person)?.chips ?? 0, currencies: person.currencies });
    return { all: room.countChips(people), players: Object.fromEntries(people.map(person => [person.cid, own(person)])) };
  },
  'POST /practice/hand': ({ practice, json }) => { roomOf(practice).wish(json()); return {}; },
};
