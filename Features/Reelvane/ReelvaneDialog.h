#pragma once

#include <deque>

#include "App/TopBar/VSLCurrenciesUpdateRegistry.h"
#include "Core/Dialogs/VSLBaseDialog.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Animation/Particles.h"
#include "Engine/UI/Text.h"
#include "Engine/UI/Toggle.h"
#include "Features/Reelvane/ReelvanePayTable.h"
#include "Features/Reelvane/ReelvaneSpinController.h"

namespace Vostrel {

// What a spin brought.
struct ReelvaneDialogUpdateData {
  std::vector<std::string> hand;  // the paying cards first
  std::string winText;
  std::int64_t win = 0;
  bool isNoBalance = false;
  std::int32_t highlighted = 0;  // how many cards pay
  bool isError = false;
  static void Describe(Description<ReelvaneDialogUpdateData>& d);
};

// The slot machine whose reels show cards. It takes the place of the player's buttons while he has none. A table in
// the source tells its states, and what follows each.
class ReelvaneDialog : public VSLBaseDialog, public IVSLCurrencyTextUpdater {
 public:
  enum class State {
    Disabled,
    Init,
    Open,
    IdleFreeSpins,
    IdleBetSpins,
    RequestSpin,
    Spin,
    PostSpinWin,
    PostSpinLose,
    NoChips,
    Close,
    QuickClose,
    Error
  };
  static void Describe(Description<ReelvaneDialog>& d);
  static bool IsAutoOpen();  // the player's choice

  void Initialize(const Boxed& data = {}) override;
  void PerformBackAction() override { OnCloseClick(); }
  void UpdateData(const Boxed& data = {}) override;
  void CloseDialogInstant() override;
  void OnCloseClick() override;
  void UpdateCurrency(VSLCurrency currency, std::int64_t amount) override;
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

  State CurrentState() const { return _state; }
  Callback<bool> Gone;  // whether the player closed it with its button

 private:
  struct StateRow;
  static const StateRow kStates[];

  void SetState(State state, bool updatesLabels = false);
  void Enter(State state, bool updatesLabels);
  Routine GoOn(const StateRow* row);
  void GoIdle();
  void GiveUpSpin();

  // ---- What happens in the states
  void Prepare(bool);
  void OpenOrLeave();
  void PlayOpen(bool);
  void Rest(bool updatesLabels);
  void RequestSpin(bool);
  void ShowResult(bool);
  void Celebrate(bool);
  void OfferChips(bool updatesLabels);
  void TellError(bool);
  void BeginClosing(bool);
  void Vanish(bool) { FadeOutComplete(); }

  // ---- Buttons
  void OnSpinButtonClicked();
  void OnBetButtonClicked(std::int32_t step);
  void OnInfoButtonClicked();
  void OnChipsButtonClicked();
  void OnAutoOpenValueChanged(bool isOn);

  void OnStoreClosed(VSLBaseDialog*) { _chipsButton->interactable = true; }
  void OnSpinComplete();
  void UpdateLabels(State state);
  void ShowBalance(std::int64_t chips);
  void RequestBalance();
  Routine CloseSlot();
  Routine ClosePayTableLater(float seconds);
  void ShowPayTable(bool isShown, const char* source);
  std::int64_t CurrentBet() const;

  Ref<Text> _lastWinLabel, _lastWinAmountLabel, _betAmountLabel, _totalBetLabel, _balanceLabel, _winTextLabel;
  Ref<Button> _chipsButton;
  Ref<Toggle> _autoOpenButton;
  Ref<Node> _paytableBackgroundButton, _winFrame, _winBanner;
  Ref<ReelvaneSpinController> _spinController;
  Ref<ReelvanePayTable> _payTable;
  Ref<Animator> _animator;
  Ref<Particles> _winChipsParticle;

  State _state = State::Disabled;
  std::deque<std::pair<State, bool>> _nextStates;  // the first is being entered
  RoutineHandle _stateRoutine, _closing, _payTableCloses;
  Sequence _blinkSequence;

  std::vector<std::int64_t> _possibleBets;
  std::size_t _currentBetIndex = 0;
  std::int64_t _shownBalance = 0;
  HeldBack _prize;                                      // until the reels have stopped on it
  std::int32_t _lastTableId = 0;                        // the table at which the bet was chosen
  std::optional<ReelvaneDialogUpdateData> _updateData;  // the result that the reels are about to stop on
  std::vector<std::size_t> highlightedIndices;
  std::string _lastSpinId;        // of a spin that had no answer; the next spin repeats it, so that it is paid once
  bool _isSpinUnsettled = false;  // a bet was taken, and the server's balance not asked for since
  bool _isPayTableShown = false, _wasCloseButtonClicked = false;
};

}  // namespace Vostrel
