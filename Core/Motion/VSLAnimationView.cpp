/*
 * Plays clips and reports their end by waiting for the clip's length in a routine. The latest wait
 * is kept in _waitRoutine so that Cancel can end it.
 */
#include "Core/Motion/VSLAnimationView.h"

#include "Core/Helpers/OwnParts.h"
#include "Core/Helpers/VSLWaits.h"

namespace Vostrel {

const Registered<VSLAnimationView> registered;

ClipPlayer& VSLAnimationView::Player() const { return *Ref(NamedOrOwn(_animation, *this)); }

void VSLAnimationView::Play(Callback<> onEnd, bool rewind) {
  if (!Player().Has()) return onEnd.SafeInvoke();
  if (rewind) Player().Rewind();
  Player().Play();
  _waitRoutine = StartRoutine(VSLGeneralUtils::Wait(Player().Length(), [onEnd] { onEnd.SafeInvoke(); }));
}

void VSLAnimationView::Play(const std::string& animationName, Callback<> onEnd) {
  // Comes first because the length below is that of the default clip, which this call sets.
  Play(animationName);
  if (!GetNode().IsActiveInHierarchy()) return;
  _waitRoutine = StartRoutine(VSLGeneralUtils::Wait(Player().Length(), [onEnd] { onEnd.SafeInvoke(); }));
}

void VSLAnimationView::Play(const std::string& animationName) { Player().Play(animationName); }

void VSLAnimationView::Cancel() {
  Player().Stop();
  // Without this the wait would run on and still invoke onEnd for the stopped clip.
  _waitRoutine.Stop();
}

void VSLAnimationView::Describe(Description<VSLAnimationView>& d) { d.Base<Component>().Optional<&VSLAnimationView::_animation>(); }

}  // namespace Vostrel
