import { items, scene } from '../../../../Places/garden.mjs';

export default { scene, ...items };
