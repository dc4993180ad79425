#pragma once

#include "Core/Economy/VSLCurrencyView.h"

namespace Vostrel {

struct VSLCurrenciesLayoutViewSettings : VSLUniqueKeyUIComponentSettings {
  std::vector<std::shared_ptr<VSLCurrencyViewSettings>> Currencies;
};

// Several currency views, which have the keys "1", "2" and so on.
class VSLCurrenciesLayoutView : public VSLUniqueKeyUIComponentBase {
 public:
  using VSLUniqueKeyUIComponentBase::Initialize;
  void Initialize(const VSLUniqueKeyUIComponentSettings& settings) override;
  static void Describe(Description<VSLCurrenciesLayoutView>& d);
};

}  // namespace Vostrel
