/*
 * Loads a sheet's pages first, in their listed order, then turns each entry into a sprite that
 * points to its page by index and covers a part of it. Each entry is guarded by itself, so a
 * damaged one costs only its own sprite, while an error outside the entries ends the loading.
 */
#include "Engine/Render/SpriteSheet.h"

#include "Engine/Base/Json.h"
#include "Engine/Base/Report.h"
#include "Engine/Render/Texture.h"

namespace Engine {

std::map<std::string, Ref<Sprite>> LoadSpriteSheet(std::string_view json, const std::function<Ref<Texture>(const std::string&)>& loadPage) {
  std::map<std::string, Ref<Sprite>> sprites;
  Guarded([&] {
    const Json sheet = boost::json::parse(json);
    std::vector<Ref<Texture>> pages;
    for (const Json& page : sheet.at("pages").as_array()) pages.push_back(loadPage(std::string(page.as_string())));
    for (const auto& [name, entry] : sheet.at("sprites").as_object()) {
      Guarded([&] {
        const auto& about = entry.as_object();
        const auto number = [](const Json& value) { return value.to_number<float>(); };
        const auto& page = pages.at(about.at("page").to_number<std::size_t>());
        // A page without a texture skips its sprites.
        if (!page) return;
        const Rect area{number(about.at("x")), number(about.at("y")), number(about.at("w")), number(about.at("h"))};
        const Ref<Sprite> sprite = MakeSprite(*page);
        sprite->name = name;
        sprite->area = area;
        if (const Json* border = about.if_contains("border")) {
          sprite->border = {number(border->at(0)), number(border->at(1)), number(border->at(2)), number(border->at(3))};
        }
        if (const Json* pivot = about.if_contains("pivot")) {
          sprite->pivot = {number(pivot->at(0)), number(pivot->at(1))};
        }
        // Stored last, so that an entry that throws at its border or pivot leaves no half-made
        // sprite.
        sprites[std::string(name)] = sprite;
      });
    }
  });
  return sprites;
}

}  // namespace Engine
