/*
 * Runs the slot machine's dialog as a set of states: Initialize begins with Init, and later steps
 * go through SetState, where a row of kStates tells what a state does on entry and what follows by
 * itself. A tap leads to RequestSpin, the server's answer arrives in UpdateData, and
 * OnSpinComplete settles it once the reels stand. _isSpinUnsettled is set from the request until a
 * balance is asked for, so a dialog that goes away in mid-spin still asks for one in OnDisabled.
 */
#include "Features/Reelvane/ReelvaneDialog.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "App/TopBar/VSLCurrenciesUpdateRegistry.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Events/VSLAlertEvents.h"
#include "Core/Helpers/Random.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Sound/Sound.h"
#include "Features/Reelvane/SlotSettings.h"

namespace Vostrel {
namespace {

const Registered<ReelvaneDialog> registered;

constexpr std::string_view k_isAutoOpenedKey = "reelvane_is-auto-open", k_slotOpenAnimationState = "SlotOpen",
                           k_slotCloseAnimationState = "SlotClose", k_payTableOpenAnimationState = "PayTableOpen",
                           k_payTableCloseAnimationState = "PayTableClose";
constexpr std::size_t kSpinIdLength = 5;
constexpr float kBalanceRolls = 0.6f;
constexpr float kHandStops = 0.25f;  // seconds after closing, so that a tap meant for the machine doesn't become a move
// Caps the number from the settings, since the celebration lasts as long as its blinks.
constexpr std::int32_t kMostBlinks = 20;
// Well below the largest 64-bit integer, about 9.2e18, so the cast from float in Prepare stays
// within range.
constexpr float kHighestBet = 1e18f;

const SlotData& Settings() { return SlotSettings::Config().metadata; }
SlotConfiguration::ReelvaneUserData Player() { return SlotSettings::Current().user_data.value_or(SlotConfiguration::ReelvaneUserData{}); }
bool HasFreeSpins() { return Player().free_spins > 0; }
std::string Amount(std::int64_t chips) { return TextHelper::CurrencyString(chips, false, ""); }

}  // namespace

FIELDS(ReelvaneDialogUpdateData, &T::hand, &T::winText, &T::win, &T::isNoBalance, &T::highlighted, &T::isError)

void ReelvaneDialog::Describe(Description<ReelvaneDialog>& d) {
  using T = ReelvaneDialog;
  d.Base<VSLBaseDialog>()
      .Fields<&T::_lastWinLabel, &T::_lastWinAmountLabel, &T::_betAmountLabel, &T::_totalBetLabel, &T::_balanceLabel, &T::_chipsButton,
              &T::_autoOpenButton, &T::_paytableBackgroundButton, &T::_winFrame, &T::_winBanner, &T::_winTextLabel, &T::_spinController,
              &T::_payTable, &T::_animator, &T::_winChipsParticle>();
  d.Methods<&T::OnSpinButtonClicked, &T::OnBetButtonClicked, &T::OnInfoButtonClicked, &T::OnChipsButtonClicked,
            &T::OnAutoOpenValueChanged>();
}

// ---- The states

// What a state begins with, and what comes of it by itself: in the next frame, or after some seconds.
struct ReelvaneDialog::StateRow {
  void (ReelvaneDialog::*enter)(bool updatesLabels) = nullptr;
  void (ReelvaneDialog::*next)() = nullptr;
  // A pointer to a member, so the seconds are read from the settings when the wait begins and not
  // when the table is built.
  float SlotData::* after = nullptr;
};

// Enter uses the state's number as the index, so the rows must keep the order of the State enum. A
// row without a next step waits for something from outside, such as a tap, the reels coming to
// rest or the end of an animation.
constexpr ReelvaneDialog::StateRow ReelvaneDialog::kStates[] = {
    /* Disabled      */ {},
    /* Init          */ {&ReelvaneDialog::Prepare, &ReelvaneDialog::OpenOrLeave},
    /* Open          */ {&ReelvaneDialog::PlayOpen, &ReelvaneDialog::GoIdle},
    /* IdleFreeSpins */ {&ReelvaneDialog::Rest},
    /* IdleBetSpins  */ {&ReelvaneDialog::Rest},
    /* RequestSpin   */ {&ReelvaneDialog::RequestSpin, &ReelvaneDialog::GiveUpSpin, &SlotData::slot_request_timeout},
    /* Spin          */ {&ReelvaneDialog::ShowResult},
    /* PostSpinWin   */ {&ReelvaneDialog::Celebrate},
    /* PostSpinLose  */ {nullptr, &ReelvaneDialog::GoIdle},
    /* NoChips       */ {&ReelvaneDialog::OfferChips, &ReelvaneDialog::GoIdle},
    /* Close         */ {&ReelvaneDialog::BeginClosing},
    /* QuickClose    */ {&ReelvaneDialog::Vanish},
    /* Error         */ {&ReelvaneDialog::TellError, &ReelvaneDialog::GoIdle},
};

// Entering a state may ask for the next one, which then waits until this one is entered.
void ReelvaneDialog::SetState(State state, bool updatesLabels) {
  // The entry stays at the front while its state is being entered, so a call from inside an enter
  // method sees two entries and only queues. When RequestSpin finds too few chips, NoChips is
  // entered after RequestSpin has returned. A call from elsewhere has finished the change by the
  // time it returns.
  _nextStates.emplace_back(state, updatesLabels);
  if (_nextStates.size() > 1) return;
  for (; !_nextStates.empty(); _nextStates.pop_front()) Enter(_nextStates.front().first, _nextStates.front().second);
}

void ReelvaneDialog::Enter(State state, bool updatesLabels) {
  _state = state;
  // Ends what the previous state was waiting for. Without this, the timeout of RequestSpin could
  // still report an error after the result has come.
  _stateRoutine.Stop();
  const auto& row = kStates[static_cast<std::size_t>(state)];
  if (row.enter) (this->*row.enter)(updatesLabels);
  // One entry in the queue means that the enter method asked for no other state; otherwise that
  // request wins over the row's own next step.
  if (row.next && _nextStates.size() == 1 && GetNode().IsActiveInHierarchy()) _stateRoutine = StartRoutine(GoOn(&row));
}

Routine ReelvaneDialog::GoOn(const StateRow* row) {
  // Even a step without a delay takes a frame, which keeps automatic steps out of the SetState
  // call that led to them.
  co_await NextFrame();
  if (row->after) co_await Seconds(Settings().*row->after);
  (this->*row->next)();
}

// A machine that has just opened doesn't tell an old win.
void ReelvaneDialog::GoIdle() { SetState(HasFreeSpins() ? State::IdleFreeSpins : State::IdleBetSpins, _state != State::Open); }
// Reached when slot_request_timeout has passed and no answer has moved the dialog out of
// RequestSpin.
void ReelvaneDialog::GiveUpSpin() { SetState(State::Error, true); }

// ---- Opening

void ReelvaneDialog::OnCreated() {
  VSLBaseDialog::OnCreated();
  _spinController->onSpinComplete.Add(this, &ReelvaneDialog::OnSpinComplete);
}

void ReelvaneDialog::OnEnabled() {
  const auto balances = VSLCurrenciesUpdateRegistry::Instance();
  balances->RegisterCurrencyUpdater(*this);
  // A roll left over from an earlier showing would write its old numbers over the balance set in
  // the next line.
  Tween::KillAll(*_balanceLabel);
  ShowBalance(balances->Shown(VSLCurrency::chips));
}

void ReelvaneDialog::Initialize(const Boxed& data) {
  VSLBaseDialog::Initialize(data);
  // The dialog may be opened again while its closing still runs; that routine would end in
  // FadeOutComplete and take the new visit away.
  _closing.Stop();
  SetState(State::Init, true);
}

void ReelvaneDialog::Prepare(bool) {
  _wasCloseButtonClicked = false;
  _possibleBets.clear();
  const auto table = Models().curTableId;
  const auto* slot = SlotSettings::Config().GetSlotTableDataFromId(table);
  // The list of bets is still empty here, and OpenOrLeave takes that as the sign to go to
  // QuickClose.
  if (!slot || slot->multipliers.empty()) return;
  for (const float multiplier : slot->multipliers) {
    const float bet = multiplier * static_cast<float>(slot->bet);
    // The comparison also turns away a bet that is not a number.
    if (bet >= 0 && bet < kHighestBet) _possibleBets.push_back(static_cast<std::int64_t>(bet));
  }
  const auto count = _possibleBets.size();
  // The player's bet is kept while he stays at the same table and the index still fits. The
  // exchange stands first so that the table is remembered in either case.
  if (std::exchange(_lastTableId, table) != table || _currentBetIndex >= count) {
    // Starts just above the middle: five bets give index 3, two give 1. A single bet would give 1
    // too, which is out of range, so it becomes 0.
    _currentBetIndex = (count + 1) / 2 < count ? (count + 1) / 2 : 0;
  }
  _payTable->Init();
  _isPayTableShown = false;
  _payTable->GetNode().SetActive(false);
  _paytableBackgroundButton->SetActive(false);
  _winFrame->SetActive(false);
  _winBanner->SetActive(false);
  // Without notifying, since OnAutoOpenValueChanged would store the value again and log a click
  // that nobody made.
  _autoOpenButton->SetOnWithoutNotify(IsAutoOpen());
  _spinController->Init();
  UpdateLabels(State::Init);
}

void ReelvaneDialog::OpenOrLeave() { SetState(_possibleBets.empty() ? State::QuickClose : State::Open); }

void ReelvaneDialog::PlayOpen(bool) {
  _animator->Play(k_slotOpenAnimationState, 0);
  UpdateLabels(State::Init);
}

void ReelvaneDialog::Rest(bool updatesLabels) {
  _blinkSequence.Kill();
  _winFrame->SetActive(false);
  _spinController->ShowHighlighted({});
  // Skipped on the way from Open, so the labels set by PlayOpen stay and an old win isn't shown.
  if (updatesLabels) UpdateLabels(_state);
}

// ---- A spin

void ReelvaneDialog::OnSpinButtonClicked() {
  if (_state == State::Spin) return _spinController->StopSpinSequenceImmediate();  // a second tap hurries the reels
  // GoIdle has changed _state when it returns, so the next line can start a new spin with the same
  // tap and the celebration is cut short.
  if (_state == State::PostSpinWin) GoIdle();
  if (_state == State::IdleFreeSpins || _state == State::IdleBetSpins) SetState(State::RequestSpin);
}

void ReelvaneDialog::RequestSpin(bool) {
  const auto money = VSLCurrenciesService::Instance();
  const bool isFree = HasFreeSpins();
  // Checked before anything turns or is marked as unsettled, so this way out has nothing to undo.
  if (!isFree && money->Balance(VSLCurrency::chips) < CurrentBet()) return SetState(State::NoChips);
  // The id is cleared only when a result arrives. A spin that timed out is therefore asked for
  // again under the same id.
  if (_lastSpinId.empty()) _lastSpinId = VSLGeneralUtils::GetRandomAlphaNumericString(kSpinIdLength);
  _isSpinUnsettled = true;
  _winBanner->SetActive(false);
  _spinController->StartSpin();
  Sound::Play(VSLSoundsEnum::SPIN_CLICK);
  UpdateLabels(State::Init);
  if (!AppManager::Instance()->Send(VSLNetworkEnum::SLOT_SPIN, SlotSpinData{CurrentBet(), _lastSpinId}))
    return SetState(State::Error, true);
  // The bet is taken from the local balance only once the request has gone out; the balance asked
  // for later replaces this estimate.
  if (!isFree) money->TryConsumeCurrency(VSLCurrency::chips, CurrentBet());
}

void ReelvaneDialog::UpdateData(const Boxed& data) {
  const auto* result = data.As<ReelvaneDialogUpdateData>();
  if (!result) return VSLBaseDialog::UpdateData(data);
  // Any result, even an error or a late one, ends the use of this id, and the next spin makes a
  // new one.
  _lastSpinId.clear();
  if (_state != State::RequestSpin) return RequestBalance();  // too late to be shown
  // The true tells OfferChips that the reels are turning and have to be stopped.
  if (result->isNoBalance) return SetState(State::NoChips, true);
  if (result->isError) return SetState(State::Error, true);
  _updateData = *result;
  _prize = Hud().Credit(VSLCurrenciesModel{{VSLCurrency::chips, result->win}});
  _winTextLabel->text = result->winText;
  auto& hand = _updateData->hand;
  // The paying cards come first in the hand, and the count is held between 0 and the size of the
  // hand so that the copy below stays inside it.
  const auto paying = static_cast<std::size_t>(std::clamp<std::int64_t>(result->highlighted, 0, std::ssize(hand)));
  const std::vector<std::string> lit(hand.begin(), hand.begin() + static_cast<std::ptrdiff_t>(paying));
  // The paying cards are copied before the shuffle and looked up after it. With A K Q J 9 and two
  // paying, a shuffle to Q K 9 A J gives the indices 3 and 1.
  VSLGeneralUtils::ShuffleList(hand, VSLGeneralUtils::RandomGenerator());
  highlightedIndices.clear();
  for (const auto& card : lit) highlightedIndices.push_back(static_cast<std::size_t>(std::ranges::find(hand, card) - hand.begin()));
  SetState(State::Spin);
}

void ReelvaneDialog::ShowResult(bool) {
  // Without cards there is nothing to land on, so the reels are just stopped.
  if (_updateData->hand.empty()) return _spinController->StopSpinSequenceImmediate();
  _spinController->SetSpinResult(_updateData->hand);
}

// The reels stand: on the result, or because the dialog closes or the spin has failed.
void ReelvaneDialog::OnSpinComplete() {
  // Empty when the reels were stopped by a failure or by closing before an answer; then there is
  // no result to settle here.
  if (!_updateData) return;
  // Taken out at once, so a second call, such as the one from OnDisabled, doesn't settle the same
  // spin again.
  const auto win = std::exchange(_updateData, std::nullopt)->win;
  _prize.reset();
  RequestBalance();
  // While the dialog is closing the result is settled but not celebrated, and the Close state
  // stays.
  if (_state == State::Spin) SetState(win > 0 ? State::PostSpinWin : State::PostSpinLose);
}

void ReelvaneDialog::Celebrate(bool) {
  UpdateLabels(_state);
  _winBanner->SetActive(!_winTextLabel->text.empty());
  _winChipsParticle->Play();
  Sound::Play(VSLSoundsEnum::WIN);
  _spinController->ShowHighlighted(highlightedIndices);
  _blinkSequence = Sequence::New();
  // Used as the length of each half of a blink, not as a rate. Three blinks at 0.2 take 1.2
  // seconds, and the wait at the end makes it 1.4.
  const float half = Settings().win_frame_blink_frequency;
  for (int blink = 0; blink < std::min(Settings().win_frame_blinks, kMostBlinks); ++blink) {
    _blinkSequence.Call([this] { _winFrame->SetActive(true); }).Wait(half).Call([this] { _winFrame->SetActive(false); }).Wait(half);
  }
  // Even with no blinks this wait remains, so the win is shown for a moment before GoIdle.
  _blinkSequence.Wait(half).OnComplete(this, &ReelvaneDialog::GoIdle);
}

// ---- What goes wrong

void ReelvaneDialog::OfferChips(bool updatesLabels) {
  if (updatesLabels) _spinController->StopSpinSequenceImmediate();
  // True when the server refused the spin, since the bet may already be gone from the local
  // balance. When RequestSpin itself found too few chips, nothing was taken.
  if (_isSpinUnsettled) RequestBalance();
  if (const auto* table = Models().GetCurrentTableData()) {
    DialogsManager::Instance()->ShowNoChipsDialog(*table, VSLDialogPurchaseType::MID_GAME_PURCHASE, VSLPurchaseTrigger::reelvane);
  }
}

void ReelvaneDialog::TellError(bool) {
  _spinController->StopSpinSequenceImmediate();
  // The bet may have been taken locally although the spin failed, so the server's balance is asked
  // for.
  RequestBalance();
  VSLOnAlertEvent alert({"Connection Failed", "Please try again", "Ok"}, VSLAlertPopupType::Error);
  // The alert mustn't stay in the way when it is the player's turn to act.
  alert.EndsAtTurn = true;
  GetService<IVSLEventsService>()->InvokeVSLEvent(alert);
}

void ReelvaneDialog::RequestBalance() {
  _isSpinUnsettled = false;
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
}

// ---- Closing

void ReelvaneDialog::OnCloseClick() {
  // Remembered for three uses: CloseSlot skips its extra pause, the analytics name the source, and
  // Gone passes it on.
  _wasCloseButtonClicked = true;
  SetState(State::Close);
}

void ReelvaneDialog::CloseDialogInstant() {
  if (_state != State::Close) SetState(State::Close);
}

void ReelvaneDialog::BeginClosing(bool) {
  // The sequence ends in GoIdle, which would pull the dialog out of Close in the middle of its
  // animation.
  _blinkSequence.Kill();
  // A second tap on the close button enters Close again but doesn't start the animation anew.
  if (!_closing.IsRunning()) _closing = StartRoutine(CloseSlot());
}

Routine ReelvaneDialog::CloseSlot() {
  if (_spinController->IsSpinning()) {
    // Gives the reels quick_close_delay to be seen standing before the closing animation begins.
    _spinController->StopSpinSequenceImmediate();
    co_await Seconds(Settings().quick_close_delay);
  }
  _animator->Play(k_slotCloseAnimationState, 0);
  co_await Seconds(_animator->ClipLength(k_slotCloseAnimationState));
  if (!_wasCloseButtonClicked) co_await Seconds(kHandStops);
  FadeOutComplete();
}

void ReelvaneDialog::OnDisabled() {
  VSLBaseDialog::OnDisabled();
  VSLCurrenciesUpdateRegistry::Instance()->UnRegisterCurrencyUpdater(*this);
  _blinkSequence.Kill();
  // The exchange lets the rest run once for each opening. It also comes before OnSpinComplete,
  // which then finds no Spin state and starts no celebration.
  if (std::exchange(_state, State::Disabled) == State::Disabled) return;
  OnSpinComplete();
  // If OnSpinComplete had a result, it has asked for the balance and cleared the flag, so this
  // covers a spin whose answer hasn't come.
  if (_isSpinUnsettled) RequestBalance();
  const char* source = _wasCloseButtonClicked ? "x_button" : "player_turn";
  if (_isPayTableShown) AnalyticsManager::LogTexts(VSLEventNames::slot_pay_table_closed, {{VSLDataKey::source, "player_turn"}});
  AnalyticsManager::LogTexts(VSLEventNames::slot_closed, {{VSLDataKey::source, source}});
  Gone.SafeInvoke(_wasCloseButtonClicked);
}

// ---- Bets and labels

std::int64_t ReelvaneDialog::CurrentBet() const { return _currentBetIndex < _possibleBets.size() ? _possibleBets[_currentBetIndex] : 0; }

void ReelvaneDialog::OnBetButtonClicked(std::int32_t step) {
  // The bet can't change during a request or a free spin. This state is reached only with at least
  // one bet, so the upper bound below is not negative. At the last of five bets a step of 1 stays
  // at index 4.
  if (_state != State::IdleBetSpins) return;
  _currentBetIndex = static_cast<std::size_t>(
      std::clamp<std::int64_t>(static_cast<std::int64_t>(_currentBetIndex) + step, 0, std::ssize(_possibleBets) - 1));
  UpdateLabels(State::Init);
}

void ReelvaneDialog::UpdateCurrency(VSLCurrency currency, std::int64_t amount) {
  if (currency != VSLCurrency::chips) return;
  Tween::KillAll(*_balanceLabel);
  // Rolls from the number on the label, which ShowBalance stores at each step, so a change in the
  // middle of a roll goes on from there without a jump.
  Tween::Value(_shownBalance, amount, kBalanceRolls, [this](std::int64_t now) { ShowBalance(now); }).Target(*_balanceLabel);
}

void ReelvaneDialog::ShowBalance(std::int64_t chips) {
  _shownBalance = chips;
  _balanceLabel->text = BalanceText(chips);
}

void ReelvaneDialog::UpdateLabels(State state) {
  if (_possibleBets.empty()) return;
  const auto& texts = Settings();
  // Init stands for labels without a past win, used on opening, on a new spin and on a change of
  // bet. With free spins left it turns into their labels: the free spins text replaces the win,
  // and the good luck text replaces the bet.
  if (state == State::Init && HasFreeSpins()) state = State::IdleFreeSpins;
  const bool isFree = state == State::IdleFreeSpins;
  const auto win = state == State::Init || isFree ? 0 : Player().latest_win;
  _totalBetLabel->text = texts.total_bet_text;
  _lastWinLabel->text = texts.latest_win_text;
  _lastWinLabel->GetNode().SetActive(win > 0);
  _lastWinAmountLabel->text = isFree ? texts.free_spins_text : win > 0 ? Amount(win) : texts.good_luck_text;
  _betAmountLabel->text = isFree ? texts.good_luck_text : Amount(CurrentBet());
}

// ---- The other buttons

void ReelvaneDialog::OnInfoButtonClicked() {
  // An open pay table can be closed in any state, but it opens only while the machine is idle.
  if (_isPayTableShown || _state == State::IdleFreeSpins || _state == State::IdleBetSpins) ShowPayTable(!_isPayTableShown, "x_button");
}

void ReelvaneDialog::ShowPayTable(bool isShown, const char* source) {
  // A timer from an earlier opening would otherwise close the table that has just been opened.
  _payTableCloses.Stop();
  _isPayTableShown = isShown;
  _paytableBackgroundButton->SetActive(isShown);
  _animator->Play(isShown ? k_payTableOpenAnimationState : k_payTableCloseAnimationState, 0);
  if (!isShown) return AnalyticsManager::LogTexts(VSLEventNames::slot_pay_table_closed, {{VSLDataKey::source, source}});
  AnalyticsManager::LogEvent(VSLEventNames::slot_pay_table_shown, {});
  // With 0 or less the pay table stays until something closes it.
  if (Settings().paytable_auto_close > 0) _payTableCloses = StartRoutine(ClosePayTableLater(Settings().paytable_auto_close));
}

Routine ReelvaneDialog::ClosePayTableLater(float seconds) {
  co_await Seconds(seconds);
  ShowPayTable(false, "auto_closed");
}

void ReelvaneDialog::OnChipsButtonClicked() {
  const VSLAfterPurchaseData purchase{.Source = VSLPurchaseSource::store,
                                      .Trigger = VSLPurchaseTrigger::reelvane,
                                      .BuyInAction = VSLDialogPurchaseType::MID_GAME_PURCHASE,
                                      .TableId = Models().isInsideGame ? Models().curTableId : -1};
  const auto dialogs = DialogsManager::Instance();
  dialogs->ShowDialogAfterPurchaseManagerInitialized(*this, [this, dialogs, purchase] {
    auto* store = dialogs->ShowDialog(VSLDialogsEnum::store, purchase);
    // No store has opened, so the button must stay usable: nothing would come back to enable it.
    if (!store) return;
    _chipsButton->interactable = false;
    store->OnDialogClosed.AddOnce(this, &ReelvaneDialog::OnStoreClosed);
  });
}

// Any other text, also an empty one, means off.
bool ReelvaneDialog::IsAutoOpen() { return Preferences::GetString(k_isAutoOpenedKey) == "True"; }

void ReelvaneDialog::OnAutoOpenValueChanged(bool isOn) {
  Preferences::SetString(k_isAutoOpenedKey, isOn ? "True" : "False");
  Preferences::Save();
  AnalyticsManager::LogEvent(VSLEventNames::slot_auto_open_clicked, {});
}

}  // namespace Vostrel
