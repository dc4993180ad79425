#pragma once

#include "Engine/Loop/Task.h"
#include "Features/BetOnFlop/BTFMiniGameView.h"
#include "Features/BetOnFlop/BTFMinigameShakeManager.h"

namespace Vostrel {

struct VSLOnBackFromAwayEvent;
struct VSLAfterPurchaseData;
struct PurchaseOutcome;

// Bets on what the flop will be, taken while the hand before it is played. The server closes betting, is sent what lies on
// the board, and answers with the results; the player sees them when the flop lies open.
class BTFMiniGameController : public IBaseMiniGameController {
 public:
  BTFMiniGameController();

  void Initialize(std::shared_ptr<BaseMiniGameModel> model, Ref<BaseMiniGameDefinitions> definitions) override;
  bool IsDialogEnabled() const override;
  bool TrySetMiniGameDialogEnabled(bool isEnabled, const std::string& closeSource = {}) override;
  bool TryMinimizeMiniGameDialog() override;

  // The table's notices that betting is closed or cancelled.
  static inline Callback<std::int32_t, std::int32_t> OnGotBTFClose;  // with the game's id and the hand's number
  static inline Callback<> OnGotBTFCancellAction;

 private:
  enum class BtfCycleState { PRE_GAME, PRE_BETS, WAITING_FOR_FLOP, HANDLING_BETS };

  // ---- The table
  void OnTableState();
  void OnFlop(const std::vector<std::string>& cards);
  void OnBettingClosed(std::int32_t gameId, std::int32_t gameNo);
  void OnBettingCancelled();
  void OnPlayerFolded();
  void OnBackFromAway(const VSLOnBackFromAwayEvent& event);
  void OnPurchaseEnded(const VSLAfterPurchaseData&, const PurchaseOutcome& outcome);
  Routine FollowTurn();

  // ---- The board
  void BeginHand();
  void Listen();
  void OnBet(std::int32_t line);
  void OnMiniMaxi(bool isMinimized);
  void Draw();
  void OnDialogGone();

  // ---- Bets and what comes of them
  Task<> SendBets(std::vector<SingleBet> bets);
  void TryShowResults();
  void TellUnseenWin();
  void ShowPrize(std::int64_t win);
  void CancelBets(const std::string& reason = {});
  void CloseIn(float seconds);
  void ShowWallet(bool isShown);

  std::shared_ptr<BTFMiniGameModel> _model;
  Ref<BTFMiniGameView> _miniGameMainView;
  BTFBets _bets;
  std::int64_t _freeBetsAtJoin = 0;  // as the table told them; from the second hand on the balance is right
  BTFBetAmountController _betAmountController;
  std::optional<BTFMinigameShakeManager> _shakeManager;

  BtfCycleState _currentBtfCycleState = BtfCycleState::PRE_GAME;
  std::int32_t _hand = 0;           // the number of the hand that the board was opened for
  std::vector<std::string> _cards;  // that hand's flop
  std::optional<BTFPlayerBetData> _latestReceivedPlayerData;
  double _turnSecondsLeft = 0;  // of the current turn, whoever has it
  double _resultSince = 0;      // game time
  bool _hasFolded = false, _isWalletShown = false;
};

}  // namespace Vostrel
