/*
 * Runs the free wheel from opening to closing. A click on spin sends a request, and the server's
 * answer, not the click, turns the disc; when it stops, the base class shows the prize, and
 * collecting it leads to the next spin, to the golden wheel's offer or to a timed closing. The
 * multiplier chosen here scales the texts on the slices and is left in the shared wheel model for
 * the spin. Which buttons can be touched, and whether the golden wheel is in front, tell the
 * handlers if an answer or a new balance still concerns this screen.
 */
#include "Features/Wheels/LuckyWheelScreen.h"

#include "App/AppManager.h"
#include "App/Dialogs/ConfirmPopupDialog.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/InfoToaster.h"
#include "App/Notifications/OneSignalManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "App/SoundsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Kits/Kits.h"

namespace Vostrel {
namespace {

constexpr float DELAY_BEFORE_NEW_WHEEL_POPUP = 1.5f, DELAY_BEFORE_CLOSE_COROUTINE = 2, DELAY_BEFORE_INVOKE_ON_WHEEL_CLOSED = 1;

// The alert is offered once in a run; the phone's own question follows.
void OfferAlertForNextSpin() {
  static bool isOffered = false;
  // The permission is checked first, so a player who already has it doesn't use up the one offer.
  if (Kits::Push().HasPermission() || std::exchange(isOffered, true)) return;
  const auto close = [] { DialogsManager::Instance()->CloseDialogByType(VSLDialogsEnum::confirm); };
  const auto ask = [close] {
    close();
    OneSignalManager::Instance()->AskNotificationPermission({});
  };
  DialogsManager::Instance()->ShowDialog(
      VSLDialogsEnum::confirm,
      ConfirmDialogInfo{ask, close, "Free spins", "Your next free spin will be in 4 hours, get an alert at the time!", "Alert me"});
}

// OnBalance compares this text with the label to see whether it is out of date, so both must be
// worded here.
std::string SpinsText(std::int64_t spins) { return std::to_string(spins) + (spins == 1 ? " Spin Left" : " Spins Left"); }

std::int64_t SpinsLeft() { return VSLCurrenciesService::Instance()->Balance(VSLCurrency::spins); }

}  // namespace

// ---- Opening and closing

void LuckyWheelScreen::Initialize(bool closeButtonActive) {
  // The handlers are added on the first opening only; later openings reuse them and just reset the
  // state below.
  if (!std::exchange(IsInitialized, true)) {
    WheelScreenBase::Initialize(closeButtonActive);
    Wheels().onSpinWheel.AddOnce(this, &LuckyWheelScreen::StartSpin);
    Wheels().onSpinRefused.AddOnce(this, &LuckyWheelScreen::OnSpinRefused);
    GetService<IVSLEventsService>()->AddEventListener(this, &LuckyWheelScreen::OnBalance);
  }
  StopAllRoutines();  // it may still be closing
  WheelData = Wheels().luckyWheelData;
  _currentMultiplierIndex = 0;
  _currentMultiplierValue = 1;
  _isAfterGolden = _isBehindGolden = false;
  RefreshMultipliers();
  ShowMultiplier();
  CalculateSlices();
  spinButtonAnimator->CrossFade("wheel_spin_button");
  spinButton->interactable = closeButton->interactable = multiplierButton->interactable = true;
  TakeTopBar();
  _topBarCanvasGroup->interactable = false;
  winPanel->SetActive(false);
  spinsLeftLabel->text = SpinsText(SpinsLeft());
  collectButton->GetNode().SetActive(false);
  wheelShadow->SetActive(false);
  closeButton->GetNode().SetActive(closeButtonActive && SpinsLeft() >= 1);
  SoundsManager::Instance()->PlayMusic(VSLSoundsEnum::SPIN_MUSIC_FULL);
  animator->CrossFade("blue_wheel_open");
  StartEmission(buttonSparks);
}

void LuckyWheelScreen::OnCloseClick() {
  spinButton->interactable = closeButton->interactable = false;
  // The player may close by hand while the timed closing is still waiting; left running, it would
  // close the wheel a second time.
  CloseCoroutine.Stop();
  StopEmission(buttonSparks);
  // The flag is read and cleared in one go, so the special closing serves a single time.
  animator->CrossFade(std::exchange(_isAfterGolden, false) ? "blue_wheel_close_after_golden" : "blue_wheel_close");
  StartRoutine(WaitForSecondsWithCallBack(DELAY_BEFORE_INVOKE_ON_WHEEL_CLOSED, {this, &LuckyWheelScreen::OnWheelClosed}));
}

void LuckyWheelScreen::OnWheelClosed() {
  _currentMultiplierValue = 1;
  if (Wheels().luckyWheelData) Wheels().luckyWheelData->currentSpinMultiplier = 1;
  WheelClosed.SafeInvoke();
}

void LuckyWheelScreen::OnDisabled() {
  if (const auto sounds = SoundsManager::Instance()) sounds->StopMusic(VSLSoundsEnum::SPIN_MUSIC_FULL);
  _prize.reset();
}

void LuckyWheelScreen::UpdateSpinsLeftLabel() {
  spinsLeftLabel->text = SpinsText(SpinsLeft());
  spinLeftAnimator->CrossFade("wheel_spins_left", 0.25f);
}

// ---- Multipliers

void LuckyWheelScreen::RefreshMultipliers() {
  _availableMultiplierValues.clear();
  if (const auto& wheel = Wheels().luckyWheelData) _availableMultiplierValues = wheel->spinsMultipliers;
  if (_availableMultiplierValues.empty()) {
    _currentMultiplierValue = 1;
    return VSLLogger::LogWarning("No Wheel Multiplier Data");
  }
  // A new list may be shorter: index 3 with two multipliers becomes 1. The empty list has left
  // above, since size() - 1 would wrap around.
  _currentMultiplierIndex = std::min(_currentMultiplierIndex, _availableMultiplierValues.size() - 1);
  _currentMultiplierValue = _availableMultiplierValues[_currentMultiplierIndex];
}

void LuckyWheelScreen::ShowMultiplier() {
  multiplierContainer->SetActive(!_availableMultiplierValues.empty());
  multiplierValueText->text = Format("X{0}", _currentMultiplierValue);
}

// A multiplied spin costs as many spins: what the player can't pay for is passed over.
bool LuckyWheelScreen::TryBumpMultiplierValue() {
  RefreshMultipliers();
  const auto count = _availableMultiplierValues.size();
  if (count < 2) return false;
  // Goes round the list from the next entry and takes the first that the spins left can pay for.
  // With {1, 2, 5}, X2 chosen and 4 spins left, 5 is passed over and the choice wraps to 1. If
  // nothing else fits, the present one stays, and the result is still true.
  for (std::size_t step = 1; step < count; ++step) {
    const auto next = (_currentMultiplierIndex + step) % count;
    if (_availableMultiplierValues[next] > SpinsLeft()) continue;
    _currentMultiplierIndex = next;
    _currentMultiplierValue = _availableMultiplierValues[next];
    break;
  }
  return true;
}

void LuckyWheelScreen::OnMultiplierClicked() {
  if (!TryBumpMultiplierValue()) return;
  ShowMultiplier();
  for (const auto& slice : slices) {
    if (auto* lucky = dynamic_cast<LuckyWheelSlice*>(slice.Get())) lucky->AnimateValueUpdate();
  }
  CalculateSlices();
}

void LuckyWheelScreen::AdjustMultiplierAfterSpin() {
  RefreshMultipliers();
  ShowMultiplier();
  CalculateSlices();
}

// ---- A spin

void LuckyWheelScreen::OnSpinClick() {
  // Send gets only the message's name, so the choice is put into the model before it.
  if (Wheels().luckyWheelData) Wheels().luckyWheelData->currentSpinMultiplier = _currentMultiplierValue;
  spinButton->interactable = closeButton->interactable = multiplierButton->interactable = false;
  WheelScreenBase::OnSpinClick();
  StopEmission(buttonSparks);
  _awaitingAnswer.Stop();
  // If no answer comes within kAnswerTime, the wheel is made ready again, so that the buttons
  // don't stay locked.
  _awaitingAnswer = StartRoutine(WaitForSecondsWithCallBack(kAnswerTime, [this] {
    AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);  // only the answer may have been lost
    GetReadyToSpin();
  }));
  AppManager::Instance()->Send(VSLNetworkEnum::SPIN_WHEEL);
}

