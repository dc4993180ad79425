#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "Engine/Base/Math.h"

namespace Engine {

class Font;

// The look of the program in one file, Theme.xml: colours, fonts and sizes by name, and styles, which are sets of
// attributes for components:
//
//   <color name="gold" value="#F6C453"/>   <size name="gap" value="24"/>   <font name="text" file="Fonts/..." bold="..."/>
//   <style for="Text" font="text"/>                                    every Text begins with it
//   <style name="title" for="Text" font="display" color="gold"/>       <Text style="title"/>
//   <style name="headline" base="title" size="80"/>                    built on another one
//   <style name="Panel" for="Image" sprite="ui/panel"/>                <Panel/> is an Image in that style
class Theme {
 public:
  // Attributes with what they are set to, those of the styles it is built on first.
  using Style = std::vector<std::pair<std::string, std::string>>;

  // "gold", "gold 50%", "#rrggbb", "#rrggbbaa".
  static std::optional<Color> FindColor(std::string_view text);
  static std::optional<float> FindSize(std::string_view name);
  static Font* FindFont(std::string_view name);
  // A style by name; an empty name gives the component's default style.
  static const Style* FindStyle(std::string_view name, std::string_view component);
  // The component that a style is for; empty when there is no such style.
  static std::string_view ComponentOf(std::string_view style);
};

}  // namespace Engine
