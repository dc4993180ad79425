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
  static void Describe(Description<VSLSpriteOverrideData>& d);
};

using VSLSpriteOverrideMap = UDictionary<std::string, Ref<Sprite>>;

// The base of a feature's model, which gets its pictures one by one.
class IVSLSpriteOverridable : public Object {
 public:
  // The first picture of an id stays.
  void AddSpriteOverride(const std::string& id, Ref<Sprite> sprite);

  VSLSpriteOverrideMap SpriteOverrides;
};

namespace DravikStorageUtils {

// Fetches each picture once. `completed` is always called; a picture that can't be had is logged and left out.
Task<> PopulateSpriteOverrides(std::string overridePath, std::vector<VSLSpriteOverrideData> overrideData,
                               Ref<IVSLSpriteOverridable> model, Callback<> completed = {});

}  // namespace DravikStorageUtils

// An image that answers to an id.
class VSLSpriteOverrideObject : public Component {
 public:
  const std::string& OverrideId() const { return _overrideId; }
  void TryOverride(Ref<Sprite> sprite);
  static void Describe(Description<VSLSpriteOverrideObject>& d);

 private:
  std::string _overrideId;
  Ref<Image> _imageToOverride;  // none: the node's own
  bool _isImageWarp = false;    // the picture is drawn by the material
  Ref<Material> _imageWarpMaterial;
};

// Shows the pictures in the images below a node.
class VSLSpriteOverrideManager : public Component {
 public:
  // The images are looked for once, unless there were none or it is forced.
  void Init(const VSLSpriteOverrideMap& overrides, bool forceRefreshChildrenList = false);
  static void Describe(Description<VSLSpriteOverrideManager>& d);

 private:
  Ref<Node> _overrideParent;  // none: its own
  std::vector<Ref<VSLSpriteOverrideObject>> _overrideObjects;
};

}  // namespace Vostrel
