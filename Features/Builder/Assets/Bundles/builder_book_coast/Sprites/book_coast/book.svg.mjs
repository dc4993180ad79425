import { previews } from '../../../../Places/preview.mjs';

export default { ...(await previews('bay')), ...(await previews('garden')) };
