// Helpers shared by the sprite generators (*.svg.mjs) below Assets.

const attributes = values => Object.entries(values).map(([key, value]) => ` ${key}="${value}"`).join('');

export function svg(width, height, body, { border, pivot, ...more } = {}) {
  const slice = border ? ` data-border="${border.join(' ')}"` : '';
  const centre = pivot ? ` data-pivot="${pivot.join(' ')}"` : '';
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"${slice}${centre}${attributes(more)}>${body}</svg>`;
}

const stops = list => list.map(([offset, colour, opacity = 1]) =>
  `<stop offset="${offset}" stop-color="${colour}" stop-opacity="${opacity}"/>`).join('');

// A linear gradient, top to bottom unless told otherwise; stops are [offset, colour, opacity].
export const linear = (id, list, { x1 = 0, y1 = 0, x2 = 0, y2 = 1, ...more } = {}) =>
  `<linearGradient id="${id}" x1="${x1}" y1="${y1}" x2="${x2}" y2="${y2}"${attributes(more)}>${stops(list)}</linearGradient>`;

export const radial = (id, list, { cx = 0.5, cy = 0.5, r = 0.5, ...more } = {}) =>
  `<radialGradient id="${id}" cx="${cx}" cy="${cy}" r="${r}"${attributes(more)}>${stops(list)}</radialGradient>`;

// Stops of a light that fades out without a visible edge.
export const fading = (colour, peak = 1) => Array.from({ length: 13 }, (_, i) => {
  const at = i / 12;
  return [at.toFixed(3), colour, (peak * Math.exp(-3.6 * at * at) * (1 - at ** 4)).toFixed(3)];
});

export const blur = (id, deviation) =>
  `<filter id="${id}" x="-50%" y="-50%" width="200%" height="200%"><feGaussianBlur stdDeviation="${deviation}"/></filter>`;

export const box = (x, y, width, height, radius, more = {}) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}"${attributes(more)}/>`;

export const disc = (cx, cy, r, more = {}) => `<circle cx="${cx}" cy="${cy}" r="${r}"${attributes(more)}/>`;

export const path = (d, more = {}) => `<path d="${d}"${attributes(more)}/>`;

export const place = (x, y, scale, body) => `<g transform="translate(${x} ${y}) scale(${scale})">${body}</g>`;

export const point = (cx, cy, radius, degrees) => {
  const angle = (degrees * Math.PI) / 180;
  return [+(cx + radius * Math.cos(angle)).toFixed(2), +(cy + radius * Math.sin(angle)).toFixed(2)];
};

export const polygon = (cx, cy, radii, count, turn = -90) =>
  `M${Array.from({ length: count }, (_, i) => point(cx, cy, radii[i % radii.length], turn + (360 * i) / count).join(' ')).join('L')}Z`;

// Card suits in a box of 100 x 100.
export const suits = {
  h: 'M50 93C44 84 6 62 6 33C6 17 17 7 30 7C39 7 46 12 50 20C54 12 61 7 70 7C83 7 94 17 94 33C94 62 56 84 50 93Z',
  d: 'M50 3C57 20 70 37 86 50C70 63 57 80 50 97C43 80 30 63 14 50C30 37 43 20 50 3Z',
  s: 'M50 4C56 15 93 36 93 60C93 74 83 82 72 82C64 82 57 78 53 71C54 82 58 90 67 96H33C42 90 46 82 47 71C43 78 36 82 28 82C17 82 7 74 7 60C7 36 44 15 50 4Z',
  c: 'M50 5C62 5 71 14 71 26C71 33 68 38 63 42C66 40 70 39 74 39C86 39 95 48 95 60C95 72 86 81 74 81C65 81 57 76 53 68C54 80 58 90 67 96H33C42 90 46 80 47 68C43 76 35 81 26 81C14 81 5 72 5 60C5 48 14 39 26 39C30 39 34 40 37 42C32 38 29 33 29 26C29 14 38 5 50 5Z',
};

// Sets a whole picture into another one, with its ids kept apart by the prefix.
export const nest = (picture, prefix, x, y, size) => {
  const [, width, height] = /width="([\d.]+)" height="([\d.]+)"/.exec(picture);
  const viewBox = /^<svg[^>]* viewBox=/.test(picture) ? '' : ` viewBox="0 0 ${width} ${height}"`;
  return picture
    .replace(/ width="[\d.]+" height="[\d.]+"/, ` x="${x}" y="${y}" width="${size}" height="${(size * height) / width}"${viewBox}`)
    .replace(/(\sid="|url\(#)/g, `$1${prefix}-`);
};
