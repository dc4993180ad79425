#pragma once

#include "App/AppManager.h"
#include "App/Content/AssetBundleService.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Assets/Scenes.h"
#include "Engine/Data/Settings.h"
#include "Engine/Input/Input.h"
#include "Engine/Kits/StandIn.h"
#include "Tests/App/Balances.h"
#include "Tests/Core/Program.h"
#include "Tests/Engine/Data/ScratchData.h"
#include "Tests/Engine/Net/PracticeServer.h"

namespace Vostrel {

// The whole game against a practice server, from its first scene on. It is played by touches.
class WholeGameTest : public ProgramTest {
 public:
  // For a test that ends while a prize waits to be collected, or that has set a balance behind the server's back.
  void LeavesBalancesOpen() { _leavesBalancesOpen = true; }

 protected:
  static constexpr double kFrame = 0.05, kPatience = 300, kSettling = 30;  // seconds
  static constexpr const char* kIdleNews[] = {"eartbeat", "HEARTBEAT", "Request type: ", "medianLatency", "InvokeVSLEvent"};

  // Runs only the named live events, such as "missions,season": others would open before what is tested.
  explicit WholeGameTest(const std::string& events = "")
      : server({"--content", SOURCE_DIR "/build/assets/Bundles", "--quiet", "--hands", "1", "--events", events}) {
    AssetBundleService::Reset();  // forgets the content of an earlier test
    Assets::Open(std::filesystem::path(SOURCE_DIR) / "build/assets/Resources");
    const auto port = std::to_string(server.Port());
    Settings::Set("server", "DEV");
    Settings::Set("servers.DEV.port", Json(port));
    Settings::Set("content.PRO", Json(server.Url("")));
  }
  ~WholeGameTest() override {
    Input::Clear();
    World::Clear();
    Assets::Close();
    Settings::Reset();
  }

  // Whatever a test has played, the labels, the model and the server agree on the player's balances when it ends.
  void TearDown() override {
    if (HasFailure() || _leavesBalancesOpen || !IsBooted()) return;
    const auto differences = [this] {
      if (!Models().playerModel || !AppManager::Instance()->loggedIn) return std::string();
      const auto withServer = VSLSocketIOHandler::IsSocketConnected ? BalancesThatDiffer(server) : "";  // asking it may bring news
      return withServer + LabelsThatDiffer();
    };
    auto found = differences();
    for (double waited = 0; waited < kSettling && !found.empty(); waited += 0.5) {
      Wait(0.5);
      found = differences();
    }
    EXPECT_EQ(found, "") << Story();
  }

  // The server has no presents waiting, whose window would come before anything else.
  void WithoutPresents() { server.Scenario({{"get_pending_rewards", {{"merge", {{"rewards_per_source", JsonArray()}}}}}}); }

  // All waiting is in game time, which the server keeps too.
  static void Frame(double seconds) { Frames(1, seconds); }
  static void Wait(double seconds) { Frames(static_cast<int>(std::ceil(seconds / kFrame)), kFrame); }
  static bool Until(const std::function<bool()>& condition) {
    for (double waited = 0; waited < kPatience; waited += kFrame) {
      Frame(kFrame);
      if (condition()) return true;
    }
    return false;
  }
  // Whether the main scene is there. Managers that are asked for earlier miss their services.
  static bool IsBooted() { return World::Find<HUDManager>() != nullptr; }
  static bool UntilShown(VSLDialogsEnum type) {
    return Until([=] { return IsBooted() && DialogsManager::Instance()->IsShowing(type); });
  }
  static bool UntilReady(VSLScreensEnum type) {
    return Until([=] { return IsBooted() && Hud().CurrentScreen() && Hud().curScreenType == type && Hud().CurrentScreen()->IsReady(); });
  }
  // Starts the game as a known player, up to the lobby.
  static bool StartToLobby() {
    World::Clear();
    Scenes::Load("Boot");
    return UntilReady(VSLScreensEnum::LOBBY);
  }
  static bool UntilScreen(VSLScreensEnum type) {
    return Until([=] { return IsBooted() && Hud().curScreenType == type; });
  }
  // The server's chips of players, tables and house, once the client shows the player's share; null if it never does.
  Json ChipsOnceShown() {
    Json chips;
    const auto isShown = [&] {
      chips = server.Ask("/practice/chips");
      const auto& own = chips.at("players").at(Models().PlayerId());
      return own.at("balance") == VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips) &&
             own.at("table") == Models().playerModel->potOnTable;
    };
    return isShown() || Until(isShown) ? chips : Json();
  }
  // The player's balance on the server, asked without the game hearing of it.
  std::int64_t OnTheServer(VSLCurrency currency = VSLCurrency::chips) {
    const auto owned = server.Ask("/practice/chips").at("players").at(Models().PlayerId()).at("currencies").as_object();
    const auto* amount = owned.if_contains(std::to_string(static_cast<int>(currency)));
    return amount ? amount->to_number<std::int64_t>() : 0;
  }
  static Node* Find(VSLDialogsEnum type, std::string_view name) {
    if (!IsBooted()) return nullptr;
    auto* dialog = DialogsManager::Instance()->GetDialogIfShowing(type);
    return dialog ? dialog->GetNode().FindDescendant(name) : nullptr;
  }
  // Presses a dialog's button as soon as nothing covers it.
  static bool Press(VSLDialogsEnum type, std::string_view name) {
    const auto isFree = [=] {
      auto* node = Find(type, name);
      if (!node || !node->IsActiveInHierarchy()) return false;
      const Vector3 middle = node->ToWorld()(node->GetRect().Center());
      const auto* hit = Input::NodeAt({middle.x, middle.y});
      return hit && (hit == node || hit->IsChildOf(*node));
    };
    if (!Until(isFree)) return false;
    Input::Tap(*Find(type, name));
    Frames(1);
    return true;
  }

  // The end of the log without its routine lines, for failure messages.
  static std::string Story() {
    auto lines = Logged();
    std::erase_if(lines, [](const std::string& line) {
      return std::ranges::any_of(kIdleNews, [&](const char* word) { return line.find(word) != line.npos; });
    });
    std::string story;
    for (std::size_t i = lines.size() > 25 ? lines.size() - 25 : 0; i < lines.size(); ++i) story += "\n" + lines[i].substr(0, 200);
    return story;
  }

  ScratchData data;
  StandIn kits;
  Testing::PracticeServer server;

 private:
  bool _leavesBalancesOpen = false;
};

}  // namespace Vostrel
