// The table, the same in every place but for its cloth, rail and the mark on it. It is widest where the board's five
// cards lie; four players sit on its rim at the sides, the player himself at its lower end.
import { box, linear, path, radial } from '../../Tools/svg_kit.mjs';
import { group, scene, soften } from './scene.mjs';

const CENTRE = [720, 1040];
const HALF = 568, UP = 520, DOWN = 640;

// Its outline, so much further in.
function outline(inset = 0) {
  const count = 240, rim = angle => {
    const c = Math.cos(angle), s = Math.sin(angle), power = 2 / (s < 0 ? 2.7 : 2.35);
    return [HALF * Math.sign(c) * Math.abs(c) ** power, (s < 0 ? UP : DOWN) * Math.sign(s) * Math.abs(s) ** power];
  };
  const points = [];
  for (let i = 0; i < count; i++) {
    const angle = (i + 0.5) / count * 2 * Math.PI, [x, y] = rim(angle);
    const [ax, ay] = rim(angle - 0.004), [bx, by] = rim(angle + 0.004), length = Math.hypot(bx - ax, by - ay);
    points.push(`${(CENTRE[0] + x - (by - ay) / length * inset).toFixed(1)} ${(CENTRE[1] + y + (bx - ax) / length * inset).toFixed(1)}`);
  }
  return `M${points.join('L')}Z`;
}

const tableDefs = ({ felt, rail, trim }) => `
  ${radial('felt', [[0, felt[0]], [0.42, felt[1]], [0.78, felt[2]], [1, felt[3]]], { gradientUnits: 'userSpaceOnUse', cx: 720, cy: 930, r: 690 })}
  ${linear('rail', [[0, rail[0]], [0.5, rail[1]], [1, rail[2]]])}
  ${linear('trim', [[0, trim[0]], [0.25, trim[1]], [0.55, trim[2]], [0.8, trim[1]], [1, trim[0]]], { x2: 0.35 })}
  ${linear('sheen', [[0, '#fff', 0.75], [0.3, '#fff', 0.22], [0.62, '#fff', 0.05], [1, '#fff', 0.3]])}
  ${linear('shine', [[0, '#fff', 0.13], [0.5, '#fff', 0.02], [1, '#fff', 0]])}
  ${soften('t4', 4, 0.02)}${soften('t9', 9, 0.04)}${soften('t22', 22, 0.05)}${soften('t46', 46)}
  <filter id="cloth" x="0" y="0" width="1" height="1" color-interpolation-filters="sRGB"><feTurbulence type="fractalNoise" baseFrequency=".55 .7" numOctaves="3" seed="8"/>
    <feColorMatrix values="0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 1.3 -.52"/></filter>
  <clipPath id="onRail">${path(outline(0))}</clipPath><clipPath id="onFelt">${path(outline(72))}</clipPath>`;

const table = ({ edge, line, mark = '' }) => `
  ${path(outline(-14), { fill: '#000', 'fill-opacity': 0.62, filter: 'url(#t46)', transform: 'translate(0 74)' })}
  ${path(outline(4), { fill: '#000', 'fill-opacity': 0.7, filter: 'url(#t9)', transform: 'translate(0 44)' })}
  ${path(outline(6), { fill: edge, transform: 'translate(0 34)' })}
  ${path(outline(0), { fill: 'url(#rail)' })}
  <g clip-path="url(#onRail)">
    ${path(outline(30), { fill: 'none', stroke: 'url(#sheen)', 'stroke-width': 16, filter: 'url(#t9)' })}
    ${path(outline(22), { fill: 'none', stroke: 'url(#sheen)', 'stroke-width': 5, 'stroke-opacity': 0.6, filter: 'url(#t4)' })}
    ${path(outline(-2), { fill: 'none', stroke: '#000', 'stroke-opacity': 0.55, 'stroke-width': 22, filter: 'url(#t9)' })}
    ${path(outline(1.5), { fill: 'none', stroke: 'url(#sheen)', 'stroke-width': 3 })}
  </g>
  ${path(outline(58), { fill: '#000', 'fill-opacity': 0.6 })}
  ${path(outline(62), { fill: 'url(#trim)' })}
  ${path(outline(69), { fill: '#000', 'fill-opacity': 0.55 })}
  ${path(outline(71), { fill: 'url(#felt)' })}
  <g clip-path="url(#onFelt)">
    ${box(200, 500, 1040, 1200, 0, { filter: 'url(#cloth)', opacity: 0.34 })}
    ${group({ fill: line, stroke: line, 'fill-opacity': 0.1, 'stroke-opacity': 0.12 }, mark)}
    ${path(outline(66), { fill: 'none', stroke: '#000', 'stroke-opacity': 0.8, 'stroke-width': 40, filter: 'url(#t22)', transform: 'translate(0 10)' })}
  </g>
  ${path(outline(132), { fill: 'none', stroke: line, 'stroke-opacity': 0.26, 'stroke-width': 3 })}
  ${path(outline(141), { fill: 'none', stroke: line, 'stroke-opacity': 0.12, 'stroke-width': 1.5 })}`;

// A whole place with the table in it.
export const tableAt = ({ defs, body, look }) => scene(defs + tableDefs(look), body, table(look));
