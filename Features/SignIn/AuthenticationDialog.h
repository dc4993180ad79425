#pragma once

#include "Core/Dialogs/VSLBaseDialog.h"
#include "Core/Helpers/Platform.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// A button for each way to sign in.
class AuthenticationDialog : public VSLBaseDialog {
 public:
  struct Input {
    Callback<std::optional<VSLAuthenticaionType>> onCompletionCallback;  // none: back
    VSLAuthenticaionType activeButtons{};                                // flags
  };
  static void Describe(Description<AuthenticationDialog>& d);

  void Initialize(const Boxed& data = {}) override;
  void PerformBackAction() override { Choose(std::nullopt); }
  void OnCloseClick() override;
  void OnAuthButtonClicked(VSLAuthenticaionType type) { Choose(type); }
  // They stop working with the first press.
  void EnableButtonsInteractions() { _areButtonsInteractable = true; }

 private:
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
