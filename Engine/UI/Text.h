#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "Engine/UI/Graphic.h"
#include "Engine/UI/Layout.h"

namespace Engine {

class Font;
struct TextLayout;

// A text with rich tags: <b>, <i>, <color=#rrggbb>, <alpha=#aa>, <size=40> or <size=80%>, <br>, <sprite=name>,
// <link=id>. Right-to-left scripts are ordered and joined. Characters are counted as code points, without the tags.
class Text : public Graphic, public ILayoutInput {
 public:
  enum class Align { Left, Center, Right };
  enum class VerticalAlign { Top, Middle, Bottom };
  enum class Overflow { Visible, Ellipsis, Shrink };  // when it is larger than the rectangle

  std::string text;
  Ref<Font> font;
  float size = 36;
  Align align = Align::Center;
  VerticalAlign verticalAlign = VerticalAlign::Middle;
  Overflow overflow = Overflow::Visible;
  bool wraps = true;
  bool rich = true;
  float minSize = 18;  // how far Shrink goes
  float lineSpacing = 1;
  float outline = 0;  // width
  Color outlineColor{0, 0, 0, 1};
  Vector2 shadow;  // offset; none when zero
  Color shadowColor{0, 0, 0, 0.5f};
  float shadowBlur = 0;
  bool gradient = false;  // from `color` at the top of each line to `gradientColor` at its foot
  Color gradientColor;
  bool leftToRight = false;  // the text comes in the order in which it is shown, whatever its script

  // Escapes what people wrote, such as a name, for use within rich text: none of it works as a tag. A label that shows nothing
  // else has `rich` off instead.
  static std::string Plain(std::string_view written);

  // Finds the pictures of <sprite=name>.
  static std::function<Ref<Sprite>(std::string_view name)> findSprite;

  Text();
  ~Text() override;

  // The size of the text as it is laid out now, and as it would be in a rectangle of that width.
  Vector2 MeasuredSize();
  Vector2 MeasuredSize(float width);
  int LineCount();
  // The id of the link under a point of the world.
  std::optional<std::string> LinkAt(Vector2 worldPoint);
  // Where the caret stands before a character, from the rectangle's pivot, and the character nearest to a point.
  Vector2 CaretAt(std::size_t character);
  std::size_t CharacterAt(Vector2 worldPoint);

  void Draw(Painter& painter) override;
  Wanted Wants(Axis axis) override;
  static void Describe(Description<Text>& d);

 private:
  const TextLayout& Layout();
  std::unique_ptr<TextLayout> _layout;  // kept until something that it depends on changes
};

inline auto Members(Text::Align) {
  using enum Text::Align;
  return Enumerate<Left, Center, Right>();
}
inline auto Members(Text::VerticalAlign) {
  using enum Text::VerticalAlign;
  return Enumerate<Top, Middle, Bottom>();
}
inline auto Members(Text::Overflow) {
  using enum Text::Overflow;
  return Enumerate<Visible, Ellipsis, Shrink>();
}

}  // namespace Engine
