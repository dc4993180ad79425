#pragma once

#include "Core/Dialogs/VSLDialogOf.h"

namespace Vostrel {

enum class UserSelection : std::int32_t { Existing, NewUser };

// What a new player sees first: he can play at once, or come back to the account that he has.
// The dialog's data is a callback, which gets his choice once.
class LandingPageDialog : public VSLDialogOf<Callback<UserSelection>> {
 public:
  static void Describe(Description<LandingPageDialog>& d);

  void PerformBackAction() override {}
  void OnNewUserButtonClicked() { Select(UserSelection::NewUser); }
  void OnExistingUserButtonClicked() { Select(UserSelection::Existing); }

 private:
  void Show(const Callback<UserSelection>& selected) override;
  void Select(UserSelection selection);

  Callback<UserSelection> _onButtonClicked;
};

}  // namespace Vostrel
