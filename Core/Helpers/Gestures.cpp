/*
 * Three components that read the current touches in OnUpdate: one runs its callbacks once, one
 * measures a stroke from touch to release, one shifts its node. The last two follow only the first
 * touch in the list and do nothing without one.
 */
#include "Core/Helpers/Gestures.h"

#include <numbers>

#include "Core/Base/VSLLogger.h"
#include "Engine/Loop/Clock.h"

namespace Vostrel {
namespace {

const Registered<UIPointerHandler, SwiperGesture, TouchManager> registered;

}  // namespace

void UIPointerHandler::Describe(Description<UIPointerHandler>& d) { d.Base<Component>(); }

void SwiperGesture::Describe(Description<SwiperGesture>& d) { d.Base<Component>(); }

FIELDS_OF(Component, TouchManager, &T::speed)

void UIPointerHandler::OnUpdate() {
  // Any finger that has just come down counts, not only the first one.
  if (std::ranges::find(Input::Touches(), TouchPhase::Began, &Touch::phase) == Input::Touches().end()) return;
  SetEnabled(false);  // before the callbacks, as one of them may listen for the next touch
  // The list is emptied before the first call, so a callback may add another one without
  // disturbing this loop.
  for (const auto& callback : std::exchange(_callbacks, {})) callback.SafeInvoke();
}

void SwiperGesture::OnUpdate() {
  if (Input::Touches().empty()) return;
  const Touch& touch = Input::Touches().front();
  if (touch.phase == TouchPhase::Began) {
    startPosition = touch.position;
    startTime = Clock::Time();
  }
  // Measures only when the finger lifts, and only if it ended at a greater y than it began.
  if (touch.phase != TouchPhase::Ended || touch.position.y <= startPosition.y) return;
  const Vector2 way = touch.position - startPosition;
  const float distance = way.Length(), angle = std::atan(way.y / way.x) * 180 / std::numbers::pi_v<float>;
  const double speed = distance / (Clock::Time() - startTime);
  VSLLogger::Log(Format("Distance: {0} Angle: {1} Speed: {2}", distance, angle, speed));
  if (distance > 300 && angle < 10 && speed > 1000) VSLLogger::Log("SWI");
}

void TouchManager::OnCreated() {
  // A second manager destroys its own node and returns before it could take the place of the
  // first.
  if (instance && instance != this) return Engine::Destroy(&GetNode());
  instance = this;
  World::SurviveScenes(GetNode());
}

void TouchManager::OnUpdate() {
  if (Input::Touches().empty()) return;
  const Touch& touch = Input::Touches().front();
  VSLLogger::Log(Format("==>> touch: {0} {1}", touch.position.x, touch.position.y));
  if (touch.phase != TouchPhase::Moved) return;
  // At the default speed of 0.1, a delta of 20 in x moves the node by -2.
  GetNode().SetPosition(GetNode().Position() - Vector3(touch.delta.x * speed, touch.delta.y * speed));
}

}  // namespace Vostrel
