#pragma once

#include "App/Server/VSLHttpService.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/IVSLPendingRewardsService.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Album/IVSLAlbumCollectionService.h"
#include "Features/Builder/ArenaBookDialog.h"
#include "Features/Builder/BuilderSequencer.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/Hud/MovesPanel.h"
#include "Features/Table/JoinTableManager.h"
#include "Features/Table/TableModel.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {

struct PaidActionsTest;

// Something that the player pays, opens or collects.
struct PaidAction {
  const char *name, *events, *request;
  // `open` plays up to the action, `act` makes its last touch.
  bool (*open)(PaidActionsTest& game), (*act)(PaidActionsTest& game);
  // The balance that the action changes, unless chance has a part in it.
  VSLCurrency currency = VSLCurrency::none;
  std::int64_t change = 0;
  const char* answer = nullptr;  // the answer's name, if it differs from the request's
};

// A known player who has seen all tutorials, in the lobby or at a table.
struct PlayedGame : WholeGameTest {
  using WholeGameTest::Frames;
  using WholeGameTest::kits;
  using WholeGameTest::OnTheServer;
  using WholeGameTest::server;
  using WholeGameTest::Until;
  using WholeGameTest::Wait;

  explicit PlayedGame(const std::string& events) : WholeGameTest(events) {
    kits.Answer("crashReports.checkDependencies", "available");
    AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"});
  }

  // Sets a scenario in which the player has seen all tutorials and nothing waits for him.
  void With(JsonObject scenario) {
    JsonArray seen;
    for (const auto* feature : {"album_ftue", "duplicate_store_ftue", "pachinko", "elevator", "builder", "btf", "daily_missions"}) {
      seen.push_back({{"feature", feature}, {"bitfield", 255}});
    }
    scenario["login_v2"] = {{"merge", {{"login_data", {{"login_data", {{"ftue_states", seen}}}}}}}};
    scenario["banners"] = {{"replace", {{"banners", JsonArray()}}}};
    scenario["get_pending_rewards"] = {{"merge", {{"rewards_per_source", JsonArray()}}}};
    server.Scenario(scenario);
  }

  // ---- Coming and going
  bool Enter(bool clearsPopups = true) {
    With({});
    if (!StartToLobby()) return false;
    Frames(20, 0.05);
    if (clearsPopups) GetService<IVSLPopupService>()->DestroyAll();
    return !IsAtTable() || LeaveTable();
  }
  // Also true while the player is on the way back to his seat.
  static bool IsAtTable() { return JoinTableManager::Instance()->IsJoining() || Hud().IsInsideGame(); }
  static bool LeaveTable() {
    if (!UntilReady(VSLScreensEnum::GAME)) return false;
    Hud().BackToLobby();
    return UntilReady(VSLScreensEnum::LOBBY);
  }
  bool SitDown(int bots, double pace) {
    server.OpenTables(JsonObject{{"seed", 7}, {"pace", pace}, {"bots", bots}});
    JoinTableManager::Instance()->SendJoinTable({.tableId = Models().lobbyData->tables.front().tableId});
    return UntilReady(VSLScreensEnum::GAME);
  }
  // Ends the program as a crash would: nothing is sent, and what isn't on the disk is lost.
  void Kill() {
    server.CutConnections();
    const auto running = Folders::Data();
    _disks.push_back(std::make_unique<ScratchData>());
    const auto left = Folders::Data();
    std::filesystem::copy(running, left, std::filesystem::copy_options::recursive);
    Folders::SetData(running);
    World::Clear();
    DropPosted();
    Folders::SetData(left);
  }

