#include "Dravik/Scripts/Dialogs/VSLNoConnectionPopup.h"

#include "Dravik/Scripts/AppManager.h"

namespace Vostrel {

const Registered<VSLNoConnectionPopup> registered;

void VSLNoConnectionPopup::Describe(Description<VSLNoConnectionPopup>& d) {
  d.Base<VSLBasePopup>().Fields<&VSLNoConnectionPopup::spinnerAnimator>();
}

void VSLNoConnectionPopup::Init(std::shared_ptr<VSLBasePopupData> injectedData) {
  VSLBasePopup::Init(std::move(injectedData));
  spinnerAnimator->SetBool("isLoading", true);
}

void VSLNoConnectionPopup::OnEnabled() {
  VSLBasePopup::OnEnabled();
  if (const auto app = AppManager::Instance()) app->OnCloseNoConnectionPopup.AddOnce(this, &VSLNoConnectionPopup::CloseOnceOpen);
}

void VSLNoConnectionPopup::OnDisabled() {
  if (const auto app = AppManager::Instance()) app->OnCloseNoConnectionPopup.Remove(this, &VSLNoConnectionPopup::CloseOnceOpen);
  VSLBasePopup::OnDisabled();
}

}  // namespace Vostrel
