/*
 * Runs a wheel that is turned by dragging, and a hand that hints at taps and swipes. The wheel
 * follows the finger, and a quick enough last step starts Spin, which draws an angle, turns the
 * wheel there and lets FindPrize read the prize from the item nearest to tip. Each drag step also
 * ends the hints. The hand's routines take turns by two flags, which their loops check to know
 * when to end.
 */
#include "Features/Wheels/InnerWheel.h"

#include <cmath>
#include <numbers>

#include "Core/Base/VSLLogger.h"
#include "Engine/Animation/Random.h"
#include "Engine/Animation/Tween.h"
#include "Engine/UI/Image.h"

namespace Vostrel {

const Registered<InnerWheel, PointerHandler> registered;

// ---- The hand

void PointerHandler::StopAnimations() {
  // A stopped routine cannot clear its own flag, and a flag left on would keep WaitForOthers
  // waiting for good.
  animatingClick = animatingSwipe = false;
  GetNode().Get<Image>()->SetEnabled(false);
  StopAllRoutines();
}

void PointerHandler::ShowClick(const Node& target, float delay) {
  StopAnimations();
  GetNode().SetPosition(target.Position());
  ShowClick(Vector2(target.Position()), delay);
}

void PointerHandler::Appear(Vector2 position) {
  GetNode().SetRotation({});
  GetNode().Get<Image>()->SetEnabled(true);
  GetNode().SetPosition({position.x, position.y, GetNode().Position().z});
}

Routine PointerHandler::WaitForOthers() {
  while (animatingClick || animatingSwipe) co_await Seconds(0.5);
}

Routine PointerHandler::Click(Vector2 position, float delay) {
  co_await WaitForOthers();
  // Set before the delay, so that later hints wait during it as well.
  animatingClick = true;
  co_await Seconds(delay);
  Appear(position);
  for (bool isDown = true; animatingClick; isDown = !isDown) {
    GetNode().Get<Image>()->sprite = isDown ? clicking : pointing;
    co_await Seconds(0.3);
  }
}

Routine PointerHandler::Point(Vector2 position) {
  co_await WaitForOthers();
  GetNode().SetScale({0, 0, 0});
  Appear(position);
  Tween::Scale(GetNode(), 1, 0.5f).Ease(Ease::OutBack);
}

Routine PointerHandler::Swipe(std::int32_t direction, float xPosition) {
  co_await WaitForOthers();
  if (direction < 1 || direction > 3) co_return;
  animatingSwipe = true;
  // Direction 1 starts at x -3, moves in to -1 and sweeps to 3. Direction 2 is its mirror image:
  // 3, 1, -3.
  const float side = direction == 1 ? 1 : -1;
  const Vector2 start = direction == 3 ? Vector2{xPosition, 3} : Vector2{-3 * side, 0};
  const auto image = GetNode().Get<Image>();
  while (animatingSwipe) {
    image->sprite = pointing;
    Appear(start);
    GetNode().SetRotation({0, 0, 10 * side});
    Tween::MoveLocal(GetNode(), {-side, 0, 0}, 0.2f).Only(Axis::X);
    Tween::Rotate(GetNode(), {}, 0.2f);
    co_await Seconds(0.2);
    image->sprite = clicking;
    co_await Seconds(0.1);
    Tween::Rotate(GetNode(), {0, 0, -10 * side}, 0.2f);
    Tween::MoveLocal(GetNode(), {3 * side, 0, 0}, 0.4f).Only(Axis::X);
    co_await Seconds(0.3);
    image->sprite = pointing;
    co_await Seconds(0.3);
    image->SetEnabled(false);
  }
}

// ---- The wheel

const InnerWheel::Prize& InnerWheel::PrizeOf(std::int32_t draw) {
  // The chances are running totals, so they must rise and end with 100, or a draw could find no
  // entry. A draw of 50 passes 15, 30 and 44 and stops at 57, which is "2k" at 270 degrees.
  static constexpr Prize prizes[] = {{"0.5k", 306, 15}, {"1k", 126, 30}, {"1.5k", 342, 44}, {"2k", 270, 57},  {"2.5k", 90, 68},
                                     {"3.5k", 162, 78}, {"5k", 234, 85}, {"10k", 18, 88},   {"25k", 198, 90}, {"2spins", 54, 100}};
  return *std::ranges::find_if(prizes, [draw](const Prize& prize) { return prize.chance >= std::min(draw, 100); });
}

void InnerWheel::AddSpins(std::int32_t count) {
  availableSpins += count;
  if (spinsAvailableTen) spinsAvailableTen->SetActive(availableSpins > 9);
}

// Only touches on the right half of the screen turn the wheel.
bool InnerWheel::Ignores(const PointerEvent& event) const { return IsSpinning() || event.position.x <= World::ScreenSize().x / 2; }

float InnerWheel::AngleOf(const PointerEvent& event) const {
  const Vector2 from = event.position - Vector2(GetNode().Position());
  // Taking x without its sign keeps the angle between -90 and 90, so it never jumps from 180 to
  // -180 during a drag.
  return std::atan2(from.y, std::abs(from.x)) * 180 / std::numbers::pi_v<float>;
}

void InnerWheel::OnPointerDown(const PointerEvent& event) {
  if (!Ignores(event)) prevX = AngleOf(event);
}

void InnerWheel::OnDrag(const PointerEvent& event) {
  if (Ignores(event)) return;
  if (pointer) pointer->StopAnimations();
  const float now = AngleOf(event);
  // Going from 30 to 25 degrees gives 5, and the wheel's z falls by 5. A drag the other way gives
  // a negative step, which cannot start a spin in OnEndDrag.
  angleDiff = prevX - now;
  GetNode().SetRotation({0, 0, GetNode().Rotation().z - angleDiff});
  prevX = now;
}

void InnerWheel::OnEndDrag(const PointerEvent& event) {
  if (!Ignores(event) && angleDiff > 2.5f) SpinTheWheel();
  angleDiff = 0;
}

void InnerWheel::SpinTheWheel() {
  GetNode().SetRotation({});
  if (IsSpinning() || !IsSpinAvailable()) return;
  AddSpins(-1);
  _spin = StartRoutine(Spin());
}

Routine InnerWheel::Spin() {
  // Cutting off the fraction leaves 0 to 99, and the added 1 makes it a draw from 1 to 100.
  const auto& prize = PrizeOf(1 + static_cast<std::int32_t>(RandomBetween(0, 99.99f)));
  VSLLogger::Log(std::string("won: ") + prize.name);
  // Ten full turns lie before the prize: 306 becomes -3294, which is the same position.
  const float target = prize.angle - 3600;
  for (float angle = 0; std::abs(target - angle) >= 1;) {
    const float pace = std::abs(target - angle) < 5 ? 0.05f : 0.015f;  // part of the way in a 60th of a second
    // The power keeps the speed the same at any frame rate: at 30 frames a second, a pace of 0.015
    // covers about 0.03 of the way per frame.
    angle += (target - angle) * (1 - std::pow(1 - pace, 60 * static_cast<float>(Clock::Delta())));
    GetNode().SetRotation({0, 0, angle});
    co_await NextFrame();
  }
  // The loop ends up to a degree short. FindPrize measures positions, so the wheel must stand on
  // its target before the call.
  GetNode().SetRotation({0, 0, target});
  FindPrize();
  if (win) Sound::Play(win);
  // Goes on, off, on, off, half a second each. IsSpinning stays true meanwhile, so drags are
  // ignored until the glow is over.
  for (int i = 0; Glow && i < 4; ++i) {
    Glow->SetActive(i % 2 == 0);
    co_await Seconds(0.5);
  }
}

void InnerWheel::FindPrize() {
  const auto distance = [this](const Ref<Node>& item) { return Vector2(item->Position() - tip->Position()).Length(); };
  const auto nearest = std::ranges::min_element(wheelItems, {}, distance);
  if (nearest == wheelItems.end()) return;
  const auto& name = (*nearest)->name;
  VSLLogger::Log("Item won is: " + name);
  // This is the name of the node, compared letter by letter; the name in the prize table is just
  // logged.
  if (name == "2Spins") {
    AddSpins(2);
    spinsWon += 2;
  } else if (coinEffect) {
    coinEffect->Copy(GetNode().Parent()).SetActive(true);
  }
}

void PointerHandler::Describe(Description<PointerHandler>& d) {
  d.Base<Component>().Fields<&PointerHandler::pointing, &PointerHandler::clicking>();
}

void InnerWheel::Describe(Description<InnerWheel>& d) {
  using T = InnerWheel;
  d.Base<Component>().Fields<&T::wheelItems, &T::tip>().Optional<&T::pointer, &T::spinsAvailableTen, &T::Glow, &T::coinEffect, &T::win>();
}

}  // namespace Vostrel
