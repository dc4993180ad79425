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
  static void ShowBought();

  std::int32_t _offeredIn = -1;  // the hand's number
  std::int32_t _brokeAt = 0;     // the table where he has no chips now
};

}  // namespace Vostrel
