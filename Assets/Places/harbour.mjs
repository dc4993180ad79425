// An evening at the end of a pier.
import { box, disc, linear, path, place } from '../../Tools/svg_kit.mjs';
import { WIDTH, HORIZON, any, area, between, bulbs, cloud, glow, glowing, ground, group, light, mixed, repeat, stars, tile } from './scene.mjs';

const EDGE = 800; // half the pier's width on the ground

export const defs = `
  ${linear('sky', [[0, '#0B1440'], [0.35, '#27347F'], [0.62, '#7B4B93'], [0.82, '#E4786F'], [1, '#FFC987']], { gradientUnits: 'userSpaceOnUse', x2: 0, y2: HORIZON })}
  ${linear('sea', [[0, '#FFB98A'], [0.05, '#C4708A'], [0.16, '#5A4F9C'], [0.42, '#1B4A86'], [1, '#0A2148']])}
  ${linear('far', [[0, '#5A4A8C'], [1, '#B5688A']])}${linear('near', [[0, '#1C2A5E'], [1, '#3B3A70']])}
  ${linear('tower', [[0, '#FFF2E2'], [0.5, '#E9C3C0'], [1, '#8A6C9C']], { x2: 1, y2: 0 })}
  ${linear('beam', [[0, '#FFF1C2', 0.55], [1, '#FFF1C2', 0]], { x2: 1, y2: 0 })}
  ${linear('hull', [[0, '#FFFFFF'], [0.35, '#E8D3DC'], [1, '#6A5A93']])}${linear('hullRed', [[0, '#F0776C'], [1, '#6D2452']])}
  ${linear('post', [[0, '#9A6A4D'], [0.35, '#6B4436'], [1, '#241726']], { x2: 1, y2: 0 })}
  ${linear('mist', [[0, '#FFC08A', 0], [0.5, '#FFC08A', 0.5], [1, '#FFC08A', 0]])}
  ${linear('deckFar', [[0, '#E79A72', 0.55], [0.25, '#6B4A7A', 0.12], [1, '#0A0E2A', 0.5]])}
  ${light('sun', 930, 440, 640, '#FFD694', 1, '#D8527E')}${light('pool', 720, 1050, 900, '#FFB46B', 0.5)}${glowing('lamp', '#FFC46B')}${glowing('warm', '#FF9A4D')}`;

const hill = (points, fill) => path(`M0 ${HORIZON}L${points}L${WIDTH} ${HORIZON}Z`, { fill, 'stroke-linejoin': 'round' });

const town = repeat(46, i => {
  const x = 20 + i * 13.2 + between(-5, 5, i), h = between(10, 34, i + 7);
  return box(x.toFixed(1), (HORIZON - h - 3).toFixed(1), 12, h.toFixed(1), 1, { fill: mixed('#34346E', '#4D3F7C', any(i + 2)) })
    + (any(i + 4) > 0.35 ? box((x + 4).toFixed(1), (HORIZON - h + 3).toFixed(1), 3.4, 4.4, 0.5, { fill: '#FFDF9A' }) : '');
});

const lighthouse = path('M326 238L1060 90V300Z', { fill: 'url(#beam)' })
  + path('M270 470C276 446 300 436 330 436C362 436 384 448 392 470Z', { fill: '#2A2B5C' })
  + path('M307 446L315 262H341L349 446Z', { fill: 'url(#tower)' })
  + path('M313.4 300H342.6L344.4 341H311.600Z M309.800 382H346.200L348 423H308Z', { fill: '#D8485C' }) + path('M330 262L335 446H349L341 262Z', { fill: '#3B2A63', 'fill-opacity': 0.35 })
  + glow('lamp', 328, 240, 90) + box(310, 256, 36, 7, 2, { fill: '#2A2048' }) + box(316, 226, 24, 30, 3, { fill: '#FFF3C4' })
  + path('M327 226V256M316 241H340', { stroke: '#6B4A50', 'stroke-width': 2 }) + path('M311 228L328 206L345 228Z', { fill: '#C23A55' }) + disc(328, 205, 3, { fill: '#FFE3A0' });

