#pragma once

#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Features/Table/Hud/MovesPanel.h"
#include "Features/Table/JoinTableManager.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {

// The whole game of a player who is known there, at a table of the practice server.
class TableGameTest : public WholeGameTest {
 protected:
  explicit TableGameTest(const std::string& events = "") : WholeGameTest(events) {
    kits.Answer("crashReports.checkDependencies", "available");
    AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = kPlayer, .password = "s3cret"});
  }
  static constexpr const char* kPlayer = "7001";

  static std::int64_t Balance(VSLCurrency currency = VSLCurrency::chips) { return VSLCurrenciesService::Instance()->Balance(currency); }
  // Goes from the lobby to its first table.
  static bool SitDown() {
    JoinTableManager::Instance()->SendJoinTable({.tableId = Models().lobbyData->tables.front().tableId});
    return UntilReady(VSLScreensEnum::GAME);
  }
  // The player's move buttons, fold first; empty while it isn't his turn.
  static std::vector<Button*> Moves() {
    const auto* panel = World::Find<MovesPanel>();
    const auto* turn = panel ? panel->GetNode().FindDescendant("playerTurnPanel") : nullptr;
    return turn && turn->IsActiveInHierarchy() ? turn->GetAllInChildren<Button>() : std::vector<Button*>();
  }
  static bool IsTurn() { return !Moves().empty(); }
  static void Move(std::size_t button) {
    if (const auto moves = Moves(); !moves.empty()) moves.at(button)->Click();
  }
};

}  // namespace Vostrel
