// What players own, by the numbers that clients know.
export const Currency = { chips: 1, spins: 4, reboosts: 7, tickets: 8, diamonds: 10, golden_wheel: 11, btf: 13, elevator_tokens: 14, balls: 16 };

// What a new player is given.
export const welcome = {
  [Currency.chips]: 250000, [Currency.spins]: 3, [Currency.diamonds]: 40, [Currency.reboosts]: 3, [Currency.btf]: 2, [Currency.elevator_tokens]: 10,
};

export const balances = player =>
  Object.entries(player?.currencies ?? {}).map(([type, Amount]) => ({ CurrencyType: Number(type), Amount }));
