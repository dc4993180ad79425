#include "Dravik/Scripts/Dialogs/VSLNoConnectionPopup.h"

#include "Dravik/Scripts/AppManager.h"

namespace Vostrel {

const Registered<VSLNoConnectionPopup> registered;

void VSLNoConnectionPopup::Describe(Description<VSLNoConnectionPopup>& d) {
  d.Base<VSLBasePopup>().Fields<&VSLNoConnectionPopup::spinnerAnimator>();
}

void VSLNoConnectionPopup::OnEnabled() {
  spinnerAnimator->SetBool("isLoading", true);
  if (auto* app = World::Find<AppManager>()) {
    app->OnCloseNoConnectionPopup.AddOnce(this, &VSLNoConnectionPopup::CloseOnceOpen);
  }
}

}  // namespace Vostrel
