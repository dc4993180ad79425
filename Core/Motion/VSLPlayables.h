#pragma once

#include "Core/Motion/VSLBasePlayableComponent.h"

namespace Engine {
class Animator;
class Group;
}  // namespace Engine

namespace Vostrel {

struct VSLFadePlayableTweenData : VSLBasePlayableData {
  std::optional<float> StartAlpha, EndAlpha;
};
struct VSLMovePlayableTweenData : VSLBasePlayableData {
  std::optional<Vector3> StartPosition, EndPosition;  // in the world
};
struct VSLScalePlayableTweenData : VSLBasePlayableData {
  std::optional<Vector3> StartScale, EndScale;
};

// Playables work on their own node, or that node's group or animator, unless data names another.

class VSLUiFadePlayableTweenComponent : public VSLBasePlayableTweenComponent<VSLFadePlayableTweenData> {
 public:
  static void Describe(Description<VSLUiFadePlayableTweenComponent>& d);

 protected:
  void Begin() override;

 private:
  Ref<Group> groupFader;
  float startAlpha = 0, endAlpha = 1;
};

class VSLUiMovePlayableTweenComponent : public VSLBasePlayableTweenComponent<VSLMovePlayableTweenData> {
 public:
  static void Describe(Description<VSLUiMovePlayableTweenComponent>& d);

 protected:
  void Begin() override;

 private:
  Ref<Node> rectNode;
  Vector3 startPosition, endPosition;
};

class VSLUiScalePlayableTweenComponent : public VSLBasePlayableTweenComponent<VSLScalePlayableTweenData> {
 public:
  static void Describe(Description<VSLUiScalePlayableTweenComponent>& d);

 protected:
  void Begin() override;

 private:
  Ref<Node> rectNode;
  Vector3 startScale, endScale{1, 1, 1};
};

class VSLPlayableAnimatorComponent : public VSLBasePlayableComponent<VSLBasePlayableData> {
 public:
  static void Describe(Description<VSLPlayableAnimatorComponent>& d);

 protected:
  void Begin() override;

 private:
  Ref<Animator> animator;
  bool hasCustomTime = false;  // off: it lasts as long as the state that played before the trigger
  float customTime = -1;
  std::string AnimatorPlayTrigger = "Play";
};

}  // namespace Vostrel
