/*
 * Sends chips flying from one point to another, one after the other, and reuses their nodes. Spawn
 * starts a routine for the flight, which takes a chip from the pool, starts its tweens and waits
 * before the next one. The end of the vertical move makes the chip inactive, which puts it back
 * into the pool.
 */
#include "Features/Table/PokerChipsCollectionEffect.h"

#include "Engine/UI/Image.h"

namespace Vostrel {

const Registered<PokerChipsCollectionEffect> registered;

namespace {

// Chips don't all land on the same spot.
float Off(int chip) { return static_cast<float>(chip * 37 % 11 - 5) * 9; }

}  // namespace

void PokerChipsCollectionEffect::Spawn(const Flight& flight) {
  if (flight.count > 0) StartRoutine(Fly(flight));
}

Routine PokerChipsCollectionEffect::Fly(Flight flight) {
  for (int i = 0; i < flight.count; ++i) {
    Node& chip = TakeChip();
    ++_flying;
    chip.SetAnchoredPosition(flight.from);
    chip.SetRotation({});
    chip.Get<Image>()->sprite = looks[static_cast<std::size_t>(i) % looks.size()];
    Tween::Rotate(chip, {0, 0, 100}, flight.pathDuration, Turn::Full);
    // Chip 0 lands at (-45, -36) from the target: Off(0) is (0 - 5) * 9 and Off(3) is (111 % 11 -
    // 5) * 9.
    const Vector2 to = flight.to + Vector2{Off(i), Off(i + 3)};
    Tween::MoveX(chip, to.x, flight.pathDuration).Ease(Ease::InOutSine);  // in a bow
    Tween::MoveY(chip, to.y, flight.pathDuration).Ease(Ease::InCubic).OnComplete(this, [this, &chip] {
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

// The routines stop first, or a flight under way would go on taking chips from the pool.
void PokerChipsCollectionEffect::EndAllActiveSpawns() {
  StopAllRoutines();
  for (const auto& chip : _chips) {
    Tween::KillAll(*chip);
    chip->SetActive(false);
  }
  _flying = 0;
}

void PokerChipsCollectionEffect::Describe(Description<PokerChipsCollectionEffect>& d) {
  d.Base<Component>().Fields<&PokerChipsCollectionEffect::m_chipPrefab, &PokerChipsCollectionEffect::looks>();
}

}  // namespace Vostrel
