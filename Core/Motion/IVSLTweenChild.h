#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

class VSLTweenPercentageActionsComponent;

// Something that path tweens carry: a card, a coin.
class IVSLTweenChild {
 public:
  virtual ~IVSLTweenChild() = default;
  virtual Ref<VSLTweenPercentageActionsComponent> GetPercentageActionsComponent() { return {}; }
  // Called before the first of a group of flights, and after the last.
  virtual void CallTweenSequenceStartMethod() {}
  virtual void CallTweenSequenceEndMethod() {}
  virtual Node& GetNode() const = 0;
};

}  // namespace Vostrel
