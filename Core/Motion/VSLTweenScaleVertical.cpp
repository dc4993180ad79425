/*
 * Announces the start of a scaling, runs the tween on the component's own node, and announces the
 * end when the tween completes.
 */
#include "Core/Motion/VSLTweenScaleVertical.h"

namespace Vostrel {

const Registered<VSLTweenScaleVertical> registered;

void VSLTweenScaleVertical::ScaleOpen() {
  // The event comes before the tween is made, so its handlers run ahead of the first change of
  // scale that the tween makes.
  actionOnOpenBegin();
  Tween::Scale(GetNode(), scaleOpenTarget, speedOpen).Ease(easeOpen).OnComplete(this, [this] { actionOnOpen(); });
}

void VSLTweenScaleVertical::ScaleClose() {
  actionOnCloseBegin();
  Tween::Scale(GetNode(), scaleCloseTarget, speedClose).Ease(easeClose).OnComplete(this, [this] { actionOnClose(); });
}

void VSLTweenScaleVertical::Describe(Description<VSLTweenScaleVertical>& d) {
  using T = VSLTweenScaleVertical;
  d.Base<Component>()
      .Fields<&T::speedOpen, &T::speedClose, &T::easeOpen, &T::easeClose, &T::scaleOpenTarget, &T::scaleCloseTarget, &T::actionOnOpenBegin,
              &T::actionOnOpen, &T::actionOnCloseBegin, &T::actionOnClose>()
      .Methods<&T::OnTogglePressed, &T::ScaleOpen, &T::ScaleClose, &T::Kill>();
}

}  // namespace Vostrel
