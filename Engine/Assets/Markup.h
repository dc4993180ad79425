#pragma once

#include <pugixml.hpp>
#include <string>
#include <vector>

#include "Engine/Assets/Asset.h"

namespace Engine {

// An XML file as it was written, which knows on what line an element stands.
class Markup : public Asset {
 public:
  explicit Markup(std::string text);  // throws on malformed text
  int LineOf(pugi::xml_node element) const;

  pugi::xml_document document;

 private:
  int LineAt(std::ptrdiff_t offset) const;
  std::vector<std::ptrdiff_t> _lineEnds;
};

}  // namespace Engine
