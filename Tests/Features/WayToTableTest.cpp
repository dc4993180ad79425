// Who buys chips on his way to a table gets there: the store closes, and he sits down with what he chose.

#include "Engine/UI/Slider.h"
#include "Features/Friends/ContactsManager.h"
#include "Features/Friends/JoinFriend.h"
#include "Features/Table/Panels/TableEntryDialog.h"
#include "Tests/App/PaidActions.h"

namespace Vostrel {
namespace {

using enum VSLDialogsEnum;

struct WayToTableTest;
struct Way {
  const char* name;
  bool (*open)(WayToTableTest& game);  // up to the store
};

struct WayToTableTest : PlayedGame, testing::WithParamInterface<Way> {
  using WholeGameTest::Press;
  std::int32_t game = 0;
  std::int64_t buyIn = 0;

  WayToTableTest() : PlayedGame("none") {}

  bool Have(std::int64_t chips) {
    server.Tell("/practice/chips", {{"chips", chips}});
    return Until([=] { return Owned()["chips"] == chips; });
  }
  bool Sit() {
    JoinTableManager::Instance()->SendJoinTable({.tableId = 1, .buyin = 2000});
    return UntilReady(VSLScreensEnum::GAME);
  }
  static std::shared_ptr<ContactData> Host() {
    const auto& friends = ContactsManager::Instance()->contactsModel.contacts;
    const auto host = std::ranges::find_if(friends, [](const auto& one) { return one->CanJoin(); });
    return host == friends.end() ? nullptr : *host;
  }
  // He has just enough for his friend's table, and wants to bring more.
  bool Follow(bool isFromAnother) {
    AppManager::Instance()->Send(VSLNetworkEnum::GET_CONTACTS);
    if (!Until([] { return Host() != nullptr; })) return false;
    const auto host = *Host();
    game = host.gId;
    return Have(Models().GetTableDataById(host.tableId)->tablelow) && (!isFromAnother || Sit()) &&
           JoinFriend({host.friendId, host.displayName, host.avatar, host.tableId, host.gId}, ChipsFirst::No) && Choose(host.tableId);
  }
  bool Choose(std::int32_t table) {
    const BuyInSteps steps(*Models().GetTableDataById(table));
    const auto step = steps.count / 4;
    buyIn = steps.At(step);
    if (!UntilShown(buy_in)) return false;
    Find(buy_in, "betSlider")->Get<Slider>()->SetValue(static_cast<float>(step));
    return Press(buy_in, "getChipsButton");
  }
};

const Way kWays[] = {
    {"Friend", [](WayToTableTest& game) { return game.Follow(false); }},
    {"FriendFromAnotherTable", [](WayToTableTest& game) { return game.Follow(true); }},
    {"OwnTable",
     [](WayToTableTest& game) {
       const auto* table = Models().GetTableDataById(12);
       const VSLRebuyItemData own{.actionType = VSLDialogPurchaseType::CREATE_TABLE, .tData = *table};
       return game.Have(table->tablelow) && DialogsManager::Instance()->ShowDialog(buy_in, own) && game.Choose(12);
     }},
    // The store stands in for an offer that didn't come.
    {"SameTable",
     [](WayToTableTest& game) {
       game.With({{"out_of_currency", {{"refuse", {{"code", 404}}}}}});
       game.buyIn = Models().GetTableDataById(1)->tablelimit;
       return game.Sit() && (game.game = Models().curGameId, game.Have(0));
     }},
};

TEST_P(WayToTableTest, LeadsOnThroughTheStore) {
  ASSERT_TRUE(Enter()) << Story();
  server.OpenTables(JsonObject{{"seed", 7}, {"pace", 20}});  // nobody has moved yet when it ends
  ASSERT_TRUE(GetParam().open(*this) && UntilShown(store) && PlayedGame::Press("offer(Clone)")) << Open() << Story();
  Models().settingsData.autoRebuyEnabled = false;
  Wait(Models().configData.store_close_suggestions_cooldown + 1);  // he reads the thanks slowly
  With({{"gotJoinTable", {{"delay", 500}}}});
  ASSERT_TRUE(Press(purchase_thanks, "closeButton")) << Story();
  bool isOffered = false;  // chips again, while the table is asked for his seat
  EXPECT_TRUE(Until([&] {
    isOffered |= Shows("inviteAmountText") || DialogsManager::Instance()->IsShowing(rebuy);
    return Hud().IsInsideGame() && Models().playerModel->potOnTable == buyIn;
  })) << Open()
      << Story();
  EXPECT_FALSE(isOffered);
  if (game != 0) EXPECT_EQ(Models().curGameId, game);
  Wait(2);
  EXPECT_FALSE(DialogsManager::Instance()->IsShowing(store)) << Open();
}

INSTANTIATE_TEST_SUITE_P(All, WayToTableTest, testing::ValuesIn(kWays), [](const auto& info) { return std::string(info.param.name); });

}  // namespace
}  // namespace Vostrel
