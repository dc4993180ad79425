#pragma once

#include "Core/Data/UDictionary.h"
#include "Engine/Loop/Task.h"
#include "Engine/Render/Material.h"
#include "Engine/UI/Image.h"

// Pictures by which the server gives a feature another look without new content.
namespace Vostrel {

struct VSLSpriteOverrideData {
  std::string id;           // of the images that change
  std::string sprite_name;  // the picture's file, in the feature's folder
  bool operator==(const VSLSpriteOverrideData&) const = default;
  static void Describe(Description<VSLSpriteOverrideData>& d);
};

using VSLSpriteOverrideMap = UDictionary<std::string, Ref<Sprite>>;

// Collects a feature's pictures as they are downloaded.
class IVSLSpriteOverridable : public Object {
 public:
  // Adds a picture; the first one for an id stays.
  void AddSpriteOverride(const std::string& id, Ref<Sprite> sprite);

  VSLSpriteOverrideMap SpriteOverrides;
};

namespace DravikStorageUtils {

// Fetches each picture once. `completed` is always called; a picture that can't be had is logged and left out.
Task<> PopulateSpriteOverrides(std::string overridePath, std::vector<VSLSpriteOverrideData> overrideData, Ref<IVSLSpriteOverridable> model,
                               Callback<> completed = {});

}  // namespace DravikStorageUtils

// An image whose picture can be overridden by its id.
class VSLSpriteOverrideObject : public Component {
 public:
  const std::string& OverrideId() const { return _overrideId; }
  void TryOverride(Ref<Sprite> sprite);
  void Restore();  // the template's own picture
  void OnEnabled() override;
  static void Describe(Description<VSLSpriteOverrideObject>& d);

 private:
  std::string _overrideId;
  Ref<Image> _imageToOverride;  // none: the node's own
  bool _isImageWarp = false;    // the picture is drawn by the material
  Ref<Material> _imageWarpMaterial;
  std::optional<Ref<Sprite>> _replaced;
};

// Shows the pictures of its features in the marked images below a node, also when pictures or images come later:
//
//   <VSLSpriteOverrideManager features="SeasonPass, DailyMissions"/>
class VSLSpriteOverrideManager : public Component {
 public:
  // Sets a feature's pictures for all of its views from now on.
  static void Publish(const std::string& feature, VSLSpriteOverrideMap overrides);

  void Follow(std::string feature);  // in place of the template's features
  // Images without a picture among the overrides show their own.
  void Init(VSLSpriteOverrideMap overrides);
  void Dress(VSLSpriteOverrideObject& object) const;

  void OnEnabled() override { ShowPublished(); }
  static void Describe(Description<VSLSpriteOverrideManager>& d);

 private:
  void ShowPublished();

  std::vector<std::string> features;  // where several have the same id, the last feature's picture is shown
  Ref<Node> _overrideParent;          // none: its own
  VSLSpriteOverrideMap _overrides;
};

}  // namespace Vostrel
