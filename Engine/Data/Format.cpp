/*
 * Fills the placeholders of a text and writes single values as text. Reader copies the plain
 * characters and cuts each placeholder into index, width and format; the argument's text then
 * comes from the custom formatter or from TextOf, which chooses by the kind of the value. Numbers
 * go on to NumberText, which picks a standard format or a pattern. Except for D and X, they are
 * first turned into a Decimal, so that rounding, grouping and padding work on decimal digits and
 * don't depend on binary fractions or the locale.
 */
#include "Engine/Data/Format.h"

#include <cmath>

#include "Engine/Base/Json.h"

namespace Engine {
namespace {

constexpr int kMostDigits = 99;
// Bounds the blanks that a single placeholder can ask for, to either side.
constexpr int kWidest = 1000;

// A number as decimal digits: 0.digits times ten to the power of `point`. Zero has no digits.
struct Decimal {
  // 1234.5 is "12345" with point 4, and 0.05 is "5" with point -1. Zeros at the end are trimmed,
  // so 1200 is "12" with point 4.
  std::string digits;
  int point = 0;
  bool negative = false;
  int shortest = 0;  // so many digits before an exponent is written; 0 for whole numbers

  // Keeps the first `places` digits, counted from the first digit and not from the decimal point.
  // The digits hold no sign, so halves go away from zero. With negative places the number is less
  // than a tenth of the last place kept and becomes zero.
  void Round(int places) {
    if (places >= static_cast<int>(digits.size())) return;
    const bool up = places >= 0 && digits[places] >= '5';
    digits.erase(std::max(places, 0));
    if (up) {
      while (!digits.empty() && digits.back() == '9') digits.pop_back();
      // All kept digits were nines, or none was kept: 9.99 to one decimal has "99" left, which
      // becomes "1" with point 2, that is 10.
      if (digits.empty()) {
        digits += '1';
        ++point;
      } else {
        ++digits.back();
      }
    }
    Trim();
  }
  void Trim() {
    while (!digits.empty() && digits.back() == '0') digits.pop_back();
    // Zero loses its sign here, so -0.001 with two decimals is written "0.00".
    if (digits.empty()) point = 0, negative = false;
  }
  // Empty below 1, which leaves it to the caller whether a 0 is written. Places beyond the stored
  // digits are filled up: "12" with point 4 gives "1200".
  std::string Whole() const {
    if (point <= 0) return {};
    std::string whole = digits.substr(0, point);
    whole.resize(point, '0');
    return whole;
  }
  std::string Fraction() const {
    if (digits.empty()) return {};
    // The zeros between the decimal point and the first digit aren't stored: "5" with point -1
    // gives "05".
    if (point <= 0) return std::string(-point, '0') + digits;
    return static_cast<int>(digits.size()) > point ? digits.substr(point) : std::string();
  }
};

// Without a precision, to_chars gives the fewest digits that read back as the same number.
// Rounding starts from those: 2.675 has the digits "2675" and becomes 2.68 with two decimals,
// although the binary value lies slightly below the half.
template <class N>
Decimal ToDecimal(N number) {
  char buffer[32]{};
  Decimal decimal;
  if constexpr (std::is_floating_point_v<N>) {
    decimal.shortest = sizeof(N) == 4 ? 7 : 15;
    const auto end = std::to_chars(buffer, std::end(buffer), number, std::chars_format::scientific).ptr;
    std::string_view text(buffer, end - buffer);
    decimal.negative = text.starts_with('-');
    text.remove_prefix(decimal.negative);
    const auto e = text.find('e');
    // The scientific form has one digit before its point, and a Decimal has none, hence the 1:
    // "1.2345e+03" gets point 4.
    decimal.point = 1 + *ParseNumber<int>(text.substr(e + 1));
    for (const char c : text.substr(0, e)) {
      if (c != '.') decimal.digits += c;
    }
  } else {
    const auto end = std::to_chars(buffer, std::end(buffer), number).ptr;
    decimal.negative = buffer[0] == '-';
    decimal.digits.assign(buffer + decimal.negative, end);
    decimal.point = static_cast<int>(decimal.digits.size());
  }
  decimal.Trim();
  return decimal;
}

// Goes from the right, so that an inserted comma doesn't shift the places still to come:
// "1234567", "1234,567", "1,234,567".
std::string Grouped(std::string whole) {
  for (int at = static_cast<int>(whole.size()) - 3; at > 0; at -= 3) whole.insert(at, 1, ',');
  return whole;
}

// A precision of 0 or less means that none was asked for: nothing is rounded, and whole numbers
// never get an exponent.
std::string General(Decimal number, int precision) {
  if (precision > 0) number.Round(precision);
  const std::string sign = number.negative ? "-" : "";
  const int widest = precision > 0 ? precision : std::max<int>(number.shortest, number.digits.size());
  // The exponent appears when the whole part needs more digits than allowed, or below 0.0001. G3
  // turns 12345 into "123" with point 5, written "1.23E+04"; 0.0001 has point -3 and stays, while
  // 0.00001 becomes "1E-05".
  if ((precision > 0 || number.shortest) && !number.digits.empty() && (number.point > widest || number.point < -3)) {
    const int exponent = number.point - 1;
    auto power = std::to_string(std::abs(exponent));
    if (power.size() < 2) power.insert(0, 1, '0');
    const auto rest = number.digits.substr(1);
    return sign + number.digits[0] + (rest.empty() ? "" : "." + rest) + (exponent < 0 ? "E-" : "E+") + power;
  }
  const auto whole = number.Whole(), fraction = number.Fraction();
  return sign + (whole.empty() ? "0" : whole) + (fraction.empty() ? "" : "." + fraction);
}

std::string Fixed(Decimal number, int decimals, bool grouped) {
  // Has to come before the split, since a carry can move the point. Afterwards the fraction has at
  // most `decimals` digits, so the resize below only adds zeros.
  number.Round(number.point + decimals);
  auto whole = number.Whole(), fraction = number.Fraction();
  if (whole.empty()) whole += '0';
  fraction.resize(decimals, '0');
  std::string text(number.negative, '-');
  text += grouped ? Grouped(whole) : whole;
  if (decimals) text.append(1, '.').append(fraction);
  return text;
}

// A pattern of digit places: 0 is always written, # only when there is a digit; other characters stand as they are.
std::string Patterned(Decimal number, std::string_view pattern) {
  struct Piece {
    char c;
    bool literal;
  };
  std::vector<Piece> pieces;
  // The least counts are the digits written even when they are zeros. Before the point they run
  // from the first 0 to the point, after it up to the last 0: "#,##0.0#" has 4 whole places with
  // least 1, and 2 decimal places with least 1.
  int wholePlaces = 0, wholeLeast = 0, places = 0, least = 0;
  bool point = false, grouped = false;
  for (std::size_t i = 0; i < pattern.size(); ++i) {
    const char c = pattern[i];
    if (c == '\'' || c == '"') {
      const auto end = pattern.find(c, i + 1);
      if (end == pattern.npos) throw FormatError("a quote is not closed");
      // Stops on the closing quote, which the outer loop then steps over.
      for (++i; i < end; ++i) pieces.push_back({pattern[i], true});
    } else if (c == '\\' && i + 1 < pattern.size()) {
      // The next character loses its meaning; a backslash at the very end stands for itself.
      pieces.push_back({pattern[++i], true});
    } else if (c == '0' || c == '#') {
      pieces.push_back({c, false});
      if (point) {
        ++places;
        if (c == '0') least = places;
      } else {
        ++wholePlaces;
        if (c == '0' || wholeLeast) ++wholeLeast;
      }
    } else if (c == '.') {
      // Further points are dropped.
      if (!std::exchange(point, true)) pieces.push_back({c, false});
    } else if (c == ',') {
      // Wherever it stands, a comma turns on grouping for the whole part and isn't written itself.
      grouped = true;
    } else if (c == ';' || c == '%') {
      throw FormatError(std::string("'") + c + "' is not known in a pattern");
    } else {
      pieces.push_back({c, true});
    }
  }

  number.Round(number.point + places);
  auto whole = number.Whole(), fraction = number.Fraction();
  if (static_cast<int>(whole.size()) < wholeLeast) whole.insert(0, wholeLeast - whole.size(), '0');
  if (static_cast<int>(fraction.size()) < least) fraction.resize(least, '0');

  // The sign goes before everything, literals included.
  std::string text = number.negative ? "-" : "";
  std::size_t written = 0, decimal = 0;
  // Whole places still to be filled, the current one included. A place stays empty while fewer
  // digits than that remain.
  std::size_t left = wholePlaces;
  bool behind = false;
  for (const auto& [c, literal] : pieces) {
    if (literal) {
      text += c;
    } else if (c == '.') {
      // A pattern such as ".00" has no place for whole digits, so they go in front of the point:
      // 12.5 gives "12.50".
      if (!wholePlaces) text += whole;
      behind = true;
      // The point goes away with an empty fraction: "0.##" writes 3 as "3".
      if (!fraction.empty()) text += c;
    } else if (behind) {
      if (decimal < fraction.size()) text += fraction[decimal++];
    } else {
      // The first place also takes the leading digits that the pattern has no place for.
      for (auto rest = whole.size() - written; rest >= left; --rest, ++written) {
        // `rest` counts the digits from here to the end of the whole part. For 1234567 in "#,##0",
        // the first place writes "1,234" while rest goes from 7 to 4, and the next one starts with
        // a comma at rest 3.
        if (grouped && written && rest % 3 == 0) text += ',';
        text += whole[written];
      }
      --left;
    }
  }
  return text;
}

template <class N>
std::string NumberText(N number, std::string_view format) {
  if constexpr (std::is_floating_point_v<N>) {
    // These have no digits, so they are answered before any format is looked at.
    if (std::isnan(number)) return "NaN";
    if (std::isinf(number)) return number < 0 ? "-Infinity" : "Infinity";
  }
  if (format.empty()) return General(ToDecimal(number), 0);

  // Clears the bit that tells lower case from upper case.
  const char letter = format[0] & ~0x20;
  const auto count = format.substr(1);
  // A letter with at most two digits is a standard format, and an unknown letter then ends in the
  // error below. Anything else is a pattern, even "D123", whose letter stands as it is.
  const bool standard =
      letter >= 'A' && letter <= 'Z' && count.size() <= 2 && std::ranges::all_of(count, [](char c) { return c >= '0' && c <= '9'; });
  if (!standard) return Patterned(ToDecimal(number), format);

  const int digits = count.empty() ? -1 : *ParseNumber<int>(count);
  switch (letter) {
    case 'N': return Fixed(ToDecimal(number), digits < 0 ? 2 : digits, true);
    case 'F': return Fixed(ToDecimal(number), digits < 0 ? 2 : digits, false);
    case 'G': return General(ToDecimal(number), digits);
    case 'D':
    case 'X':
      // For a float or double this block is empty, and D and X end in the error below.
      if constexpr (std::is_integral_v<N>) {
        char buffer[24];
        const bool hex = letter == 'X';
        // Negative numbers are written in two's complement: -1 as a 32-bit number gives
        // "ffffffff".
        const auto end = hex ? std::to_chars(buffer, std::end(buffer), std::make_unsigned_t<N>(number), 16).ptr
                             : std::to_chars(buffer, std::end(buffer), number).ptr;
        std::string text(buffer, end);
        if (format[0] == 'X') std::ranges::transform(text, text.begin(), [](char c) { return c >= 'a' ? c - 32 : c; });
        const std::size_t sign = text[0] == '-';
        // Zeros go behind the sign, which doesn't count as a digit: -5 in D3 gives "-005".
        if (static_cast<int>(text.size() - sign) < digits) text.insert(sign, digits + sign - text.size(), '0');
        return text;
      }
  }
  throw FormatError("the format is not known for this number");
}

// A text's length in characters, not bytes.
std::size_t Length(std::string_view text) {
  // Skips the continuation bytes of UTF-8, so "é" counts as one although it takes two bytes.
  return std::ranges::count_if(text, [](char c) { return (c & 0xC0) != 0x80; });
}

// Good for one Read, which moves the result out. It keeps only views of the text and the
// arguments, so both must outlive it.
class Reader {
 public:
  Reader(std::string_view text, std::span<const Boxed> arguments, const CustomFormatter* formatter)
      : _text(text), _arguments(arguments), _formatter(formatter) {}

