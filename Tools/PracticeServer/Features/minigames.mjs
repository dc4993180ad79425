// The games beside the tables. Each has a module of its own, which brings its part of what a table offers:
//
//   export const miniGames = (session, table) => ({ race: { enabled: true, bundle_id: 'race', ... } });
import { seatOf } from '../players.mjs';

export const events = {
  get_mini_games(request, session) {
    const table = seatOf(session)?.table;
    const games = table && !table.isPrivate ? session.practice.gather('miniGames', session, table) : {};
    const told = Object.entries(games).map(([type, game]) => [type, JSON.stringify({ ...game, mini_game_type: type })]);
    return { get_mini_games: Object.fromEntries(told) };
  },
};
