#pragma once

#include "Core/Dialogs/VSLBaseDialog.h"

namespace Vostrel {

enum class UserSelection : std::int32_t { Existing, NewUser };

// What a new player sees first: he can play at once, or come back to the account that he has.
class LandingPageDialog : public VSLBaseDialog {
 public:
  static void Describe(Description<LandingPageDialog>& d);

  // Its data is the Callback<UserSelection>, which is called once.
  void Initialize(const Boxed& data = {}) override;
  void PerformBackAction() override {}
  void OnNewUserButtonClicked() { Select(UserSelection::NewUser); }
  void OnExistingUserButtonClicked() { Select(UserSelection::Existing); }

 private:
  void Select(UserSelection selection);

  Callback<UserSelection> _onButtonClicked;
};

}  // namespace Vostrel
