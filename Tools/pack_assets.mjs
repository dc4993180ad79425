#!/usr/bin/env node
// Packs folders of assets for the client:  pack_assets.mjs <Assets>... <output folder>
// They are laid over one another; no two may have the same file, sheet or bundle.
//
//   Resources/...                     built-in files, copied as they are, and the fonts in Resources/Fonts
//   Resources/Sprites/<sheet>.png     sprite sheet drawn from Sprites/<sheet>/*.svg and *.svg.mjs,
//   Resources/Sprites/<sheet>.json    further pages are <sheet>-1.png, <sheet>-2.png ...
//   Resources/Sounds/<name>.wav       made by Sounds/*.wav.mjs, see make_sounds.mjs
//   Bundles/                          root of a content server:
//     AssetBundles/Versions/GlobalManifest/manifest.json   versions offered for every bundle
//     AssetBundles/Android/<bundle>+<version>              the bundle files
//     metadata.json                                        time stamp and size of every bundle version
//   bundles/manifest.json             the same versions, for a client that can't reach that server
//
// Sheet JSON: {"pages":["ui.png"],"sprites":{"<name>":{"page":0,"x":0,"y":0,"w":0,"h":0,
//   "border":[left,top,right,bottom],"pivot":[0.5,0.5]}}}. One SVG unit is one pixel. The SVG's root may carry
//   data-border="l t r b" (nine-slice), data-pivot="x y" and data-jpeg="quality": such sprites, which
//   must have no holes, have pages of their own, in .jpg. A *.svg.mjs module default-exports an object of sprite name to SVG text.
//
// Bundle container: 8 bytes "DRVKBNDL", the index's length (uint32, little-endian), the index as JSON
//   {"crc":"<8 hex digits>","files":{"<path>":[offset,size]}} with offsets counted from the end of the index, then the
//   files' bytes. The checksum (CRC-32) covers everything behind its digits.
//   A bundle folder may hold bundle.json: {"version":1,"minimumVersion":1}.
import { spawn } from 'node:child_process';
import crypto from 'node:crypto';
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { Worker, isMainThread, parentPort, workerData } from 'node:worker_threads';
import { makeSound } from './make_sounds.mjs';
import { crc32, decodePng, encodePng } from './png.mjs';

const PACKER_VERSION = 3; // raise it when the same sources give another output
const PAGE_SIZE = 2048;
const TALLEST = 3072; // a whole screen's picture
const GAP = 2;
const FONTS = [
  'Quicksand-Bold.ttf', 'Quicksand-Medium.ttf', 'Lato-Regular.ttf', 'Lato-Bold.ttf', 'Lato-Heavy.ttf',
  'NotoSansArabic-Regular.ttf', 'NotoSansHebrew-Regular.ttf',
];

const sha = (...parts) => parts.reduce((hash, part) => hash.update(part).update('\0'), crypto.createHash('sha256')).digest('hex');

function walk(folder, below = '') {
  if (!fs.existsSync(path.join(folder, below))) return [];
  return fs.readdirSync(path.join(folder, below), { withFileTypes: true })
    .sort((a, b) => (a.name < b.name ? -1 : 1))
    .flatMap(entry => {
      const name = path.posix.join(below, entry.name);
      return entry.isDirectory() ? walk(folder, name) : [name];
    });
}

function writeFile(target, bytes) {
  fs.mkdirSync(path.dirname(target), { recursive: true });
  const draft = `${target}.${process.pid}.tmp`;
  fs.writeFileSync(draft, bytes);
  fs.renameSync(draft, target);
}

// ---- Sprites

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
    child.stdin.on('error', () => {}); // the exit code tells
    child.stdin.end(input);
  });
}

const rasterize = svg => through('rsvg-convert', ['--unlimited', '--format=png'], svg, 'librsvg2-bin');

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

