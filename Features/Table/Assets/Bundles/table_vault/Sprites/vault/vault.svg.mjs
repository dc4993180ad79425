import * as vault from '../../../../../../../Assets/Places/vault.mjs';
import { tableAt } from '../../../../../../../Assets/Places/table.mjs';

export default { table: tableAt(vault) };
