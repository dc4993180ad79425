#pragma once

#include <map>
#include <string>

#include "Engine/Assets/Asset.h"
#include "Engine/Base/Describe.h"

namespace Engine {

// How a graphic's colours are changed while it is drawn. The shader decides which properties it has at first:
//   Plain       _Color
//   Saturation  _Color, _Saturation (0: grey, 1: as it is)
//   Flash       _Color, _Flash (1: all white, tinted by _Color)
//   Additive    _Color, _Additive (1: adds light instead of covering)
// Others may be set on top; every shader heeds all of the above.
class Material : public Asset {
 public:
  std::string shader = "Plain";
  std::map<std::string, float> numbers;
  std::map<std::string, Color> colors;
  Ref<Texture> mainTexture;  // drawn in place of an image's sprite

  bool Has(const std::string& property) const;
  float GetNumber(const std::string& property) const;
  void SetNumber(const std::string& property, float value) { numbers[property] = value; }
  Color GetColor(const std::string& property) const;
  void SetColor(const std::string& property, Color value) { colors[property] = value; }

  // A copy that ends with its last Ref.
  Ref<Material> Copy() const;

  static void Describe(Description<Material>& d);

 private:
  friend class Painter;
  void CheckShader();
  std::string _checked;
};

}  // namespace Engine
