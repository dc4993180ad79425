/*
 * Splits a text into characters that point into tables of styles and sprites, with links reached
 * through the styles. Parser::Run goes through the UTF-8 once and hands what stands between `<`
 * and the next `>` to Apply. Apply changes the current style, adds a character, drops the tag, or
 * refuses it, and then the bracket is plain text. Open and Close keep a stack of the styles to
 * return to, and Switch keeps equal styles from being stored twice.
 */
#include "Engine/Render/RichText.h"

#include <unicode/utf8.h>

#include <array>
#include <charconv>
#include <optional>

#include "Engine/UI/Text.h"

namespace Engine {
namespace {

// Takes a name from the table, in lower case, or `#` with six or eight hex digits; anything else
// gives nothing.
std::optional<Color> ReadColor(std::string_view text) {
  constexpr std::array<std::pair<std::string_view, Color>, 10> kNamed{{{"white", {1, 1, 1, 1}},
                                                                       {"black", {0, 0, 0, 1}},
                                                                       {"red", {1, 0, 0, 1}},
                                                                       {"green", {0, 0.5f, 0, 1}},
                                                                       {"blue", {0, 0, 1, 1}},
                                                                       {"yellow", {1, 0.92f, 0.02f, 1}},
                                                                       {"orange", {1, 0.5f, 0, 1}},
                                                                       {"purple", {0.63f, 0.13f, 0.94f, 1}},
                                                                       {"grey", {0.5f, 0.5f, 0.5f, 1}},
                                                                       {"gray", {0.5f, 0.5f, 0.5f, 1}}}};
  for (const auto& [name, color] : kNamed) {
    if (text == name) return color;
  }
  if (text.empty() || text[0] != '#') return {};
  text.remove_prefix(1);
  std::uint32_t value = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, 16);
  // from_chars stops at the first character that is no digit, so the end is checked too: `#12xy34`
  // is no colour.
  if (error != std::errc() || end != text.data() + text.size()) return {};
  // Six digits get full alpha: ff8000 becomes ff8000ff.
  if (text.size() == 6) value = value << 8 | 0xff;
  else if (text.size() != 8) return {};
  const auto part = [value](int shift) { return float(value >> shift & 0xff) / 255; };
  return Color{part(24), part(16), part(8), part(0)};
}

// The whole text must be the number: `12px` gives nothing, and neither does a leading space or
// plus.
std::optional<float> ReadNumber(std::string_view text) {
  float value = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error != std::errc() || end != text.data() + text.size()) return {};
  return value;
}

class Parser {
  static constexpr char kNoTag = RichText::kNoTag;

 public:
  RichText result;

  void Run(std::string_view text, bool rich) {
    // Style 0 is the text's plain look. It must exist before the first tag, since Apply and Open
    // read the current style by index.
    result.styles.emplace_back();
    // Each character uses up at least one byte, so this is enough room.
    result.characters.reserve(text.size());
    const auto* bytes = reinterpret_cast<const std::uint8_t*>(text.data());
    const auto size = std::ptrdiff_t(text.size());
    for (std::ptrdiff_t at = 0; at < size;) {
      if (rich && text[std::size_t(at)] == '<') {
        const auto close = text.find('>', std::size_t(at));
        // After a refusal just the `<` is added and reading goes on behind it. In `a < b <b>x` the
        // first bracket is paired with the only `>` and refused, yet `<b>` still works.
        if (close != std::string_view::npos && Apply(text.substr(std::size_t(at) + 1, close - std::size_t(at) - 1))) {
          at = std::ptrdiff_t(close) + 1;
          continue;
        }
      }
      UChar32 code = 0;
      U8_NEXT(bytes, at, size, code);
      // Dropping the carriage return leaves one line break of a Windows line ending.
      if (code == '\r' || code == kNoTag) continue;
      // ICU gives a negative code for malformed bytes; they show as the replacement character.
      Add(code < 0 ? 0xFFFD : char32_t(code));
    }
  }

 private:
  void Add(char32_t code, int sprite = -1) { result.characters.push_back({code, _style, sprite}); }

  void Switch(const RichText::Style& style) {
    const auto found = std::ranges::find(result.styles, style);
    // For a new style this is the size of the list, which is just where push_back puts it.
    _style = int(found - result.styles.begin());
    if (found == result.styles.end()) result.styles.push_back(style);
  }

