#pragma once

#include <array>
#include <charconv>

#include "Engine/Data/Boxed.h"

// Texts with placeholders, often written by the server: Format("{0:N0} chips", amount).
//
// A placeholder is {index}, {index,width} or {index:format}; doubled braces stand for single ones. Formats of
// numbers: N2 (groups, two decimals), F2, D3, X2, G7, or a pattern such as 00, 0.##, #,##0. Halves are rounded away
// from zero. Every device writes "1,234.5", whatever its language.

namespace Engine {

struct FormatError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Writes the arguments of a text in a way of its own. It sees what stands behind the placeholder's colon.
class CustomFormatter {
 public:
  virtual ~CustomFormatter() = default;
  virtual std::string Format(std::string_view format, const Boxed& argument) const = 0;
};

std::string FormatList(std::string_view text, std::span<const Boxed> arguments, const CustomFormatter* formatter = nullptr);

template <class... Args>
std::string Format(std::string_view text, Args&&... arguments) {
  const std::array<Boxed, sizeof...(Args)> boxed{Boxed(std::forward<Args>(arguments))...};
  return FormatList(text, boxed);
}

template <class... Args>
std::string FormatWith(const CustomFormatter& formatter, std::string_view text, Args&&... arguments) {
  const std::array<Boxed, sizeof...(Args)> boxed{Boxed(std::forward<Args>(arguments))...};
  return FormatList(text, boxed, &formatter);
}

// Rounds to so many decimals, halves to the even neighbour.
double RoundToEven(double value, int decimals = 0);

std::string_view Trimmed(std::string_view text);

// A whole text as a number; blanks around it and a leading plus are accepted.
template <class N>
std::optional<N> ParseNumber(std::string_view text) {
  text = Trimmed(text);
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  N number{};
  const auto end = text.data() + text.size();
  const auto [stop, error] = std::from_chars(text.data(), end, number);
  return error == std::errc() && stop == end ? std::optional(number) : std::nullopt;
}

}  // namespace Engine
