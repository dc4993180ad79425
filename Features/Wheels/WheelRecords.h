#pragma once

#include "Core/Economy/VSLPricingData.h"
#include "Core/Server/VSLBaseResponse.h"

// What the game server tells of its wheels, and what the client keeps of it.
namespace Vostrel {

struct WheelData {
  struct SliceData {
    std::string type;
    std::int64_t value = 0;
    static void Describe(Description<SliceData>& d);
  };
  std::int32_t spins = 0;  // free ones that the player has
  bool enabled = false;
  std::int64_t nextSpin = 0;  // seconds until the next free one
  float timeout = 0, spinDuration = 0;
  std::vector<std::int32_t> spinsMultipliers;
  std::vector<SliceData> slices;
  static void Describe(Description<WheelData>& d);
};

// "gotWheelData"
struct WheelDataResponse : VSLBaseResponse {
  WheelData wheel_data;
  static void Describe(Description<WheelDataResponse>& d);
};

// What a spin of any wheel brought.
struct WheelWinData {
  std::int64_t win = 0;
  std::int32_t extraSpins = 0, nextSpin = 0;
  std::int32_t index = -1;  // of the slice; an answer without it brings nothing
  static void Describe(Description<WheelWinData>& d);
};

// "gotWheel"
struct SpinWheelResponse : VSLBaseResponse {
  struct SpinData : WheelWinData {
    bool isFirstDailySpin = false;
    std::vector<std::int32_t> spinsMultipliers;
    static void Describe(Description<SpinData>& d);
  };
  std::optional<SpinData> spin_data;
  static void Describe(Description<SpinWheelResponse>& d);
};

// "get_golden_wheel_data"
struct GoldenWheelResponse : VSLBaseResponse {
  struct GoldenWheelData {
    std::int32_t goldenMultiplier = 0;  // what the offer promises on chips
    VSLCashierData cashier;             // sells the spin
    std::vector<WheelData::SliceData> slices;
    static void Describe(Description<GoldenWheelData>& d);
  };
  GoldenWheelData wheel_data;
  static void Describe(Description<GoldenWheelResponse>& d);
};

struct SpinGoldenWheelResponse : VSLBaseResponse {
  std::optional<WheelWinData> golden_spin_results;
  static void Describe(Description<SpinGoldenWheelResponse>& d);
};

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
