/*
 * Declares the phone dialog, the input it opens with and the names of its panels. Input comes in
 * through Show, or through UpdateData when the dialog is open already. Actions go out through
 * UserInputCallback, and ChangePanel is the way back in for whoever handles them.
 */
#pragma once

#include "Core/Dialogs/VSLDialogOf.h"
#include "Features/SignIn/PhonePanels.h"

namespace Vostrel {

// The order matters: ChangePanel compares the values to tell forward from back.
enum class PhoneVerificationDialogPanel { EnterPhone, ConfirmPhone, VerifyCode };

struct PhoneVerificationDialogInput {
  Callback<PhoneVerificationDialogPanel, const PhoneVerificationDialogAction&> UserInputCallback;
  // Null when there is nothing to report; only the code panel is given it.
  std::shared_ptr<VSLBaseResponse::VSLErrorData> ErrorMessage;
  bool IsSkipToCodeVerification = false;
  bool IsPhoneAfterFacebook = false;  // the dialog offers "Later" in place of "Back"
};

// Asks for a phone number, whether it is right, and for the code that came there.
class PhoneVerificationDialog : public VSLDialogOf<PhoneVerificationDialogInput> {
 public:
  static void Describe(Description<PhoneVerificationDialog>& d);

  void UpdateData(const Boxed& data = {}) override;
  // An empty action has the type Back, so this does the same as the panel's own back button.
  void PerformBackAction() override { OnUserInput({}); }
  void OnCloseClick() override;
  void Clear() override;

  // `number` is used by ConfirmPhone alone.
  void ChangePanel(PhoneVerificationDialogPanel panel, const std::string& number = {});

 private:
  void Show(const PhoneVerificationDialogInput& input) override;
  void OnUserInput(const PhoneVerificationDialogAction& action);
  void Open(PhoneVerificationDialogPanel panel, const PhoneVerificationDialogInput& input);
  PhoneVerificationBaseView& View(PhoneVerificationDialogPanel panel) const;

  Ref<PhoneEnterView> _phoneEnter;
  Ref<PhoneConfirmationView> _phoneConfirmation;
  Ref<PhoneCodeVerificationView> _phoneCodeVerification;
  PhoneVerificationDialogPanel _currentPanel = PhoneVerificationDialogPanel::EnterPhone;
  Callback<PhoneVerificationDialogPanel, const PhoneVerificationDialogAction&> _onUserInput;
};

}  // namespace Vostrel