  // ---- Touches
  static bool TouchBelow(const Node& node, std::string_view name) {
    if (!node.IsActive()) return false;
    if (const auto* button = node.Get<Button>(); button && button->interactable && node.name == name) {
      const Vector3 middle = node.ToWorld()(node.GetRect().Center());
      const auto* hit = Input::NodeAt({middle.x, middle.y});
      if (hit && hit->IsChildOf(node)) return Input::Tap(node), true;
    }
    return std::ranges::any_of(node.Children(), [name](const auto& child) { return TouchBelow(*child, name); });
  }
  // The windows that are open in front of the screen.
  static std::vector<Node*> Windows() {
    std::vector<Node*> windows;
    for (const auto& popup : GetService<IVSLPopupService>()->ActivePopups()) windows.push_back(&popup->PopupTransform());
    const auto dialogs = DialogsManager::Instance();
    auto* dialog = dialogs->VisibleDialog();
    // The empty table's dialog is part of the table, not a window.
    if (dialog && dialogs->VisibleDialogType() != VSLDialogsEnum::empty_table) windows.push_back(&dialog->GetNode());
    return windows;
  }
  // Lists what is open, for failure messages.
  static std::string Open() {
    std::string open = "\nOpen:";
    for (const auto* window : Windows()) open += " " + window->name;
    const auto* middle = Input::NodeAt({540, 960});
    for (const auto* node = middle; node; node = node->Parent()) open += (node == middle ? "\nIn front: " : " < ") + node->name;
    return open;
  }
  static bool Touch(std::string_view name) {
    const bool isTouched = std::ranges::any_of(Windows(), [name](const Node* window) { return TouchBelow(*window, name); });
    Frames(1);
    return isTouched;
  }
  static bool Press(std::string_view name) {
    return Until([name] { return Touch(name); });
  }
  static bool Shows(std::string_view name) {
    return std::ranges::any_of(Windows(), [name](const Node* window) {
      const auto* part = window->FindDescendant(name);
      return part && part->IsActiveInHierarchy();
    });
  }
  // Closes whatever is open by its own buttons, and returns to a lobby that takes touches.
  static bool Leave() {
    const auto isOut = [frame = 0]() mutable {
      Move(0);  // folds
      if (Windows().empty()) return true;
      if (++frame % 8 > 0) return false;
      for (const auto* way :
           {"alertCloseButton", "getOff", "quit", "link", "collect", "back", "dim", "closeButton", "_closeButton", "close"}) {
        if (Touch(way)) break;
      }
      return false;
    };
    if (!Until(isOut) || (IsAtTable() && !LeaveTable()) || !Until([] { return VSLSocketIOHandler::IsSocketConnected; })) return false;
    for (int i = 0; i < 40; ++i) Frame(0.05);  // what he won flies to its counters
    return Until([] {
      return std::ranges::any_of(Hud().CurrentScreen()->GetNode().GetAllInChildren<Button>(), [](const Button* button) {
        const Vector3 middle = button->GetNode().ToWorld()(button->GetNode().GetRect().Center());
        const auto* hit = Input::NodeAt({middle.x, middle.y});
        return hit && hit->IsChildOf(button->GetNode());
      });
    });
  }

  // ---- At the table
  static Node* Moves() {
    const auto* panel = World::Find<MovesPanel>();
    auto* turn = panel ? panel->GetNode().FindDescendant("playerTurnPanel") : nullptr;
    return turn && turn->IsActiveInHierarchy() ? turn : nullptr;
  }
  static void Move(std::size_t button) {
    if (const auto* moves = Moves()) moves->GetAllInChildren<Button>().at(button)->Click();
  }
  static std::int32_t Stage() { return Table().gameData ? Table().gameData->hand : 0; }

  // ---- The builder's book
  static Node* Lighthouse() {
    for (const auto& card : World::FindAll<ItemView>()) {
      if (card->Item().name == "Lighthouse") return &card->GetNode();
    }
    return nullptr;
  }

  static bool IsBuilding() {
    const auto* sequencer = World::Find<BuilderSequencer>();
    return sequencer && sequencer->IsRunning();
  }

  // ---- What the player owns
  static std::map<std::string, std::int64_t> Owned() {
    std::map<std::string, std::int64_t> owned;
    for (const auto& [currency, amount] : *VSLCurrenciesService::Instance()->TryGetAllCurrenciesAmounts())
      owned[EnumName(currency)] = amount;
    owned.erase("album_packs");  // the album counts them
    if (Hud().IsInsideGame()) owned["chips"] += Models().playerModel->potOnTable;
    if (const auto album = FindService<IVSLAlbumCollectionService>(); album && album->IsReady()) {
      owned["cards"] = album->GetAlbumProgressData().CurrentAmount.ReactiveValue();
      owned["points"] = album->GetDuplicateStoreData().DuplicatePoints.ReactiveValue();
    }
    return owned;
  }

 private:
  std::vector<std::unique_ptr<ScratchData>> _disks;
};

struct PaidActionsTest : PlayedGame, testing::WithParamInterface<PaidAction> {
  PaidActionsTest() : PlayedGame(GetParam().events) {}
};

}  // namespace Vostrel
