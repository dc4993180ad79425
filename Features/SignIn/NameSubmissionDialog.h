/*
 * Declares the dialog that asks for a name and the data it is opened with. The data brings both
 * the check for a name and the callbacks for the three ways out, so the dialog needs no knowledge
 * of its opener.
 */
#pragma once

#include "Core/Dialogs/VSLDialogOf.h"
#include "Core/Views/VSLInputFields.h"

namespace Vostrel {

struct NameSubmitDialogInitData {
  std::function<bool(const std::string&)> NameValidationFunction;
  Callback<const std::string&> OnSubmitCallback;
  Callback<const std::string&> OnFacebookButtonClicked;  // both buttons' callbacks get the name typed so far
  Callback<const std::string&> OnExistingUserButtonClicked;
  // CurrentName serves as the placeholder and is refused as a new name; TypedName, if not empty,
  // is put into the field as text.
  std::string CurrentName, TypedName;
};

// Asks a new player for his name.
class NameSubmissionDialog : public VSLDialogOf<NameSubmitDialogInitData> {
 public:
  static void Describe(Description<NameSubmissionDialog>& d);

  // Left empty on purpose, so that going back doesn't close the dialog without one of its
  // callbacks being called.
  void PerformBackAction() override {}
  void OnEditEnd();
  void OnSaveButtonClicked();
  void OnFacebookLoginButtonClicked();
  void OnExistingUserButtonClicked();

 private:
  void Show(const NameSubmitDialogInitData& data) override;
  void OnTextChanged(const std::string& shown);
  void OnEnter(std::string) { OnSaveButtonClicked(); }
  bool IsValid() const;
  void ShowHint(bool isValid);

  Ref<RTLInputFieldView> _nameInput;
  Ref<Node> _activeSaveButton, _inactiveSaveButton;
  Ref<Text> _nameValidationText;
  std::string _invalidNameText, _validNameText;
  Color _invalidNameTextColor, _validNameTextColor;
  NameSubmitDialogInitData _data;
};

}  // namespace Vostrel
