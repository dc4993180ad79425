/*
 * Turns the boxed arguments of label texts into amounts, short numbers and durations.
 * VSLTextFormatData hands its text, arguments and formatter to FormatList, which fills the
 * placeholders. Arguments that a formatter can't use are written as they are, except by the
 * currency formatter, which logs them and writes nothing.
 */
#include "Core/Helpers/VSLFormatters.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/Numbers.h"
#include "Core/Helpers/Times.h"

namespace Vostrel {
namespace {

std::optional<std::int64_t> Amount(const Boxed& argument) {
  if (const auto* number = argument.As<std::int64_t>()) return *number;
  if (const auto* number = argument.As<std::int32_t>()) return *number;
  return std::nullopt;
}

}  // namespace

std::string VSLCurrencyFormatProvider::Format(std::string_view, const Boxed& argument) const {
  // An argument without text is left out silently, before its type is checked.
  if (argument.ToString().empty()) return "";
  const auto amount = Amount(argument);
  if (!amount) {
    VSLLogger::LogException("Argument must be a long or an int.");
    return "";
  }
  if (*amount < 1000) return _prefix + std::to_string(*amount);
  if (!_isShort || *amount < 10'000) return _prefix + Boxed(*amount).ToString("N0");

  const auto& unit = VSLGeneralUtils::UnitOf(static_cast<double>(*amount));
  auto text =
      Boxed(static_cast<float>(*amount) / static_cast<float>(unit.size)).ToString("N" + std::to_string(std::clamp(_maxDecimals, 0, 99)));
  // "N" writes a fixed number of decimals, so "12.30" is trimmed to "12.3". Without a point
  // nothing is trimmed, or "120" would lose its zero.
  if (text.find('.') != text.npos) {
    text.erase(text.find_last_not_of('0') + 1);
    if (text.ends_with('.')) text.pop_back();
  }
  return _prefix + text.append(unit.suffix);
}

std::string VSLCustomFormatter::Format(std::string_view format, const Boxed& argument) const {
  auto number = Amount(argument);
  // The arguments of VSLTextFormatData arrive as texts, so numbers among them are read here. Other
  // texts stay without a number and are returned unchanged.
  if (const auto* text = argument.As<std::string>()) number = ParseNumber<std::int64_t>(*text);
  if (const auto* real = argument.As<double>()) {
    // The bound keeps the cast within 64 bits; NaN fails the test as well. Halves go to the even
    // neighbour, so 2.5 becomes 2.
    if (std::abs(*real) < 9.2e18) number = static_cast<std::int64_t>(RoundToEven(*real));
    else VSLLogger::LogException("CustomFormatter: " + std::string(format) + " " + argument.ToString());
  }
  if (!number) return argument.ToString();
  return format == FORMAT_KILO ? VSLGeneralUtils::RoundAndAddSuffix(*number) : std::to_string(*number);
}

std::string VSLTimeFormatProvider::Format(std::string_view format, const Boxed& argument) const {
  const auto* span = argument.As<TimeSpan>();
  if (!span) return argument.ToString();
  return VSLGeneralUtils::GetTimeFormattedText(span->Ticks() / TimeSpan::kTicksPerSecond, format == "showSeconds");
}

std::string VSLTextFormatData::ToString() const {
  // Without arguments the text isn't parsed, so braces in it stay as they are.
  if (args.empty()) return text;
  return FormatList(text, std::vector<Boxed>(args.begin(), args.end()), _customFormatter);
}

void VSLTextFormatData::Describe(Description<VSLTextFormatData>& d) {
  d.Wire<&VSLTextFormatData::text>("template").Fields<&VSLTextFormatData::args>();
}

}  // namespace Vostrel
