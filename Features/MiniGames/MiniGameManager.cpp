/*
 * Loads the mini games offered at the current table and keeps their model, definitions, controller
 * and button together in one map. RequestMiniGamesData starts Load, which repeats the request
 * until it is answered and starts a LoadGame for the known names; that one fetches the bundle,
 * wires the controller and adds the game to the map. Opening and closing go through the
 * controller, whose events come back here and are passed on as Changed. Since loading is
 * asynchronous, _table and _request tell a waiting task whether its work is still wanted.
 */
#include "Features/MiniGames/MiniGameManager.h"

#include "App/Content/DownloadManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Helpers/GrowingPause.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Features/MiniGames/MiniGame.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

// The answer maps each game's name to its record, as JSON in a string.
auto AskForGames() {
  // Numbers travel as strings. Without a player model the wallet is an empty box and the chips are
  // "0".
  const auto text = [](std::int64_t number) { return Boxed(std::to_string(number)); };
  const auto player = Models().playerModel;
  const auto chips = player ? VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips) : 0;
  return Ask<OrderedMap<std::string, std::string>>("get_mini_games", {{"table_id", text(Models().curTableId)},
                                                                      {"game_id", text(Models().curGameId)},
                                                                      {"wallet", player ? text(player->potOnTable) : Boxed()},
                                                                      {"balance_chips", text(chips)}});
}

}  // namespace

// ---- Loading

void MiniGameManager::RequestMiniGamesData() { Load(_table, ++_request); }

Task<> MiniGameManager::Load(int table, int request) {
  co_await EndWith(this);
  // A newer request or a change of table ends the loop, so a single chain of retries goes on. The
  // pause lives outside the loop body and so keeps its growth from one failure to the next.
  for (GrowingPause pause; table == _table && request == _request;) {
    const auto games = co_await AskForGames();
    if (games) {
      for (const auto& [name, tableData] : *games) {
        // The loads aren't awaited and run side by side, so a slow bundle doesn't hold up the
        // other games. A name that isn't in MiniGameType is skipped.
        if (const auto type = EnumFrom<MiniGameType>(name)) LoadGame(*type, tableData, table);
      }
      co_return;
    }
    VSLLogger::LogException(
        Format("Failed to get mini games data, error code: {0}\nMessage: {1}", games.error.ErrorCode, games.error.Message));
    // An answer that can't be read ends the attempts, while other errors are tried again after the
    // pause and once there is a connection.
    if (games.error.ErrorCode == VSLServerMessageError::NotReadable) co_return;
    co_await RealSeconds(pause.Next());
    co_await Connected();
  }
}

// The record is taken by value because Load may have finished, and its answer gone, while this
// task still waits for the bundle.
Task<> MiniGameManager::LoadGame(MiniGameType type, std::string tableData, int table) {
  co_await EndWith(this);
  const auto* factory = MiniGame::Find(type);
  if (!factory || Find(type) || table != _table) co_return;
  MiniGameDependencyContainer game{.Model = factory->model(tableData)};
  if (!game.Model->Enabled || !game.Model->IsValid()) {
    co_return VSLLogger::Log("Failed to resolve dependancies for mini game: " + EnumName(type));
  }
  const auto bundle = co_await DownloadManager::Instance()->RequestAssetBundle(game.Model->BundleId, game.Model->BundleVersion);
  // Both checks are repeated because the download takes time. If two requests load the same game,
  // the first to finish puts it in the map and the second stops here; after UnloadMiniGames the
  // table number differs and the bundle is ignored.
  if (Find(type) || table != _table) co_return;
  if (!bundle) {
    co_return VSLLogger::LogException(Format("Failed to fetch asset bundle ({0}+{1})", game.Model->BundleId, game.Model->BundleVersion));
  }
  game.Definitions = bundle->Load<BaseMiniGameDefinitions>("MiniGameDefinitions");
  if (!game.Definitions) {
    co_return VSLLogger::LogException("Failed to resolve dependancies for mini game: " + EnumName(type));
  }
  game.Controller = factory->controller();
  // The events are connected before Initialize, so that one raised during it is heard. The game
  // isn't in the map yet at that point, so Find doesn't return it.
  game.Controller->OnDialogClosedEvent.Add(this, &MiniGameManager::OnDialogHidden);
  game.Controller->OnDialogCloseClickEvent.Add(this, [this, type](const std::string& source) { HideActiveMiniGame(source, type); });
  game.Controller->OnMiniGameKillswitchEvent.Add(this, [this](MiniGameType off) { SetMiniGameModelEnabled(off, false); });
  game.Controller->Initialize(game.Model, game.Definitions);
  // MakeButton gets the entry in the map, not the local that was moved from, so the button it
  // stores stays with the game.
  MakeButton(type, _miniGameDependencies[type] = std::move(game));
  Changed.SafeInvoke();
}

void MiniGameManager::UnloadMiniGames() {
  // Raising the number first makes loads that are still waiting drop their results.
  ++_table;
  // The map is emptied before the dialogs close, so events raised by closing find no game here and
  // can't change what the loop walks over.
  const auto games = std::exchange(_miniGameDependencies, {});
  _currentlyActiveMiniGame = MiniGameType::none;
  for (const auto& [type, game] : games) {
    Guarded([&] { game.Controller->TrySetMiniGameDialogEnabled(false, IBaseMiniGameController::kTableIsLeft); });
    if (game.button) Destroy(&game.button->GetNode());
  }
  PostToMainThread([games] {});  // keeps the controllers for this frame, as one of them may be the caller
}

