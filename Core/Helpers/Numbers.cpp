/*
 * Shortens numbers and byte counts for display, splits a number into digits and finds the nearest
 * of some values. RoundAndAddSuffix gets its divisor and letter from UnitOf; the others stand
 * alone.
 */
#include "Core/Helpers/Numbers.h"

#include "Engine/Data/Format.h"

namespace Vostrel {

const VSLGeneralUtils::NumberUnit& VSLGeneralUtils::UnitOf(double number) {
  // Must run from large to small, as the first unit that fits is taken. The last also serves
  // numbers below 1000.
  static constexpr NumberUnit units[] = {{1e12, "T"}, {1e9, "B"}, {1e6, "M"}, {1e3, "K"}};
  for (const auto& unit : units) {
    if (number >= unit.size) return unit;
  }
  return units[3];
}

std::string VSLGeneralUtils::RoundAndAddSuffix(std::int64_t number, int cutDecimalAfter) {
  // Negative numbers also end here, in full.
  if (number <= 999) return std::to_string(number);
  const auto& unit = UnitOf(static_cast<double>(number));
  auto text = Boxed(static_cast<float>(number) / static_cast<float>(unit.size)).ToString("G7");
  if (const auto point = text.find('.'); text.size() > 3 && point != text.npos) {
    // Cuts and doesn't round: with cutDecimalAfter 1, 1234567 gives "1.2M" and 12345 gives "12K".
    text.resize(static_cast<int>(point) <= cutDecimalAfter ? point + 2 : point);
  }
  return text.append(unit.suffix);
}

std::string VSLGeneralUtils::FormatBytes(std::int64_t bytes) {
  static constexpr std::string_view units[] = {"B", "KB", "MB", "GB", "TB", "PB", "EB"};
  auto shown = static_cast<double>(bytes);
  std::size_t unit = 0;
  // `shown` is taken before the whole division drops the remainder, so 1536 gives 1.5 KB.
  for (; bytes >= 1024; bytes /= 1024, ++unit) shown = static_cast<double>(bytes) / 1024;
  return unit ? Format("{0:0.##} {1}", shown, units[unit]) : Format("{0} B", bytes);
}

std::vector<std::int32_t> VSLGeneralUtils::GetIntArray(std::int32_t number) {
  std::vector<std::int32_t> digits;
  // The last digit comes first, hence the reversal. Zero and negative numbers give an empty list.
  for (; number > 0; number /= 10) digits.push_back(number % 10);
  std::ranges::reverse(digits);
  return digits;
}

float VSLGeneralUtils::GetNearest(std::span<const float> items, float to, std::int32_t& selectedIndex) {
  selectedIndex = 0;
  if (items.empty()) return to;
  // Of two that are equally near, the first wins.
  const auto nearest = std::ranges::min_element(items, {}, [to](float item) { return std::abs(item - to); });
  selectedIndex = static_cast<std::int32_t>(nearest - items.begin());
  return *nearest;
}

}  // namespace Vostrel
