/*
 * Downloads sprites that replace the template's, keeps the published ones by feature for the whole
 * program, and puts them on the marked images. Publish stores a feature's map and makes the
 * managers it finds rebuild theirs. For that, ShowPublished merges the maps of a manager's
 * features and Init passes each image below it to Dress, which overrides or restores it. An image
 * that is enabled later goes to its nearest manager's Dress by itself.
 */
#include "Core/Views/VSLSpriteOverrides.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Content/DravikStorageUtils.h"
#include "Engine/Data/OrderedMap.h"

namespace Vostrel {
namespace {

const Registered<VSLSpriteOverrideObject, VSLSpriteOverrideManager> registered;

// Belongs to no manager, so one that is enabled after Publish still finds the pictures.
std::map<std::string, VSLSpriteOverrideMap> publishedOverrides;  // by feature

}  // namespace

FIELDS(VSLSpriteOverrideData, &T::id, &T::sprite_name)

void IVSLSpriteOverridable::AddSpriteOverride(const std::string& id, Ref<Sprite> sprite) {
  if (SpriteOverrides.ContainsKey(id)) return VSLLogger::LogWarning("Sprite override already exists: " + id);
  SpriteOverrides.Add(id, sprite);
}

Task<> DravikStorageUtils::PopulateSpriteOverrides(std::string overridePath, std::vector<VSLSpriteOverrideData> overrideData,
                                                   Ref<IVSLSpriteOverridable> model, Callback<> completed) {
  if (overrideData.empty()) VSLLogger::Log("No sprite overrides found.");
  OrderedMap<std::string, std::vector<std::string>> idsByName;
  // Ids that share a file are gathered under its name: if a and b use x and c uses y, the log
  // below tells of 3 overrides and 2 downloads.
  for (const auto& one : overrideData) idsByName[one.sprite_name].push_back(one.id);
  if (!overrideData.empty()) {
    VSLLogger::Log(Format("Processing {0} sprite overrides.", overrideData.size()));
    VSLLogger::Log(Format("Downloading {0} sprite overrides.", idsByName.size()));
  }

  for (const auto& [name, ids] : idsByName) {
    Ref<Sprite> sprite;
    // A download that throws leaves sprite null, and the loop goes on with the next name.
    try {
      co_await FetchSpriteFromStorage(overridePath, name, [&sprite](Ref<Sprite> fetched) { sprite = fetched; });
    } catch (const std::exception& error) {
      VSLLogger::LogException(error);
    }
    // The model may be gone after the wait. Leaving the loop instead of returning still reaches
    // the call of completed.
    if (!model) break;
    if (!sprite) VSLLogger::LogError(Format("Sprite not found with name {0} at path {1}", name, overridePath));
    for (const auto& id : ids) {
      if (sprite) model->AddSpriteOverride(id, sprite);
    }
  }
  completed.SafeInvoke();
}

void VSLSpriteOverrideObject::TryOverride(Ref<Sprite> sprite) {
  if (Trimmed(_overrideId).empty()) return VSLLogger::LogError("[_overrideId: null or whitespace]");
  if (!_imageToOverride) _imageToOverride = GetNode().Get<Image>();
  if (!_imageToOverride) return VSLLogger::LogError("[" + Name() + " has no _imageToOverride]");
  if (_isImageWarp) {
    if (_imageWarpMaterial) _imageWarpMaterial->mainTexture = sprite->texture;
    return;
  }
  VSLLogger::Log("[Overriding sprite for id: " + _overrideId + "]");
  // Only the first override saves the sprite; a second one would otherwise save the first one's
  // picture as the template's. The optional also tells a saved null sprite from nothing saved.
  if (!_replaced) _replaced = _imageToOverride->sprite;
  _imageToOverride->sprite = sprite;
}

void VSLSpriteOverrideObject::Restore() {
  if (_replaced) _imageToOverride->sprite = *std::exchange(_replaced, std::nullopt);
}

void VSLSpriteOverrideObject::OnEnabled() {
  if (const auto* manager = GetNode().GetInParents<VSLSpriteOverrideManager>()) manager->Dress(*this);
}

void VSLSpriteOverrideObject::Describe(Description<VSLSpriteOverrideObject>& d) {
  using T = VSLSpriteOverrideObject;
  d.Base<Component>().Fields<&T::_overrideId, &T::_isImageWarp>();
  d.Field<&T::_imageToOverride>({.optional = true}).Field<&T::_imageWarpMaterial>({.optional = true});
}

void VSLSpriteOverrideManager::Publish(const std::string& feature, VSLSpriteOverrideMap overrides) {
  publishedOverrides[feature] = std::move(overrides);
  for (auto* manager : World::FindAll<VSLSpriteOverrideManager>()) manager->ShowPublished();
}

void VSLSpriteOverrideManager::Follow(std::string feature) {
  features = {std::move(feature)};
  ShowPublished();
}

void VSLSpriteOverrideManager::ShowPublished() {
  // A manager without features may have got its pictures straight through Init, and going on would
  // replace them with an empty map.
  if (features.empty()) return;
  VSLSpriteOverrideMap all;
  // Going backwards and keeping the first hit lets the last feature win: if A and B, listed in
  // this order, both have id x, B's picture is added and A's is then skipped.
  for (auto feature = features.rbegin(); feature != features.rend(); ++feature) {
    // A feature that is not published yet gets an empty map here and adds nothing.
    const auto& own = publishedOverrides[*feature];
    for (const auto& id : own.Keys()) {
      if (!all.ContainsKey(id)) all.Add(id, *own.TryGetValue(id));
    }
  }
  Init(std::move(all));
}

void VSLSpriteOverrideManager::Init(VSLSpriteOverrideMap overrides) {
  _overrides = std::move(overrides);
  const Node& parent = _overrideParent ? *_overrideParent : GetNode();
  for (auto* object : parent.GetAllInChildren<VSLSpriteOverrideObject>(Inactive::Included)) {
    // With _overrideParent the images may lie outside this manager's node and have no manager
    // above them; those are dressed too.
    const auto* nearest = object->GetNode().GetInParents<VSLSpriteOverrideManager>();
    if (!nearest || nearest == this) Dress(*object);  // another feature's view may stand in this one
  }
}

void VSLSpriteOverrideManager::Dress(VSLSpriteOverrideObject& object) const {
  // Caught for each object, so that one failure doesn't keep Init from dressing the rest.
  try {
    if (const auto* sprite = _overrides.TryGetValue(object.OverrideId())) object.TryOverride(*sprite);
    else object.Restore();
  } catch (const std::exception& error) {
    VSLLogger::LogException(error, "Error overriding sprite in object id " + object.OverrideId());
  }
}

void VSLSpriteOverrideManager::Describe(Description<VSLSpriteOverrideManager>& d) {
  using T = VSLSpriteOverrideManager;
  d.Base<Component>().Field<&T::_overrideParent>({.optional = true}).Fields<&T::features>();
}

}  // namespace Vostrel
