#pragma once

#include "Core/Services/Events/VSLScreenEvents.h"
#include "Dravik/Scripts/BaseScreen.h"
#include "Dravik/Scripts/HUDRewards.h"

namespace Vostrel {

// Knows the current screen and passes on what concerns its interface. Rewards and costs go through it too.
class HUDManager : public HUDRewards {
 public:
  // None before the boot has made it.
  static Ref<HUDManager> Instance() { return _instance; }

  // Every screen calls this when it wakes.
  void SetScreen(BaseScreen& screen);
  void EnableUI(bool value, bool animate = false, Callback<> onCompletion = {});
  bool UIEnabled() const { return _uiEnabled; }
  void ShowLoader() {}
  void ClearLoader() {}

  VSLScreensEnum curScreenType = VSLScreensEnum::EMPTY;
  void ShowScreen(VSLScreensEnum type, const Boxed& data = {}) { curScreenType = type; }
  // Only while it is the current one; ALL is always.
  void UpdateScreen(VSLScreensEnum type, const Boxed& data = {});
  void BackToLobby(bool force = false) { ShowScreen(VSLScreensEnum::LOBBY); }

  void OnCreated() override;

 private:
  static inline Ref<HUDManager> _instance;

  Ref<BaseScreen> curScreen;
  bool _uiEnabled = true;
};

}  // namespace Vostrel
