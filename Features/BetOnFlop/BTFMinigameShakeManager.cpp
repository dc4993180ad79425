/*
 * Chooses at most one reminder for each new hand and remembers its progress in attributes of the
 * player. The constructor stores the initial value of each attribute that is missing; OnNewHand
 * then counts the hand and compares it with the last shake and the current interval. Minimize and
 * Maximize change the attributes that later hands read.
 */
#include "Features/BetOnFlop/BTFMinigameShakeManager.h"

#include "App/Server/ServerPlayerAttributesManager.h"
#include "App/Session/ModelsManager.h"

namespace Vostrel {
namespace {

constexpr std::int32_t HAND_TO_AUTO_OPEN_FEATURE = 5, _secondShakeInterval = 3;

// A number that the server keeps; it begins with `initial`.
struct Attribute {
  const char* key;
  std::int32_t initial;

  bool IsStored() const { return Models().playerModel && Models().playerModel->playerAttributes.contains(key); }
  std::int32_t Get() const {
    const auto& player = Models().playerModel;
    if (!player) return initial;
    const auto found = player->playerAttributes.find(key);
    return found == player->playerAttributes.end() ? initial : found->second;
  }
  // Get gives the initial value for a missing attribute too, so the IsStored test is what lets the
  // constructor write that value at all. An equal value that is already stored causes no request.
  void Set(std::int32_t value) const {
    if (IsStored() && Get() == value) return;
    Models().TryUpdatePlayerAttributes(key, value);
    ServerPlayerAttributesManager::RequestPlayerAttributeUpdate(key, value);
  }
};

constexpr Attribute handCount{"handCount", 0}, shakeCount{"shakeCount", 0}, shakeAppearInterval{"shakeAppearInterval", 1},
    isFeatureMinimized{"isFeatureMinimized", 1}, isShakeStateEnabled{"isShakeStateEnabled", 1}, previousHandShake{"previousHandShake", 0},
    timesFeatureWasOpened{"timesFeatureWasOpened", 0};

}  // namespace

BTFMinigameShakeManager::BTFMinigameShakeManager(std::int32_t maxShakeCount) : _maxShakeCount(maxShakeCount) {
  for (const auto& one :
       {shakeAppearInterval, shakeCount, handCount, previousHandShake, isShakeStateEnabled, timesFeatureWasOpened, isFeatureMinimized}) {
    if (!one.IsStored()) one.Set(one.initial);
  }
}

bool BTFMinigameShakeManager::IsMinimized() const { return isFeatureMinimized.Get() != 0; }

BTFMinigameShakeManager::Reminder BTFMinigameShakeManager::OnNewHand() {
  if (shakeCount.Get() >= _maxShakeCount || timesFeatureWasOpened.Get() > 1) isShakeStateEnabled.Set(0);
  // Returns before the hand is counted, so handCount stands still once the limit is reached.
  if (shakeCount.Get() >= _maxShakeCount) return Reminder::None;
  const auto hand = handCount.Get() + 1;
  handCount.Set(hand);
  if (hand == HAND_TO_AUTO_OPEN_FEATURE) return Reminder::Open;
  if (hand == HAND_TO_AUTO_OPEN_FEATURE + 1) return Reminder::Tooltip;
  // From the initial values, hand 1 is due (0 + 1). The interval then becomes 3, so the next
  // shakes come at hands 4 (1 + 3) and 7, if the limit allows, with Open at 5 and Tooltip at 6.
  const bool isDue = hand == previousHandShake.Get() + shakeAppearInterval.Get();
  if (!isDue || isShakeStateEnabled.Get() != 1) return Reminder::None;
  shakeCount.Set(shakeCount.Get() + 1);
  shakeAppearInterval.Set(_secondShakeInterval);
  previousHandShake.Set(hand);
  return Reminder::Shake;
}

void BTFMinigameShakeManager::Minimize() { isFeatureMinimized.Set(1); }

void BTFMinigameShakeManager::Maximize() {
  // From the second opening on, the next OnNewHand turns the shakes off.
  timesFeatureWasOpened.Set(timesFeatureWasOpened.Get() + 1);
  shakeAppearInterval.Set(1);
  isFeatureMinimized.Set(0);
}

}  // namespace Vostrel
