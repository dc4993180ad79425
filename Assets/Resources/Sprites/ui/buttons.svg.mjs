// Buttons stand 120 high: a lit face on a darker lip, which shrinks when the button is pressed.
import { blur, box, disc, linear, path, svg } from '../../../../Tools/svg_kit.mjs';

const colours = {
  green: ['#6BE58F', '#22B45E', '#0C7040'],
  blue: ['#74A2FF', '#3765EE', '#1F3DA6'],
  gold: ['#FFE79A', '#F5B83A', '#AE6F17'],
  red: ['#FF8A86', '#E5405A', '#98203F'],
  grey: ['#A0AAD2', '#6E79AD', '#474F80'],
  dark: ['#4A5ABB', '#303D8F', '#182055'],
};

function defs([light, base, lip], pressed) {
  return `<defs>
    ${linear('face', pressed ? [[0, base], [1, base]] : [[0, light], [0.55, base], [1, base]])}
    ${linear('lip', [[0, lip], [1, lip]])}
    ${linear('rim', [[0, '#fff', pressed ? 0.2 : 0.75], [0.35, '#fff', 0.12], [1, '#fff', 0.06]])}
    ${linear('gloss', [[0, '#fff', pressed ? 0.04 : 0.22], [1, '#fff', 0.02]])}
    ${blur('soft', 3)}</defs>`;
}

function button(colour, pressed) {
  const top = pressed ? 10 : 4, height = 100;
  return svg(144, 120, `${defs(colour, pressed)}
    ${box(7, 14, 130, 100, 34, { fill: '#030619', 'fill-opacity': 0.5, filter: 'url(#soft)' })}
    ${box(6, 14, 132, 98, 34, { fill: 'url(#lip)' })}
    ${box(6, top, 132, height, 34, { fill: 'url(#face)' })}
    ${box(14, top + 7, 116, 42, 26, { fill: 'url(#gloss)' })}
    ${box(7.5, top + 1.5, 129, height - 3, 32.5, { fill: 'none', stroke: 'url(#rim)', 'stroke-width': 3 })}`,
  { border: [46, 58, 46, 58] });
}

function round(colour, pressed, glyph = '') {
  const y = pressed ? 55 : 50;
  return svg(112, 112, `${defs(colour, pressed)}
    ${disc(56, 60, 45, { fill: '#030619', 'fill-opacity': 0.5, filter: 'url(#soft)' })}
    ${disc(56, 57, 46, { fill: 'url(#lip)' })}
    ${disc(56, y, 46, { fill: 'url(#face)' })}
    ${disc(56, y, 44.5, { fill: 'none', stroke: 'url(#rim)', 'stroke-width': 3 })}
    <g transform="translate(0 ${y - 50})">${glyph}</g>`);
}

const cross = path('M41 35L71 65M71 35L41 65', { stroke: '#fff', 'stroke-width': 9, 'stroke-linecap': 'round' });

export default Object.fromEntries([
  ...Object.entries(colours).flatMap(([name, colour]) => [
    [`button_${name}`, button(colour, false)],
    [`button_${name}_pressed`, button(colour, true)],
    [`round_${name}`, round(colour, false)],
    [`round_${name}_pressed`, round(colour, true)],
  ]),
  ['close', round(colours.red, false, cross)],
  ['close_pressed', round(colours.red, true, cross)],
]);
