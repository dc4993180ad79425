#pragma once

#include "Core/Services/IVSLBaseService.h"

namespace Vostrel {

// The slot machine at the tables. Without it nobody offers one.
class IVSLReelvaneManager : public virtual IVSLBaseService {
 public:
  virtual void ShowSlotDialog() = 0;
};

}  // namespace Vostrel
