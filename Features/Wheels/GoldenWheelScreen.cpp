/*
 * Takes the player through one bought spin: offer, purchase, spin, prize and exit. A purchase
 * click locks the screen and raises a callback, and whoever handles it must answer through
 * OnPurchaseEnded, which spins the wheel, brings the offer back or closes. From the click on,
 * _prize holds the winnings back from the shown balance, until the prize is collected, the
 * purchase fails or the screen is disabled. Closing goes through CloseWheel, which clears
 * IsInitialized so that the screen can be opened again.
 */
#include "Features/Wheels/GoldenWheelScreen.h"

#include "App/Dialogs/ErrorNotice.h"
#include "App/Screens/HUDManager.h"
#include "Core/Base/VSLLogger.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

constexpr float DELAY_BEFORE_STOPPING_SPIRAL = 1.4f, DELAY_FOR_CLOSING_COROUTINE = 3, CLOSING_ANIMATION_MULTIPLIER = 1.2f;
// Serves as the amount to hold back, because the win is not known yet when the purchase starts.
constexpr auto kAnyAmount = std::numeric_limits<std::int64_t>::max();

}  // namespace

void GoldenWheelScreen::Initialize(bool closeButtonActive) {
  // CloseWheel clears the flag, so the work below is done once per opening.
  if (std::exchange(IsInitialized, true)) return;
  WheelScreenBase::Initialize(closeButtonActive);
  WheelData = Wheels().GoldenWheelModel;
  CalculateSlices();
  collectButton->interactable = false;
  collectButton->GetNode().SetActive(false);
  winPanel->SetActive(false);
  wheelShadow->SetActive(false);
  _verifyClosePopup->SetActive(false);
  FailPurchase();
  _jackPotTextHolder->text = WheelData->slices.empty() ? "" : GetSliceText(true, WheelData->slices.front().value);
}

void GoldenWheelScreen::ShowTexts() {
  const auto& wheel = *Wheels().GoldenWheelModel;
  std::string price;
  // Without an offer the price stays empty, and the labels show their words alone.
  if (wheel.cashier && !wheel.cashier->offers.empty()) price = wheel.cashier->offers.front().price.GetString();
  multiplierText->text = Format("Now X{0}!", wheel.goldenMultiplier);
  purchaseMultiplierText->text = Format("x{0} More Chips!", wheel.goldenMultiplier);
  priceText->text = "Spin " + price;
  _purchaseButtonText->text = "Let's spin! " + price;
}

// ---- Buying

void GoldenWheelScreen::OnVerifyPurchaseClick(bool fromPanel) {
  // The button doubles as a lock: it is switched off below and on again in FailPurchase, so a
  // second click during a purchase does nothing.
  if (!spinButton->interactable) return;
  // What was won would show in the balance before the wheel has stopped.
  _prize = Hud().HoldBack({{VSLCurrency::chips, kAnyAmount}, {VSLCurrency::spins, kAnyAmount}});
  closeButton->GetNode().SetActive(false);
  spinButton->interactable = false;
  StopEmission(buttonSparks);
  if (Wheels().GoldenWheelModel) Wheels().GoldenWheelModel->winData.reset();  // an earlier prize is none for this spin
  WheelScreenBase::OnSpinClick();
  _verifyClosePopup->SetActive(false);
  (fromPanel ? OnPurchasedFromPopup : OnPurchasePressed).SafeInvoke();
}

void GoldenWheelScreen::OnPurchaseEnded(VSLPurchaseStatus status) {
  VSLLogger::Log("purchasing ended with the following status: " + EnumName(status));
  // The answer may come when the screen is hidden already. OnDisabled has released _prize by then,
  // so there is nothing left to undo.
  if (!GetNode().IsActiveInHierarchy()) return;
  if (status != VSLPurchaseStatus::Verified) return FailPurchase();
  WheelData = Wheels().GoldenWheelModel;
  // The click cleared the earlier winData, so a prize found now belongs to this purchase.
  if (!WonSlice()) {
    VSLLogger::LogException("A golden spin was bought, and the server told of no prize");
    ShowError({"We couldn’t find out what you have won. Please contact us, and we will make it right."});
    _prize.reset();
    return StartClosing();
  }
  innerWheel->SpinWheel(WheelData->winData->index);
  StartEmission(neon);
  animator->CrossFade("none");
  priceText->text = "Good luck!";
}

