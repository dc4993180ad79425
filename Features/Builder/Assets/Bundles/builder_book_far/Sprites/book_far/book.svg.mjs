import { previews } from '../../../../Places/preview.mjs';

export default { ...(await previews('peak')), ...(await previews('oasis')) };
