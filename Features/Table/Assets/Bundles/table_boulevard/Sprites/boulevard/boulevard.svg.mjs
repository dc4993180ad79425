import * as boulevard from '../../../../../../../Assets/Places/boulevard.mjs';
import { tableAt } from '../../../../../../../Assets/Places/table.mjs';

export default { table: tableAt(boulevard) };