  bool Open(std::string_view name, const RichText::Style& style) {
    // Saves the style in force before the tag, so it has to come before Switch.
    _open.emplace_back(name, result.styles[std::size_t(_style)]);
    Switch(style);
    return true;
  }

  // Ends the innermost tag of that name; what was opened inside of it ends too.
  bool Close(std::string_view name) {
    // In `<b><i>x</b>` the closing tag brings back the style from before `<b>` and drops the `i`
    // entry as well; a later `</i>` is then a stray one.
    for (auto tag = _open.size(); tag-- > 0;) {
      if (_open[tag].first != name) continue;
      Switch(_open[tag].second);
      _open.resize(tag);
      return true;
    }
    constexpr std::array kKnown{"b", "i", "color", "alpha", "size", "link"};
    return std::ranges::find(kKnown, name) != kKnown.end();  // a stray closing tag is dropped
  }

  // Applies a tag; false when it is no tag, and so plain text.
  bool Apply(std::string_view tag) {
    if (tag.find(kNoTag) != std::string_view::npos) return false;
    if (tag.starts_with('/')) return Close(tag.substr(1));
    const auto equals = tag.find('=');
    // Without an equals sign this takes the whole tag.
    auto name = tag.substr(0, equals);
    while (name.ends_with(' ')) name.remove_suffix(1);
    auto value = equals == std::string_view::npos ? std::string_view() : tag.substr(equals + 1);
    if (value.size() >= 2 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);

    // A copy of the current style, so nested tags add to what is already set.
    auto style = result.styles[std::size_t(_style)];
    if (name == "br" || name == "br/") {
      Add('\n');
      return true;
    }
    if (name == "b" && value.empty()) {
      style.bold = true;
      return Open(name, style);
    }
    if (name == "i" && value.empty()) {
      style.italic = true;
      return Open(name, style);
    }
    if (name == "color" || name.starts_with('#')) {
      // `<#ff0000>` is short for a colour tag and is opened under that name, so `</color>` ends
      // it.
      const auto color = ReadColor(name == "color" ? value : name);
      if (!color) return false;
      // Replaces alpha too: a six-digit colour inside an alpha tag is opaque again.
      style.color = *color;
      style.hasColor = true;
      return Open("color", style);
    }
    if (name == "alpha") {
      // A value like `#80` is read as the colour `#ffffff80`, of which just the alpha is kept: 128
      // / 255.
      const auto number = value.size() == 3 ? ReadColor("#ffffff" + std::string(value.substr(1))) : std::nullopt;
      if (!number) return false;
      style.color.a = number->a;
      return Open(name, style);
    }
    if (name == "size") {
      const bool isShare = value.ends_with('%');
      const auto number = ReadNumber(isShare ? value.substr(0, value.size() - 1) : value);
      if (!number || *number <= 0) return false;
      // One of the two is reset: `50%` gives size 0 and scale 0.5, `24` gives size 24 and scale 1.
      // Nested shares don't multiply.
      style.size = isShare ? 0 : *number;
      style.scale = isShare ? *number / 100 : 1;
      return Open(name, style);
    }
    if (name == "link" && !value.empty()) {
      // Each link tag gets its own entry, even for an equal value, so neighbouring links stay
      // apart.
      style.link = int(result.links.size());
      result.links.emplace_back(value);
      return Open(name, style);
    }
    if ((name == "sprite" || name == "sprite name") && !value.empty()) {
      const auto sprite = Text::findSprite ? Text::findSprite(value) : nullptr;
      // An unknown sprite vanishes from the text instead of showing its tag.
      if (!sprite) return true;
      Add(RichText::kSprite, int(result.sprites.size()));
      result.sprites.push_back(sprite);
      return true;
    }
    return false;
  }

  int _style = 0;
  // Tag names with the style to return to, innermost last.
  std::vector<std::pair<std::string, RichText::Style>> _open;
};

}  // namespace

// Without `rich`, brackets are plain, but carriage returns and kNoTag are still left out.
RichText RichText::Parse(std::string_view text, bool rich) {
  Parser parser;
  parser.Run(text, rich);
  return std::move(parser.result);
}

}  // namespace Engine
