/*
 * Edits a text held as UTF-8, while caret, selection and limit count code points; edits therefore
 * decode the text, change it and encode it again. Typed characters go from OnTyped through Insert,
 * which has them checked, and end in Set, as erasing does. Set updates the label before it tells
 * the listeners. Focus begins in Activate and ends in Deactivate, whether by selection, pointer,
 * key or disabling. Each late update places caret and selection anew and shifts the label so that
 * the caret stays in view.
 */
#include "Engine/UI/TextField.h"

#include <unicode/uchar.h>
#include <unicode/utf8.h>

#include <cmath>

#include "Engine/Loop/Clock.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Text.h"

namespace Engine {
namespace {

const Registered<TextField> registered;

std::u32string Decode(std::string_view text) {
  std::u32string characters;
  const auto length = static_cast<std::int32_t>(text.size());
  for (std::int32_t at = 0; at < length;) {
    UChar32 code = 0;
    U8_NEXT(text.data(), at, length, code);
    // U8_NEXT gives a negative code for malformed bytes and moves past them, so they are dropped
    // and the loop still ends.
    if (code >= 0) characters.push_back(static_cast<char32_t>(code));
  }
  return characters;
}

std::string Encode(std::u32string_view characters) {
  std::string text;
  for (const char32_t code : characters) {
    char bytes[U8_MAX_LENGTH];
    std::int32_t size = 0;
    // This macro checks neither the code nor the room: U8_MAX_LENGTH bytes hold any code point,
    // and what Decode returns is valid.
    U8_APPEND_UNSAFE(bytes, size, code);
    text.append(bytes, static_cast<std::size_t>(size));
  }
  return text;
}

bool IsDigit(char32_t code) { return code >= '0' && code <= '9'; }
// Setting bit 32 turns capitals into small letters, 'A' (65) into 'a' (97). The neighbors stay
// outside: '@' becomes 96 and '[' becomes 123, just around 'a' to 'z'.
bool IsLatin(char32_t code) { return (code | 32) >= 'a' && (code | 32) <= 'z'; }

}  // namespace

void TextField::Describe(Description<TextField>& d) {
  d.Base<Selectable>()
      .Fields<&TextField::label, &TextField::contentKind, &TextField::characterLimit, &TextField::readOnly, &TextField::selectsAllOnFocus,
              &TextField::multiline, &TextField::_text, &TextField::onValueChanged, &TextField::onEndEdit, &TextField::onSubmit>()
      .Optional<&TextField::placeholder, &TextField::caret, &TextField::selection, &TextField::validator>()
      .Methods<&TextField::Activate, &TextField::Deactivate, &TextField::SelectAll>();
}

// ---- Focus

Keyboard TextField::WantedKeyboard() const {
  switch (contentKind) {
    case ContentKind::Integer:
    case ContentKind::Decimal:
    case ContentKind::Pin: return Keyboard::Number;
    case ContentKind::Email: return Keyboard::Email;
    default: return Keyboard::Text;
  }
}

void TextField::Activate() {
  if (_focused || !IsActiveAndEnabled() || !IsInteractable()) return;
  // Set before Input::Select, so that an OnSelect that follows from it returns at the check above
  // instead of starting over.
  _focused = true;
  Input::Select(&GetNode());
  if (!readOnly) Input::ShowKeyboard(WantedKeyboard());
  if (selectsAllOnFocus) SelectAll();
  else SetCaretPosition(static_cast<int>(Decode(_text).size()));
}

void TextField::Deactivate() {
  if (!_focused) return;
  // Cleared before the listeners run: if one of them deactivates or disables the field, onEndEdit
  // isn't raised a second time.
  _focused = false;
  _anchor = _caret;
  Input::ShowKeyboard(Keyboard::None);
  onEndEdit(_text);
}

void TextField::OnSelect() {
  Selectable::OnSelect();
  Activate();
}

void TextField::OnDeselect() {
  Selectable::OnDeselect();
  Deactivate();
}

void TextField::OnPointerDown(const PointerEvent& event) {
  // Remembered first, because the calls below may give the field its focus. With selectsAllOnFocus
  // the press that focuses keeps everything selected, and only the next one places the caret.
  const bool wasFocused = _focused;
  Selectable::OnPointerDown(event);
  Activate();
  if (_focused && label && (wasFocused || !selectsAllOnFocus)) {
    SetCaretPosition(static_cast<int>(label->CharacterAt(event.position)));
  }
}

void TextField::OnEnabled() {
  Selectable::OnEnabled();
  // ShowCaret measures its shift from this place and returns the label to it while the field isn't
  // focused.
  if (label) _labelRest = label->GetNode().AnchoredPosition();
  ShowText();
}

void TextField::OnDisabled() {
  Selectable::OnDisabled();
  Deactivate();
}

// ---- Text

void TextField::Set(std::string text, bool tells) {
  auto characters = Decode(text);
  // The limit counts characters, not bytes: with a limit of 3, "naïve" is cut to "naï", which
  // takes 4 bytes.
  if (characterLimit > 0 && characters.size() > static_cast<std::size_t>(characterLimit)) {
    characters.resize(static_cast<std::size_t>(characterLimit));
    text = Encode(characters);
  }
  const int length = static_cast<int>(characters.size());
  // Done even if the text turns out to be unchanged, so that caret and anchor never point behind
  // its end.
  _caret = std::min(_caret, length);
  _anchor = std::min(_anchor, length);
  if (text == _text) return;
  _text = std::move(text);
  ShowText();
  // Comes last: a listener may set the text again, and finds caret, text and label in agreement.
  if (tells) onValueChanged(_text);
}

char32_t TextField::Accept(char32_t typed) const {
  // In numbers nothing may go in front of a minus: with "-5" and the caret at 0, a digit is
  // refused. A minus is taken only at the start, and only if there is none.
  const bool isBeforeSign = _caret == 0 && _text.starts_with('-');
  const bool isSign = typed == '-' && _caret == 0 && !isBeforeSign;
  switch (contentKind) {
    case ContentKind::Integer: return !isBeforeSign && (IsDigit(typed) || isSign) ? typed : 0;
    case ContentKind::Decimal: {
      // A comma counts as the decimal point and is stored as one, so the text has a single form. A
      // second point is refused.
      if (typed == ',') typed = '.';
      const bool isPoint = typed == '.' && _text.find('.') == std::string::npos;
      return !isBeforeSign && (IsDigit(typed) || isSign || isPoint) ? typed : 0;
    }
    case ContentKind::Pin: return IsDigit(typed) ? typed : 0;
    case ContentKind::Alphanumeric: return IsDigit(typed) || IsLatin(typed) ? typed : 0;
    case ContentKind::Name: return u_isalpha(static_cast<UChar32>(typed)) || typed == ' ' || typed == '\'' || typed == '-' ? typed : 0;
    case ContentKind::Email:
      // The range is checked before narrowing to char, or a code such as 0x140 would be cut to
      // 0x40 and pass as '@'.
      return IsDigit(typed) || IsLatin(typed) ||
                     (typed < 128 && std::string_view("@.!#$%&'*+-/=?^_`{|}~").find(char(typed)) != std::string::npos)
                 ? typed
                 : 0;
    default: return typed;
  }
}

void TextField::Insert(char32_t typed) {
  if (typed == '\r') typed = '\n';
  // Drops control characters such as tabs; a line break passes only in a multiline field.
  if (typed < ' ' && !(typed == '\n' && multiline)) return;
  if (validator) {
    // The validator works on copies, so a refusal leaves the field as it was, whatever it did to
    // them. Accept isn't asked here, and the limit is applied by Set.
    std::string text = _text;
    int caret = _caret;
    if (!validator->Validate(text, caret, typed)) return;
    _caret = _anchor = std::max(caret, 0);
    return Set(std::move(text), true);
  }
  // The callback may swap the character, and its answer still has to pass Accept.
  if (onValidateInput) typed = onValidateInput(_text, _caret, typed);
  if (typed) typed = Accept(typed);
  auto characters = Decode(_text);
  // A full field refuses the character. If it were inserted, Set would cut the end instead: "abc"
  // with a limit of 3 and "x" typed in front would become "xab".
  if (!typed || (characterLimit > 0 && characters.size() >= static_cast<std::size_t>(characterLimit))) return;
  characters.insert(static_cast<std::size_t>(_caret), 1, typed);
  // Listeners find the caret where it will be.
  ++_caret;
  _anchor = _caret;
  Set(Encode(characters), true);
}

void TextField::OnTyped(std::string_view text) {
  if (!_focused || readOnly || !IsInteractable()) return;
  // Listeners hear of the erased selection first, then of each accepted character in turn.
  EraseSelection();
  for (const char32_t typed : Decode(text)) Insert(typed);
}

void TextField::Erase(int first, int last) {
  auto characters = Decode(_text);
  // The bounds make keys at the edges harmless: Backspace at 0 asks for -1 to 0, which becomes the
  // empty range 0 to 0.
  first = std::max(first, 0);
  last = std::min(last, static_cast<int>(characters.size()));
  if (first >= last) return;
  characters.erase(static_cast<std::size_t>(first), static_cast<std::size_t>(last - first));
  // Also drops the selection, and precedes Set so that listeners see the caret where the gap
  // closed.
  SetCaretPosition(first);
  Set(Encode(characters), true);
}

// The result tells Backspace and Delete whether a selection was there; only without one do they
// erase a single character.
bool TextField::EraseSelection() {
  if (_anchor == _caret) return false;
  Erase(std::min(_anchor, _caret), std::max(_anchor, _caret));
  return true;
}

void TextField::OnKey(Key key) {
  if (!_focused || !IsInteractable()) return;
  const int length = static_cast<int>(Decode(_text).size());
  switch (key) {
    case Key::Backspace:
      if (!readOnly && !EraseSelection()) Erase(_caret - 1, _caret);
      return;
    case Key::Delete:
      if (!readOnly && !EraseSelection()) Erase(_caret, _caret + 1);
      return;
    // With characters selected, the arrows go to an end of the selection instead of one step: for
    // 2 to 5, Left gives 2 and Right gives 5. SetCaretPosition keeps steps within the text.
    case Key::Left: return SetCaretPosition(_anchor == _caret ? _caret - 1 : std::min(_anchor, _caret));
    case Key::Right: return SetCaretPosition(_anchor == _caret ? _caret + 1 : std::max(_anchor, _caret));
    case Key::Home: return SetCaretPosition(0);
    case Key::End: return SetCaretPosition(length);
    case Key::SelectAll: return SelectAll();
    case Key::Enter:
      // Typed like any other character, so it replaces the selection and passes the same checks.
      if (multiline) return OnTyped("\n");
      // Submitting comes before the end of editing: listeners find the field still focused, and
      // onEndEdit follows.
      onSubmit(_text);
      return Deactivate();
  }
}

// ---- Caret

void TextField::SetCaretPosition(int character) {
  _caret = _anchor = std::clamp(character, 0, static_cast<int>(Decode(_text).size()));
  // Restarts the blinking, so the caret is visible right after each move.
  _touched = Clock::RealTime();
}

void TextField::SelectAll() {
  SetCaretPosition(static_cast<int>(Decode(_text).size()));
  // Must follow the call above, which sets the anchor to the caret and so would undo the
  // selection.
  _anchor = 0;
}

// ---- Look

std::string TextField::Shown() const {
  if (contentKind != ContentKind::Password && contentKind != ContentKind::Pin) return _text;
  // One star for each character, not each byte, so caret positions fit the label as they fit the
  // text.
  return std::string(Decode(_text).size(), '*');
}

void TextField::ShowText() {
  if (label) {
    // Tags would also be left out of the label's character count, and caret positions would no
    // longer match.
    label->rich = false;  // what is typed is no markup
    label->text = Shown();
  }
  if (placeholder) placeholder->SetActive(_text.empty());
}

void TextField::OnLateUpdate() {
  Selectable::OnLateUpdate();
  ShowCaret();
}

void TextField::ShowCaret() {
  // On for the first half of each second since the last move: visible at 0.3, hidden at 0.7,
  // visible again at 1.2.
  const bool blinksOn = std::fmod(Clock::RealTime() - _touched, 1.0) < 0.5;
  if (caret) caret->SetActive(_focused && _anchor == _caret && blinksOn);
  if (selection) selection->SetActive(_focused && _anchor != _caret);
  if (!label) return;
  Node& text = label->GetNode();
  if (!_focused) return text.SetAnchoredPosition(_labelRest);

  const Vector2 at = label->CaretAt(static_cast<std::size_t>(_caret));
  if (caret) caret->SetLocalPosition({at.x, multiline ? at.y : caret->LocalPosition().y, 0});
  if (selection && _anchor != _caret) {
    const float other = label->CaretAt(static_cast<std::size_t>(_anchor)).x;
    // The size is set first, as the position uses it. From 10 to 50 the width is 40, and with a
    // pivot of 0.5 the node goes to 30.
    selection->SetSize({std::abs(other - at.x), selection->Size().y});
    selection->SetLocalPosition({std::min(other, at.x) + selection->Size().x * selection->Pivot().x, selection->LocalPosition().y, 0});
  }

  const Node* view = text.Parent();
  if (!view || !view->Get<Mask>()) return;
  // The text moves as far from its place as it takes to see the caret.
  const Rect seen = view->GetRect();
  // Takes the present shift out again, so x is where the caret would be with the label at rest.
  // Otherwise each update would build on the one before.
  const float moved = text.AnchoredPosition().x - _labelRest.x, x = view->ToLocal(text.ToWorld()(at)).x - moved;
  const float right = seen.Right() - (caret ? caret->Size().x : 0);
  // Zero while the caret fits. With a view from 0 to 200 and a caret 2 wide, x = 230 gives 198 -
  // 230 = -32, and x = -10 gives 10.
  const float shift = std::min(0.f, right - x) + std::max(0.f, seen.x - x);
  text.SetAnchoredPosition(_labelRest + Vector2{shift, 0});
}

}  // namespace Engine
