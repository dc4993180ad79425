/*
 * Fills two settings views from settings objects: an info bubble that opens and closes by
 * animation, and a group of images that take their tints from a list. Each Initialize leaves its
 * view untouched if the settings are of another type. A press on the bubble and the end of its
 * countdown both go through OnButtonPressed, where a running animation blocks the call and _counts
 * tells whether a timer was started.
 */
#include "Core/Views/VSLSettingsViews.h"

#include "Core/Base/VSLCoroutineRunner.h"
#include "Core/Base/VSLTimeManager.h"
#include "Core/Helpers/AnimationUtilities.h"

namespace Vostrel {
namespace {

const Registered<VSLInfoToggleView, VSLColorSetterView> registered;

}  // namespace

// ---- Information

void VSLInfoToggleView::Initialize(const UIComponentSettings& settings) {
  const auto* info = dynamic_cast<const VSLInfoToggleViewSettings*>(settings.get());
  if (!info) return;
  OnAnimationCompleted();
  ToggleComponent(info->IsEnabled);
  UpdateText(info->InfoText);
  _autoCloseTime = info->AutoCloseTime;
}

void VSLInfoToggleView::Clear() {
  StopCountdown();
  VSLUIComponentBase::Clear();
}

void VSLInfoToggleView::OnButtonPressed(bool enable) {
  if (_currentAnimationEnumerator.IsRunning()) return;
  _currentAnimationEnumerator = VSLCoroutineRunner::StartCoroutine(
      AnimationUtilities::RunAnimationCoroutine(_animator, enable ? "Open" : "Close", {this, &VSLInfoToggleView::OnAnimationCompleted}));
  // An ignored press returns before this line and so leaves the countdown going.
  StopCountdown();
  if (!enable) return;
  VSLTimeManager::OnExpireTimer close;
  close.Add(this, [this](const std::string&) { OnButtonPressed(false); });
  VSLTimeManager::Instance()->StartTimer(_autoCloseTime, TimerId(), {}, close);
  _counts = true;
}

void VSLInfoToggleView::StopCountdown() {
  // The flag is cleared as it is read, so a second call in a row does nothing.
  if (!std::exchange(_counts, false)) return;
  if (const auto time = VSLTimeManager::Instance()) time->StopTimer(TimerId());
}

// The instance's id keeps bubbles that are open together from stopping each other's timers.
std::string VSLInfoToggleView::TimerId() const { return "InfoToggle_" + std::to_string(InstanceId()); }

void VSLInfoToggleView::Describe(Description<VSLInfoToggleView>& d) {
  using T = VSLInfoToggleView;
  d.Base<VSLUIComponentBase>().Fields<&T::_infoText, &T::_animator>().Methods<&T::OnButtonPressed>();
}

// ---- Colours

void VSLColorSetterView::Initialize(const UIComponentSettings& settings) {
  const auto* wanted = dynamic_cast<const VSLColorSetterSettings*>(settings.get());
  if (!wanted) return;
  ToggleComponent(wanted->IsEnabled);
  // The shorter list sets the end: with three images and two colours, the third image keeps its
  // tint.
  for (std::size_t i = 0; i < std::min(_images.size(), wanted->Colors.size()); ++i) {
    if (_images[i]) _images[i]->color = wanted->Colors[i];
  }
}

FIELDS_OF(VSLUIComponentBase, VSLColorSetterView, &T::_images)

}  // namespace Vostrel
