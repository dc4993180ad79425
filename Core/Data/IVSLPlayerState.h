#pragma once

#include <optional>

#include "Core/Economy/VSLCurrency.h"

namespace Vostrel {

// What the framework knows of the player. The game's own state store implements it.
class IVSLPlayerState {
 public:
  virtual ~IVSLPlayerState() = default;

  // The player's id; empty before the login.
  virtual std::string PlayerId() const = 0;
  // The balances; null before the login. Changed through VSLCurrenciesService alone.
  virtual VSLCurrenciesModel* CurrenciesModel() { return nullptr; }
  // Which steps of a feature's tutorial are done, as bits; none when nothing is known of the feature.
  virtual std::optional<std::int32_t> FtueState(const std::string& feature) const = 0;
  virtual void TryUpdateFeatureFTUEState(const std::string& feature, std::int32_t bits) = 0;

  // The game's state store; none while there isn't one.
  static inline Ref<IVSLPlayerState> Current;
};

}  // namespace Vostrel