  std::string Read() {
    while (_at < _text.size()) {
      const char c = _text[_at++];
      // Matters for braces only: "{{0}}" gives "{0}" without looking up an argument.
      const bool doubled = _at < _text.size() && _text[_at] == c;
      if (c != '{' && c != '}') {
        _result += c;
      } else if (doubled) {
        _result += c;
        ++_at;
      } else if (c == '{') {
        Placeholder();
      } else {
        Fail("a brace is closed that was not opened");
      }
    }
    return std::move(_result);
  }

 private:
  void Placeholder() {
    // The first closing brace ends the placeholder, so a format can't contain one.
    const auto end = _text.find('}', _at);
    if (end == _text.npos) Fail("a brace is not closed");
    auto inside = _text.substr(_at, end - _at);
    _at = end + 1;

    std::string_view format;
    // The format is cut off before the comma is looked for; otherwise the comma in "{0,8:#,##0}"
    // that belongs to the pattern could be taken for a width.
    if (const auto colon = inside.find(':'); colon != inside.npos) {
      format = inside.substr(colon + 1);
      inside = inside.substr(0, colon);
    }
    int width = 0;
    if (const auto comma = inside.find(','); comma != inside.npos) {
      const auto given = ParseNumber<int>(inside.substr(comma + 1));
      if (!given || std::abs(*given) > kWidest) Fail("a width is no number or too large");
      width = *given;
      inside = inside.substr(0, comma);
    }
    const auto index = ParseNumber<unsigned>(inside);
    if (!index) Fail("a placeholder has no number");
    if (*index >= _arguments.size()) Fail("there is no argument " + std::to_string(*index));

    const auto& argument = _arguments[*index];
    std::string text;
    if (_formatter) {
      // Errors from a custom formatter pass through unchanged, while those of the built-in formats
      // are thrown again with the whole text in the message.
      text = _formatter->Format(format, argument);
    } else {
      try {
        text = argument.ToString(format);
      } catch (const FormatError& error) {
        Fail(error.what());
      }
    }
    const auto length = Length(text);
    // A width of 6 aligns to the right and -6 to the left. A text that is longer than the width
    // isn't cut.
    const auto blanks = static_cast<std::size_t>(std::abs(width)) > length ? std::abs(width) - length : 0;
    if (width > 0) _result.append(blanks, ' ');
    _result += text;
    if (width < 0) _result.append(blanks, ' ');
  }

