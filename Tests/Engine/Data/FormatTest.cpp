/*
 * Turns numbers, text, enumerations and optional values into text by placeholder and compares the
 * result with what is expected, then goes the other way and parses numbers out of text. Most
 * number cases sit in one table that a single loop runs through. Broken formats must throw, and a
 * custom formatter can take over a placeholder by its format name.
 */
#include "Engine/Data/Format.h"

#include <gtest/gtest.h>

#include <limits>

namespace {

using namespace Engine;

enum class Season { clubs, hearts };
inline auto Members(Season) { return Enumerate<Season::clubs, Season::hearts>(); }

// Halves go away from zero here, so 0.25 under F1 gives 0.3. The double nearest to 1.005 lies
// slightly below it, yet 1.01 is expected, so rounding has to follow the short decimal digits and
// not the binary value.
TEST(Format, WritesNumbersAsTheirPlaceholderAsks) {
  const struct {
    std::string_view text;
    Boxed argument;
    std::string_view expected;
  } cases[] = {
      {"{0:N0} chips", 1234567, "1,234,567 chips"},
      {"{0:n0}", std::int64_t(-1000), "-1,000"},
      {"{0:n2}", 1234.5f, "1,234.50"},
      {"{0:F1}", 0.25, "0.3"},
      {"{0:N0}", -0.4, "0"},
      {"{0:00}", 5, "05"},
      {"{0:00}", -5, "-05"},
      {"{0:00}", 123, "123"},
      {"{0:0.##}", 1.005, "1.01"},
      {"{0:0.##}", 2.0, "2"},
      {"{0:0.##}", 9.999, "10"},
      {"{0:#.#}", 0.04, ""},
      {"{0:#.##}", 0.5, ".5"},
      {"{0:#,##0.0}", 1234567.25, "1,234,567.3"},
      {"{0:000-000}", 12345678, "12345-678"},
      {"{0:X2}", 10, "0A"},
      {"{0:x}", -1, "ffffffff"},
      {"{0:D4}", -42, "-0042"},
      {"{0:G7}", 9223372.036f, "9223372"},
      {"{0:G7}", 1.23456789, "1.234568"},
      {"{0}", 0.1f, "0.1"},
      {"{0}", 0.1, "0.1"},
      {"{0}", 1e15, "1E+15"},
      {"{0}", 0.00001, "1E-05"},
      {"{0}", 123456789.0f, "1.2345679E+08"},
      {"{0}", std::numeric_limits<std::int64_t>::min(), "-9223372036854775808"},
      {"{0}", std::numeric_limits<double>::infinity(), "Infinity"},
      {"{0,5}|", 42, "   42|"},
      {"{0,-5}|", "añb", "añb  |"},
  };
  for (const auto& one : cases) EXPECT_EQ(FormatList(one.text, {&one.argument, 1}), one.expected) << one.text;
}

TEST(Format, TakesArgumentsOfEveryKind) {
  const std::optional<int> none, five = 5;
  // Empty optionals and nullptr write nothing, which leaves just the 5 between the brackets, and
  // doubled braces become single ones.
  EXPECT_EQ(Format("{1} {0} {{{2}}} [{3}{4}{5}]", true, "a", Season::hearts, none, five, nullptr), "a True {hearts} [5]");
  // A value outside Members has no name and is written as its number.
  EXPECT_EQ(Format("{0}", static_cast<Season>(7)), "7");
}

TEST(Format, ABrokenTextIsAnErrorThatSaysWhy) {
  for (const auto text : {"{0", "0}", "{}", "{x}", "{1}", "{0:Q}", "{0,999999999}", "{-1}"}) {
    EXPECT_THROW(Format(text, 5), FormatError) << text;
  }
  try {
    Format("Hi {1}", "a");
    FAIL();
  } catch (const FormatError& error) {
    EXPECT_STREQ(error.what(), "Broken format \"Hi {1}\": there is no argument 1");
  }
  // Percent signs have no meaning, neither in the format nor in an argument.
  EXPECT_EQ(Format("100%s %n {0}", "%d"), "100%s %n %d");
}

TEST(Format, AFormatterSeesThePlaceholdersFormat) {
  struct Kilo : CustomFormatter {
    std::string Format(std::string_view format, const Boxed& argument) const override {
      return format == "kilo" ? std::to_string(*argument.Integer() / 1000) + "K" : argument.ToString();
    }
  };
  EXPECT_EQ(FormatWith(Kilo(), "{0:kilo} of {0}", 5000), "5K of 5000");
}

TEST(ParseNumber, TakesAWholeTextOnly) {
  EXPECT_EQ(ParseNumber<int>(" +12 "), 12);
  EXPECT_EQ(ParseNumber<std::int64_t>("-9223372036854775808"), std::numeric_limits<std::int64_t>::min());
  EXPECT_EQ(ParseNumber<double>("1.5e3"), 1500);
  // The row of nines is a valid number but too large for an int, so overflow counts as failure
  // too.
  for (const auto text : {"", " ", "1x", "+-1", "99999999999", "1 2", "0x10"}) EXPECT_FALSE(ParseNumber<int>(text)) << text;
}

TEST(RoundToEven, TakesTheEvenNeighbour) {
  EXPECT_EQ(RoundToEven(2.5), 2);
  EXPECT_EQ(RoundToEven(3.5), 4);
  // 0.125 is exact in binary and lies midway between 0.12 and 0.13, so the even last digit wins.
  EXPECT_EQ(RoundToEven(0.125, 2), 0.12);
}

}  // namespace
