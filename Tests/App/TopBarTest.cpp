/*
 * Shows top bars from configurations and checks which counters they have, what these display and
 * where a click leads. Most tests build a configuration, get the bar from ShowTopBar and then
 * change the player's balance, click or ask the VSLTopBarManager. The manager keeps one bar per
 * type, hands it from screen to screen and knows which one is in front.
 */
#include "App/Analytics/AnalyticsManager.h"
#include "Core/Data/VSLJsonParsers.h"
#include "Tests/App/Player.h"

namespace Vostrel {
namespace {

using enum VSLCurrency;
using enum VSLTopBarType;
using testing::Contains;
using testing::HasSubstr;

class TopBarTest : public PlayerTest {
 protected:
  // Gives the same elements to four bars. The others stay empty, which a test has to fill in
  // itself if it needs them.
  static VSLTopBarConfig Config(std::vector<VSLTopBarItemConfig> elements) {
    return {.top_bars_type = "multiple_currencies",
            .lobby_topbar_elements = elements,
            .store_topbar_elements = elements,
            .lucky_wheel_topbar_elements = elements,
            .poker_table_topbar_elements = elements};
  }
  static bool IsTooltipOpen(const VSLBaseTopBarView& bar, VSLCurrency currency) {
    // The currency must be part of the bar, as its view is used without a check.
    return bar.SubView(currency)->GetNode().Find("tooltip")->IsActive();
  }
};

// Diamonds come first in the configuration, but chips still stand to their left, so the list
// decides what is shown and not where. Asking for the same type with another parent gives the same
// bar.
TEST_F(TopBarTest, ShowsWhatTheServerWantsInTheTemplatesOrder) {
  auto& bar =
      ShowTopBar(lobby, Config({{.currency_type = diamonds, .show_store_button = true}, {.currency_type = chips, .character_limit = 3}}));
  Frames(1);
  EXPECT_LT(bar.SubView(chips)->GetNode().Position().x, bar.SubView(diamonds)->GetNode().Position().x);
  EXPECT_FALSE(bar.SubView(elevator_tokens));
  EXPECT_FALSE(bar.GetNode().FindDescendant("profile")->IsActive()) << "no level was asked for";
  EXPECT_TRUE(bar.SubView(diamonds)->GetNode().FindDescendant("plus")->IsActive());
  EXPECT_FALSE(bar.SubView(chips)->GetNode().FindDescendant("plus")->IsActive());
  EXPECT_EQ(Shown(bar, chips), "$1K") << "longer than its limit";
  EXPECT_EQ(Shown(bar, diamonds), "20");
  EXPECT_EQ(VSLTopBarManager::Instance()->TryGetOrCreateTopBarOfType(lobby, Node::New("elsewhere")), &bar);
}

// Both bars get the same elements, so the missing plus can only come from the type of the bar.
TEST_F(TopBarTest, NoPlusLeadsToAStoreThatCantBeOpenedFromThere) {
  auto config = Config(
      {{.currency_type = chips, .show_store_button = true, .click_action = VSLTopBarClickAction::open_popup, .popup_type = "store"}});
  config.arena_book_topbar_elements = config.lobby_topbar_elements;
  const auto hasPlus = [&](VSLTopBarType type) {
    return ShowTopBar(type, config).SubView(chips)->GetNode().FindDescendant("plus")->IsActive();
  };
  EXPECT_TRUE(hasPlus(lobby));
  EXPECT_FALSE(hasPlus(arena_book));
}

// Reads the form in which the server sends it: 0 for a false flag, names for enum values and null
// for a popup that isn't set.
TEST_F(TopBarTest, TheLoginBringsTheConfiguration) {
  ASSERT_TRUE(VSLJsonParsers::Default().Read(R"({"top_bars_type": "right_diamonds", "force_fallback": 0,
    "lobby_topbar_elements": [{"currency_type": "chips", "click_action": "open_tooltip", "popup_type": null,
      "tooltip_config": {"tooltip_message": "Hello", "tooltip_timeout": 1.5}, "character_limit": 6}]})",
                                             Models().configData.topbar_config));
  const auto chipsOfLobby = Models().configData.topbar_config.GetItemsConfig().at(lobby).at(chips);
  EXPECT_TRUE(chipsOfLobby.tooltip_config->IsValid());
  // The limit of 6 counts digits and includes the last: 1234567 has seven and is shortened, 123456
  // fits, although separators would make it longer.
  EXPECT_TRUE(chipsOfLobby.IsShortText(1234567));
  EXPECT_FALSE(chipsOfLobby.IsShortText(123456));
}

// A configuration is replaced when one of its bars is empty, when the server asks for it or when
// the type is a path and not a plain name.
TEST_F(TopBarTest, TheBuiltInBarsTakeThePlaceOfAConfigurationWithoutSense) {
  // The configuration is passed by value because Choose changes it; the original can then serve as
  // the start of the next case.
  const auto fallsBack = [](VSLTopBarConfig config) {
    EXPECT_TRUE(VSLTopBarDefinitions::Choose(config));
    return config.IsFallbackBundle;
  };
  auto right = Config({{.currency_type = chips}});
  EXPECT_FALSE(fallsBack(right));
  // Starting from the right one again leaves a single fault per case.
  auto wrong = right;
  wrong.lucky_wheel_topbar_elements.clear();
  EXPECT_TRUE(fallsBack(wrong));
  wrong = right;
  wrong.force_fallback = true;
  EXPECT_TRUE(fallsBack(wrong));
  wrong = right;
  wrong.top_bars_type = "../TopBars/multiple_currencies";
  EXPECT_TRUE(fallsBack(wrong));
}

