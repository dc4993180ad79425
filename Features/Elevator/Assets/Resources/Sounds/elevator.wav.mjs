import { air, bell, hump, knock, melody, mix, pitch, roomy, sliding, swell, thump } from '../../../../../Tools/make_sounds.mjs';

export default {
  Elevator_bell: [-20, () => roomy(mix(melody(['E6', 'C6'], 0.22, f => bell(f, 1.2))), 0.3)],
  Elevator_doors: [-21, () => mix([0, 0.26, 0.5].flatMap(at => [[at, sliding(0.24, 500, 1400), 0.8], [at + 0.22, knock(120), 0.5]]))],
  // A gust out of the shaft, and somebody who enjoys it.
  Elevator_ghost: [-18, () => roomy(mix([[0, air(1.3, p => 380 + 700 * hump(p, 0.3), p => hump(p, 0.2)), 0.8], [0, thump(1.6), 0.8],
    ...['A3', 'Eb4', 'C5'].map((name, i) => [0.05 + i * 0.06, swell(pitch(name), 1.1), 0.4])]), 0.35)],
};
