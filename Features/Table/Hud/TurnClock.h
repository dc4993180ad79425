#pragma once

#include "Engine/UI/Text.h"
#include "Features/Table/Hud/HudPanel.h"

namespace Vostrel {

// The time that the player has left for his move, above whatever he has opened over the table.
class TurnClock : public Component {
 public:
  static void Describe(Description<TurnClock>& d);
  void OnUpdate() override;

 private:
  Ref<Node> clock;
  Ref<Text> secondsLabel;
};

}  // namespace Vostrel
