#include "Features/Friends/Names.h"

#include <unicode/coll.h>
#include <unicode/unistr.h>

namespace Vostrel {
namespace {

icu::UnicodeString FromUtf8(std::string_view text) {
  return icu::UnicodeString::fromUTF8({text.data(), static_cast<std::int32_t>(text.size())});
}

}  // namespace

std::string FoldedName(std::string_view name) {
  std::string folded;
  FromUtf8(name).foldCase().toUTF8String(folded);
  return folded;
}

std::string NameSortKey(std::string_view name) {
  static const std::unique_ptr<icu::Collator> collator = [] {
    UErrorCode error = U_ZERO_ERROR;
    std::unique_ptr<icu::Collator> made(icu::Collator::createInstance(error));
    if (U_FAILURE(error)) made.reset();
    return made;
  }();
  const auto text = FromUtf8(name);
  if (!collator) return FoldedName(name);
  std::string key(static_cast<std::size_t>(collator->getSortKey(text, nullptr, 0)), '\0');
  collator->getSortKey(text, reinterpret_cast<std::uint8_t*>(key.data()), static_cast<std::int32_t>(key.size()));
  return key;
}

}  // namespace Vostrel
