#pragma once

#include "Core/Dialogs/VSLDialogOf.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/Text.h"
#include "Features/BetOnFlop/BTFBets.h"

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

// Bet the flop lies where the flop will: a tab at the screen's edge, or the whole board. Once the flop is open it tells
// beside it what was won.
class BTFMiniGameView : public VSLDialogOf<BTFMiniGameData> {
 public:
  static void Describe(Description<BTFMiniGameView>& d);
  void PerformBackAction() override {}

  // ---- The board
  void Draw(BTFBets& bets, const BTFBetAmountController& stake);
  void FlyChip(const BTFBets::SingleUserAction& bet);  // from the player to the line
  void SetVisualsEnabled(bool isEnabled);
  bool IsMinimized() const { return _isViewMinimized; }
  void MiniMaxiAutomatic(bool isMinimized);
  bool TryToggleView();  // as the player does
  void TakeAway();       // board and tab: betting is over
  void CloseInfoScreen();

  // ---- Reminders
  void DoShake();
  void ShowMaximizeTooltip();

  // ---- What comes of it
  void SetBetsAcceptedText(const std::string& text);
  float ShowConsecutiveWins(const std::vector<BTFSingleResult>& wins);  // for so many seconds
  float ShowLose();
  void Leave();  // slides away, and closes

  Callback<std::int32_t> OnBetButtonClickedAction;  // the line
  Callback<> OnUndoButtonAction, OnIncreaseAction, OnDecreaseAction;
  Callback<bool> OnMiniMaxiButtonClicked;  // it is minimized now
  Callback<const std::string&> OnSawFtue;
  Callback<> OnDialogCloseAction;          // it has gone, whoever took it away

  void OnCreated() override;
  void OnDisabled() override;

 private:
  void Show(const BTFMiniGameData& data) override;
  void OnBetButtonPressed(std::int32_t line);
  void OnUndoButtonClicked();
  void OpenInfoScreen();
  void Slide(Node& part, float to, Ease ease);
  // Shows a step of the tutorial, unless the player has seen it.
  bool Teach(std::int32_t step, const std::string& name, const std::string& text, const Node& about);
  Routine ShowWins(std::vector<BTFSingleResult> wins);

  std::vector<Ref<BTFBetButton>> betButtons;
  Ref<Node> board, tab, clickBlocker, informationScreen, tooltip, chip, playerPositionOnTable, freeBetHolder, standardBetHolder, coins;
  Ref<Text> instructions, betUnitText, freeBetInfoText, freeBetCountText, betsAcceptedText, winResultText, winResultMultipliers,
      _totalBetDisplay, currentBetDisplay;
  Ref<Button> undoButton, addButton, subtractButton;
  Ref<Animator> status, result, maximizeTooltip;

  std::int64_t _freeBetWorth = 0;
  bool _isViewMinimized = true;
  bool _isGone = false;  // neither board nor tab
  Tween _statusEnds, _tooltipEnds;
};

}  // namespace Vostrel
