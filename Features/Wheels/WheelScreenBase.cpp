/*
 * Serves as the common part of a wheel screen: it fills the slices from the wheel's data, shows
 * the prize when the disc stops, collects it, and helps with particles, the top bar and timed
 * calls. ShowWin hangs on the disc's WheelStopped, sets WinValue and IsWinTypeCoins for the steps
 * after it, and leads to a countdown that collects if the player doesn't. Without WheelData the
 * slices are left as they are, so the derived screen sets it first.
 */
#include "Features/Wheels/WheelScreenBase.h"

#include "App/SoundsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

constexpr int MAX_NUMBER_OF_DECIMALS = 3, MAX_NUMBER_OF_DIGITS = 3;
constexpr float kCollectsByItself = 10;  // seconds

bool IsCoins(const WheelData::SliceData& slice) { return slice.type == "coins"; }

}  // namespace

void WheelScreenBase::Initialize(bool) { innerWheel->WheelStopped.AddOnce(this, &WheelScreenBase::ShowWin); }

// ---- Slices

std::string WheelScreenBase::GetSliceText(bool isCoins, std::int64_t value) {
  if (!isCoins) return "X" + std::to_string(value);
  return TextHelper::CurrencyStringWithDigitsLimit(value, true, "", MAX_NUMBER_OF_DECIMALS, MAX_NUMBER_OF_DIGITS);
}

std::int64_t WheelScreenBase::GetMaxReward() const {
  auto most = std::numeric_limits<std::int64_t>::min();
  for (const auto& slice : WheelData->slices) most = std::max(most, slice.value);
  return most;
}

void WheelScreenBase::CalculateSlices() {
  if (!WheelData) return;
  const auto most = GetMaxReward();
  // The disc and the data may differ in number: ten slices and eight records fill the first eight.
  for (std::size_t i = 0; i < std::min(slices.size(), WheelData->slices.size()); ++i) InitSlices(i, most);
}

void WheelScreenBase::InitSlices(std::size_t slice, std::int64_t maxReward) {
  const auto& data = WheelData->slices[slice];
  // maxReward is unmultiplied, so the raw value is compared with it; only the text gets the
  // multiplier.
  const bool isSpecial = data.value == maxReward, isCoins = IsCoins(data);
  if (isSpecial) _specialSliceId = slice;
  slices[slice]->Init(GetSliceText(isCoins, Multiplied(data.value)), isSpecial, !isCoins, slice % 2 == 1);
}

const WheelData::SliceData* WheelScreenBase::WonSlice() const {
  if (!WheelData || !WheelData->winData) return nullptr;
  // An index of -1 turns into the largest size_t and so fails the range check.
  const auto index = static_cast<std::size_t>(WheelData->winData->index);
  return index < WheelData->slices.size() ? &WheelData->slices[index] : nullptr;
}

// The answer decides; one without an amount means what stands on the slice.
std::int64_t WheelScreenBase::Won() const {
  const auto* slice = WonSlice();
  // winData must be there. With win 0, a slice of 500 at X3 gives 1500; a win of 700 stays 700,
  // with no multiplier put on it.
  return WheelData->winData->win <= 0 && slice ? Multiplied(slice->value) : WheelData->winData->win;
}

std::int64_t WheelScreenBase::Multiplied(std::int64_t value) const {
  std::int64_t product = 0;
  // An overflowing product becomes the largest amount instead of wrapping around to a wrong one.
  return __builtin_mul_overflow(value, Multiplier(), &product) ? std::numeric_limits<std::int64_t>::max() : product;
}

// ---- A spin

void WheelScreenBase::OnSpinClick() {
  spinButtonAnimator->CrossFade("wheel_spin_button_inactive");
  SetTopBarTouchable(false);
}

