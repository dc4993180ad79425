#pragma once

#include <queue>

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Render/Material.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// Lets copies of one thing fly from A to B, one after the other. Where the way bends or the things differ, that is a
// GenericFlyingObjectsController.
class MoveAToB : public Component {
 public:
  // Points of the world. Called again too early, it only moves the goal of those that still have to start.
  void Move(Vector2 from, Vector2 to, std::int32_t count);

  Ref<Node> prefabToMove;
  std::int32_t maxInstances = 10;
  float duration = 1, startTimeOffset = 0, delayBeforeMoveAgain = 0;  // seconds; offset: between two starts
  Ease moveEase = Ease::OutQuad, startScaleEase = Ease::OutQuad, endScaleEase = Ease::OutQuad;
  Vector3 startScaleValue{1, 1, 1}, midScaleValue{1, 1, 1}, endScaleValue{1, 1, 1};
  float midScaleTime = 0.5f;  // part of the duration

  void OnDisabled() override;
  static void Describe(Description<MoveAToB>& d);

 private:
  Routine Fly(std::int32_t count);
  void Launch();

  Vector2 _from, _to;
  double _mayMoveAgain = 0;
  std::queue<Ref<Node>> _pool;
  std::vector<Ref<Node>> _flying;
};

// Colours what is below its node in another way for as long as it is enabled.
class MaterialPropertyOverrider : public Component {
 public:
  bool overrideChildren = true;  // off: only the listed ones
  std::vector<Ref<Image>> imageElements;
  std::vector<Ref<Text>> textElements;
  Ref<Material> imageMaterialToSet, textMaterialToSet;  // none: they keep their own material
  std::string imagesProperty = "_Color", textsProperty = "_Color";
  Color imagesPropertyColor, textsPropertyColor;

  void OnEnabled() override;
  void OnDisabled() override;
  static void Describe(Description<MaterialPropertyOverrider>& d);

 private:
  void Override(Graphic& graphic, const Ref<Material>& material, const std::string& property, Color color);

  std::vector<std::pair<Ref<Graphic>, Ref<Material>>> _before;
};

// Gives its node the height or width of another one.
class CopyRectSize : public Component {
 public:
  Ref<Node> target;
  bool copyHeight = false, copyWidth = false;

  void OnLateUpdate() override;
  static void Describe(Description<CopyRectSize>& d);
};

}  // namespace Vostrel
