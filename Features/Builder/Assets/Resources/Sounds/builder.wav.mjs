import { air, bell, brass, hump, knock, melody, mix, pitch, pluck, roomy, thump } from '../../../../../Tools/make_sounds.mjs';

export default {
  // Something comes down, lands a third of a second later, and shines.
  Builder_built: [-18, () => roomy(mix([[0, air(0.34, p => 2600 - 1900 * p, p => hump(p, 0.85)), 0.5], [0.33, thump(1.8), 2.2], [0.33, knock(120), 0.8], [0.36, knock(240), 0.3],
    ...melody(['C5', 'E5', 'G5', 'C6', 'E6'], 0.06, f => bell(f, 1)).map(([at, sound, gain]) => [at + 0.42, sound, (gain ?? 1) * 0.45])]))],
  // A whole place is complete.
  Builder_completed: [-17, () => roomy(mix([...melody(['G4', 'C5', 'E5', 'G5', 'C6'], 0.07, f => pluck(f, 1.1)),
    ...[['C4 E4 G4', 0.4, 0.18], ['F4 A4 C5', 0.62, 0.2], ['G4 C5 E5 G5 C3', 0.88, 1.1]].flatMap(([names, at, seconds]) => names.split(' ').map(name => [at, brass(pitch(name), seconds), 0.4])),
    [0.88, thump(2), 1.4], ...melody(['C6', 'E6', 'G6', 'C7'], 0.07, f => bell(f, 1.3)).map(([at, sound]) => [at + 0.95, sound, 0.3])]), 0.25)],
};
