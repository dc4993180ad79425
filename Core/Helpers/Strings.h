#pragma once

#include "Core/Base/Vostrel.h"

// Lengths are in characters, not bytes.
namespace Vostrel {

namespace VSLGeneralUtils {

// "Chris..." for what is longer than `limit`.
std::string ShortString(std::string_view text, std::size_t limit, std::string_view suffix = "...");
// Whether an avatar text is the id of somebody's own picture and not the number of a default one.
bool IsValidFacebookID(std::string_view avatarId);

// Lower case, without blanks at the ends and without any "_", "-", " " and "'".
std::string NormalizedString(std::string_view text);
// "48-69" for "Hi"; what isn't ASCII counts as a question mark.
std::string ToHex(std::string_view text, std::string_view separator = {});
// The decimal digits of a text, of any script.
std::string GetNumbers(std::string_view text);

}  // namespace VSLGeneralUtils

namespace VSLStringExtensions {

// Trims the given characters from both ends; blanks when none are given.
std::string_view TrimChars(std::string_view text, std::string_view characters);

}  // namespace VSLStringExtensions

}  // namespace Vostrel
