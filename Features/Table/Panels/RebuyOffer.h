#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Component.h"

namespace Vostrel {

// Brings chips to a player who has lost his, once in a hand: by itself where he wants it so, or by a dialog.
class RebuyOffer : public Component {
 public:
  static void Describe(Description<RebuyOffer>& d);
  static void Show();

  void OnStart() override;

 private:
  void OnState();

  std::int32_t _offeredIn = -1;  // the hand's number
};

}  // namespace Vostrel
