#pragma once

#include "Core/Services/IVSLBaseService.h"

namespace Vostrel {

class IVSLElevatroService : public virtual IVSLBaseService {
 public:
  // Tells how tokens are won and what they are for.
  virtual void ShowTokensInfoDialog() = 0;
};

}  // namespace Vostrel
