#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// Texts or whole numbers in one line: Joined(offers, ",", &Offer::id) gives "4,7,9".
template <class List, class Part = std::identity>
std::string Joined(const List& list, std::string_view separator, Part part = {}) {
  std::string joined;
  for (const auto& one : list) {
    if (!joined.empty()) joined += separator;
    const auto& text = std::invoke(part, one);
    if constexpr (std::integral<std::remove_cvref_t<decltype(text)>>) joined += std::to_string(text);
    else joined += text;
  }
  return joined;
}

}  // namespace Vostrel
