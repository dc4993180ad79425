#pragma once

#include "Core/Server/VSLBaseResponse.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/Dropdown.h"
#include "Engine/UI/Text.h"
#include "Engine/UI/Toggle.h"

namespace Vostrel {

// Digits that the player types on keys of the game's own, or on a keyboard.
class PhoneKeypad : public Component, public ITyping {
 public:
  static void Describe(Description<PhoneKeypad>& d);

  std::int32_t limit = 15;
  Callback<> changed, submitted;
  const std::string& Digits() const { return _digits; }
  void SetDigits(std::string digits);
  // Suggested digits are shown as selected, and the first key replaces them all.
  void Suggest(std::string digits);
  bool IsSuggestion() const { return _isSuggestion; }

  void OnDigit(int digit);
  void OnErase();

  void OnTyped(std::string_view text) override;
  void OnKey(Key key) override;
  void OnUpdate() override;
  void OnDisabled() override;

 private:
  std::string _digits;
  bool _isSuggestion = false;
};

struct PhoneVerificationDialogAction {
  enum class ActionType { Back, Next, ContactSupport, SendSMSAgain, Later };
  ActionType Type = ActionType::Back;
  std::string Number;      // "+1-5550100", or the code
  std::string TempNumber;  // as typed
  std::int32_t TempCountryCodeIndex = -1;
  std::string CountryPrefix;
  bool OptInSelection = false;
};

// A step of the phone dialog. It slides in and out.
class PhoneVerificationBaseView : public Component {
 public:
  static void Describe(Description<PhoneVerificationBaseView>& d);

  Callback<const PhoneVerificationDialogAction&> OnAction;
  void Enter(bool fromRight, bool instant);
  void HidePanel(bool toRight);

  void OnBackButton() { Report({}); }
  void OnLaterButton() { Report({PhoneVerificationDialogAction::ActionType::Later}); }

 protected:
  void Report(const PhoneVerificationDialogAction& action) { OnAction(action); }

 private:
  Ref<Animator> _animator;
  RoutineHandle _exit;
};

class PhoneEnterView : public PhoneVerificationBaseView {
 public:
  static void Describe(Description<PhoneEnterView>& d);
  void Initialize(bool isPhoneAfterFacebook);
  void OnPhoneNumberChanged();
  void OnCountryFlagChanged();
  void OnNextButton();
  void OnEnter();
  void OnStart() override;

 private:
  void CheckResetVerificationTimer(const std::string& number);

  Ref<Dropdown> _flagsDropdown;
  Ref<PhoneKeypad> _keypad;
  Ref<Text> _numberInput;
  Ref<Node> _marked, _hint, _nextButton, _nextButtonGrayedOut, _backButton, _laterButton, _optInHolder;
  Ref<Toggle> _optInToggle;
  std::string _previousNumber;
  std::int32_t _verificationResetCounter = 0;
};

class PhoneConfirmationView : public PhoneVerificationBaseView {
 public:
  static void Describe(Description<PhoneConfirmationView>& d);
  void Initialize(const std::string& number) { _playerNumber->text = number; }
  void OnNextButton() { Report({PhoneVerificationDialogAction::ActionType::Next}); }

 private:
  Ref<Text> _playerNumber;
};

// The code is checked as soon as it is complete. A new one can be sent when the countdown is over, which goes on while
// the dialog is closed.
class PhoneCodeVerificationView : public PhoneVerificationBaseView {
 public:
  static constexpr const char* kTimer = "PhoneVerificationTimer";
  static void Describe(Description<PhoneCodeVerificationView>& d);

  void Initialize(const VSLBaseResponse::VSLErrorData* error);
  void OnPlayerInputChanged();
  void OnSendSMSAgain();
  void OnContactSupportButton() { Report({PhoneVerificationDialogAction::ActionType::ContactSupport}); }
  void OnDisabled() override;

 private:
  void ShowError(const VSLBaseResponse::VSLErrorData& error);
  void ShowDigits();
  void StartCountdown(std::int64_t seconds);
  void OnCountdownOver();

  std::vector<Ref<Text>> _codeLabels;
  Ref<PhoneKeypad> _keypad;
  Ref<Text> _sndSMSAgainTimer, _errorText;
  Ref<Node> _sendSMSAgainButton, _contactSupportButton;
  std::int32_t _sendSMSTriesCount = 0;
};

}  // namespace Vostrel
