#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Data/Boxed.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// What else the game shows, beside popups and dialogs. The game implements it.
class IVSLPopupSurroundings {
 public:
  virtual ~IVSLPopupSurroundings() = default;

  // Whether a dialog, a toaster, a wheel, or the introduction of a new player is showing.
  virtual bool IsAnyDialogShowing() const = 0;
  virtual float LobbyDelaySeconds() const = 0;
  // False while the screen is busy: popups that nobody asked for then wait until ShowWaiting.
  virtual bool MayOpenByItself() const { return true; }
  // False while the player is new: no offer or event opens by itself in his lobby.
  virtual bool MayOffer() const { return true; }

  // Shows the screen's own interface, which popups hide.
  virtual void ShowScreenUI() {}
  // Shows a ready toaster after those before it.
  virtual void ShowToaster(std::string_view type, Node& toaster, const Boxed& data) {}

  // Set by the game; without it, nothing is ever in the way of a popup.
  static inline Ref<IVSLPopupSurroundings> Current;
};

}  // namespace Vostrel
