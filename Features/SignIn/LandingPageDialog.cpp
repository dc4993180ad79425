/*
 * Passes the button that the player presses on to the callback given to Show.
 */
#include "Features/SignIn/LandingPageDialog.h"

namespace Vostrel {
namespace {
const Registered<LandingPageDialog> registered;
}

void LandingPageDialog::Describe(Description<LandingPageDialog>& d) {
  using T = LandingPageDialog;
  d.Base<VSLBaseDialog>().Methods<&T::OnNewUserButtonClicked, &T::OnExistingUserButtonClicked>();
}

void LandingPageDialog::Show(const Callback<UserSelection>& selected) { _onButtonClicked = selected; }

void LandingPageDialog::Select(UserSelection selection) {
  // Emptying the member first makes a second press find no callback and return.
  const auto selected = std::exchange(_onButtonClicked, {});
  if (!selected) return;
  OnCloseClick();
  selected(selection);
}

}  // namespace Vostrel
