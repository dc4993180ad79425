#pragma once

#include "Core/Base/Vostrel.h"

namespace Engine {
class Node;
}

namespace Vostrel {

// The main canvas, whose layers hold everything that is shown over the screens.
class IVSLLayeringManager {
 public:
  virtual ~IVSLLayeringManager() = default;
  virtual Node& LayeringObject() const = 0;
  // Puts a view on the layer that it names, else on the default one, which it then fills.
  virtual void SetParentLayerToView(Node& view) = 0;
  // Removes all views but popups.
  virtual void CleanMainCanvas() = 0;
};

}  // namespace Vostrel
