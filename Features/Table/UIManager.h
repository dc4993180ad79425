#pragma once

#include "Features/Table/BetControl.h"
#include "Features/Table/CardBuilder.h"

namespace Vostrel {

// A button that chooses a move before the player's turn comes. A second press takes it back.
class WaitingButton : public Component {
 public:
  static void Describe(Description<WaitingButton>& d);
  void Set(const std::string& caption, bool isInteractable = true);
  void SetSelected(bool isSelected) { on->SetActive(isSelected); }

 private:
  Ref<Button> button;
  Ref<Node> on;
  Ref<Text> label;
};

// What lies around the table: the player's cards and moves, the pot, and how the hand ended.
class UIManager : public Component {
 public:
  static void Describe(Description<UIManager>& d);
  enum class FooterTexts : std::int32_t { EMPTY, WINNER, ALL_IN, WAIT };

  // "waiting", "startGame", "playerTurn" (his or somebody's), "stopGame" or "GAME_EMPTY_TABLE"
  void ShowUI(std::string_view state, bool isMine = false);
  void UpdateData();  // from the models

  // ---- Moves
  void OnGameButtonClick(const std::string& action, std::int64_t amount = 0);
  void OnWaitingTurnButtonClick(const std::string& action);
  void ClearWitingTurnButtons();

  // ---- The hand
  void SetFoldMode();
  void SetAllinMode();
  void SetWinnerMode(const std::string& winningCards);
  void ClearPersistentStates();
  void ShowHandRank(std::int64_t value, const std::string& name);
  void UpdatePotAmount(const std::string& amount);  // empty: none
  void UpdateWinType(const std::string& name);
  void ShowReconnection(bool isShown) { reconnection->SetActive(isShown); }

  void OnStart() override;

 private:
  void ClearState();
  void ShowFooterText(FooterTexts text);
  void SetPlayerVisuals(bool isVisible);
  void HideHand();
  void UpdateCards();
  void UpdateMoves();
  void UpdateBetControl();
  void PlayerTurn(bool isMine);
  bool IsLastButtonClickValid() const;
  void ActiveLastButtonClick();
  void SetWaitingButtons();
  void SendMove(const std::string& action, std::int64_t amount);
  void OnBetControlConfirm(BetControl*, std::int64_t amount);
  void OnCheckClick() { OnGameButtonClick("check"); }
  void OnCallClick() { OnGameButtonClick("call"); }
  void OnFoldClick() { OnGameButtonClick("fold"); }
  void OnWaitingCheckFoldClick() { OnWaitingTurnButtonClick("check_or_fold"); }
  void OnWaitingCheckClick();
  void OnCallAnyButtonClicked();

  Ref<Node> waitingPanel, footerMenu, playerTurnPanel, othersTurnPanel, checkButton, callButton, cardsObj,
      CardImageOutline1, CardImageOutline2, handRank, pot, winType, reconnection;
  Ref<Text> funText, callLabel, handRankLabel, footerLabel, potLabel, winTypeLabel, tableLabel;
  Ref<Image> handRankFill;
  Ref<BetControl> betControl;
  Ref<WaitingButton> waitingCheckFoldButton, waitingCheckButton, waitingCallAnyButton;
  Ref<CardBuilder2D> card1Image, card2Image;
  std::vector<Color> handRankColors;  // of weak, fair and strong hands

  bool isPauseMode = false;   // he has folded or is all in
  bool isWinnerMode = false;  // until the next hand
  std::string lastButtonClick;  // the move chosen before his turn
  std::int64_t waitingCall = 0;  // what there was to call then
};

}  // namespace Vostrel