// With 2000 held back, a balance of 5000 would give 3000, but the label doesn't go down while the
// balance stays, so it keeps 5000. 7500 gives 5500. At 1000 the label follows the balance down
// without subtracting, and 3000 less 2000 is 1000 again.
TEST_F(TopBarTest, FollowsTheBalancesLessWhatIsHeldBack) {
  auto& bar = ShowTopBar();
  const auto shownWith = [&](std::int64_t owned) {
    Player().CurrenciesModel[chips] = owned;
    Frames(1);
    return Shown(bar, chips);
  };
  EXPECT_EQ(shownWith(5000), "$5,000");
  auto prize = Hud().HoldBack({{chips, 2000}});
  EXPECT_EQ(shownWith(5000), "$5,000") << "never away from the balance";
  EXPECT_EQ(shownWith(7500), "$5,500");
  EXPECT_EQ(shownWith(1000), "$1,000");
  EXPECT_EQ(shownWith(3000), "$1,000");
  // The hold lasts as long as this object, so the full 3000 appears after it is gone.
  prize.reset();
  EXPECT_EQ(shownWith(3000), "$3,000");
  EXPECT_EQ(Label(bar, "_levelText").text, "3");
  EXPECT_FLOAT_EQ(bar.GetNode().FindDescendant("progress")->Get<Image>()->fillAmount, 0.75f);
}

// Opening the second tooltip closes the first, and another click on the same element closes its
// own. The last one is opened and left alone until its 2 s are over.
TEST_F(TopBarTest, OneTooltipAtATimeClosesByItselfOrWithTheSecondClick) {
  const VSLTopBarTooltipConfig tooltip{"About this", 2};
  const auto element = [&](VSLCurrency currency) {
    return VSLTopBarItemConfig{.currency_type = currency, .click_action = VSLTopBarClickAction::open_tooltip, .tooltip_config = tooltip};
  };
  auto& bar = ShowTopBar(lobby, Config({element(chips), element(diamonds)}));
  Frames(1);
  const auto click = [&](VSLCurrency currency) {
    Input::Tap(bar.SubView(currency)->GetNode());
    Frames(5);
  };
  click(chips);
  EXPECT_TRUE(IsTooltipOpen(bar, chips));
  click(diamonds);
  Frames(3);
  EXPECT_FALSE(IsTooltipOpen(bar, chips));
  EXPECT_TRUE(IsTooltipOpen(bar, diamonds));
  click(diamonds);
  EXPECT_FALSE(IsTooltipOpen(bar, diamonds));
  click(diamonds);
  Frames(25);
  EXPECT_FALSE(IsTooltipOpen(bar, diamonds)) << "its time is over";
}

// The bar shown last is in front. A hidden or destroyed one is passed over, so the target goes
// from the store to the table and then to the lobby.
TEST_F(TopBarTest, IconsFlyToTheBarInFront) {
  const auto manager = VSLTopBarManager::Instance();
  auto& first = ShowTopBar(lobby);
  auto& table = ShowTopBar(poker_table);
  auto& shop = ShowTopBar(store);
  EXPECT_EQ(manager->VisibleTopBar(), &shop);
  shop.GetNode().SetActive(false);
  EXPECT_EQ(manager->VisibleTopBar(), &table);
  // The point is empty for a currency without a counter in the visible bar, even if another bar
  // might have one.
  EXPECT_FALSE(manager->GetCurrencyBPoint(album_packs)) << "nothing counts them there";
  DestroyNow(&table.GetNode());
  EXPECT_EQ(manager->VisibleTopBar(), &first);
  // The target is the icon of the counter, not the middle of its view.
  EXPECT_EQ(*manager->GetCurrencyBPoint(chips), first.SubView(chips)->GetNode().Find("icon")->Position());
}

// The bar moves to whichever screen asked last. When that screen is hidden, the bar returns to the
// one before, or it would vanish along with its parent.
TEST_F(TopBarTest, WhoeverShowsItTakesItAndGivesItBack) {
  auto& bar = ShowTopBar(store);
  auto& wheel = Node::New("wheel");
  auto& shop = Node::New("shop");
  for (auto* screen : {&wheel, &shop}) {
    EXPECT_EQ(VSLTopBarManager::Instance()->TryGetOrCreateTopBarOfType(store, *screen), &bar);
    EXPECT_EQ(bar.GetNode().Parent(), screen);
  }
  shop.SetActive(false);
  Frames(2);
  EXPECT_EQ(bar.GetNode().Parent(), &wheel);
  EXPECT_TRUE(bar.GetNode().IsActiveInHierarchy());
}

// The click is still counted in the analytics although its popup doesn't exist, and the missing
// popup is reported by name.
TEST_F(TopBarTest, ClicksThatLeadNowhereAreReported) {
  auto& bar = ShowTopBar(
      lobby, Config({{.currency_type = chips, .click_action = VSLTopBarClickAction::open_popup, .popup_type = "no such dialog"}}));
  std::vector<std::string> actions;
  AnalyticsManager::Instance()->Channel(EventEndpoint::mixpanel) = [&](const std::string&, const AnalyticsManager::NamedTexts& texts) {
    // Events without an action are skipped, since at would throw for them.
    if (texts.contains("action")) actions.push_back(texts.at("action"));
  };
  bar.SubView(chips)->OnSubViewClicked();
  Frames(3);
  EXPECT_THAT(actions, Contains("chips_click"));
  EXPECT_THAT(Reported(), Contains(HasSubstr("tried to open popup (no such dialog)")));
  // Config has no elements for the elevator, so there is no bar to give.
  EXPECT_FALSE(VSLTopBarManager::Instance()->TryGetOrCreateTopBarOfType(elevator, Screen()));
}

}  // namespace
}  // namespace Vostrel
