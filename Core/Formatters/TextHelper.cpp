/*
 * Formats amounts of money for display and percent-encodes text for addresses, without any shared
 * state.
 */
#include "Core/Formatters/TextHelper.h"

#include "Engine/Data/Boxed.h"

namespace Vostrel {

std::string TextHelper::CurrencyString(std::int64_t val) {
  // Negative amounts end here too, and what remains is sure to match a step below.
  if (val < 1000) return std::to_string(val);
  struct Step {
    std::int64_t from;
    char suffix;
  };
  static constexpr Step steps[] = {
      {1'000'000'000'000, 'T'}, {1'000'000'000, 'B'}, {1'000'000, 'M'}, {1'000, 'K'}};
  const auto& step = *std::ranges::find_if(steps, [&](const Step& one) { return val >= one.from; });
  // 1,250,000 gives "1.25M", but 12,500,000 gives "12.5M"; K and T get one decimal at most.
  const bool isFine = (step.suffix == 'M' || step.suffix == 'B') && val < 10 * step.from;
  const float shown = static_cast<float>(val) / static_cast<float>(step.from);
  return Engine::Boxed(shown).ToString(isFine ? "0.##" : "0.#") + step.suffix;
}

std::string TextHelper::EscapeURL(std::string_view url) {
  constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.!*()";
  constexpr char digits[] = "0123456789ABCDEF";
  std::string escaped;
  // Unsigned, so that the shift yields an index from 0 to 15. A space becomes "%20", and a
  // multibyte character is escaped byte by byte.
  for (const unsigned char byte : url) {
    if (plain.find(static_cast<char>(byte)) != plain.npos) escaped += static_cast<char>(byte);
    else (((escaped += '%') += digits[byte >> 4]) += digits[byte & 15]);
  }
  return escaped;
}

}  // namespace Vostrel
