// A table where two others always call: every move of the player brings the hand one stage on, and after the last one
// he wins the pot.
const STAGES = [5, 6, 8, 10, 14];  // betting, flop, turn, river, winner
const BOARD = ['7H', 'KC', '2D', '9S', 'KS'];
const SEAT = 1;

const games = practice => (practice.games ??= new Map());

function open(session, { gameId, tableId, isPrivate = false }) {
  const all = games(session.practice);
  const id = Number(gameId) || 5000 + all.size;
  if (!all.has(id)) all.set(id, { id, tableId: Number(tableId) || 1, isPrivate, gameNo: 1, stage: 0, pot: 300, chips: 20000 });
  return all.get(id);
}

const seat = (id, display, pot, more = {}) => ({
  id, display, pot, bank: pot, bet: '100', lbet: '100', cards: 'fd|fd', avat: '1', action: 'call', xpLvl: 4.5, reboostAmount: 1, ...more,
});

function pokerData(game, session) {
  const isOver = game.stage === STAGES.length - 1;
  const own = session.player?.cid ?? '1';
  return {
    pos: SEAT, balance: game.chips, gameID: game.id, gameNo: game.gameNo, tablename: 'Harbour', dealer: 2,
    winpot: game.pot, tablepot: String(game.pot), handRank: [12, 24, 24, 24, 24][game.stage],
    handName: game.stage ? 'Pair of kings' : 'Ace high', sb: 50, bb: 100, hand: STAGES[game.stage], speed: 15,
    tomove: isOver ? -1 : SEAT, cardbet: 100, mraise: 200, checked: true, mylbet: 100,
    bet_status: game.stage ? 2 : 0,
    maxraise: game.chips, timer_ts: Date.now() + 15000, tablecards: BOARD.slice(0, [0, 3, 4, 5, 5][game.stage]).join('|'),
    p1: seat(own, session.player?.name ?? 'You', game.chips, { cards: 'AS|KD' }),
    p2: seat('900001', 'Maya Brook', 18000),
    p3: seat('900002', 'Leo Hart', 25500),
    ...(isOver ? { winner: own, winner1: own, win1: 'KD|KS|KC', winType1: '2', winName1: 'Three kings' } : {}),
  };
}

function playOn(game) {
  if (game.stage === STAGES.length - 1) {
    game.chips += game.pot;
    Object.assign(game, { gameNo: game.gameNo + 1, stage: 0, pot: 300 });
  } else {
    ++game.stage;
  }
}

export const events = {
  get_jointable(request, session) {
    const game = session.game = open(session, request);
    return {
      gotJoinTable: {
        join_data: {
          seat: SEAT, isPrivate: game.isPrivate, tableId: game.tableId, gameId: game.id, tabletype: 's',
          joinType: request.joinType ?? 'new', table_session: `session-${game.id}`, game_type_int: 0,
        },
        mini_game_race: { bets: '100,500,1000', factor: 4, duration: 6 },
        reboost: { amount: 0, active: false },
        bet_status: [
          { status: 0, multiplier_prefix: '', bar_default_multiplier: 3, multipliers: [2, 3, 4] },
          { status: 1, multiplier_prefix: '', bar_default_multiplier: 3, multipliers: [2, 3, 4] },
          { status: 2, multiplier_prefix: 'Pot', bar_default_multiplier: 0.5, multipliers: [0.5, 1, 2] },
        ],
      },
    };
  },

  get_poker: ({ gameID }, session) => {
    const game = games(session.practice).get(gameID);
    if (!game) return { gotPoker: { error: { code: 404, error: 'no_game', message: 'This table has closed' } } };
    return { gotPoker: pokerData(game, session) };
  },

  get_playermove({ action, betamount = 0, request_id }, session) {
    const { game } = session;
    if (!game) return;
    game.pot += 3 * betamount;
    game.chips -= betamount;
    playOn(game);
    return { playermove: { action, state: 'ok', request_id }, gotPoker: pokerData(game, session) };
  },

  get_heartbeat: () => ({ gotHeartbeat: {} }),

  sitout(request, session) {
    session.game = undefined;
    return { sitoutRsp: { sitout_data: { message: '', balance: session.player?.currencies[1] ?? 0, allow_no_camera: true } } };
  },

  update_active_tables: () => ({
    update_active_tables: { tableIds: [1, 2, 3, 4], visibleTableIds: [1, 2, 3, 4], recommended_table: 2, tables_config_id: 1 },
  }),

  create_table({ tableId, isPrivate }, session) {
    const game = open(session, { tableId, isPrivate: isPrivate === 'true' });
    return { create_table: { table_data: { gameId: game.id, tablelow: 2000, tablelimit: 20000 } } };
  },
  table_invites: () => ({ table_invites: { invites_data: [] } }),

  get_race: ({ bet }) => ({ gotRace: { race_data: { win: Number(bet) * 4 } } }),

  get_gifts_data: () => ({
    get_gifts_data: {
      gifts: [1, 2, 3, 4].map(id => ({ id, order: id, price: id * 250, locked: id > 3, lock_text: id > 3 ? 'Level 10' : '' })),
      gifts_data: { bundle_name: 'gifts', version: 1 },
    },
  }),
  get_gifts: ({ action, ...gift }) => action === 'buyGift'
    ? { tableNotice: { notice_data: { type: 'tableGiftAnimation', response: { ...gift, fromName: 'You' } } } }
    : { gotTableGifts: { table_gifts: [] } },
};
