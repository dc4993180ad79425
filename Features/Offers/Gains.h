#pragma once

#include "App/Screens/HUDManager.h"
#include "Core/Economy/VSLCurrenciesService.h"

namespace Vostrel {

// Shows how what the player took arrives, `from` a node or the middle of the screen. It is credited here unless the
// server has told the balance already; at once, as the server's word may come before the table has made room to show it.
inline void ShowGain(const VSLBaseCurrencyData& gain, bool isCredited, Callback<> done = {}, const Node* from = nullptr) {
  const auto balances = VSLCurrenciesService::Instance();
  if (!isCredited) balances->TrySetCurrencyAmount(gain.type, balances->Balance(gain.type) + gain.value);
  const RewardShow show{.start = from ? std::optional(from->Position()) : std::nullopt, .updateCurrencyModel = false};
  if (Hud().IsInsideGame()) Hud().RewardCurrencyInGame(gain.type, gain.value, show, std::move(done));
  else Hud().RewardCurrency(gain.type, gain.value, show, std::move(done));
}

}  // namespace Vostrel
