#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Data/OrderedMap.h"
#include "Engine/Input/Handlers.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// Several labels with the same text: a text and its shadow.
class TextView : public Component {
 public:
  void SetText(const std::string& text);
  static void Describe(Description<TextView>& d);

 private:
  std::vector<Ref<Text>> _texts;
};

// Opens the links of a label in the browser.
class TextLinkHandler : public Component, public IPointerClick {
 public:
  // The addresses of the links, by their ids.
  void Initialize(OrderedMap<std::string, std::string> linkIdMap) { _linkIdMap = std::move(linkIdMap); }
  void SetText(const std::string& text);
  void OnPointerClick(const PointerEvent& event) override;
  static void Describe(Description<TextLinkHandler>& d);

 private:
  Ref<Text> _textComponent;
  bool _noConstantLinks = false;  // the ids are the addresses
  OrderedMap<std::string, std::string> _linkIdMap;
};

namespace TextWidgetUtils {

// The place just behind a text of one line.
Vector2 PositionAfterEndOfText(Text& label);

}  // namespace TextWidgetUtils

}  // namespace Vostrel
