#pragma once

#include "Core/Services/IVSLBaseService.h"

namespace Vostrel {

class IVSLTooltip {
 public:
  virtual ~IVSLTooltip() = default;
  virtual void ForceHide() = 0;  // if it is shown
  virtual void TryShow() = 0;
};

// Keeps one tooltip at a time on the screen. Tooltips tell it when they have opened and closed.
class IVSLTooltipsService : public virtual IVSLBaseService {
 public:
  virtual void OnTooltipDisplay(IVSLTooltip& tooltip) = 0;  // closes the others
  virtual void OnTooltipHide(IVSLTooltip& tooltip) = 0;
  virtual void CloseAllTooltips() = 0;
};

}  // namespace Vostrel