// A yacht at anchor with its mirror image, 200 wide.
function yacht(x, y, scale, hull, sail = '') {
  const rig = path('M98 -14V-262', { stroke: '#3A2B52', 'stroke-width': 5 }) + path('M98 -258L26 -20M98 -258L182 -18M98 -190L60 -20', { stroke: '#3A2B52', 'stroke-width': 1.4, fill: 'none' })
    + sail + path('M96 -34L20 -30', { stroke: '#4A365E', 'stroke-width': 5 });
  const body = path('M4 -16Q100 2 204 -30C196 4 176 22 160 26H44C22 20 8 6 4 -16Z', { fill: `url(#${hull})` })
    + path('M46 -14L58 -38H128L146 -20Q96 -8 46 -14Z', { fill: '#FFF4E4' }) + path('M66 -32H84V-20H62ZM92 -32H108V-20H92ZM116 -32H126L134 -22H116Z', { fill: '#FFC766' })
    + path('M8 -6Q100 12 200 -18', { stroke: '#fff', 'stroke-opacity': 0.6, 'stroke-width': 2.5, fill: 'none' });
  return place(x, y, scale, group({ transform: 'translate(0 52) scale(1 -.55)', opacity: 0.3 }, rig + body) + rig + body
    + glow('lamp', 98, -262, 34) + disc(98, -262, 4, { fill: '#FFF3C4' }) + glow('lamp', 92, -20, 80, 0.5)
    + repeat(5, i => box(30 + i * 9, 30 + i * 9, 130 - i * 24, 2.5, 1.2, { fill: '#FFD9A0', 'fill-opacity': 0.5 - i * 0.08 })));
}
const sailRed = path('M104 -246C150 -180 172 -96 176 -44Q138 -36 104 -38Z', { fill: '#F58D74' }) + path('M104 -246C130 -180 140 -96 142 -40L104 -38Z', { fill: '#fff', 'fill-opacity': 0.22 });
const sailWhite = path('M104 -246C150 -180 172 -96 176 -44Q138 -36 104 -38Z', { fill: '#FCE6D8' }) + path('M92 -236C70 -160 50 -90 38 -42H92Z', { fill: '#E9BFC6' });

const glitter = repeat(70, i => {
  const d = i / 70, y = HORIZON + 4 + d * d * 300, wide = 10 + d * 130 * between(0.3, 1, i);
  return box((930 - wide / 2 + between(-1, 1, i + 90) * (14 + d * 120)).toFixed(1), y.toFixed(1), wide.toFixed(1), (1.6 + d * 4).toFixed(1), 2, { fill: '#FFE2AC', 'fill-opacity': (0.85 - d * 0.6).toFixed(2) });
}) + repeat(120, i => {
  const d = between(0.06, 1, i + 300), y = HORIZON + d * d * 1500, wide = 30 + d * 190;
  return box((any(i + 700) * 1800 - 200).toFixed(1), y.toFixed(1), wide.toFixed(1), (1 + d * 4).toFixed(1), 2, { fill: any(i) > 0.4 ? '#9FB6FF' : '#FFC3A0', 'fill-opacity': 0.13 });
});

const planks = repeat(26, i => {
  const u1 = -EDGE + i * EDGE / 13, u2 = u1 + EDGE / 13, tone = any(i * 3 + 1);
  return tile(u1, u2, 8.6, 0.98, { fill: mixed('#7E4E54', '#B07660', tone) })
    + repeat(3, k => tile(u1 + 8 + k * 26 + any(i + k) * 8, u1 + 11 + k * 26 + any(i + k) * 9, 8.6, 0.98, { fill: '#2B1630', 'fill-opacity': 0.16 }))
    + tile(u1, u1 + 5, 8.6, 0.98, { fill: '#1B0F26', 'fill-opacity': 0.85 }) + tile(u1 + 5, u1 + 9, 8.6, 0.98, { fill: '#FFC9A0', 'fill-opacity': 0.22 })
    + repeat(3, k => {
      const d = 1 / between(0.16 + k * 0.3, 0.4 + k * 0.3, i * 7 + k), thick = 1 + 0.0035 * d;
      return tile(u1, u2, d * thick, d, { fill: '#1B0F26', 'fill-opacity': 0.55 })
        + [0.2, 0.8].map(at => { const [x, y] = ground(u1 + (u2 - u1) * at, d * 0.985); return disc(x, y, (4.5 / d).toFixed(1), { fill: '#1A1026', 'fill-opacity': 0.7 }); }).join('');
    });
});

// A mooring post with a lantern, its foot at x, y.
const post = (x, y, scale, lit) => place(x, y, scale,
  `<ellipse cx="8" cy="4" rx="96" ry="26" fill="url(#shade)"/>`
  + path('M-38 0V-236Q0 -254 38 -236V0Q0 18 -38 0Z', { fill: 'url(#post)' }) + `<ellipse cx="0" cy="-238" rx="38" ry="13" fill="#B98263"/>`
  + repeat(4, i => path(`M-40 ${-120 + i * 15}Q0 ${-104 + i * 15} 40 ${-122 + i * 15}`, { fill: 'none', stroke: i % 2 ? '#C9A27B' : '#E9C79C', 'stroke-width': 13, 'stroke-linecap': 'round' }))
  + (lit ? glow('warm', 0, -300, 330, 0.55) + lantern(0, -246, 1.15) : ''));
