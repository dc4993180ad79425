/*
 * Puts the particle effects on a high sorting order, then plays them if the table's flag says that
 * a friend joined.
 */
#include "Features/Table/EffectController.h"

#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

const Registered<EffectController> registered;

constexpr int kSortingOrder = 1000;

}  // namespace

FIELDS_OF(Component, EffectController, &T::effects)

void EffectController::OnStart() {
  for (const auto& effect : effects) effect->order = kSortingOrder;
  // Reading the flag also clears it, so one arrival is celebrated once.
  if (std::exchange(Table().isFriendJoinGame, false)) PlayFriendJoinedEffects();
}

void EffectController::PlayFriendJoinedEffects() {
  for (const auto& effect : effects) effect->Play();
}

}  // namespace Vostrel
