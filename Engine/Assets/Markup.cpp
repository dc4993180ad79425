/*
 * Parses XML text and turns offsets into line numbers. The line ends are gathered before parsing,
 * because the error for malformed text already needs LineAt.
 */
#include "Engine/Assets/Markup.h"

#include <algorithm>

#include "Engine/Assets/Assets.h"

namespace Engine {

const AssetLoader<Markup> loader({"xml"}, [](std::string bytes) -> Ref<Asset> { return NewAsset<Markup>(std::move(bytes)); });

Markup::Markup(std::string text) {
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (text[i] == '\n') _lineEnds.push_back(static_cast<std::ptrdiff_t>(i));
  }
  const auto result = document.load_buffer(text.data(), text.size());
  if (!result) throw std::runtime_error("line " + std::to_string(LineAt(result.offset)) + ": " + result.description());
}

int Markup::LineAt(std::ptrdiff_t offset) const {
  return static_cast<int>(std::ranges::lower_bound(_lineEnds, offset) - _lineEnds.begin()) + 1;
}

int Markup::LineOf(pugi::xml_node element) const { return LineAt(element.offset_debug()); }

}  // namespace Engine
