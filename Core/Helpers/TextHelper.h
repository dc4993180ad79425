#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/UI/Text.h"

// Amounts of money and names as the player reads them.
namespace Vostrel::TextHelper {

// Stands before amounts that are written without a prefix. Comes with the server's configuration.
inline std::string currencySign;

using Prefix = std::optional<std::string_view>;  // none: the currency sign

// "12.3K", or "12,345" when not short. Amounts below 1,000 are never shortened. With `useBackwardsCompatibility`
// those from 1 to 10 million have two decimals, and those from 1 to 10 billion where one was asked for.
std::string CurrencyString(std::int64_t amount, bool isShort = true, Prefix prefix = {}, int maxDecimals = 1,
                           bool useBackwardsCompatibility = true);
// Like CurrencyString, but amounts from `max` on are always short.
std::string CurrencyStringWithLimit(std::int64_t amount, bool isShort = true, std::int64_t max = 10'000'000, Prefix prefix = {});
// Cuts decimals until so many digits are left.
std::string CurrencyStringWithDigitsLimit(std::int64_t amount, bool isShort = true, Prefix prefix = {}, int maxDecimals = 1,
                                          int maxDigits = 10);
// "100/200", of stakes and buy-ins.
std::string CurrencyRange(std::int64_t from, std::int64_t to);
// An older short form, which cuts: 1,999 is "1.9K".
std::string MoneyConvert(float amount);
// Rounds an amount down to the steps of the raise bar.
std::int64_t MoneyRaiseBarRound(std::int64_t amount);
// Counts a label from one amount to the other.
Routine AnimateNumberCountCo(Ref<Text> label, std::int64_t start, std::int64_t end, float duration, std::string prefix = {});

// ---- Arabic and Hebrew in the order in which they are shown from left to right. A label that gets such a text needs
// Text::leftToRight, or it turns the text back.
bool HasRTLChars(std::string_view text);
bool IsEnglish(std::string_view text);  // judged by the first characters
// Reverses a text; with keepSpecialCharacters only letters change places.
std::string Reverse(std::string_view text, bool keepSpecialCharacters = false);
// Reverses the whole text unless it is English.
std::string RTL(std::string_view text);
// Reverses each word by itself, and the order of the words when all of them are Arabic or Hebrew.
std::string RTLMultiWordString(std::string_view text);

// The part of a name before the first blank. Labels order Arabic and Hebrew themselves, so names are never reversed.
std::string FirstName(std::string_view text);

std::string EscapeURL(std::string_view text);
// Whether the pattern is found anywhere in the text, in any case.
// The first use of a pattern reads it, which may take longer than a frame, unless PrepareRegex did so aside.
void PrepareRegex(std::string pattern);
bool RegexMatch(std::string_view text, std::string_view pattern);
int CountCharsAtEndOfString(std::string_view text, char character);

}  // namespace Vostrel::TextHelper
