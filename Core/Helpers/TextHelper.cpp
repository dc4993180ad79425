/*
 * Writes amounts of money for labels, puts right-to-left texts into display order and searches
 * texts by pattern. The short forms get their number from NumberInUnit, except for MoneyConvert,
 * which cuts by integer arithmetic. Functions that judge or reverse letters first turn UTF-8 into
 * whole code points, so that no character is torn apart. Compiled patterns sit in one map behind a
 * lock, which PrepareRegex can fill ahead of RegexMatch.
 */
#include "Core/Helpers/TextHelper.h"

#include <unicode/regex.h>
#include <unicode/uchar.h>

#include <boost/algorithm/string/join.hpp>
#include <map>
#include <mutex>

#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/Numbers.h"
#include "Engine/Loop/Aside.h"
#include "Engine/Loop/Clock.h"

namespace Vostrel {
namespace {

std::string PrefixText(TextHelper::Prefix prefix) { return std::string(prefix.value_or(TextHelper::currencySign)); }

icu::UnicodeString Unicode(std::string_view text) { return icu::UnicodeString::fromUTF8({text.data(), static_cast<int>(text.size())}); }

std::u32string Characters(std::string_view text) {
  const auto unicode = Unicode(text);
  // Sized in code points and not in UTF-16 units, so the conversion below fits exactly.
  std::u32string characters(unicode.countChar32(), U' ');
  UErrorCode error = U_ZERO_ERROR;
  unicode.toUTF32(reinterpret_cast<UChar32*>(characters.data()), static_cast<int>(characters.size()), error);
  return characters;
}

std::string Utf8(const std::u32string& characters) {
  std::string text;
  icu::UnicodeString::fromUTF32(reinterpret_cast<const UChar32*>(characters.data()), static_cast<int>(characters.size()))
      .toUTF8String(text);
  return text;
}

bool IsWithin(std::int64_t amount, std::int64_t low, std::int64_t high) { return amount >= low && amount < high; }

// The amount in thousands, millions and so on. The unit is chosen after rounding to single precision.
std::string NumberInUnit(std::int64_t amount, int maxDecimals, std::string_view& suffix) {
  // A float holds about seven digits: 999,999,999 becomes 1,000,000,000 here and gets the unit of
  // that amount.
  const auto number = static_cast<float>(amount);
  const auto& unit = VSLGeneralUtils::UnitOf(number);
  suffix = unit.suffix;
  // "#" writes no trailing zeros: with one decimal allowed, 12,000 gives "12" and 12,300 gives
  // "12.3".
  return Boxed(number / static_cast<float>(unit.size)).ToString("0." + std::string(std::max(maxDecimals, 0), '#'));
}

}  // namespace

std::string TextHelper::CurrencyString(std::int64_t amount, bool isShort, Prefix prefix, int maxDecimals, bool useBackwardsCompatibility) {
  // Negative amounts end here too, whatever their size, with the prefix before the minus.
  if (amount < 1000) return PrefixText(prefix) + std::to_string(amount);
  if (!isShort) return PrefixText(prefix) + Boxed(amount).ToString("N0");
  // 1,530,000 becomes "1.53M" whatever number of decimals was asked for; 1,530,000,000 becomes
  // "1.53B" when one was.
  if (useBackwardsCompatibility &&
      (IsWithin(amount, 1'000'000, 10'000'000) || (maxDecimals == 1 && IsWithin(amount, 1'000'000'000, 10'000'000'000)))) {
    maxDecimals = 2;
  }
  std::string_view suffix;
  const auto number = NumberInUnit(amount, maxDecimals, suffix);
  return PrefixText(prefix) + number + std::string(suffix);
}

std::string TextHelper::CurrencyStringWithLimit(std::int64_t amount, bool isShort, std::int64_t max, Prefix prefix) {
  return CurrencyString(amount, isShort || amount >= max, prefix);
}

std::string TextHelper::CurrencyStringWithDigitsLimit(std::int64_t amount, bool isShort, Prefix prefix, int maxDecimals, int maxDigits) {
  if (amount < 1000 || !isShort) return CurrencyString(amount, isShort, prefix);
  std::string_view suffix;
  auto number = NumberInUnit(amount, maxDecimals, suffix);
  if (const auto point = number.find('.'); point != number.npos) {
    const auto before = PrefixText(prefix);
    // Digits in the prefix use up the limit as well. If it has none, "12.34" becomes "12.3" with
    // at most 3 digits and "12" with at most 2. The whole part is never cut.
    const auto digits = static_cast<int>(point + std::ranges::count_if(before, [](char c) { return c >= '0' && c <= '9'; }));
    number.resize(std::min(number.size(), point + 1 + std::max(maxDigits - digits, 0)));
    // The point is still in the text and stops the search, so zeros of the whole part are kept:
    // "10.0" ends as "10".
    number.erase(number.find_last_not_of('0') + 1);
    if (number.ends_with('.')) number.pop_back();
  }
  return PrefixText(prefix) + number + std::string(suffix);
}

std::string TextHelper::CurrencyRange(std::int64_t from, std::int64_t to) { return CurrencyString(from) + "/" + CurrencyString(to); }

std::string TextHelper::MoneyConvert(float amount) {
  // Keeps the cast within the range of 64 bits.
  const auto whole = static_cast<std::int64_t>(std::clamp(amount, -9e18f, 9e18f));
  if (whole < 1000) return currencySign + std::to_string(whole);
  // The cap makes a billion the largest unit, so even trillions are written in billions.
  const auto& unit = VSLGeneralUtils::UnitOf(std::min(amount, 1e9f));
  const auto size = static_cast<std::int64_t>(unit.size), tenths = whole % size / (size / 10);
  return currencySign + std::to_string(whole / size) + (tenths ? "." + std::to_string(tenths) : "") + std::string(unit.suffix);
}

std::int64_t TextHelper::MoneyRaiseBarRound(std::int64_t amount) {
  if (amount < 1000) return amount;
  // Each step is a tenth of the amount's unit: 1,999 becomes 1,900 and 12,345,678 becomes
  // 12,300,000.
  const std::int64_t step = amount < 1'000'000 ? 100 : amount < 1'000'000'000 ? 100'000 : 100'000'000;
  return amount / step * step;
}

// The coroutine owns its prefix, since the caller's text may be gone after the first frame. The
// prefix is handed on even when empty, so the currency sign is never put in its place. The label
// must exist at the start.
Routine TextHelper::AnimateNumberCountCo(Ref<Text> label, std::int64_t start, std::int64_t end, float duration, std::string prefix) {
  const auto show = [&](std::int64_t amount) { label->text = CurrencyString(amount, false, prefix); };
  // Subtracting as doubles avoids an overflow when the amounts lie far apart.
  const auto difference = static_cast<double>(end) - static_cast<double>(start);
  for (float elapsed = 0; elapsed < duration; elapsed += Clock::Delta()) {
    show(start + static_cast<std::int64_t>(elapsed / duration * difference));
    co_await NextFrame();
    // The label may have been destroyed during the wait.
    if (!label) co_return;
  }
  // The loop stops short of the last amount, so it is written exactly here. A duration of 0 comes
  // straight to this line.
  show(end);
}

bool TextHelper::HasRTLChars(std::string_view text) {
  return std::ranges::any_of(Characters(text), [](char32_t c) { return c >= 0x0590 && c <= 0x06FF; });
}

bool TextHelper::IsEnglish(std::string_view text) {
  const auto isTurned = [](char32_t c) { return (c >= 0x0627 && c <= 0x0649) || (c >= 0x0590 && c <= 0x05FF); };
  // A single Arabic or Hebrew letter among the first five characters still passes as English, and
  // so does an empty text.
  return std::ranges::count_if(Characters(text).substr(0, 5), isTurned) < 2;
}

std::string TextHelper::Reverse(std::string_view text, bool keepSpecialCharacters) {
  auto characters = Characters(text);
  if (!keepSpecialCharacters) {
    std::ranges::reverse(characters);
    return Utf8(characters);
  }
  const auto isLetter = [](char32_t c) { return u_isalpha(static_cast<UChar32>(c)); };
  std::u32string letters;
  std::ranges::copy_if(characters, std::back_inserter(letters), isLetter);
  for (char32_t& c : characters) {
    if (!isLetter(c)) continue;
    // This pass meets as many letters as were collected, so the list never runs empty. "ab-c"
    // becomes "cb-a".
    c = letters.back();
    letters.pop_back();
  }
  return Utf8(characters);
}

std::string TextHelper::RTL(std::string_view text) { return IsEnglish(text) ? std::string(text) : Reverse(text); }

std::string TextHelper::RTLMultiWordString(std::string_view text) {
  std::vector<std::string> words;
  bool allTurned = true;
  // With <= a blank at the end yields one more, empty word, so that join restores it.
  for (std::size_t start = 0; start <= text.size();) {
    const auto word = text.substr(start, text.find(' ', start) - start);
    start += word.size() + 1;
    const bool turned = HasRTLChars(word);
    words.push_back(turned ? Reverse(word, true) : std::string(word));
    // Empty words, which come from doubled blanks, don't keep the order from being reversed.
    allTurned = allTurned && (turned || word.empty());
  }
  if (allTurned) std::ranges::reverse(words);
  return boost::algorithm::join(words, " ");
}

std::string TextHelper::FirstName(std::string_view text) { return std::string(text.substr(0, text.find(' '))); }

std::string TextHelper::EscapeURL(std::string_view text) {
  constexpr std::string_view plain = "-_.!*()";
  std::string escaped;
  // The bytes must be unsigned, as isalnum is undefined for negative values. Characters outside
  // ASCII are escaped byte by byte: "é" becomes "%C3%A9".
  for (const unsigned char c : text) {
    if (std::isalnum(c) || plain.find(static_cast<char>(c)) != plain.npos) escaped += static_cast<char>(c);
    else escaped += '%' + Boxed(static_cast<int>(c)).ToString("X2");
  }
  return escaped;
}

namespace {

// Null for an invalid pattern. Compiled patterns are kept, as there are few.
const icu::RegexPattern* PatternOf(const std::string& pattern) {
  static std::mutex reading;
  static auto* read = new std::map<std::string, std::unique_ptr<icu::RegexPattern>>();  // other threads may outlive statics
  const std::lock_guard lock(reading);
  // Entries are never removed, so the returned pointer stays valid after the lock is released. An
  // invalid pattern stays in the map as null and isn't compiled again. As the lock is held while
  // compiling, a second thread waits for the result instead of repeating the work.
  const auto [known, isNew] = read->try_emplace(pattern);
  if (!isNew) return known->second.get();
  UErrorCode error = U_ZERO_ERROR;
  known->second.reset(icu::RegexPattern::compile(Unicode(pattern), UREGEX_CASE_INSENSITIVE, error));
  if (U_FAILURE(error)) known->second.reset();
  return known->second.get();
}

}  // namespace

void TextHelper::PrepareRegex(std::string pattern) {
  PrepareAside([pattern = std::move(pattern)] { PatternOf(pattern); });
}

bool TextHelper::RegexMatch(std::string_view text, std::string_view pattern) {
  // An empty pattern would be found in every text.
  if (Trimmed(pattern).empty()) return false;
  // The matcher refers to this string without copying it, so it has to live as long as the
  // matcher.
  const auto searched = Unicode(text);
  const auto* read = PatternOf(std::string(pattern));
  // An invalid pattern starts out as an error, so it is logged below just like a search that
  // fails.
  UErrorCode error = read ? U_ZERO_ERROR : U_REGEX_RULE_SYNTAX;
  const std::unique_ptr<icu::RegexMatcher> matcher(read ? read->matcher(searched, error) : nullptr);
  const bool found = matcher && U_SUCCESS(error) && matcher->find(error);
  if (U_FAILURE(error)) VSLLogger::LogException("The pattern " + std::string(pattern) + " can't be searched for");
  return found && U_SUCCESS(error);
}

int TextHelper::CountCharsAtEndOfString(std::string_view text, char character) {
  // When nothing but the character is found, npos + 1 wraps around to 0 and the whole length
  // counts.
  return static_cast<int>(text.size() - (text.find_last_not_of(character) + 1));
}

}  // namespace Vostrel
