#pragma once

#include "Core/Dialogs/VSLDialogOf.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Input/Handlers.h"
#include "Engine/UI/Text.h"
#include "Features/BetOnFlop/BTFBets.h"
#include "Features/BetOnFlop/BTFInfoScreen.h"

namespace Vostrel {

// One line of the board, with what lies on it.
class BTFBetButton : public Component {
 public:
  static void Describe(Description<BTFBetButton>& d);
  void Initialize(const BetButtonParams& line);
  void Draw(const SingleBet& bet);

  Ref<Button> BetButton;
  std::int32_t Id = 0;

 private:
  Ref<Text> BetTypeText, BetLineText, LiveBetText, freeBetText;
  Ref<Node> Highlighter, LiveBetElement, freeBetHolder;
};

// Bet the flop's dialog lies where the flop will: minimized as a tab at the screen's edge, or as the whole betting board.
// A tap or a swipe changes between the two. Once the flop is open, the result is shown beside it.
class BTFMiniGameView : public VSLDialogOf<BTFMiniGameData>, public IDrag {
 public:
  static void Describe(Description<BTFMiniGameView>& d);
  void PerformBackAction() override {}

  // ---- The board
  void Draw(BTFBets& bets, const BTFBetAmountController& stake);
  void FlyChip(const BTFBets::SingleUserAction& bet);  // from the player to the line
  void SetVisualsEnabled(bool isEnabled);
  bool IsMinimized() const { return _isViewMinimized; }
  void MiniMaxiAutomatic(bool isMinimized);
  bool TryToggleView();  // on the player's wish
  void TakeAway();       // board and tab leave, as betting is over
  void CloseInfoScreen() { infoScreen->CloseInfoScreen(); }

  // ---- Reminders
  Routine DoShake();
  Routine ShowMaximizeTooltip();

  // ---- Results
  void SetBetsAcceptedText(const std::string& text);
  float ShowConsecutiveWins(const std::vector<BTFSingleResult>& wins);  // returns how many seconds it takes
  float ShowLose();
  void Leave();  // slides away, and closes

  Callback<std::int32_t> OnBetButtonClickedAction;  // with the line's id
  Callback<> OnUndoButtonAction, OnIncreaseAction, OnDecreaseAction;
  Callback<bool> OnMiniMaxiButtonClicked;  // with whether the view is minimized now
  Callback<const std::string&> OnSawFtue;
  Callback<> OnDialogCloseAction;  // the dialog has gone, whoever closed it

  bool WantsDrag(Vector2 movement) const override { return std::abs(movement.x) > std::abs(movement.y); }
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  void OnCreated() override;
  void OnDisabled() override;

 private:
  void Show(const BTFMiniGameData& data) override;
  void OnBetButtonPressed(std::int32_t line);
  void OnUndoButtonClicked();
  void Arrange();  // slides board and tab to where they belong now
  Routine MakeWayForNotices();
  void Slide(Node& part, float to, Ease ease);
  // Shows a step of the tutorial, unless the player has seen it.
  bool Teach(std::int32_t step, const std::string& name, Node& bubble);
  Routine ShowWins(std::vector<BTFSingleResult> wins);

  std::vector<Ref<BTFBetButton>> betButtons;
  Ref<Node> board, tab, clickBlocker, tooltip, undoButtonTooltip, chip, playerPositionOnTable, freeBetHolder, standardBetHolder, coins;
  Ref<BTFInfoScreen> infoScreen;
  Ref<Text> betUnitText, freeBetInfoText, freeBetCountText, betsAcceptedText, winResultText, winResultMultipliers, _totalBetDisplay,
      currentBetDisplay;
  Ref<Button> undoButton, addButton, subtractButton;
  Ref<Animator> status, result, maximizeTooltip;

  std::int64_t _freeBetWorth = 0;
  bool _isViewMinimized = true;
  bool _isGone = false;   // betting is over: neither board nor tab is shown
  bool _isAside = false;  // both wait outside the screen while a notice lies in their place
  bool _isDragged = false;
  double _swipesFrom = 0;  // game time
  RoutineHandle _makingWay;
  Tween _statusEnds, _tooltipEnds;
};

}  // namespace Vostrel
