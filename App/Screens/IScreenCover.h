#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// A feature's view that fills the screen without being a dialog. Popups wait for its end, and the back key is its own.
class IScreenCover {
 public:
  virtual ~IScreenCover() = default;
  virtual void OnBackKey() = 0;

  static inline Ref<IScreenCover> Current;
};

}  // namespace Vostrel
