/*
 * Declares the service that tooltips report to when they show and hide, so that a new one can
 * replace those before it.
 */
#pragma once

#include "Core/Services/VSLBaseService.h"
#include "Core/Views/IVSLTooltipsService.h"

namespace Vostrel {

class VSLTooltipsService : public VSLBaseService, public IVSLTooltipsService {
 public:
  static void Describe(Description<VSLTooltipsService>& d);

  void OnTooltipDisplay(IVSLTooltip& tooltip) override;
  void OnTooltipHide(IVSLTooltip& tooltip) override;
  void CloseAllTooltips() override;

 protected:
  // Has nothing to wait for, so it is ready at once.
  void Start() override { OnInitComplete(); }

 private:
  std::vector<Ref<IVSLTooltip>> _displayedTooltips;
};

}  // namespace Vostrel
