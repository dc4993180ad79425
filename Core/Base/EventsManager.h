/*
 * Lets code raise and hear events without knowing each other. Listeners add themselves to the
 * callbacks of the one shared instance, and the static functions invoke the callback that matches
 * their name, passing their argument on.
 */
#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// Events of older screens. New ones go over the bus.
class EventsManager : public Component {
 public:
  // Set in OnCreated. The static functions below go through it, so a component of this type has to
  // be created before the first event is raised.
  static inline Ref<EventsManager> instance;

  Callback<> ErrorUpdate, CheckExtraData, BalanceUpdate, DailyBonusSpinComplete;
  Callback<std::string> GameStatusUpdate, GamePotSumUpdate;  // status, amount
  Callback<std::int32_t> GameStartRun, GameStartsIn, GameEndsIn;

  static void OnErrorUpdate() { instance->ErrorUpdate.SafeInvoke(); }
  static void OnCheckExtraData() { instance->CheckExtraData.SafeInvoke(); }
  static void OnBalanceUpdate() { instance->BalanceUpdate.SafeInvoke(); }
  static void OnDailyBonusSpinComplete() { instance->DailyBonusSpinComplete.SafeInvoke(); }
  static void OnGameStatusUpdate(const std::string& status) { instance->GameStatusUpdate.SafeInvoke(status); }
  static void OnGamePotSumUpdate(const std::string& amount) { instance->GamePotSumUpdate.SafeInvoke(amount); }
  static void OnGameStartRun(std::int32_t startFrom) { instance->GameStartRun.SafeInvoke(startFrom); }
  static void OnGameStartsIn(std::int32_t startsIn) { instance->GameStartsIn.SafeInvoke(startsIn); }
  static void OnGameEndsIn(std::int32_t endsIn) { instance->GameEndsIn.SafeInvoke(endsIn); }

  void OnCreated() override;
  static void Describe(Description<EventsManager>& d);
};

}  // namespace Vostrel
