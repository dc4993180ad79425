#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Core/Tutorials/IVSLUserInterfaceTagsService.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/Canvas.h"

namespace Vostrel {

// Gives its node a tag by which dynamic actions find it while it is shown.
class VSLBaseUITagComponent : public VSLBaseMono, public IVSLUserInterfaceTag {
 public:
  const std::string& Tag() const override { return tag; }
  Node* TaggedObject() const override { return taggedObject ? taggedObject.Get() : &GetNode(); }

  void OnEnabled() override;
  void OnDisabled() override;
  static void Describe(Description<VSLBaseUITagComponent>& d);

  std::string tag;
  Ref<Node> taggedObject;  // none: its own

 private:
  Ref<IVSLUserInterfaceTagsService> _userInterfaceTagsService;
};

// Lets data play an animator.
class VSLUIAnimationTag : public VSLBaseUITagComponent, public IVSLUserInterfaceTagAnimation {
 public:
  Animator& TaggedAnimator() const override { return *animator; }
  void OnCreated() override;
  static void Describe(Description<VSLUIAnimationTag>& d);

  Ref<Animator> animator;  // none: that of its node
};

// Lets data bring a canvas in front of the others.
class VSLUIChangeCanvasTagComponent : public VSLBaseUITagComponent, public IVSLUserInterfaceTagChangeCanvas {
 public:
  Canvas& TaggedCanvas() const override { return *canvas; }
  void OnCreated() override;
  static void Describe(Description<VSLUIChangeCanvasTagComponent>& d);

  Ref<Canvas> canvas;  // none: that of its node
};

}  // namespace Vostrel
