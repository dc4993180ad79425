#pragma once

#include <optional>

#include "Core/Base/VSLLogger.h"
#include "Core/Content/VSLAssetConfigData.h"
#include "Core/Services/IVSLBaseService.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// Turns names into content. Paths are "bundle/asset", those of built-in resources are as Assets takes them. What can't
// be had is reported and comes out as none. Copies are asked for by a component of their root, or as Node:
//
//   const auto card = co_await _factoryService->RequestAssetCreate<CardView>("album/Card");
class IVSLAssetFactoryService : public virtual IVSLBaseService {
 public:
  // Opens a bundle. One that is open already is returned whatever version is asked for.
  virtual Task<Ref<Bundle>> RequestAndCacheAssetBundle(std::string bundleName, std::int32_t bundleVersion = 1) = 0;
  Task<Ref<Bundle>> RequestAndCacheAssetBundle(const VSLBundleConfigData& bundle) {
    return RequestAndCacheAssetBundle(bundle.BundlePath, bundle.BundleVersion);
  }

  // Loads an asset. A path without a bundle is an exception.
  template <class T>
  Task<Ref<T>> RequestAssetLoad(std::string assetPath, std::int32_t bundleVersion = 1) {
    const Ref<Object> asset = co_await LoadAsset(TypeOf<T>(), std::move(assetPath), bundleVersion);
    co_return dynamic_cast<T*>(asset.Get());
  }
  template <class T>
  Task<Ref<T>> RequestAssetLoad(const VSLAssetConfigData& asset) {
    return RequestAssetLoad<T>(asset.AssetPath(), asset.Version);
  }
  virtual Task<Ref<Sprite>> RequestSpriteLoadFromAtlas(VSLAssetConfigData configData) = 0;

  // Copies an asset and gives the copy's component. Without a parent the copy becomes a root of the scene.
  template <class T>
  Task<Ref<T>> RequestAssetCreate(std::string assetPath, std::int32_t bundleVersion = 1, Ref<Node> parent = {}) {
    const Ref<Node> copy = co_await CreateCopy(assetPath, bundleVersion, std::move(parent));
    co_return ComponentOf<T>(copy, Format("{0} {1}", assetPath, bundleVersion));
  }
  template <class T>
  Task<Ref<T>> RequestAssetCreate(const VSLAssetConfigData& asset) {
    return RequestAssetCreate<T>(asset.AssetPath(), asset.Version);
  }
  template <class T>
  Ref<T> RequestResourcesAssetCreate(const std::string& assetName, Node* parent = nullptr) {
    return ComponentOf<T>(CreateResourcesCopy(assetName, parent), assetName);
  }
  template <class T>
  Ref<T> CreateAsset(const Ref<Node>& original, Node* parent = nullptr) {
    const auto copy = CreateCopyOf(original, parent);
    return ComponentOf<T>(copy, copy ? copy->name : "");
  }
  // Makes several copies of an asset; fails when there is no such asset.
  virtual Task<std::vector<Ref<Node>>> RequestAssetsCreate(std::string assetPath, std::int32_t amount, std::int32_t bundleVersion) = 0;
  // Copies a built-in template. A missing one is an exception, not a report.
  virtual Node& RequestLocalAssetCreate(const std::string& assetName) = 0;

  template <class T>
  Task<std::optional<T>> RequestJsonAsset(VSLAssetConfigData configData) {
    T record{};
    if (co_await ReadJsonAsset(std::move(configData), ValueTypeOf<T>(), &record)) co_return std::move(record);
    co_return std::nullopt;
  }

 protected:
  virtual Task<Ref<Object>> LoadAsset(const TypeInfo& type, std::string assetPath, std::int32_t bundleVersion) = 0;
  virtual Task<Ref<Node>> CreateCopy(std::string assetPath, std::int32_t bundleVersion, Ref<Node> parent) = 0;
  virtual Ref<Node> CreateResourcesCopy(const std::string& assetName, Node* parent) = 0;
  virtual Ref<Node> CreateCopyOf(const Ref<Node>& original, Node* parent) = 0;
  // `record` must last as long as the task.
  virtual Task<bool> ReadJsonAsset(VSLAssetConfigData configData, const ValueType& type, void* record) = 0;

 private:
  template <class T>
  static Ref<T> ComponentOf(const Ref<Node>& copy, const std::string& what) {
    if constexpr (std::is_same_v<T, Node>) {
      return copy;
    } else {
      if (!copy) return {};
      if (T* component = copy->Get<T>()) return component;
      VSLLogger::LogException(Format("RequestAssetCreate failed to get component of type {0} for {1}", ShortTypeName<T>(), what));
      return {};
    }
  }
};

}  // namespace Vostrel
