#include "App/AppManager.h"
#include "App/Lobby/LobbyActions.h"
#include "App/Server/VSLHttpService.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Album/IVSLAlbumCollectionService.h"
#include "Features/BetOnFlop/BTFMiniGameView.h"
#include "Features/Builder/ArenaBookDialog.h"
#include "Features/Builder/BuilderSequencer.h"
#include "Features/Builder/BuilderView.h"
#include "Features/ChipMaster/IVSLChipmasterService.h"
#include "Features/Elevator/IVSLElevatroService.h"
#include "Features/MiniGames/MiniGameButtons.h"
#include "Features/MiniGames/MiniGameManager.h"
#include "Features/Missions/IVSLDailyMissionsService.h"
#include "Features/Pachinko/IVSLPachinkoService.h"
#include "Features/RabbitHunt/VSLRabbitHuntButtonComponent.h"
#include "Features/SeasonPass/IVSLSeasonPassService.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/Hud/FeaturePlaces.h"
#include "Features/Table/Hud/MovesPanel.h"
#include "Features/Table/JoinTableManager.h"
#include "Features/Table/TableModel.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {
namespace {

struct PaidActionsTest;

// Something that the player pays, opens or collects.
struct PaidAction {
  const char *name, *events, *request;
  // As far as where it is done, and the last touch of it.
  bool (*open)(PaidActionsTest& game), (*act)(PaidActionsTest& game);
  // What it changes, if chance hasn't a part in it.
  VSLCurrency currency = VSLCurrency::none;
  std::int64_t change = 0;
  bool isDoneAgain = false;  // by who leaves its screen after it has failed
};

// What comes between the player and the answer.
struct Trouble {
  const char* name;
  JsonObject change;
  bool isHeard, isKill = false;
};
const Trouble kTroubles[] = {
    {"an error", {{"unheard", true}, {"status", 500}, {"replace", {{"error", {{"code", 500}, {"error", "broken"}, {"message", "Broken"}}}}}}, false},
    {"silence", {{"silent", true}}, true},
    {"cut before the server hears of it", {{"cut", true}, {"unheard", true}}, false},
    {"cut before the answer", {{"cut", true}}, true},
    {"a kill", {{"silent", true}}, true, true},
};

struct PaidActionsTest : WholeGameTest, testing::WithParamInterface<PaidAction> {
  using WholeGameTest::server;
  using WholeGameTest::Until;
  using WholeGameTest::Frames;

  PaidActionsTest() : WholeGameTest(GetParam().events) {
    kits.Answer("crashReports.checkDependencies", "available");
    AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"});
    VSLHttpService::longestWait = 2;
  }
  ~PaidActionsTest() override { VSLHttpService::longestWait = std::numeric_limits<float>::infinity(); }

