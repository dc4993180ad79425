/*
 * Turns UTF-8 names into forms for searching, for display and for sorting. Folding and sort keys
 * go through ICU, except that a plain ASCII name is folded byte by byte. The sort key falls back
 * on the folded name when no collator can be made.
 */
#include "Features/Friends/Names.h"

#include <unicode/coll.h>
#include <unicode/normalizer2.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>

#include "Engine/UI/Text.h"

namespace Vostrel {
namespace {

icu::UnicodeString FromUtf8(std::string_view text) {
  return icu::UnicodeString::fromUTF8({text.data(), static_cast<std::int32_t>(text.size())});
}

// Letters that aren't made of a plain one and a mark.
UChar32 WithoutStroke(UChar32 letter) {
  // Small letters are enough here, as FoldedName folds the case first: "Ł" arrives as "ł" and
  // leaves as "l".
  switch (letter) {
    case U'ł': return 'l';
    case U'ø': return 'o';
    case U'đ': return 'd';
    case U'ı': return 'i';
    default: return letter;
  }
}

}  // namespace

std::string FoldedName(std::string_view name) {
  std::string folded;
  // The cast matters: where char is signed, a byte above 0x7F is negative and would pass for
  // ASCII.
  if (std::ranges::all_of(name, [](char c) { return static_cast<unsigned char>(c) < 0x80; })) {
    std::ranges::transform(name, std::back_inserter(folded), [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
    return folded;
  }
  UErrorCode error = U_ZERO_ERROR;
  const auto* parts = icu::Normalizer2::getNFKDInstance(error);
  auto text = FromUtf8(name).foldCase();
  if (U_SUCCESS(error)) text = parts->normalize(text, error);
  icu::UnicodeString plain;
  // Steps by code point, so that a surrogate pair isn't split. "É" is by now "e" and a mark, and
  // only the "e" is kept.
  for (std::int32_t i = 0; i < text.length(); i = text.moveIndex32(i, 1)) {
    const auto letter = text.char32At(i);
    if (u_charType(letter) != U_NON_SPACING_MARK) plain.append(WithoutStroke(letter));
  }
  plain.toUTF8String(folded);
  return folded;
}

// U+2068 and U+2069 isolate the name, so a right-to-left one doesn't reorder the words around it.
std::string NameInText(std::string_view name) { return "\u2068" + Text::Plain(std::string(name)) + "\u2069"; }

std::string NameSortKey(std::string_view name) {
  static const std::unique_ptr<icu::Collator> collator = [] {
    UErrorCode error = U_ZERO_ERROR;
    std::unique_ptr<icu::Collator> made(icu::Collator::createInstance(error));
    if (U_FAILURE(error)) made.reset();
    return made;
  }();
  const auto text = FromUtf8(name);
  if (!collator) return FoldedName(name);
  // This call only measures. The length includes the zero byte that ends the key.
  std::string key(static_cast<std::size_t>(collator->getSortKey(text, nullptr, 0)), '\0');
  collator->getSortKey(text, reinterpret_cast<std::uint8_t*>(key.data()), static_cast<std::int32_t>(key.size()));
  return key;
}

}  // namespace Vostrel
