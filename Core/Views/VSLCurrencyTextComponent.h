/*
 * Gives the base text component a formatter for amounts. The formatter is a member, so the pointer
 * handed to the base stays valid as long as the label.
 */
#pragma once

#include "Core/Helpers/VSLFormatters.h"
#include "Core/Views/VSLTextComponent.h"

namespace Vostrel {

// Writes amounts in short: "12.3K".
class VSLCurrencyTextComponent : public VSLTextComponent {
 public:
  static void Describe(Description<VSLCurrencyTextComponent>& d);

 protected:
  const CustomFormatter* FormatProvider() const override { return &_amounts; }

 private:
  VSLCurrencyFormatProvider _amounts;
};

}  // namespace Vostrel
