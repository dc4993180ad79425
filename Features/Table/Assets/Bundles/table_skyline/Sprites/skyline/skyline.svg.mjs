import * as skyline from '../../../../../../../Assets/Places/skyline.mjs';
import { tableAt } from '../../../../../../../Assets/Places/table.mjs';

export default { table: tableAt(skyline) };
