#pragma once

#include "App/Flights/GenericFlyingObjectsController.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// The player's shields, each of which protects his streak from one missed day. They stand from the left.
class ShieldGridDisplay : public Component {
 public:
  void Initialize(std::int32_t held, std::int32_t slots);
  // Where the next one goes; a full row takes it at its end.
  Vector3 FetchNextShieldWorldPosition() const;
  void AddShield();
  Vector3 UseShield();  // the last one, which was there

  // Tells how many days were missed, while so many shields leave the row, line up and save today's card.
  Routine ProtectStreak(std::int32_t days, Vector3 card);
  // Tells that there were too few of them. They all break.
  Routine LoseStreak();
  // From anywhere into the row.
  Routine FlyIn(Vector3 from);
  static void Describe(Description<ShieldGridDisplay>& d);

 private:
  Ref<Animator> Last() const { return _slots.at(_held - 1); }
  void Say(const std::string& header, const std::string& footer);
  Routine DestroyAllShields();

  Ref<Animator> shieldPrefab;
  Ref<Node> shieldsContainer;
  std::vector<Ref<Animator>> _slots;
  std::size_t _held = 0;

  Ref<GenericFlyingObjectsController> flightManager;
  Ref<Node> flyingShieldPrefab;
  Ref<MovementData> flyToCenter, flyToCard;
  float flyToCenterOffset = 200;  // between those that line up
  Ref<Animator> protectDisplay;
  Ref<Text> headerText, footerText;
  std::string headerOne, footerOne, headerMany, footerMany, headerLost, footerLost;
};

}  // namespace Vostrel
