import { items, scene } from '../../../../Places/oasis.mjs';

export default { scene, ...items };
