/*
 * Shows the input for the player's name and lets only acceptable names through. Each change is
 * first stripped of characters that don't belong in a name, then checked by the function from the
 * init data, which decides which of the two save buttons is visible. The buttons pass the text to
 * the callbacks in that data; the dialog neither saves the name nor closes itself.
 */
#include "Features/SignIn/NameSubmissionDialog.h"

#include <unicode/uchar.h>
#include <unicode/unistr.h>

#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

const Registered<NameSubmissionDialog> registered;

constexpr const char* DEFAULT_INPUT_PLACEHOLDER = "Full Name";

// Letters of any script, digits and blanks.
std::string OnlyNameCharacters(const std::string& text) {
  const auto typed = icu::UnicodeString::fromUTF8(text);
  icu::UnicodeString kept;
  // Steps by whole code points, as letters outside the basic plane take two UTF-16 units and would
  // be torn apart. "Ann-Lee3!" becomes "AnnLee3".
  for (int i = 0; i < typed.length(); i = typed.moveIndex32(i, 1)) {
    const auto character = typed.char32At(i);
    if (u_isalpha(character) || u_isdigit(character) || u_isUWhiteSpace(character)) kept.append(character);
  }
  std::string result;
  kept.toUTF8String(result);
  return result;
}

}  // namespace

void NameSubmissionDialog::Describe(Description<NameSubmissionDialog>& d) {
  using T = NameSubmissionDialog;
  d.Base<VSLBaseDialog>();
  d.Fields<&T::_nameInput, &T::_activeSaveButton, &T::_inactiveSaveButton, &T::_nameValidationText, &T::_invalidNameText,
           &T::_validNameText, &T::_invalidNameTextColor, &T::_validNameTextColor>();
  d.Methods<&T::OnSaveButtonClicked, &T::OnFacebookLoginButtonClicked, &T::OnExistingUserButtonClicked, &T::OnEditEnd>();
}

void NameSubmissionDialog::Show(const NameSubmitDialogInitData& data) {
  // Stored first, since the check run by OnTextChanged below reads it.
  _data = data;
  Callback<const std::string&> changed(this, &NameSubmissionDialog::OnTextChanged);
  const bool hasName = !Trimmed(_data.CurrentName).empty();
  _nameInput->Init(hasName ? _data.CurrentName : DEFAULT_INPUT_PLACEHOLDER, changed);
  _nameInput->OnSubmit().AddOnce(this, &NameSubmissionDialog::OnEnter);
  if (!_data.TypedName.empty()) _nameInput->SetText(_data.TypedName);
  // Called by hand to set the buttons and the hint for the opening state. The argument is ignored,
  // as the text is read from the field.
  OnTextChanged("");
  Animate(true);
}

void NameSubmissionDialog::OnTextChanged(const std::string&) {
  const auto typed = _nameInput->Text();
  // Filtering cleaned text again changes nothing, so this correction can't repeat endlessly.
  if (const auto name = OnlyNameCharacters(typed); name != typed) return _nameInput->SetText(name);
  _activeSaveButton->SetActive(IsValid());
  _inactiveSaveButton->SetActive(!IsValid());
  // While the player is typing, the hint stays friendly even if the name isn't valid yet; only
  // OnEditEnd shows the complaint, and not for an empty field.
  ShowHint(true);
}

bool NameSubmissionDialog::IsValid() const {
  const auto name = _nameInput->Text();
  return name != _data.CurrentName && _data.NameValidationFunction && _data.NameValidationFunction(name);
}

void NameSubmissionDialog::OnEditEnd() { ShowHint(_nameInput->Text().empty() || IsValid()); }

void NameSubmissionDialog::ShowHint(bool isValid) {
  _nameValidationText->text = isValid ? _validNameText : _invalidNameText;
  _nameValidationText->color = isValid ? _validNameTextColor : _invalidNameTextColor;
}

void NameSubmissionDialog::OnSaveButtonClicked() {
  // A copy, as the callback may lead to another Show, which overwrites _data. The two handlers
  // below do the same.
  const auto submit = _data.OnSubmitCallback;
  // Checked again because the Enter key comes here too, whichever save button is visible.
  if (IsValid()) submit(std::string(Trimmed(_nameInput->Text())));
}

void NameSubmissionDialog::OnFacebookLoginButtonClicked() {
  const auto clicked = _data.OnFacebookButtonClicked;
  clicked(_nameInput->Text());
}

void NameSubmissionDialog::OnExistingUserButtonClicked() {
  const auto clicked = _data.OnExistingUserButtonClicked;
  clicked(_nameInput->Text());
}

}  // namespace Vostrel
