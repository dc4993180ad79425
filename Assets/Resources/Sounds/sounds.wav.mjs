import { air, bell, brass, card, chip, chips, hump, knock, landing, mallet, melody, mix, pitch, pluck, roomy, sliding, swell, thump, tick } from '../../../Tools/make_sounds.mjs';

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
  gift: [-19, () => roomy(mix([[0, air(0.32, p => 500 + 3600 * p, p => hump(p, 0.75)), 0.55], [0.3, knock(420), 0.35],
    ...melody(['G5', 'B5', 'D6', 'G6', 'B6'], 0.055, f => bell(f, 1.1), i => 1 - i * 0.12).map(([at, sound, gain]) => [at + 0.3, sound, gain * 0.8]), [0.3, pluck(pitch('G4'), 0.8), 0.3]]))],
  Pack_tears: [-19, () => roomy(mix([[0, air(0.3, p => 1500 + 4800 * p, p => hump(p, 0.7)), 0.7], ...Array.from({ length: 26 }, (_, i) => [0.26 * (i / 26) ** 0.8, air(0.014, () => 2400 + 130 * i, p => (1 - p) ** 2), 0.9]), [0.27, thump(1), 0.5], ...melody(['G5', 'C6', 'E6'], 0.07, f => bell(f, 0.8), () => 0.3).map(([at, ...more]) => [at + 0.28, ...more])]))],
  Card_trembles: [-22, () => mix([[0, air(0.65, p => 300 + 2600 * p * p, p => p ** 1.5 * (1 - p ** 12)), 0.6], ...Array.from({ length: 13 }, (_, i) => [0.05 * i, knock(150 + 16 * i), 0.12 + 0.03 * i])])],
  Allin: [-17, () => roomy(mix([
    // A whole stack goes in, and then a heart beats in the silence.
    [0, sliding(0.5, 700, 1900), 0.9], ...chips(30, 0.55, 0.8).map(([at, sound, gain]) => [at, sound, gain * 0.75]), [0.5, thump(1.7), 1.5],
    ...[0.85, 1.03, 1.6, 1.78].flatMap((at, i) => [[at, thump(i % 2 ? 1.1 : 1.3), i % 2 ? 2 : 2.8], [at, knock(i % 2 ? 105 : 92), i % 2 ? 0.9 : 1.3]]),
    [0.6, air(1.4, p => 240 + 900 * p * p, p => p ** 2 * (1 - p ** 12)), 0.25], ...['D3', 'A3', 'Eb4'].map(name => [0.6, swell(pitch(name), 1.5), 0.24])]), 0.22)],
  Bet_and_call: [-19, () => mix([[0, sliding(0.13, 900, 2100), 0.3], [0.1, landing(1.05, 4)], [0.155, landing(0.98, 3), 0.75], [0.2, landing(1.01, 3), 0.5]])],
  Check: [-18, () => roomy(mix([[0, knock(165)], [0, thump(1), 0.5], [0.15, knock(152), 0.85], [0.15, thump(1.05), 0.4]]), 0.1)],
  Fold: [-23, () => mix([[0, sliding(0.3, 2100, 800), 0.9], [0.02, card(1800, 1100, 0.16), 0.6], [0.24, thump(0.8), 0.12]])],
  DrawingCard03: [-21, () => card(1900, 3600, 0.15)],
  DrawingCard04: [-22, () => card(2500, 4400, 0.105)],
  My_turn: [-19, () => roomy(mix([...melody(['D5', 'A5'], 0.13, f => mallet(f, 0.9)), ...melody(['D4', 'A4'], 0.13, f => bell(f, 1.1), () => 0.35), [0.26, bell(pitch('F#6'), 0.9), 0.16]]), 0.3)],
  timer_loop: [-25, () => mix([[0, tick(1500)], [0.5, tick(1150), 0.85]], 1)],
  Win: [-18, () => roomy(mix([...melody(['C5', 'E5', 'G5', 'C6'], 0.09, f => bell(f, 1)), ...chips(14, 0.7).map(([at, sound, gain]) => [at + 0.25, sound, gain * 0.35])]))],
  winner: [-17, () => roomy(mix([
    // Harp, brass, and the pot that comes over the cloth.
    ...melody(['C4', 'E4', 'G4', 'B4', 'C5', 'E5', 'G5', 'B5', 'C6'], 0.038, f => pluck(f, 1.1), i => 0.28 + i * 0.03),
    ...[['G4 C5 E5 C3', 0.36, 0.15], ['G4 C5 E5', 0.54, 0.12], ['A4 C5 F5 F3', 0.68, 0.3], ['B4 D5 G5 G3', 1, 0.3], ['C5 E5 G5 C6 C3', 1.34, 1.05]]
      .flatMap(([names, at, seconds]) => names.split(' ').map(name => [at, brass(pitch(name), seconds), 0.4])),
    [1.34, thump(2.2), 1.4], ...melody(['C6', 'E6', 'G6', 'C7'], 0.06, f => bell(f, 1.3)).map(([at, sound]) => [at + 1.36, sound, 0.26]),
    [0.7, sliding(0.7, 800, 2000), 0.4], ...chips(22, 0.9).map(([at, sound, gain]) => [at + 1.1, sound, gain * 0.34])]), 0.28)],
  Spin: [-21, () => mix([[0, air(1.6, p => 350 + 900 * hump(p, 0.3), p => hump(p, 0.25)), 0.9],
    ...Array.from({ length: 22 }, (_, i) => [0.05 + 1.5 * (i / 22) ** 1.6, tick(1700), 0.55])])],
  Spin_click: [-23, () => tick(1750)],
  Stop: [-20, () => roomy(mix([[0, knock(130)], [0.02, bell(pitch('G5'), 0.7), 0.45]]))],
  Jumping_chips_spin: [-20, () => mix([...chips(34, 1.5), ...melody(['G5', 'A5', 'B5', 'D6', 'E6', 'G6'], 0.2, f => mallet(f, 0.4), () => 0.5)])],
  Spin_Complete: [-18, () => roomy(mix([...melody(['G4', 'C5', 'E5', 'G5', 'C6'], 0.085, f => bell(f, 1.2)),
    ...['C5', 'E5', 'G5', 'C6'].map(name => [0.5, bell(pitch(name), 1.6), 0.6])]))],
  Spin_Music_full: [-22, wheelMusic],
  // One stack pushed forward, the bets drawn together to the pot, and a single chip coming down.
  Chips_slide: [-22, () => mix([[0, sliding(0.34, 800, 1700)], ...chips(5, 0.3).map(([at, sound, gain]) => [at, sound, gain * 0.28]), [0.32, landing(1.05, 3), 0.45]])],
  Chips_collect: [-19, () => mix([[0, sliding(0.42, 700, 2000), 0.7], ...chips(18, 0.5, 1.4).map(([at, sound, gain]) => [at + 0.06, sound, gain * 0.7]), [0.5, thump(1.4), 0.6]])],
  Chips_land: [-21, () => landing(1, 5)],
};
