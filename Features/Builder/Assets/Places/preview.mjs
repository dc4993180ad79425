// A place as the book shows it: the upper part of its scene, with what its template puts there or without.
import fs from 'node:fs';
import { nest, svg } from '../../../../Tools/svg_kit.mjs';
import { HEIGHT, WIDTH } from './kit.mjs';

const SIZE = [1000, 500], VIEW = { x: 90, y: 400, width: 1260 };

// By the sprites' names: where each stands, from the middle of the scene.
const standing = template => [...template.matchAll(/picture="\w+\/(\w+)" size="(\S+) (\S+)" position="(\S+) (\S+)"/g)]
  .map(([, sprite, ...numbers]) => [sprite, ...numbers.map(Number)]);

export async function previews(place) {
  const { items, scene } = await import(`./${place}.mjs`);
  const template = fs.readFileSync(new URL(`../Bundles/builder_${place}/Scene.xml`, import.meta.url), 'utf8');
  const ground = nest(scene.replace(/ data-jpeg="\d+"/, ''), 'ground', 0, 0, WIDTH);
  const things = standing(template).map(([sprite, width, height, x, y]) => nest(items[sprite], sprite, WIDTH / 2 + x - width / 2, HEIGHT / 2 - y - height, width));
  const view = body => svg(...SIZE, body, { viewBox: `${VIEW.x} ${VIEW.y} ${VIEW.width} ${(VIEW.width * SIZE[1]) / SIZE[0]}`, 'data-jpeg': 88 });
  return { [`${place}_empty`]: view(ground), [`${place}_completed`]: view(ground + things.join('')) };
}
