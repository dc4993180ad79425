// The players of the house: painted faces for all who show none. A person is drawn in layers, so that it can blink,
// smile and talk: the figure has neither eyes nor mouth, whose places are the same on everybody.
import { blur, disc, linear, path, radial } from '../../Tools/svg_kit.mjs';

export const FRAME = [26, 16, 268, 268], EYES = [82, 112, 156, 76], MOUTH = [110, 178, 100, 62]; // x, y, width, height

// light, middle, shadow, blush, lips
const skins = {
  porcelain: ['#FFE9DA', '#FFD3BA', '#E2A189', '#FF8F86', '#D9626B'],
  fair: ['#FFDDC3', '#F9C19E', '#D18C6C', '#F47E6E', '#C9545A'],
  tan: ['#F7CCA2', '#E5A878', '#B6744E', '#E26A50', '#B54A4A'],
  olive: ['#E9B98C', '#CF9263', '#9C5F3E', '#CF5C42', '#A34440'],
  brown: ['#C68A5E', '#A3663F', '#6F3E27', '#B84A32', '#8C3632'],
  deep: ['#96613F', '#734529', '#432317', '#933524', '#74302C'],
};

export const line = (d, colour, width = 3, more = {}) => path(d, { fill: 'none', stroke: colour, 'stroke-width': width, 'stroke-linecap': 'round', 'stroke-linejoin': 'round', ...more });
export const fill = (d, colour, opacity = 1, more = {}) => path(d, { fill: colour, ...(opacity === 1 ? {} : { 'fill-opacity': opacity }), ...more });
export const oval = (cx, cy, rx, ry, colour, opacity = 1, turn = 0) =>
  `<ellipse cx="${cx}" cy="${cy}" rx="${rx}" ry="${ry}" fill="${colour}"${opacity === 1 ? '' : ` fill-opacity="${opacity}"`}${turn ? ` transform="rotate(${turn} ${cx} ${cy})"` : ''}/>`;
export const many = (count, draw) => Array.from({ length: count }, (_, i) => draw(i)).join('');
export const mirror = body => `${body}<g transform="translate(320 0) scale(-1 1)">${body}</g>`;

const heads = {
  oval: 'M101 138C100 90 122 68 160 68C198 68 220 90 219 138C218 174 206 204 186 221Q173 232 160 232Q147 232 134 221C114 204 102 174 101 138Z',
  round: 'M98 142C97 92 121 70 160 70C199 70 223 92 222 142C221 180 209 205 188 219Q174 229 160 229Q146 229 132 219C111 205 99 180 98 142Z',
  strong: 'M99 136C98 90 121 67 160 67C199 67 222 90 221 136C221 166 219 190 207 208Q194 232 160 234Q126 232 113 208C101 190 99 166 99 136Z',
  slim: 'M104 138C103 90 124 68 160 68C196 68 217 90 216 138C215 174 202 206 182 225Q171 235 160 235Q149 235 138 225C118 206 105 174 104 138Z',
};

const shared = ({ skin, hair, iris = '#5A3A22' }) => {
  const [light, middle, shadow] = skins[skin];
  return `${radial('skin', [[0, light], [0.5, middle], [1, shadow]], { gradientUnits: 'userSpaceOnUse', cx: 142, cy: 128, r: 126 })}
    ${linear('neck', [[0, shadow], [1, middle]])}${linear('hair', [[0, hair[0]], [0.5, hair[1]], [1, hair[2]]], { x2: 0.5 })}
    ${radial('iris', [[0, iris], [0.55, iris], [1, '#1A0E12']], { cy: 0.7, r: 0.62 })}
    ${blur('b1', 1)}${blur('b3', 3)}${blur('b7', 7)}`;
};

// ---- Eyes and mouths, round the middles 136 and 184 x 150, and 160 x 202