void LuckyWheelScreen::GetReadyToSpin() {
  if (!GetNode().IsActiveInHierarchy() || _isBehindGolden) return;
  _awaitingAnswer.Stop();
  ContinueLuckyWheelCollect(false);
}

// The server knows of other spins than the player saw: he goes back to the lobby, whose icon will show them.
void LuckyWheelScreen::OnSpinRefused() {
  // Only a refusal for a spin still being waited for counts; after the answer or the timeout it is
  // ignored.
  if (!_awaitingAnswer.IsRunning()) return;
  _awaitingAnswer.Stop();
  AppManager::Instance()->Send(VSLNetworkEnum::GET_WHEEL);
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
  ShowInfo("The wheel can’t be spun right now.");
  OnCloseClick();
}

void LuckyWheelScreen::StartSpin() {
  if (_isBehindGolden) return;  // this spin belongs to the golden wheel
  _awaitingAnswer.Stop();
  CloseCoroutine.Stop();  // a late answer has told of the last spin before
  WheelData = Wheels().luckyWheelData;
  const auto* won = WonSlice();
  const bool isCoins = !won || won->type == "coins";
  // Won() reads winData unchecked, so this handler relies on an answer having filled it. A prize
  // of spins credits 0 chips. The result is held until OnPrizeGone, or dropped at once when the
  // screen is closed.
  _prize = Hud().Credit({{VSLCurrency::chips, isCoins ? Won() : 0}});
  if (!GetNode().IsActiveInHierarchy()) return _prize.reset();  // it was closed before the answer came
  CalculateSlices();
  closeButton->interactable = true;
  // Hiding the button also shuts out the back key, which asks for an active one.
  // ContinueLuckyWheelCollect shows it again.
  closeButton->GetNode().SetActive(false);
  spinButton->interactable = multiplierButton->interactable = false;
  innerWheel->SpinWheel(WheelData->winData->index);
  StartEmission(neon);
  animator->CrossFade("none");
  // The balance is shown without the spins just won, so that the label doesn't give the prize away
  // while the disc turns. With a balance of 12 and a slice of 5 at X2, it reads 12 - 10 = 2.
  spinsLeftLabel->text =
      SpinsText(std::max<std::int64_t>(0, SpinsLeft() - (isCoins ? 0 : std::max<std::int64_t>(0, Multiplied(won->value)))));
  WheelStartSpin.SafeInvoke();
}

