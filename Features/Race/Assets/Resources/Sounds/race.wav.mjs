import { air, bell, brass, hump, knock, mallet, melody, mix, pitch, pluck, roomy, thump } from '../../../../../Tools/make_sounds.mjs';

// A gallop that rises to the finish.
function run() {
  const beat = 0.15, parts = [];
  const tune = 'G4 G4 C5 C5 E5 E5 C5 E5 A4 A4 D5 D5 F5 F5 D5 F5 B4 B4 E5 E5 G5 G5 E5 G5 C5 E5 G5 C6 G5 C6 E6 C6'.split(' ');
  tune.forEach((name, i) => {
    parts.push([i * beat, pluck(pitch(name), 0.35), 0.5], [i * beat, mallet(pitch(name), 0.2), 0.25]);
    if (i % 4 !== 1) parts.push([i * beat, knock(i % 4 ? 210 : 130), 0.35]);
    if (i % 2 === 0) parts.push([i * beat, air(0.16, p => 700 + 900 * p, p => hump(p, 0.2)), 0.3]);
  });
  return mix(parts, tune.length * beat + 0.4);
}

export default {
  race_water: [-34, () => mix(Array.from({ length: 8 }, (_, i) => [i * 0.75, air(1.5, p => 420 + 260 * hump(p, 0.4) + 40 * (i % 3), p => hump(p, 0.5)), 0.6 + 0.1 * (i % 3)]), 6)],
  race_countdown: [-20, () => roomy(mix([...[0, 0.55, 1.1].map(at => [at, mallet(pitch('A4'), 0.4)]), [1.65, brass(pitch('A5'), 0.5), 0.6], [1.65, bell(pitch('A5'), 0.8), 0.5]]))],
  race_run: [-20, run],
  race_lost: [-20, () => roomy(mix([...melody(['G4', 'E4', 'C4'], 0.2, f => pluck(f, 0.8)), [0.6, thump(0.9), 0.5]]))],
};
