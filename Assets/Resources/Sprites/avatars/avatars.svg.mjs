// Ten players put together from shared features: the head spans 67..133 x 46..132, the shoulders leave the disc.
import { blur, disc, linear, path, polygon, svg } from '../../../../Tools/svg_kit.mjs';

const skins = {
  fair: ['#FFDCC2', '#F0B393', '#E58F7B'],
  tan: ['#F3C29B', '#DB9B70', '#D07A5C'],
  olive: ['#DFA878', '#C08352', '#B3643F'],
  brown: ['#B4744A', '#8E5331', '#8A4028'],
  deep: ['#8B5639', '#683B25', '#6E2F20'],
};
const HEAD = 'M67 84C67 58 80 46 100 46C120 46 133 58 133 84C133 112 118 132 100 132C82 132 67 112 67 84Z';
const line = (d, colour, width = 3.5) => path(d, { fill: 'none', stroke: colour, 'stroke-width': width, 'stroke-linecap': 'round', 'stroke-linejoin': 'round' });
const fill = (d, colour, opacity = 1) => path(d, { fill: colour, 'fill-opacity': opacity });
const oval = (x, y, rx, ry, colour, more = '') => `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${colour}" ${more}/>`;

const mouths = {
  smile: () => line('M88 112Q100 123 112 112', '#8C3A34'),
  grin: () => fill('M85 109Q100 113 115 109Q113 125 100 125Q87 125 85 109Z', '#7C2A2C') + fill('M87.5 110.5Q100 113.5 112.5 110.5Q112 116 100 116Q88 116 87.5 110.5Z', '#fff'),
  lips: () => fill('M87 112Q94 108.5 100 111Q106 108.5 113 112Q107 121 100 121Q93 121 87 112Z', '#D2455A') + line('M88.5 112.5Q100 116 111.5 112.5', '#94263C', 2),
  smirk: () => line('M90 114Q102 120 113 110', '#7C3029'),
};
const eyes = (lashes) => [85, 115].map((x, i) => oval(x, 91, 4.8, 5.8, '#2B1D26') + disc(x + 1.7, 88.8, 1.7, { fill: '#fff' })
  + (lashes ? line(i ? 'M109.5 87Q115 82 122 86.5L124 84' : 'M90.5 87Q85 82 78 86.5L76 84', '#2B1D26', 2.6) : '')).join('');
const brows = (colour, lift = 0) => line(`M77 ${79 - lift}Q84 ${74 - lift} 92 ${78 - lift}`, colour, 4) + line(`M108 ${78 - lift}Q116 ${74 - lift} 123 ${79 - lift}`, colour, 4);

const clothes = {
  tee: (main, dark) => fill('M18 210C20 166 48 152 76 148Q100 168 124 148C152 152 180 166 182 210Z', main) + line('M76 148Q100 168 124 148', dark, 5),
  dress: (main, dark) => fill('M24 210C26 174 46 160 64 152L76 164Q100 186 124 164L136 152C154 160 174 174 176 210Z', main) + line('M76 164Q100 186 124 164', dark, 4),
  suit: (main, dark, tie) => fill('M76 148L100 176L124 148L134 210H66Z', '#fff') + fill('M18 210C20 168 46 154 74 148L100 196L126 148C154 154 180 168 182 210Z', main)
    + fill('M74 148L62 168L78 174L100 206V192Z M126 148L138 168L122 174L100 206V192Z', dark)
    + fill('M100 170L84 161V179Z M100 170L116 161V179Z', tie) + disc(100, 170, 4.5, { fill: tie, stroke: dark, 'stroke-width': 1 }),
  hoodie: (main, dark) => fill('M16 210C18 166 48 154 74 150Q100 166 126 150C152 154 182 166 184 210Z', main) + fill('M66 152C70 142 130 142 134 152C132 166 116 174 100 174C84 174 68 166 66 152Z', dark)
    + fill('M78 147Q100 166 122 147L118 142H82Z', '#000', 0.18) + line('M88 171V188M112 171V188', '#fff', 3),
};

