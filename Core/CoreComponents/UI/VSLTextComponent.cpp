/*
 * Formats one or two values with textFormat and writes the result to the label that
 * GetTextComponent finds.
 */
#include "Core/CoreComponents/UI/VSLTextComponent.h"

#include "Core/GeneralUtils/OwnParts.h"

namespace Vostrel {

const Registered<VSLTextComponent> registered;

void VSLTextComponent::SetText(const Boxed& value, bool, const CustomFormatter* formatProvider) {
  // Views the single value as a list of one, without copying it.
  GetTextComponent()->text = FormatList(textFormat, {&value, 1}, formatProvider);
}

// The format must name both {0} and {1}; the default "{0}" shows only the first value.
void VSLTextComponent::SetText(const Boxed& value1, const Boxed& value2, bool, const CustomFormatter* formatProvider) {
  const Boxed values[] = {value1, value2};
  GetTextComponent()->text = FormatList(textFormat, values, formatProvider);
}

Ref<Text> VSLTextComponent::GetTextComponent() const { return NamedOrOwn(textLabel, *this); }

void VSLTextComponent::Describe(Description<VSLTextComponent>& d) {
  d.Base<Component>()
      .Implements<IVSLTextSetter>()
      .Fields<&VSLTextComponent::textFormat>()
      .Field<&VSLTextComponent::textLabel>({.optional = true});
}

}  // namespace Vostrel
