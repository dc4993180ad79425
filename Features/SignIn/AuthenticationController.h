#pragma once

#include "Features/SignIn/AuthenticationDialog.h"
#include "Features/SignIn/AuthenticationTypes.h"
#include "Features/SignIn/LandingPageDialog.h"
#include "Features/SignIn/LoginCompletion.h"
#include "Features/SignIn/ModuleControllerBase.h"

namespace Vostrel {

struct AuthenticationInput {
  UserSelection State = UserSelection::Existing;
  VSLAuthenticaionType AuthenticaionType{};  // what to offer, as flags
};
struct AuthenticationOutput : ModuleResponseBase {
  AuthenticationResponse AuthResponse;
  AuthenticationSuccessType SuccessType = AuthenticationSuccessType::Login;
};

// Lets the player choose a way to sign in and does it. It stays open until one has worked or failed, or he goes back.
class AuthenticationController : public ModuleControllerBase<AuthenticationInput, AuthenticationOutput> {
 public:
  void StartBehaviour(AuthenticationInput input, Callback<const AuthenticationOutput&> onModuleFinished) override;

 private:
  void OnUserLoginSelection(std::optional<VSLAuthenticaionType> type);
  void OnLoginServiceCompleted(const VSLAuthenticationResult& result, const AuthenticationResponse* response);
  void OnDialogClosed(VSLBaseDialog* dialog);
  void TrySendAnalyticsWithTempID(const std::string& action) const;

  AuthenticationOutput _targetOutput;
  Ref<AuthenticationDialog> _dialog;
};

}  // namespace Vostrel
