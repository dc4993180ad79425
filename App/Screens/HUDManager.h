#pragma once

#include "App/Screens/BaseScreen.h"
#include "App/Screens/HUDRewards.h"
#include "App/Screens/Loading.h"
#include "Core/Events/VSLScreenEvents.h"

namespace Vostrel {

// Switches between the screens, each of which is a scene, and passes on what concerns the current one's interface.
// Rewards and costs go through it too.
class HUDManager : public HUDRewards {
 public:
  static void Describe(Description<HUDManager>& d);
  // Whoever asks before the main scene is there gets it early.
  static HUDManager& Instance();

  // ---- Screens
  // The new screen comes behind the loader and is given the data. The current one is only told of them.
  void ShowScreen(VSLScreensEnum type, const Boxed& data = {});
  void BackToLobby();  // from anywhere, at once; a lobby that is there loads anew
  VSLScreensEnum curScreenType = VSLScreensEnum::EMPTY, prevScreenType = VSLScreensEnum::EMPTY;
  Ref<BaseScreen> CurrentScreen() const { return curScreen; }
  bool IsInsideGame() const { return curScreenType == VSLScreensEnum::GAME; }
  Callback<VSLScreensEnum> onSceneLoaded;
  Callback<> onBackToLobby;  // before it loads: who still sits at a table has left it

  // Every screen calls this when it starts.
  void SetScreen(BaseScreen& screen);

  // ---- The current screen
  // Only while it is of that type; ALL is always.
  void UpdateScreen(VSLScreensEnum type, const Boxed& data = {});
  void EnableUI(bool value, bool animate = false, Callback<> onCompletion = {});
  bool UIEnabled() const { return _uiEnabled; }
  void EnableTouch(bool value);

  // Takes the loader away, whoever still waits: for who has something to show or to ask.
  void ClearLoader();

  void OnCreated() override;

 private:
  Routine LoadScreen(std::string sceneName, bool replacesAnother);

  static inline Ref<HUDManager> _instance;

  Ref<BaseScreen> curScreen;
  Boxed _data;  // of the last ShowScreen, for a screen that is still to come
  bool _uiEnabled = true;
  RoutineHandle _loadingScene;
  std::optional<Loading> _loading;  // until the next screen is ready
};

inline HUDManager& Hud() { return HUDManager::Instance(); }

}  // namespace Vostrel