// Lets the player buy or leave: after a failed purchase, and at every opening.
void GoldenWheelScreen::FailPurchase() {
  _prize.reset();
  StopEmission(neon);
  TakeTopBar();
  ShowTexts();
  spinButton->interactable = true;
  spinButtonAnimator->CrossFade("wheel_spin_button");
  StartEmission(buttonSparks);
  closeButton->GetNode().SetActive(true);
  SetTopBarTouchable(true);
}

// ---- The prize, which is in the balance already

void GoldenWheelScreen::OnCollectClick() {
  WheelScreenBase::OnCollectClick();
  winAnimator->CrossFade(IsWinTypeCoins ? "blue_wheel_popup_close" : "blue_wheel_popup_close_spins");
  StopEmission(bottomChips);
  AfterAnimation({this, &GoldenWheelScreen::OnPrizeGone});
  // An earlier countdown is stopped first, so that two of them cannot both close the screen.
  CloseCoroutine.Stop();
  CloseCoroutine = StartRoutine(WaitForSecondsWithCallBack(DELAY_FOR_CLOSING_COROUTINE, {this, &GoldenWheelScreen::StartClosing}));
}

void GoldenWheelScreen::OnPrizeGone() {
  if (IsWinTypeCoins) {
    StartEmission(spiralChips);
    StartRoutine(WaitForSecondsWithCallBack(DELAY_BEFORE_STOPPING_SPIRAL, [this] { StopEmission(spiralChips); }));
    // The balance has the chips already, so this must not add them to the model a second time.
    Hud().RewardCurrency(VSLCurrency::chips, WinValue, {.start = winPanel->Position(), .updateCurrencyModel = false});
  }
  _prize.reset();
  winPanel->SetActive(false);
  wheelShadow->SetActive(false);
  StopEmission(winSparks);
}

// ---- Closing

void GoldenWheelScreen::OnCloseClick() {
  OnPopupShown.SafeInvoke();
  _verifyClosePopup->SetActive(true);
  closeButton->GetNode().SetActive(false);
}

void GoldenWheelScreen::OnBackKey() {
  if (_verifyClosePopup->IsActive()) OnDeclinePurchaseClick();
  else WheelScreenBase::OnBackKey();
}

void GoldenWheelScreen::OnDeclinePurchaseClick() {
  OnDeclinePopup.SafeInvoke();
  _verifyClosePopup->SetActive(false);
  // Both buttons are switched off, so that nothing can be bought or closed again while the exit
  // plays.
  closeButton->GetNode().SetActive(false);
  spinButton->interactable = false;
  StartClosing();
}

void GoldenWheelScreen::StartClosing() {
  SetTopBarTouchable(true);
  StartRoutine(CloseWheel());
}

Routine GoldenWheelScreen::CloseWheel() {
  // Raised before the exit animation, and after a declined offer too, so that whoever waits for
  // this wheel can go on while it leaves.
  SpinSequenceCompleted.SafeInvoke();
  animator->CrossFade("Golden_Wheel_Exit");
  // The exit has just been asked for, so the length of its state is read a frame later. A state of
  // 2 seconds gives a wait of 2.4.
  co_await NextFrame();
  co_await Seconds(animator->CurrentState().length * CLOSING_ANIMATION_MULTIPLIER);
  // Comes before the callback, because an Initialize called from there would otherwise return at
  // once.
  IsInitialized = false;
  OnGOldenClosed.SafeInvoke();
}

void GoldenWheelScreen::Describe(Description<GoldenWheelScreen>& d) {
  using T = GoldenWheelScreen;
  d.Base<WheelScreenBase>()
      .Fields<&T::priceText, &T::multiplierText, &T::purchaseMultiplierText, &T::_purchaseButtonText, &T::_jackPotTextHolder,
              &T::_verifyClosePopup>();
  d.Methods<&T::OnVerifyPurchaseClick, &T::OnDeclinePurchaseClick>();
}

}  // namespace Vostrel
