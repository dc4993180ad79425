/*
 * Writes formatted values to a label, at once or after a delay, and rolls numbers to a new value.
 * The SetText overloads meet in Show, which formats into _textToSet; SetLabelText then copies that
 * to the label, directly or from a waiting routine. RollTo bypasses both and writes to the label
 * from a tween.
 */
#include "Core/Views/VSLTextComponent.h"

#include "Core/Helpers/OwnParts.h"
#include "Core/Helpers/VSLWaits.h"
#include "Engine/Animation/Tween.h"

namespace Vostrel {
namespace {

const Registered<VSLTextComponent> registered;

}  // namespace

void VSLTextComponent::SetText(const Boxed& value, bool useDelay, const CustomFormatter* formatProvider) {
  Show(textFormat, {&value, 1}, useDelay, formatProvider ? formatProvider : FormatProvider());
}

void VSLTextComponent::SetText(const Boxed& value, bool useDelay, const std::string& overrideTxtFormat) {
  Show(overrideTxtFormat, {&value, 1}, useDelay, nullptr);
}

void VSLTextComponent::Show(const std::string& format, std::span<const Boxed> values, bool useDelay, const CustomFormatter* provider) {
  // Stored before any wait, so a routine that is still waiting when a text is set at once writes
  // this newest text and not its older one.
  _textToSet = FormatList(format, values, provider);
  // A hidden label shows its text at once: it could not wait, and nobody would see it.
  if (!useDelay || delaySeconds <= 0 || !GetNode().IsActiveInHierarchy()) return SetLabelText();
  StopAllRoutines();
  StartRoutine(VSLGeneralUtils::Wait(delaySeconds, [this] { SetLabelText(); }));
}

void VSLTextComponent::SetLabelText() { GetTextComponent()->text = _textToSet; }

void VSLTextComponent::RollTo(std::int64_t target) {
  const auto label = GetTextComponent();
  Tween::KillAll(*label);
  const auto show = [label](std::int64_t now) { label->text = Format("{0:N0}", now); };
  if (target == _rollTarget) {
    // A roll that was stopped just now has left the label short of its target.
    if (std::exchange(_isRolling, false)) show(target);
    return;
  }
  _isRolling = true;
  Tween::Value(_rollTarget, target, rollSpeed, show).Target(*label).OnComplete(this, [this, target] {
    // Set only at the end, so a roll that is cut short doesn't move the start: if 0 to 100 is
    // stopped midway by RollTo(200), the new roll counts from 0.
    _rollTarget = target;
    _isRolling = false;
  });
}

Ref<Text> VSLTextComponent::GetTextComponent() const { return NamedOrOwn(textLabel, *this); }

void VSLTextComponent::Describe(Description<VSLTextComponent>& d) {
  using T = VSLTextComponent;
  d.Base<Component>().Implements<IVSLTextSetter>();
  d.Fields<&T::textFormat, &T::delaySeconds, &T::rollSpeed>().Optional<&T::textLabel>();
}

}  // namespace Vostrel