function player({ sky, skin, back = '', front = '', wear, mouth = 'smile', brow = '#3B2620', lift = 0, lashes = false, extra = '', ears = true, beard = '' }) {
  const [light, shade, blush] = skins[skin];
  return svg(200, 200, `<defs>${linear('sky', [[0, sky[0]], [1, sky[1]]])}${linear('skin', [[0, light], [0.65, light], [1, shade]])}
    <clipPath id="disc">${disc(100, 100, 96)}</clipPath><clipPath id="head">${path(HEAD)}</clipPath>${blur('soft', 4)}</defs>
    ${disc(100, 100, 96, { fill: 'url(#sky)' })}
    <g clip-path="url(#disc)">
      ${disc(100, 76, 74, { fill: '#fff', 'fill-opacity': 0.13 })}
      <g transform="translate(-8 -4) scale(1.08)">
      ${back}
      ${fill('M82 116H118V150Q100 172 82 150Z', shade)}
      ${fill('M82 126Q100 146 118 126V140Q100 154 82 140Z', '#4A1A12', 0.22)}
      <g transform="translate(0 -9)">${wear}</g>
      ${ears ? oval(66, 92, 7.5, 9.5, shade) + oval(134, 92, 7.5, 9.5, shade) : ''}
      ${path(HEAD, { fill: 'url(#skin)' })}
      <g clip-path="url(#head)">${oval(79, 105, 9, 6.5, blush, 'fill-opacity=".42" filter="url(#soft)"')}${oval(121, 105, 9, 6.5, blush, 'fill-opacity=".42" filter="url(#soft)"')}${beard}</g>
      ${line('M97 103Q100.5 106 104 103', shade, 3.4)}
      ${mouths[mouth]()}${eyes(lashes)}${brows(brow, lift)}
      ${front}${extra}
      </g>
    </g>
    ${disc(100, 100, 94.5, { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.28, 'stroke-width': 3 })}`);
}

const longBack = colour => fill('M54 96C46 50 70 28 100 28C130 28 154 50 146 96C144 118 158 134 152 160C132 172 68 172 48 160C42 134 56 118 54 96Z', colour);
const parted = colour => fill('M64 98C58 62 76 38 100 40C142 38 142 66 136 98C134 80 122 66 108 52C96 70 74 78 64 98Z', colour);
const short = colour => fill('M63 88C55 52 74 30 102 31C132 30 146 54 137 88C134 84 132 76 130 70C114 73 96 68 84 59C80 68 71 72 69 78C67 81 65 85 63 88Z', colour);
const full = colour => fill('M60 88Q70 98 74 104Q100 96 126 104Q130 98 140 88V140H60Z', colour);
const gem = (x, y, colour = '#FFD25E') => disc(x, y, 4, { fill: colour });
const glasses = (lens, opacity, frame) => ['M70 84H94Q96 84 95.5 90Q94 103 83 103Q71 103 69.5 90Q69 84 70 84Z', 'M106 84H130Q131 84 130.5 90Q129 103 117 103Q106 103 104.5 90Q104 84 106 84Z']
  .map(d => path(d, { fill: lens, 'fill-opacity': opacity, stroke: frame, 'stroke-width': 3.6, 'stroke-linejoin': 'round' })).join('') + line('M95 88Q100 85 105 88M69 87L62 85M131 87L138 85', frame, 3.6);

const curls = (list, colour) => list.map(([x, y, r]) => disc(x, y, r, { fill: colour })).join('');

