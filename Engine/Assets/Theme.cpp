/*
 * Answers look-ups of colours, sizes, fonts and styles from tables that are filled out of the
 * theme's markup when a name is first asked for. Look-ups by name go through Current(), which
 * loads the markup and has Read() sort its elements into one shared Names. When the markup can't
 * be loaded the tables stay empty, nothing is found, and the next look-up tries to load it again.
 * Pointers and views into the tables hold only until these are emptied for another reading.
 */
#include "Engine/Assets/Theme.h"

#include <charconv>
#include <unordered_map>

#include "Engine/Assets/Assets.h"
#include "Engine/Assets/Markup.h"
#include "Engine/Assets/Values.h"
#include "Engine/Data/Format.h"
#include "Engine/Render/Font.h"

namespace Engine {
namespace {

struct Names {
  Ref<Markup> file;
  std::unordered_map<std::string, Color> colors;
  std::unordered_map<std::string, float> sizes;
  std::unordered_map<std::string, Ref<Font>> fonts;
  std::unordered_map<std::string, Theme::Style> styles;  // "Text title"
  std::unordered_map<std::string, std::string> components;
};

// Six or eight digits after the '#', and nothing behind them. Six get an alpha of ff: "#F6C453"
// becomes 0xF6C453FF, and red is 0xF6 / 255, about 0.96.
std::optional<Color> ParseHex(std::string_view text) {
  if (text.size() != 7 && text.size() != 9) return {};
  std::uint32_t bits = 0;
  const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), bits, 16);
  if (text[0] != '#' || error != std::errc() || end != text.data() + text.size()) return {};
  if (text.size() == 7) bits = bits << 8 | 0xff;
  const auto part = [&](int shift) { return static_cast<float>(bits >> shift & 0xff) / 255; };
  return Color{part(24), part(16), part(8), part(0)};
}

// Adds the attributes of a style after those that it is built on, and tells for which component it is.
std::string Gather(pugi::xml_node theme, pugi::xml_node element, Theme::Style& style, int depth) {
  std::string component;
  // The base is looked up in the markup, not among the styles read so far, so it may stand further
  // down. The depth ends the recursion when styles are built on each other in a circle.
  if (const auto base = element.attribute("base"); base && depth < 10) {
    const auto below = theme.find_child_by_attribute("style", "name", base.value());
    if (below) component = Gather(theme, below, style, depth + 1);
  }
  // The element's own "for" replaces the component that came from the base. An attribute that both
  // of them set is in the list twice, the base's first.
  for (const auto attribute : element.attributes()) {
    const std::string_view name = attribute.name();
    if (name == "for") component = attribute.value();
    else if (name != "name" && name != "base") style.emplace_back(name, attribute.value());
  }
  return component;
}

void Read(Names& names, pugi::xml_node theme) {
  for (const auto element : theme.children()) {
    const std::string_view kind = element.name();
    const std::string name = element.attribute("name").value(), value = element.attribute("value").value();
    const auto complain = [&](std::string_view text) {
      ReportError("Theme.xml:" + std::to_string(names.file->LineOf(element)) + ": " + std::string(text));
    };
    if (kind == "color") {
      const auto color = ParseHex(value);
      if (color) names.colors[name] = *color;
      else complain("\"" + value + "\" is no colour");
    } else if (kind == "size") {
      // ParseFloat falls back on Theme::FindSize, which enters Current() again while this loop
      // runs, so a size can be given by the name of one above it.
      if (!ParseFloat(value, names.sizes[name])) complain("\"" + value + "\" is no number");
    } else if (kind == "font") {
      auto* font = Assets::Load<Font>(element.attribute("file").value());
      if (!font) {
        complain("there is no font \"" + std::string(element.attribute("file").value()) + "\"");
      } else if (const auto bold = element.attribute("bold")) {
        font->bold = Assets::Load<Font>(bold.value());
      }
      // A font that failed to load is entered as null, so FindFont gives null for it just as for
      // an unknown name.
      names.fonts[name] = font;
    } else if (kind == "style") {
      Theme::Style style;
      const auto component = Gather(theme, element, style, 0);
      if (component.empty()) complain("the style is for no component, or is built on none");
      names.components[name] = component;
      // A style without a name gets a key that ends in the space, "Text ", which is what FindStyle
      // builds from an empty name.
      names.styles[component + " " + name] = std::move(style);
    } else {
      complain("<" + std::string(kind) + "> is unknown here");
    }
  }
}

Names& Current() {
  static Names names;
  if (names.file) return names;
  names = {};
  // The file has to be set before Read() runs: reading a size can call Current() again, and that
  // call must return the half-filled tables instead of starting over.
  names.file = Assets::Load<Markup>("Theme");
  if (names.file) Read(names, names.file->document.document_element());
  return names;
}

template <class T>
const T* Look(const std::unordered_map<std::string, T>& map, std::string_view name) {
  const auto found = map.find(std::string(name));
  return found == map.end() ? nullptr : &found->second;
}

}  // namespace

std::optional<Color> Theme::FindColor(std::string_view text) {
  if (text.starts_with('#')) return ParseHex(text);
  const auto space = text.find(' ');
  // Without a space, this is the whole text. "gold 50%" is split into "gold" and "50%", and the
  // share scales the alpha that the colour already has: 0.8 becomes 0.4.
  const auto* named = Look(Current().colors, text.substr(0, space));
  if (!named) return {};
  if (space == std::string_view::npos) return *named;
  auto share = Trimmed(text.substr(space));
  float percent = 0;
  if (!share.ends_with('%') || !ParseFloat(share.substr(0, share.size() - 1), percent)) return {};
  return named->WithAlpha(named->a * percent / 100);
}

std::optional<float> Theme::FindSize(std::string_view name) {
  const auto* found = Look(Current().sizes, name);
  return found ? std::optional(*found) : std::nullopt;
}

Font* Theme::FindFont(std::string_view name) {
  const auto* found = Look(Current().fonts, name);
  return found ? found->Get() : nullptr;
}

const Theme::Style* Theme::FindStyle(std::string_view name, std::string_view component) {
  return Look(Current().styles, std::string(component) + " " + std::string(name));
}

std::string_view Theme::ComponentOf(std::string_view style) {
  const auto* found = Look(Current().components, style);
  return found ? std::string_view(*found) : std::string_view();
}

}  // namespace Engine
