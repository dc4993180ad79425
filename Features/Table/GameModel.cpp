/*
 * Answers questions about the hand in progress from the last state of the table: who sits where,
 * what a call costs, which board cards are open and whether betting is over. The methods change
 * nothing, and some also read the player's own data from Models().
 */
#include "Features/Table/GameModel.h"

#include "App/Session/ModelsManager.h"
#include "Core/Services/ServerTimeService.h"
#include "Features/Table/GameEnum.h"

namespace Vostrel {

const GameModel::PlayerOnTableData* GameModel::GetPlayerOnTable(std::int32_t seat) const {
  const auto found = players.find(seat);
  return found == players.end() ? nullptr : &found->second;
}

std::int64_t GameModel::GetPlayerCallBet() const {
  const auto& player = Models().playerModel;
  if (!tableData || !player) return 0;
  // With a cardbet of 200 and an lbet of 50 the call costs 150. A bet already matched or passed
  // gives 0, not a negative amount.
  return std::max<std::int64_t>(0, tableData->cardbet - player->lbet);
}

std::optional<std::string> GameModel::GetTableCards() const {
  const auto isOpen = [](const std::string& card) { return !card.empty() && card != "na" && card != "fd"; };
  // An unopened first card counts as no board at all, so the text is never empty.
  if (!tableData || tableData->tablecards.empty() || !isOpen(tableData->tablecards.front())) return std::nullopt;
  std::string text;
  for (const auto& card : tableData->tablecards) {
    if (isOpen(card)) text += (text.empty() ? "'" : ",'") + card + "'";
  }
  return text;
}

std::int32_t GameModel::GetActivePlayers() const {
  return static_cast<std::int32_t>(
      std::ranges::count_if(players, [](const auto& seat) { return !seat.second.id.empty() && !seat.second.isGhost; }));
}

bool GameModel::IsRunOut() const {
  if (hand <= GameEnum::GAME_HAND_DEAL_PLAYERS_CARDS || hand >= GameEnum::GAME_HAND_SHOW_WINS) return false;
  return std::ranges::any_of(players, [](const auto& one) {
    const auto& seat = one.second;
    // While bets can still come, other players' cards are "fd". Another player's open hand between
    // the deal and the show of wins therefore means a run-out.
    return seat.hasCards && seat.card1 != "fd" && seat.action != GameEnum::GAME_ACTION_FOLD && seat.id != Models().PlayerId();
  });
}

double GameModel::Turn::SecondsLeft() const { return std::max(0.0, ServerTimeService::GetTimeSpan(deadline).TotalSeconds()); }

}  // namespace Vostrel
