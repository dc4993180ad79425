/*
 * Answers which properties a material has and what their values are. A value set on the material
 * wins over the default of its shader, which comes from a small table. The painter checks the
 * shader's name and reads the properties whenever it places a graphic that has a material.
 */
#include "Engine/Render/Material.h"

#include <array>

#include "Engine/Base/Report.h"

namespace Engine {
namespace {

struct Shader {
  // number is the property that the shader has besides _Color, empty for none; usual is its value
  // until the material sets one.
  std::string_view name, number;
  float usual = 0;
};

constexpr std::array kShaders{Shader{"Plain", ""}, Shader{"Saturation", "_Saturation", 1}, Shader{"Flash", "_Flash", 0},
                              Shader{"Additive", "_Additive", 1}};

const Shader* FindShader(std::string_view name) {
  const auto found = std::ranges::find(kShaders, name, &Shader::name);
  return found == kShaders.end() ? nullptr : &*found;
}

class OwnedMaterial final : public Material {
 public:
  OwnedMaterial() { EndWithLastRef(); }
};

const Registered<Material> registered;

}  // namespace

bool Material::Has(const std::string& property) const {
  const Shader* known = FindShader(shader);
  return numbers.contains(property) || colors.contains(property) || (known && (property == "_Color" || property == known->number));
}

float Material::GetNumber(const std::string& property) const {
  if (const auto found = numbers.find(property); found != numbers.end()) return found->second;
  const Shader* known = FindShader(shader);
  // Saturation is 1 under the other shaders too, as 0 would turn the graphic grey.
  return known && known->number == property ? known->usual : property == "_Saturation" ? 1.f : 0.f;
}

Color Material::GetColor(const std::string& property) const {
  const auto found = colors.find(property);
  return found != colors.end() ? found->second : Color();
}

Ref<Material> Material::Copy() const {
  const Ref<Material> copy = new OwnedMaterial();
  copy->name = name;
  copy->shader = shader;
  copy->numbers = numbers;
  copy->colors = colors;
  copy->mainTexture = mainTexture;
  return copy;
}

void Material::CheckShader() {
  // The name checked last is remembered, so an unknown shader isn't reported again in every frame.
  if (_checked == shader) return;
  _checked = shader;
  if (!FindShader(shader)) ReportError("Unknown shader " + shader + " of the material " + name);
}

void Material::Describe(Description<Material>& d) {
  d.Fields<&Material::name, &Material::shader, &Material::numbers, &Material::colors, &Material::mainTexture>();
}

}  // namespace Engine
