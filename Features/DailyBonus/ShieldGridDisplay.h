#pragma once

#include "App/Flights/GenericFlyingObjectsController.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// The player's shields, each of which protects his streak from one missed day. They fill the row from the left.
class ShieldGridDisplay : public Component {
 public:
  void Initialize(std::int32_t held, std::int32_t slots);

  // Tells how many days were missed, while a shield for each leaves the row and flies into today's card.
  Routine ProtectStreak(std::int32_t days, Vector3 card);
  // Tells that the streak has ended, and breaks the remaining shields.
  Routine LoseStreak();
  // Won shields fly into the row one by one. When the row is full, one overflow shield stands for the rest.
  Routine FlyIn(std::int64_t amount, Vector3 from);
  static void Describe(Description<ShieldGridDisplay>& d);

 private:
  Ref<Animator> Last() const { return _slots.at(_held - 1); }
  Vector3 FetchNextShieldWorldPosition() const;  // the first free slot, or the last one of a full row
  Vector3 UseShield();                           // takes the last shield out of the row, and tells where it stood
  void Say(const std::string& header, const std::string& footer);
  Routine DestroyAllShields();

  Ref<Animator> shieldPrefab, overflowDisplay;
  Ref<Node> shieldsContainer;
  std::vector<Ref<Animator>> _slots;
  std::size_t _held = 0;

  Ref<GenericFlyingObjectsController> flightManager;
  Ref<Node> flyingShieldPrefab;
  Ref<MovementData> flyToCenter, flyToCard;
  float flyToCenterOffset = 200;  // distance between the shields that line up in the middle
  Ref<Animator> protectDisplay;
  Ref<Text> headerText, footerText;
  std::string headerOne, footerOne, headerMany, footerMany, headerLost, footerLost;
};

}  // namespace Vostrel
