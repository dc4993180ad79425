// The PNG of an SVG text. Drawing takes up to a second, so what one server has drawn is kept for all later ones.
import crypto from 'node:crypto';
import fs from 'node:fs';
import { rasterize } from '../sprite_sheets.mjs';

const FOLDER = new URL('../../build/drawn/', import.meta.url);

export async function pngOf(svg) {
  const file = new URL(`${crypto.createHash('sha256').update(svg).digest('hex')}.png`, FOLDER);
  if (fs.existsSync(file)) return fs.readFileSync(file);
  const picture = await rasterize(svg), unfinished = new URL(`${file}.${process.pid}`);
  fs.mkdirSync(FOLDER, { recursive: true });
  fs.writeFileSync(unfinished, picture);
  fs.renameSync(unfinished, file);
  return picture;
}
