#!/usr/bin/env node
// Packs folders of assets for the client:  pack_assets.mjs <Assets>... <output folder>
// They are laid over one another; no two may have the same file, sheet or bundle.
//
//   Resources/...                     built-in files, copied as they are, and the fonts in Resources/Fonts
//   Resources/Notices/<package>.txt   the licences of the fonts and flags, which go with every copy of them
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
//   A bundle folder may hold bundle.json: {"version":1,"minimumVersion":1}. The files that a *.files.mjs computes go to
//   its bundle: it exports `files`, a function that returns texts by name, and `from`, the paths that decide about them.
import crypto from 'node:crypto';
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { makeSound } from './make_sounds.mjs';
import { crc32 } from './png.mjs';
import { drawSheet, writeFile } from './sprite_sheets.mjs';

const PACKER_VERSION = 3; // raise it when the same sources give another output
const FONTS = [
  'Quicksand-Bold.ttf', 'Quicksand-Medium.ttf', 'Lato-Regular.ttf', 'Lato-Bold.ttf', 'Lato-Heavy.ttf',
  'NotoSansArabic-Regular.ttf', 'NotoSansHebrew-Regular.ttf',
];

const NOTICES = {
  ...Object.fromEntries(['fonts-quicksand', 'fonts-lato', 'fonts-noto-core'].map(name => [name, `/usr/share/doc/${name}/copyright`])),
  'flag-icons': new URL('node_modules/flag-icons/LICENSE', import.meta.url),
};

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

const isSource = file => /\.(svg|svg\.mjs|wav\.mjs|files\.mjs)$/.test(file);

// The folder that a run fills. What is there from the run before and would come out the same is left alone.
class Output {
  #before = {};
  #after = {}; // by file, sheet or sound source: { hash, files with their sizes, ... }
  #taken = new Set();

  constructor(folder) {
    this.folder = folder;
    try {
      this.#before = JSON.parse(fs.readFileSync(this.path('.packed.json'), 'utf8'));
    } catch {
      // first run, or a damaged record: pack everything
    }
  }

