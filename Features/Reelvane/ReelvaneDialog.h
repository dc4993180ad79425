#pragma once

#include <deque>

#include "Core/Dialogs/VSLBaseDialog.h"
#include "Core/Events/VSLPlayerEvents.h"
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
class ReelvaneDialog : public VSLBaseDialog {
 public:
  enum class State {
    Disabled, Init, Open, IdleFreeSpins, IdleBetSpins, RequestSpin, Spin, PostSpinWin, PostSpinLose, NoChips, Close,
    QuickClose, Error
  };
  static void Describe(Description<ReelvaneDialog>& d);
  static bool IsAutoOpen();  // as the player chose

  void Initialize(const Boxed& data = {}) override;
  void PerformBackAction() override { OnCloseClick(); }
  void UpdateData(const Boxed& data = {}) override;
  void CloseDialogInstant() override;
  void OnCloseClick() override;
  void OnCreated() override;
  void OnStart() override;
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
  void OnCurrencyChange(const VSLOnCurrencyChangeEvent& event);
  void RollBalance();
  void ShowBalance(std::int64_t chips);
  void RequestBalance();
  Routine CloseSlot();
  Routine ClosePayTableLater(float seconds);
  void ShowPayTable(bool isShown, const char* source);
  std::int64_t CurrentBet() const;

  Ref<Text> _lastWinLabel, _lastWinAmountLabel, _betAmountLabel, _totalBetLabel, _balanceLabel;
  Ref<Button> _chipsButton;
  Ref<Toggle> _autoOpenButton;
  Ref<Node> _paytableBackgroundButton, _winFrame;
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
  std::int64_t _shownBalance = 0, _balanceAtSpin = 0;
  std::int32_t _lastTableId = 0;  // where that bet was chosen
  std::optional<ReelvaneDialogUpdateData> _updateData;  // until it is paid out
  std::vector<std::size_t> highlightedIndices;
  std::string _lastSpinId;  // of the spin without an answer; it is repeated, not paid twice
  bool _isSpinUnsettled = false;  // paid for, and nothing came yet
  bool _isPayTableShown = false, _wasCloseButtonClicked = false;
};

}  // namespace Vostrel
