/*
 * Drives the daily missions button and a sign that turns over its faces. On Init the button
 * reports an impression and then takes one of two paths: with a tooltip it only fills in the
 * unlock level, otherwise it subscribes to the missions and season pass services and redraws from
 * their current state at every message. The sign runs an endless routine, started on enabling, and
 * asks the services before each turn which faces apply now.
 */
#include "Features/Missions/VSLDailyMissionsWidget.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Screens/HUDManager.h"
#include "Core/Helpers/Times.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Animation/Tween.h"
#include "Features/Missions/VSLDailyMissionsService.h"

namespace Vostrel {
namespace {

const Registered<VSLDailyMissionsWidget, VSLDailyMissionsIndicatorHolder> registered;

constexpr auto kIcon = "daily_mission_icon_active";

std::string Place() { return Hud().IsInsideGame() ? "table" : "lobby"; }

}  // namespace

// ---- The button

void VSLDailyMissionsWidget::Describe(Description<VSLDailyMissionsWidget>& d) {
  using T = VSLDailyMissionsWidget;
  d.Base<VSLBaseMono>().Injected<&T::_dailyMissionsService>();
  d.Optional<&T::_timerView, &T::_indicatorContainer, &T::_indicatorLabel, &T::_eventIcon, &T::_tooltipComponent>()
      .Methods<&T::OnClicked>();
}

void VSLDailyMissionsWidget::Init() {
  VSLBaseMono::Init();
  // With an event icon the impression waits for the icon's Came signal; without one it is sent at
  // once.
  if (_eventIcon) _eventIcon->Came.Add(this, [] { Impression(Place(), kIcon); });
  else Impression(Place(), kIcon);
  // The tooltip marks the locked form. It returns or falls through before any subscription, so the
  // timer and the counter are never drawn in it.
  if (!_tooltipComponent) return FollowMissions();
  const auto toggle = GetService<IVSLFeaturesToggleService>()->GetFeatureData(VSLDailyMissionsService::FEATURE_TOGGLE_TYPE);
  _tooltipComponent->Init({.Texts = {std::to_string(toggle ? toggle->unlock_level : 0)}});
}

void VSLDailyMissionsWidget::FollowMissions() {
  using T = VSLDailyMissionsWidget;
  _seasonPassService = FindService<IVSLSeasonPassService>();
  _dailyMissionsService->OnTimerUpdate.AddOnce(this, &T::ShowTime);
  _dailyMissionsService->OnDailyMissionsModelUpdatedMessage.AddOnce(this, &T::ShowIndicator);
  // The message's content is dropped, because ShowIndicator counts again from the models.
  _dailyMissionsService->OnDailyMissionsGotMissionProgressionMessage.Add(
      this, [this](const VSLDailyMissionsMissionProgressUpdate&) { ShowIndicator(); });
  _dailyMissionsService->OnCollectResponseFlow.Add(this, [this](const VSLDailyMissionsMissionCollectResponse&) { ShowIndicator(); });
  if (_seasonPassService) {
    _seasonPassService->OnSeasonPassModelUpdatedMessage.AddOnce(this, &T::ShowIndicator);
    _seasonPassService->SeasonPassRewardsCollected.AddOnce(this, &T::ShowIndicator);
  }
  ShowIndicator();
  ShowTime(_dailyMissionsService->SecondsLeft());
}

void VSLDailyMissionsWidget::ShowTime(std::int64_t secondsLeft) {
  const auto* model = _dailyMissionsService->Model();
  if (!_timerView || !model) return;
  _timerView->SetText(secondsLeft > 0 ? VSLGeneralUtils::GetTimeFormattedText(secondsLeft) : model->TimerFinishedText());
}

void VSLDailyMissionsWidget::ShowIndicator() {
  const auto* model = _dailyMissionsService->Model();
  // A missing model or season pass counts as zero, so 2 from the missions and 1 from the pass give
  // 3.
  const auto count = (model ? model->GetIndicatorCount() : 0) + (_seasonPassService ? _seasonPassService->GetIndicatorCount() : 0);
  // An event icon takes the place of the container and the label. Without it both must be set,
  // since they are used below unchecked.
  if (_eventIcon) {
    _eventIcon->SetDot(count > 0);
    _eventIcon->SetProgress(model ? model->NearestProgress() : 0);
    return;
  }
  _indicatorContainer->SetActive(count > 0);
  _indicatorLabel->text = std::to_string(count);
}

void VSLDailyMissionsWidget::OnClicked() {
  if (_tooltipComponent) return _tooltipComponent->ToggleState();
  _dailyMissionsService->OpenDailyMissions();
  Impression(Place(), kIcon, "click");
  // At the table one click event is enough; in the lobby a second one follows.
  if (Hud().IsInsideGame()) return;
  AnalyticsManager::LogEvent(
      VSLEventNames::impression,
      {{VSLDataKey::feature_name, "lobby"}, {VSLDataKey::impression_name, "mission_active"}, {VSLDataKey::action, "click"}});
}

// ---- The sign

void VSLDailyMissionsIndicatorHolder::Describe(Description<VSLDailyMissionsIndicatorHolder>& d) {
  using T = VSLDailyMissionsIndicatorHolder;
  d.Base<VSLBaseMono>().Injected<&T::_dailyMissionsService>();
  d.Fields<&T::timerObject, &T::collectObject, &T::lastDayObject, &T::flipAnimationSpeed, &T::delayBetweenFlips>();
}

std::vector<Ref<Node>> VSLDailyMissionsIndicatorHolder::Faces() const {
  // The timer's face is in the list unconditionally, so Turn can rely on front().
  std::vector faces{timerObject};
  if (_dailyMissionsService->HasMissionToCollect()) faces.push_back(collectObject);
  if (_seasonPassService && _seasonPassService->IsLastDay()) faces.push_back(lastDayObject);
  return faces;
}

Routine VSLDailyMissionsIndicatorHolder::Turn() {
  Init();
  _seasonPassService = FindService<IVSLSeasonPassService>();
  // A window may have hidden the lobby at any face, or in the middle of a turn.
  GetNode().SetScale({1, 1, 1});
  for (const auto& face : {timerObject, collectObject, lastDayObject}) face->SetActive(face == timerObject);
  for (Ref<Node> shown = timerObject;;) {
    co_await Seconds(delayBetweenFlips);
    const auto faces = Faces();
    const auto now = std::ranges::find(faces, shown);
    // With the timer, collect and last day faces, collect is followed by last day, and last day by
    // the timer. A shown face that has dropped out of the list also leads back to the timer.
    const auto next = now == faces.end() || now + 1 == faces.end() ? faces.front() : now[1];
    // When only the timer applies there is nothing to turn to, so the loop waits another delay.
    if (next == shown) continue;
    // The sign is squeezed to no height, swaps faces while nothing can be seen, and grows back.
    // Each half takes half the time, 0.2 seconds by default.
    co_await Tween::Scale(GetNode(), {1, 0, 1}, flipAnimationSpeed / 2).Ease(Ease::InQuad);
    shown->SetActive(false);
    next->SetActive(true);
    shown = next;
    co_await Tween::Scale(GetNode(), 1, flipAnimationSpeed / 2).Ease(Ease::OutQuad);
  }
}

}  // namespace Vostrel
