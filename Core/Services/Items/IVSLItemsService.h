#pragma once

#include "Core/Services/Base/IVSLBaseService.h"
#include "Core/Services/Items/VSLItemBaseData.h"

namespace Vostrel {

class IVSLItemsService : public virtual IVSLBaseService {
 public:
  // The item's own picture, else that of its type; none when nobody knows one.
  virtual std::shared_ptr<VSLAssetConfigData> RequestIconConfig(const VSLItemBaseData& item) const = 0;
};

}  // namespace Vostrel
