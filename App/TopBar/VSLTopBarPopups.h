#pragma once

#include "App/TopBar/VSLTopBarConfig.h"

namespace Vostrel {

// Opens what a click on a top bar leads to: a dialog by its name, with what it needs to know of where the click was.
void OpenTopBarPopup(const std::string& popupType, VSLTopBarType topBar, VSLCurrency currency);
// False for dialogs that this client doesn't have or can't open from that bar. Unknown names are reported at the click.
bool CanOpenTopBarPopup(const std::string& popupType, VSLTopBarType topBar);

// Popups of features that are no dialogs:  const TopBarPopup popup{"out_of_tokens", &OfferTokens};
struct TopBarPopup {
  using Open = void (*)(VSLTopBarType topBar);
  TopBarPopup(std::string popupType, Open open);
};

}  // namespace Vostrel