void LuckyWheelScreen::OnCollectClick() {
  WheelScreenBase::OnCollectClick();
  AdjustMultiplierAfterSpin();
  VSLLogger::Log("clicked to collect lucky");
  winAnimator->CrossFade(IsWinTypeCoins ? "blue_wheel_popup_close_short" : "blue_wheel_popup_close_spins");
  StopEmission(bottomChips);
  AfterAnimation({this, &LuckyWheelScreen::OnPrizeGone});
}

void LuckyWheelScreen::OnPrizeGone() {
  if (IsWinTypeCoins) {
    StartEmission(spiralChips);
    StartRoutine(WaitForSecondsWithCallBack(_delayBeforeStopEmmision, [this] { StopEmission(spiralChips); }));
    // Only the show: StartSpin has already handed these chips to Credit, hence no update of the
    // model here.
    Hud().RewardCurrency(VSLCurrency::chips, WinValue,
                         {.duration = _topBarRollingTextDuration, .start = winPanel->Position(), .updateCurrencyModel = false});
  } else {
    UpdateSpinsLeftLabel();
  }
  _prize.reset();
  winPanel->SetActive(false);
  wheelShadow->SetActive(false);
  StopEmission(winSparks);
  const bool isConnected = VSLSocketIOHandler::IsSocketConnected;
  // This way out skips ContinueLuckyWheelCollect, so the buttons stay off until that is called
  // from outside.
  if (isConnected && Preferences::GetInt("golden_first_daily_spin") == 1) return AllowNewWheelPopup();
  animator->CrossFade("none");
  ContinueLuckyWheelCollect(false);
}

