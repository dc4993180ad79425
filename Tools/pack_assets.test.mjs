// node --test Tools/pack_assets.test.mjs
import assert from 'node:assert/strict';
import { spawnSync } from 'node:child_process';
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { after, beforeEach, test } from 'node:test';
import { fileURLToPath } from 'node:url';
import { crc32, decodePng } from './png.mjs';

const packer = fileURLToPath(new URL('pack_assets.mjs', import.meta.url));
const root = fs.mkdtempSync(path.join(os.tmpdir(), 'pack-'));
const source = path.join(root, 'Assets'), output = path.join(root, 'out');
after(() => fs.rmSync(root, { recursive: true }));
beforeEach(() => [source, output].forEach(folder => fs.rmSync(folder, { recursive: true, force: true })));

const put = (file, text) => {
  fs.mkdirSync(path.dirname(path.join(source, file)), { recursive: true });
  fs.writeFileSync(path.join(source, file), text);
};
const read = file => fs.readFileSync(path.join(output, file));
const json = file => JSON.parse(read(file));
const run = () => spawnSync(process.execPath, [packer, source, output], { encoding: 'utf8' });
const pack = () => {
  const { status, stderr } = run();
  assert.equal(status, 0, stderr);
};
const picture = (size, colour, more = '') => `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}" ${more}>
  <defs><linearGradient id="fill"><stop stop-color="${colour}"/></linearGradient></defs><rect width="${size}" height="${size}" fill="url(#fill)"/></svg>`;

test('a sheet keeps its pictures apart, also when they use the same ids or need several pages', () => {
  put('Resources/Sprites/big/a.svg', picture(1500, '#ff0000', 'data-border="1 2 3 4"'));
  put('Resources/Sprites/big/b.svg', picture(1500, '#0000ff', 'data-pivot="0 1"'));
  put('Resources/Sprites/big/more.svg.mjs', `export default { c: ${JSON.stringify(picture(9, '#00ff00'))} };`);
  pack();
  const { pages, sprites } = json('Resources/Sprites/big.json');
  assert.deepEqual(pages, ['big.png', 'big-1.png']);
  assert.deepEqual([sprites.a.border, sprites.b.pivot], [[1, 2, 3, 4], [0, 1]]);
  const images = pages.map(page => decodePng(read(`Resources/Sprites/${page}`)));
  for (const [name, colour] of [['a', 'ff0000ff'], ['b', '0000ffff'], ['c', '00ff00ff']]) {
    const { page, x, y, w, h } = sprites[name], { width, pixels } = images[page];
    // One pixel around the sprite repeats its edge.
    for (const [px, py] of [[x - 1, y - 1], [x, y], [x + w - 1, y + h - 1], [x + w, y + h]])
      assert.equal(pixels.toString('hex', (py * width + px) * 4, (py * width + px) * 4 + 4), colour, `${name} at ${px},${py}`);
  }
});

test('painted pictures have their own pages, filtered ones their place, and equal ones share it', () => {
  const soft = '<svg xmlns="http://www.w3.org/2000/svg" width="20" height="20"><defs><filter id="f"><feGaussianBlur stdDeviation="0.1"/></filter></defs><rect width="20" height="20" fill="#00ff00" filter="url(#f)"/></svg>';
  put('Resources/Sprites/mixed/all.svg.mjs', `export default ${JSON.stringify({
    scene: picture(300, '#ff0000', 'data-jpeg="90"'), plain: picture(30, '#0000ff'), soft, same: soft })};`);
  pack();
  const { pages, sprites } = json('Resources/Sprites/mixed.json');
  assert.deepEqual(pages, ['mixed.png', 'mixed-1.jpg']);
  assert.equal(sprites.scene.page, 1);
  assert.equal(read('Resources/Sprites/mixed-1.jpg').readUInt16BE(), 0xffd8);
  assert.deepEqual(sprites.same, sprites.soft);
  const { width, pixels } = decodePng(read('Resources/Sprites/mixed.png')), { x, y } = sprites.soft;
  assert.equal(pixels.readUInt32BE(((y + 10) * width + x + 10) * 4), 0x00ff00ff);
});

