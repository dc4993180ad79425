/*
 * Declares the service that tooltips notify when they are shown or hidden, and through which all
 * of them can be closed at once.
 */
#pragma once

#include "Core/Services/Base/VSLBaseService.h"
#include "Core/Services/TooltipsService/IVSLTooltipsService.h"

namespace Vostrel {

class VSLTooltipsService : public VSLBaseService, public IVSLTooltipsService {
 public:
  static void Describe(Description<VSLTooltipsService>& d) {
    d.Base<VSLBaseService>().Implements<IVSLTooltipsService>();
  }

  void OnTooltipDisplay(IVSLTooltip& tooltip) override;
  void OnTooltipHide(IVSLTooltip& tooltip) override;
  void CloseAllTooltips() override;

 protected:
  // Needs no loading, so it reports that it is up in the next frame.
  void Start() override { OnInitComplete(); }

 private:
  std::vector<Ref<IVSLTooltip>> _displayedTooltips;
};

}  // namespace Vostrel
