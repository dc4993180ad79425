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
  // Asking for it before the main scene is loaded creates it.
  static HUDManager& Instance();

  // ---- Screens
  // Loads the screen behind the loader and gives it the data. If it is the current screen already, it only gets the data.
  void ShowScreen(VSLScreensEnum type, const Boxed& data = {});
  void BackToLobby();  // from anywhere, at once; a lobby that is there loads anew
  VSLScreensEnum curScreenType = VSLScreensEnum::EMPTY, prevScreenType = VSLScreensEnum::EMPTY;
  Ref<BaseScreen> CurrentScreen() const { return curScreen; }
  bool IsLoadingScreen() const { return _loadingScene.IsRunning(); }  // until everybody has heard of the new one
  bool IsInsideGame() const { return curScreenType == VSLScreensEnum::GAME; }
  Callback<VSLScreensEnum> onSceneLoaded;
  Callback<> onBackToLobby;  // before the lobby loads; the table takes this as leaving

  // Every screen calls this when it starts.
  void SetScreen(BaseScreen& screen);

  // ---- The current screen
  // Hands data to the current screen if it is of that type; ALL means any.
  void UpdateScreen(VSLScreensEnum type, const Boxed& data = {});
  void EnableUI(bool value, bool animate = false, Callback<> onCompletion = {});
  bool UIEnabled() const { return _uiEnabled; }
  void EnableTouch(bool value);

  // Hides the loader although somebody still waits, so that a message or a question can be seen.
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
