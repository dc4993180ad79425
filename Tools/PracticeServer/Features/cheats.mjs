// What testers ask for in the developer console.
const change = {
  currency_add: (owned, amount) => owned + amount,
  currency_subtract: (owned, amount) => Math.max(0, owned - amount),
  currency_set: (owned, amount) => amount,
};

export const events = {
  cheats({ cheat_type: type, currency_type: currency, currency_amount: amount }, { player }) {
    const works = Boolean(player && change[type] && currency > 0 && Number(amount) > 0);
    if (works) player.currencies[currency] = change[type](player.currencies[currency] ?? 0, Number(amount));
    return { cheats: works };
  },
};
