/*
 * Shortens, normalizes and filters UTF-8 texts. Where it is enough to know where a character
 * starts, the bytes are walked directly; where its case or kind matters, ICU decodes the text
 * first. TrimChars returns a view into its argument, which must outlive the result.
 */
#include "Core/Helpers/Strings.h"

#include <unicode/locid.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>

#include "Engine/Data/Format.h"

namespace Vostrel {
std::string VSLGeneralUtils::ShortString(std::string_view text, std::size_t limit, std::string_view suffix) {
  std::size_t characters = 0;
  for (std::size_t i = 0; i < text.size(); ++i) {
    // Bytes of the form 10xxxxxx continue a character and aren't counted. The cut falls before the
    // first character too many: "Hello" with limit 2 gives "He...".
    if ((text[i] & 0xC0) != 0x80 && characters++ == limit) return std::string(text.substr(0, i)).append(suffix);
  }
  return std::string(text);
}

bool VSLGeneralUtils::IsValidFacebookID(std::string_view avatarId) {
  if (const auto number = ParseNumber<std::uint64_t>(avatarId)) return *number > 10;
  // Shortening to two characters changes just the longer texts, so "ab" fails and "abc" passes.
  return ShortString(avatarId, 2, "") != avatarId;
}

std::string VSLGeneralUtils::NormalizedString(std::string_view text) {
  std::string lower;
  // The root locale keeps the result independent of the phone's language; Turkish, for one, lowers
  // "I" differently.
  icu::UnicodeString::fromUTF8({text.data(), static_cast<int>(text.size())}).toLower(icu::Locale::getRoot()).toUTF8String(lower);
  std::erase_if(lower, [](char c) { return c == '_' || c == '-' || c == ' ' || c == '\''; });
  return std::string(Trimmed(lower));
}

std::string VSLGeneralUtils::ToHex(std::string_view text, std::string_view separator) {
  std::string hex;
  for (const char c : text) {
    // Skipping continuation bytes makes each character outside ASCII a single "3F".
    if ((c & 0xC0) == 0x80) continue;
    if (!hex.empty()) hex += separator;
    hex += Boxed(c & 0x80 ? '?' + 0 : c + 0).ToString("X2");
  }
  return hex;
}

std::string VSLGeneralUtils::GetNumbers(std::string_view text) {
  std::string digits;
  const auto characters = icu::UnicodeString::fromUTF8({text.data(), static_cast<int>(text.size())});
  for (int i = 0; i < characters.length(); i = characters.moveIndex32(i, 1)) {
    if (const auto c = characters.char32At(i); u_isdigit(c)) icu::UnicodeString(c).toUTF8String(digits);
  }
  return digits;
}

std::string_view VSLStringExtensions::TrimChars(std::string_view text, std::string_view characters) {
  if (characters.empty()) return Trimmed(text);
  const auto start = text.find_first_not_of(characters);
  return start == text.npos ? std::string_view() : text.substr(start, text.find_last_not_of(characters) - start + 1);
}

}  // namespace Vostrel
