/*
 * Loads asset bundles, takes assets out of them and copies node templates. Requests that name a
 * bundle go through RequestAndCacheAssetBundle, which answers from _cachedBundles or asks the
 * download manager; the asset is then looked up in that bundle by name. Copies of local assets and
 * of a given template need no bundle. The loads are coroutines, so other code can run, and change
 * the cache, while one of them waits.
 */
#include "Core/Content/VSLAssetFactoryService.h"

#include "Core/Content/IVSLDownloadManager.h"
#include "Core/Data/VSLJsonParsers.h"
#include "Core/Helpers/Joined.h"

namespace Vostrel {

// Takes the first two parts of a path and ignores the rest. For "ui/popup/icon", slash is 2 and
// end is 8, so the second part has 8 - 2 - 1 = 5 characters: {"ui", "popup"}. For "ui/popup" there
// is no second slash, and npos as the count takes everything that is left. A path without a slash
// throws.
std::pair<std::string, std::string> SplitAssetPath(const std::string& path) {
  const auto slash = path.find('/');
  if (slash == std::string::npos) throw std::invalid_argument("\"" + path + "\" lacks a /");
  const auto end = path.find('/', slash + 1);
  return {path.substr(0, slash), path.substr(slash + 1, end == std::string::npos ? end : end - slash - 1)};
}

void VSLAssetFactoryService::Describe(Description<VSLAssetFactoryService>& d) {
  d.Base<VSLBaseService>().Implements<IVSLAssetFactoryService>();
}

Task<Ref<Bundle>> VSLAssetFactoryService::RequestAndCacheAssetBundle(std::string bundleName, std::int32_t bundleVersion) {
  // Taken before the wait below, so that the code after it can tell whether the service still
  // exists before it touches the cache.
  const Ref<VSLAssetFactoryService> self = this;
  // Found by name alone: on a hit bundleVersion plays no part, whatever version was loaded first.
  if (const auto cached = _cachedBundles.find(bundleName); cached != _cachedBundles.end()) {
    if (cached->second) co_return cached->second;
    VSLLogger::LogWarning("Cached bundle " + bundleName + " is null, removing from cache");
    // The dead entry has to go, because try_emplace below doesn't replace an existing key and the
    // reloaded bundle would never be cached.
    _cachedBundles.erase(cached);
  }
  Ref<Bundle> bundle;
  // Without a download manager or a name the bundle stays null and takes the same path as a failed
  // download.
  if (const auto manager = IVSLDownloadManager::Current; manager && !bundleName.empty()) {
    bundle = co_await manager->RequestAssetBundle(bundleName, bundleVersion);
  }
  // A failure isn't stored, so the next request for this name tries again.
  if (!bundle) VSLLogger::LogException("Failed to load bundle " + bundleName);
  else if (self) _cachedBundles.try_emplace(bundleName, bundle);
  co_return bundle;
}

Task<Ref<Object>> VSLAssetFactoryService::LoadAsset(const TypeInfo& type, std::string assetPath, std::int32_t bundleVersion) {
  // Stands outside the try, so a path without a slash reaches the awaiting caller as an exception,
  // while later errors are logged and give null.
  const auto [bundleName, assetName] = SplitAssetPath(assetPath);
  try {
    const Ref<Bundle> bundle = co_await RequestAndCacheAssetBundle(bundleName, bundleVersion);
    if (!bundle) co_return nullptr;
    const Ref<Object> asset = co_await bundle->LoadAsync(type, assetName);
    if (asset) co_return asset;
    // The bundle opened but has no such asset, so the log lists the names it does have.
    VSLLogger::LogException(
        Format("Asset Requested - {0}, Assets in bundle {1}: {2}", assetName, bundleName, bundle ? Joined(bundle->Names(), ", ") : ""));
  } catch (const std::exception& error) {
    VSLLogger::LogException("Failed to load asset " + assetName + " from bundle " + bundleName);
    VSLLogger::LogException(error);
  }
  co_return nullptr;
}

// Here AssetName itself holds two parts, the sheet and the sprite: "icons/coin" looks through the
// sprites of "icons" for one named "coin", and the first match wins. A name without a slash is
// caught, logged and gives null.
Task<Ref<Sprite>> VSLAssetFactoryService::RequestSpriteLoadFromAtlas(VSLAssetConfigData configData) {
  const std::string failure = "Failed to load sprite " + configData.AssetName + " from bundle " + configData.BundlePath;
  try {
    const auto [sheet, name] = SplitAssetPath(configData.AssetName);
    const Ref<Bundle> bundle = co_await RequestAndCacheAssetBundle(configData.BundlePath, configData.Version);
    for (Sprite* sprite : bundle->SpritesOf(sheet)) {
      if (sprite && sprite->name == name) co_return sprite;
    }
    VSLLogger::LogException(failure);
  } catch (const std::exception& error) {
    VSLLogger::LogException(failure);
    VSLLogger::LogException(error);
  }
  co_return nullptr;
}

Task<Ref<Node>> VSLAssetFactoryService::CreateCopy(std::string assetPath, std::int32_t bundleVersion, Ref<Node> parent) {
  VSLLogger::Log(Format("RequestAssetCreate {0} {1}", assetPath, bundleVersion));
  const Ref<Node> original = co_await RequestAssetLoad<Node>(assetPath, bundleVersion);
  // The parent is read only now, after the load.
  if (original) co_return &original->Copy(parent.Get());
  VSLLogger::LogException(Format("RequestAssetCreate failed to load {0} {1}", assetPath, bundleVersion));
  co_return nullptr;
}

Task<std::vector<Ref<Node>>> VSLAssetFactoryService::RequestAssetsCreate(std::string assetPath, std::int32_t amount,
                                                                         std::int32_t bundleVersion) {
  // One load serves all the copies, which are made without a parent. An amount of zero or less
  // gives an empty list.
  const Ref<Node> original = co_await RequestAssetLoad<Node>(std::move(assetPath), bundleVersion);
  std::vector<Ref<Node>> copies;
  for (std::int32_t i = 0; i < amount; ++i) copies.push_back(&original->Copy());
  co_return copies;
}

Ref<Node> VSLAssetFactoryService::CreateCopyOf(const Ref<Node>& original, Node* parent) {
  if (original) return &original->Copy(parent);
  VSLLogger::LogException("CreateAsset failed to instantiate a template that is gone");
  return {};
}

Ref<Node> VSLAssetFactoryService::CreateResourcesCopy(const std::string& assetName, Node* parent) {
  VSLLogger::Log("RequestLocalAssetCreate " + assetName);
  if (const auto* original = Assets::Load<Node>(assetName)) return &original->Copy(parent);
  VSLLogger::LogException("RequestLocalAssetCreate failed to load from Resources " + assetName);
  return {};
}

Node& VSLAssetFactoryService::RequestLocalAssetCreate(const std::string& assetName) {
  const Ref<Node> original = Assets::Load<Node>(assetName);
  return original->Copy();
}

// Fills record, which the caller must keep alive, together with type, until the task has ended,
// since both are used after the wait. True means that the text was found and read.
Task<bool> VSLAssetFactoryService::ReadJsonAsset(VSLAssetConfigData configData, const ValueType& type, void* record) {
  try {
    const Ref<Bundle> bundle = co_await RequestAndCacheAssetBundle(configData.BundlePath, configData.Version);
    auto name = configData.AssetName;
    // "table.json" has 10 characters and is cut to 5, "table".
    if (name.ends_with(".json")) name.resize(name.size() - 5);  // servers may name the asset with its file's extension
    const auto* text = bundle->Load<TextAsset>(name);
    co_return text&& VSLJsonParsers::Default().ReadText(text -> text, type, record);
  } catch (const std::exception& error) {
    VSLLogger::LogException("Failed to load asset " + configData.AssetName + " from bundle " + configData.BundlePath);
    VSLLogger::LogException(error);
  }
  co_return false;
}

}  // namespace Vostrel
