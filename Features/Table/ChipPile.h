#pragma once

#include "Engine/UI/Graphic.h"
#include "Engine/UI/Text.h"
#include "Core/Base/Vostrel.h"

namespace Vostrel {

// Chips for the amount that a label tells, "$1.2K", heaped up in its node. Those that are added fall on top.
class ChipPile : public Graphic {
 public:
  ChipPile() { touchable = false; }

  static void Describe(Description<ChipPile>& d);
  // The few chips that come nearest to the amount, the most valuable first.
  static std::vector<std::string_view> ChipsFor(std::int64_t amount, std::size_t most);
  static std::int64_t AmountOf(std::string_view text);

  void OnUpdate() override;
  void Draw(Painter& painter) override;

  Ref<Text> label;
  std::int32_t most = 8;

 private:
  struct Chip {
    std::string_view value;
    Ref<Sprite> sprite;
    float age;  // seconds; below 0 it is still to come
  };
  std::string _text;
  std::vector<Chip> _chips;
};

// The free places of the table, each with an invitation.
class EmptySeats : public Component {
 public:
  static void Describe(Description<EmptySeats>& d) { d.Base<Component>().Fields<&EmptySeats::seats>(); }
  void OnUpdate() override;

 private:
  Ref<Node> seats;  // its first place is the player's own
};

}  // namespace Vostrel
