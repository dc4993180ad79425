#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Input/Handlers.h"
#include "Engine/Sound/Sound.h"

namespace Vostrel {

// A hand that shows where to tap or swipe. One hint waits for the other.
class PointerHandler : public Component {
 public:
  static void Describe(Description<PointerHandler>& d);

  void ShowClick(Vector2 position, float delay) { StartRoutine(Click(position, delay)); }
  void ShowClick(const Node& target, float delay);
  void ShowPointer(Vector2 position) { StartRoutine(Point(position)); }
  // To the right (1, and 3 from a height of its own) or to the left (2).
  void ShowSwipe(std::int32_t direction, float xPosition) { StartRoutine(Swipe(direction, xPosition)); }
  void TurnOver() { GetNode().SetScale({1, -1, 1}); }
  void StopAnimations();

 private:
  Routine WaitForOthers();
  Routine Click(Vector2 position, float delay);
  Routine Point(Vector2 position);
  Routine Swipe(std::int32_t direction, float xPosition);
  void Appear(Vector2 position);

  Ref<Sprite> pointing, clicking;
  bool animatingClick = false, animatingSwipe = false;
};

// A wheel that the player turns with his finger, and whose prizes it draws itself.
class InnerWheel : public Component, public IPointerDown, public IPointerUp, public IDrag {
 public:
  static void Describe(Description<InnerWheel>& d);

  struct Prize {
    const char* name;
    float angle;
    std::int32_t chance;  // a draw from 1 to 100 up to this one wins it
  };
  static const Prize& PrizeOf(std::int32_t draw);

  void AddSpins(std::int32_t count);
  void OnTimerAvailabilityChange(bool available) { AddSpins(available); }
  bool IsSpinAvailable() const { return availableSpins > 0; }
  void SpinTheWheel();
  bool IsSpinning() const { return _spin.IsRunning(); }

  void OnStart() override { AddSpins(0); }
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent&) override {}
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;

 private:
  Routine Spin();
  void FindPrize();
  bool Ignores(const PointerEvent& event) const;
  float AngleOf(const PointerEvent& event) const;

  std::int32_t availableSpins = 10, spinsWon = 0;
  float angleDiff = 0, prevX = 0;
  Ref<PointerHandler> pointer;
  std::vector<Ref<Node>> wheelItems;  // named after their prizes
  Ref<Node> tip, spinsAvailableTen, Glow, coinEffect;
  Ref<SoundClip> win;
  RoutineHandle _spin;
};

}  // namespace Vostrel
