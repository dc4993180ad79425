#include "Features/Table/PokerChipsCollectionEffect.h"

namespace Vostrel {

const Registered<PokerChipsCollectionEffect> registered;

void PokerChipsCollectionEffect::Spawn(const Flight& flight) {
  if (flight.count > 0) StartRoutine(Fly(flight));
}

Routine PokerChipsCollectionEffect::Fly(Flight flight) {
  for (int i = 0; i < flight.count; ++i) {
    Node& chip = TakeChip();
    ++_flying;
    chip.SetAnchoredPosition(flight.from);
    chip.SetRotation({});
    Tween::Rotate(chip, {0, 0, 100}, flight.pathDuration, Turn::Full).Ease(flight.ease);
    Tween::Move(chip, flight.to, flight.pathDuration).Ease(flight.ease).OnComplete(this, [this, &chip] {
      chip.SetActive(false);
      --_flying;
    });
    co_await Seconds(flight.spawnDuration / static_cast<float>(flight.count));
  }
}

Node& PokerChipsCollectionEffect::TakeChip() {
  for (const auto& chip : _chips) {
    if (chip->IsActive()) continue;
    chip->SetActive(true);
    return *chip;
  }
  _chips.push_back(&m_chipPrefab->Copy(&GetNode()));
  return *_chips.back();
}

void PokerChipsCollectionEffect::EndAllActiveSpawns() {
  StopAllRoutines();
  for (const auto& chip : _chips) {
    Tween::KillAll(*chip);
    chip->SetActive(false);
  }
  _flying = 0;
}

void PokerChipsCollectionEffect::Describe(Description<PokerChipsCollectionEffect>& d) {
  d.Base<Component>().Fields<&PokerChipsCollectionEffect::m_chipPrefab>();
}

}  // namespace Vostrel
