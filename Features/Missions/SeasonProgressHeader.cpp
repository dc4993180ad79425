/*
 * Shows the season's progress above the missions: the next milestone, its prize, the token bar and
 * the time left. What is drawn is kept apart from the service's state, in _shownMilestone,
 * _shownTokens and _required, so that the bar can lag behind and catch up with animation. Init
 * sets these at once, while CatchUp starts a routine that moves them step by step until they match
 * the service. Init has to come first, as the other methods use the service it finds.
 */
#include "Features/Missions/SeasonProgressHeader.h"

#include "App/Screens/HUDManager.h"
#include "App/SoundsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/AnimationUtilities.h"
#include "Core/Helpers/Numbers.h"
#include "Core/Helpers/Times.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

const Registered<SeasonProgressHeader> registered;

}  // namespace

void SeasonProgressHeader::Describe(Description<SeasonProgressHeader>& d) {
  using T = SeasonProgressHeader;
  d.Base<VSLBaseMono>();
  d.Fields<&T::_seasonMilestoneIndicator, &T::_progressBarImage, &T::_progressBarText, &T::_seasonPassTimer, &T::goal, &T::nextPrize,
           &T::seasonPassCollectTarget, &T::purchasePassButton, &T::standardBar, &T::premiumBar, &T::tokensFlight, &T::secondsToFill,
           &T::formatForTokenAmount>();
}

void SeasonProgressHeader::Init() {
  VSLBaseMono::Init();
  _seasonPassService = FindService<IVSLSeasonPassService>();
  GetNode().SetActive(_seasonPassService && _seasonPassService->IsEnabled());
  // Without a running season the header stays hidden, and nothing below may touch the service,
  // which can be null here.
  if (!GetNode().IsActive()) return;
  _seasonPassService->OnSeasonPassTimerUpdate.AddOnce(this, &SeasonProgressHeader::ShowTime);
  // This comes before RefreshPass and ShowGoal, since both look up the prize of the shown
  // milestone.
  _shownMilestone = _seasonPassService->GetCurrentMilestoneIndex();
  _seasonMilestoneIndicator->SetReachedIndicator(false);
  ShowTime(_seasonPassService->SecondsLeft());
  RefreshPass();
  ShowGoal();
  Show(_seasonPassService->GetSeasonTokenBalance());
}

// The milestone that comes next, and the player's prize there.
void SeasonProgressHeader::ShowGoal() {
  const auto last = _seasonPassService->GetMilestoneCount() - 1;
  // Keeping this at 0 or more matters to Show and FollowSeason, whose clamps need an upper bound
  // that isn't below 0.
  _required = std::max<std::int64_t>(_seasonPassService->GetMilestoneRequiredTokens(_shownMilestone), 0);
  // With 10 milestones the last index is 9, so a shown milestone of 10 draws indicator 9 and marks
  // it as the last. The inner max keeps the range valid when there are no milestones.
  _seasonMilestoneIndicator->Init(std::clamp(_shownMilestone, 0, std::max(last, 0)));
  _seasonMilestoneIndicator->SetLastIndicator(_shownMilestone > last);
  ShowPrize();
}

void SeasonProgressHeader::ShowPrize() {
  const auto prize = _seasonPassService->GetMilestonePrize(_shownMilestone);
  nextPrize->GetNode().SetActive(prize.has_value());
  if (prize) nextPrize->Init(*prize);
}

void SeasonProgressHeader::RefreshPass() {
  const bool hasPass = _seasonPassService->HasPass();
  purchasePassButton->SetActive(!hasPass);
  _progressBarImage->sprite = hasPass ? premiumBar : standardBar;
  _seasonMilestoneIndicator->SetIndicatorState(hasPass);
  ShowPrize();  // the pass has its own
}

void SeasonProgressHeader::Show(std::int64_t tokens) {
  // The clamp keeps the bar and its text within the goal: 150 tokens towards 100 show as 100 of
  // 100.
  _shownTokens = std::clamp<std::int64_t>(tokens, 0, _required);
  _progressBarImage->fillAmount = VSLGeneralUtils::PartOf(static_cast<float>(_shownTokens), static_cast<float>(_required));
  _progressBarText->text = Format(formatForTokenAmount, _shownTokens, _required);
}

void SeasonProgressHeader::ShowTime(std::int64_t secondsLeft) {
  _seasonPassTimer->SetText(VSLGeneralUtils::GetTimeFormattedText(secondsLeft));
}

// ---- After a mission was collected

Task<> SeasonProgressHeader::Receive(std::int64_t tokens, Vector3 from) {
  const TaskSource<> landed;
  // The flight is for show and leaves the currency model alone. The returned task completes when
  // the landing callback runs, so a caller can wait for it before calling CatchUp.
  Hud().RewardCurrency(VSLCurrency::season_pass, tokens,
                       {.duration = 0,
                        .start = from,
                        .end = seasonPassCollectTarget->Position(),
                        .movementData = tokensFlight,
                        .updateCurrencyModel = false},
                       [landed] { landed.Complete(); });
  return landed.Get();
}

void SeasonProgressHeader::CatchUp() {
  // A routine that is already running reads the service again on each round, so tokens that arrive
  // meanwhile are picked up without starting a second one. Two at once would both write the shown
  // values.
  if (GetNode().IsActiveInHierarchy() && _seasonPassService->IsEnabled() && !_following.IsRunning())
    _following = StartRoutine(FollowSeason());
}

Routine SeasonProgressHeader::FollowSeason() {
  // Say 60 of 100 is shown at milestone 2 and the service is at milestone 3 with 20 tokens. The
  // first round fills to 100, plays the sound and swaps the goal, the second fills from 0 to 20,
  // and the third finds nothing to do and ends. Several milestones reached at once are played one
  // by one.
  for (;;) {
    const bool isReached = _shownMilestone < _seasonPassService->GetCurrentMilestoneIndex();
    const auto tokens = isReached ? _required : std::clamp<std::int64_t>(_seasonPassService->GetSeasonTokenBalance(), 0, _required);
    if (!isReached && tokens == _shownTokens) co_return;
    co_await FillTo(tokens);
    if (!isReached) continue;
    SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::WINNER);
    co_await PlayState(goal, "Hide");
    ++_shownMilestone;
    // The goal changes between the two animations, while the old one is hidden. ShowGoal must
    // precede Show, which draws against the new _required.
    ShowGoal();
    Show(0);
    co_await PlayState(goal, "Show");
  }
}

Routine SeasonProgressHeader::FillTo(std::int64_t tokens) {
  if (tokens == _shownTokens) co_return;
  co_await Tween::Value(_shownTokens, tokens, secondsToFill, [this](std::int64_t now) { Show(now); }).Ease(Ease::OutCubic).Target(*this);
  // Ends on the exact target, whatever value the tween's last step gave; FollowSeason compares
  // _shownTokens with it to know when to stop.
  Show(tokens);
}

}  // namespace Vostrel
