#pragma once

#include <set>

#include "Core/Items/VSLItemBaseData.h"
#include "Engine/Assets/Asset.h"
#include "Engine/Loop/Task.h"

namespace Vostrel {

// Knows the pictures of some types of items; see IVSLItemsService::RegisterProvider.
class IVSLItemsIconProvider {
 public:
  virtual ~IVSLItemsIconProvider() = default;

  virtual Task<Ref<Sprite>> ProvideIcon(VSLItemBaseData item) = 0;
  // Null when the provider can't name an asset for the item.
  virtual std::shared_ptr<VSLAssetConfigData> ProvideIconConfig(const VSLItemBaseData& item) const = 0;
  virtual const std::set<VSLItemType>& ItemType() const = 0;
  virtual void RegisterSelf() = 0;
  virtual void UnRegisterSelf() = 0;
};

}  // namespace Vostrel
