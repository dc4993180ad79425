#include "Features/LiveOps/VSLMissionProgressComponent.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/AnimationUtilities.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {
namespace {

const Registered<VSLMissionTaskComponent, VSLMissionContentComponent, VSLMissionProgressComponent> registered;

constexpr std::int32_t kLargestStack = 9;
constexpr float kHitBarDelay = 0.25f, kFillTime = 0.3f;

}  // namespace

// ---- What gives points

FIELDS_OF(Component, VSLMissionTaskComponent, &T::title, &T::subtitle, &T::amount)
FIELDS_OF(Component, VSLMissionContentComponent, &T::tasks)

void VSLMissionTaskComponent::SetData(const VSLMissionDescriptionData& task, std::int32_t multiplier) {
  title->text = task.title;
  subtitle->text = task.sub;
  amount->text = std::to_string(task.value * std::max(1, multiplier));
}

void VSLMissionContentComponent::Show(const std::vector<VSLMissionDescriptionData>& missions, std::int32_t multiplier) {
  for (std::size_t i = 0; i < tasks.size(); ++i) {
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
  if (!shown.rewards.empty()) reward->Init(shown.rewards.front());
}

// ---- A gain

void VSLMissionProgressComponent::AnimateGain(VSLMissionProgressData progress) {
  _gaining.Stop();
  _gaining = StartRoutine(Gain(std::move(progress)));
}

Routine VSLMissionProgressComponent::Gain(VSLMissionProgressData progress) {
  gainText->text = Format("+{0}", progress.gain);
  co_await Play("misson_first_prize");
  // Content may have a flight of its own for each small gain.
  const auto stack = Format("mission_Stack_animation_{0}", progress.gain);
  const bool isSmall = progress.gain <= kLargestStack && stackAnimator->HasState(stack);
  const auto flying = Play(isSmall ? stack : "missions_open_prize");
  co_await Seconds(kHitBarDelay);
  barAnimator->Play("01_barHit");
  co_await flying;
  co_await Play("02_gainTextOpen");
  for (std::size_t i = 0; i < progress.bar.size(); ++i) {
    const VSLProgressBar filled = progress.bar[i];
    if (filled.rewards.empty()) {
      VSLLogger::LogException(Format("Bad eco config for mission id {0}", progress.id));
      break;
    }
    ShowBar(static_cast<float>(filled.start), filled);
    if (i > 0) co_await Play("04_changePrize");
    if (filled.levelGain <= 0) continue;
    bar->FillTo(static_cast<float>(std::min(filled.start + filled.levelGain, filled.cap)));
    co_await Seconds(kFillTime);
    if (filled.IsFilled()) co_await Play("03_prizeAnimation");
  }
  Show(GetService<IVSLLiveOpsService>()->LocalPlayerMissionData());
  if (!progress.bar.empty() && progress.bar.back().IsFilled()) barAnimator->Play("04_changePrize");
}

Task<> VSLMissionProgressComponent::Play(std::string state) {
  const auto player = stackAnimator->HasState(state) ? stackAnimator : barAnimator;
  return PlayState(player, std::move(state));
}

}  // namespace Vostrel
