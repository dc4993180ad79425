#pragma once

#include <functional>
#include <map>
#include <string>

#include "Engine/Assets/Asset.h"

namespace Engine {

// The sprites of a sheet, by name. `json` tells where they lie on its pages; `loadPage` gives a page's picture by its
// file name. A damaged sheet is reported and gives the sprites that are sound.
std::map<std::string, Ref<Sprite>> LoadSpriteSheet(std::string_view json, const std::function<Ref<Texture>(const std::string&)>& loadPage);

}  // namespace Engine
