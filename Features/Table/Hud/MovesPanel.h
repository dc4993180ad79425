#pragma once

#include "Engine/UI/TouchArea.h"
#include "Features/Table/BetControl.h"
#include "Features/Table/Hud/HudPanel.h"

namespace Vostrel {

// A button that chooses a move before the player's turn comes. A second press takes it back.
class WaitingButton : public Component {
 public:
  static void Describe(Description<WaitingButton>& d);
  void Set(const std::string& caption, bool isSelected, bool isInteractable = true);

 private:
  Ref<Button> button;
  Ref<Node> on;
  Ref<Text> label;
};

// The buttons for the player's moves: in his turn, and before it.
class MovesPanel : public HudPanel {
 public:
  static void Describe(Description<MovesPanel>& d);

  void Draw(const HudState& state) override;
  void BeginHand() override { _choice = {}; }
  void Hide() override;

  void ChooseEarly(EarlyMove move);
  void ClearEarlyChoice();
  // Called when the player's turn comes. True when a move that he chose before is played.
  bool PlayEarlyChoice();

  void OnStart() override;

 private:
  MoveOffer Offer() const;
  void DrawEarlyMoves();
  void Play(PlayerMove move);
  Routine PlayLater(PlayerMove move, GameModel::Turn turn);
  void OnCheckClick() { Play({Move::Check}); }
  void OnCallClick() { Play({Move::Call, Offer().toCall}); }
  void OnFoldClick() { Play({Move::Fold}); }
  void OnWaitingCheckFoldClick() { ChooseEarly(EarlyMove::CheckOrFold); }
  void OnWaitingCheckClick() { ChooseEarly(Offer().checkOrCall); }
  void OnCallAnyButtonClicked() { ChooseEarly(Offer().callAny); }

  Ref<Node> playerTurnPanel, othersTurnPanel, checkButton, callButton;
  Ref<Text> callLabel;
  Ref<BetControl> betControl;
  Ref<WaitingButton> waitingCheckFoldButton, waitingCheckButton, waitingCallAnyButton;
  Ref<TouchPause> pause;
  EarlyChoice _choice;
  RoutineHandle _playingLater;
  GameModel::Turn _playedTurn;    // that _playingLater answers
  std::int64_t _drawnToCall = 0;  // what the player agrees to when he chooses to call
};

}  // namespace Vostrel
