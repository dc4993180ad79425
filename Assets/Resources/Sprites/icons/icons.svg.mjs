// One family: white outlines 6 wide with round ends, drawn between 9 and 63, to be tinted.
import { path, polygon, point, suits, svg } from '../../../../Tools/svg_kit.mjs';

const icon = body => svg(72, 72, body, {
  fill: 'none', stroke: '#fff', 'stroke-width': 6, 'stroke-linecap': 'round', 'stroke-linejoin': 'round',
});
const dot = (x, y, r = 4) => `<circle cx="${x}" cy="${y}" r="${r}" fill="#fff" stroke="none"/>`;
const ring = (x, y, r) => `<circle cx="${x}" cy="${y}" r="${r}"/>`;
const box = (x, y, w, h, r) => `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}"/>`;
const solid = d => path(d, { fill: '#fff', 'stroke-width': 4 });
// The struck-out form of an icon: a clear band along the stroke keeps it readable.
const struck = body => `<defs><mask id="band" maskUnits="userSpaceOnUse" x="0" y="0" width="72" height="72">
  <rect width="72" height="72" fill="#fff" stroke="none"/><path d="M5 5L67 67" stroke="#000" stroke-width="15"/></mask></defs>
  <g mask="url(#band)">${body}</g><path d="M13 13L59 59"/>`;

const gear = () => {
  const corners = [];
  for (let tooth = 0; tooth < 8; tooth++) {
    const at = tooth * 45 - 90;
    for (const [radius, turn] of [[20, -15], [27, -9], [27, 9], [20, 15]]) corners.push(point(36, 36, radius, at + turn).join(' '));
  }
  return path(`M${corners.join('L')}Z`, { 'stroke-width': 5.5 }) + ring(36, 36, 8.5);
};
const spokes = (count, from, to, turn = 0) => Array.from({ length: count }, (_, i) =>
  `M${point(36, 36, from, turn + (360 * i) / count).join(' ')}L${point(36, 36, to, turn + (360 * i) / count).join(' ')}`).join('');
const person = (x = 36, shoulders = 20) => ring(x, 24, 11.5) + path(`M${x - shoulders} 60C${x - shoulders} 48 ${x - 10} 44 ${x} 44C${x + 10} 44 ${x + shoulders} 48 ${x + shoulders} 60`);
const microphone = box(26, 9, 20, 34, 10) + path('M15 34C15 46 24 54 36 54C48 54 57 46 57 34M36 54V63');
const camera = box(8, 20, 38, 33, 9) + path('M46 33L62 24V49L46 40');
const speaker = path('M11 28H21L35 16V56L21 44H11Z');
const handset = 'M24 11L30 24L23 30C26 38 33 46 42 49L48 42L61 48C62 56 57 62 50 61C29 58 13 42 10 22C9 15 16 10 24 11Z';

