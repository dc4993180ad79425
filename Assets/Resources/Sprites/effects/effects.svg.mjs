// Particles; the white ones are tinted where they are used.
import { box, disc, fading, linear, path, polygon, radial, suits, svg } from '../../../../Tools/svg_kit.mjs';

const rays = Array.from({ length: 12 }, (_, i) =>
  path('M256 256L228 6H284Z', { fill: 'url(#ray)', transform: `rotate(${i * 30} 256 256)` })).join('');
const glow = fading('#fff');

export default {
  spark: svg(96, 96, `<defs>${radial('glow', glow)}</defs>${disc(48, 48, 30, { fill: 'url(#glow)', 'fill-opacity': 0.7 })}
    ${path('M48 2Q50.5 45.5 94 48Q50.5 50.5 48 94Q45.5 50.5 2 48Q45.5 45.5 48 2Z', { fill: '#fff' })}`),
  star: svg(64, 64, `<defs>${linear('gold', [[0, '#FFF3BF'], [0.5, '#FCCB56'], [1, '#EE9A2E']])}</defs>
    ${path(polygon(32, 34, [24, 12], 10), { fill: 'url(#gold)', stroke: 'url(#gold)', 'stroke-width': 8, 'stroke-linejoin': 'round' })}`),
  confetti_strip: svg(20, 36, box(2, 2, 16, 32, 3, { fill: '#fff' })),
  confetti_square: svg(24, 24, box(2, 2, 20, 20, 3, { fill: '#fff' })),
  confetti_dot: svg(24, 24, disc(12, 12, 10, { fill: '#fff' })),
  confetti_curl: svg(48, 32, path('M6 22C10 4 20 4 23 16C26 28 37 28 42 10', { fill: 'none', stroke: '#fff', 'stroke-width': 7, 'stroke-linecap': 'round' })),
  confetti_heart: svg(32, 32, path(suits.h, { fill: '#fff', transform: 'translate(2 2) scale(.28)' })),
  ray_burst: svg(512, 512, `<defs>${radial('ray', [[0, '#fff', 0.95], [0.5, '#fff', 0.35], [1, '#fff', 0]], { gradientUnits: 'userSpaceOnUse', cx: 256, cy: 256, r: 250 })}</defs>${rays}`),
  coin: svg(72, 72, `<defs>${linear('rim', [[0, '#FFE799'], [1, '#D08A26']])}${linear('face', [[0, '#F3AE3B'], [1, '#FFD768']])}</defs>
    ${disc(36, 38, 32, { fill: '#9C5F16' })}${disc(36, 34, 32, { fill: 'url(#rim)' })}${disc(36, 34, 25, { fill: 'url(#face)' })}
    ${path(suits.s, { fill: '#B87420', transform: 'translate(21.5 21.2) scale(.29)' })}${path(suits.s, { fill: '#FFF0B5', transform: 'translate(21.5 19.2) scale(.29)' })}`),
  smoke: svg(128, 128, `<defs>${radial('puff', fading('#fff'))}<filter id="wisps" x="0" y="0" width="1" height="1" color-interpolation-filters="sRGB">
    <feTurbulence type="fractalNoise" baseFrequency=".028" numOctaves="3" seed="7"/>
    <feColorMatrix values="0 0 0 0 1 0 0 0 0 1 0 0 0 0 1 2 0 0 0 -0.18"/><feComposite operator="in" in2="SourceGraphic"/></filter></defs>
    ${disc(64, 64, 64, { fill: 'url(#puff)', filter: 'url(#wisps)' })}`),
  ring: svg(256, 256, `<defs>${radial('wave', [[0, '#fff', 0], [0.66, '#fff', 0], [0.88, '#fff', 0.9], [0.93, '#fff', 0.9], [1, '#fff', 0]])}</defs>${disc(128, 128, 127, { fill: 'url(#wave)' })}`),
  glow: svg(256, 256, `<defs>${radial('glow', glow)}</defs>${disc(128, 128, 128, { fill: 'url(#glow)' })}`),
  ember: svg(32, 32, `<defs>${radial('glow', glow)}</defs>${disc(16, 16, 16, { fill: 'url(#glow)' })}${disc(16, 16, 5, { fill: '#fff' })}`),
  // The trail of something quick, and a light that flashes up where it lands.
  streak: svg(256, 48, `<defs>${linear('tail', [[0, '#fff', 0], [0.7, '#fff', 0.5], [1, '#fff']], { x2: 1, y2: 0 })}</defs>${path('M2 24Q150 18 230 8A16 16 0 0 1 230 40Q150 30 2 24Z', { fill: 'url(#tail)' })}`, { pivot: [0.9, 0.5] }),
  flare: svg(256, 256, `<defs>${radial('glow', glow)}</defs>${disc(128, 128, 84, { fill: 'url(#glow)' })}
    ${path('M128 4Q131 125 252 128Q131 131 128 252Q125 131 4 128Q125 125 128 4Z', { fill: '#fff' })}${path('M128 52Q130 126 204 128Q130 130 128 204Q126 130 52 128Q126 126 128 52Z', { fill: '#fff', 'fill-opacity': 0.8, transform: 'rotate(45 128 128)' })}`),
  confetti_ribbon: svg(64, 40, path('M4 28C12 6 20 6 26 20C32 34 40 34 46 20C50 10 56 8 60 12', { fill: 'none', stroke: '#fff', 'stroke-width': 9, 'stroke-linecap': 'round' })),
};
