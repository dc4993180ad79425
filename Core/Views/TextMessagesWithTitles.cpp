/*
 * Looks up authored messages by key or at random. Both ways return a copy, so changing the result
 * leaves the asset as it was.
 */
#include "Core/Views/TextMessagesWithTitles.h"

#include "Core/Helpers/Random.h"

namespace Vostrel {

FIELDS(PlayerMessageData, &T::MessageTitle, &T::MessageBody)
FIELDS(TextMessagesWithTitles, &T::dataDictionary)

const Registered<TextMessagesWithTitles> registered;

PlayerMessageData TextMessagesWithTitles::FetchPlayerMessageDataById(const std::string& key) const {
  const auto found = dataDictionary.find(key);
  return found == dataDictionary.end() ? PlayerMessageData() : found->second;
}

PlayerMessageData TextMessagesWithTitles::FetchRandomMessageData() const {
  if (dataDictionary.empty()) return {};
  const auto count = static_cast<std::int32_t>(dataDictionary.size());
  // The number drawn is a count of steps from the first entry, so it must stay below the size; an
  // empty dictionary has already returned above.
  return std::next(dataDictionary.begin(), VSLGeneralUtils::GetRandom(0, count))->second;
}

}  // namespace Vostrel
