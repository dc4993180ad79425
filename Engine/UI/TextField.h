#pragma once

#include <functional>
#include <string>

#include "Engine/Input/Input.h"
#include "Engine/UI/Event.h"
#include "Engine/UI/Selectable.h"

namespace Engine {

class Text;

// Decides over typed characters and may rewrite the text. It inserts what it accepts itself.
class ITextValidator {
 public:
  virtual ~ITextValidator() = default;
  // The caret counts characters. Returns what it accepted, 0 for nothing.
  virtual char32_t Validate(std::string& text, int& caret, char32_t typed) = 0;
};

// A line of text to type. Looks are those of the nodes it refers to.
class TextField : public Selectable, public IPointerClick, public ITyping {
 public:
  enum class ContentKind { Standard, Integer, Decimal, Alphanumeric, Name, Email, Password, Pin };

  Ref<Text> label;        // shows the text; cut by a mask above it, it follows the caret
  Ref<Node> placeholder;  // shown while there is no text
  Ref<Node> caret;        // moved inside the label; blinks
  Ref<Node> selection;    // stretched behind selected characters of the label
  ContentKind contentKind = ContentKind::Standard;
  int characterLimit = 0;  // 0: none
  bool readOnly = false;
  bool selectsAllOnFocus = false;
  bool multiline = false;  // Enter is part of the text
  Event<std::string> onValueChanged, onEndEdit, onSubmit;
  // Returns the character to insert, which may be another, or 0 to refuse.
  std::function<char32_t(const std::string& text, int caret, char32_t typed)> onValidateInput;
  Ref<ITextValidator> validator;

  const std::string& GetText() const { return _text; }
  // Sets the text, cut to the limit but not checked otherwise, and tells the listeners if it changed.
  void SetText(std::string text) { Set(std::move(text), true); }
  void SetTextWithoutNotify(std::string text) { Set(std::move(text), false); }

  // Gives the field the typing, and shows the phone's keyboard.
  virtual void Activate();
  virtual void Deactivate();
  bool IsFocused() const { return _focused; }
  Keyboard WantedKeyboard() const;

  int CaretPosition() const { return _caret; }
  void SetCaretPosition(int character);
  void SelectAll();

  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerClick(const PointerEvent& event) override {}  // keeps the click from the field's ancestors
  void OnSelect() override;
  void OnDeselect() override;
  void OnTyped(std::string_view text) override;
  void OnKey(Key key) override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnLateUpdate() override;
  static void Describe(Description<TextField>& d);

 private:
  void Set(std::string text, bool tells);
  void Insert(char32_t typed);
  char32_t Accept(char32_t typed) const;
  bool EraseSelection();
  void Erase(int first, int last);
  std::string Shown() const;
  void ShowText();
  void ShowCaret();

  std::string _text;
  int _caret = 0, _anchor = 0;  // characters between the two are selected
  bool _focused = false;
  double _touched = 0;  // when the caret last moved
  Vector2 _labelRest;
};

inline auto Members(TextField::ContentKind) {
  using enum TextField::ContentKind;
  return Enumerate<Standard, Integer, Decimal, Alphanumeric, Name, Email, Password, Pin>();
}

}  // namespace Engine
