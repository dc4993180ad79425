#pragma once

#include "App/Screens/BaseScreen.h"
#include "Features/Lobby/BottomBarView.h"
#include "Features/Lobby/TableCarouselView.h"
#include "Features/SignIn/RegistrationRewardController.h"

namespace Vostrel {

// Where the player comes after the login and between tables. StartLobbyFlow is the order in which all of it appears.
class LobbyScreen : public BaseScreen {
 public:
  void OnCreated() override;
  void Initialize(const Boxed& data = {}) override;
  void UpdateData(const Boxed& data = {}) override;
  void EnableUI(bool value = true, bool animate = false, Callback<> onCompletion = {}) override;
  void EnableTouch(bool value) override { _touchOverlay->SetActive(!value); }
  Node* GetView() override { return view.Get(); }
  static void Describe(Description<LobbyScreen>& d);

 private:
  Routine StartLobbyFlow();
  Routine LoadContent();
  void ShowTables();
  void ShowBottomBar();
  Routine GiveRegistrationReward();
  bool IsFirstLobbyOpen() const { return lobbyOpenCount < 2; }

  static inline std::int32_t lobbyOpenCount = 0;  // in this run of the program

  Ref<Node> view, viewUI, _touchOverlay, _topBarHolder, _carouselHolder, _bottomBarHolder;
  BottomBarResponse _bottomBar;
  std::unique_ptr<RegistrationRewardController> _registrationRewardController;
};

}  // namespace Vostrel
