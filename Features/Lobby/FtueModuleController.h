#pragma once

#include "Features/Lobby/FtueLobbyView.h"
#include "Features/SignIn/ModuleControllerBase.h"

namespace Vostrel {

// The tour as the server configures it; it comes with the login.
struct LobbyFtueResponse {
  struct LobbyFtueStateConfiguration {
    LobbyFtueState type = LobbyFtueState::None;
    bool clickable = false;       // the player may leave the tour by using what it points at
    bool block_bg_click = false;  // a touch on the background doesn't go on
    static void Describe(Description<LobbyFtueStateConfiguration>& d);
  };
  std::vector<LobbyFtueStateConfiguration> steps;
  std::int32_t id = 0;
  static void Describe(Description<LobbyFtueResponse>& d);
};

struct FtueModuleInput {
  Ref<Node> FtueParent;
  FtueLobbyView::Elements ParticipantByStates;
  Ref<Node> Prefab;
  LobbyFtueResponse Response;
  std::function<bool(LobbyFtueState)> IsSkipped;  // when there is nothing to point at just now
};
struct FtueModuleOutput : ModuleResponseBase {};

// Shows a new player round the lobby, once. Who leaves before the end goes on with the next step another time.
class FtueModuleController : public ModuleControllerBase<FtueModuleInput, FtueModuleOutput> {
 public:
  static bool ShouldShowFTUE();
  // True while the tour is due or running, unless it points at this very element and lets it be used.
  static bool IsInTheWay(LobbyFtueState used);
  static void ExpectAgain() { _isOver = false; }
  // The step at which the tour goes on is kept on the device, but belongs to one player.
  static void ForgetLastStep();

  void StartBehaviour(FtueModuleInput input, Callback<const FtueModuleOutput&> onModuleFinished) override;
  void ClearModule() override;

 private:
  const LobbyFtueResponse::LobbyFtueStateConfiguration* Step() const;
  void ShowStep();
  void OnBackgroundClick();
  void OnElementClick();
  void Finish();
  void End();
  void CloseView();
  void TellAnalytics(bool isClickEvent) const;

  static inline bool _isOver = false;  // for this visit of the lobby
  static inline LobbyFtueState _clickable = LobbyFtueState::None;

  Ref<FtueLobbyView> _view;
  std::size_t _step = 0;
};

}  // namespace Vostrel
