#pragma once

#include "Core/Services/IVSLBaseService.h"
#include "Engine/Assets/Asset.h"

namespace Vostrel {

class IVSLVIPService : public virtual IVSLBaseService {
 public:
  virtual bool IsVIP() const = 0;
  virtual std::int32_t GetVIPTier() const = 0;
  // None when the tier has no frame.
  virtual Ref<Sprite> GetProfileFrame(std::int32_t tier, bool withRibbon) const = 0;
};

}  // namespace Vostrel
