import { air, bell, brass, card, chip, chips, hump, knock, mallet, melody, mix, pitch, pluck, roomy, tick } from '../../../Tools/make_sounds.mjs';

function wheelMusic() {
  const beat = 60 / 112, bar = 4 * beat, parts = [];
  const chords = [['C3', 'E4', 'G4', 'C5'], ['A2', 'E4', 'A4', 'C5'], ['F2', 'F4', 'A4', 'C5'], ['G2', 'D4', 'G4', 'B4'],
    ['C3', 'E4', 'G4', 'C5'], ['E3', 'E4', 'G4', 'B4'], ['F2', 'F4', 'A4', 'D5'], ['G2', 'F4', 'G4', 'B4']];
  const tunes = ['G5 E5 C5 E5 G5 - A5 -', 'E5 C5 A4 C5 E5 - C5 -', 'F5 A5 C6 A5 F5 - A5 -', 'G5 B5 D6 B5 G5 - - -',
    'C6 G5 E5 G5 C6 - B5 -', 'B5 G5 E5 G5 B5 - G5 -', 'A5 F5 D5 F5 A5 - D6 -', 'B5 G5 F5 D5 G5 - - -'];
  chords.forEach(([bass, ...upper], i) => {
    const at = i * bar;
    for (const [when, octave] of [[0, 1], [1.5, 1], [2, 2], [3, 1]]) parts.push([at + when * beat, pluck(pitch(bass) * octave, 0.7), 0.9]);
    for (const when of [1, 2.5, 3.5]) for (const name of upper) parts.push([at + when * beat, pluck(pitch(name), 0.35), 0.22]);
    tunes[i].split(' ').forEach((name, k) => name === '-' || parts.push([at + k * beat / 2, mallet(pitch(name), 0.6), 0.42]));
    for (let k = 0; k < 8; k++) parts.push([at + k * beat / 2, air(0.05, () => 5200, p => (1 - p) ** 3), k % 2 ? 0.3 : 0.14]);
    for (const when of [0, 2]) parts.push([at + when * beat, knock(95), 0.5]);
  });
  return mix(parts, chords.length * bar);
}

export default {
  Click_bt: [-22, () => mix([[0, mallet(820, 0.12), 0.7], [0, tick(1900), 0.5]])],
  Alert: [-20, () => roomy(mix(melody(['E5', 'B5'], 0.14, f => bell(f, 0.8))))],
  select: [-23, () => mix([[0, mallet(pitch('E5'), 0.12)], [0.045, mallet(pitch('B5'), 0.16), 0.8]])],
  Levers_Sliders: [-24, () => mix([0, 0.03, 0.058].map((at, i) => [at, tick(1300 + 150 * i), 0.8]))],
  Hay_bt: [-20, () => roomy(mix(melody(['G4', 'E5', 'G5'], 0.09, f => mallet(f, 0.5))))],
  gift: [-20, () => roomy(mix(melody(['C5', 'E5', 'G5', 'B5', 'D6', 'G6'], 0.065, f => bell(f, 0.9), i => 1 - i * 0.08)))],
  Allin: [-18, () => roomy(mix([[0, air(0.45, p => 500 + 1800 * p, p => hump(p, 0.8)), 0.7], ...chips(26, 0.6, 0.8), [0.42, knock(90), 1.6]]), 0.15)],
  Bet_and_call: [-20, () => mix([[0, chip(1.05)], [0.055, chip(), 0.8], [0.1, chip(0.95), 0.6]])],
  Check: [-19, () => mix([[0, knock(170)], [0.13, knock(160), 0.85]])],
  Fold: [-24, () => card(1500, 600, 0.28)],
  DrawingCard03: [-23, () => card(1700, 3600, 0.16)],
  DrawingCard04: [-23, () => card(2000, 4200, 0.13)],
  My_turn: [-20, () => roomy(mix(melody(['A4', 'D5', 'F#5'], 0.1, f => bell(f, 1))))],
  timer_loop: [-25, () => mix([[0, tick(1500)], [0.5, tick(1150), 0.85]], 1)],
  Win: [-18, () => roomy(mix([...melody(['C5', 'E5', 'G5', 'C6'], 0.09, f => bell(f, 1)), ...chips(14, 0.7).map(([at, sound, gain]) => [at + 0.25, sound, gain * 0.35])]))],
  winner: [-18, () => roomy(mix([
    ...[['C5 E4 C3', 0, 0.14], ['C5 E4 C3', 0.16, 0.14], ['C5 E4 C3', 0.32, 0.14], ['E5 G4 C3', 0.48, 0.34], ['D5 G4 G3', 0.84, 0.14],
      ['G5 E5 C5 C3', 1, 1.1]].flatMap(([names, at, seconds]) => names.split(' ').map(name => [at, brass(pitch(name), seconds), 0.5])),
    ...melody(['C6', 'E6', 'G6', 'C7'], 0.07, f => bell(f, 1)).map(([at, sound]) => [at + 1.05, sound, 0.3])]))],
  Spin: [-21, () => mix([[0, air(1.6, p => 350 + 900 * hump(p, 0.3), p => hump(p, 0.25)), 0.9],
    ...Array.from({ length: 22 }, (_, i) => [0.05 + 1.5 * (i / 22) ** 1.6, tick(1700), 0.55])])],
  Spin_click: [-23, () => tick(1750)],
  Stop: [-20, () => roomy(mix([[0, knock(130)], [0.02, bell(pitch('G5'), 0.7), 0.45]]))],
  Jumping_chips_spin: [-20, () => mix([...chips(34, 1.5), ...melody(['G5', 'A5', 'B5', 'D6', 'E6', 'G6'], 0.2, f => mallet(f, 0.4), () => 0.5)])],
  Spin_Complete: [-18, () => roomy(mix([...melody(['G4', 'C5', 'E5', 'G5', 'C6'], 0.085, f => bell(f, 1.2)),
    ...['C5', 'E5', 'G5', 'C6'].map(name => [0.5, bell(pitch(name), 1.6), 0.6])]))],
  Spin_Music_full: [-22, wheelMusic],
};
