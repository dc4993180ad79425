/*
 * Draws the tasks and the prize bar, and plays a gain as a chain of routines. AnimateGain picks a
 * speed and starts Gain, which goes through the gained bars one after another with ShowPoints
 * running beside it. Pass and Fill count time frame by frame with the shared _speed, so Hurry also
 * shortens a wait that has begun. When the bars are done, the view is drawn from the progress the
 * service holds by then.
 */
#include "Features/LiveOps/VSLMissionProgressComponent.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Loop/Clock.h"

namespace Vostrel {
namespace {

const Registered<VSLMissionTaskComponent, VSLMissionContentComponent, VSLMissionProgressComponent> registered;

constexpr std::int32_t kLargestStack = 9;
constexpr float kHitBarDelay = 0.25f, kFillTime = 0.2f;
constexpr float kPrizesInTime = 1.6f;  // a gain that fills more bars than this plays faster
constexpr float kHurriedSpeed = 5;

}  // namespace

// ---- Tasks

FIELDS_OF(Component, VSLMissionTaskComponent, &T::title, &T::subtitle, &T::amount)
FIELDS_OF(Component, VSLMissionContentComponent, &T::tasks)

void VSLMissionTaskComponent::SetData(const VSLMissionDescriptionData& task, std::int32_t multiplier) {
  title->text = task.title;
  subtitle->text = task.sub;
  // A multiplier of 0 or less counts as 1, so 5 points show as 5 with 0 and as 10 with 2. The
  // product is 64-bit because it may be too large for 32.
  amount->text = std::to_string(std::int64_t{task.value} * std::max(1, multiplier));
}

void VSLMissionContentComponent::Show(const std::vector<VSLMissionDescriptionData>& missions, std::int32_t multiplier) {
  for (std::size_t i = 0; i < tasks.size(); ++i) {
    // Indexes start at 1: row 0 shows the task with index 1. A row without a task is hidden.
    const auto mission = std::ranges::find(missions, static_cast<std::int32_t>(i) + 1, &VSLMissionDescriptionData::index);
    tasks[i]->GetNode().SetActive(mission != missions.end());
    if (mission != missions.end()) tasks[i]->SetData(*mission, multiplier);
  }
}

// ---- The bar

void VSLMissionProgressComponent::Describe(Description<VSLMissionProgressComponent>& d) {
  using T = VSLMissionProgressComponent;
  d.Base<Component>().Fields<&T::bar, &T::reward, &T::completed>();
  d.Optional<&T::gainText, &T::stackAnimator, &T::barAnimator>();
}

void VSLMissionProgressComponent::Show(const VSLMissionProgressData& progress) {
  completed->SetActive(progress.complete);
  bar->GetNode().SetActive(!progress.complete);
  reward->GetNode().SetActive(!progress.complete && !progress.rewards.empty());
  if (!progress.complete) ShowBar(static_cast<float>(progress.prog), {.cap = progress.cap, .rewards = progress.rewards});
}

void VSLMissionProgressComponent::ShowBar(float points, const VSLProgressBar& shown) {
  bar->SetMaxBar(static_cast<float>(shown.cap));
  bar->SetFillImmediate(points);
  if (shown.rewards.empty()) return;
  const auto& first = shown.rewards.front();
  reward->Init(first);
  reward->ToggleText(shown.rewards.size() == 1 && first.ItemType != VSLItemType::AlbumPack);
}

// ---- A gain

void VSLMissionProgressComponent::AnimateGain(VSLMissionProgressData progress) {
  // Has to come before Stop, since IsAnimating asks _gaining. The points run in a routine of their
  // own and are stopped separately.
  if (IsAnimating()) PutBack();
  _gaining.Stop();
  _showingPoints.Stop();
  if (!IsActiveAndEnabled()) return Show(GetService<IVSLLiveOpsService>()->LocalPlayerMissionData());  // a hidden bar skips the animation
  // Four filled bars give 4 / 1.6 = 2.5; a single one gives 0.625 and is raised to 1.
  SetSpeed(std::max(1.f, static_cast<float>(std::ranges::count_if(progress.bar, &VSLProgressBar::IsFilled)) / kPrizesInTime));
  _gaining = StartRoutine(Gain(std::move(progress)));
}

// Resets a gain that was cut off by the next one or by a popup: its points and prize would hang over the cards.
void VSLMissionProgressComponent::PutBack() {
  if (barAnimator) barAnimator->Play("04_changePrize");
  if (stackAnimator) stackAnimator->Play("Gone");
}

void VSLMissionProgressComponent::Hurry() { SetSpeed(kHurriedSpeed); }

void VSLMissionProgressComponent::SetSpeed(float speed) {
  _speed = speed;
  for (const auto& animator : {stackAnimator, barAnimator}) animator->speed = speed;
}

Routine VSLMissionProgressComponent::Gain(VSLMissionProgressData progress) {
  co_await Play("misson_first_prize");
  _showingPoints = StartRoutine(ShowPoints(progress.gain));
  co_await Pass(kHitBarDelay);
  barAnimator->Play("01_barHit");
  for (std::size_t i = 0; i < progress.bar.size(); ++i) {
    const VSLProgressBar filled = progress.bar[i];
    // A bar without a prize ends the run early; the Show after the loop still brings the view to
    // the stored progress.
    if (filled.rewards.empty()) {
      VSLLogger::LogException(Format("Bad eco config for mission id {0}", progress.id));
      break;
    }
    ShowBar(static_cast<float>(filled.start), filled);
    if (i > 0) co_await Play("04_changePrize");
    // No points went into this bar, so it's shown at its start without filling.
    if (filled.levelGain <= 0) continue;
    co_await Fill(static_cast<float>(filled.start), static_cast<float>(filled.End()));
    if (filled.IsFilled()) co_await Play("03_prizeAnimation");
  }
  Show(GetService<IVSLLiveOpsService>()->LocalPlayerMissionData());
  // Show has just replaced the filled bar, so the change of prize is played as it is between bars.
  if (!progress.bar.empty() && progress.bar.back().IsFilled()) barAnimator->Play("04_changePrize");
  // Keeps IsAnimating true until the points are done too.
  co_await _showingPoints;
}

// The bundle may have an animation of its own for each gain up to kLargestStack.
Routine VSLMissionProgressComponent::ShowPoints(std::int32_t gain) {
  gainText->text = Format("+{0}", gain);
  auto stack = Format("mission_Stack_animation_{0}", gain);
  if (gain > kLargestStack || !stackAnimator->HasState(stack)) stack = "missions_open_prize";
  co_await Play(stack);
  co_await Play("02_gainTextOpen");
}

Routine VSLMissionProgressComponent::Fill(float from, float to) {
  // Takes about 0.2 seconds at speed 1 and 0.04 at speed 5. The loop draws only parts below 1, so
  // the end value is set after it.
  for (float part = 0; part < 1; part += static_cast<float>(Clock::Delta()) * _speed / kFillTime) {
    bar->SetFillImmediate(std::lerp(from, to, part));
    co_await NextFrame();
  }
  bar->SetFillImmediate(to);
}

Routine VSLMissionProgressComponent::Play(std::string state) {
  // A state may sit in either animator; the bar's is used when the stack's lacks it.
  const auto player = stackAnimator->HasState(state) ? stackAnimator : barAnimator;
  player->Play(state, 0);
  co_await Pass(player->ClipLength(state));
}

Routine VSLMissionProgressComponent::Pass(float seconds) {
  for (; seconds > 0; seconds -= static_cast<float>(Clock::Delta()) * _speed) co_await NextFrame();
}

}  // namespace Vostrel
