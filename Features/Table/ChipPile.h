#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/UI/Graphic.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// Chips for the amount that a label tells, "$1.2K", heaped up in its node. Those that are added fall on top.
class ChipPile : public Graphic {
 public:
  ChipPile() { touchable = false; }

  static void Describe(Description<ChipPile>& d);
  // The few chips that come nearest to the amount, the most valuable first.
  static std::vector<std::string_view> ChipsFor(std::int64_t amount, std::size_t most);
  static std::int64_t AmountOf(std::string_view text);

  void OnDisabled() override;
  void OnUpdate() override;
  void Draw(Painter& painter) override;

  Ref<Text> label;
  std::int32_t most = 8;
  std::string sound;  // played when chips land

 private:
  struct Chip {
    std::string_view value;
    Ref<Sprite> sprite;
    float age;  // seconds since the chip began to fall; negative while it waits
  };
  std::string _text;
  std::vector<Chip> _chips;
};

}  // namespace Vostrel
