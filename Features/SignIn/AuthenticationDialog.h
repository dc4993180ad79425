#pragma once

#include "Core/Dialogs/VSLDialogOf.h"
#include "Core/Helpers/Platform.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

struct AuthenticationDialogInput {
  Callback<std::optional<VSLAuthenticaionType>> onCompletionCallback;  // none: back
  VSLAuthenticaionType activeButtons{};                                // flags
};

// A button for each way to sign in.
class AuthenticationDialog : public VSLDialogOf<AuthenticationDialogInput> {
 public:
  static void Describe(Description<AuthenticationDialog>& d);

  void PerformBackAction() override { Choose(std::nullopt); }
  void OnCloseClick() override;
  void OnAuthButtonClicked(VSLAuthenticaionType type) { Choose(type); }
  // The buttons are disabled by the first press; this enables them again.
  void EnableButtonsInteractions() { _areButtonsInteractable = true; }

 private:
  void Show(const AuthenticationDialogInput& input) override;
  void SetActiveButtons(VSLAuthenticaionType types);
  void ShowFacebookGift();
  void Choose(std::optional<VSLAuthenticaionType> type);

  Ref<Button> _facebookButton, _googleButton, _phoneButton;
  Ref<Node> _facebookGift;
  Ref<Text> _facebookGiftText;
  Callback<std::optional<VSLAuthenticaionType>> _onCompletionCallback;
  bool _areButtonsInteractable = false;
};

}  // namespace Vostrel
