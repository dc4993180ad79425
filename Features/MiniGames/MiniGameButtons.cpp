/*
 * Ties the mini games to the table's HUD. Draw notices a change of game, unloads the old mini
 * games, asks for the new ones and works out whether the player is idle; Refresh then turns that
 * into shown or hidden buttons. The manager's Changed event also leads to Refresh, so a game that
 * finishes loading between two draws gets its button without waiting for the next one.
 */
#include "Features/MiniGames/MiniGameButtons.h"

#include "App/Session/ModelsManager.h"
#include "Core/Events/IVSLEventsService.h"
#include "Core/Events/VSLScreenEvents.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/MiniGames/MiniGameManager.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/Panels/GameMenuPanel.h"

namespace Vostrel {
namespace {

const Registered<MiniGameButtons, MiniGameButtonsPlace, BehindMiniGames> registered;

bool IsOut(const HudState& state) {
  const auto& action = state.player.playerAction;
  return state.mode == HandMode::Folded || action == GameEnum::GAME_ACTION_FOLD || action == GameEnum::GAME_ACTION_WAIT;
}

}  // namespace

void MiniGameButtons::Describe(Description<MiniGameButtons>& d) { d.Base<HudPanel>(); }

void MiniGameButtons::OnCreated() {
  MiniGameManager::Instance()->Changed.Add(this, &MiniGameButtons::Refresh);
  // A reconnect just clears _isAsked, so the request goes out with the next Draw. Games already
  // loaded are skipped by the manager.
  GetService<IVSLEventsService>()->AddEventListener<VSLOnSocketReconnectEvent>(this, &MiniGameButtons::OnReconnected);
  TablePanel::Opened.Add(this, &MiniGameButtons::OnPanelOpened);
}

// A game that covers the table is a dialog, and so would lie before the panel.
void MiniGameButtons::OnPanelOpened(const TablePanel& panel) {
  const auto games = MiniGameManager::Instance();
  // By its default argument this spares bet_on_flop, which is minimized below, and just for the
  // menu panel.
  games->DisableExternalMiniGames("Screen tap");
  if (dynamic_cast<const GameMenuPanel*>(&panel)) games->MinimizeActiveMiniGame(MiniGameType::bet_on_flop);
}

void MiniGameButtons::Draw(const HudState& state) {
  const auto games = MiniGameManager::Instance();
  // The exchange stores the new id and compares the old one: going from 0 to 7 unloads once, and
  // the next Draw compares 7 with 7 and does nothing.
  if (std::exchange(_game, Models().curGameId) != Models().curGameId) {
    games->UnloadMiniGames();
    _isAsked = false;
  }
  const auto* table = Models().GetCurrentTableData();
  // The flag is set last in the condition, so while the table data is missing nothing counts as
  // asked and a later Draw tries again.
  if (table && !table->isPrivateTable && !std::exchange(_isAsked, true)) games->RequestMiniGamesData();
  _isIdle = IsOut(state) || state.game.players.size() < 2;
  Refresh();
}

void MiniGameButtons::Hide() {
  // Without this, a Changed event while the panel is hidden would bring the buttons back.
  _isIdle = false;
  Refresh();
}

void MiniGameButtons::Refresh() {
  const auto games = MiniGameManager::Instance();
  if (_isIdle) games->TryEnableMiniGameButtons();
  else games->DisableMiniGameButtons();
}

void MiniGameButtons::OnDestroyed() { MiniGameManager::Instance()->UnloadMiniGames(); }

// ---- MiniGameButtonsPlace

void MiniGameButtonsPlace::OnEnabled() {
  _places.push_back(this);
  UseLatest();
}

void MiniGameButtonsPlace::OnDisabled() {
  // Entries whose component is gone are dropped too, so back() in UseLatest is a live place. With
  // A and then B enabled, disabling B gives the buttons back to A, while disabling A leaves them
  // with B.
  std::erase_if(_places, [this](const auto& place) { return !place || place == this; });
  UseLatest();
}

void MiniGameButtonsPlace::UseLatest() {
  if (!_places.empty()) MiniGameManager::Instance()->SetButtonsController(_places.back()->GetNode());
}

// ---- BehindMiniGames

void BehindMiniGames::Describe(Description<BehindMiniGames>& d) { d.Base<Component>(); }
void BehindMiniGames::OnCreated() { MiniGameManager::Instance()->Changed.Add(this, &BehindMiniGames::Refresh); }
void BehindMiniGames::Refresh() { GetNode().SetActive(!MiniGameManager::Instance()->IsAnyMiniGameShowing()); }

}  // namespace Vostrel
