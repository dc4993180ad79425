// A small synthesiser. A module of sounds (*.wav.mjs) default-exports an object of name to [level, make]: how loud the
// sound is at its loudest, in decibels below the limit, and a function that gives its samples.
const RATE = 32000;
const { PI, sin, cos, exp, min, max, abs, round } = Math;
const note = semitonesFromA4 => 440 * 2 ** (semitonesFromA4 / 12);
// Note names: C4, F#5, Bb3.
export const pitch = name => {
  const [, letter, sign, octave] = /^([A-G])([#b]?)(\d)$/.exec(name);
  return note({ C: -9, D: -7, E: -5, F: -4, G: -2, A: 0, B: 2 }[letter] + (sign === '#') - (sign === 'b') + 12 * (octave - 4));
};

// The same sounds come out of every run.
let seed = 1;
const random = (from = 0, to = 1) => {
  seed = (seed * 48271) % 2147483647;
  return from + (to - from) * (seed / 2147483647);
};

// ---- Sounds are lists of samples; each of these gives one.

const render = (seconds, sample) => Float64Array.from({ length: round(seconds * RATE) }, (_, i) => sample(i / RATE, i));

// [[start, sound, gain], ...] heard together
export function mix(parts, seconds) {
  const length = seconds ? round(seconds * RATE) : max(...parts.map(([at, sound]) => round(at * RATE) + sound.length));
  const out = new Float64Array(length);
  for (const [at, sound, gain = 1] of parts) {
    const start = round(at * RATE);
    // What rings on beyond the end of a loop is heard at its beginning.
    for (let i = 0; i < sound.length; i++) if (seconds || start + i < length) out[(start + i) % length] += sound[i] * gain;
  }
  return out;
}

// Sine waves: [frequency, level, seconds to fall to a third]
const ringing = (partials, seconds, attack = 0.002) => render(seconds, t =>
  min(1, t / attack, (seconds - t) / 0.02) * partials.reduce((sum, [f, level, decay]) => sum + level * exp(-t / decay) * sin(2 * PI * f * t), 0));

export const bell = (f, seconds = 1) => ringing(
  [[f, 1, seconds / 4], [f * 2.01, 0.4, seconds / 6], [f * 3.02, 0.18, seconds / 10], [f * 5.4, 0.07, seconds / 18]], seconds);

export const mallet = (f, seconds = 0.5) => ringing([[f, 1, seconds / 5], [f * 3.98, 0.25, 0.03], [f * 9.2, 0.06, 0.012]], seconds);

export const pluck = (f, seconds = 0.6) => render(seconds, t => {
  let sum = 0;
  for (let h = 1; h <= 6; h++) sum += sin(2 * PI * f * h * t) / h ** 1.4 * exp(-t * (3 + 2.5 * h));
  return sum * min(1, t / 0.003) * min(1, (seconds - t) / 0.05);
});

export const brass = (f, seconds) => render(seconds, t => {
  const swell = min(1, t / 0.04) * min(1, (seconds - t) / 0.08), bend = 0.004 * sin(2 * PI * 5.2 * t) * min(1, t * 2);
  let sum = 0;
  for (let h = 1; h <= 9; h++) sum += sin(2 * PI * f * h * t + h * bend * 20) / h * exp(-h * (0.32 - 0.12 * swell));
  return sum * swell;
});

// Low strings that grow louder and tremble.
export const swell = (f, seconds) => render(seconds, t => {
  let sum = 0;
  for (let h = 1; h <= 7; h++) sum += sin(2 * PI * f * h * t + 0.1 * h * sin(2 * PI * 5.5 * t)) / h ** 1.5;
  return sum * (t / seconds) ** 1.6 * (0.8 + 0.2 * sin(2 * PI * 11 * t)) * min(1, (seconds - t) / 0.06);
});

// Noise around a frequency that may move; `wide` is the band's width as a part of it.
export function air(seconds, frequency, loudness, wide = 0.8) {
  let low = 0, band = 0;
  return render(seconds, t => {
    const g = 2 * sin(PI * min(0.2, frequency(t / seconds) / RATE));
    const high = random(-1, 1) - low - wide * band;
    band += g * high;
    low += g * band;
    return band * loudness(t / seconds);
  });
}

export const hump = (p, peak = 0.5) => p < peak ? sin(PI / 2 * p / peak) ** 2 : cos(PI / 2 * (p - peak) / (1 - peak)) ** 2;

// Things that one can touch. What rings is given as [frequency, level, seconds to fall to a third]; what is struck adds
// the short noise of the touch itself.
const struck = (modes, seconds, touch, colour) => mix([[0, ringing(modes, seconds, 0.0004)], [0, air(touch, () => colour, p => (1 - p) ** 2.5), 0.8]]);

// Clay rings dull and short; each chip is a little different.
export const chip = (size = 1) => struck([[1320, 0.5, 0.008], [2870, 1, 0.0095], [3960, 0.75, 0.0075], [5480, 0.5, 0.005], [7900, 0.25, 0.003]]
  .map(([f, level, decay]) => [f / size * random(0.95, 1.05), level * random(0.7, 1.2), decay * random(0.8, 1.3)]), 0.07, 0.006, 5600);

// The cloth and the wood below it, when something lands there.
export const thump = (weight = 1) => mix([
  [0, render(0.14, t => sin(2 * PI * (118 / weight * t + 0.5 * (1 - exp(-t / 0.012)))) * exp(-t / 0.024) * min(1, t / 0.0015))],
  [0, air(0.05, () => 420, p => (1 - p) ** 3), 0.55]]);

// A chip that falls: it hits, springs up and comes to rest, ever quicker.
export const landing = (size = 1, springs = 4) => {
  const parts = [[0, thump(size), 0.55]];
  for (let i = 0, at = 0, pause = random(0.05, 0.07); i < springs; i++, at += pause, pause *= 0.58) parts.push([at, chip(size * random(0.97, 1.03)), 0.62 ** i]);
  return mix(parts);
};

// Something pushed over cloth: a soft hiss that trembles as the threads catch.
export const sliding = (seconds, from, to) => {
  const hiss = air(seconds, p => from + (to - from) * p, p => hump(p, 0.3), 1.1), soft = min(1, 5 * max(from, to) / RATE);
  let catchy = 0, dull = 0;
  return hiss.map(sample => {
    catchy += 0.02 * (random(-1, 1) - catchy);
    dull += soft * (sample - dull);
    return 1.6 * dull * (0.6 + 3.2 * abs(catchy));
  });
};

export const knock = f => mix([
  [0, render(0.16, t => sin(2 * PI * (f * t + 6 * exp(-t / 0.01) * 0.02)) * exp(-t / 0.03) * min(1, t / 0.001))],
  [0, ringing([[f * 2.7, 0.35, 0.012], [f * 4.9, 0.2, 0.007]], 0.08, 0.0005)],
  [0, air(0.02, () => 1400, p => (1 - p) ** 2), 0.5]]);

export const tick = f => mix([[0, ringing([[f, 1, 0.006], [f * 2.4, 0.4, 0.004]], 0.05, 0.0004)], [0, air(0.006, () => 3500, p => 1 - p), 0.3]]);

// Stiff paper: it brushes along the pack, bends and snaps flat.
export const card = (from, to, seconds) => mix([
  [0, sliding(seconds, from, to), 0.8],
  [seconds * 0.62, air(0.028, p => 5200 - 2600 * p, p => (1 - p) ** 3), 1.1],
  [seconds * 0.62, ringing([[310, 0.5, 0.012], [640, 0.3, 0.008], [1450, 0.22, 0.005]], 0.06, 0.0006), 0.7],
  [seconds * 0.62 + 0.012, render(0.05, t => random(-1, 1) * (0.5 + 0.5 * sin(2 * PI * 170 * t)) * exp(-t / 0.014)), 0.16]]);

export const chips = (count, seconds, thin = 1) => Array.from({ length: count }, (_, i) =>
  [seconds * (i / count) ** thin + random(0, 0.015), chip(random(0.9, 1.15)), random(0.45, 1)]);

export const melody = (names, step, play, gain = () => 1) => names.map((name, i) => [i * step, play(pitch(name), i), gain(i)]);

// Echoes of a small room.
export const roomy = (sound, part = 0.25) => mix([[0, sound], ...[0.031, 0.047, 0.071, 0.103, 0.149, 0.211].map((at, i) => [at, sound, part * 0.72 ** i])]);

// ---- Files

// Brings the loudest twentieth of a second to the wanted level; peaks stay clear of the limit.
function level(samples, decibels) {
  const window = round(RATE / 20);
  let sum = 0, loudest = 0;
  samples.forEach((sample, i) => {
    sum += sample ** 2 - (i >= window ? samples[i - window] ** 2 : 0);
    loudest = max(loudest, sum / window);
  });
  const peak = samples.reduce((most, sample) => max(most, abs(sample)), 0);
  const gain = min(10 ** (decibels / 20) / loudest ** 0.5, 0.7 / peak);
  return samples.map(sample => sample * gain);
}

function wav(samples) {
  const bytes = Buffer.alloc(44 + samples.length * 2);
  bytes.write('RIFF', 0);
  bytes.writeUInt32LE(bytes.length - 8, 4);
  bytes.write('WAVEfmt ', 8);
  [16, RATE, RATE * 2, samples.length * 2].forEach((value, i) => bytes.writeUInt32LE(value, [16, 24, 28, 40][i]));
  [1, 1, 2, 16].forEach((value, i) => bytes.writeUInt16LE(value, [20, 22, 32, 34][i]));
  bytes.write('data', 36);
  samples.forEach((sample, i) => bytes.writeInt16LE(round(sample * 32767), 44 + i * 2));
  return bytes;
}

export function makeSound(name, [decibels, make]) {
  seed = 1 + [...name].reduce((sum, letter) => sum * 31 % 1e6 + letter.charCodeAt(0), 7);
  return wav(level(make(), decibels));
}
