/*
 * Holds the input controls: a name field, fields with a phone keyboard, a dropdown and a label
 * with links. In the name field, OnNameChanged turns the typed text into display order for the
 * label, then places the caret by that label and reports the result.
 */
#include "Core/Views/VSLInputFields.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Phone.h"

namespace Vostrel {
namespace {

const Registered<RTLInputFieldView, FocusInputField, FocusRichInputField, FocusDropdown, VSLHyperlinkHandler> registered;

}  // namespace

void FocusRichInputField::Describe(Description<FocusRichInputField>& d) { d.Base<FocusInputField>(); }

FIELDS_OF(Dropdown, FocusDropdown, &T::dropDownRect)

FIELDS_OF(Component, VSLHyperlinkHandler, &T::textLabel)

// ---- Names

void RTLInputFieldView::Init(const std::string& savedName, Callback<const std::string&> onNameChanged) {
  _visualText->leftToRight = true;  // this label gets its texts already in display order
  _placeholder->text = savedName;
  SetText("");
  Input::Select(&_inputField->GetNode());
  SetCaretActive(true);
  OnNameChanged();
  // Stored last, so that the emptying above isn't reported to the new callback as a name.
  _onNameChangedAction = std::move(onNameChanged);
}

void RTLInputFieldView::OnNameChanged() {
  _visualText->text = TextHelper::RTLMultiWordString(Text());
  PlaceCaret();
  // This is the text in display order; Text() gives it as typed.
  _onNameChangedAction.SafeInvoke(_visualText->text);
}

void RTLInputFieldView::SetCaretActive(bool isActive) {
  _placeholder->GetNode().SetActive(!isActive && _visualText->text.empty());
  _caret->SetActive(isActive);
  PlaceCaret();
}

void RTLInputFieldView::PlaceCaret() {
  const std::string& shown = _visualText->text;
  const bool growsToTheLeft = TextHelper::HasRTLChars(shown);
  // Right-to-left text grows towards x = 0, so its caret stands at that end; other text has it at
  // x = 1.
  const Vector2 anchor = growsToTheLeft ? RIGHT_ANCHOR : LEFT_ANCHOR;
  const auto blanks = growsToTheLeft ? 0 : TextHelper::CountCharsAtEndOfString(shown, SPACE_CHAR);
  _caret->SetAnchors(anchor, anchor);
  // Two blanks at the end of "ab" move the caret by 2 * 10 = 20 with the default size.
  _caret->SetAnchoredPosition({_caretSpaceSize * static_cast<float>(blanks), 0});
}

void RTLInputFieldView::Describe(Description<RTLInputFieldView>& d) {
  using T = RTLInputFieldView;
  d.Base<Component>().Fields<&T::_inputField, &T::_placeholder, &T::_visualText, &T::_caret, &T::_caretSpaceSize>();
  d.Methods<&T::OnNameChanged, &T::SetCaretActive>();
}

// ---- Keyboards

void FocusInputField::Activate() {
  // Compared with the focus afterwards, so that activating a field that already has it doesn't ask
  // for the keyboard again.
  const bool wasFocused = IsFocused();
  TextField::Activate();
  if (!wasFocused && IsFocused() && !readOnly) {
    Input::ShowKeyboard(isIntegerNumber ? Keyboard::Number : Keyboard::Text);
  }
}

FIELDS_OF(TextField, FocusInputField, &T::index, &T::isIntegerNumber)

// ---- Lists

void FocusDropdown::OnSelect() {
  Dropdown::OnSelect();
  PlaceList();
}

void FocusDropdown::OnPointerClick(const PointerEvent& event) {
  Dropdown::OnPointerClick(event);
  PlaceList();
}

void FocusDropdown::PlaceList() {
  if (!IsShown() || !dropDownRect || !listTemplate) return;
  // The open list is found by its name beside the template; if it isn't there, nothing is moved.
  Node* list = listTemplate->Parent() ? listTemplate->Parent()->Find("Dropdown List") : nullptr;
  if (!list) return;
  list->SetPivot(dropDownRect->Pivot());
  list->SetPosition(dropDownRect->Position());
}

// ---- Links

void VSLHyperlinkHandler::OnPointerClick(const PointerEvent& event) {
  const auto link = textLabel->LinkAt(event.position);
  if (!link) return;
  // Ids in the table come first, then full addresses. Any other link is just logged.
  if (const auto page = pages.find(*link); page != pages.end()) {
    Kits::Phone().OpenUrl(page->second);
  } else if (link->starts_with("http://") || link->starts_with("https://")) {
    Kits::Phone().OpenUrl(*link);
  } else {
    VSLLogger::Log("Clicked link with ID: " + *link);
  }
}

}  // namespace Vostrel
