#include <random>

#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Table/Hud/MovesPanel.h"
#include "Features/Table/JoinTableManager.h"
#include "Features/Table/TableConnection.h"
#include "Features/Table/TableModel.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {
namespace {

struct TablePlayTest : WholeGameTest {
  std::mt19937 random{7};

  bool EnterLobby() {
    AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"});
    World::Clear();
    Scenes::Load("Boot");
    if (!UntilReady(VSLScreensEnum::LOBBY)) return false;
    Frames(20, 0.05);
    GetService<IVSLPopupService>()->DestroyAll();
    return true;
  }
  static bool UntilReady(VSLScreensEnum screen) {
    return Until([=] {
      return IsBooted() && Hud().CurrentScreen() && Hud().curScreenType == screen && Hud().CurrentScreen()->IsReady();
    });
  }
  static std::int64_t Chips() {
    std::int64_t chips = 0;
    VSLCurrenciesService::Instance()->TryGetCurrencyByType(VSLCurrency::chips, chips);
    return chips;
  }

  // Folds and calls more than it raises, so that the chips last.
  void PlayTurn() {
    const auto* moves = World::Find<MovesPanel>();
    const auto* turn = moves ? moves->GetNode().FindDescendant("playerTurnPanel") : nullptr;
    if (!turn || !turn->IsActiveInHierarchy()) return;
    const auto buttons = turn->GetAllInChildren<Button>();
    const auto most = random() % 8 == 0 ? buttons.size() : std::min<std::size_t>(2, buttons.size());
    if (most > 0) buttons[random() % most]->Click();
  }
  void PlayHands(std::int32_t count, int cuts) {
    std::int32_t hands = 0, last = -1;
    const auto hasPlayed = [&] {
      PlayTurn();
      const auto& game = Table().gameData;
      if (!game || std::exchange(last, game->gameNo) == game->gameNo) return false;
      if (++hands % (count / (cuts + 1)) == 0 && hands < count) server.CutConnections();
      return hands >= count;
    };
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(90);
    while (!hasPlayed() && std::chrono::steady_clock::now() < end) Frames(1, 0.05), Testing::RunUntil([] { return true; });
    EXPECT_GE(hands, count) << Story();
  }
};

TEST_F(TablePlayTest, HundredsOfHandsLeaveNothingBehind) {
  kits.Answer("crashReports.checkDependencies", "available");
  server.OpenTables(JsonObject{{"seed", 7}, {"pace", 0}});
  ASSERT_TRUE(EnterLobby()) << Story();
  Models().settingsData.autoRebuyEnabled = true;
  std::vector<std::size_t> routines, nodes;
  for (const int cuts : {0, 2, 3}) {
    JoinTableManager::Instance()->SendJoinTable({.tableId = Models().lobbyData->tables.front().tableId});
    ASSERT_TRUE(UntilReady(VSLScreensEnum::GAME)) << Story();
    PlayHands(80, cuts);
    Hud().BackToLobby();
    ASSERT_TRUE(UntilReady(VSLScreensEnum::LOBBY)) << Story();
    Frames(100, 0.05);
    EXPECT_FALSE(TableConnection::Instance()->IsGameOn());
    EXPECT_FALSE(JoinTableManager::Instance()->IsJoining());
    routines.push_back(Routines::Count());
    nodes.push_back(World::FindAll<Component>(Inactive::Included).size());
  }
  EXPECT_EQ(routines.back(), routines.front());
  EXPECT_EQ(nodes.back(), nodes.front());
  EXPECT_THAT(Reported(), testing::IsEmpty());

  // The server counts the chips of a table after each hand; what the player has is what it says.
  const auto shown = Chips();
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
  Frames(20, 0.05);
  EXPECT_EQ(Chips(), shown);
}

}  // namespace
}  // namespace Vostrel
