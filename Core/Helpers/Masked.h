#pragma once

#include <algorithm>
#include <string>
#include <string_view>

namespace Vostrel {

// A phone number, a name, a place or an id as it may stand in logs, which travel with crash reports: enough to tell
// two of them apart, too little to know whose it is.
inline std::string Masked(std::string_view text) {
  constexpr std::size_t kShown = 2;
  if (text.empty()) return "(none)";
  const auto end = text.substr(text.size() - std::min(text.size(), kShown));
  const bool isPlain = text.size() > 3 * kShown && static_cast<unsigned char>(end[0]) < 0x80 && static_cast<unsigned char>(end[1]) < 0x80;
  return "***" + std::string(isPlain ? end : std::string_view());
}

}  // namespace Vostrel
