#pragma once

#include "Features/SignIn/AuthenticatorBase.h"
#include "Features/SignIn/PhoneVerificationController.h"

namespace Vostrel {

// The server sends a code to the player's phone, and whoever knows it is let in. Credentials that were got that way
// are enough the next time.
class AuthenticatorPhone : public AuthenticatorBase {
 public:
  explicit AuthenticatorPhone(AuthenticationAttempt attempt);

  // "+1-0555" is "+1555" for the server.
  static std::string FormatPhoneForServer(const std::string& phoneNumber);

 protected:
  void InternalTryAuthentication() override;
  void Finish(const VSLAuthenticationResult& result, const AuthenticationResponse* reply = nullptr) override;

 private:
  void OnPhoneVerification(const PhoneVerificationOutput& output);
  void SendPhoneNumber();
  void SendCredentialsWithCode(const std::string& code);
  void OnSendPhoneNumberSuccess(const AuthenticationResponse& reply);
  void OnSendCredentialsWithCodeSuccess(const AuthenticationResponse& reply);
  // False for an error that the player can't mend in the dialog.
  bool ShowErrorInDialog(const AuthenticationResponse& reply);
  void SendAnalytics(const std::string& action) const;

  PhoneVerificationController _phoneVerificationController;
  bool _wasCodeAccepted = false;
};

}  // namespace Vostrel
