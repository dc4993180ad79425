#pragma once

#include "Core/Motion/VSLGenericPathTween.h"

namespace Vostrel {

// Lets several things fly to one place, one after the other.
class VSLMultiPathTweenComponent : public Component {
 public:
  using OnChildArrived = Callback<Ref<IVSLTweenChild>>;

  // Lets objects fly to a target, as many as there are path tweens. The caller starts this routine and must also stop it.
  Routine Tween(std::vector<Ref<IVSLTweenChild>> children, Ref<Node> target, OnChildArrived onChildArrived = {});
  void StopTweens();
  Vector3 GetEndScale() const { return tweens.at(0)->GetEndScale(); }
  static void Describe(Description<VSLMultiPathTweenComponent>& d);

 private:
  std::vector<Ref<VSLGenericPathTween>> tweens;
  float delayBetweenTweens = 0.25f;
  float delayAtEnd = 0.25f;
};

}  // namespace Vostrel
