import * as club from '../../../../../../../Assets/Places/club.mjs';
import { tableAt } from '../../../../../../../Assets/Places/table.mjs';

export default { table: tableAt(club) };
