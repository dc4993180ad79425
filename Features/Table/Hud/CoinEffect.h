#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// A coin that is thrown aside and then finds its way to the target, where it ends.
class HomingMissile : public Component {
 public:
  static void Describe(Description<HomingMissile>& d);
  void Init(Vector2 destination, float push);
  void OnUpdate() override;

  float speed = 8;  // hundreds of units a second

 private:
  Vector2 target, direction;
  float temp = 0;  // how strongly the target pulls
};

class CoinEffect : public Component {
 public:
  static void Describe(Description<CoinEffect>& d);
  // To a point of the world, some coins in each of so many frames.
  void ShowCoinEffect(Vector2 destination, int coinsPerFrame, int frames, float push);

 private:
  Routine Throw(Vector2 destination, int coinsPerFrame, int frames, float push);

  Ref<Node> CoinPrefab;
};

}  // namespace Vostrel
