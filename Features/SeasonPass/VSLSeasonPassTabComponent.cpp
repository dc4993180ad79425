/*
 * Builds the season's track and moves its bar from what the player last saw to where the season
 * stands now. Nearly everything hangs on _place: ShowBar sets it, ReachedSteps derives the reached
 * steps from it, and ShowPrizes derives the prizes' states from those. Model updates redraw the
 * bar directly or leave it to a running sequence; gaining focus or buying the pass starts
 * FollowSeason, which unlocks the premium row, runs the bar on and then offers the prizes. Init
 * must come first, since the other methods rely on the steps it builds.
 */
#include "Features/SeasonPass/VSLSeasonPassTabComponent.h"

#include "App/SoundsManager.h"
#include "Core/Items/VSLItemBaseDataExtensions.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Input/Input.h"
#include "Features/Missions/VSLDailyMissionsModel.h"

namespace Vostrel {
namespace {

const Registered<VSLSeasonPassTabComponent> registered;

// The missions' tutorial shows the first steps itself.
bool IsInTutorial() { return VSLDailyMissionsModel::ShouldShowFtue(); }

}  // namespace

void VSLSeasonPassTabComponent::Describe(Description<VSLSeasonPassTabComponent>& d) {
  using T = VSLSeasonPassTabComponent;
  d.Base<VSLBaseMono>().Implements<IVSLSeasonPassTab>().Injected<&T::_seasonPassService>();
  d.Fields<&T::track, &T::scrollBlocker, &T::rewardMilestonesHolder, &T::collectButton, &T::hint, &T::premiumLock, &T::passMilestoneReward,
           &T::finalMilestoneReward, &T::rewardTooltip, &T::lockedPanel, &T::lockedPanelLock, &T::mysteryTooltip, &T::stepsPerSecond,
           &T::longestSeconds, &T::secondsBeforeCollect>();
  d.Methods<&T::OnCollectClicked, &T::Hurry>();
}

void VSLSeasonPassTabComponent::Init() {
  VSLBaseMono::Init();
  using T = VSLSeasonPassTabComponent;
  _seasonPassService->OnSeasonPassModelUpdatedMessage.Add(this, &T::OnModelUpdated);
  _seasonPassService->PurchasePassSuccessMessage.Add(this, &T::OnPassPurchased);
  _seasonPassService->PurchasePassButtonClicked.Add(
      this, [this](VSLPurchaseTrigger trigger) { _seasonPassService->ShowPassPurchasePopup(trigger); });
  Build();
}

// The mystery box is added after the milestones, so _bar and _steps share their indexes and _bar
// has one part more: 10 milestones give a StepCount of 11.
void VSLSeasonPassTabComponent::Build() {
  const auto& season = _seasonPassService->Model();
  const auto add = [this](const Ref<Node>& original) -> Node& {
    Node& step = original->Copy(&*rewardMilestonesHolder);
    _bar.push_back(step.GetInChildren<SeasonBarPart>());
    return step;
  };
  for (const auto& milestone : season.Milestones()) {
    auto* step = add(passMilestoneReward).Get<VSLSeasonPassRewardStepComponent>();
    // The size before push_back is the index of the new step, counted from 0.
    step->Init(milestone, static_cast<std::int32_t>(_steps.size()));
    step->standardReward->Pressed.Add(this, [this](VSLSeasonPassRewardComponent& reward) { ShowRewardTooltip(reward, false); });
    step->premiumReward->Pressed.Add(this, [this](VSLSeasonPassRewardComponent& reward) { ShowRewardTooltip(reward, true); });
    _steps.push_back(step);
  }
  _mysteryBox = add(finalMilestoneReward).Get<VSLSeasonPassMysteryStepComponent>();
  _mysteryBox->Init();
  _mysteryBox->Pressed.Add(this, &VSLSeasonPassTabComponent::ShowMysteryTooltip);
  mysteryTooltip->Init(VSLGeneralPanelInfoData{.Texts = {season.MysteryBoxText()}});

  _isUnlocked = season.HasPass();
  premiumLock->SetActive(!_isUnlocked);
  for (const auto& step : _steps) {
    step->stepIndicator->SetIndicatorState(_isUnlocked);
    step->standardReward->SetLockActive(false);
    step->premiumReward->SetLockActive(!_isUnlocked);
  }
  // The bar starts at the last collected milestone, so that it can run on to the waiting prizes.
  if (IsInTutorial()) _place = 0;
  else _place = season.HasPrizesToCollect() ? PlaceOf(season.LastMilestoneCollected()) : CurrentPlace();
  ShowBar(_place);
  // ScrollTowards divides by the sizes of the holder and the view, so the layout has to be up to
  // date with the new steps before it is called.
  Layouts::RebuildNow(GetNode());
  ScrollTowards(_place);
}

// ---- What the track shows

float VSLSeasonPassTabComponent::PlaceOf(std::int32_t milestone) const {
  // Half a step back from the milestone's number is the middle of its step: milestone 3 stands at
  // 2.5, and ReachedSteps turns 2.5 back into 3. Milestone 0 would give -0.5 and is raised to 0;
  // numbers beyond the track are cut to its last step.
  return std::max(static_cast<float>(std::min(milestone, StepCount())) - 0.5f, 0.f);
}

float VSLSeasonPassTabComponent::CurrentPlace() const {
  const auto& season = _seasonPassService->Model();
  // Past the last step there is no next milestone to measure a part of, so half a step is added to
  // fill the bar to its end: with 11 steps, 10.5 + 0.5 = 11.
  const bool isThrough = season.CurrentMilestone() >= StepCount();
  return PlaceOf(season.CurrentMilestone()) + (isThrough ? 0.5f : season.PartOfCurrent());
}

void VSLSeasonPassTabComponent::ShowBar(float place, bool animate) {
  const auto before = ReachedSteps();
  _place = place;
  const float premium = _isUnlocked ? place : _premiumPlace;
  // Each part gets the place relative to its own left end: at place 2.5 step 0 gets 2.5, step 2
  // gets 0.5 and step 3 gets -0.5. Until the unlocking is through, the premium bar follows
  // _premiumPlace instead.
  for (std::int32_t i = 0; i < StepCount(); ++i) _bar[i]->Show(place - i, premium - i);
  const std::int32_t next = ReachedSteps(), count = StepCount();
  // While the bar runs this is called each frame, and the marks, prizes and sound need a change
  // only when another step is reached. Without animate everything is refreshed, even at the same
  // place.
  if (animate && next == before) return;
  for (std::int32_t i = 0; i < count - 1; ++i) {
    // Just the newest reached step is animated; the ones before it are set without animation.
    _steps[i]->SetReached(i < next, animate && i == next - 1);
    _steps[i]->SetHighlight(i == next);
  }
  _mysteryBox->SetReached(next == count - 1, next >= count, _isUnlocked);
  ShowPrizes(animate);
  if (animate) SoundsManager::Instance()->PlayOneSound("Check");
}

void VSLSeasonPassTabComponent::ShowPrizes(bool animate) {
  const auto& season = _seasonPassService->Model();
  const auto show = [&](VSLSeasonPassRewardComponent& reward, std::int32_t step, bool isOwned, std::int32_t firstWaiting) {
    using enum SeasonPrizeState;
    // The order of the tests matters. With 4 steps reached and the first waiting prize at 2, steps
    // 0 and 1 are Collected, 2 and 3 are Waiting, and from 4 on they are Ahead. A premium prize
    // without the pass is Ahead wherever the bar stands.
    reward.SetState(!isOwned || step >= ReachedSteps() ? Ahead : step < firstWaiting ? Collected : Waiting, animate);
  };
  const auto free = season.FirstToCollect(false), premium = season.FirstToCollect(true);
  for (std::int32_t i = 0; i < std::ssize(_steps); ++i) {
    show(*_steps[i]->standardReward, i, true, free);
    show(*_steps[i]->premiumReward, i, season.HasPass(), premium);
  }
  const bool isOffered = season.HasPrizesToCollect() && !IsInTutorial();
  collectButton->SetActive(isOffered);
  hint->SetActive(!isOffered);
}

void VSLSeasonPassTabComponent::OnModelUpdated() {
  if (!_seasonPassService->IsEnabled()) return;
  ShowPrizes(_isFocused);
  // Without focus the bar stays behind on purpose, so that it can run on when the player turns to
  // the tab. A running sequence reads the new place by itself, and a jump here would spoil its
  // animation.
  if (!_isFocused || _following.IsRunning()) return;
  const bool isBoughtInTutorial = _seasonPassService->HasPass() && !_isUnlocked && !IsInTutorial();
  if (isBoughtInTutorial) Follow();
  else ShowBar(CurrentPlace());
}

// ---- Sequences

void VSLSeasonPassTabComponent::OnTabFocusChanged(bool isFocused) {
  _isFocused = isFocused;
  if (isFocused && !IsInTutorial()) Follow();
}

void VSLSeasonPassTabComponent::OnPassPurchased() {
  if (_isFocused) Follow();  // else the popup turns to this tab now
}

void VSLSeasonPassTabComponent::Follow() {
  // Two sequences must not move _place at once, so the old one is stopped first. The hurry of an
  // earlier press ends here too.
  _following.Stop();
  _hurry = 1;
  _following = StartRoutine(FollowSeason());
}

Routine VSLSeasonPassTabComponent::FollowSeason() {
  const auto blocked = Block();
  if (_seasonPassService->HasPass() && !_isUnlocked) co_await UnlockPremium();
  do {
    // CurrentPlace is asked anew in each round, so the loop ends only when the bar has caught up
    // with the model after the pause.
    co_await RunTo(CurrentPlace());
    co_await Look(_place, secondsBeforeCollect);
  } while (_place < CurrentPlace());  // a mission's tokens may come meanwhile
  if (_seasonPassService->Model().HasPrizesToCollect()) _seasonPassService->ShowCollectPopup(true);
}

Routine VSLSeasonPassTabComponent::ShowSliderProgressAsync(std::int32_t milestone, bool, bool) {
  const auto blocked = Block();
  co_await RunTo(PlaceOf(milestone));
}

Routine VSLSeasonPassTabComponent::RunTo(float end) {
  // Short ways keep the normal speed, long ones are sped up to fit longestSeconds. With 2 steps
  // per second and 1.6 seconds, 2 steps take 1 second, while 8 steps run at 5 per second and take
  // 1.6.
  const float speed = std::max(stepsPerSecond, (end - _place) / longestSeconds);
  while (_place < end) {
    ShowBar(std::min(end, _place + static_cast<float>(Clock::Delta()) * speed * _hurry), true);
    ScrollTowards(_place);
    co_await NextFrame();
  }
  // Refreshes the marks once more without animation. It also sets the bar at once if the end lies
  // at or before the present place, when the loop doesn't run.
  ShowBar(end);
}

// One after the other the locks fall, along the whole track.
Routine VSLSeasonPassTabComponent::UnlockPremium() {
  const auto count = StepCount();
  // The speed grows with the track, so the unlocking takes about longestSeconds for any number of
  // steps, or a quarter of that when hurried from the start.
  const float speed = static_cast<float>(count) / longestSeconds;
  premiumLock->SetActive(false);
  std::int32_t opened = 0;
  for (float at = 0; at < static_cast<float>(count); at += static_cast<float>(Clock::Delta()) * speed * _hurry) {
    // A slow frame may pass several steps, so this catches up: when at goes from 0.8 to 2.7, steps
    // 1 and 2 open in the same frame. The bound leaves out the mystery box, which isn't in _steps.
    for (; opened <= static_cast<std::int32_t>(at) && opened < std::ssize(_steps); ++opened) {
      const auto& step = _steps[opened];
      step->stepIndicator->SetIndicatorState(true);
      // Started but not awaited, so that neighbouring locks can fall in overlapping animations.
      step->StartRoutine(step->premiumReward->UnlockReward());
      if (opened % 3 == 0) SoundsManager::Instance()->PlayOneSound("Check");
    }
    // The premium bar grows along with the locks but stops where the free bar stands.
    _premiumPlace = std::min(at, _place);
    ShowBar(_place);
    ScrollTowards(at);
    co_await NextFrame();
  }
  // From here on ShowBar draws both bars at the same place, so this must follow the loop that
  // still needs _premiumPlace.
  _isUnlocked = true;
  ShowBar(_place);
  co_await Look(_place, 0.5f);
}

Routine VSLSeasonPassTabComponent::Look(float place, float seconds) {
  for (float left = seconds; left > 0; left -= static_cast<float>(Clock::Delta()) * _hurry) {
    ScrollTowards(place);
    co_await NextFrame();
  }
}

void VSLSeasonPassTabComponent::ScrollTowards(float place) {
  const float width = rewardMilestonesHolder->Size().x, seen = track->GetNode().Size().x;
  // A track that fits the view has nothing to scroll, and the division by width - seen below would
  // fail at equal sizes.
  if (width <= seen) return;
  // Brings the place to the middle of the view, taking the steps as equally wide. With a width of
  // 2000, a view of 500 and place 5 of 10, x is 750, and 750 / 1500 gives a position of 0.5.
  const float x = place / static_cast<float>(StepCount()) * width - seen / 2;
  const float target = std::clamp(x / (width - seen), 0.f, 1.f), now = track->NormalizedPosition(Axis::X);
  // The exponential makes the easing independent of the frame rate: about 63% of the way is
  // covered in 0.1 seconds, in however many frames. Without focus the track jumps to the target.
  const float part = _isFocused ? 1 - std::exp(-10 * static_cast<float>(Clock::Delta()) * _hurry) : 1;
  track->SetNormalizedPosition(std::lerp(now, target, part), Axis::X);
}

Subscription VSLSeasonPassTabComponent::Block() {
  scrollBlocker->SetActive(true);
  // Captures the blocker and not this, and checks it, because the node may be gone when the
  // subscription ends.
  return Subscription([blocker = scrollBlocker] {
    if (blocker) blocker->SetActive(false);
  });
}

// ---- Presses

void VSLSeasonPassTabComponent::OnCollectClicked() { _seasonPassService->ShowCollectPopup(false); }

void VSLSeasonPassTabComponent::ShowRewardTooltip(VSLSeasonPassRewardComponent& reward, bool isPremium) {
  // OnUpdate has just closed this reward's tooltip on the same touch, so the press counts as
  // closing it.
  if (_closedByTouch == &reward) return;
  _explained = &reward;
  auto& bubble = rewardTooltip->GetNode();
  const float room = (GetNode().Size().x - bubble.Size().x) / 2;
  const Vector3 middle = reward.GetNode().Position();
  const Vector2 at = GetNode().ToLocal({middle.x, middle.y});
  // Keeps the bubble inside the tab while the tip still points at the reward. In a tab 1000 wide,
  // a bubble of 400 has a room of 300: for a reward at 420 it stands at 300, with its tip at 120.
  // The bubble must not be wider than the tab, since std::clamp needs its bounds in order.
  const float x = std::clamp(at.x, -room, room);
  bubble.SetLocalPosition({x, at.y, 0});
  if (auto* tip = bubble.FindDescendant("tip")) tip->SetAnchoredPosition({at.x - x, tip->AnchoredPosition().y});
  lockedPanel->SetActive(isPremium);
  lockedPanelLock->SetActive(!_seasonPassService->HasPass());
  auto rewards = reward.Rewards();
  rewardTooltip->Init(VSLItemBaseDataExtensions::AggregateDataByGraphics(rewards, *GetService<IVSLItemsService>()));
  rewardTooltip->TryShow();
}

void VSLSeasonPassTabComponent::ShowMysteryTooltip() {
  if (_closedByTouch == _mysteryBox) return;
  _explained = _mysteryBox;
  mysteryTooltip->TryShow();
}

// A touch anywhere closes the tooltips: at once, so that the same tap can open another one, but not the same again.
void VSLSeasonPassTabComponent::OnUpdate() {
  if (std::ranges::count(Input::Touches(), TouchPhase::Began, &Touch::phase) == 0) return;
  // Has to be read before ClearAllTooltips hides the panels. If none was open, nullptr lets the
  // coming press open any tooltip.
  _closedByTouch = rewardTooltip->IsPanelActive() || mysteryTooltip->IsPanelActive() ? _explained : nullptr;
  ClearAllTooltips();
}

void VSLSeasonPassTabComponent::ClearAllTooltips() {
  rewardTooltip->Hide(true);
  mysteryTooltip->Hide(true);
}

}  // namespace Vostrel
