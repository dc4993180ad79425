import * as harbour from '../../../../../../../Assets/Places/harbour.mjs';
import { tableAt } from '../../../../../../../Assets/Places/table.mjs';

export default { table: tableAt(harbour) };
