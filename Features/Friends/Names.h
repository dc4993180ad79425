#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// A name for comparing in any script, whatever its case and accents: "lukasz" is found in "Łukasz".
std::string FoldedName(std::string_view name);

// A name for the middle of a rich text, which keeps its own direction.
std::string NameInText(std::string_view name);

// What orders names as the player's language does: compare the keys as texts.
std::string NameSortKey(std::string_view name);

}  // namespace Vostrel
