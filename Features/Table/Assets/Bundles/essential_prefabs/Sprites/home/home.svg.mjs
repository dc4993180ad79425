import * as home from '../../../../../../../Assets/Places/home.mjs';
import { tableAt } from '../../../../../../../Assets/Places/table.mjs';

export default { table: tableAt(home) };
