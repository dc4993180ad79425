#pragma once

#include "Dravik/Scripts/BaseScreen.h"

namespace Vostrel {

// Knows the current screen and passes on what concerns its interface.
class HUDManager : public Component {
 public:
  // None before the boot has made it.
  static Ref<HUDManager> Instance() { return _instance; }

  // Every screen calls this when it wakes.
  void SetScreen(BaseScreen& screen);
  void EnableUI(bool value, bool animate = false, Callback<> onCompletion = {});
  bool UIEnabled() const { return _uiEnabled; }
  void ClearLoader() {}

  void OnCreated() override;

 private:
  static inline Ref<HUDManager> _instance;

  Ref<BaseScreen> curScreen;
  bool _uiEnabled = true;
};

}  // namespace Vostrel
