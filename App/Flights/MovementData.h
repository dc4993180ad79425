#pragma once

#include <optional>

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Assets/Asset.h"

namespace Vostrel {

ENUMERATION(BurstPositionType, RandomInCircle, RandomInRect)

struct AlphaSettings {
  float start = 0, target = 1;
  Ease ease = Ease::Linear;
  static void Describe(Description<AlphaSettings>& d);
};

struct ScaleSettings {
  Vector3 start, target{1, 1, 1};
  Ease ease = Ease::Linear;
  static void Describe(Description<ScaleSettings>& d);
};

struct RotationSettings {
  bool randomizeStart = false;
  Vector3 startMin, startMax, additionMin, additionMax;  // degrees; it turns from a start angle to an addition angle
  Turn mode = Turn::Added;
  Ease ease = Ease::Linear;
  static void Describe(Description<RotationSettings>& d);
};

// One of the two parts of a flight, and how the object looks meanwhile.
struct FlightPhase {
  Vector2 duration;  // least and most
  Ease ease = Ease::OutQuad;
  AnimationCurve curve;  // in place of the ease when it has keys
  std::optional<AlphaSettings> alpha;
  std::optional<ScaleSettings> scale;
  std::optional<RotationSettings> rotation;

  void SetTweenEase(const Tween& tween) const;
  static void Describe(Description<FlightPhase>& d);
};

// How things fly from one place to another: they may burst apart first, and then move one after the other. A file of
// Settings/Flights. Pairs are the least and the most of what each object gets; times are seconds.
class MovementData : public Asset {
 public:
  bool spawnBelow = false;         // new ones come below those on their way
  bool spawnAllBeforeMove = true;  // none moves on before the last one has burst
  float delayBeforeFlight = 0, delayAfterFlight = 0;
  Vector2Int objectCount;  // from the first number up to, but without, the second
  Vector2 delayBetweenSpawn, delayBetweenMove;

  bool doBurst = false;
  BurstPositionType burstPositionType = BurstPositionType::RandomInCircle;
  Vector2 burstRange;           // radius of the circle
  Vector2 destinationRectSize;  // or size of the rectangle
  float delayAfterBurst = 0.2f;
  FlightPhase burst;

  Vector2 arc;  // how far the way bends aside, as a part of its length
  FlightPhase move;

  std::int32_t maxObjectCount() const { return std::max(objectCount.x, objectCount.y); }
  std::int32_t FetchRandomObjectCount() const;
  static void Describe(Description<MovementData>& d);
};

}  // namespace Vostrel