const eye = (x, { lash = 0, narrow = 0, lid = '#2A1820' }) => {
  const high = 11.5 - narrow, out = x < 160 ? -1 : 1;
  const shape = `M${x - out * 14} ${152 + narrow * 0.3}Q${x - out * 6} ${150 - high} ${x + out * 3} ${150 - high}Q${x + out * 12} ${150 - high + 2} ${x + out * 15} ${149 - narrow * 0.4}Q${x + out * 8} ${160} ${x} 160.500Q${x - out * 9} 160 ${x - out * 14} ${152 + narrow * 0.3}Z`;
  const id = `eye${x}`;
  return `<clipPath id="${id}">${path(shape)}</clipPath>${fill(shape, '#FFFDFB')}<g clip-path="url(#${id})">${disc(x + 0.5, 150, 9.2, { fill: 'url(#iris)' })}${disc(x + 0.5, 150, 4.3, { fill: '#0E070C' })}
    ${fill(`M${x - 17} 134H${x + 17}V${150 - high + 4}Q${x} ${150 - high + 1} ${x - 17} ${152 - high + 6}Z`, '#2A1820', 0.28)}</g>${disc(x + 3.8, 146.3, 2.8, { fill: '#fff' })}${disc(x - 3, 154, 1.4, { fill: '#fff', 'fill-opacity': 0.75 })}
    ${line(`M${x - out * 14} ${152 + narrow * 0.3}Q${x - out * 6} ${150 - high} ${x + out * 3} ${150 - high}Q${x + out * 12} ${150 - high + 2} ${x + out * 15.5} ${149 - narrow * 0.4}`, lid, lash ? 3.8 : 3)}
    ${lash ? fill(`M${x + out * 9} ${141 + narrow * 0.7}Q${x + out * 17} ${144} ${x + out * 22} ${139 - lash}Q${x + out * 20} ${148} ${x + out * 14} 150Z`, lid) : ''}`;
};
const lid = (x, { lash = 0, lid: colour = '#2A1820' }, shadow) => {
  const out = x < 160 ? -1 : 1;
  return oval(x, 149, 15, 10, shadow, 0.25) + line(`M${x - out * 14} 152Q${x} 161 ${x + out * 15} 151`, colour, 3.4) + (lash ? line(`M${x + out * 8} 156l${out * 4} 5M${x + out * 13} 153l${out * 6} 4M${x + 1} 157.500l${out} 5`, colour, 2.2) : '');
};

const mouths = {
  closed: ([, , shadow, , lips], bold) => (bold ? fill('M138 198Q151 196 160 200Q169 196 182 198Q172 215 160 215Q148 215 138 198Z', lips) + fill('M149 207.500Q160 212 171 207.500Q167 212.500 160 213Q153 212.500 149 207.500Z', '#fff', 0.3) : fill('M144 205Q160 217 176 205Q170 216 160 216Q150 216 144 205Z', lips, 0.7))
    + line(bold ? 'M137 197.500Q150 205 160 205Q170 205 183 197.500' : 'M136 197Q146 207 160 207.500Q174 207 184 197', mixDark(lips), 3) + line('M133 194.500Q135.500 196 135 200M187 194.500Q184.500 196 185 200', shadow, 2.2, { 'stroke-opacity': 0.7 }),
  smile: ([, , shadow, , lips], bold) => fill('M133 195Q160 202 187 195Q184 224 160 225Q136 224 133 195Z', '#5E1A26') + fill('M137 197.500Q160 204 183 197.500Q181 208 160 210Q139 208 137 197.500Z', '#FFFDF8') + fill('M146 219Q160 210 174 219Q168 224 160 224.500Q152 224 146 219Z', '#E8747A')
    + line('M133 195Q160 202 187 195', lips, bold ? 4.5 : 2.6) + (bold ? line('M134 199Q138 225 160 226Q182 225 186 199', lips, 4.2) : '') + line('M129 192Q131 195 130 199M191 192Q189 195 190 199', shadow, 2.4, { 'stroke-opacity': 0.8 }),
  talk: ([, , , , lips], bold) => fill('M145 199Q160 193 175 199Q178 217 160 219Q142 217 145 199Z', '#5E1A26') + fill('M148 199.500Q160 196 172 199.500Q171 204 160 204Q149 204 148 199.500Z', '#FFFDF8') + oval(160, 214, 9, 4, '#E8747A')
    + line('M145 199Q160 193 175 199Q178 217 160 219Q142 217 145 199Z', lips, bold ? 4 : 2.4),
};
const mixDark = colour => '#' + [1, 3, 5].map(at => Math.round(parseInt(colour.slice(at, at + 2), 16) * 0.55).toString(16).padStart(2, '0')).join('');

