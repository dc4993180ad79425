#pragma once

#include "Features/SignIn/PhoneVerificationDialog.h"

namespace Vostrel {

struct PhoneVerificationInput {
  std::shared_ptr<VSLBaseResponse::VSLErrorData> Error;  // of the server, to be shown beside the code
  bool IsSkipToCodeVerification = false;                 // the number is known
  std::string PhoneNumber;
};

struct PhoneVerificationOutput {
  enum class ActionType { Back, PhoneNumber, VerificationCode, Later };
  ActionType Action = ActionType::Back;
  std::string PhoneNumber, VerificationCode;
};

// Asks the player for his phone number and then for the code that is sent there. Talking to the server is left to its owner.
class PhoneVerificationController {
 public:
  using Listener = std::function<void(const PhoneVerificationOutput&)>;
  explicit PhoneVerificationController(Listener onUserAction) : OnUserAction(std::move(onUserAction)) {}

  // Opens the dialog, or updates the open one. The dialog keeps `owner`, the holder of this controller, alive until it closes.
  void Show(const PhoneVerificationInput& input, std::shared_ptr<void> owner);
  const std::string& LastCountryPrefix() const { return _lastCountryPrefix; }

 private:
  void OnUserInput(PhoneVerificationDialogPanel panel, const PhoneVerificationDialogAction& action);
  void OnNumberEntered(const PhoneVerificationDialogAction& action);
  void SendNumberUnlessJustDone();

  Listener OnUserAction;
  std::string _playerPhoneNumber, _lastCountryPrefix;
};

}  // namespace Vostrel