  [[noreturn]] void Fail(const std::string& why) const { throw FormatError("Broken format \"" + std::string(_text) + "\": " + why); }

  std::string_view _text;
  std::span<const Boxed> _arguments;
  const CustomFormatter* _formatter;
  std::size_t _at = 0;
  std::string _result;
};

// `value` must point to an object of the type that `type` describes. Bool and String ignore the
// format.
std::string TextOf(const ValueType& type, const void* value, std::string_view format) {
  // The parameter only names the type; the value is read in place.
  const auto as = [&]<class V>(V) -> const V& { return *static_cast<const V*>(value); };
  switch (type.kind) {
    case Kind::Bool: return as(bool()) ? "True" : "False";
    case Kind::Int32: return NumberText(as(std::int32_t()), format);
    case Kind::UInt32: return NumberText(as(std::uint32_t()), format);
    case Kind::Int64: return NumberText(as(std::int64_t()), format);
    case Kind::UInt64: return NumberText(as(std::uint64_t()), format);
    case Kind::Float: return NumberText(as(float()), format);
    case Kind::Double: return NumberText(as(double()), format);
    case Kind::String: return as(std::string());
    case Kind::Enum: {
      const auto number = EnumNumber(type, value);
      // D asks for the number. A number without a member of its own is written as a number too.
      const auto* member = type.enumeration && format != "D" && format != "d" ? type.enumeration().Find(number) : nullptr;
      return member ? std::string(member->name) : std::to_string(number);
    }
    case Kind::Holder:
      // A holder with its own text function uses it below; others write their content with the
      // same format, or nothing when empty.
      if (type.text) break;
      return type.count(value) ? TextOf(type.element(), type.at(const_cast<void*>(value), 0), format) : "";
    case Kind::Reference: {
      const auto* object = type.object(value);
      return object ? std::string(TypeOf(*object).name) : "";
    }
    default: break;
  }
  if (type.text) return type.text(value, format);
  if (type.type == typeid(Json)) return boost::json::serialize(as(Json()));
  return type.record ? std::string(type.record().name) : "";
}

}  // namespace

// None is no value at all, an empty holder or a null reference.
bool Boxed::IsNone() const {
  if (!_type) return true;
  if (_type->kind == Kind::Holder) return _type->count(Data()) == 0;
  return _type->kind == Kind::Reference && !_type->object(Data());
}

std::optional<std::int64_t> Boxed::Integer() const {
  if (!_type) return std::nullopt;
  switch (_type->kind) {
    case Kind::Int32: return *As<std::int32_t>();
    case Kind::UInt32: return *As<std::uint32_t>();
    case Kind::Int64: return *As<std::int64_t>();
    // Values above the signed maximum come out negative, which is why Number asks for this type
    // before it calls Integer.
    case Kind::UInt64: return static_cast<std::int64_t>(*As<std::uint64_t>());
    case Kind::Enum: return EnumNumber(*_type, Data());
    default: return std::nullopt;
  }
}

std::optional<double> Boxed::Number() const {
  if (const auto* number = As<double>()) return *number;
  if (const auto* number = As<float>()) return *number;
  if (const auto* number = As<std::uint64_t>()) return static_cast<double>(*number);
  const auto whole = Integer();
  return whole ? std::optional(static_cast<double>(*whole)) : std::nullopt;
}

std::string Boxed::ToString(std::string_view format) const { return _type ? TextOf(*_type, Data(), format) : ""; }

std::string FormatList(std::string_view text, std::span<const Boxed> arguments, const CustomFormatter* formatter) {
  return Reader(text, arguments, formatter).Read();
}

// In the default rounding mode nearbyint takes halves to the even side: 0.125 to two decimals is
// 12.5, then 12, then 0.12, where the format F2 writes "0.13".
double RoundToEven(double value, int decimals) {
  const double scale = std::pow(10, decimals);
  return std::nearbyint(value * scale) / scale;
}

// The result is a view into the given text and is valid only as long as that is.
std::string_view Trimmed(std::string_view text) {
  constexpr std::string_view blanks = " \t\n\r\v\f";
  const auto start = text.find_first_not_of(blanks);
  return start == text.npos ? std::string_view() : text.substr(start, text.find_last_not_of(blanks) - start + 1);
}

}  // namespace Engine
