#pragma once

#include "App/Lobby/LobbyStep.h"
#include "App/Screens/BaseScreen.h"
#include "App/Session/RewardData.h"
#include "Core/Events/VSLScreenEvents.h"
#include "Features/Lobby/FtueModuleController.h"
#include "Features/Lobby/LobbyAmbience.h"
#include "Features/Lobby/LobbyWidgetsController.h"
#include "Features/SignIn/RegistrationRewardController.h"

namespace Vostrel {

// Where the player comes after the login and between tables. It starts in the steps of LobbyStart, each of which has
// some time: one that fails or never ends is passed over.
class LobbyScreen : public BaseScreen, public IVSLSubscriber {
 public:
  void OnCreated() override;
  void OnStart() override;
  void Initialize(const Boxed& data = {}) override;
  void OnReady() override;
  // Called when another screen replaces the lobby.
  void Clear() override;
  // A command of the rest of the game, or a record to show.
  void UpdateData(const Boxed& data = {}) override;
  void EnableUI(bool value = true, bool animate = false, Callback<> onCompletion = {}) override;
  void EnableTouch(bool value) override { _touchOverlay->SetActive(!value); }
  Node* GetView() override { return view.Get(); }
  std::optional<Vector3> NoticePlace() const override;
  void OnGotMessage(const IVSLMessage& message) override;
  static void Describe(Description<LobbyScreen>& d);

 private:
  // ---- The start
  Routine StartLobbyFlow();
  Routine Take(LobbyStart step);
  void PassOver(LobbyStart step);
  Routine ShowWidgets();
  void CheckInvitations();
  Routine GiveRegistrationReward();
  void EndRegistrationReward();
  Routine ShowAround();

  // ---- Its use
  void OnChooseTable(const VSLOnChooseTableFromDialogEvent& event) { ChooseTable(event.Type, event.IsQuick); }
  void ChooseTable(const std::string& gameType, bool isQuick);
  void ShowInvitations();
  void HideInvitations();
  void ShowFriendsRewards(bool areThere);
  Routine ShowCoupon(ClaimCouponData coupon);

  Ref<Node> view, viewUI, _touchOverlay, _cameraOverlayRoot, _topBarHolder, _noticePlace;
  Ref<LobbyAmbience> _ambience;
  Ref<LobbyWidgetsController> widgetsController;
  RoutineHandle _start;
  Tween _fade;
  std::unique_ptr<RegistrationRewardController> _registrationRewardController;
  std::int64_t _registrationReward = 0;  // still to be given
  std::unique_ptr<FtueModuleController> _ftueController;
  VSLReactiveObject<bool> _friendsRewards;  // the dot on the friends' button
};

}  // namespace Vostrel