  path(file) { return path.join(this.folder, file); }
  entry(key) { return this.#after[key]; }

  take(key) {
    if (this.#taken.has(key)) throw new Error(`${key} stands in two folders`);
    this.#taken.add(key);
  }

  // Keeps the last run's output for a key if it is up to date, and returns whether it is.
  keep(key, hash) {
    const old = this.#before[key];
    const isSame = old?.hash === hash &&
      Object.entries(old.files).every(([file, size]) => fs.statSync(this.path(file), { throwIfNoEntry: false })?.size === size);
    if (isSame) this.#after[key] = old;
    return isSame;
  }

  record(key, hash, files, more) {
    this.#after[key] = { hash, files: Object.fromEntries(files.map(file => [file, fs.statSync(this.path(file)).size])), ...more };
  }

  write(file, bytes, more) {
    const hash = sha(bytes);
    if (this.keep(file, hash)) return;
    writeFile(this.path(file), bytes);
    this.record(file, hash, [file], more);
  }

  // The files made below a folder, by their paths from there.
  madeBelow(folder) {
    return Object.entries(this.#after)
      .filter(([key]) => key.startsWith(`${folder}/`))
      .flatMap(([, { files }]) => Object.keys(files))
      .map(file => [path.relative(folder, file), fs.readFileSync(this.path(file))]);
  }

  // Removes what nothing has made this time.
  finish() {
    const kept = new Set(Object.values(this.#after).flatMap(entry => Object.keys(entry.files)));
    for (const { files } of Object.values(this.#before))
      for (const file of Object.keys(files)) if (!kept.has(file)) fs.rmSync(this.path(file), { force: true });
    writeFile(this.path('.packed.json'), JSON.stringify(this.#after));
  }
}

// Sheets are returned as jobs, since drawing them takes long.
async function sheetJobs(output, folder, into) {
  const jobs = [];
  for (const [sheet, texts] of Object.entries(await findSheets(folder))) {
    const key = `${into}/${sheet}`, hash = sha(String(PACKER_VERSION), JSON.stringify(texts));
    output.take(key);
    if (output.keep(key, hash)) continue;
    jobs.push(async () => {
      const names = await drawSheet({ sheet, target: output.path(key), texts });
      output.record(key, hash, [`${key}.json`, ...names.map(name => `${path.posix.dirname(key)}/${name}`)]);
      console.log(`drew ${key}`);
    });
  }
  return jobs;
}

async function soundJobs(output, folder, into) {
  const synthesiser = fs.readFileSync(new URL('make_sounds.mjs', import.meta.url)), jobs = [];
  for (const file of walk(folder).filter(file => file.endsWith('.wav.mjs'))) {
    const from = path.resolve(folder, file), key = `${into}/${file}`, hash = sha(fs.readFileSync(from), synthesiser);
    output.take(key);
    if (output.keep(key, hash)) continue;
    const made = (await import(pathToFileURL(from))).default;
    jobs.push(async () => {
      const files = Object.entries(made).map(([name, sound]) => {
        const to = `${into}/${path.posix.dirname(file)}/${name}.wav`;
        writeFile(output.path(to), makeSound(name, sound));
        return to;
      });
      output.record(key, hash, files);
      console.log(`made ${files.length} sounds of ${key}`);
    });
  }
  return jobs;
}

async function fileJobs(output, folder, into) {
  const jobs = [];
  for (const file of walk(folder).filter(file => file.endsWith('.files.mjs'))) {
    const source = path.resolve(folder, file), key = `${into}/${file}`, { from, files } = await import(pathToFileURL(source));
    const hash = sha(...[source, ...from].map(name => fs.readFileSync(name)));
    output.take(key);
    if (output.keep(key, hash)) continue;
    jobs.push(async () => {
      const made = Object.entries(files()).map(([name, text]) => {
        const to = `${into}/${path.posix.dirname(file)}/${name}`.replace('/./', '/');
        writeFile(output.path(to), text);
        return to;
      });
      output.record(key, hash, made);
      console.log(`made ${made.length} files of ${key}`);
    });
  }
  return jobs;
}

// Packs a bundle, and returns its entries for the manifest and the metadata.
function packBundle(output, bundle, folders) {
  const files = {};
  let about = {};
  for (const folder of folders) {
    for (const file of walk(folder).filter(file => !isSource(file))) {
      output.take(`.bundles/${bundle}/${file}`);
      const bytes = fs.readFileSync(path.join(folder, file));
      if (file === 'bundle.json') about = JSON.parse(bytes.toString());
      else files[file] = bytes;
    }
  }
  Object.assign(files, Object.fromEntries(output.madeBelow(`.bundles/${bundle}`)));
  const { version = 1, minimumVersion = 1 } = about;
  const name = `${bundle}+${version}`, key = `Bundles/AssetBundles/Android/${name}`, bytes = container(files);
  output.write(key, bytes, { timeStamp: new Date().toISOString() });
  return {
    name,
    offered: [{ MinimumVersion: minimumVersion, Version: version }],
    metadata: { timeStamp: output.entry(key).timeStamp, size: String(bytes.length) },
  };
}

async function main(sources) {
  const output = new Output(sources.pop());
  if (!sources.length) throw new Error('usage: pack_assets.mjs <Assets>... <output folder>');
  for (const source of sources) if (!fs.existsSync(source)) throw new Error(`${source} does not exist`);

  const copy = (from, to) => {
    output.take(to);
    output.write(to, fs.readFileSync(from));
  };
  for (const [name, file] of findFonts()) copy(file, `Resources/Fonts/${name}`);
  for (const [name, file] of Object.entries(NOTICES)) copy(file, `Resources/Notices/${name}.txt`);
  const jobs = [], bundles = new Map(); // by name, the folders that fill each
  for (const source of sources) {
    const resources = path.join(source, 'Resources'), bundleRoot = path.join(source, 'Bundles');
    for (const file of walk(resources)) if (!isSource(file)) copy(path.join(resources, file), `Resources/${file}`);
    jobs.push(...await sheetJobs(output, resources, 'Resources'), ...await soundJobs(output, resources, 'Resources'));
    if (!fs.existsSync(bundleRoot)) continue;
    for (const entry of fs.readdirSync(bundleRoot, { withFileTypes: true })) {
      if (!entry.isDirectory()) continue;
      bundles.set(entry.name, [...bundles.get(entry.name) ?? [], path.join(bundleRoot, entry.name)]);
    }
  }
  for (const [bundle, folders] of [...bundles].sort()) {
    for (const folder of folders) {
      const into = `.bundles/${bundle}`;
      jobs.push(...await sheetJobs(output, folder, into), ...await soundJobs(output, folder, into), ...await fileJobs(output, folder, into));
    }
  }
  const lanes = Array.from({ length: Math.min(4, os.availableParallelism()) }, async () => {
    while (jobs.length) await jobs.shift()();
  });
  await Promise.all(lanes);

  const manifest = { BundlesVersions: {} }, metadata = {};
  for (const [bundle, folders] of bundles) {
    const packed = packBundle(output, bundle, folders);
    manifest.BundlesVersions[bundle] = packed.offered;
    metadata[packed.name] = packed.metadata;
  }
  const json = (to, value) => output.write(to, JSON.stringify(value, null, 2));
  json('Bundles/AssetBundles/Versions/GlobalManifest/manifest.json', manifest);
  json('Bundles/metadata.json', metadata);
  json('bundles/manifest.json', manifest); // for a start without the content server
  output.finish();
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

await main(process.argv.slice(2)).catch(error => {
  console.error(`pack_assets: ${error.message}`);
  process.exitCode = 1;
});
