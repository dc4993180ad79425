/*
 * Declares the pool service and the state its methods share. _pools holds what exists now, while
 * _automatedPoolsByScreen only records which pools a screen wants; OnScreenChangeStart brings the
 * first into line with the second. Objects move between lent and archived through Lend and
 * ReturnPoolable.
 */
#pragma once

#include <deque>
#include <set>

#include "Core/Content/IVSLAssetFactoryService.h"
#include "Core/Content/IVSLPoolService.h"
#include "Core/Services/VSLBaseService.h"

namespace Vostrel {

class VSLPoolService : public VSLBaseService, public IVSLPoolService {
 public:
  static void Describe(Description<VSLPoolService>& d);

  std::int32_t ActiveObjectCount(const std::string& key) const override;
  std::int32_t ArchivedObjectCount(const std::string& key) const override;
  std::int32_t TotalObjectCount(const std::string& key) const override;
  bool IsPoolExist(const std::string& key) const override { return _pools.contains(key); }

  using IVSLPoolService::InitPool;
  Task<> InitPool(std::string key, std::int32_t amount, std::int32_t bundleVersion, VSLPoolableType type, std::string tag,
                  std::string overrideName) override;
  Task<> InitPools(OrderedMap<std::string, std::int32_t> amounts, std::int32_t bundleVersion, VSLPoolableType type,
                   std::string tag) override;
  void AddMorePoolablesToPool(const std::string& key, std::int32_t amount, std::int32_t bundleVersion) override;
  void AddAutomatedPoolByScreenTag(const std::string& key, std::int32_t amount, VSLScreenTypes screenType) override;
  void OnScreenChangeStart(const VSLScreenChangeStartEvent& event, std::int32_t bundleVersion);

  void ReturnPoolable(IVSLPoolable& poolable) override;
  void ClearPool(const std::string& key) override;
  void ClearAllPools() override;
  void ClearAllPoolsByTag(const std::string& tag) override;
  void ReleaseService(const Callback<>& released = {}) override;

 protected:
  void Start() override;
  // The caller's name goes into the log messages and decides which counts they show.
  std::vector<Ref<IVSLPoolable>> Lend(const std::string& key, std::int32_t amount, std::string_view caller) override;

 private:
  struct VSLPoolData {
    std::string poolTag;
    // Resting objects are parked under this node, which is destroyed with the pool.
    Ref<Node> parent;
    std::deque<Ref<IVSLPoolable>> totalObjectPool, archiveObjectPool;  // all objects, and those not lent out
  };
  // A wish for a pool, kept apart from the pool itself so that it outlives clearing.
  struct VSLAutomatedPool {
    std::set<VSLScreenTypes> SupportedScreens;
    std::int32_t PoolAmount = 0;
  };

  // Adds to a pool that is already registered; it doesn't create one.
  Task<> GenerateObjects(std::string key, std::int32_t amount, std::int32_t bundleVersion, std::string overrideName);
  void Park(VSLPoolData& pool, IVSLPoolable& poolable);

  Ref<IVSLAssetFactoryService> _factoryService;
  // The key doubles as the asset path that is handed to the factory.
  std::map<std::string, VSLPoolData> _pools;
  std::map<std::string, VSLAutomatedPool> _automatedPoolsByScreen;
  // Made in Start and destroyed in ReleaseService.
  Ref<Node> _poolsHolder;
};

}  // namespace Vostrel
