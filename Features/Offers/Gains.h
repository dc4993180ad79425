#pragma once

#include "App/Screens/HUDManager.h"
#include "Core/Economy/VSLCurrenciesService.h"

namespace Vostrel {

// Shows how what the player took arrives, `from` a node or the middle of the screen. It is credited here unless the
// server has told the balance already.
inline void ShowGain(const VSLBaseCurrencyData& gain, bool isCredited, Callback<> done = {}, const Node* from = nullptr) {
  const RewardShow show{.start = from ? std::optional(from->Position()) : std::nullopt, .updateCurrencyModel = !isCredited};
  Hud().RewardCurrencyInGame(gain.type, gain.value, show, std::move(done));
}

}  // namespace Vostrel
