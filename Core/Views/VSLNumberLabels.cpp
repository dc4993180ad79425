/*
 * Writes numbers into labels and caps the large ones. The badge also switches its indicator, and
 * the frame rate placeholder destroys its node.
 */
#include "Core/Views/VSLNumberLabels.h"

#include "Core/Helpers/OwnParts.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

const Registered<VSLTextNumberLimited, VSLCounterIndicator, FPSCounter> registered;

}  // namespace

void FPSCounter::Describe(Description<FPSCounter>& d) { d.Base<Component>(); }

void VSLTextNumberLimited::SetValue(std::int64_t value) {
  const Ref label(NamedOrOwn(textLabel, *this));
  // The limit itself is written in full: by default 999 gives "999" and 1000 gives "999+".
  label->text = value > MaxLimitValue ? Format(textFormatLimited, MaxLimitValue) : Format(textFormatDefault, value);
}

void VSLTextNumberLimited::Describe(Description<VSLTextNumberLimited>& d) {
  using T = VSLTextNumberLimited;
  d.Base<Component>().Optional<&T::textLabel>();
  d.Fields<&T::MaxLimitValue, &T::textFormatDefault, &T::textFormatLimited>();
}

void VSLCounterIndicator::SetCounter(std::uint32_t value) {
  // _counter starts at 0, so a first call with 0 leaves the text and the indicator as the scene
  // has them.
  if (value == _counter) return;
  _counter = value;
  indicator->SetActive(value > _minNumber);
  text->text = value > _maxNumber ? Format("{0}+", _maxNumber) : std::to_string(value);
}

FIELDS_OF(Component, VSLCounterIndicator, &T::_maxNumber, &T::_minNumber, &T::text, &T::indicator)

void FPSCounter::OnStart() { Engine::Destroy(&GetNode()); }

}  // namespace Vostrel