const ring = (id, stops, dark) => svg(224, 224, `<defs>${linear(id, stops)}${linear('in', [...stops].reverse().map(([at, colour]) => [1 - at, colour]))}${blur('soft', 2)}</defs>
  ${disc(112, 113.5, 100, { fill: 'none', stroke: '#02041A', 'stroke-opacity': 0.6, 'stroke-width': 10, filter: 'url(#soft)' })}
  ${disc(112, 112, 101, { fill: 'none', stroke: dark, 'stroke-width': 15 })}
  ${disc(112, 112, 102, { fill: 'none', stroke: `url(#${id})`, 'stroke-width': 11 })}
  ${disc(112, 112, 96.5, { fill: 'none', stroke: 'url(#in)', 'stroke-width': 3 })}
  ${[0, 90, 180, 270].map(turn => `<g transform="rotate(${turn} 112 112)">${path(polygon(112, 11.5, [8], 4), { fill: dark, stroke: dark, 'stroke-width': 3, 'stroke-linejoin': 'round' })}${path(polygon(112, 11.5, [6.5], 4), { fill: '#fff' })}</g>`).join('')}`);

export default {
  player_1: player({
    sky: ['#FF9E7D', '#E2466F'], skin: 'tan', lashes: true, mouth: 'lips', ears: false, brow: '#3A1F1E',
    back: longBack('#3B1F22'), front: parted('#54292A') + line('M108 52C96 70 76 76 67 92', '#7A4038', 2.5), wear: clothes.dress('#FFF3E4', '#E9C9AE'), extra: gem(65, 112) + gem(135, 112),
  }),
  player_2: player({
    sky: ['#67D5C2', '#1E8C93'], skin: 'fair', mouth: 'grin', brow: '#5A3420',
    front: short('#7B4A2B') + line('M86 50C98 58 114 60 126 59', '#9C6440', 3), beard: full('#7B4A2B'), wear: clothes.tee('#2E4A8F', '#22386F'),
  }),
  player_3: player({
    sky: ['#FFD56B', '#F08A3C'], skin: 'deep', lashes: true, mouth: 'grin', ears: false, brow: '#22130F',
    back: curls([[100, 54, 42], [64, 62, 27], [136, 62, 27], [52, 88, 24], [148, 88, 24], [60, 112, 19], [140, 112, 19], [78, 36, 24], [122, 36, 24]], '#2A1716'),
    front: fill('M64 92C60 62 74 40 100 40C126 40 140 62 136 92C132 74 124 62 112 60Q100 54 88 60C76 62 68 74 64 92Z', '#2A1716'),
    wear: clothes.dress('#7A3FC9', '#5C2AA3'),
    extra: [64, 136].map(x => disc(x, 117, 9, { fill: 'none', stroke: '#FFD25E', 'stroke-width': 3.4 })).join(''),
  }),
  player_4: player({
    sky: ['#8EA8FF', '#4057D0'], skin: 'olive', mouth: 'smirk', brow: '#2A1B18',
    back: fill('M62 70H138V104H62Z', '#2F1D1A'), beard: fill('M60 96Q72 106 78 112Q100 100 122 112Q128 106 140 96V140H60Z', '#4A2D22', 0.35), wear: clothes.hoodie('#F2F4FF', '#C9D0EC'),
    extra: fill('M62 74C58 40 76 26 100 26C124 26 142 40 138 74Q100 60 62 74Z', '#E5405A') + fill('M62 74Q100 58 138 74Q146 78 148 84Q100 66 52 84Q54 78 62 74Z', '#A81F40')
      + path(polygon(100, 47, [10, 4.6], 10), { fill: '#fff' }) + disc(100, 27, 4, { fill: '#A81F40' }),
  }),
  player_5: player({
    sky: ['#B8F09A', '#3FA86B'], skin: 'fair', lashes: true, mouth: 'smile', brow: '#B07A32',
    back: disc(100, 29, 18, { fill: '#E0A544' }) + line('M89 23Q100 16 111 23', '#F7CE7C', 3), front: fill('M63 92C56 54 74 34 100 34C126 34 144 54 137 92C134 76 126 64 116 58C98 70 76 68 68 78Q65 84 63 92Z', '#F0BC5A') + line('M112 50C98 62 80 62 70 70', '#FBD88F', 3),
    wear: clothes.tee('#F4728F', '#D24C70'), extra: glasses('#fff', 0.16, '#33407F'),
  }),
  player_6: player({
    sky: ['#D9B48A', '#8A5A3C'], skin: 'fair', mouth: 'smile', brow: '#C9CDDA', lift: 1,
    front: fill('M62 92C54 66 62 42 84 36C108 26 138 38 139 66Q140 82 138 92C133 84 132 76 131 68C118 62 104 58 92 50C84 60 70 66 69 76Q66 84 62 92Z', '#E3E6F0') + line('M92 46C104 54 118 56 128 60', '#fff', 3),
    wear: clothes.suit('#27305F', '#1A2148', '#DE3158'),
    extra: fill('M100 107C94 102 82 106 77 114C84 117 94 117 100 112C106 117 116 117 123 114C118 106 106 102 100 107Z', '#EEF0F7'),
  }),
  player_7: player({
    sky: ['#7FE0FF', '#2A7BD8'], skin: 'brown', mouth: 'grin', brow: '#2A1713',
    beard: full('#2C1917'), front: oval(86, 58, 12, 5, '#fff', 'fill-opacity=".28" transform="rotate(-24 86 58)"'),
    wear: clothes.suit('#F6B93B', '#C98527', '#27305F'), extra: glasses('#1B1F3A', 1, '#0E1126') + line('M76 90L82 87M112 90L118 87', '#8FA0E8', 2.6),
  }),
  player_8: player({
    sky: ['#FFC2D4', '#C968A8'], skin: 'tan', lashes: true, mouth: 'lips', ears: false, brow: '#4A2A22',
    back: fill('M52 98C46 50 70 26 100 26C130 26 154 50 148 98C146 130 160 150 164 210H36C40 150 54 130 52 98Z', '#1B8A8F'),
    wear: fill('M28 210C32 172 52 152 70 142Q100 160 130 142C148 152 168 172 172 210Z', '#24A5A6') + line('M60 158Q100 186 142 154M52 176Q96 204 150 176', '#147378', 3.5),
    front: path('M100 28C66 28 52 56 56 94C60 126 78 146 100 146C122 146 140 126 144 94C148 56 134 28 100 28ZM100 54C120 54 130 66 130 88C130 114 116 130 100 130C84 130 70 114 70 88C70 66 80 54 100 54Z', { fill: '#2BB5B3', 'fill-rule': 'evenodd' })
      + line('M66 64Q78 40 104 40M62 106Q72 134 96 140', '#7BE0DA', 2.6),
  }),
  player_9: player({
    sky: ['#C9A2FF', '#6A3FD0'], skin: 'tan', mouth: 'smirk', brow: '#1C1A2B', lift: 1,
    front: fill('M63 90C58 70 60 56 68 50L64 40L78 41L80 27L94 35L104 22L112 34L127 28L126 42L140 46L133 56C140 66 140 78 137 90Q132 80 130 70L118 74L112 64L100 74L92 63L80 74L76 68Q68 78 63 90Z', '#23213A')
      + line('M82 40L92 46M104 32L110 42M124 42L118 50', '#4A4777', 3),
    wear: clothes.hoodie('#33CFA0', '#1F9C78'),
    extra: line('M60 88C52 30 148 30 140 88', '#F4F6FF', 7) + [[50, '#FF5B7A'], [134, '#FF5B7A']].map(([x, colour]) => `<rect x="${x}" y="78" width="16" height="30" rx="8" fill="${colour}"/><rect x="${x + 3}" y="82" width="4" height="14" rx="2" fill="#fff" fill-opacity=".5"/>`).join(''),
  }),
  player_10: player({
    sky: ['#FF9FA8', '#B93263'], skin: 'brown', lashes: true, mouth: 'lips', ears: false, brow: '#3A2420',
    back: fill('M52 100C44 52 68 28 100 28C132 28 156 52 148 100C148 114 150 122 144 130C130 138 70 138 56 130C50 122 52 114 52 100Z', '#24161C'),
    front: fill('M60 112C54 60 70 38 100 38C130 38 146 60 140 112Q132 104 131 80Q100 70 69 80Q68 104 60 112Z', '#3A2129') + line('M72 62Q98 46 128 60', '#6A4049', 3.4),
    wear: clothes.dress('#FFCB52', '#DE9A2C'), extra: [[80, 147], [89, 153], [100, 155], [111, 153], [120, 147]].map(([x, y]) => disc(x, y, 4.4, { fill: '#fff' })).join(''),
  }),
  empty: svg(200, 200, `<defs>${linear('sky', [[0, '#4456AE'], [1, '#222C6B']])}<clipPath id="disc">${disc(100, 100, 96)}</clipPath></defs>
    ${disc(100, 100, 96, { fill: 'url(#sky)' })}<g clip-path="url(#disc)" fill="#93A3EE">${disc(100, 80, 33)}${path('M32 200C32 148 62 126 100 126C138 126 168 148 168 200Z')}</g>
    ${disc(100, 100, 94.5, { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.22, 'stroke-width': 3 })}`),
  // The frames are 224 wide: centred on an avatar of 200 they cover its edge.
  frame_gold: ring('metal', [[0, '#FFF3C0'], [0.35, '#F6C453'], [0.7, '#C98427'], [1, '#FFDB7A']], '#8F5412'),
  frame_silver: ring('metal', [[0, '#FFFFFF'], [0.35, '#C5CEE6'], [0.7, '#8490B8'], [1, '#E4E9F8']], '#4B557F'),
};