test('only changes are packed again, and vanished files go', () => {
  put('Resources/a.txt', 'one');
  put('Resources/b.txt', 'two');
  put('Resources/Sprites/s/a.svg', picture(8, '#ffffff'));
  pack();
  const times = () => ['Resources/a.txt', 'Resources/Sprites/s.png'].map(file => fs.statSync(path.join(output, file)).mtimeMs);
  const first = times();
  fs.rmSync(path.join(source, 'Resources/b.txt'));
  pack();
  assert.deepEqual(times(), first);
  assert.ok(!fs.existsSync(path.join(output, 'Resources/b.txt')));
  put('Resources/a.txt', 'new');
  fs.rmSync(path.join(output, 'Resources/Sprites/s.png'));
  pack();
  assert.equal(read('Resources/a.txt').toString(), 'new');
  assert.ok(fs.existsSync(path.join(output, 'Resources/Sprites/s.png')));
});

test('bundles are packed with their sheets, version and metadata', () => {
  put('Bundles/store_basic/bundle.json', '{"version":12,"minimumVersion":50}');
  put('Bundles/store_basic/Dialogs/store.xml', '<é/>');
  put('Bundles/store_basic/Sprites/offers/a.svg', picture(8, '#ffffff'));
  put('Bundles/gifts_basic/x', '');
  pack();
  const file = read('Bundles/AssetBundles/Android/store_basic+12');
  assert.equal(file.toString('latin1', 0, 8), 'DRVKBNDL');
  const start = 12 + file.readUInt32LE(8), { files } = JSON.parse(file.subarray(12, start));
  assert.deepEqual(Object.keys(files), ['Dialogs/store.xml', 'Sprites/offers.json', 'Sprites/offers.png']);
  assert.equal(file.toString('latin1', 12, 28), `{"crc":"${crc32(file.subarray(28)).toString(16).padStart(8, '0')}`);
  const [offset, size] = files['Dialogs/store.xml'];
  assert.equal(file.toString('utf8', start + offset, start + offset + size), '<é/>');
  assert.deepEqual(json('Bundles/AssetBundles/Versions/GlobalManifest/manifest.json').BundlesVersions,
    { gifts_basic: [{ MinimumVersion: 1, Version: 1 }], store_basic: [{ MinimumVersion: 50, Version: 12 }] });
  const before = json('Bundles/metadata.json');
  assert.equal(before['store_basic+12'].size, String(file.length));
  put('Bundles/store_basic/Dialogs/store.xml', '<e/>');
  pack();
  const now = json('Bundles/metadata.json');
  assert.notEqual(now['store_basic+12'].timeStamp, before['store_basic+12'].timeStamp);
  assert.deepEqual(now['gifts_basic+1'], before['gifts_basic+1']);
});

test('sounds are made no louder than wanted', () => {
  const kit = new URL('make_sounds.mjs', import.meta.url);
  put('Resources/Sounds/some.wav.mjs', `import { bell, tick } from ${JSON.stringify(kit)};
    export default { ring: [-20, () => bell(440, 0.5)], Tick: [-6, () => tick(1500)] };`);
  put('Bundles/lift/Sounds/some.wav.mjs', `export default { quiet: [-60, () => new Float64Array(3200).fill(1)] };`);
  pack();
  const samples = file => new Int16Array(Uint8Array.from(read(`Resources/Sounds/${file}.wav`).subarray(44)).buffer);
  const ring = samples('ring'), start = ring.subarray(0, 1600);
  assert.equal(ring.length, 16000);
  assert.ok(Math.abs(20 * Math.log10(Math.hypot(...start) / 40 / 32768) + 20) < 0.5);
  assert.ok(Math.max(...samples('Tick').map(Math.abs)) <= 0.7 * 32768);
  assert.match(read('Bundles/AssetBundles/Android/lift+1').toString('latin1'), /Sounds\/quiet\.wav/);
});

test('a broken picture stops the run and is named', () => {
  for (const [text, told] of [['<svg><g></svg', /bad.*not an SVG/], [picture(8, '#fff', 'data-border="9 0 0 0"'), /bad.*data-border/], [picture(4000, '#fff'), /bad.*too large/]]) {
    put('Resources/Sprites/s/bad.svg', text);
    const { status, stderr } = run();
    assert.equal(status, 1);
    assert.match(stderr, told);
  }
});
