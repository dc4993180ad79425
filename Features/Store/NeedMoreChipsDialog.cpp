/*
 * Fills the popup with the bonus, and tells on closing whether the invite button was pressed.
 */
#include "Features/Store/NeedMoreChipsDialog.h"

namespace Vostrel {
namespace {

const Registered<NeedMoreChipsDialog> registered;

}  // namespace

void NeedMoreChipsDialog::Describe(Description<NeedMoreChipsDialog>& d) {
  using T = NeedMoreChipsDialog;
  d.Base<VSLBasePopupOf>().Fields<&T::amountText, &T::inviteAmountText>().Methods<&T::OnInvite>();
}

void NeedMoreChipsDialog::Init(std::shared_ptr<VSLBasePopupData> injectedData) {
  // Read before injectedData is moved away below; "10K" gives "10K" and "+10K".
  const std::string amount = injectedData->Texts.empty() ? "" : injectedData->Texts.front();
  amountText->text = amount;
  inviteAmountText->text = "+" + amount;
  VSLBasePopupOf::Init(std::move(injectedData));
}

void NeedMoreChipsDialog::OnInvite() {
  _invitePressed = true;
  Data().InviteAction.SafeInvoke();
}

void NeedMoreChipsDialog::OnPopupClosed() {
  // Taken out before it runs, so a second closing doesn't report again.
  std::exchange(Data().CloseAction, {}).SafeInvoke(_invitePressed);
  VSLBasePopupOf::OnPopupClosed();
}

}  // namespace Vostrel
