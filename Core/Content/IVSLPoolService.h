#pragma once

#include "Core/Content/VSLAssetConfigData.h"
#include "Core/Events/IVSLEventsService.h"
#include "Core/Services/IVSLBaseService.h"
#include "Engine/Data/OrderedMap.h"

namespace Vostrel {

// A component whose node is lent out again and again.
class IVSLPoolable {
 public:
  virtual ~IVSLPoolable() = default;
  virtual void OnGotFromPool() {}  // called while the node is still inactive
  virtual void OnReturnedToPool() {}

  std::string PoolID, PooledObjectID;
  bool IsInPool = false;
};

// Under which part of the pools' holder the resting objects lie.
enum class VSLPoolableType : std::int32_t { Regular, UIOverlay, UICam };

// No screen has a type yet.
enum class VSLScreenTypes : std::int32_t {};
struct VSLScreenChangeStartEvent : IVSLEvent {
  explicit VSLScreenChangeStartEvent(VSLScreenTypes newScreenType) : NewScreenType(newScreenType) {}
  VSLScreenTypes NewScreenType;
};

// Lends copies of assets that are needed in numbers. A pool is called by its asset's path, "album/Card". It never grows
// by itself: what it can't give is none.
class IVSLPoolService : public virtual IVSLBaseService {
 public:
  virtual std::int32_t ActiveObjectCount(const std::string& key) const = 0;
  virtual std::int32_t ArchivedObjectCount(const std::string& key) const = 0;
  virtual std::int32_t TotalObjectCount(const std::string& key) const = 0;
  virtual bool IsPoolExist(const std::string& key) const = 0;

  // Makes a pool; one that exists already stays as it is.
  virtual Task<> InitPool(std::string key, std::int32_t amount, std::int32_t bundleVersion, VSLPoolableType type = VSLPoolableType::Regular,
                          std::string tag = {}, std::string overrideName = {}) = 0;
  Task<> InitPool(const VSLAssetConfigData& asset, std::int32_t amount, VSLPoolableType type = VSLPoolableType::Regular,
                  std::string tag = {}, std::string overrideName = {}) {
    return InitPool(asset.AssetPath(), amount, asset.Version, type, std::move(tag), std::move(overrideName));
  }
  virtual Task<> InitPools(OrderedMap<std::string, std::int32_t> amounts, std::int32_t bundleVersion,
                           VSLPoolableType type = VSLPoolableType::Regular, std::string tag = {}) = 0;
  virtual void AddMorePoolablesToPool(const std::string& key, std::int32_t amount, std::int32_t bundleVersion) = 0;
  // Keeps a pool while one of its screens is open.
  virtual void AddAutomatedPoolByScreenTag(const std::string& key, std::int32_t amount, VSLScreenTypes screenType) = 0;

  template <class T>
  Ref<T> GetPoolable(const std::string& key) {
    const auto lent = Lend(key, 1, "GetPoolable");
    return lent.empty() ? nullptr : &dynamic_cast<T&>(*lent.front());
  }
  // Takes that many objects from the pool, or none if it has too few.
  template <class T>
  std::vector<Ref<T>> GetPoolables(const VSLAssetConfigData& asset, std::int32_t amount) {
    std::vector<Ref<T>> poolables;
    for (const auto& one : Lend(asset.AssetPath(), amount, "GetPoolables")) poolables.push_back(&dynamic_cast<T&>(*one));
    return poolables;
  }
  virtual void ReturnPoolable(IVSLPoolable& poolable) = 0;
  template <class T>
  void ReturnPoolables(const std::vector<Ref<T>>& poolables) {
    for (const auto& poolable : poolables) {
      if (poolable) ReturnPoolable(*poolable);
    }
  }

  // Ends a pool. Objects that are lent out stay, but lose their poolable components.
  virtual void ClearPool(const std::string& key) = 0;
  virtual void ClearAllPools() = 0;
  virtual void ClearAllPoolsByTag(const std::string& tag) = 0;

 protected:
  virtual std::vector<Ref<IVSLPoolable>> Lend(const std::string& key, std::int32_t amount, std::string_view caller) = 0;
};

}  // namespace Vostrel
