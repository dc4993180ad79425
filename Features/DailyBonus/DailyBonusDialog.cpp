/*
 * Plays the daily calendar as a chain of routines. Init takes the settings from the manager and
 * starts two routines side by side: Run tells the story, prompts, waits for the claim and closes,
 * while CollectBeforeMidnight watches the clock. A tap on the prompt and the clock both lead to
 * Collect, which hands the claim to DailyBonusManager. From then on the dialog only polls the
 * manager's claim state and flights.
 */
#include "Features/DailyBonus/DailyBonusDialog.h"

#include "App/Screens/Loading.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Engine/Sound/Sound.h"
#include "Features/DailyBonus/DailyBonusManager.h"

namespace Vostrel {
namespace {

const Registered<DailyBonusDialog> registered;

constexpr double kLoadingAfter = 0.5, kLongestForClaim = 5, kLongestForFlights = 5, kForBurst = 0.3;
constexpr std::int32_t kToReachServer = 3;

Ref<DailyBonusManager> Bonus() { return DailyBonusManager::Instance(); }

}  // namespace

void DailyBonusDialog::Init(std::shared_ptr<VSLBasePopupData> data) {
  VSLBasePopup::Init(std::move(data));
  _settings = Bonus()->Settings();
  if (!_settings) return CloseOnceOpen();  // the player logged out while the popup was loading
  const auto& status = _settings->Status();
  milestoneGrid->Initialize(*_settings);
  progressBar->Initialize(*_settings);
  shieldGrid->Initialize(status.start_shields, status.max_shields);
  footerText->text = _settings->Metadata().footer_text;
  nextRewardCounter->CountDown(TimeSpan::FromSeconds(_settings->FetchRemainingSeconds()));
  StartRoutine(Run());
  StartRoutine(CollectBeforeMidnight());
}

// The story is a routine of its own, so that a failure in it doesn't keep the player from collecting.
Routine DailyBonusDialog::Run() {
  co_await StartRoutine(TellWhatHappened());
  _hurry.reset();
  using enum DailyBonusManager::Claim;
  const auto claim = Bonus()->ClaimState();
  // A claim already sent or done, as when the manager claimed by itself, needs no prompt. Nor does
  // a day about to end, where CollectBeforeMidnight claims: 4 seconds left still prompt, 3 don't.
  if ((claim == Open || claim == Refused) && _settings->FetchRemainingSeconds() > kToReachServer) {
    _isPrompting = true;
    tapToCollect->Play("Start");
    while (_isPrompting) co_await NextFrame();
  }
  co_await WaitForClaim();
  co_await HideCycle();
}

// ---- What happened

Routine DailyBonusDialog::TellWhatHappened() {
  co_await Seconds(openTransitionSeconds);
  co_await milestoneGrid->Appear();
  if (_settings->IsStreakLost()) {
    co_await shieldGrid->LoseStreak();
    co_await progressBar->Empty();
  } else if (const auto used = _settings->ShieldsUsed(); used > 0) {
    co_await shieldGrid->ProtectStreak(used, milestoneGrid->FetchTodaysCardWorldPosition());
  }
  co_await milestoneGrid->RevealToday();
  // The checkmark and the shields fly at the same time, but the gift waits for both, since the
  // checkmark's routine ends with the filling of the bar.
  const auto checkmark = StartRoutine(FlyCheckmark());
  co_await FlyShields();
  co_await checkmark;
  co_await OpenGift();
}

Routine DailyBonusDialog::FlyCheckmark() {
  const auto from = milestoneGrid->FetchTodaysCardCheckmarkWorldPosition();
  const auto checkmark = flightManager->CreateObject(checkmarkPrefab, from);
  co_await flightManager->Flight(checkmark, progressBar->FillEnd(), checkmarkFlightSettings, {}, {});
  flightManager->PoolObject(checkmark);
  co_await progressBar->Fill();
}

Routine DailyBonusDialog::FlyShields() {
  for (const auto& card : milestoneGrid->TodaysCards()) {
    std::int64_t amount = 0;
    const auto* reward = card->FindReward(VSLItemType::Shield, amount);
    if (reward) co_await shieldGrid->FlyIn(amount, reward->Position());
  }
}

Routine DailyBonusDialog::OpenGift() {
  const auto& gift = _settings->Status().tier_rewards_v2;
  if (gift.empty()) co_return;
  co_await progressBar->OpenGift(gift, &GetNode());
  for (const auto& item : gift) {
    if (item.ItemType == VSLItemType::Shield) co_await shieldGrid->FlyIn(item.ItemAmount, GetNode().Position());
  }
}

// ---- Collecting

void DailyBonusDialog::OnTap() {
  if (_isPrompting) return Collect();
  // Only the first tap creates the Hurry; later ones find it there. Run drops it before the
  // prompt.
  if (!_hurry) _hurry.emplace();
}

// Today's reward would lapse then.
Routine DailyBonusDialog::CollectBeforeMidnight() {
  while (_settings->FetchRemainingSeconds() > kToReachServer) co_await NextFrame();
  Collect();
}

void DailyBonusDialog::Collect() {
  // Clearing the flag lets Run go on. When the clock calls during the story there is no prompt to
  // end, yet the claim is still sent. The manager ignores a second call once a claim is sent or
  // done.
  if (std::exchange(_isPrompting, false)) tapToCollect->Play("End");
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  if (!_settings->IsOver()) Bonus()->SendClaimMessage(milestoneGrid->FetchTodaysCardWorldPosition());
}

Routine DailyBonusDialog::WaitForClaim() {
  std::optional<Loading> loading;
  const double since = Clock::RealTime();
  // An answer after 0.3 seconds shows no Loading; one after 2 seconds does, from 0.5 on. After 5
  // seconds the dialog stops waiting, though a claim still Sent stays with the manager, which goes
  // on asking.
  while (Bonus()->ClaimState() == DailyBonusManager::Claim::Sent && Clock::RealTime() < since + kLongestForClaim) {
    if (!loading && Clock::RealTime() > since + kLoadingAfter) loading.emplace();
    co_await NextFrame();
  }
}

// The calendar fades while its rewards fly, and closes when they have landed.
Routine DailyBonusDialog::HideCycle() {
  if (Bonus()->AreRewardsFlying()) co_await Seconds(kForBurst);
  popUpAnimator->SetBool("IsOpen", false);
  // Counted from the start of the fade, so a landing that is never reported can't keep the popup
  // open.
  const double latest = Clock::RealTime() + kLongestForFlights;
  while (Bonus()->AreRewardsFlying() && Clock::RealTime() < latest) co_await NextFrame();
  CloseOnceOpen();
}

void DailyBonusDialog::Describe(Description<DailyBonusDialog>& d) {
  using T = DailyBonusDialog;
  d.Base<VSLBasePopup>()
      .Fields<&T::milestoneGrid, &T::progressBar, &T::shieldGrid, &T::nextRewardCounter, &T::tapToCollect, &T::footerText,
              &T::flightManager, &T::checkmarkPrefab, &T::checkmarkFlightSettings>();
  d.Methods<&T::OnTap>();
}

}  // namespace Vostrel
