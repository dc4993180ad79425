/*
 * Writes one text into several labels, opens the link under a click, and finds the spot behind a
 * label's text. A clicked link is either an address itself or an id looked up in the map given to
 * Initialize.
 */
#include "Core/Views/TextComponents.h"

#include "Core/Base/VSLLogger.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Phone.h"

namespace Vostrel {
namespace {

const Registered<TextView, TextLinkHandler> registered;

}  // namespace

void TextView::Describe(Description<TextView>& d) { d.Base<Component>().Fields<&TextView::_texts>().Methods<&TextView::SetText>(); }

void TextView::SetText(const std::string& text) {
  for (const auto& label : _texts) {
    if (label) label->text = text;
  }
}

void TextLinkHandler::SetText(const std::string& text) {
  if (_textComponent) _textComponent->text = text;
}

void TextLinkHandler::OnPointerClick(const PointerEvent& event) {
  if (!_textComponent) return VSLLogger::Log("Couldn't perform click handle, missing references.");
  const auto link = _textComponent->LinkAt(event.position);
  if (!link) return;
  // An id that the map lacks opens nothing and logs nothing.
  if (_noConstantLinks) {
    Kits::Phone().OpenUrl(*link);
  } else if (const auto found = _linkIdMap.find(*link); found != _linkIdMap.end()) {
    Kits::Phone().OpenUrl(found->second);
  }
}

FIELDS_OF(Component, TextLinkHandler, &T::_textComponent, &T::_noConstantLinks)

Vector2 TextWidgetUtils::PositionAfterEndOfText(Text& label) {
  // Half the node's width is taken off because the text is assumed to start at the left edge of a
  // node placed by its centre. A text 120 wide in a node 200 wide at (0, 0) gives (30, -2).
  const auto& node = label.GetNode();
  return node.AnchoredPosition() + Vector2{label.MeasuredSize().x - node.Size().x / 2 + 10, -2};
}

}  // namespace Vostrel
