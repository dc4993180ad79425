#pragma once

#include "App/Flights/MovementData.h"
#include "App/Flights/PoolingBehaviour.h"

namespace Vostrel {

// What may be added to a flight.
struct FlightExtras {
  Callback<> onBurstDone;
  std::function<bool()> startFlightCheck;  // after its burst an object waits until this is true
  bool runsBehaviours = false;             // those of the object (AdditionalFlightBehaviour)
};

// Lets objects fly over the screen, in the way that a MovementData tells. Places are those of the world.
class GenericFlyingObjectsController : public PoolingBehaviour {
 public:
  using PoolingBehaviour::CreateObject;
  // Makes an object that is still inactive: the flight shows it. Hand it back with PoolObject.
  Ref<Node> CreateObject(const Ref<Node>& prefab, Vector2 startPosition, bool spawnUnderObjects = false, const std::string& name = {});

  void RunFlight(Ref<Node> object, Vector2 destination, Ref<MovementData> movementData, Callback<> onFlightDone, FlightExtras extras = {});
  // Calls back also when the flight can't take place.
  Routine Flight(Ref<Node> object, Vector2 destination, Ref<MovementData> movementData, Callback<> onFlightDone, FlightExtras extras);
  static void Describe(Description<GenericFlyingObjectsController>& d);

 private:
  static Routine Fly(Ref<Node> object, Vector2 destination, Ref<MovementData> data, FlightExtras extras);
  static Routine RunBurst(Ref<Node> object, Ref<MovementData> data);
  static Routine RunMove(Ref<Node> object, Vector2 destination, Ref<MovementData> data);
};

}  // namespace Vostrel
