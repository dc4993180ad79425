/*
 * Keeps pools of ready-made node copies and lends them out. InitPool registers a pool and
 * GenerateObjects fills it with copies from the asset factory; Lend takes objects from the archive
 * queue and ReturnPoolable puts them back through Park. A pool's total list keeps its objects
 * while they are lent, which is how ClearPool reaches those as well. Start must have run before a
 * pool is made, since pool nodes hang below _poolsHolder.
 */
#include "Core/Content/VSLPoolService.h"

#include <algorithm>

#include "Core/Base/VSLLogger.h"

namespace Vostrel {
namespace {

Node& NodeOf(IVSLPoolable& poolable) { return dynamic_cast<Component&>(poolable).GetNode(); }

// Names the child of the pools holder under which a pool's node goes; types without a case of
// their own share "RegularPools".
std::string_view HolderOf(VSLPoolableType type) {
  if (type == VSLPoolableType::UIOverlay) return "UIOverlayPools";
  if (type == VSLPoolableType::UICam) return "UICamPools";
  return "RegularPools";
}

}  // namespace

void VSLPoolService::Describe(Description<VSLPoolService>& d) {
  d.Base<VSLBaseService>().Implements<IVSLPoolService>().Injected<&VSLPoolService::_factoryService>();
}

void VSLPoolService::Start() {
  _poolsHolder = &_factoryService->RequestLocalAssetCreate("PoolsHolder");
  // Pools are meant to outlast a scene change, so their root must too.
  World::SurviveScenes(*_poolsHolder);
  OnInitComplete();
}

void VSLPoolService::ReleaseService(const Callback<>& released) {
  Destroy(_poolsHolder.Get());
  _pools.clear();
  _automatedPoolsByScreen.clear();
  VSLBaseService::ReleaseService(released);
}

// ---- Counts

std::int32_t VSLPoolService::TotalObjectCount(const std::string& key) const {
  const auto pool = _pools.find(key);
  return pool == _pools.end() ? 0 : static_cast<std::int32_t>(pool->second.totalObjectPool.size());
}

std::int32_t VSLPoolService::ArchivedObjectCount(const std::string& key) const {
  const auto pool = _pools.find(key);
  return pool == _pools.end() ? 0 : static_cast<std::int32_t>(pool->second.archiveObjectPool.size());
}

// Of 5 objects with 3 archived, 2 are lent out. An unknown key gives 0 - 0 = 0.
std::int32_t VSLPoolService::ActiveObjectCount(const std::string& key) const { return TotalObjectCount(key) - ArchivedObjectCount(key); }

// ---- Making

Task<> VSLPoolService::InitPool(std::string key, std::int32_t amount, std::int32_t bundleVersion, VSLPoolableType type, std::string tag,
                                std::string overrideName) {
  if (key.empty()) {
    VSLLogger::LogException("InitPool with value null");
    co_return;
  }
  // An existing pool is left as it is, even if a larger amount is asked for now.
  if (IsPoolExist(key)) co_return;
  co_await EndWith(this);
  Node& parent = Node::New(key, _poolsHolder->Find(HolderOf(type)));
  // Registered before the load starts: GenerateObjects needs the entry, and a second InitPool for
  // this key during the wait then returns early.
  _pools[key] = {std::move(tag), &parent, {}, {}};
  VSLLogger::Log(Format("InitPool - {0}, amount: {1}", key, amount));
  co_await GenerateObjects(key, amount, bundleVersion, std::move(overrideName));
  // A pool whose asset couldn't be loaded is dropped, so that it can be asked for again.
  if (amount > 0 && IsPoolExist(key) && TotalObjectCount(key) == 0) ClearPool(key);
}

Task<> VSLPoolService::InitPools(OrderedMap<std::string, std::int32_t> amounts, std::int32_t bundleVersion, VSLPoolableType type,
                                 std::string tag) {
  co_await EndWith(this);
  for (const auto& [key, amount] : amounts) {
    // Awaited in turn, so a pool is filled before the next one is begun.
    co_await InitPool(key, amount, bundleVersion, type, tag, {});
  }
}

void VSLPoolService::AddMorePoolablesToPool(const std::string& key, std::int32_t amount, std::int32_t bundleVersion) {
  // Not awaited, so the objects may arrive after this returns. GenerateObjects logs its own
  // errors.
  GenerateObjects(key, amount, bundleVersion, {});
}

Task<> VSLPoolService::GenerateObjects(std::string key, std::int32_t amount, std::int32_t bundleVersion, std::string overrideName) {
  const Ref<VSLPoolService> self = this;
  try {
    // Throws for an unknown key before anything is loaded; the catch below logs it.
    _pools.at(key);
    const auto copies = co_await _factoryService->RequestAssetsCreate(key, amount, bundleVersion);
    // Looked up again after the wait, because ClearPool may have erased the entry in the meantime.
    const auto pool = self ? _pools.find(key) : _pools.end();
    for (const auto& copy : copies) {
      if (!self || pool == _pools.end()) {  // the pool was cleared meanwhile
        Destroy(copy.Get());
        continue;
      }
      const Ref<IVSLPoolable> poolable = copy->Get<IVSLPoolable>();
      poolable->PoolID = key;
      // The size before the insertion serves as the id: a new pool counts from "0", and objects
      // added to a pool of 5 go on from "5".
      poolable->PooledObjectID = std::to_string(pool->second.totalObjectPool.size());
      poolable->IsInPool = true;
      pool->second.totalObjectPool.push_back(poolable);
      Park(pool->second, *poolable);
      if (!overrideName.empty()) copy->name = overrideName;
    }
  } catch (const std::exception& error) {
    VSLLogger::LogException(error);
  }
}

// Puts an object to rest: inactive, under the pool's node and at the back of the archive. Lend
// takes from the front, so the one that has rested longest goes out first.
void VSLPoolService::Park(VSLPoolData& pool, IVSLPoolable& poolable) {
  Node& node = NodeOf(poolable);
  node.SetParent(pool.parent.Get(), Keep::LocalPlacement);
  node.SetActive(false);
  pool.archiveObjectPool.push_back(&poolable);
}

// ---- Lending

std::vector<Ref<IVSLPoolable>> VSLPoolService::Lend(const std::string& key, std::int32_t amount, std::string_view caller) {
  const auto pool = _pools.find(key);
  if (pool == _pools.end()) {
    VSLLogger::LogException(Format("{0} was called with {1} but pool not exist", caller, key));
    return {};
  }
  auto& resting = pool->second.archiveObjectPool;
  // Objects destroyed while resting must not count as available in the check below.
  std::erase_if(resting, [](const auto& poolable) { return !poolable; });
  // All or nothing: with 3 resting and 5 needed, none is lent and the result is empty.
  if (std::cmp_less(resting.size(), amount)) {
    const auto counts = caller == "GetPoolable" ? Format("Total = {0}", TotalObjectCount(key))
                                                : Format("Needed = {0}, Archived = {1}", amount, resting.size());
    VSLLogger::LogException(Format("{0} was called with {1} but not enough poolables left, {2}", caller, key, counts));
    return {};
  }
  // Copied and removed from the archive before the callbacks run, so that code called from
  // OnGotFromPool already finds these objects lent.
  const std::vector lent(resting.begin(), resting.begin() + amount);
  resting.erase(resting.begin(), resting.begin() + amount);
  for (const auto& poolable : lent) {
    poolable->IsInPool = false;
    poolable->OnGotFromPool();
  }
  return lent;
}

void VSLPoolService::ReturnPoolable(IVSLPoolable& poolable) {
  poolable.OnReturnedToPool();
  poolable.IsInPool = true;
  const auto pool = _pools.find(poolable.PoolID);
  // The pool was cleared while the object was out, so there is nowhere to put it.
  if (pool == _pools.end()) return Destroy(&dynamic_cast<Component&>(poolable));
  // An object archived twice could be lent to two borrowers at once.
  if (std::ranges::find(pool->second.archiveObjectPool, &poolable) != pool->second.archiveObjectPool.end()) {
    return VSLLogger::LogException("ReturnPoolable was called with " + poolable.PoolID +
                                   " but poolable already archived, PooledObjectID = " + poolable.PooledObjectID);
  }
  Park(pool->second, poolable);
}

// ---- Clearing

void VSLPoolService::ClearPool(const std::string& key) {
  // Taken out of the map before anything is destroyed, so the key is free from here on. An unknown
  // key throws.
  const auto pool = std::move(_pools.at(key));
  _pools.erase(key);
  for (const auto& poolable : pool.totalObjectPool) {
    if (poolable) Destroy(&dynamic_cast<Component&>(*poolable));
  }
  Destroy(pool.parent.Get());
}

// Passes a copy of the key, since ClearPool takes a reference and erases the very entry that holds
// the original.
void VSLPoolService::ClearAllPools() {
  while (!_pools.empty()) ClearPool(std::string(_pools.begin()->first));
}

void VSLPoolService::ClearAllPoolsByTag(const std::string& tag) {
  // Collected first, because ClearPool erases from the map this loop walks.
  std::vector<std::string> keys;
  for (const auto& [key, pool] : _pools) {
    if (pool.poolTag == tag) keys.push_back(key);
  }
  for (const auto& key : keys) ClearPool(key);
}

// ---- By screen

void VSLPoolService::AddAutomatedPoolByScreenTag(const std::string& key, std::int32_t amount, VSLScreenTypes screenType) {
  auto& pool = _automatedPoolsByScreen[key];
  pool.SupportedScreens.insert(screenType);
  // The largest request wins: 3, then 5, then 4 leaves 5. No pool is made here; that waits for the
  // next screen change.
  pool.PoolAmount = std::max(pool.PoolAmount, amount);
}

// Goes by the new screen alone: a pool it wants is made if missing and kept if present, and one it
// doesn't want is cleared, along with objects still lent out.
void VSLPoolService::OnScreenChangeStart(const VSLScreenChangeStartEvent& event, std::int32_t bundleVersion) {
  for (const auto& [key, pool] : _automatedPoolsByScreen) {
    const bool isWanted = pool.SupportedScreens.contains(event.NewScreenType);
    if (isWanted && !IsPoolExist(key)) InitPool(key, pool.PoolAmount, bundleVersion, VSLPoolableType::Regular, {}, {});
    if (!isWanted && IsPoolExist(key)) ClearPool(key);
  }
}

}  // namespace Vostrel