const drawings = {
  back: path('M47 13L24 36L47 59'),
  close: path('M17 17L55 55M55 17L17 55'),
  plus: path('M36 13V59M13 36H59'),
  minus: path('M13 36H59'),
  check: path('M12 38L28 54L60 20'),
  menu: path('M12 19H60M12 36H60M12 53H60'),
  settings: gear(),
  friends: ring(27, 25, 11) + path('M9 59C9 48 17 43 27 43C37 43 45 48 45 59') + path('M45 14.6C50 16 53 20 53 25C53 30 50 34 45 35.4M53 45C60 47 63 52 63 59'),
  add_friend: ring(28, 25, 11.5) + path('M9 60C9 49 17 44 28 44C33 44 37 45 40 47') + path('M54 39V61M43 50H65'),
  mail: box(9, 16, 54, 40, 8) + path('M11 22L36 41L61 22'),
  gift: path('M14 35V55C14 58 16 60 19 60H53C56 60 58 58 58 55V35') + box(9, 24, 54, 12, 4) + path('M36 24V60M36 24C28 24 20 20 22 14C24 8 34 12 36 24C38 12 48 8 50 14C52 20 44 24 36 24Z'),
  crown: path('M12 22L24 35L36 16L48 35L60 22L54 55H18Z'),
  star: path('M36 10L44 27L62 29.5L49 42L52 60.5L36 51.5L20 60.5L23 42L10 29.5L28 27Z'),
  store: path('M15 36V56C15 58.5 16.5 60 19 60H53C55.5 60 57 58.5 57 56V36M16 12H56L62 28C62 33 58 36 53.5 36C49 36 45 33 45 29C45 33 41 36 36 36C31 36 27 33 27 29C27 33 23 36 18.5 36C14 36 10 33 10 28Z') + path('M30 60V47H42V60'),
  cart: path('M8 13H15C17 13 18 14 18.5 16L24 43H52L59 22H20') + dot(28, 56, 5.5) + dot(49, 56, 5.5),
  wheel: ring(36, 36, 26) + path(spokes(6, 8, 25), { 'stroke-width': 5 }) + ring(36, 36, 6),
  trophy: path('M22 11H50V28C50 37 44 43 36 43C28 43 22 37 22 28ZM22 17H11C11 27 15 32 23 33M50 17H61C61 27 57 32 49 33M36 43V59M24 60H48'),
  calendar: box(10, 15, 52, 46, 9) + path('M10 30H62M24 9V19M48 9V19') + dot(25, 41) + dot(36, 41) + dot(47, 41) + dot(25, 51) + dot(36, 51),
  mission: ring(36, 36, 26) + ring(36, 36, 13) + dot(36, 36, 4.5),
  album: path('M15 24L23 21') + `<rect x="27" y="11" width="34" height="46" rx="7" transform="rotate(8 44 34)"/>` + path('M19 21L11 24C9 25 8 27 9 30L19 57C20 60 23 61 26 60L29 59')
    + `<g transform="translate(34.5 25) rotate(8 10 10) scale(.19)" fill="#fff" stroke="none">${path(suits.s)}</g>`,
  vault: box(10, 10, 52, 48, 9) + ring(36, 34, 11) + path('M36 23V18M36 45V50M25 34H20M47 34H52M19 59V63M53 59V63', { 'stroke-width': 5.5 }),
  elevator: box(14, 9, 44, 54, 8) + path('M27 31L36 22L45 31M27 42L36 51L45 42'),
  pachinko: dot(36, 15, 6.5) + dot(25, 32) + dot(47, 32) + dot(14, 46) + dot(36, 46) + dot(58, 46) + path('M9 62H63M9 62V58M27 62V58M45 62V58M63 62V58', { 'stroke-width': 5 }),
  book: path('M36 20C31 14 21 13 10 14V54C21 53 31 54 36 60C41 54 51 53 62 54V14C51 13 41 14 36 20ZM36 20V58'),
  microphone,
  microphone_off: struck(microphone),
  camera,
  camera_off: struck(camera),
  speaker: speaker + path('M45 28C49 33 49 39 45 44M53 19C62 29 62 43 53 53'),
  speaker_off: speaker + path('M46 29L60 43M60 29L46 43'),
  music: path('M25 52V17L57 11V46M25 28L57 22') + ring(18, 53, 7.5) + ring(50, 47, 7.5),
  share: path('M24 32L47 20M24 40L47 52') + ring(17, 36, 8) + ring(54, 17, 8) + ring(54, 55, 8),
  phone: path(handset),
  message: path('M18 12H54C59 12 62 15 62 20V43C62 48 59 51 54 51H35L21 61V51H18C13 51 10 48 10 43V20C10 15 13 12 18 12Z'),
  search: ring(31, 31, 20) + path('M46 46L61 61'),
  info: ring(36, 36, 26) + path('M36 35V50') + dot(36, 23, 4.2),
  help: ring(36, 36, 26) + path('M28 29C28 24 31 21 36 21C41 21 44.5 24 44.5 28.500C44.5 34 36 35 36 41') + dot(36, 51, 4.2),
  warning: path('M36 11L63 58H9Z') + path('M36 28V41') + dot(36, 50, 4),
  lock: box(14, 31, 44, 31, 8) + path('M23 31V23C23 15 28 10 36 10C44 10 49 15 49 23V31') + dot(36, 46.5, 5),
  clock: ring(36, 36, 26) + path('M36 20V36L46 43'),
  play: path('M22 13V59L58 36Z'),
  pause: path('M25 14V58M47 14V58', { 'stroke-width': 9 }),
  refresh: path('M57 27C53 18 45 12 36 12C23 12 12 23 12 36C12 49 23 60 36 60C46 60 54 54 58 46M59 12V28H43'),
  exit: path('M41 12H20C15 12 12 15 12 20V52C12 57 15 60 20 60H41M29 36H61M49 24L61 36L49 48'),
  edit: path('M12 60L15 45L47 13C50 10 54 10 57 13L59 15C62 18 62 22 59 25L27 57ZM41 19L53 31'),
  trash: path('M11 19H61M27 19V13C27 11 28 10 30 10H42C44 10 45 11 45 13V19M17 19L20 57C20 60 22 62 25 62H47C50 62 52 60 52 57L55 19M30 31V49M42 31V49'),
  copy: box(25, 25, 36, 36, 8) + path('M18 47H17C13 47 11 45 11 41V18C11 14 14 11 18 11H41C45 11 47 13 47 17V18'),
  location: path('M36 62C24 50 15 41 15 30C15 18 24 10 36 10C48 10 57 18 57 30C57 41 48 50 36 62Z') + ring(36, 30, 7.5),
  flag: path('M16 10V62M16 14C26 8 34 22 57 14V41C34 49 26 35 16 41'),
  chat: path('M36 11C52 11 63 20 63 33C63 46 52 55 36 55C33 55 30 54.7 27 54L14 61L16 49C11 45 9 39 9 33C9 20 20 11 36 11Z') + dot(24, 33) + dot(36, 33) + dot(48, 33),
  emoji: ring(36, 36, 26) + dot(27, 30, 4.2) + dot(45, 30, 4.2) + path('M24 42C27 48 31 50 36 50C41 50 45 48 48 42'),
  arrow_left: path('M60 36H13M31 16L12 36L31 56'),
  arrow_right: path('M12 36H59M41 16L60 36L41 56'),
  arrow_up: path('M36 60V13M16 31L36 12L56 31'),
  arrow_down: path('M36 12V59M16 41L36 60L56 41'),
  eye: path('M7 36C14 23 24 16 36 16C48 16 58 23 65 36C58 49 48 56 36 56C24 56 14 49 7 36Z') + ring(36, 36, 9),
  heart: path('M36 61C22 51 10 41 10 27C10 18 16 12 24 12C29 12 34 15 36 20C38 15 43 12 48 12C56 12 62 18 62 27C62 41 50 51 36 61Z'),
  lightning: path('M41 9L15 41H34L31 63L57 31H38Z'),
  ticket: path('M14 17H58C61 17 63 19 63 22V28C58 29 55 32 55 36C55 40 58 43 63 44V50C63 53 61 55 58 55H14C11 55 9 53 9 50V44C14 43 17 40 17 36C17 32 14 29 9 28V22C9 19 11 17 14 17Z') + path(polygon(36, 36, [10, 4.5], 10), { fill: '#fff', 'stroke-width': 2 }),
  video: box(9, 14, 54, 44, 10) + solid('M31 27V45L46 36Z'),
  account: ring(36, 36, 26) + ring(36, 29, 8.5) + path('M20 55.500C22 47 28 44 36 44C44 44 50 47 52 55.5'),
  guest: person(),
  globe: ring(36, 36, 26) + path('M10 36H62M36 10C26 18 24 27 24 36C24 45 26 54 36 62C46 54 48 45 48 36C48 27 46 18 36 10Z', { 'stroke-width': 5 }),
  bell: path('M18 49C22 44 21 38 21 31C21 21 27 15 36 15C45 15 51 21 51 31C51 38 50 44 54 49ZM36 15V10M30 58C32 62 40 62 42 58'),
  vibration: box(24, 11, 24, 50, 6) + path('M13 27V45M59 27V45') + dot(36, 52, 3),
  wifi_off: struck(path('M8 30C23 15 49 15 64 30M18 41C28 31 44 31 54 41') + dot(36, 54, 5.5)),
};

export default Object.fromEntries(Object.entries(drawings).map(([name, body]) => [name, icon(body)]));
