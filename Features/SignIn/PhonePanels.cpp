/*
 * Implements the panels that take a player through confirming his phone number, and the keypad
 * they type on. The keypad owns the digits and announces each change; the number and code panels
 * redraw from that and hand their results on through Report. The base view slides panels in and
 * out. The number panel and the code panel also share the countdown for a new SMS under the name
 * kTimer: the first may stop it, the second resumes or restarts it.
 */
#include "Features/SignIn/PhonePanels.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Boot/GeoManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLTimeManager.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Helpers/AnimationUtilities.h"
#include "Core/Views/VSLInputFields.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Settings.h"
#include "Engine/Input/Input.h"
#include "Engine/Scene/Node.h"
#include "Engine/UI/TextField.h"

namespace Vostrel {
namespace {

using enum PhoneVerificationDialogAction::ActionType;

const Registered<PhoneKeypad> keypad;
const Registered<PhoneEnterView> enterView;
const Registered<PhoneConfirmationView> confirmationView;
const Registered<PhoneCodeVerificationView> codeView;

constexpr std::int32_t VERIFICATION_CODE_LENGTH = 4, MAX_VERIFICATION_RESETS = 1;
// On this error code ShowError ends the resending and offers support instead.
constexpr std::int32_t kTooManyMessages = 13;

// Looked up anew at each call, so a changed configuration takes effect at once. The built-in
// values serve only when the configuration has no such block.
PhoneVerificationConfigResponse Configuration() {
  return Models().configData.phoneVerification.value_or(PhoneVerificationConfigResponse{"New code in {0}s", "No message yet?", 7, 30});
}

// Countries whose law demands the player's consent to marketing messages.
bool IsOptInCountry(const std::string& code) { return code == "US" || code == "CA"; }

}  // namespace

// ---- Keypad

void PhoneKeypad::Describe(Description<PhoneKeypad>& d) {
  d.Base<Component>().Fields<&PhoneKeypad::limit>().Methods<&PhoneKeypad::OnDigit, &PhoneKeypad::OnErase>();
}

void PhoneKeypad::SetDigits(std::string digits) {
  _digits = std::move(digits);
  _isSuggestion = false;
  changed.SafeInvoke();
}

// Offers digits that the player hasn't typed himself. The next digit replaces them all and an
// erase clears them all, whereas after SetDigits both work on the end. An empty suggestion counts
// as none.
void PhoneKeypad::Suggest(std::string digits) {
  _digits = std::move(digits);
  _isSuggestion = !_digits.empty();
  changed.SafeInvoke();
}

void PhoneKeypad::OnDigit(int digit) {
  if (_isSuggestion) return SetDigits(std::to_string(digit));
  // Digits beyond the limit are dropped without a change being announced. SetDigits and Suggest
  // don't check the limit themselves.
  if (static_cast<std::int32_t>(_digits.size()) < limit) SetDigits(_digits + std::to_string(digit));
}

void PhoneKeypad::OnErase() {
  if (_isSuggestion) return SetDigits("");
  if (!_digits.empty()) SetDigits(_digits.substr(0, _digits.size() - 1));
}

void PhoneKeypad::OnTyped(std::string_view text) {
  for (const char typed : text) {
    // Pasted text comes through here as well: "555-12" types 5, 5, 5, 1 and 2. Each digit goes
    // through OnDigit, so the limit holds.
    if (typed >= '0' && typed <= '9') OnDigit(typed - '0');
  }
}

void PhoneKeypad::OnKey(Key key) {
  if (key == Key::Backspace || key == Key::Delete) OnErase();
  if (key == Key::Enter) submitted.SafeInvoke();
}

// The keypad keeps the keyboard's focus whatever is touched, as the dialog has no field. Another dialog's may have it, which comes
// while this one slides out.
void PhoneKeypad::OnUpdate() {
  if (const auto* selected = Input::Selected(); !selected || !selected->Get<TextField>()) Input::Select(&GetNode());
}

void PhoneKeypad::OnDisabled() {
  // Gives up the focus only if the keypad has it, so that another dialog's field keeps its own.
  if (Input::Selected() == &GetNode()) Input::Select(nullptr);
}

// ---- All panels

void PhoneVerificationBaseView::Describe(Description<PhoneVerificationBaseView>& d) {
  using T = PhoneVerificationBaseView;
  d.Base<Component>().Fields<&T::_animator>().Methods<&T::OnBackButton, &T::OnLaterButton>();
}

void PhoneVerificationBaseView::Enter(bool fromRight, bool instant) {
  // An exit still running would deactivate the panel at its end, after it has been shown again.
  _exit.Stop();
  GetNode().SetActive(true);
  if (!instant) _animator->Play(fromRight ? "Enter_Right" : "Enter_Left");
  else _animator->Play("Enter_Right", 1);
}

void PhoneVerificationBaseView::HidePanel(bool toRight) {
  // A panel that isn't visible has nothing to animate, so it is switched off directly.
  if (!GetNode().IsActiveInHierarchy()) return GetNode().SetActive(false);
  Callback<> hidden;
  hidden.Add(this, [this] { GetNode().SetActive(false); });
  _exit = StartRoutine(AnimationUtilities::RunAnimationCoroutine(_animator, toRight ? "Exit_Right" : "Exit_Left", hidden));
}

// ---- The number

void PhoneEnterView::Describe(Description<PhoneEnterView>& d) {
  using T = PhoneEnterView;
  d.Base<PhoneVerificationBaseView>();
  d.Fields<&T::_flagsDropdown, &T::_keypad, &T::_numberInput, &T::_marked, &T::_hint, &T::_nextButton, &T::_nextButtonGrayedOut,
           &T::_backButton, &T::_laterButton, &T::_optInHolder, &T::_optInToggle>();
  d.Methods<&T::OnNextButton, &T::OnCountryFlagChanged>();
}

void PhoneEnterView::OnStart() {
  const auto geo = GeoManager::Instance();
  for (const auto& country : geo->countries) {
    _flagsDropdown->options.push_back({country.dial_code + "  " + country.name, GeoManager::FlagOf(country.code)});
  }
  // A negative index means that no country was remembered; then the one found by GeoManager is
  // chosen.
  const auto saved = Models().GetTempCountryCodeIndex();
  _flagsDropdown->SetValueWithoutNotify(saved >= 0 ? saved : geo->countryIndex);
  _keypad->changed.AddOnce(this, &PhoneEnterView::OnPhoneNumberChanged);
  _keypad->submitted.AddOnce(this, &PhoneEnterView::OnEnter);
  // Comes after the handler is registered, so that the remembered number also sets the label, the
  // hint and the next button.
  _keypad->Suggest(Models().GetTempPhoneNumber());
  if (auto* links = _optInHolder->GetInChildren<VSLHyperlinkHandler>(Inactive::Included)) {
    links->pages = {{"opt_in_privacy", Settings::Get("pages.privacy")}, {"opt_in_terms", Settings::Get("pages.terms")}};
  }
  // The dropdown was set without a notification, so the opt-in box has to be brought in line by
  // hand.
  OnCountryFlagChanged();
}

void PhoneEnterView::Initialize(bool isPhoneAfterFacebook) {
  // Exactly one of the two buttons is visible: later after a Facebook sign-in, back otherwise.
  _backButton->SetActive(!isPhoneAfterFacebook);
  _laterButton->SetActive(isPhoneAfterFacebook);
}

void PhoneEnterView::OnPhoneNumberChanged() {
  const auto& digits = _keypad->Digits();
  _numberInput->text = digits;
  _hint->SetActive(digits.empty());
  _marked->SetActive(_keypad->IsSuggestion());
  // The test for empty matters if the configured minimum is 0. With a minimum of 7, six digits
  // leave the button grey and the seventh enables it.
  const bool isEnough = !digits.empty() && static_cast<std::int32_t>(digits.size()) >= Configuration().phone_verification_phone_min_chars;
  _nextButton->SetActive(isEnough);
  _nextButtonGrayedOut->SetActive(!isEnough);
}

void PhoneEnterView::OnCountryFlagChanged() {
  const auto& countries = GeoManager::Instance()->countries;
  // A negative value turns into a huge one by the cast and fails the bounds check, so the opt-in
  // box is hidden then.
  const auto index = static_cast<std::size_t>(_flagsDropdown->Value());
  _optInHolder->SetActive(index < countries.size() && IsOptInCountry(countries[index].code));
}

void PhoneEnterView::OnEnter() {
  // The Enter key obeys the same minimum length as the button.
  if (_nextButton->IsActive()) OnNextButton();
}

void PhoneEnterView::OnNextButton() {
  const auto index = _flagsDropdown->Value();
  const auto prefix = GeoManager::Instance()->GetDialCodeByIndex(index);
  // Without a dial code no full number can be built, so the panel reports a step back.
  if (Trimmed(prefix).empty()) return Report({Back});
  const auto& digits = _keypad->Digits();
  // Dial code 1 and digits 5551234 give "1-5551234".
  const auto number = prefix + "-" + digits;
  const bool isAllowed = _optInToggle->IsOn();
  Impression("opt_in_marketing", "allow_marketing_check_box", isAllowed ? "allow" : "not_allow");
  // Has to precede the report, so that the countdown is already stopped when the report is
  // handled.
  CheckResetVerificationTimer(number);
  Report({Next, number, digits, index, prefix, isAllowed});
}

// The first number and one correction of it get their SMS without waiting for the countdown.
void PhoneEnterView::CheckResetVerificationTimer(const std::string& number) {
  // Number A stops the timer with the counter at 0. A different B raises it to 1 and stops the
  // timer again. From then on each call returns here, and a running countdown goes on. Entering A
  // twice in a row changes nothing either.
  if (number == _previousNumber || _verificationResetCounter >= MAX_VERIFICATION_RESETS) return;
  if (!_previousNumber.empty()) ++_verificationResetCounter;
  _previousNumber = number;
  VSLTimeManager::Instance()->StopTimer(PhoneCodeVerificationView::kTimer);
}

// ---- Is it right?

void PhoneConfirmationView::Describe(Description<PhoneConfirmationView>& d) {
  using T = PhoneConfirmationView;
  d.Base<PhoneVerificationBaseView>().Fields<&T::_playerNumber>().Methods<&T::OnNextButton>();
}

// ---- The code

void PhoneCodeVerificationView::Describe(Description<PhoneCodeVerificationView>& d) {
  using T = PhoneCodeVerificationView;
  d.Base<PhoneVerificationBaseView>();
  d.Fields<&T::_codeLabels, &T::_keypad, &T::_sndSMSAgainTimer, &T::_errorText, &T::_sendSMSAgainButton, &T::_contactSupportButton>();
  d.Methods<&T::OnSendSMSAgain, &T::OnContactSupportButton>();
}

void PhoneCodeVerificationView::Initialize(const VSLBaseResponse::VSLErrorData* error) {
  _keypad->limit = VERIFICATION_CODE_LENGTH;
  _keypad->changed.AddOnce(this, &PhoneCodeVerificationView::OnPlayerInputChanged);
  _keypad->SetDigits("");  // the last code may still be there
  // An error leaves the countdown and the count of tries as they are, as it belongs to the attempt
  // under way.
  if (error) return ShowError(*error);
  _errorText->GetNode().SetActive(false);
  _sendSMSTriesCount = 0;
  // Returning to the panel doesn't shorten or restart the wait: with 12 seconds left it goes on
  // from 12. Below 1 the full configured time is used.
  const auto left = VSLTimeManager::Instance()->GetTimerValue(kTimer);
  StartCountdown(left >= 1 ? left : Configuration().phone_verification_send_sms_again_retry_time);
  // A configured count below 1 offers support from the start.
  _contactSupportButton->SetActive(Models().configData.sms_failure_contact_support_count < 1);
}

void PhoneCodeVerificationView::ShowError(const VSLBaseResponse::VSLErrorData& error) {
  if (error.code == kTooManyMessages) {
    // Stops the countdown whose end would bring back the button for another SMS.
    VSLTimeManager::Instance()->StopTimer(kTimer);
    _sndSMSAgainTimer->GetNode().SetActive(false);
    _contactSupportButton->SetActive(true);
  }
  const auto prefix = GeoManager::Instance()->GetDialCodeByIndex(Models().GetTempCountryCodeIndex());
  _errorText->text = error.message + "\nYour device number: " + prefix + "-" + Models().GetTempPhoneNumber();
  _errorText->GetNode().SetActive(true);
}

void PhoneCodeVerificationView::OnPlayerInputChanged() {
  ShowDigits();
  const auto& code = _keypad->Digits();
  if (static_cast<std::int32_t>(code.size()) < VERIFICATION_CODE_LENGTH) return;
  _errorText->GetNode().SetActive(false);
  // The last digit sends the code by itself, without a button. The old error is hidden first, as
  // it concerned an earlier code.
  Report({Next, code});
}

void PhoneCodeVerificationView::ShowDigits() {
  const auto& code = _keypad->Digits();
  for (std::size_t i = 0; i < _codeLabels.size(); ++i) {
    // Labels past the end of the code are blanked: "12" fills two and empties the rest, which also
    // makes erased digits disappear.
    _codeLabels[i]->text = i < code.size() ? std::string(1, code[i]) : "";
  }
}

void PhoneCodeVerificationView::OnSendSMSAgain() {
  Report({SendSMSAgain});
  StartCountdown(Configuration().phone_verification_send_sms_again_retry_time);
}

void PhoneCodeVerificationView::StartCountdown(std::int64_t seconds) {
  _sendSMSAgainButton->SetActive(false);
  _sndSMSAgainTimer->GetNode().SetActive(true);
  const auto show = [this](std::string, std::int64_t left) {
    _sndSMSAgainTimer->text = Format(Configuration().phone_verification_retry_text, left);
  };
  // Called once by hand, so the label shows the new time at once and not the text of the last
  // countdown.
  show(kTimer, seconds);
  VSLTimeManager::OnUpdateTimer onUpdate;
  onUpdate.Add(this, show);
  VSLTimeManager::OnExpireTimer onExpire;
  onExpire.Add(this, [this](std::string) { OnCountdownOver(); });
  const auto timers = VSLTimeManager::Instance();
  // A countdown of the same name may still be running, for example when the panel is opened again
  // before it ended.
  timers->StopTimer(kTimer);
  timers->StartTimer(seconds, kTimer, onUpdate, onExpire);
}

void PhoneCodeVerificationView::OnCountdownOver() {
  _sndSMSAgainTimer->text = Configuration().phone_verification_send_code_again;
  _sendSMSAgainButton->SetActive(true);
  // Compared before the count goes up, and it counts finished countdowns, not taps. With a
  // configured count of 2, support appears when the third countdown ends.
  if (_sendSMSTriesCount >= Models().configData.sms_failure_contact_support_count) {
    _contactSupportButton->SetActive(true);
  }
  ++_sendSMSTriesCount;
}

void PhoneCodeVerificationView::OnDisabled() { _keypad->SetDigits(""); }

}  // namespace Vostrel
