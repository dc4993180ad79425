import { items, scene } from '../../../../Places/peak.mjs';

export default { scene, ...items };
