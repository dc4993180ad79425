#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"
#include "Engine/UI/Image.h"

namespace Vostrel {

// Effects of the whole room: darkness and confetti. Seats find it among their parents.
class TableMood : public Component {
 public:
  static void Describe(Description<TableMood>& d);

  void HoldBreath(bool isHeld);  // the room is dark while only the board decides
  void Celebrate();              // the player has won

 private:
  Ref<Image> hush;
  Ref<Node> confetti;
  bool _isHeld = false;
};

// The free places of the table, each with an invitation.
class EmptySeats : public Component {
 public:
  static void Describe(Description<EmptySeats>& d);
  void OnUpdate() override;

 private:
  Ref<Node> seats;  // the table's places, beginning with the player's own
};

}  // namespace Vostrel
