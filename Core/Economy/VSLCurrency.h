#pragma once

#include <map>

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// What the player owns in numbers. The names also stand in logs and analytics.
ENUMERATION(VSLCurrency, none, chips, xp, shield, spins, converted_shield, converted_chips, reboosts, tickets, chests, diamonds,
            golden_wheel, btf = 13, elevator_tokens, season_pass, balls, album_packs)

// The balances; a currency that the player never had is missing.
using VSLCurrenciesModel = std::map<VSLCurrency, std::int64_t>;

// A balance as the server sends it.
struct VSLCurrencyData {
  VSLCurrency CurrencyType = VSLCurrency::none;
  std::int64_t Amount = 0;
  static void Describe(Description<VSLCurrencyData>& d);
};

}  // namespace Vostrel
