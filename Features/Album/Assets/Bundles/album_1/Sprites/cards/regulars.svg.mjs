// The set of those whom one meets at the tables.
import { path, place, suits } from '../../../../../../../Tools/svg_kit.mjs';
import { cast } from '../../../../../../../Assets/People/cast.mjs';
import { layers } from '../../../../../../../Assets/People/people.mjs';
import { repeat, scene } from '../../../../Cards/scene.mjs';

const portrait = (number, suit, rays = false) => {
  const person = cast[number - 1], { defs, figure, eyes, mouth, smile } = layers(person), [light, deep, lamp] = person.room;
  return scene({ sky: [deep, light], glow: lamp, rays, defs, far: repeat(20, i => place(8 + (i % 4) * 76 + (Math.floor(i / 4) % 2) * 38, 10 + Math.floor(i / 4) * 70, 0.34, path(suits[suit], { fill: '#fff', 'fill-opacity': 0.13 }))) },
    `<g transform="translate(-20 26) scale(1.025)">${figure}${eyes}${number % 2 ? smile : mouth}</g>`);
};

export default {
  rookie: portrait(4, 'c'), charmer: portrait(3, 'h'), counter: portrait(5, 'd'), night_owl: portrait(9, 's'), shark: portrait(7, 'd', true),
  grandmaster: portrait(11, 's', true),
};
