#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/UI/Dropdown.h"
#include "Engine/UI/Text.h"
#include "Engine/UI/TextField.h"

namespace Vostrel {

// A field for a name in any script. What is typed shows in a label of its own, with a caret at the end where it grows.
// On the node of its field it shows the caret by itself.
class RTLInputFieldView : public Component, public ISelectHandler, public IDeselectHandler {
 public:
  static constexpr char SPACE_CHAR = ' ';
  static constexpr Vector2 RIGHT_ANCHOR{0, 0.5f}, LEFT_ANCHOR{1, 0.5f};

  // Empties the field and selects it. The callback gets each name as it is shown.
  void Init(const std::string& savedName, Callback<const std::string&> onNameChanged);
  void OnNameChanged();
  void SetText(const std::string& text) {
    _inputField->SetText(text);
    _inputField->SetCaretPosition(static_cast<int>(text.size()));  // to the end, where the caret is shown
  }
  void SetCaretActive(bool isActive);
  std::string Text() const { return _inputField->GetText(); }
  Event<std::string>& OnSubmit() const { return _inputField->onSubmit; }

  void OnSelect() override { SetCaretActive(true); }
  void OnDeselect() override { SetCaretActive(false); }
  static void Describe(Description<RTLInputFieldView>& d);

 private:
  void PlaceCaret();

  Ref<TextField> _inputField;
  Ref<Engine::Text> _placeholder, _visualText;
  Ref<Node> _caret;
  float _caretSpaceSize = 10;  // of each blank at the end, which the label doesn't measure
  Callback<const std::string&> _onNameChangedAction;
};

// A field that asks the phone for the keyboard that suits it.
class FocusInputField : public TextField {
 public:
  std::int32_t index = 0;  // tells several fields of a view apart
  bool isIntegerNumber = true;

  void Activate() override;
  // Selected only by the player, never by code.
  virtual void Select() {}
  static void Describe(Description<FocusInputField>& d);
};

class FocusRichInputField : public FocusInputField {
 public:
  void Select() override { Input::Select(&GetNode()); }
  static void Describe(Description<FocusRichInputField>& d);
};

// Opens its list where another node is.
class FocusDropdown : public Dropdown {
 public:
  Ref<Node> dropDownRect;

  void OnSelect() override;
  void OnPointerClick(const PointerEvent& event) override;
  static void Describe(Description<FocusDropdown>& d);

 private:
  void PlaceList();
};

// Opens the links of its label in the browser.
class VSLHyperlinkHandler : public Component, public IPointerClick {
 public:
  Ref<Engine::Text> textLabel;
  std::map<std::string, std::string> pages;  // addresses of the links that have an id in place of one
  void OnPointerClick(const PointerEvent& event) override;
  static void Describe(Description<VSLHyperlinkHandler>& d);
};

}  // namespace Vostrel