void WheelScreenBase::ShowWin() {
  StopEmission(neon);
  const auto sounds = SoundsManager::Instance();
  sounds->PlayOneSound(VSLSoundsEnum::JUMPING_CHIPS_SPIN);
  sounds->PlayOneSound(VSLSoundsEnum::SPIN_COMPLETE);
  collectButton->GetNode().SetActive(true);
  collectButton->interactable = true;
  // The collect button is already on, so a stop without a result can still be left by a tap.
  if (!WheelData || !WheelData->winData) return;
  winPanel->SetActive(true);
  wheelShadow->SetActive(true);
  const auto* won = WonSlice();
  const auto index = static_cast<std::size_t>(WheelData->winData->index);
  WinValue = Won();
  IsWinTypeCoins = !won || IsCoins(*won);
  // The index fits the data, but the disc may have fewer slices.
  if (won && index < slices.size()) slices[index]->AnimateWin();
  if (won && index == _specialSliceId) SetSpecialWin(true);
  coinsWinPanel->SetActive(IsWinTypeCoins);
  spinsWinPanel->SetActive(!IsWinTypeCoins);
  if (IsWinTypeCoins) {
    StartEmission(winSparks);
    StartEmission(bottomChips);
    winSumLabel2->text = TextHelper::CurrencyString(WinValue, false, "");
    winSumLabel1->GetNode().SetActive(false);
  } else {
    spinsWinLabel->text = "+" + std::to_string(WinValue);
  }
  winAnimator->CrossFade(IsWinTypeCoins ? "blue_wheel_popup_open_short" : "blue_wheel_popup_open_spins");
  AfterAnimation({this, &WheelScreenBase::CollectLater});
}

void WheelScreenBase::CollectLater() {
  TapToCollectCoroutine.Stop();
  // The call is virtual, so a derived screen's own collecting runs, just as on a tap.
  TapToCollectCoroutine = StartRoutine(WaitForSecondsWithCallBack(kCollectsByItself, {this, &WheelScreenBase::OnCollectClick}));
}

void WheelScreenBase::OnCollectClick() {
  // Stopped first, so that the countdown can't collect a second time after a tap.
  TapToCollectCoroutine.Stop();
  SetSpecialWin(false);
  collectButton->interactable = false;
  collectButton->GetNode().SetActive(false);
}

void WheelScreenBase::OnBackKey() {
  // The key works only when a tap on the close button would.
  if (closeButton->GetNode().IsActiveInHierarchy() && closeButton->IsInteractable()) OnCloseClick();
}

// ---- Helpers

void WheelScreenBase::SetSpecialWin(bool isShown) {
  if (_specialSliceFX) _specialSliceFX->SetActive(isShown);
}

void WheelScreenBase::StartEmission(const Ref<Particles>& particles) {
  particles->GetNode().SetActive(true);
  particles->loops = true;
  particles->Play();
}

void WheelScreenBase::StopEmission(const Ref<Particles>& particles) {
  if (!particles) return;
  particles->loops = false;
  particles->Stop();
}

void WheelScreenBase::SetTopBarTouchable(bool isTouchable) {
  _topBarCanvasGroup->interactable = _topBarCanvasGroup->blocksTouches = isTouchable;
}

void WheelScreenBase::TakeTopBar() {
  auto* bar = VSLTopBarManager::Instance()->TryGetOrCreateTopBarOfType(VSLTopBarType::store, *_topBarHolder);
  if (bar) bar->GetNode().SetActive(true);
}

Routine WheelScreenBase::WaitForSecondsWithCallBack(float seconds, Callback<> callback, bool timeFromCurrentAnimation) {
  if (timeFromCurrentAnimation) {
    // The frame gives a CrossFade just asked for time to become the current state, and is then
    // taken off its length: 1 second at 0.02 a frame leaves 0.98. The seconds passed in are
    // replaced.
    co_await NextFrame();
    const auto state = animator->CurrentState();
    seconds = state.length - static_cast<float>(Clock::Delta());
    VSLLogger::Log(Format("waiting for animation {0} to finish. currently it has {1}", std::string(state.name), seconds));
  }
  co_await Seconds(seconds);
  // A routine stopped during the wait never gets here, which is how the timers are called off.
  callback.SafeInvoke();
}

void WheelScreenBase::Describe(Description<WheelScreenBase>& d) {
  using T = WheelScreenBase;
  d.Base<Component>()
      .Fields<&T::spinButton, &T::closeButton, &T::collectButton, &T::slices, &T::animator, &T::spinButtonAnimator, &T::winAnimator,
              &T::innerWheel, &T::_topBarHolder, &T::wheelShadow, &T::winPanel, &T::coinsWinPanel, &T::spinsWinPanel,
              &T::_topBarCanvasGroup, &T::bottomChips, &T::neon, &T::buttonSparks, &T::winSparks, &T::spiralChips, &T::winSumLabel1,
              &T::winSumLabel2, &T::spinsWinLabel>()
      .Optional<&T::_specialSliceFX>()
      .Methods<&T::OnSpinClick, &T::OnCollectClick, &T::OnCloseClick>();
}

}  // namespace Vostrel