// ---- A person's layers

const brow = (colour, { lift = 0, thick = 6 }) => mirror(fill(`M118 ${136 - lift}Q128 ${125 - lift} 152 ${130 - lift * 0.6}Q153 ${133 - lift * 0.6 + thick * 0.4} 150 ${131 - lift * 0.6 + thick}Q132 ${128 - lift + thick * 0.8} 118 ${136 - lift}Z`, colour));

function figure(p) {
  const tones = skins[p.skin], [light, , shadow, blush] = tones, head = heads[p.head ?? 'oval'];
  return `<clipPath id="head">${path(head)}</clipPath>${p.back ?? ''}
    ${fill('M130 200H190V250Q196 262 214 268L160 300L106 268Q124 262 130 250Z', 'url(#neck)')}${fill('M128 212Q160 250 192 212V238Q160 266 128 238Z', shadow, 0.75, { filter: 'url(#b3)' })}
    ${p.wear}
    ${p.ears === false ? '' : mirror(oval(100, 154, 10, 15, tones[1], 1, -8) + oval(101, 155, 5, 9, shadow, 0.6, -8))}
    ${path(head, { fill: 'url(#skin)' })}
    <g clip-path="url(#head)">
      ${fill('M206 90C226 130 222 190 178 236L230 240V80Z', shadow, 0.4, { filter: 'url(#b7)' })}
      ${p.shade ?? fill('M96 60H224V112Q160 84 96 118Z', shadow, 0.55, { filter: 'url(#b7)' })}
      ${mirror(oval(122, 180, 17, 11, blush, 0.34, -10)).replaceAll('<ellipse', '<ellipse filter="url(#b7)"')}
      ${oval(138, 104, 26, 12, '#fff', 0.14, -10)}${mirror(oval(136, 146, 21, 13, shadow, 0.18))}
      ${line('M104 120Q102 170 128 212', light, 5, { filter: 'url(#b3)', 'stroke-opacity': 0.7 })}
      ${p.beard ?? ''}
    </g>
    ${fill('M164 146C168 160 176 174 174 181Q168 188 160 187Q166 172 164 146Z', shadow, 0.36, { filter: 'url(#b1)' })}${oval(157, 176, 6.5, 5.5, '#fff', 0.24)}${line('M147 181Q149 187 154 185Q160 189 166 185Q171 187 173 181', shadow, 2.6)}
    ${p.brows === false ? '' : brow(p.brow ?? p.hair[1], p)}${p.marks ?? ''}
    ${p.front ?? ''}`;
}

// The parts of a person as pictures without a frame: figure, eyes, lids and the mouths.
export function layers(p) {
  const tones = skins[p.skin], defs = shared(p);
  const eyes = eye(136, p) + eye(184, p), lids = lid(136, p, tones[2]) + lid(184, p, tones[2]);
  const over = p.glasses ?? '', lip = p.moustache ?? '';
  return {
    defs, figure: figure(p), eyes: eyes + over, lids: lids + over,
    mouth: mouths.closed(tones, p.lips) + lip, smile: mouths.smile(tones, p.lips) + lip, talk: mouths.talk(tones, p.lips) + lip,
  };
}
