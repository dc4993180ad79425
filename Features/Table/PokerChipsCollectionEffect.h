#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Assets/Asset.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// Chips that fly to a winner, one after another.
class PokerChipsCollectionEffect : public Component {
 public:
  static void Describe(Description<PokerChipsCollectionEffect>& d);

  struct Flight {
    Vector2 from;
    int count = 8;
    Vector2 to;
    float spawnDuration = 0.5f, pathDuration = 0.5f;  // seconds
  };
  // Positions are from this node's middle.
  void Spawn(const Flight& flight);
  void EndAllActiveSpawns();
  std::size_t FlyingChips() const { return _flying; }

 private:
  Node& TakeChip();
  Routine Fly(Flight flight);

  Ref<Node> m_chipPrefab;
  std::vector<Ref<Sprite>> looks;  // the flying chips use these sprites in turn
  std::vector<Ref<Node>> _chips;   // a pool: unused chips are inactive
  std::size_t _flying = 0;
};

}  // namespace Vostrel
