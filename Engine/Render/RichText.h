#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Assets/Asset.h"

namespace Engine {

// A text taken apart into characters and the looks that its tags give them.
struct RichText {
  struct Style {
    Color color;            // multiplies the alpha of the text's own
    bool hasColor = false;  // else the text's own colour
    float size = 0;         // in units; 0: the text's own, times `scale`
    float scale = 1;
    bool bold = false, italic = false;
    int link = -1;
    friend bool operator==(const Style&, const Style&) = default;
  };
  struct Character {
    char32_t code = 0;
    int style = 0;
    int sprite = -1;
  };
  static constexpr char32_t kSprite = 0xFFFC;
  static constexpr char kNoTag = 2;  // invisible; inside a tag it turns that into plain text

  std::vector<Character> characters;
  std::vector<Style> styles;
  std::vector<std::string> links;
  std::vector<Ref<Sprite>> sprites;

  static RichText Parse(std::string_view text, bool rich);
};

}  // namespace Engine
