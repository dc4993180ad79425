#pragma once

#include <vector>

#include "Core/Services/IVSLBaseService.h"

namespace Engine {
class Animator;
class Canvas;
class Node;
}  // namespace Engine

namespace Vostrel {

// Something on the screen that data can name.
class IVSLUserInterfaceTag {
 public:
  virtual ~IVSLUserInterfaceTag() = default;
  virtual const std::string& Tag() const = 0;
  virtual Node* TaggedObject() const = 0;
};

class IVSLUserInterfaceTagAnimation {
 public:
  virtual ~IVSLUserInterfaceTagAnimation() = default;
  virtual Animator& TaggedAnimator() const = 0;
};

class IVSLUserInterfaceTagChangeCanvas {
 public:
  virtual ~IVSLUserInterfaceTagChangeCanvas() = default;
  virtual Canvas& TaggedCanvas() const = 0;
};

class IVSLUserInterfaceTagsService : public virtual IVSLBaseService {
 public:
  virtual void RegisterTag(IVSLUserInterfaceTag& tag) = 0;
  virtual void UnregisterTag(IVSLUserInterfaceTag& tag) = 0;
  // All parts with a tag, in the order in which they were registered; empty for an unknown one.
  virtual std::vector<Ref<IVSLUserInterfaceTag>> GetTags(const std::string& tag) const = 0;
  // The first with this tag that is a T.
  template <class T>
  T* TryGetTag(const std::string& tag) const {
    for (const auto& one : GetTags(tag)) {
      if (T* found = dynamic_cast<T*>(one.Get())) return found;
    }
    return nullptr;
  }
  // Sets a trigger on the animator with that tag; false when there is none.
  virtual bool TryTriggerAnimation(const std::string& tag, const std::string& trigger) = 0;
  virtual bool TryPlayAnimationClip(const std::string& tag, const std::string& clip) = 0;
  virtual bool TryChangeCanvasOrder(const std::string& tag, bool inFront) = 0;
};

}  // namespace Vostrel
