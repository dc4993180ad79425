#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// What else the game shows, and what popups therefore wait for. The game implements it.
class IVSLPopupSurroundings {
 public:
  virtual ~IVSLPopupSurroundings() = default;

  // A dialog, a toaster, a wheel, or the introduction of a new player.
  virtual bool IsAnyDialogShowing() const = 0;
  virtual float LobbyDelaySeconds() const = 0;

  // None: nothing is ever in the way.
  static inline Ref<IVSLPopupSurroundings> Current;
};

}  // namespace Vostrel
