/*
 * Fades a dark image over the room, restarts the confetti, and shows an invitation at each free
 * place. HoldBreath acts only on a change, while EmptySeats compares the places anew at every
 * update.
 */
#include "Features/Table/TableMood.h"

#include "Engine/Animation/Tween.h"

namespace Vostrel {
namespace {

constexpr float _darkness = 0.6f, _darkening = 0.6f, _relief = 0.5f;

}  // namespace

const Registered<TableMood, EmptySeats> registered;

void TableMood::HoldBreath(bool isHeld) {
  if (std::exchange(_isHeld, isHeld) == isHeld) return;
  // The new fade takes over from the darkness reached so far, without a jump.
  Tween::KillAll(*this);
  if (!hush->GetNode().IsActive()) hush->SetAlpha(0);
  hush->GetNode().SetActive(true);
  Tween::Fade(*hush, isHeld ? _darkness : 0, isHeld ? _darkening : _relief).Target(*this).OnComplete(this, [this] {
    hush->GetNode().SetActive(_isHeld);
  });
}

void TableMood::Celebrate() {
  confetti->SetActive(false);
  confetti->SetActive(true);
}

void TableMood::Describe(Description<TableMood>& d) { d.Base<Component>().Fields<&TableMood::hush, &TableMood::confetti>(); }

void EmptySeats::OnUpdate() {
  // Place 0 is the player's own, so invitation 0 belongs to place 1. Surplus invitations are left
  // untouched.
  for (std::size_t i = 0; i < GetNode().ChildCount() && i + 1 < seats->ChildCount(); ++i) {
    GetNode().Child(i).SetActive(seats->Child(i + 1).ChildCount() == 0);
  }
}

void EmptySeats::Describe(Description<EmptySeats>& d) { d.Base<Component>().Fields<&EmptySeats::seats>(); }

}  // namespace Vostrel
