#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Vostrel {

class TextHelper {
 public:
  // "1.5K", "12.3M"; between one and ten millions with two decimals.
  static std::string CurrencyString(std::int64_t val);
  // For a part of an address.
  static std::string EscapeURL(std::string_view url);
};

}  // namespace Vostrel
