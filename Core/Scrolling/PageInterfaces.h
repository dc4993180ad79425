#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// A page of a pager.
class IVSLBasePageComponent {
 public:
  virtual ~IVSLBasePageComponent() = default;
  virtual Node& Rect() = 0;
};

// A page that wants to know when it comes into view and leaves it: as the pager starts to move, and when it rests.
class IVSLPageFocusable {
 public:
  virtual ~IVSLPageFocusable() = default;
  virtual void OnPageFocusStart() {}
  virtual void OnPageFocusEnd() {}
  virtual void OnPageUnFocusStart() {}
  virtual void OnPageUnFocusEnd() {}
  bool IsFocused = false;
};

// A page that holds heavy content only while it is near the one in view.
class IVSLPagePrepable {
 public:
  virtual ~IVSLPagePrepable() = default;
  virtual void PrepPage() = 0;
  virtual void UnPrepPage() = 0;
  bool IsPrepped = false;
};

}  // namespace Vostrel
