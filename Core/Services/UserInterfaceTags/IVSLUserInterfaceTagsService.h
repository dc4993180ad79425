#pragma once

#include <vector>

#include "Core/Services/Base/IVSLBaseService.h"

namespace Engine {
class Node;
}

namespace Vostrel {

// Something on the screen that data can name.
class IVSLUserInterfaceTag {
 public:
  virtual ~IVSLUserInterfaceTag() = default;
  virtual Node* TaggedObject() const = 0;
};

class IVSLUserInterfaceTagsService : public virtual IVSLBaseService {
 public:
  // In the order in which they were registered; empty for an unknown tag.
  virtual std::vector<Ref<IVSLUserInterfaceTag>> GetTags(const std::string& tag) const = 0;
  // False when nothing that can do it has the tag.
  virtual bool TryTriggerAnimation(const std::string& tag, const std::string& trigger) = 0;
  virtual bool TryPlayAnimationClip(const std::string& tag, const std::string& clip) = 0;
  virtual bool TryChangeCanvasOrder(const std::string& tag, bool inFront) = 0;
};

}  // namespace Vostrel
