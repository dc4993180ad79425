/*
 * Shows either the number of spins, with a sparkle, or the countdown to the next free one. The
 * spins balance decides: a change of it, or Refresh, leads to EnableLuckyBonus, which sets the
 * particles, labels and animator. The countdown runs in VSLTimeManager under one fixed name and is
 * stopped when the player turns out to have a spin.
 */
#include "Features/Wheels/LuckyWheelIconItem.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Language/LanguagesManager.h"
#include "App/SoundsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Base/VSLTimeManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Core/Views/VSLSwipeDetectors.h"
#include "Engine/Data/Format.h"
#include "Features/Wheels/WheelsModel.h"

namespace Vostrel {
namespace {

constexpr const char* TIMER_ID = "luckyWheelTimer";

std::int64_t Spins() {
  std::int64_t spins = 0;
  if (!VSLCurrenciesService::Instance()->TryGetCurrencyByType(VSLCurrency::spins, spins)) {
    VSLLogger::LogException("User has no Spins currency");
  }
  return spins;
}

// Switches the parent node, so whatever lies beside the label under it appears and goes with it.
void ShowParent(const Ref<Text>& label, bool isShown) { label->GetNode().Parent()->SetActive(isShown); }

}  // namespace

void LuckyWheelIconItem::OnCreated() {
  if (const auto events = FindService<IVSLEventsService>()) events->AddEventListener(this, &LuckyWheelIconItem::OnBalance);
}

// Being hidden has ended the sparkle.
void LuckyWheelIconItem::OnEnabled() {
  if (iconParticles->IsActive()) luckyWheelParticleOn->Play();
}

void LuckyWheelIconItem::OnBalance(const VSLOnCurrencyChangeEvent& event) {
  if (event.CurrencyType == VSLCurrency::spins) EnableLuckyBonus(true);
}

void LuckyWheelIconItem::Refresh() {
  SetIconState();
  // Must come before EnableLuckyBonus, which stops the timer again if the player has a spin. In
  // the other order it would run on although a spin is there.
  UpdateTimer();
  EnableLuckyBonus(true);
}

void LuckyWheelIconItem::SetAnimatorPaused(bool paused) {
  // Resuming goes back to the configured speed, which need not be 1.
  if (iconAnimator) iconAnimator->speed = paused ? 0 : animatorSpeed;
}

void LuckyWheelIconItem::SetIconState() { luckyWheelButton->SetActive(Wheels().luckyWheelData && Wheels().luckyWheelData->enabled); }

// ---- The time to the next free spin

void LuckyWheelIconItem::UpdateTimer() {
  const auto seconds = Wheels().luckyWheelData ? Wheels().SecondsToFreeSpin() : 0;
  VSLTimeManager::Instance()->StartTimer(seconds, TIMER_ID, {this, &LuckyWheelIconItem::SetLuckyWheelTimer},
                                         {this, &LuckyWheelIconItem::ClearTimer});
  // Puts the time on the label at once, without waiting for the timer's first call.
  SetLuckyWheelTimer(TIMER_ID, seconds);
}

void LuckyWheelIconItem::SetLuckyWheelTimer(std::string, std::int64_t seconds) {
  // 3725 seconds give 01:02:05.
  luckBonusReadyInLabel->text = Format("{0:00}:{1:00}:{2:00}", seconds / 3600, seconds % 3600 / 60, seconds % 60);
}

// ---- What the player has

void LuckyWheelIconItem::EnableLuckyBonus(bool on) {
  AdjustParticlesBySpinsAmount(on);
  AdjustUIBySpinsAmount();
}

void LuckyWheelIconItem::AdjustUIBySpinsAmount() {
  const auto spins = Spins();
  const bool hasSpin = spins >= 1;
  luckSpinIndicatorlabel->text = std::to_string(spins);
  luckBonusAmountLabel->text = hasSpin ? LanguagesManager::GetText(LocalizationEnum::LOBBY_SCREEN_LUCKY_BONUS) : "";
  ShowParent(luckSpinIndicatorlabel, hasSpin);
  ShowParent(luckBonusAmountLabel, hasSpin);
  ShowParent(luckBonusReadyInLabel, !hasSpin);
  iconAnimator->SetBool("hasSpin", hasSpin);
  // A spin in hand ends the countdown. Without one, a value below 0 is taken to mean that no timer
  // runs, and one is started; a running timer is left alone, so a balance event does not restart
  // it.
  if (hasSpin) VSLTimeManager::Instance()->StopTimer(TIMER_ID);
  else if (VSLTimeManager::Instance()->GetTimerValue(TIMER_ID) < 0) UpdateTimer();
}

void LuckyWheelIconItem::AdjustParticlesBySpinsAmount(bool on) {
  // With on false the sparkle stays off, however many spins there are.
  const bool shines = on && Spins() >= 1;
  iconParticles->SetActive(shines);
  if (shines) luckyWheelParticleOn->Play();
  else luckyWheelParticleOn->Stop();
}

void LuckyWheelIconItem::OnLuckyWheelButtonClick() {
  // Comes first, so that a refused tap makes no sound and is not logged.
  if (Spins() < 1 || VSLInputUtils::IsMultiTouchDetected()) return;
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::CLICK_BUTTON);
  Click.SafeInvoke();
  AnalyticsManager::LogEvent(VSLEventNames::wheel_icon_clicked);
  Impression("lobby", "wheel_icon_active", "click");
}

void LuckyWheelIconItem::Clear() {
  Click.Clear();
  // OnDestroyed comes through here too, when the particles may be gone already.
  if (luckyWheelParticleOn) luckyWheelParticleOn->Stop();
}

void LuckyWheelIconItem::Describe(Description<LuckyWheelIconItem>& d) {
  using T = LuckyWheelIconItem;
  d.Base<Component>()
      .Fields<&T::animatorSpeed, &T::iconAnimator, &T::iconParticles, &T::luckyWheelButton, &T::luckyWheelParticleOn,
              &T::luckBonusAmountLabel, &T::luckBonusReadyInLabel, &T::luckSpinIndicatorlabel>();
  d.Methods<&T::OnLuckyWheelButtonClick>();
}

}  // namespace Vostrel
