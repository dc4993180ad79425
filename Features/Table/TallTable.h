#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// On a screen taller than the design, what lies on the table comes nearer to the player's thumb and has more room
// between: the lower a thing lies, the further it moves down. Moves the children of its node; those without a size of
// their own only hold others, which move instead.
class TallTable : public Component {
 public:
  static void Describe(Description<TallTable>& d);
  void OnStart() override {
    Collect(GetNode());
    OnUpdate();
  }
  void OnUpdate() override;

  Ref<Node> art;  // the table itself, stretched by as much

 private:
  void Collect(Node& holder);

  std::vector<std::pair<Ref<Node>, float>> _things;  // and where they lie on the design's screen
  float _height = 0;
};

}  // namespace Vostrel
