/*
 * Animates what a falling ball meets on the pachinko board: bumpers that fill up, buckets that
 * send a prize flying, and pegs that light up. A bumper starts filling at the hit, but celebrates
 * only when the server's answer is there and the bar is full, and then initialises itself anew
 * from the service's data. Buckets and pegs keep no link to the server here.
 */
#include "Features/Pachinko/PachinkoField.h"

#include "Engine/Animation/Tween.h"

namespace Vostrel {
namespace {

const Registered<VSLPachinkoBonusBumperComponent, VSLPachinkoRewardBucketComponent, PachinkoPeg> registered;

constexpr float kRise = 0.22f, kFlight = 0.34f;  // seconds
constexpr float kTouch = 42;                     // between the middles of ball and peg

}  // namespace

// ---- Bumpers

void VSLPachinkoBonusBumperComponent::Describe(Description<VSLPachinkoBonusBumperComponent>& d) {
  using T = VSLPachinkoBonusBumperComponent;
  d.Base<VSLBaseMonoOf>().Injected<&T::_pachinkoService, &T::_feedbackService>();
  d.Fields<&T::bumperIndex, &T::animator, &T::fillComponent, &T::rewardView, &T::waitBeforeSetNewRewardVisuals>();
}

void VSLPachinkoBonusBumperComponent::Init(VSLPachinkoSpecialBumperData data) {
  VSLBaseMonoOf::Init(std::move(data));
  if (!InjectedData.RewardData.empty()) rewardView->Init(InjectedData.RewardData.front());
  _currentProgress = InjectedData.ProgressData.CurrentAmount.ReactiveValue();
  fillComponent->SetMaxBar(Cap());
  fillComponent->SetFillImmediate(_currentProgress);
}

void VSLPachinkoBonusBumperComponent::PlayBumperHit(std::int32_t multiplier, Task<bool> isGranted) {
  animator->SetTrigger("Hit");
  if (_feedbackService) {
    _feedbackService->PerformHapticFeedback(_pachinkoService->GetFeatureData().ConfigData->HapticsData.BumperHit);
  }
  // A drop already refused adds nothing. One still unanswered fills the bar at once, and Complete
  // waits for the answer.
  if (isGranted.IsDone() && !isGranted.Result()) return;
  _currentProgress += static_cast<float>(multiplier);
  Callback<> filled;
  filled.Add(this, [this, isGranted] { StartRoutine(Complete(isGranted)); });
  fillComponent->FillTo(_currentProgress, filled);
}

// A full bumper celebrates once the server has granted the drop, and then shows the reward that the server named next.
Routine VSLPachinkoBonusBumperComponent::Complete(Task<bool> isGranted) {
  // Two hits can both have filled the bar. The first Complete to get here wraps the progress, so
  // the second finds it below Cap() and leaves without another celebration.
  if (!co_await isGranted || _currentProgress < Cap()) co_return;
  // Keeps the surplus: with a cap of 10, progress 8 and a hit worth 5 give 13, which leaves 3.
  _currentProgress = std::fmod(_currentProgress, Cap());
  fillComponent->SetFillImmediate(_currentProgress);
  animator->SetTrigger("Completed");
  co_await Seconds(waitBeforeSetNewRewardVisuals);
  while (_pachinkoService->IsBallRunning()) co_await NextFrame();  // the server has counted its hits already
  const auto& bumpers = _pachinkoService->GetFeatureData().BumpersProgress;
  // A negative index turns into a huge number in this cast, so the single comparison below covers
  // both ends.
  const auto index = static_cast<std::size_t>(bumperIndex);
  if (index < bumpers.size()) Init(bumpers[index]);
}

// ---- Buckets

void VSLPachinkoRewardBucketComponent::Describe(Description<VSLPachinkoRewardBucketComponent>& d) {
  using T = VSLPachinkoRewardBucketComponent;
  d.Base<VSLBaseMonoOf>().Fields<&T::rewardView, &T::animator, &T::hitTriggerName, &T::changedTriggerName>();
}

void VSLPachinkoRewardBucketComponent::Init(VSLPachinkoBucketData data) {
  VSLBaseMonoOf::Init(std::move(data));
  if (!InjectedData.Items.empty()) rewardView->Init(InjectedData.Items.front());
}

void VSLPachinkoRewardBucketComponent::SetMultiplier(VSLReactiveObject<std::int32_t> multiplier) {
  rewardView->SetMultiplier(std::move(multiplier));
  animator->SetTrigger(changedTriggerName);
}

Task<> VSLPachinkoRewardBucketComponent::SendPrize(Ref<Node> over, Ref<Node> target) const {
  // The prize becomes a child of this node, so the routine is tied to it and not to the bucket.
  co_await EndWith(&*over);
  const auto* icon = rewardView->GetNode().FindDescendant("icon");
  if (!icon) co_return;
  const auto from = icon->Position(), to = target->Position();
  Node& prize = icon->Copy(&*over);
  prize.SetPosition(from);
  co_await Tween::Scale(prize, 1.7f, kRise).Ease(Ease::OutBack);
  // How far the path bends at its middle: from (100, 200) to (600, 700) it is 500 * 0.2 + 90 = 190
  // across and -500 * 0.1 = -50 in height.
  const auto aside = Vector3((to.x - from.x) * 0.2f + 90, (from.y - to.y) * 0.1f, 0);
  const auto flying = Tween::Value(0.f, 1.f, kFlight,
                                   [&prize, from, to, aside](float part) {
                                     // The factor 4p(1 - p) is 0 at both ends and 1 halfway, so
                                     // the prize starts and lands exactly; in the example above it
                                     // passes (540, 400) instead of (350, 450).
                                     prize.SetPosition(from + (to - from) * part + aside * (4 * part * (1 - part)));
                                   })
                          .Ease(Ease::InQuad)
                          .Target(prize);
  Tween::Scale(prize, 0.9f, kFlight);
  co_await flying;
  // Must wait for the flight, whose step function holds a reference to the prize.
  Destroy(&prize);
}

// ---- Pegs

void PachinkoPeg::Describe(Description<PachinkoPeg>& d) { d.Base<Component>().Fields<&PachinkoPeg::animator>(); }

bool PachinkoPeg::Feel(Vector2 ball) {
  const auto away = ball - GetNode().AnchoredPosition();
  // Compares squares, which spares a root: (30, 20) gives 1300 < 1764 and touches, (30, 30) gives
  // 1800 and doesn't. The exchange stores the new state and returns the old one, so a ball that
  // stays close counts once until it has been away.
  const bool wasTouched = std::exchange(_isTouched, away.x * away.x + away.y * away.y < kTouch * kTouch);
  if (!_isTouched || wasTouched) return false;
  animator->Play("Lit", 0);
  return true;
}

}  // namespace Vostrel