  // He has seen all tutorials, and nothing waits for him.
  void With(JsonObject scenario) {
    JsonArray seen;
    for (const auto* feature : {"album_ftue", "duplicate_store_ftue", "pachinko", "elevator", "builder", "btf", "daily_missions"}) {
      seen.push_back({{"feature", feature}, {"bitfield", 255}});
    }
    scenario["login_v2"] = {{"merge", {{"login_data", {{"login_data", {{"ftue_states", seen}}}}}}}};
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
  // He may be on his way back to his seat.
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
  // The program is gone at once: nobody says goodbye, and what isn't on the disk is lost.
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
    if (node.name == name) {
      const Vector3 middle = node.ToWorld()(node.GetRect().Center());
      const auto* hit = Input::NodeAt({middle.x, middle.y});
      if (hit && hit->IsChildOf(node)) return Input::Tap(node), true;
    }
    return std::ranges::any_of(node.Children(), [name](const auto& child) { return TouchBelow(*child, name); });
  }
  // What is in front of the screen.
  static std::vector<Node*> Windows() {
    std::vector<Node*> windows;
    for (const auto& popup : GetService<IVSLPopupService>()->ActivePopups()) windows.push_back(&popup->PopupTransform());
    if (auto* dialog = DialogsManager::Instance()->VisibleDialog()) windows.push_back(&dialog->GetNode());
    return windows;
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
  // Whatever is open, he gets out of it by what it offers, and into the lobby, where he can touch something.
  static bool Leave() {
    const auto isOut = [frame = 0]() mutable {
      Move(0);  // out of the hand
      if (Windows().empty()) return true;
      if (++frame % 8 > 0) return false;
      for (const auto* way : {"alertCloseButton", "getOff", "quit", "link", "collect", "back", "dim", "closeButton", "_closeButton", "close"}) {
        if (Touch(way)) break;
      }
      return false;
    };
    if (!Until(isOut) || (IsAtTable() && !LeaveTable())) return false;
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

  // ---- What he has
  // Answers take real time, however quickly the frames go by.
  static void AWhile() {
    Testing::RunUntil([] { return Frames(1, 0.05), false; }, std::chrono::milliseconds(300));
  }
  static std::map<std::string, std::int64_t> Owned() {
    std::map<std::string, std::int64_t> owned;
    for (const auto& [currency, amount] : *VSLCurrenciesService::Instance()->TryGetAllCurrenciesAmounts()) owned[EnumName(currency)] = amount;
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

using T = PaidActionsTest;

IVSLAlbumCollectionService& Album() { return *GetService<IVSLAlbumCollectionService>(); }
IVSLElevatroService& Elevator() { return *GetService<IVSLElevatroService>(); }
IVSLPachinkoService& Pachinko() { return *GetService<IVSLPachinkoService>(); }

bool EnterElevator(T& game, const char* finds) {
  game.server.Tell("/practice/elevator", {{"finds", finds}});
  if (!game.Enter() || !T::Until([] { return Elevator().GetData() && Elevator().GetData()->Settings; })) return false;
  Elevator().OnIconClick();
  return T::Until([] { return T::Shows("play"); });
}
bool Ride(T& game, const char* finds) { return EnterElevator(game, finds) && T::Press("play") && T::Until([] { return T::Shows("door2"); }); }

// The next hand goes to its flop, where one other player waits for him, or ends before it.
bool SitDownForHand(T& game, bool hasFlop) {
  JsonObject moves;
  for (int seat = 1; seat <= 5; ++seat) moves[std::to_string(seat)] = JsonArray{hasFlop ? "call" : "fold"};
  game.server.Tell("/practice/hand", {{"board", "QC 8S 3C 2H 5D"}, {"moves", moves}});
  return game.SitDown(1, hasFlop ? 0.1 : 0.3);
}

const PaidAction kActions[] = {
    {"unpack", "album", "/rest/album/unpack",
     [](T& game) {
       if (!T::Until([] { return Album().IsReady(); })) return false;
       game.server.Tell("/practice/album", {{"pack", 1}});
       return T::Until([] { return T::Shows("tapHint"); });
     },
     [](T&) { return T::Until([] { return T::Touch("dim"), !T::Shows("tapHint"); }); }},

    {"exchange", "album", "/rest/album/exchange",
     [](T& game) {
       game.server.Tell("/practice/album", {{"points", 60}});
       if (!game.Enter() || !T::Until([] { return Album().IsReady(); })) return false;
       LobbyActions::Find(VSLBottomBarButtonActionType::Album)();
       return T::Press("duplicates") && T::Until([] { return T::Shows("itemViews"); });
     },
     [](T&) { return T::Press("two"); }, VSLCurrency::chips, 40000},

    {"drop", "pachinko", "/rest/pachinko/play",
     [](T& game) {
       game.server.Tell("/practice/pachinko", {{"balls", 5}});
       if (!game.Enter() || !T::Until([] { return Pachinko().IsReady(); })) return false;
       Pachinko().OpenPachinkoScreen();
       return T::Until([] { return T::Shows("hole2"); });
     },
     [](T&) { return T::Until([] { return T::Touch("hole2"), Pachinko().IsBallRunning(); }); }, VSLCurrency::balls, 1},  // that wins two

    {"start", "elevator", "start_elevator", [](T& game) { return EnterElevator(game, "win"); }, [](T&) { return T::Press("play"); },
     VSLCurrency::elevator_tokens, -5},
    {"guess", "elevator", "guess_elevator", [](T& game) { return Ride(game, "ghost"); }, [](T&) { return T::Press("door2"); }},
    {"quit", "elevator", "quit_elevator",
     [](T& game) { return Ride(game, "win") && T::Press("door2") && T::Press("quit") && T::Press("getOff"); },
     [](T&) { return T::Press("link"); }, VSLCurrency::chips, 10000, true},

    {"bet", "", "bet_on_flop_v2",
     [](T& game) {
       return SitDownForHand(game, true) && T::Until([] { return T::Moves() && World::Find<BTFMiniGameView>() && T::Stage() == GameEnum::GAME_HAND_FIRST_BETS; });
     },
     [](T&) {
       auto& board = *World::Find<BTFMiniGameView>();
       if (board.IsMinimized()) board.TryToggleView();
       T::Frames(20, 0.05);
       for (int chip = 0; chip < 3; ++chip) board.GetNode().GetAllInChildren<BTFBetButton>().at(1)->BetButton->Click();  // two are free
       return T::Until([] { return T::Move(1), T::Stage() >= GameEnum::GAME_HAND_FLOP; });
     }},

    {"race", "race", "mini_game_start",
     [](T& game) {
       game.server.Tell("/practice/race", {{"winner", 3}});
       return game.SitDown(0, 0.1) && T::Until([] {
                for (const auto& place : World::FindAll<MiniGameButtonsPlace>()) {
                  if (auto* button = place->GetNode().GetInChildren<Button>()) Input::Tap(button->GetNode());
                }
                return T::Shows("_contestantsBetButtons");
              });
     },
     [](T&) {
       return T::Until([] {
         const auto& lane = DialogsManager::Instance()->VisibleDialog()->GetNode().FindDescendant("_contestantsBetButtons")->Child(0);
         if (lane.Get<Button>()->interactable) Input::Tap(lane);
         T::Frames(1);
         return !lane.Get<Button>()->interactable;
       });
     },
     VSLCurrency::chips, -200},

    {"spin", "", "reelvane_spin",
     [](T& game) {
       game.server.Tell("/practice/slots", {{"hand", "KS QD 7H 5C 2S"}, {"free", 0}});
       return game.SitDown(4, 0.6) && T::Until([] {
                T::Move(0);
                const auto* place = World::Find<SlotButton>();
                const auto* button = place ? place->GetNode().FindDescendant("slotButtonPanel") : nullptr;
                if (button && button->IsActiveInHierarchy()) Input::Tap(*button);
                return T::Shows("spin");
              });
     },
     [](T&) { return T::Press("spin"); }},

    {"hunt", "", "rabbit_hunt_use",
     [](T& game) {
       return SitDownForHand(game, false) && T::Until([] {
                T::Move(1);
                return World::Find<VSLRabbitHuntButtonComponent>() && T::Stage() >= GameEnum::GAME_HAND_SHOW_WINS;
              });
     },
     [](T&) { return Input::Tap(World::Find<VSLRabbitHuntButtonComponent>()->GetNode()), T::Frames(2), true; }},

    {"build", "builder", "builder_build",
     [](T& game) {
       game.server.Tell("/practice/builder", {{"group", 1}, {"diamonds", 20}});
       if (!game.Enter() || !T::Until([] { return BuilderView::Current() && BuilderView::Current()->ProgressBar(); })) return false;
       LobbyActions::Find(VSLBottomBarButtonActionType::OpenCitiesBook)();
       return T::Until([] { return T::Lighthouse() != nullptr; });
     },
     [](T&) { return T::Until([] { return Input::Tap(*T::Lighthouse()), T::Frames(1), T::IsBuilding(); }); }, VSLCurrency::diamonds, -5},

    {"claim", "dailybonus", "reward_calendar_claim",
     [](T& game) {
       game.server.Tell("/practice/calendar", {{"tier", 1}, {"day", 0}});
       return game.Enter(false) && T::Until([] { return T::Shows("tapToCollect"); });
     },
     [](T&) { return T::Until([] { return T::Touch("tapToCollect"), T::Windows().empty(); }); }, VSLCurrency::chips, 10000},

    {"mission", "missions", "daily_missions_collect",
     [](T& game) {
       if (!T::Until([] { return GetService<IVSLDailyMissionsService>()->IsEnabled(); })) return false;
       game.server.Tell("/practice/missions", JsonObject());
       return true;
     },
     [](T&) { return GetService<IVSLDailyMissionsService>()->CollectRequest(0, VSLMissionType::Regular, {}), true; }, VSLCurrency::chips, 10000},

    {"season", "season", "season_pass_collect",
     [](T& game) {
       if (!T::Until([] { return GetService<IVSLSeasonPassService>()->IsEnabled(); })) return false;
       game.server.Tell("/practice/season", JsonObject());
       return true;
     },
     [](T&) { return GetService<IVSLSeasonPassService>()->CollectPrizes(), true; }, VSLCurrency::chips, 10000},

    {"ranking", "chipmaster", "chipmaster_claim_reward",
     [](T& game) {
       if (!T::Until([] { return GetService<IVSLChipmasterService>()->LocalSettings() != nullptr; })) return false;
       game.server.Tell("/practice/chipmaster/end", JsonObject());
       return true;
     },
     [](T&) { return GetService<IVSLChipmasterService>()->SendClaimRequest(), true; }, VSLCurrency::chips, 1000000},
};

TEST_P(PaidActionsTest, IsPaidOnceAndItsScreenCanBeLeft) {
  const auto& action = GetParam();
  ASSERT_TRUE(Enter()) << Story();  // so that the server knows him
  for (const auto& [name, change, isHeard, isKill] : kTroubles) {
    SCOPED_TRACE(name);
    ASSERT_TRUE(action.open(*this)) << Story();
    const auto before = Owned();
    JsonObject once = change;
    once["times"] = 1;
    With({{action.request, once}});
    ASSERT_TRUE(action.act(*this)) << Story();
    if (isKill) AWhile();
    else ASSERT_TRUE(Leave()) << Story();
    const auto shown = Owned();
    Kill();
    ASSERT_TRUE(Enter()) << Story();
    if (!isKill) EXPECT_EQ(Owned(), shown) << "is what the server has";
    if (action.currency == VSLCurrency::none) continue;
    const auto currency = EnumName(action.currency);
    EXPECT_EQ(Owned()[currency], before.at(currency) + (isHeard || action.isDoneAgain ? action.change : 0));
  }
}

INSTANTIATE_TEST_SUITE_P(All, PaidActionsTest, testing::ValuesIn(kActions), [](const auto& info) { return std::string(info.param.name); });

}  // namespace
}  // namespace Vostrel
