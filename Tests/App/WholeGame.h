#pragma once

#include <thread>

#include "App/Content/AssetBundleService.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Assets/Scenes.h"
#include "Engine/Data/Settings.h"
#include "Engine/Input/Input.h"
#include "Engine/Kits/StandIn.h"
#include "Tests/Core/Program.h"
#include "Tests/Engine/Data/ScratchData.h"
#include "Tests/Engine/Net/PracticeServer.h"

namespace Vostrel {

// The whole game against a practice server, from its first scene on. It is played by touches.
class WholeGameTest : public ProgramTest {
 protected:
  // Of the live events only those named go on, as others would open before what is tested: "missions,vault".
  explicit WholeGameTest(const std::string& events = "") : server({"--content", SOURCE_DIR "/build/assets/Bundles", "--quiet", "--hands", "1", "--events", events}) {
    AssetBundleService::Reset();  // of the content of an earlier test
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

  // The server has no presents waiting, whose window would come before anything else.
  void WithoutPresents() {
    server.Scenario({{"get_pending_rewards", {{"merge", {{"rewards_per_source", JsonArray()}}}}}});
  }

  // The game's clock may run ahead of the server's, but not so far that answers always come too late.
  static void Frame(double seconds) {
    const auto start = std::chrono::steady_clock::now();
    Frames(1, seconds);
    std::this_thread::sleep_until(start + std::chrono::duration<double>(seconds / 10));
  }
  static bool Until(const std::function<bool()>& condition) {
    return Testing::RunUntil([&] { return Frame(0.05), condition(); }, std::chrono::seconds(60));
  }
  // The main scene is there. Managers that are asked for earlier miss their services.
  static bool IsBooted() { return World::Find<HUDManager>() != nullptr; }
  static bool UntilShown(VSLDialogsEnum type) {
    return Until([=] { return IsBooted() && DialogsManager::Instance()->IsShowing(type); });
  }
  static bool UntilReady(VSLScreensEnum type) {
    return Until([=] {
      return IsBooted() && Hud().CurrentScreen() && Hud().curScreenType == type && Hud().CurrentScreen()->IsReady();
    });
  }
  // From the start, as who is known to the game already.
  static bool StartToLobby() {
    World::Clear();
    Scenes::Load("Boot");
    return UntilReady(VSLScreensEnum::LOBBY);
  }
  static bool UntilScreen(VSLScreensEnum type) {
    return Until([=] { return IsBooted() && Hud().curScreenType == type; });
  }
  // What players, tables and the house have, as soon as he sees his own part of it; null if he never does.
  Json ChipsOnceShown() {
    Json chips;
    const auto isShown = [&] {
      chips = server.Ask("/practice/chips");
      const auto& own = chips.at("players").at(Models().PlayerId());
      return own.at("balance") == VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips) && own.at("table") == Models().playerModel->potOnTable;
    };
    return isShown() || Until(isShown) ? chips : Json();
  }
  static Node* Find(VSLDialogsEnum type, std::string_view name) {
    if (!IsBooted()) return nullptr;
    auto* dialog = DialogsManager::Instance()->GetDialogIfShowing(type);
    return dialog ? dialog->GetNode().FindDescendant(name) : nullptr;
  }
  // As soon as nothing lies before it.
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

  // The end of the log, for failures.
  static std::string Story() {
    const auto lines = Logged();
    std::string story;
    for (std::size_t i = lines.size() > 25 ? lines.size() - 25 : 0; i < lines.size(); ++i) story += "\n" + lines[i].substr(0, 200);
    return story;
  }

  ScratchData data;
  StandIn kits;
  Testing::PracticeServer server;
};

}  // namespace Vostrel
