/*
 * Hands the settings of several currencies to the currency views through events sent from its own
 * node.
 */
#include "Core/Economy/VSLCurrenciesLayoutView.h"

namespace Vostrel {

void VSLCurrenciesLayoutView::Describe(Description<VSLCurrenciesLayoutView>& d) { d.Base<VSLUniqueKeyUIComponentBase>(); }

const Registered<VSLCurrenciesLayoutView> registered;

void VSLCurrenciesLayoutView::Initialize(const VSLUniqueKeyUIComponentSettings& settings) {
  const auto* layout = dynamic_cast<const VSLCurrenciesLayoutViewSettings*>(&settings);
  if (!layout) return;
  ToggleComponent(layout->IsEnabled);
  // Must come before the loop, or it would clear what the loop has just set up.
  VSLUIComponentsEvents::InvokeAction(typeid(VSLCurrencyView), UIComponentActionType::clear, GetNode(), nullptr);
  for (std::size_t i = 0; i < layout->Currencies.size(); ++i) {
    // This writes into the caller's shared settings, replacing whatever key they had; the first
    // entry becomes "1".
    layout->Currencies[i]->Key = std::to_string(i + 1);
    VSLUIComponentsEvents::InvokeAction(typeid(VSLCurrencyView), UIComponentActionType::initialize, GetNode(), layout->Currencies[i]);
  }
}

}  // namespace Vostrel
