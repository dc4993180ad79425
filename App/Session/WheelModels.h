#pragma once

#include "App/Server/LobbyResponses.h"

namespace Vostrel {

struct WheelModelBase {
  std::int64_t nextSpin = 0;  // seconds until the next free one
  float timeout = 0;
  std::optional<WheelWinData> winData;  // of the last spin
  float spinDuration = 9;               // seconds
  std::vector<WheelData::SliceData> slices;
};

struct LuckyWheelModel : WheelModelBase {
  bool enabled = false;
  std::vector<std::int32_t> spinsMultipliers;
  std::int32_t currentSpinMultiplier = 1;
};

struct GoldenWheelModel : WheelModelBase {
  std::int32_t goldenMultiplier = 0;
  std::optional<VSLCashierData> cashier;
};

}  // namespace Vostrel
