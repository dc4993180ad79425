#pragma once

#include "Engine/Animation/Tween.h"
#include "Engine/Scene/Component.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// A rank, whose digits roll to the next one like the reels of a slot machine: upwards when the player has risen.
class RankReels : public Component {
 public:
  void Show(std::int32_t rank);  // 0: nothing
  void Roll(std::int32_t from, std::int32_t to);
  float Seconds() const { return seconds; }
  void OnCreated() override;
  static void Describe(Description<RankReels>& d);

 private:
  // One digit for each reel, with leading zeros. A rank that has more gets more reels.
  std::vector<std::int32_t> DigitsOf(std::int32_t rank);
  Text& Line(std::size_t reel, std::size_t line) const;

  std::vector<Ref<Node>> reels;  // each shows one line of a strip, its only child
  std::int32_t lines = 6;        // how many lines a digit rolls past
  float seconds = 0.9f;
  Tween _rolling;
};

}  // namespace Vostrel
