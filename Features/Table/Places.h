#pragma once

#include "App/Session/ModelsManager.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {

inline constexpr std::int32_t kPlaces = 5;

// Who sits at a place, counted clockwise from the player's own, 0. Null: nobody, or the table isn't known yet.
inline const GameModel::PlayerOnTableData* PlayerAtPlace(std::size_t place) {
  const auto& game = Table().gameData;
  const auto& player = Models().playerModel;
  if (!game || !player || player->playerIndex < 1) return nullptr;
  const auto seat = (player->playerIndex - 1 - static_cast<std::int32_t>(place) + kPlaces) % kPlaces + 1;
  const auto* found = game->GetPlayerOnTable(seat);
  return found && !found->isGhost ? found : nullptr;
}

}  // namespace Vostrel
