/*
 * Pins down the exact text that amounts, time spans, names and ids turn into. Most tests run a
 * table of inputs and expected texts through one helper, so a new case is usually a new row. The
 * currency sign and ICU's default locale are shared by the whole process, so the tests that change
 * them reset them before they end.
 */
#include "Core/Helpers/TextHelper.h"

#include <unicode/locid.h>

#include "Core/Helpers/Strings.h"
#include "Core/Helpers/VSLFormatters.h"
#include "Engine/Data/DateTime.h"
#include "Tests/Engine/World.h"

namespace {

using namespace Vostrel;
using namespace Vostrel::TextHelper;

TEST(Money, IsRoundedToItsUnit) {
  const struct {
    std::int64_t amount;
    std::string_view text;
    int maxDecimals = 1;
    // When on, 1,234,567 gives 1.23M even with maxDecimals 0 or 1; when off, the limit holds and
    // it gives 1.2M.
    bool compatible = true;
  } cases[] = {
      {-5000, "-5000"},
      {999, "999"},
      {1000, "1K"},
      {1500, "1.5K"},
      {1500, "2K", 0, false},
      {12'345, "12.3K"},
      {999'999, "1000K"},
      {1'234'567, "1.23M"},
      {1'234'567, "1.23M", 0},
      {1'234'567, "1.2M", 1, false},
      {9'999'999, "10M"},
      {12'345'678, "12.3M"},
      {1'234'567'890, "1.23B"},
      {1'234'567'890, "1.235B", 3},
      {12'345'678'901, "12.3B"},
      {2'500'000'000'000, "2.5T"},
  };
  // The unit is picked before rounding: 999,999 is below a million, so it is rounded within K and
  // reads 1000K, not 1M.
  for (const auto& one : cases) {
    EXPECT_EQ(CurrencyString(one.amount, true, "", one.maxDecimals, one.compatible), one.text) << one.amount;
  }
  EXPECT_EQ(CurrencyString(1'234'567, false, ""), "1,234,567");
}

TEST(Money, HasTheCurrencySignUnlessItIsGivenAPrefix) {
  currencySign = "Rs.";
  EXPECT_EQ(CurrencyString(500), "Rs.500");
  EXPECT_EQ(CurrencyString(10'000), "Rs.10K");  // the point in the sign is no decimal point
  EXPECT_EQ(CurrencyString(10'000, false), "Rs.10,000");
  EXPECT_EQ(CurrencyString(10'000, true, ""), "10K");
  EXPECT_EQ(CurrencyStringWithLimit(9'999'999, false), "Rs.9,999,999");
  EXPECT_EQ(CurrencyStringWithLimit(10'000'000, false), "Rs.10M");
  // MoneyConvert cuts where CurrencyString rounds, so 1999 gives 1.9K. It stays with B where
  // CurrencyString goes on to T: 2^40 is about 1,099.5 billion.
  EXPECT_EQ(MoneyConvert(999.9f), "Rs.999");
  EXPECT_EQ(MoneyConvert(1999), "Rs.1.9K");
  EXPECT_EQ(MoneyConvert(2'000'000), "Rs.2M");
  EXPECT_EQ(MoneyConvert(0x1p40f), "Rs.1099.5B");
  currencySign.clear();
}

TEST(Money, IsCutToItsDigits) {
  // Three digits are kept and the rest is cut: 10,050,000 is 10.05M, cut to 10.0M and shown as
  // 10M.
  const std::pair<std::int64_t, std::string_view> cases[] = {{1'234'567, "1.23M"}, {12'345'678, "12.3M"}, {123'456'789, "123M"},
                                                             {10'050'000, "10M"},  {20'000, "20K"},       {999, "999"}};
  for (const auto& [amount, text] : cases) EXPECT_EQ(CurrencyStringWithDigitsLimit(amount, true, "", 3, 3), text);
  EXPECT_EQ(CurrencyStringWithDigitsLimit(1'234'567, false, "", 3, 3), "1,234,567");
}

TEST(Money, RaiseBarHasSteps) {
  // Larger amounts are rounded down to their two leading digits, so 1,999,999 gives 1,900,000,
  // while 999 stays whole.
  const std::pair<std::int64_t, std::int64_t> cases[] = {
      {999, 999}, {1099, 1000}, {1'234'567, 1'200'000}, {1'999'999, 1'900'000}, {2'345'678'901, 2'300'000'000}};
  for (const auto& [amount, rounded] : cases) EXPECT_EQ(MoneyRaiseBarRound(amount), rounded);
}

class MoneyCount : public WorldTest {};

TEST_F(MoneyCount, RunsFromStartToEnd) {
  auto& label = Node::New("label").Add<Text>();
  // The routine writes its start value before StartRoutine returns, and with a duration of 0 its
  // end value too, so neither check needs a frame.
  label.StartRoutine(AnimateNumberCountCo(&label, 1000, 3000, 0.35f, "$"));
  EXPECT_EQ(label.text, "$1,000");
  Frames(2);
  EXPECT_EQ(label.text.substr(0, 3), "$2,");
  Frames(3);
  EXPECT_EQ(label.text, "$3,000");
  label.StartRoutine(AnimateNumberCountCo(&label, 0, 7, 0));
  EXPECT_EQ(label.text, "7");
}

TEST(Formatters, Amounts) {
  const VSLCurrencyFormatProvider shortened, full("$", false, 0), two("", true, 2);
  // The provider leaves 1234 grouped but unshortened, although CurrencyString by itself already
  // turns 1000 into 1K.
  const std::pair<std::int64_t, std::string_view> cases[] = {{-5000, "-5000"}, {999, "999"},      {1234, "1,234"},
                                                             {10'000, "10K"},  {12'345, "12.3K"}, {1'500'000, "1.5M"}};
  for (const auto& [amount, text] : cases) EXPECT_EQ(FormatWith(shortened, "{0}", amount), text);
  EXPECT_EQ(FormatWith(full, "{0}", 12'345), "$12,345");
  EXPECT_EQ(FormatWith(two, "{0}", 12'345), "12.35K");
  EXPECT_EQ(FormatWith(shortened, "[{0}{1}{2}]", "", nullptr, "12"), "[]");
}

TEST(Formatters, Kilo) {
  const VSLCustomFormatter formatter;
  EXPECT_EQ(FormatWith(formatter, "{0:kilo} {0} {1:kilo} {2:kilo} {3} {4}", 1999, "12345", "many", 2.5, true), "1.9K 1999 12K many 2 True");
  EXPECT_EQ(FormatWith(formatter, "{0:kilo}", 1e30), "1E+30");

  VSLTextFormatData data(formatter);
  data.text = "Win {0:kilo} {{chips}}";
  // Without arguments the text comes back untouched, doubled braces included; they collapse once
  // args is filled.
  EXPECT_EQ(data.ToString(), "Win {0:kilo} {{chips}}");
  data.args = {"5000"};
  EXPECT_EQ(data.ToString(), "Win 5K {chips}");
}

TEST(Formatters, TimeSpans) {
  const VSLTimeFormatProvider formatter;
  EXPECT_EQ(FormatWith(formatter, "{0} {0:showSeconds} {1} {2}", TimeSpan::FromSeconds(7509.9), TimeSpan::FromDays(1), "x"),
            "2h 5m 2h 5m 9s 1d 0h x");
}

TEST(Names, AreCutAtCharacters) {
  using namespace VSLGeneralUtils;
  EXPECT_EQ(FirstName("Ana Maria"), "Ana");
  EXPECT_EQ(FirstName("Ana"), "Ana");
  EXPECT_EQ(FirstName("  "), "");
  EXPECT_EQ(ShortString("Christopher", 5), "Chris...");
  EXPECT_EQ(ShortString("Chris", 5), "Chris");
  // The limit counts characters, not bytes: ö takes two bytes in UTF-8.
  EXPECT_EQ(ShortString("Jörgen", 3), "Jör...");
  EXPECT_EQ(ShortString("Jör", 3), "Jör");
  EXPECT_EQ(NormalizedString("\tBig_Blind-Bet 'Ä"), "bigblindbetä");
  const icu::Locale before;
  UErrorCode status = U_ZERO_ERROR;
  icu::Locale::setDefault("tr_TR", status);
  EXPECT_EQ(NormalizedString("InfoScreen"), "infoscreen") << "names of the code are no Turkish words";
  icu::Locale::setDefault(before, status);
  EXPECT_EQ(VSLStringExtensions::TrimChars("xyabxcyx", "xy"), "abxc");
  EXPECT_EQ(VSLStringExtensions::TrimChars(" a ", ""), "a");
}

TEST(Names, OfRightToLeftScriptsAreTurned) {
  // Letters are mirrored and words swap places, but digits and marks inside a word stay where they
  // are. A Latin word in the phrase keeps the word order.
  const std::pair<std::string_view, std::string_view> phrases[] = {
      {"", ""}, {"Ana B.", "Ana B."}, {"אבג", "גבא"}, {"אב1ג!", "גב1א!"}, {"אבג דה", "הד גבא"}, {"Ana אבג", "Ana גבא"}, {" אב", "בא "},
  };
  for (const auto& [text, shown] : phrases) EXPECT_EQ(RTLMultiWordString(text), shown) << text;
  EXPECT_EQ(FirstName("אבג דה"), "אבג");

  // Two right-to-left letters out of four turn the whole text; one of four or two of seven leave
  // it alone.
  EXPECT_EQ(RTL("ابcd"), "dcبا");
  EXPECT_EQ(RTL("اbcd"), "اbcd");
  EXPECT_EQ(RTL("abcdeאב"), "abcdeאב");
}

TEST(Texts, Checks) {
  using namespace VSLGeneralUtils;
  const std::pair<std::string_view, bool> ids[] = {{"", false}, {"10", false}, {" +11", true}, {"ab", false}, {"é1", false}, {"abc", true}};
  for (const auto& [id, valid] : ids) EXPECT_EQ(IsValidFacebookID(id), valid) << id;

  EXPECT_EQ(ToHex("Hi", "-"), "48-69");
  EXPECT_EQ(ToHex("é!"), "3F21");
  EXPECT_EQ(GetNumbers("a1 b٣ 2"), "1٣2");
  EXPECT_EQ(EscapeURL("a b+c&é!"), "a%20b%2Bc%26%C3%A9!");
  EXPECT_EQ(CountCharsAtEndOfString("a00", '0'), 2);
  EXPECT_EQ(CountCharsAtEndOfString("00", '0'), 2);

  EXPECT_TRUE(RegexMatch("Ünal 5", R"(^ü[\p{L}]+([ ]?\d)?$)"));
  EXPECT_FALSE(RegexMatch("Ünal", " "));
  // A pattern that does not compile counts as no match instead of throwing.
  EXPECT_FALSE(RegexMatch("Ünal", "("));
}

}  // namespace
