// Flags of 96 x 64 with round corners, named by the countries' codes.
import { box, disc, path, polygon, svg } from '../../../../Tools/svg_kit.mjs';

const WIDTH = 96, HEIGHT = 64;
const flag = body => svg(WIDTH, HEIGHT, `<defs><clipPath id="cut"><rect width="${WIDTH}" height="${HEIGHT}" rx="10"/></clipPath></defs>
  <g clip-path="url(#cut)">${body}</g>${box(1, 1, WIDTH - 2, HEIGHT - 2, 9, { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.28, 'stroke-width': 2 })}`);
const area = (x, y, width, height, fill) => box(x, y, width, height, 0, { fill });
const upright = (...colours) => flag(colours.map((fill, i) => area((i * WIDTH) / colours.length, 0, WIDTH / colours.length + 1, HEIGHT, fill)).join(''));
const level = (...colours) => flag(colours.map((fill, i) => area(0, (i * HEIGHT) / colours.length, WIDTH, HEIGHT / colours.length + 1, fill)).join(''));
const level2 = (top, bottom) => area(0, 0, WIDTH, HEIGHT / 2, top) + area(0, HEIGHT / 2, WIDTH, HEIGHT / 2, bottom);
const cross = (ground, ...bars) => flag(area(0, 0, WIDTH, HEIGHT, ground)
  + bars.map(([fill, thick]) => area(34 - thick / 2, 0, thick, HEIGHT, fill) + area(0, 32 - thick / 2, WIDTH, thick, fill)).join(''));
const star = (x, y, size, fill = '#fff', points = 5) => path(polygon(x, y, [size, size * 0.42], points * 2), { fill });

const union = `${area(0, 0, WIDTH, HEIGHT, '#012169')}
  ${path('M0 0L96 64M96 0L0 64', { stroke: '#fff', 'stroke-width': 13 })}${path('M0 0L96 64M96 0L0 64', { stroke: '#C8102E', 'stroke-width': 5 })}
  ${path('M48 0V64M0 32H96', { stroke: '#fff', 'stroke-width': 21 })}${path('M48 0V64M0 32H96', { stroke: '#C8102E', 'stroke-width': 12 })}`;
const stripes = Array.from({ length: 7 }, (_, i) => area(0, (i * 2 * HEIGHT) / 13, WIDTH, HEIGHT / 13, '#B22234')).join('');
const stars = Array.from({ length: 20 }, (_, i) => disc(5 + (i % 5) * 7.5, 5 + Math.floor(i / 5) * 8, 1.7, { fill: '#fff' })).join('');
const triangle = turn => path(polygon(48, 32, [13], 3, turn), { fill: 'none', stroke: '#0038B8', 'stroke-width': 2.6 });
const leaf = 'M48 12L52 21L58 18L56 30L63 24L65 28L72 27L69 34L73 37L60 46L61 50L49.500 48.500V56H46.500V48.500L35 50L36 46L23 37L27 34L24 27L31 28L33 24L40 30L38 18L44 21Z';

export default {
  au: flag(`${area(0, 0, WIDTH, HEIGHT, '#012169')}<svg width="48" height="32" viewBox="0 0 96 64">${union}</svg>
    ${star(24, 48, 8, '#fff', 7)}${star(72, 53, 5, '#fff', 7)}${star(60, 30, 5, '#fff', 7)}${star(72, 12, 5, '#fff', 7)}${star(84, 25, 5, '#fff', 7)}`),
  at: level('#C8102E', '#fff', '#C8102E'),
  be: upright('#1B1B1B', '#FFD90C', '#EF3340'),
  ca: flag(area(0, 0, WIDTH, HEIGHT, '#fff') + area(0, 0, 22, HEIGHT, '#D80621') + area(74, 0, 22, HEIGHT, '#D80621') + path(leaf, { fill: '#D80621' })),
  dk: cross('#C8102E', ['#fff', 10]),
  fi: cross('#fff', ['#002F6C', 15]),
  fr: upright('#0055A4', '#fff', '#EF4135'),
  de: level('#1B1B1B', '#DD0000', '#FFCE00'),
  ie: upright('#169B62', '#fff', '#FF883E'),
  il: flag(area(0, 0, WIDTH, HEIGHT, '#fff') + area(0, 7, WIDTH, 9, '#0038B8') + area(0, 48, WIDTH, 9, '#0038B8') + triangle(-90) + triangle(90)),
  it: upright('#008C45', '#F4F5F0', '#CD212A'),
  jp: flag(area(0, 0, WIDTH, HEIGHT, '#fff') + disc(48, 32, 18, { fill: '#BC002D' })),
  nl: level('#AE1C28', '#fff', '#21468B'),
  no: cross('#BA0C2F', ['#fff', 16], ['#00205B', 8]),
  pl: level('#fff', '#DC143C'),
  se: cross('#006AA7', ['#FECC02', 12]),
  ua: level('#0057B7', '#FFDD00'),
  gb: flag(union),

  // Simple ones. Countries without a flag here are shown without one.
  am: level('#D90012', '#0033A0', '#F2A800'),
  bd: flag(area(0, 0, WIDTH, HEIGHT, '#006A4E') + disc(43, 32, 19, { fill: '#F42A41' })),
  bg: level('#fff', '#00966E', '#D62612'),
  ch: flag(area(0, 0, WIDTH, HEIGHT, '#DA291C') + area(42, 14, 12, 36, '#fff') + area(30, 26, 36, 12, '#fff')),
  ci: upright('#FF8200', '#fff', '#009A44'),
  cl: flag(level2('#fff', '#DA291C') + area(0, 0, 32, 32, '#0032A0') + star(16, 17, 10)),
  co: level('#FFCD00', '#FFCD00', '#003087', '#C8102E'),
  cz: flag(level2('#fff', '#D7141A') + path('M0 0L48 32L0 64Z', { fill: '#11457E' })),
  ee: level('#0072CE', '#1B1B1B', '#fff'),
  ga: level('#009E60', '#FCD116', '#3A75C4'),
  gn: upright('#CE1126', '#FCD116', '#009460'),
  hu: level('#CE2939', '#fff', '#477050'),
  id: level('#CE1126', '#fff'),
  is: cross('#02529C', ['#fff', 16], ['#DC1E35', 8]),
  lt: level('#FDB913', '#006A44', '#C1272D'),
  lu: level('#EF3340', '#fff', '#00A3E0'),
  lv: level('#9D2235', '#9D2235', '#fff', '#9D2235', '#9D2235'),
  mc: level('#CE1126', '#fff'),
  ml: upright('#14B53A', '#FCD116', '#CE1126'),
  ng: upright('#008751', '#fff', '#008751'),
  pe: upright('#D91023', '#fff', '#D91023'),
  ro: upright('#002B7F', '#FCD116', '#CE1126'),
  ru: level('#fff', '#0039A6', '#D52B1E'),
  sl: level('#1EB53A', '#fff', '#0072C6'),
  so: flag(area(0, 0, WIDTH, HEIGHT, '#4189DD') + star(48, 34, 17)),
  th: level('#A51931', '#F4F5F8', '#2D2A4A', '#2D2A4A', '#F4F5F8', '#A51931'),
  vn: flag(area(0, 0, WIDTH, HEIGHT, '#DA251D') + star(48, 34, 20, '#FFFF00')),
  ye: level('#CE1126', '#fff', '#1B1B1B'),

  us: flag(`${area(0, 0, WIDTH, HEIGHT, '#fff')}${stripes}${area(0, 0, 40, (HEIGHT * 7) / 13, '#3C3B6E')}${stars}`),
};
