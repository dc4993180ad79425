/*
 * Moves an object from where it is to a destination, in an optional burst followed by a curved
 * move. RunFlight starts Flight as a routine of its own; Flight awaits Fly and then calls back.
 * Fly activates the object and awaits behaviours, delays, RunBurst and RunMove one after another,
 * so their times add up. Objects come from CreateObject, which leaves them inactive at their
 * start.
 */
#include "App/Flights/GenericFlyingObjectsController.h"

#include <numbers>

#include "App/Flights/FlightBehaviours.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/AnimationUtilities.h"
#include "Engine/UI/Image.h"

namespace Vostrel {

void GenericFlyingObjectsController::Describe(Description<GenericFlyingObjectsController>& d) { d.Base<PoolingBehaviour>(); }

using AnimationUtilities::FetchRandomValue;
using AnimationUtilities::FetchRandomVector;

const Registered<GenericFlyingObjectsController> registered;

namespace {

// Sets the start values at once and lets the tweens run unawaited; they keep pace with the
// movement because they share its duration. A part without settings keeps the look it has.
void BeginLook(Node& object, const FlightPhase& phase, float duration) {
  if (const auto& scale = phase.scale) {
    object.SetScale(scale->start);
    Tween::Scale(object, scale->target, duration).Ease(scale->ease);
  }
  if (auto* image = object.GetInChildren<Image>(); image && phase.alpha) {
    image->SetAlpha(phase.alpha->start);
    Tween::Fade(*image, phase.alpha->target, duration).Ease(phase.alpha->ease);
  }
  if (const auto& rotation = phase.rotation) {
    if (rotation->randomizeStart) object.SetRotation(FetchRandomVector(rotation->startMin, rotation->startMax));
    Tween::Rotate(object, FetchRandomVector(rotation->additionMin, rotation->additionMax), duration, rotation->mode).Ease(rotation->ease);
  }
}

Vector2 BurstOffset(const MovementData& data) {
  switch (data.burstPositionType) {
    case BurstPositionType::RandomInCircle: {
      const float angle = FetchRandomValue(Vector2{0, 2 * std::numbers::pi_v<float>});
      // The square root spreads the points evenly over the disc instead of crowding them at the
      // centre: for a radius of 100, a draw of 0.25 gives 50, so a quarter of the points lie
      // within 50, which is a quarter of the area.
      const float radius = std::sqrt(FetchRandomValue(Vector2{0, 1})) * FetchRandomValue(data.burstRange, 0);
      return Vector2{std::cos(angle), std::sin(angle)} * radius;
    }
    case BurstPositionType::RandomInRect: {
      const Vector2 half = data.destinationRectSize * 0.5f;
      return {FetchRandomValue(Vector2{-half.x, half.x}), FetchRandomValue(Vector2{-half.y, half.y})};
    }
  }
  throw std::invalid_argument("There is no such burst");
}

// The arc bends downwards, whether the flight goes to the left or to the right.
Path WayTo(Vector2 start, Vector2 end, float arc) {
  const Vector2 way = end - start;
  // The way turned by a right angle, with the sign chosen by direction: from (0, 0) to (100, 0) or
  // to (-100, 0), an arc of 0.2 gives (0, -20) both times. It shifts the control points, so the
  // curve itself reaches just 15 down.
  const Vector2 aside = Vector2{-way.y, way.x} * (way.x < 0 ? arc : -arc);
  return Path({start, start + way * 0.3f + aside, start + way * 0.7f + aside, end}, PathType::CubicBezier);
}

}  // namespace

Ref<Node> GenericFlyingObjectsController::CreateObject(const Ref<Node>& prefab, Vector2 startPosition, bool spawnUnderObjects,
                                                       const std::string& name) {
  const auto object = CreateObject(prefab, GetNode(), name);
  if (!object) return nullptr;
  object->SetPosition(startPosition);
  if (spawnUnderObjects) object->SetAsFirstSibling();
  else object->SetAsLastSibling();
  return object;
}

void GenericFlyingObjectsController::RunFlight(Ref<Node> object, Vector2 destination, Ref<MovementData> movementData,
                                               Callback<> onFlightDone, FlightExtras extras) {
  StartRoutine(Flight(std::move(object), destination, std::move(movementData), std::move(onFlightDone), std::move(extras)));
}

Routine GenericFlyingObjectsController::Flight(Ref<Node> object, Vector2 destination, Ref<MovementData> movementData,
                                               Callback<> onFlightDone, FlightExtras extras) {
  // Null movement data is logged and still leads to onFlightDone, so callers that count landings
  // aren't left waiting.
  if (movementData) co_await Fly(object, destination, movementData, extras);
  else VSLLogger::LogException("Null Move Data Received!");
  onFlightDone.SafeInvoke();
}

Routine GenericFlyingObjectsController::Fly(Ref<Node> object, Vector2 destination, Ref<MovementData> data, FlightExtras extras) {
  object->SetActive(true);
  std::vector<Ref<AdditionalFlightBehaviour>> behaviours;
  for (const auto& component : object->Components()) {
    auto* behaviour = dynamic_cast<AdditionalFlightBehaviour*>(component.get());
    if (behaviour && extras.runsBehaviours) behaviours.push_back(behaviour);
  }
  for (const auto& behaviour : behaviours) co_await behaviour->RunBeforeFlight();
  if (data->delayBeforeFlight > 0) co_await Seconds(data->delayBeforeFlight);

  // Without a burst neither onBurstDone nor startFlightCheck is called.
  if (data->doBurst) {
    co_await RunBurst(object, data);
    extras.onBurstDone.SafeInvoke();
    while (extras.startFlightCheck && !extras.startFlightCheck()) co_await NextFrame();
  }
  co_await Seconds(FetchRandomValue(data->delayBetweenMove, 0));
  // An object already at its destination skips the move, and with it the look of that phase.
  if (Vector2(object->Position() - Vector3(destination)).Length() > 0.001f) co_await RunMove(object, destination, data);
  if (data->delayAfterFlight > 0) co_await Seconds(data->delayAfterFlight);

  // Placed before the behaviours run, so a trail is detached at the destination itself.
  object->SetPosition(destination);
  for (const auto& behaviour : behaviours) co_await behaviour->RunAfterFlight();
}

Routine GenericFlyingObjectsController::RunBurst(Ref<Node> object, Ref<MovementData> data) {
  const float duration = FetchRandomValue(data->burst.duration, 0);
  const Affine& world = object->Parent()->ToWorld();
  // Subtracting the transformed origin leaves out the parent's translation: burst sizes are in the
  // parent's units, and its scale and rotation turn them into a world offset.
  const Vector2 offset = world(BurstOffset(*data)) - world({});
  BeginLook(*object, data->burst, duration);
  const auto tween = Tween::MoveWorld(*object, object->Position() + Vector3(offset), duration);
  data->burst.SetTweenEase(tween);
  co_await tween;
  co_await Seconds(data->delayAfterBurst);
}

Routine GenericFlyingObjectsController::RunMove(Ref<Node> object, Vector2 destination, Ref<MovementData> data) {
  const float duration = FetchRandomValue(data->move.duration, 0);
  BeginLook(*object, data->move, duration);
  const Path way = WayTo(object->Position(), destination, FetchRandomValue(data->arc));
  const auto tween = Tween::Follow(*object, way, duration);
  data->move.SetTweenEase(tween);
  co_await tween;
}

}  // namespace Vostrel
