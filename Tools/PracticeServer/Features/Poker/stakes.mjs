// The tables of the lobby.
import { Currency } from '../../balances.mjs';

const table = (tableId, tablename, bb, bundle, more = {}) => ({
  tableId, tablename, sb: bb / 2, bb, tablelow: bb * 20, tablelimit: bb * 200,
  isPrivate: 0, default_min_raise: 1, leave_table_prompt: 1, enable_quick_join: true,
  isVisible: true, unlock_level: 0, game_type_int: 0, bundle, bundle_version: 1, ...more,
});

export const STAKES = [
  table(1, 'Harbour', 100, 'table_harbour'),
  table(2, 'Boulevard', 1000, 'table_boulevard'),
  table(3, 'Skyline', 10000, 'table_skyline', { unlock_level: 5 }),
  table(4, 'All or Nothing', 2000, 'table_vault', { game_type_int: 1 }),
];

// What a player can open for his friends. The lobby shows no cards for them.
export const PRIVATE_STAKES = [
  table(11, 'Home Game', 100, 'table_harbour', { isPrivate: 1, isVisible: false }),
  table(12, 'High Rollers', 1000, 'table_boulevard', { isPrivate: 1, isVisible: false }),
];

export const isOpenTo = (player, stakes) => stakes.unlock_level <= player.level;

// The dearest one where the player can buy in for the most.
export function recommendedTo(player) {
  const regular = STAKES.filter(one => isOpenTo(player, one) && one.game_type_int === 0);
  return regular.findLast(one => one.tablelimit <= player.currencies[Currency.chips]) ?? regular[0];
}