async function drawSheet({ sheet, target, texts }) {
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

// Every folder Sprites/<sheet> below a source folder, with the SVG text of each of its sprites.
async function findSheets(folder) {
  const sheets = {};
  for (const file of walk(folder)) {
    const match = /^(Sprites\/[^/]+)\/([^/]+)\.svg(\.mjs)?$/.exec(file);
    if (!match) continue;
    const [, sheet, name, generated] = match;
    const from = path.resolve(folder, file);
    const found = generated ? (await import(pathToFileURL(from))).default : { [name]: fs.readFileSync(from, 'utf8') };
    const texts = (sheets[sheet] ??= {});
    for (const [sprite, text] of Object.entries(found)) {
      if (Object.hasOwn(texts, sprite)) throw new Error(`${file}: the sheet has another sprite "${sprite}"`);
      texts[sprite] = text;
    }
  }
  return sheets;
}

const isSource = file => /\.(svg|svg\.mjs|wav\.mjs)$/.test(file);

if (!isMainThread) {
  drawSheet(workerData).then(names => parentPort.postMessage(names));
} else {
  await main(process.argv.slice(2)).catch(error => {
    console.error(`pack_assets: ${error.message}`);
    process.exitCode = 1;
  });
}

// ---- The run

async function main(folders) {
  const output = folders.pop(), sources = folders;
  if (!sources.length) throw new Error('usage: pack_assets.mjs <Assets>... <output folder>');
  for (const source of sources) if (!fs.existsSync(source)) throw new Error(`${source} does not exist`);
  const stateFile = path.join(output, '.packed.json');
  let before = {};
  try {
    before = JSON.parse(fs.readFileSync(stateFile, 'utf8'));
  } catch {
    // first run, or a damaged record: pack everything
  }
  // output file or sheet -> {hash, files, ...}; files are what the run wrote for it, with their sizes
  const after = {};
  const jobs = [];
  const unchanged = (key, hash) => before[key]?.hash === hash &&
    Object.entries(before[key].files).every(([file, size]) => fs.statSync(path.join(output, file), { throwIfNoEntry: false })?.size === size);
  const record = (key, hash, files, more) => {
    after[key] = { hash, files: Object.fromEntries(files.map(file => [file, fs.statSync(path.join(output, file)).size])), ...more };
  };

  const taken = new Set();
  const take = key => {
    if (taken.has(key)) throw new Error(`${key} stands in two folders`);
    taken.add(key);
  };
  const copy = (from, to) => {
    take(to);
    const bytes = fs.readFileSync(from), hash = sha(bytes);
    if (unchanged(to, hash)) return void (after[to] = before[to]);
    writeFile(path.join(output, to), bytes);
    record(to, hash, [to]);
  };
  const sheets = async (folder, into) => {
    for (const [sheet, texts] of Object.entries(await findSheets(folder))) {
      const key = `${into}/${sheet}`, hash = sha(String(PACKER_VERSION), JSON.stringify(texts));
      take(key);
      if (unchanged(key, hash)) {
        after[key] = before[key];
        continue;
      }
      jobs.push(async () => {
        const names = await inWorker({ sheet, target: path.join(output, key), texts });
        record(key, hash, [`${key}.json`, ...names.map(name => `${path.posix.dirname(key)}/${name}`)]);
        console.log(`drew ${key}`);
      });
    }
  };

  const synthesiser = fs.readFileSync(new URL('make_sounds.mjs', import.meta.url));
  const sounds = async (folder, into) => {
    for (const file of walk(folder).filter(file => file.endsWith('.wav.mjs'))) {
      const from = path.resolve(folder, file), key = `${into}/${file}`, hash = sha(fs.readFileSync(from), synthesiser);
      if (unchanged(key, hash)) {
        after[key] = before[key];
        continue;
      }
      const made = (await import(pathToFileURL(from))).default;
      jobs.push(async () => {
        const files = Object.entries(made).map(([name, sound]) => {
          const to = `${into}/${path.posix.dirname(file)}/${name}.wav`;
          writeFile(path.join(output, to), makeSound(name, sound));
          return to;
        });
        record(key, hash, files);
        console.log(`made ${files.length} sounds of ${key}`);
      });
    }
  };

  for (const [name, file] of findFonts()) copy(file, `Resources/Fonts/${name}`);
  const bundles = new Map();  // by name, the folders that fill each
  for (const source of sources) {
    const resources = path.join(source, 'Resources'), bundleRoot = path.join(source, 'Bundles');
    for (const file of walk(resources)) if (!isSource(file)) copy(path.join(resources, file), `Resources/${file}`);
    await sheets(resources, 'Resources');
    await sounds(resources, 'Resources');
    if (!fs.existsSync(bundleRoot)) continue;
    for (const entry of fs.readdirSync(bundleRoot, { withFileTypes: true })) {
      if (!entry.isDirectory()) continue;
      if (!bundles.has(entry.name)) bundles.set(entry.name, []);
      bundles.get(entry.name).push(path.join(bundleRoot, entry.name));
    }
  }
  for (const [bundle, folders] of [...bundles].sort()) {
    for (const folder of folders) {
      await sheets(folder, `.bundles/${bundle}`);
      await sounds(folder, `.bundles/${bundle}`);
    }
  }

  const lanes = Array.from({ length: Math.min(4, os.availableParallelism()) }, async () => {
    while (jobs.length) await jobs.shift()();
  });
  await Promise.all(lanes);

  const manifest = { BundlesVersions: {} }, metadata = {};
  for (const [bundle, folders] of bundles) {
    const files = {};
    let about = {};
    for (const folder of folders) {
      for (const file of walk(folder)) {
        if (isSource(file)) continue;
        take(`.bundles/${bundle}/${file}`);
        const bytes = fs.readFileSync(path.join(folder, file));
        if (file === 'bundle.json') about = JSON.parse(bytes.toString());
        else files[file] = bytes;
      }
    }
    const drawn = path.join(output, '.bundles', bundle);
    for (const [key, { files: written }] of Object.entries(after)) {
      if (!key.startsWith(`.bundles/${bundle}/`)) continue;
      for (const file of Object.keys(written)) {
        const full = path.join(output, file);
        files[path.relative(drawn, full)] = fs.readFileSync(full);
      }
    }
    const { version = 1, minimumVersion = 1 } = about;
    const name = `${bundle}+${version}`, key = `Bundles/AssetBundles/Android/${name}`;
    const bytes = container(files), hash = sha(bytes);
    if (unchanged(key, hash)) {
      after[key] = before[key];
    } else {
      writeFile(path.join(output, key), bytes);
      record(key, hash, [key], { timeStamp: new Date().toISOString() });
    }
    manifest.BundlesVersions[bundle] = [{ MinimumVersion: minimumVersion, Version: version }];
    metadata[name] = { timeStamp: after[key].timeStamp, size: String(bytes.length) };
  }
  const json = (to, value) => {
    const text = JSON.stringify(value, null, 2), hash = sha(text);
    if (unchanged(to, hash)) return void (after[to] = before[to]);
    writeFile(path.join(output, to), text);
    record(to, hash, [to]);
  };
  json('Bundles/AssetBundles/Versions/GlobalManifest/manifest.json', manifest);
  json('Bundles/metadata.json', metadata);
  json('bundles/manifest.json', manifest);  // for a start without the content server

  const kept = new Set(Object.values(after).flatMap(entry => Object.keys(entry.files)));
  for (const entry of Object.values(before))
    for (const file of Object.keys(entry.files)) if (!kept.has(file)) fs.rmSync(path.join(output, file), { force: true });
  writeFile(stateFile, JSON.stringify(after));
}

function inWorker(job) {
  return new Promise((resolve, reject) => {
    const worker = new Worker(new URL(import.meta.url), { workerData: job });
    worker.on('message', resolve);
    worker.on('error', error => reject(new Error(`${job.sheet}: ${error.message}`)));
  });
}

function findFonts() {
  const folders = ['/usr/share/fonts', '/usr/local/share/fonts', path.join(os.homedir(), '.local/share/fonts')];
  const found = new Map(folders.flatMap(folder => walk(folder).map(file => [path.basename(file), path.join(folder, file)])));
  const missing = FONTS.filter(font => !found.has(font));
  if (missing.length)
    throw new Error(`fonts missing: ${missing.join(', ')} (Debian packages fonts-quicksand, fonts-lato, fonts-noto-core)`);
  return FONTS.map(font => [font, found.get(font)]);
}

function container(files) {
  const index = { crc: '00000000', files: {} };
  let offset = 0;
  const names = Object.keys(files).sort();
  for (const name of names) {
    index.files[name] = [offset, files[name].length];
    offset += files[name].length;
  }
  const text = Buffer.from(JSON.stringify(index)), length = Buffer.alloc(4);
  length.writeUInt32LE(text.length);
  const bytes = Buffer.concat([Buffer.from('DRVKBNDL'), length, text, ...names.map(name => files[name])]);
  const digits = 12 + '{"crc":"'.length;
  bytes.write(crc32(bytes.subarray(digits + 8)).toString(16).padStart(8, '0'), digits);
  return bytes;
}
