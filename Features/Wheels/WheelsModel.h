#pragma once

#include "App/Session/AwayManager.h"
#include "Core/Base/VSLSingleton.h"
#include "Core/Events/VSLScreenEvents.h"
#include "Features/Wheels/WheelRecords.h"

namespace Vostrel {

// What the client knows of the lucky and the golden wheel, and the time to the next free spin.
class WheelsModel : public VSLSingleton<WheelsModel> {
 public:
  static void Describe(Description<WheelsModel>& d);

  std::shared_ptr<LuckyWheelModel> luckyWheelData;
  std::shared_ptr<Vostrel::GoldenWheelModel> GoldenWheelModel;
  Callback<> OnCreatedWheelData, OnCreatedGoldenWheelData;
  Callback<> onSpinWheel, onSpinRefused;
  Callback<> OnNoGoldenWheel;  // there is none to offer

  void CreateLuckyWheelData(const WheelData& wheel);
  void UpdateWheelData(const SpinWheelResponse::SpinData& spin);
  void CreateGoldenWheelData(const GoldenWheelResponse& response);
  void UpdateGoldenWheelData(const WheelWinData& spin);
  void ClearLuckyWheelCounter() { _luckyWheelCounter.Stop(); }
  std::int64_t SecondsToFreeSpin() const;

  void Init() override;

 private:
  Routine LuckyWheelCounter();
  void SetNextFreeSpin(std::int64_t seconds);
  void RestartLuckyWheelCounter();
  void SetLuckyWheelNotification() const;
  void OnAway(const VSLOnAwayEvent& event);
  void OnReconnected();
  void Forget();

  RoutineHandle _luckyWheelCounter;
  std::int64_t _freeSpinAt = 0;  // by the server's clock
};

inline WheelsModel& Wheels() { return *WheelsModel::Instance(); }

}  // namespace Vostrel
