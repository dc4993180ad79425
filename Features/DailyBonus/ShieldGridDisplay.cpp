/*
 * Shows the row of shields and plays what becomes of them: they leave to protect the streak, break
 * when it is lost, or fly in when won. _held counts the filled slots from the left and is the one
 * state the routines share, so each change to it goes with an animation of the slot concerned.
 * Initialize makes the slots and has to run first, and once. Flying shields come from the flight
 * manager, and the routine that took them gives them back.
 */
#include "Features/DailyBonus/ShieldGridDisplay.h"

#include "Core/Helpers/AnimationUtilities.h"
#include "Engine/Data/Format.h"
#include "Engine/Sound/Sound.h"

namespace Vostrel {
namespace {

const Registered<ShieldGridDisplay> registered;

constexpr double kBetweenShields = 0.12, kToRead = 0.9;
constexpr std::int32_t kMostSlots = 10;
constexpr float kWidestLine = 800;  // from the first to the last shield in the middle of the screen

}  // namespace

void ShieldGridDisplay::Initialize(std::int32_t held, std::int32_t slots) {
  shieldPrefab->GetNode().SetActive(false);
  // At most ten slots are made, and _held counts only shields that got one: 12 held with 14 slots
  // gives a full row of 10.
  for (std::int32_t i = 0; i < std::min(slots, kMostSlots); ++i) {
    Node& slot = shieldPrefab->GetNode().Copy(shieldsContainer.Get());
    slot.SetActive(true);
    _slots.push_back(slot.Get<Animator>());
    if (i >= held) continue;
    _slots.back()->Play("Start");
    ++_held;
  }
}

Vector3 ShieldGridDisplay::FetchNextShieldWorldPosition() const {
  if (_slots.empty()) return GetNode().Position();
  // With 3 of 5 held this is slot index 3; with 5 of 5 it is index 4, the last.
  return _slots[std::min(_held, _slots.size() - 1)]->GetNode().Position();
}

Vector3 ShieldGridDisplay::UseShield() {
  // Taken before the count drops, because Last() goes by _held. The row must hold a shield, or
  // at() throws.
  const auto used = Last();
  --_held;
  used->Play("UseShield");
  return used->GetNode().Position();
}

Routine ShieldGridDisplay::DestroyAllShields() {
  // The count drops only after the pause, so Last() names the shield that is breaking. An empty
  // row ends the loop at once.
  for (; _held > 0; --_held) {
    Last()->Play("DestroyShield");
    co_await Seconds(kBetweenShields);
  }
}

Routine ShieldGridDisplay::FlyIn(std::int64_t amount, Vector3 from) {
  for (; amount > 0; --amount) {
    const auto place = FetchNextShieldWorldPosition();
    const auto shield = flightManager->CreateObject(flyingShieldPrefab, from);
    co_await flightManager->Flight(shield, place, flyToCard, {}, {});
    flightManager->PoolObject(shield);
    // Tested after the flight, so the overflow shield is seen to arrive. With 4 of 5 held and 3
    // won, the first fills the row, the second plays the overflow and the third doesn't fly.
    if (_held == _slots.size()) {
      overflowDisplay->GetNode().SetPosition(place);
      co_await PlayState(overflowDisplay, "AddOverflow", 0);
      co_return;
    }
    // Counted first, so that Last() is the slot just filled.
    ++_held;
    Last()->Play("AddShield", 0);
  }
}

void ShieldGridDisplay::Say(const std::string& header, const std::string& footer) {
  headerText->text = header;
  footerText->text = footer;
  protectDisplay->GetNode().SetActive(true);
}

Routine ShieldGridDisplay::LoseStreak() {
  Say(headerLost, footerLost);
  co_await AnimationUtilities::RunAnimationCoroutine(protectDisplay, "Lost");
  Sound::Play("Stop");
  co_await AnimationUtilities::RunAnimationCoroutine(protectDisplay, "Broken");
  co_await AnimationUtilities::RunAnimationCoroutine(protectDisplay, "End");
  protectDisplay->GetNode().SetActive(false);
  // The shields break only when the message is gone.
  co_await DestroyAllShields();
}

Routine ShieldGridDisplay::ProtectStreak(std::int32_t days, Vector3 card) {
  Say(Format(days == 1 ? headerOne : headerMany, days), days == 1 ? footerOne : footerMany);
  // The message plays alongside the flights; it is waited for further down.
  const auto message = StartRoutine(AnimationUtilities::RunAnimationCoroutine(protectDisplay, "Start"));
  std::vector<Ref<Node>> shields;
  std::vector<RoutineHandle> flights;
  // Starts a flight without waiting for it, and keeps its handle so that a whole group can be
  // awaited.
  const auto fly = [&](const Ref<Node>& shield, Vector2 to, const Ref<MovementData>& how) {
    flights.push_back(StartRoutine(flightManager->Flight(shield, to, how, {}, {})));
  };
  const Affine& world = flightManager->GetNode().ToWorld();
  // The text names all the missed days, but no more shields fly than the row holds.
  const auto used = std::min(days, static_cast<std::int32_t>(_held));
  // Three shields stand 200 apart, at -200, 0 and 200; six share the widest line at 800 / 5 = 160.
  // The inner max avoids a division by zero for a single shield.
  const float spacing = std::min(flyToCenterOffset, kWidestLine / static_cast<float>(std::max(used - 1, 1)));
  for (std::int32_t i = 0; i < used; ++i) {
    shields.push_back(flightManager->CreateObject(flyingShieldPrefab, UseShield()));
    const float aside = spacing * (static_cast<float>(i) - static_cast<float>(used - 1) / 2);
    fly(shields.back(), world(flightManager->GetNode().GetRect().Center() + Vector2{aside, 0}), flyToCenter);
    co_await Seconds(kBetweenShields);
  }
  for (const auto& flight : flights) co_await flight;
  co_await message;
  co_await Seconds(kToRead);

  protectDisplay->Play("End");
  // The handles of the first leg are done with, so the next wait covers only the flights to the
  // card.
  flights.clear();
  for (const auto& shield : shields) {
    fly(shield, card, flyToCard);
    co_await Seconds(kBetweenShields);
  }
  for (const auto& flight : flights) co_await flight;
  // The same objects fly both legs, so they go back to the pool only after the second.
  for (const auto& shield : shields) flightManager->PoolObject(shield);
  protectDisplay->GetNode().SetActive(false);
}

// _slots and _held are left out, since Initialize builds them at run time.
void ShieldGridDisplay::Describe(Description<ShieldGridDisplay>& d) {
  using T = ShieldGridDisplay;
  d.Base<Component>()
      .Fields<&T::shieldPrefab, &T::overflowDisplay, &T::shieldsContainer, &T::flightManager, &T::flyingShieldPrefab, &T::flyToCenter,
              &T::flyToCard, &T::flyToCenterOffset, &T::protectDisplay, &T::headerText, &T::footerText, &T::headerOne, &T::footerOne,
              &T::headerMany, &T::footerMany, &T::headerLost, &T::footerLost>();
}

}  // namespace Vostrel