// ---- What there is

MiniGameManager::MiniGameDependencyContainer* MiniGameManager::Find(MiniGameType type) {
  const auto found = _miniGameDependencies.find(type);
  return found == _miniGameDependencies.end() ? nullptr : &found->second;
}

bool MiniGameManager::IsAnyMiniGameShowing() const {
  return std::ranges::any_of(_miniGameDependencies, [](const auto& one) { return one.second.Controller->IsDialogEnabled(); });
}

bool MiniGameManager::MayPlay(const BaseMiniGameModel& model) const {
  return model.Enabled && (model.EnabledInEmptyTable || !Table().IsTableEmpty());
}

void MiniGameManager::SetMiniGameModelEnabled(MiniGameType type, bool isEnabled) {
  // The model is shared with the controller, which therefore sees the change too. The dialog isn't
  // closed here; Changed lets the buttons be refreshed.
  if (const auto* game = Find(type)) game->Model->Enabled = isEnabled;
  Changed.SafeInvoke();
}

Node* MiniGameManager::GetMainDialogByMiniGameType(MiniGameType type, Node& parent) {
  const auto* game = Find(type);
  if (!game) {
    VSLLogger::LogException("The dialog of a mini game that isn't there was asked for: " + EnumName(type));
    return nullptr;
  }
  return DownloadManager::Instance()->CopyFromBundle(game->Definitions->_mainMiniGameDialogName, game->Model->BundleId, &parent).Get();
}

// ---- Opening and closing

void MiniGameManager::ShowMiniGame(MiniGameType type) {
  const auto* game = Find(type);
  // The order matters: the controller is asked to open its dialog after the model has passed, and
  // a refusal leaves the active game as it was.
  if (!game || !MayPlay(*game->Model) || !game->Controller->TrySetMiniGameDialogEnabled(true)) return;
  _currentlyActiveMiniGame = type;
  Changed.SafeInvoke();
}

void MiniGameManager::HideActiveMiniGame(const std::string& closeSource) { HideActiveMiniGame(closeSource, _currentlyActiveMiniGame); }

void MiniGameManager::HideActiveMiniGame(const std::string& closeSource, MiniGameType type) {
  const auto* game = Find(type);
  if (!game || !game->Controller->TrySetMiniGameDialogEnabled(false, closeSource)) return;
  // Closing a game that isn't the active one must not clear the active one: with race active,
  // closing bet_on_flop leaves race in place.
  if (_currentlyActiveMiniGame == type) _currentlyActiveMiniGame = MiniGameType::none;
}

void MiniGameManager::DisableExternalMiniGames(const std::string& closeSource, MiniGameType besides) {
  // With no active game this still calls HideActiveMiniGame, where Find has nothing for none and
  // the call ends.
  if (_currentlyActiveMiniGame != besides) HideActiveMiniGame(closeSource);
}

void MiniGameManager::MinimizeActiveMiniGame(MiniGameType type) {
  const auto* game = Find(type);
  if (game && game->Controller->IsDialogEnabled()) game->Controller->TryMinimizeMiniGameDialog();
}

void MiniGameManager::OnDialogHidden() {
  const auto* active = Find(_currentlyActiveMiniGame);
  // The event doesn't say which game closed, so the active one is cleared just when its own dialog
  // is no longer showing.
  if (active && !active->Controller->IsDialogEnabled()) _currentlyActiveMiniGame = MiniGameType::none;
  Changed.SafeInvoke();
}

// ---- Buttons

void MiniGameManager::MakeButton(MiniGameType type, MiniGameDependencyContainer& game) {
  // A game loaded before there is a holder gets no button now; SetButtonsController makes it
  // later.
  if (!game.Definitions->_mainMiniGameButton || !_buttonsController) return;
  Node& node = game.Definitions->_mainMiniGameButton->Copy(_buttonsController.Get());
  // The button starts hidden, and whoever listens to Changed decides whether it may show. That is
  // why the search below includes inactive nodes.
  node.SetActive(false);
  game.button = node.GetInChildren<Button>(Inactive::Included);
  game.button->onClick.Add(this, [this, type] { ShowMiniGame(type); });
}

void MiniGameManager::SetButtonsController(Node& holder) {
  _buttonsController = &holder;
  for (auto& [type, game] : _miniGameDependencies) {
    if (game.button) game.button->GetNode().SetParent(&holder, Keep::LocalPlacement);
    else MakeButton(type, game);
  }
}

void MiniGameManager::TryEnableMiniGameButtons() {
  // One open dialog hides the buttons of the other games as well, not just its own.
  const bool isBusy = IsAnyMiniGameShowing();
  for (const auto& [type, game] : _miniGameDependencies) {
    if (game.button) game.button->GetNode().SetActive(!isBusy && MayPlay(*game.Model));
  }
}

void MiniGameManager::DisableMiniGameButtons() {
  for (const auto& [type, game] : _miniGameDependencies) {
    if (game.button) game.button->GetNode().SetActive(false);
  }
}

}  // namespace Vostrel
