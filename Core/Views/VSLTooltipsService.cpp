/*
 * Keeps a list of the tooltips on display; each that reports itself shown first has the listed
 * ones hidden.
 */
#include "Core/Views/VSLTooltipsService.h"

#include "Core/Base/VSLLogger.h"

namespace Vostrel {

void VSLTooltipsService::Describe(Description<VSLTooltipsService>& d) { d.Base<VSLBaseService>().Implements<IVSLTooltipsService>(); }

void VSLTooltipsService::OnTooltipDisplay(IVSLTooltip& tooltip) {
  CloseAllTooltips();
  // A tooltip may still be listed after the closing above, so this keeps it from being entered
  // twice.
  if (std::ranges::find(_displayedTooltips, &tooltip) == _displayedTooltips.end()) {
    _displayedTooltips.push_back(&tooltip);
  }
}

void VSLTooltipsService::OnTooltipHide(IVSLTooltip& tooltip) { std::erase(_displayedTooltips, &tooltip); }

void VSLTooltipsService::CloseAllTooltips() {
  std::erase(_displayedTooltips, nullptr);
  // A copy of the list, as tooltips that hide at once leave it.
  for (const auto& tooltip : std::vector(_displayedTooltips)) {
    // One that throws is logged, and the rest are still hidden.
    if (tooltip && !Guarded([&] { tooltip->ForceHide(); })) {
      VSLLogger::Log("VSLTooltipsService CloseAllTooltips: List Altered");
    }
  }
}

}  // namespace Vostrel
