#include "App/Content/DownloadManager.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Lobby/BottomBarView.h"
#include "Features/Lobby/TableCarouselView.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;

struct LobbyTest : WholeGameTest {
  static bool EnterLobby() {
    AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"});
    World::Clear();
    Scenes::Load("Boot");
    return UntilReady();
  }
  static bool UntilReady() {
    return Until([] {
      return IsBooted() && Hud().CurrentScreen() && Hud().curScreenType == VSLScreensEnum::LOBBY && Hud().CurrentScreen()->IsReady();
    });
  }
  static Node& Screen() { return Hud().CurrentScreen()->GetNode(); }
  static std::string Label(const Node& node, std::string_view name) { return node.FindDescendant(name)->Get<Text>()->text; }
  static TableCarouselView& Carousel() { return *World::Find<TableCarouselView>(); }
  static std::vector<std::string> Tables() {
    std::vector<std::string> names;
    for (const auto& card : Carousel().Cards()) names.push_back(Label(card->GetNode(), "tableName"));
    return names;
  }
};

TEST_F(LobbyTest, ANewPlayerFindsHisGiftTheTablesAndTheServersButtons) {
  World::Clear();
  Scenes::Load("Boot");
  ASSERT_TRUE(Press(VSLDialogsEnum::landing, "play")) << Story();
  ASSERT_TRUE(UntilShown(VSLDialogsEnum::name_submit));
  Input::Type("Ann");
  Frames(2);
  ASSERT_TRUE(Press(VSLDialogsEnum::name_submit, "_activeSaveButton"));
  ASSERT_TRUE(UntilReady()) << Story();
  EXPECT_EQ(Label(*Screen().FindDescendant("chips"), "_currencyAmountText"), "$200,000");
  ASSERT_TRUE(Until([] { return !Models().IsNewUserFlow(); })) << Story();
  EXPECT_EQ(Label(Screen(), "_levelText"), "3");
  EXPECT_EQ(Label(*Screen().FindDescendant("chips"), "_currencyAmountText"), "$250,000");
  EXPECT_THAT(Tables(), ElementsAre("Harbour", "Boulevard", "All or Nothing", "Skyline"));
  const auto& cards = Carousel().Cards();
  EXPECT_EQ(Label(cards[0]->GetNode(), "stakesLabel"), "$50/$100");
  EXPECT_EQ(Label(cards[0]->GetNode(), "buyInLabel"), "$2K/$20K");
  EXPECT_TRUE(cards[3]->IsLocked());
  EXPECT_EQ(Label(cards[3]->GetNode(), "lockText"), "Lvl.5");
  EXPECT_TRUE(Until([&] { return server.Received("get_pending_rewards").size() == 1; }));

  const auto buttons = World::Find<BottomBarView>()->GetNode().GetAllInChildren<BottomBarIconView>();
  ASSERT_EQ(buttons.size(), 1u);
  Frames(5);
  GetService<IVSLPopupService>()->DestroyAll();
  Frames(5);
  Input::Tap(buttons[0]->GetNode());
  EXPECT_TRUE(Until([&] { return !server.Received("invite").empty(); }));
}

TEST_F(LobbyTest, TablesTurnWithTheFingerAndBeginAtTheRecommendedOne) {
  ASSERT_TRUE(EnterLobby()) << Story();
  Frames(10, 0.05);
  GetService<IVSLPopupService>()->DestroyAll();
  Frames(10, 0.05);
  EXPECT_EQ(Carousel().CurrentPage(), 1);
  const auto middle = Carousel().Cards()[1]->GetNode().Position();
  Input::Press({middle.x, middle.y});
  for (int i = 1; i <= 5; ++i) {
    Frames(1, 0.02);
    Input::Drag({middle.x - 120.f * i, middle.y});
  }
  Frames(1, 0.02);
  Input::Release();
  Frames(30, 0.05);
  EXPECT_EQ(Carousel().CurrentPage(), 2);
  EXPECT_NEAR(Carousel().Cards()[2]->GetNode().Position().x, middle.x, 2);
}

TEST_F(LobbyTest, ATableThatCanBeJoinedHasAButtonThatFollowsTheBalance) {
  ASSERT_TRUE(EnterLobby()) << Story();
  EXPECT_TRUE(Carousel().Cards()[1]->GetNode().FindDescendant("actionButton")->IsActive());

  const auto downloads = DownloadManager::Instance();
  const auto copy = downloads->CopyFromBundle("TableCarouselView", "lobby_table_carousel", &Screen());
  copy->SetActive(true);
  auto& view = *copy->Get<TableCarouselView>();
  std::vector<std::int32_t> chosen;
  view.Initialize(downloads->GetAssetFromBundle<TablesCarouselData>("TablesCarouselData", "lobby_table_carousel"),
                  [&](const VSLTableData& table) { chosen.push_back(table.tableId); });
  auto& card = *view.Cards()[1];
  EXPECT_EQ(Label(card.GetNode(), "actionButtonText"), "Play");
  VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::chips, 19'999);
  EXPECT_EQ(Label(card.GetNode(), "actionButtonText"), "Get chips");
  EXPECT_TRUE(card.GetNode().FindDescendant("_greenButtonBackground")->IsActive());
  GetService<IVSLPopupService>()->DestroyAll();
  card.OnButtonClicked();
  card.OnButtonClicked();
  view.Cards()[3]->OnButtonClicked();  // locked
  Frames(10, 0.05);
  EXPECT_THAT(chosen, ElementsAre(2));
}

}  // namespace
}  // namespace Vostrel
