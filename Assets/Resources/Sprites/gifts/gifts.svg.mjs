import { nest, svg } from '../../../../Tools/svg_kit.mjs';
import counters from '../currency/currency.svg.mjs';

// The chest of the counters, for where it fills half the screen.
const large = name => svg(512, 512, nest(counters[name], 'g', 0, 0, 512));

export default { chest: large('chest'), chest_open: large('chest_open') };
