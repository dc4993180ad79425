import { box, linear, svg } from '../../../../../../../Tools/svg_kit.mjs';

export default {
  fade: svg(64, 128, `<defs>${linear('dark', [[0, '#050824', 0], [1, '#050824', 0.85]])}</defs>${box(0, 0, 64, 128, 0, { fill: 'url(#dark)' })}`),
};
