// Random numbers from 0 to 1 that are the same for the same words.
export function seeded(...words) {
  let state = 0;
  for (const letter of words.join('/')) state = Math.imul(state ^ letter.codePointAt(0), 0x9E3779B1) ^ (state >>> 15);
  return () => {
    state = (state + 0x6D2B79F5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

// The random numbers for one purpose, such as "wheel". With a seed each run of the server draws the same.
export function chanceOf(practice, name) {
  const known = (practice.chances ??= {});
  return (known[name] ??= practice.settings.seed === undefined ? Math.random : seeded(practice.settings.seed, name));
}

export const oneOf = (list, random = Math.random) => list[Math.floor(random() * list.length)];