void LuckyWheelScreen::ContinueLuckyWheelCollect(bool isGolden) {
  if (isGolden) animator->CrossFade("blue_wheel_switch_in");
  _isBehindGolden = false;
  UpdateSpinsLeftLabel();
  multiplierButton->interactable = closeButton->interactable = true;
  closeButton->GetNode().SetActive(true);
  SpinSequenceCompleted.SafeInvoke();
  // Matters only without spins, when OfferNextSpin may close the wheel by itself; with spins left
  // the closing is the usual one.
  _isAfterGolden = isGolden && SpinsLeft() < 1;
  OfferNextSpin();
}

void LuckyWheelScreen::OfferNextSpin() {
  // A spin that arrives during the wait calls off the closing.
  CloseCoroutine.Stop();
  spinButton->interactable = SpinsLeft() >= 1;
  if (spinButton->interactable) {
    spinButtonAnimator->CrossFade("wheel_spin_button");
    StartEmission(buttonSparks);
    return SetTopBarTouchable(true);
  }
  if (Models().IsNewUserFlow()) return;
  CloseCoroutine = StartRoutine(WaitForSecondsWithCallBack(DELAY_BEFORE_CLOSE_COROUTINE, {this, &LuckyWheelScreen::CloseAfterLastSpin}));
}

// Spins may come or go while the wheel waits. During a spin the label follows the show.
void LuckyWheelScreen::OnBalance(const VSLOnCurrencyChangeEvent& event) {
  // A turning wheel has its close button interactable but not the multiplier's, so both are needed
  // to tell waiting from spinning.
  const bool isWaiting = GetNode().IsActiveInHierarchy() && multiplierButton->interactable && closeButton->interactable;
  // An unchanged text ends it here too; otherwise a repeated balance would start the wait for
  // closing afresh.
  if (event.CurrencyType != VSLCurrency::spins || !isWaiting || spinsLeftLabel->text == SpinsText(event.Amount)) return;
  UpdateSpinsLeftLabel();
  if (event.Amount < 1) {
    spinButtonAnimator->CrossFade("wheel_spin_button_inactive");
    StopEmission(buttonSparks);
  }
  OfferNextSpin();
}

void LuckyWheelScreen::CloseAfterLastSpin() {
  _topBarCanvasGroup->interactable = true;
  OfferAlertForNextSpin();
  OnCloseClick();
}

// ---- The golden wheel

void LuckyWheelScreen::AllowNewWheelPopup() {
  TapToCollectCoroutine.Stop();
  Callback<> offer;
  offer.Add(this, [this] {
    VSLLogger::Log("Its the first spin of the day. A new wheel should appear");
    NewWheelPopupAllowed.SafeInvoke();
  });
  StartRoutine(WaitForSecondsWithCallBack(DELAY_BEFORE_NEW_WHEEL_POPUP, offer));
}

void LuckyWheelScreen::HideForGolden() {
  // Until ContinueLuckyWheelCollect clears this, StartSpin and GetReadyToSpin return without doing
  // anything.
  _isBehindGolden = true;
  animator->CrossFade("blue_wheel_switch_out");
}

void LuckyWheelScreen::TakeBackFocus() {
  SetTopBarTouchable(true);
  TakeTopBar();
}

void LuckyWheelScreen::Describe(Description<LuckyWheelScreen>& d) {
  using T = LuckyWheelScreen;
  d.Base<WheelScreenBase>()
      .Fields<&T::spinLeftAnimator, &T::spinsLeftLabel, &T::multiplierValueText, &T::multiplierButton, &T::multiplierContainer,
              &T::_topBarRollingTextDuration, &T::_delayBeforeStopEmmision>();
  d.Methods<&T::OnMultiplierClicked>();
}

}  // namespace Vostrel
