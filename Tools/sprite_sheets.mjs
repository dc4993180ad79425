// Draws sprite sheets, whose form pack_assets.mjs tells.
import { spawn } from 'node:child_process';
import fs from 'node:fs';
import path from 'node:path';
import { Worker, isMainThread, parentPort, workerData } from 'node:worker_threads';
import { decodePng, encodePng } from './png.mjs';

const PAGE_SIZE = 2048;
const TALLEST = 3072; // a whole screen's picture
const GAP = 2;

export function writeFile(target, bytes) {
  fs.mkdirSync(path.dirname(target), { recursive: true });
  const draft = `${target}.${process.pid}.tmp`;
  fs.writeFileSync(draft, bytes);
  fs.renameSync(draft, target);
}

function readSprite(name, text) {
  const svg = text.replace(/<\?xml[^>]*\?>|<!DOCTYPE[^>]*>|<!--[\s\S]*?-->/g, '').trim();
  const root = /^<svg\b([^>]*)>([\s\S]*)<\/svg>$/.exec(svg);
  if (!root) throw new Error(`${name}: not an SVG picture`);
  if (/<style\b/.test(svg)) throw new Error(`${name}: style sheets would reach the neighbours in the sheet, use attributes`);
  const attributes = Object.fromEntries([...root[1].matchAll(/([\w:-]+)\s*=\s*"([^"]*)"/g)].map(match => [match[1], match[2]]));
  const numbers = key => attributes[key]?.trim().split(/[\s,]+/).map(Number);
  const box = numbers('viewBox');
  const w = Math.ceil(parseFloat(attributes.width ?? box?.[2])), h = Math.ceil(parseFloat(attributes.height ?? box?.[3]));
  if (!(w > 0 && h > 0)) throw new Error(`${name}: no size`);
  if (w + GAP > PAGE_SIZE || h + GAP > TALLEST) throw new Error(`${name}: ${w}x${h} is too large for a page`);
  const border = numbers('data-border') ?? [0, 0, 0, 0], pivot = numbers('data-pivot') ?? [0.5, 0.5];
  if (border.length !== 4 || border.some(Number.isNaN) || border[0] + border[2] > w || border[1] + border[3] > h)
    throw new Error(`${name}: bad data-border`);
  const kept = Object.entries(attributes)
    .filter(([key]) => !/^(xmlns.*|width|height|x|y|viewBox|data-.*)$/.test(key))
    .map(([key, value]) => ` ${key}="${value}"`).join('');
  const id = `${name.replace(/[^\w-]/g, '_')}.`;
  const own = part => part
    .replace(/(\sid=")/g, `$1${id}`)
    .replace(/(url\(['"]?#)/g, `$1${id}`)
    .replace(/(href="#)/g, `$1${id}`);
  return { name, w, h, border, pivot, jpeg: +attributes['data-jpeg'] || 0, viewBox: attributes.viewBox ?? `0 0 ${w} ${h}`, attributes: own(kept), body: own(root[2]) };
}

// Places rectangles on pages along a skyline, highest first; every cell includes its gap.
function arrange(sprites) {
  const area = sprites.reduce((sum, sprite) => sum + (sprite.w + GAP) * (sprite.h + GAP), 0);
  const widest = Math.max(...sprites.map(sprite => sprite.w + GAP));
  let width = 64;
  while (width < PAGE_SIZE && (width < widest || width * width < area)) width *= 2;
  const height = Math.max(PAGE_SIZE, ...sprites.map(sprite => sprite.h + GAP));
  const pages = [];
  const order = [...sprites].sort((a, b) => b.h - a.h || b.w - a.w || (a.name < b.name ? -1 : 1));
  for (const sprite of order) {
    const w = sprite.w + GAP, h = sprite.h + GAP;
    let best;
    for (let page = 0; !best; page++) {
      pages[page] ??= { skyline: [{ x: 0, y: 0, w: width }], used: 0, height: 0 };
      const line = pages[page].skyline;
      for (let i = 0; i < line.length; i++) {
        const x = line[i].x;
        if (x + w > width) break;
        let y = 0;
        for (let j = i; j < line.length && line[j].x < x + w; j++) y = Math.max(y, line[j].y);
        if (y + h <= height && (!best || y < best.y)) best = { page, x, y };
      }
    }
    const page = pages[best.page], end = best.x + w;
    page.skyline = page.skyline.flatMap(part => {
      const out = [];
      if (part.x < best.x) out.push({ x: part.x, y: part.y, w: Math.min(part.w, best.x - part.x) });
      if (part.x + part.w > end) out.push({ x: Math.max(part.x, end), y: part.y, w: part.x + part.w - Math.max(part.x, end) });
      return out;
    }).concat({ x: best.x, y: best.y + h, w }).sort((a, b) => a.x - b.x);
    page.used = Math.max(page.used, end);
    page.height = Math.max(page.height, best.y + h);
    Object.assign(sprite, { page: best.page, x: best.x + GAP / 2, y: best.y + GAP / 2 });
  }
  return pages.map(({ used, height }) => ({ width: used, height }));
}

// Gives a program its input and takes what it writes.
function through(program, options, input, debianPackage) {
  return new Promise((resolve, reject) => {
    const child = spawn(program, options);
    const out = [], errors = [];
    child.stdout.on('data', data => out.push(data));
    child.stderr.on('data', data => errors.push(data));
    child.on('error', error => reject(error.code === 'ENOENT' ? new Error(`${program} is missing (Debian package ${debianPackage})`) : error));
    child.on('close', code => (code === 0 ? resolve(Buffer.concat(out)) : reject(new Error(`${program}: ${Buffer.concat(errors)}`))));
    child.stdin.on('error', () => {}); // the exit code reports the failure
    child.stdin.end(input);
  });
}

export const rasterize = svg => through('rsvg-convert', ['--unlimited', '--format=png'], svg, 'librsvg2-bin');

function encodeJpeg({ width, height, pixels }, quality) {
  const rgb = Buffer.alloc(width * height * 3);
  for (let from = 0, to = 0; from < pixels.length; from += 4, to += 3) {
    rgb[to] = pixels[from];
    rgb[to + 1] = pixels[from + 1];
    rgb[to + 2] = pixels[from + 2];
  }
  const picture = Buffer.concat([Buffer.from(`P6 ${width} ${height} 255\n`), rgb]);
  return through('cjpeg', ['-quality', String(quality), '-sample', '1x1', '-optimize'], picture, 'libjpeg-turbo-progs');
}

// Repeats each sprite's outermost pixels in its gap, so that smooth scaling never samples a neighbour.
function extrude({ width, pixels }, { x, y, w, h }) {
  const copy = (fromX, fromY, toX, toY, count) => {
    const from = (fromY * width + fromX) * 4;
    pixels.copyWithin((toY * width + toX) * 4, from, from + count * 4);
  };
  for (let row = y; row < y + h; row++) {
    copy(x, row, x - 1, row, 1);
    copy(x + w - 1, row, x + w, row, 1);
  }
  copy(x - 1, y, x - 1, y - 1, w + 2);
  copy(x - 1, y + h - 1, x - 1, y + h, w + 2);
}

// Gives clear pixels next to drawn ones their colour: blending would otherwise draw dark fringes.
function spreadColour({ width, height, pixels }) {
  const source = new Uint32Array(pixels.buffer, pixels.byteOffset, width * height), clear = [];
  const drawn = at => source[at] >>> 24;
  for (let y = 0, at = 0; y < height; y++) {
    for (let x = 0; x < width; x++, at++) {
      if (drawn(at)) continue;
      let best = 0;
      for (let dy = y ? -1 : 0; dy <= (y < height - 1 ? 1 : 0); dy++) {
        for (let dx = x ? -1 : 0; dx <= (x < width - 1 ? 1 : 0); dx++) {
          const colour = source[at + dy * width + dx];
          if (colour >>> 24 > best >>> 24) best = colour;
        }
      }
      if (best) clear.push(at, best & 0xffffff);
    }
  }
  for (let i = 0; i < clear.length; i += 2) source[clear[i]] = clear[i + 1];
}

async function draw({ sheet, target, texts }) {
  // The same picture under two names has one place.
  const all = Object.entries(texts).map(([name, text]) => [text, readSprite(name, text)]), first = new Map(all.toReversed());
  const sprites = [...new Set(first.values())].reverse();
  const pages = [];
  for (const isPainted of [false, true]) {
    const those = sprites.filter(sprite => Boolean(sprite.jpeg) === isPainted);
    if (!those.length) continue;
    const own = arrange(those);
    for (const sprite of those) sprite.page += pages.length;
    pages.push(...own.map(page => ({ ...page, isPainted })));
  }
  const names = pages.map(({ isPainted }, page) => `${path.basename(sheet)}${page ? `-${page}` : ''}.${isPainted ? 'jpg' : 'png'}`);
  for (const [number, { width, height, isPainted }] of pages.entries()) {
    const here = sprites.filter(sprite => sprite.page === number);
    const picture = (list, w, h) => rasterize(`<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="${w}" height="${h}">${list.map(([sprite, x, y]) =>
      `<svg x="${x}" y="${y}" width="${sprite.w}" height="${sprite.h}" viewBox="${sprite.viewBox}"${sprite.attributes}>${sprite.body}</svg>`).join('\n')}</svg>`).then(decodePng);
    // A filter takes as long as the whole picture is large: sprites with one are drawn apart, a few small ones at once.
    const apart = here.length > 1 ? here.filter(sprite => sprite.body.includes('filter=')) : [];
    const image = await picture(here.filter(sprite => !apart.includes(sprite)).map(sprite => [sprite, sprite.x, sprite.y]), width, height);
    while (apart.length) {
      const few = [];
      let across = 0, high = 0;
      while (apart.length && (!few.length || (across + apart[0].w) * Math.max(high, apart[0].h) < 1e5)) {
        few.push([apart.shift(), across, 0]);
        across += few.at(-1)[0].w + GAP; // the last gap keeps an opaque picture in RGBA
        high = Math.max(high, few.at(-1)[0].h);
      }
      const own = await picture(few, across, high);
      for (const [{ x, y, w, h }, left] of few) {
        for (let row = 0; row < h; row++)
          own.pixels.copy(image.pixels, ((y + row) * width + x) * 4, (row * across + left) * 4, (row * across + left + w) * 4);
      }
    }
    for (const sprite of here) extrude(image, sprite);
    if (!isPainted) spreadColour(image);
    const bytes = isPainted ? await encodeJpeg(image, Math.max(...here.map(sprite => sprite.jpeg))) : encodePng(image);
    writeFile(path.join(path.dirname(target), names[number]), bytes);
  }
  const listed = Object.fromEntries(all.map(([text, { name }]) => [name, first.get(text)]).map(([name, { page, x, y, w, h, border, pivot }]) => [name, { page, x, y, w, h, border, pivot }]));
  writeFile(`${target}.json`, JSON.stringify({ pages: names, sprites: listed }));
  return names;
}

// Draws a sheet on a thread of its own, as that takes long. The job is { sheet, target, texts }, with the SVG text of each
// sprite. Returns the names of the pages.
export function drawSheet(job) {
  return new Promise((resolve, reject) => {
    const worker = new Worker(new URL(import.meta.url), { workerData: job });
    worker.on('message', resolve);
    worker.on('error', error => reject(new Error(`${job.sheet}: ${error.message}`)));
  });
}

if (!isMainThread) draw(workerData).then(names => parentPort.postMessage(names));
