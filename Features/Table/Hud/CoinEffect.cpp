/*
 * Throws copies of a coin prefab in bursts, a few per frame, and steers each one to a target. A
 * coin starts with a random sideways push that fades while the pull of the target grows, so its
 * path bends before it homes in. Each coin destroys its own node on arrival.
 */
#include "Features/Table/Hud/CoinEffect.h"

#include "App/SoundsManager.h"
#include "Core/Helpers/Random.h"
#include "Engine/Loop/Clock.h"

namespace Vostrel {
namespace {

const Registered<CoinEffect, HomingMissile> registered;

constexpr float kUnit = 100, kArrived = 0.1f;

float Chance() { return static_cast<float>(VSLGeneralUtils::GetRandom(0, 1001)) / 1000; }

}  // namespace

FIELDS_OF(Component, HomingMissile, &T::speed)
FIELDS_OF(Component, CoinEffect, &T::CoinPrefab)

void HomingMissile::Init(Vector2 destination, float push) {
  target = destination;
  const Vector2 aside{Chance() - 0.5f, Chance() - 0.5f};
  const float length = std::hypot(aside.x, aside.y);
  // Dividing by the length leaves only the angle of the random vector, and the new factor sets the
  // strength. A vector near zero has no usable angle and gives no push.
  direction = length > 1e-5f ? aside * ((Chance() + 0.1f) * push / length) : Vector2{};
}

void HomingMissile::OnUpdate() {
  const float seconds = Clock::Delta();
  temp += 2 * seconds;
  const auto place = GetNode().Position();
  Vector2 way{(target.x - place.x) / kUnit, (target.y - place.y) / kUnit};
  const float distance = std::hypot(way.x, way.y);
  const float step = speed * seconds;
  if (distance < std::max(kArrived, temp * step)) return Destroy(&GetNode());  // it would fly past in a long frame
  // Beyond 100 units the pull has the same strength at any distance. Nearer than that it weakens
  // with the distance.
  if (distance > 1) way = way * (1 / distance);
  const Vector2 move = (way * temp + direction) * (step * kUnit);
  GetNode().SetPosition({place.x + move.x, place.y + move.y, place.z});
  // The push is gone after about half a second. The lower bound keeps a longer frame from turning
  // it round.
  direction = direction * std::max(0.f, 1 - 2 * seconds);
}

void CoinEffect::ShowCoinEffect(Vector2 destination, int coinsPerFrame, int frames, float push) {
  StartRoutine(Throw(destination, coinsPerFrame, frames, push));
}

Routine CoinEffect::Throw(Vector2 destination, int coinsPerFrame, int frames, float push) {
  SoundsManager::Instance()->PlayOneSound("Chips_collect");
  for (int frame = 0; frame < frames; ++frame) {
    for (int i = 0; i < coinsPerFrame; ++i) {
      Node& coin = CoinPrefab->Copy(&GetNode());
      coin.SetActive(true);
      coin.Get<HomingMissile>()->Init(destination, push);
    }
    // One burst per frame: 3 coins and 10 frames give 30 coins spread over ten frames.
    co_await EndOfFrame();
  }
}

}  // namespace Vostrel
