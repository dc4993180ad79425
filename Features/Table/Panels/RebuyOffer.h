#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Component.h"

namespace Vostrel {

// Gets a player who has lost his chips new ones, at most once a hand: by the automatic rebuy, or by a dialog.
class RebuyOffer : public Component {
 public:
  static void Describe(Description<RebuyOffer>& d);
  static void Show();

  void OnStart() override;

 private:
  void OnState();
  static void ShowBought();

  std::pair<std::int32_t, std::int32_t> _offeredIn;  // the last offer's game, and the number of its hand there
  std::int32_t _brokeAt = 0;                         // the game in which the player has no chips now; 0: he has some
};

}  // namespace Vostrel
