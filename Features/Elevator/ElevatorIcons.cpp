/*
 * Drives two icons of the elevator: one in the lobby that counts the player's tokens, and one at
 * the table that fills with progress and hands out prizes. Each progress message adds its prizes
 * to the queue in _prizes, and one routine works through them before it fills the bar to the
 * current progress. When the icon is hidden the queue stays, and OnEnabled starts the routine
 * again. _lastProgress holds what the bar shows, so an animation goes on from there.
 */
#include "Features/Elevator/ElevatorIcons.h"

#include "App/Events/EventIcons.h"
#include "App/Screens/HUDManager.h"
#include "Core/Economy/VSLCurrenciesService.h"

namespace Vostrel {
namespace {

const Registered<VSLElevatorIconComponent, VSLElevatorTableProgressComponent> registered;

constexpr float kIconComes = 0.3f;  // seconds from the row of all icons to the place at the table

// Dividing by 1000.0 keeps the fraction: 250 becomes 0.25 seconds.
Seconds Milliseconds(std::int32_t count) { return Seconds(count / 1000.0); }

}  // namespace

// ---- In the lobby

void VSLElevatorIconComponent::Describe(Description<VSLElevatorIconComponent>& d) {
  using T = VSLElevatorIconComponent;
  d.Base<VSLBaseMono>().Injected<&T::_elevatorService>().Fields<&T::icon, &T::_counterIndicator>().Methods<&T::OnIconClicked>();
}

void VSLElevatorIconComponent::Init() {
  VSLBaseMono::Init();
  EventsService->AddEventListener(this, &VSLElevatorIconComponent::OnCurrencyChange);
  icon->HurryFrom(_elevatorService->GetData()->MetaData().timer_danger_threshold_seconds);
  // The event tells only of changes, so the first count is read here.
  UpdateCounter();
}

void VSLElevatorIconComponent::OnCurrencyChange(const VSLOnCurrencyChangeEvent& event) {
  if (event.CurrencyType == VSLCurrency::elevator_tokens) UpdateCounter();
}

void VSLElevatorIconComponent::UpdateCounter() {
  const auto tokens = VSLCurrenciesService::Instance()->Balance(VSLCurrency::elevator_tokens);
  // A negative balance shows as 0; cast directly, it would wrap to a huge number.
  _counterIndicator->SetCounter(static_cast<std::uint32_t>(std::max<std::int64_t>(0, tokens)));
}

// ---- At the table

void VSLElevatorTableProgressComponent::Describe(Description<VSLElevatorTableProgressComponent>& d) {
  using T = VSLElevatorTableProgressComponent;
  d.Base<VSLBaseMono>().Injected<&T::_elevatorService>().Fields<&T::icon, &T::toolTip>().Methods<&T::OnTooltipButtonPress>();
}

void VSLElevatorTableProgressComponent::Init() {
  VSLBaseMono::Init();
  const auto data = _elevatorService->GetData();
  ShowProgress(data->Response.bar.progress);
  icon->SetText("+" + std::to_string(data->Response.bar.next_prize));
  _elevatorService->OnTableProgressAction.Add(this, [this] {
    const auto& prizes = _elevatorService->GetData()->Response.bar.prizes;
    // Appended, as prizes of earlier messages may still be waiting to be shown.
    _prizes.insert(_prizes.end(), prizes.begin(), prizes.end());
    AskForTurn(GetNode());
    // Called by hand for an icon that is already visible. If it is hidden, the prizes wait until
    // it is enabled; if the routine is running, its loop picks them up.
    OnEnabled();
  });
}

// The icon takes turns with others; what it has missed it shows when it is back.
void VSLElevatorTableProgressComponent::OnEnabled() {
  // Only one routine may run at a time, since two would take prizes from the same queue.
  if (_elevatorService && IsActiveAndEnabled() && !_sequence.IsRunning()) _sequence = StartRoutine(StartProgressSequence());
}

Routine VSLElevatorTableProgressComponent::StartProgressSequence() {
  const auto settings = _elevatorService->GetData()->Settings;
  co_await Milliseconds(settings->TableBarAnimationPreDelay);
  // Each prize stands for one full bar. From 0.6, with two prizes and a new progress of 0.3, the
  // bar goes from 0.6 to 1, from 0 to 1 and then from 0 to 0.3.
  while (!_prizes.empty()) {
    const auto tokens = _prizes.front();
    icon->SetText("+" + std::to_string(tokens));
    co_await AnimateProgress(1);
    AskForTurn(GetNode());  // for the tokens
    co_await Milliseconds(settings->TableBarAnimationPrePrizeDelay);
    // Removed before the tokens fly, because the routine may end there and would otherwise show
    // this prize again. The amount was copied above.
    _prizes.erase(_prizes.begin());
    ShowProgress(0);  // before the top bar comes, which hides this icon and so ends this routine
    Hud().RewardCurrencyInGame(VSLCurrency::elevator_tokens, tokens,
                               {.textIndicator = true, .start = GetNode().Position(), .updateCurrencyModel = false});
    co_await Milliseconds(settings->TableBarAnimationPostPrizeDelay);
  }
  // Read after the loop, because newer messages may have come during the waits.
  const auto& bar = _elevatorService->GetData()->Response.bar;
  icon->SetText("+" + std::to_string(bar.next_prize));
  co_await AnimateProgress(std::min(bar.progress, 1.f));
}

Routine VSLElevatorTableProgressComponent::AnimateProgress(float end) {
  const float speed = _elevatorService->GetData()->MetaData().table_bar_fill_speed;
  while (_lastProgress < end) {
    AskForTurn(GetNode(), 1);
    ShowProgress(speed > 0 ? std::min(end, _lastProgress + speed * Clock::Delta()) : end);
    co_await NextFrame();
  }
}

void VSLElevatorTableProgressComponent::ShowProgress(float progress) {
  _lastProgress = progress;
  icon->SetProgress(progress);
}

void VSLElevatorTableProgressComponent::OnTooltipButtonPress() {
  if (toolTip->GetNode().IsActive()) toolTip->Hide(true);
  else ShowTooltip();
}

Task<> VSLElevatorTableProgressComponent::ShowTooltip() {
  co_await EndWith(this);
  // A copy, so the text and duration stay the same across the waits below.
  const auto texts = _elevatorService->GetData()->MetaData();
  if (texts.table_tooltip_text.empty()) co_return;
  const auto seconds = static_cast<float>(texts.table_tooltip_show_duration);
  co_await NextFrame();  // the same press closes the row of all icons
  // The extra second covers the way of the icon: a tooltip of 5 seconds ends after about 5.3,
  // within the 6 asked for.
  BringToFront(GetNode(), seconds + 1);
  co_await Seconds(kIconComes);
  // The icon may have been hidden during the waits.
  if (!IsActiveAndEnabled()) co_return;
  toolTip->SetText(texts.table_tooltip_text);
  toolTip->Toggle(seconds);
}

// An icon that comes back does so without its tooltip.
void VSLElevatorTableProgressComponent::OnDisabled() {
  if (!toolTip) return;
  toolTip->Hide(false);
  // OnTooltipButtonPress goes by whether this node is active, so it has to be off for the next
  // press to open the tooltip.
  toolTip->GetNode().SetActive(false);
}

}  // namespace Vostrel
