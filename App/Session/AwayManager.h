#pragma once

#include "Core/Base/VSLSingleton.h"
#include "Core/Events/VSLScreenEvents.h"
#include "Engine/Data/DateTime.h"

namespace Vostrel {

struct VSLOnAwayEvent : IVSLEvent {};

// The player is back. It isn't raised while the game is closed for maintenance or an update.
struct VSLOnBackFromAwayEvent : IVSLEvent {
  explicit VSLOnBackFromAwayEvent(std::int32_t seconds) : Seconds(seconds) {}
  std::int32_t Seconds;
};

// Tells when the player leaves the game for something else on his phone, and reminds him to come back.
class AwayManager : public VSLSingleton<AwayManager> {
 public:
  static void Describe(Description<AwayManager>& d);

  void Init() override;
  void OnApplicationPause(bool isPaused) override;

 private:
  void OnAway();
  void OnBack();

  DateTime _since = DateTime::UtcNow();
};

}  // namespace Vostrel
