#include "Features/DailyBonus/ShieldGridDisplay.h"

#include "Core/Helpers/AnimationUtilities.h"
#include "Engine/Data/Format.h"
#include "Engine/Sound/Sound.h"

namespace Vostrel {
namespace {

const Registered<ShieldGridDisplay> registered;

constexpr double kBetweenShields = 0.12, kToRead = 0.9;

}  // namespace

void ShieldGridDisplay::Initialize(std::int32_t held, std::int32_t slots) {
  shieldPrefab->GetNode().SetActive(false);
  for (std::int32_t i = 0; i < slots; ++i) {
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
  return _slots[std::min(_held, _slots.size() - 1)]->GetNode().Position();
}

void ShieldGridDisplay::AddShield() {
  if (_slots.empty()) return;
  if (_held < _slots.size()) ++_held;
  Last()->Play("AddShield", 0);
}

Vector3 ShieldGridDisplay::UseShield() {
  const auto used = Last();
  --_held;
  used->Play("UseShield");
  return used->GetNode().Position();
}

Routine ShieldGridDisplay::DestroyAllShields() {
  for (; _held > 0; --_held) {
    Last()->Play("DestroyShield");
    co_await Seconds(kBetweenShields);
  }
}

Routine ShieldGridDisplay::FlyIn(Vector3 from) {
  const auto shield = flightManager->CreateObject(flyingShieldPrefab, from);
  co_await flightManager->Flight(shield, FetchNextShieldWorldPosition(), flyToCard, {}, {});
  flightManager->PoolObject(shield);
  AddShield();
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
  co_await DestroyAllShields();
}

Routine ShieldGridDisplay::ProtectStreak(std::int32_t days, Vector3 card) {
  Say(Format(days == 1 ? headerOne : headerMany, days), days == 1 ? footerOne : footerMany);
  const auto message = StartRoutine(AnimationUtilities::RunAnimationCoroutine(protectDisplay, "Start"));
  std::vector<Ref<Node>> shields;
  std::vector<RoutineHandle> flights;
  const auto fly = [&](const Ref<Node>& shield, Vector2 to, const Ref<MovementData>& how) {
    flights.push_back(StartRoutine(flightManager->Flight(shield, to, how, {}, {})));
  };
  const Affine& world = flightManager->GetNode().ToWorld();
  for (std::int32_t i = 0; i < days && _held > 0; ++i) {
    shields.push_back(flightManager->CreateObject(flyingShieldPrefab, UseShield()));
    const float aside = flyToCenterOffset * (static_cast<float>(i) - static_cast<float>(days - 1) / 2);
    fly(shields.back(), world(flightManager->GetNode().GetRect().Center() + Vector2{aside, 0}), flyToCenter);
    co_await Seconds(kBetweenShields);
  }
  for (const auto& flight : flights) co_await flight;
  co_await message;
  co_await Seconds(kToRead);

  protectDisplay->Play("End");
  flights.clear();
  for (const auto& shield : shields) {
    fly(shield, card, flyToCard);
    co_await Seconds(kBetweenShields);
  }
  for (const auto& flight : flights) co_await flight;
  for (const auto& shield : shields) flightManager->PoolObject(shield);
  protectDisplay->GetNode().SetActive(false);
}

void ShieldGridDisplay::Describe(Description<ShieldGridDisplay>& d) {
  using T = ShieldGridDisplay;
  d.Base<Component>().Fields<&T::shieldPrefab, &T::shieldsContainer, &T::flightManager, &T::flyingShieldPrefab,
                             &T::flyToCenter, &T::flyToCard, &T::flyToCenterOffset, &T::protectDisplay, &T::headerText,
                             &T::footerText, &T::headerOne, &T::footerOne, &T::headerMany, &T::footerMany,
                             &T::headerLost, &T::footerLost>();
}

}  // namespace Vostrel
