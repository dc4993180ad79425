#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/UI/TextField.h"

namespace Vostrel {

// Types into a field by buttons on the screen: "pad0" to "pad9" and "back" below its node.
class KeyPad : public Component {
 public:
  Ref<TextField> input;

  // "-" takes the last character away.
  virtual void InsertText(const std::string& text);
  void OnCreated() override;
  static void Describe(Description<KeyPad>& d);
};

// Types parts of a date. What is complete becomes a date that can be, where the field's node is named after a day or a
// month.
class TMPKeyPad : public KeyPad {
 public:
  void SetInput(Ref<TextField> field) { input = std::move(field); }
  // A digit, or "backspace".
  void InsertText(const std::string& text) override;
  static void Describe(Description<TMPKeyPad>& d);

 private:
  bool _hardCharacterLimit = false;  // otherwise a digit too many begins anew
};

// Checks a date that is typed on the phone's keyboard.
class TMPDateInputValidator : public Asset, public ITextValidator {
 public:
  char32_t Validate(std::string& text, int& caret, char32_t typed) override;
  static void Describe(Description<TMPDateInputValidator>& d);

 private:
  std::int32_t _characterLimit = 2, _minimumValue = 1, _maximumValue = 31;
  std::string _minimumPaddingFormat = "00";
};

}  // namespace Vostrel