const lantern = (x, y, scale) => place(x, y, scale, `<ellipse cx="0" cy="2" rx="34" ry="9" fill="#140D20"/>` + glow('lamp', 0, -48, 150, 0.9)
  + path('M-27 -6L-22 -84H22L27 -6Z', { fill: '#FFD98C' }) + path('M-13 -6L-10 -84H10L13 -6Z', { fill: '#FFF6DA' }) + path('M0 -16C-15 -26 -8 -42 0 -60C8 -42 15 -26 0 -16Z', { fill: '#FF9A3D' }) + path('M0 -18C-7 -24 -4 -34 0 -44C4 -34 7 -24 0 -18Z', { fill: '#fff' })
  + path('M-27 -6L-22 -84M27 -6L22 -84M0 -6V-84M-25 -44H25', { stroke: '#241A33', 'stroke-width': 4.5 }) + path('M-32 -84H32L16 -106H-16Z', { fill: '#2C2140' }) + box(-32, -8, 64, 10, 4, { fill: '#2C2140' })
  + path('M-14 -106C-18 -136 18 -136 14 -106', { fill: 'none', stroke: '#2C2140', 'stroke-width': 5 }));

const coil = (x, y, scale) => {
  const turn = (r, lift) => `<ellipse cx="0" cy="${-lift}" rx="${r}" ry="${(r * 0.4).toFixed(1)}" fill="none"`;
  const rope = (r, lift) => turn(r, lift - 4) + ' stroke="#2A1526" stroke-width="19"/>' + turn(r, lift) + ' stroke="#A87450" stroke-width="17"/>'
    + turn(r, lift + 1) + ' stroke="#E3BD8C" stroke-width="12" stroke-dasharray="9 4"/>' + turn(r, lift + 4) + ' stroke="#FFE7BE" stroke-width="3" stroke-opacity=".7" stroke-dasharray="9 4"/>';
  return place(x, y, scale, `<ellipse cx="8" cy="16" rx="208" ry="86" fill="url(#shade)"/><ellipse cx="0" cy="0" rx="120" ry="46" fill="#2A1526"/>`
    + [36, 54, 72, 90, 108, 126].map(r => rope(r, 0)).join('') + [62, 80, 98, 116].map(r => rope(r, 15)).join('') + [86, 104].map(r => rope(r, 30)).join(''));
};

export const body = area('url(#sky)') + stars(120, 330) + cloud(260, 170, 620, 46, '#8C6BB8', 0.32, 3) + cloud(1140, 250, 700, 44, '#FF9E86', 0.42, 9)
  + cloud(640, 340, 760, 26, '#FFB98C', 0.5, 17) + glow('sun', 930, 440, 620) + disc(930, 448, 62, { fill: '#FFF1C9' })
  + hill('0 400L120 384L260 410L420 396L560 438L700 452L900 446L1050 420L1180 388L1320 372L1440 398', 'url(#far)')
  + hill('0 436L140 428L300 446L460 456L640 468L1130 468L1230 440L1350 424L1440 430', 'url(#near)') + town + lighthouse
  + box(0, HORIZON, WIDTH, 2050, 0, { fill: 'url(#sea)' }) + glitter + box(0, HORIZON - 30, WIDTH, 60, 0, { fill: 'url(#mist)' })
  + yacht(-40, 560, 1.25, 'hullRed', sailRed) + yacht(420, 520, 0.62, 'hull', '') + yacht(1010, 528, 0.85, 'hull', sailWhite) + yacht(1210, 640, 1.5, 'hullRed', '') + yacht(610, 500, 0.4, 'hullRed', sailWhite)
  + tile(-EDGE - 26, EDGE + 26, 8.5, 0.97, { fill: '#170D22' }) + planks + tile(-EDGE, EDGE, 8.6, 0.97, { fill: 'url(#deckFar)' })
  + glow('pool', 720, 1050, 900)
  + [[2.5, 0.5], [1.62, 0.86], [1.06, 1.25]].map(([d, scale], i) => [-1, 1].map(side => { const [x, y] = ground(side * (EDGE - 36), d); return post(x, y, scale, i < 2); }).join('')).join('')
  + lantern(652, 760, 0.5) + coil(758, 772, 0.22) + coil(420, 2010, 0.95) + lantern(1030, 1990, 1.5)
  + bulbs(-40, 60, 760, 96, 110, 13, 'lamp', { size: 9 }) + bulbs(700, 90, 1480, 40, 120, 13, 'lamp', { size: 9 });

export const look = {
  felt: ['#3CC0C4', '#1B93A6', '#0D6384', '#073F62'], rail: ['#9A5F42', '#5E3430', '#2C1722'], trim: ['#FFF0C0', '#E5A94C', '#8A5520'],
  edge: '#1A0C16', line: '#D9FBFF',
  mark: place(720, 1340, 1, repeat(8, i => path(i % 2 ? 'M0 -64L9 -14L0 0L-9 -14Z' : 'M0 -106L13 -14L0 0L-13 -14Z', { transform: `rotate(${i * 45})` })) + disc(0, 0, 76, { fill: 'none', 'stroke-width': 3 })),
};
