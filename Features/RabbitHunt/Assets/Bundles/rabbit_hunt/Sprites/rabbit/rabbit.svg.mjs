// A rabbit that looks out of its hole.
import { svg } from '../../../../../../../Tools/svg_kit.mjs';

const ear = (x, turn) => `<g transform="rotate(${turn} ${x} 60)">
  <ellipse cx="${x}" cy="36" rx="11" ry="30" fill="#fff" stroke="#24306B" stroke-width="4"/>
  <ellipse cx="${x}" cy="39" rx="4.500" ry="20" fill="#FF9DB0"/></g>`;
const eye = x => `<ellipse cx="${x}" cy="80" rx="5" ry="7" fill="#1B2140"/><circle cx="${x + 1.5}" cy="77" r="2" fill="#fff"/>`;

export default {
  rabbit: svg(144, 144, `${ear(54, -12)}${ear(90, 12)}
    <path d="M72 54C98 54 110 72 110 90C110 112 94 122 72 122C50 122 34 112 34 90C34 72 46 54 72 54Z" fill="#fff" stroke="#24306B" stroke-width="4"/>
    ${eye(56)}${eye(88)}
    <circle cx="46" cy="97" r="7" fill="#FFC9D3"/><circle cx="98" cy="97" r="7" fill="#FFC9D3"/>
    <path d="M66 92H78L72 99Z" fill="#FF6B84" stroke="#FF6B84" stroke-width="3" stroke-linejoin="round"/>
    <path d="M67 105H77V114C77 116 67 116 67 114Z" fill="#fff" stroke="#24306B" stroke-width="2.500"/><path d="M72 105V115" stroke="#24306B" stroke-width="2"/>`),
};
