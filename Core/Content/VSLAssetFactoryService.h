/*
 * Implements the asset factory interface with a cache of bundles that loads share.
 * RequestAndCacheAssetBundle fills and reads the cache, and the bundle-based overrides build on
 * it.
 */
#pragma once

#include <unordered_map>

#include "Core/Content/IVSLAssetFactoryService.h"
#include "Core/Services/VSLBaseService.h"

namespace Vostrel {

class VSLAssetFactoryService : public VSLBaseService, public IVSLAssetFactoryService {
 public:
  static void Describe(Description<VSLAssetFactoryService>& d);

  using IVSLAssetFactoryService::RequestAndCacheAssetBundle;
  // This override would hide any other overloads of the name, so the using-declaration above
  // brings the interface's back into view.
  Task<Ref<Bundle>> RequestAndCacheAssetBundle(std::string bundleName, std::int32_t bundleVersion) override;
  Task<Ref<Sprite>> RequestSpriteLoadFromAtlas(VSLAssetConfigData configData) override;
  Task<std::vector<Ref<Node>>> RequestAssetsCreate(std::string assetPath, std::int32_t amount, std::int32_t bundleVersion) override;
  Node& RequestLocalAssetCreate(const std::string& assetName) override;

 protected:
  // Nothing has to be loaded first, so the service reports itself ready at once.
  void Start() override { OnInitComplete(); }
  Task<Ref<Object>> LoadAsset(const TypeInfo& type, std::string assetPath, std::int32_t bundleVersion) override;
  Task<Ref<Node>> CreateCopy(std::string assetPath, std::int32_t bundleVersion, Ref<Node> parent) override;
  Ref<Node> CreateResourcesCopy(const std::string& assetName, Node* parent) override;
  Ref<Node> CreateCopyOf(const Ref<Node>& original, Node* parent) override;
  Task<bool> ReadJsonAsset(VSLAssetConfigData configData, const ValueType& type, void* record) override;

 private:
  // Keyed by bundle name without the version. A stored reference may have become null, so test it
  // before use.
  std::unordered_map<std::string, Ref<Bundle>> _cachedBundles;
};

}  // namespace Vostrel
