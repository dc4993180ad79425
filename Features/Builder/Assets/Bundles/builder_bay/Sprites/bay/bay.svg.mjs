import { items, scene } from '../../../../Places/bay.mjs';

export default { scene, ...items };
