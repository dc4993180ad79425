// How balls fall on the board.
import { fileURLToPath } from 'node:url';
import { makeRuns } from '../../../../../Tools/pachinko_runs.mjs';

const at = path => fileURLToPath(new URL(path, import.meta.url));
const board = at('../pachinko/Field.xml');

export const from = [board, at('../../../../../Tools/pachinko_runs.mjs')];
export const files = () => makeRuns(board);
