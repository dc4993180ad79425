/*
 * Turns a progress into the fill of a ring and moves a node along a circle to the end of that
 * fill.
 */
#include "Core/Views/VSLRadialProgressBar.h"

#include <numbers>

#include "Core/Helpers/OwnParts.h"

namespace Vostrel {
namespace {

const Registered<VSLRadialProgressBar> registered;

}  // namespace

Ref<Image> VSLRadialProgressBar::Bar() const { return NamedOrOwn(_progressBar, *this); }

void VSLRadialProgressBar::UpdateProgress(float progress) {
  progress = std::clamp(progress, 0.f, 1.f);
  const auto bar = Bar();
  bar->fillAmount = Lerp(_fillStartOffset, _fillEndOffset, progress);
  if (!_progressBarEndElementsHolder) return;
  // Angles grow counterclockwise, so a clockwise ring is mirrored: progress 0.25 becomes 0.75, or
  // 270 degrees without offsets.
  const float turned = bar->clockwise ? 1 - progress : progress;
  // With offsets of 10 and 20, the angle stays between 20 and 350.
  const float degrees = _endOffset + (DEGREES_IN_CIRCLE - _startOffset - _endOffset) * turned;
  const float angle = degrees * std::numbers::pi_v<float> / 180;
  _progressBarEndElementsHolder->SetLocalPosition({_circleRadius * std::cos(angle), _circleRadius * std::sin(angle)});
}

void VSLRadialProgressBar::Describe(Description<VSLRadialProgressBar>& d) {
  using T = VSLRadialProgressBar;
  d.Base<Component>().Optional<&T::_progressBar, &T::_progressBarEndElementsHolder>();
  d.Fields<&T::_startOffset, &T::_endOffset, &T::_fillStartOffset, &T::_fillEndOffset, &T::_circleRadius>();
}

}  // namespace Vostrel
