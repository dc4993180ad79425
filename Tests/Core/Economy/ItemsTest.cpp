/*
 * Tests items from the server's JSON through adding up and claiming to the views that show them.
 * The first part goes through the services and compares events, icons and a toast; the second
 * loads real interface assets and reads their labels and images. Loading spreads over frames, so
 * results are read after some frames have run, and many checks continue from the state that the
 * one before left.
 */
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/RewardToastDialog.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Items/VSLCurrencyDataExtensions.h"
#include "Core/Items/VSLItemsPushData.h"
#include "Core/Items/VSLMilestonesProgressBarComponent.h"
#include "Core/Items/VSLPacksDataResponse.h"
#include "Core/Items/VSLRewardToolTip.h"
#include "Tests/Core/Economy/Economy.h"

namespace Vostrel {
namespace {

using enum VSLItemType;
using Items = std::vector<VSLItemBaseData>;

VSLItemBaseData Pack(const std::string& id, std::int64_t amount) {
  return {.ItemType = AlbumPack, .ItemAmount = amount, .ExtraData = VSLItemIdExtraData{id}};
}
// A gift can contain gifts, which is how the tests get nested contents.
VSLItemBaseData Gift(Items contents, std::int64_t amount = 1) {
  return {.ItemType = MultiItem, .ItemAmount = amount, .ExtraData = VSLMultiItemExtraData{std::move(contents)}};
}
// Adds up equal items before printing, so equal entries appear as one.
std::string Summary(const Items& items) { return VSLItemsDataAggregated(items).ToString(); }

TEST_F(EconomyTest, ItemsAreReadByTheirType) {
  // Forms the reader has to cope with: plural or capital type names, an amount given as text or
  // placed before its type, numbers outside of the enum, unknown and missing types, and gifts
  // within gifts. None of the seven entries may be dropped.
  const auto items = VSLJsonParsers::Default().Read<Items>(R"([
    {"type": "shields", "amount": 3, "graphic_data": {"bundle_path": "art", "bundle_version": 2, "asset_name": "a/b"}},
    {"amount": "7", "type": "SHIELD", "extra_data": {"any": [1]}},
    {"type": 99, "amount": 1},
    {"type": "unheard_of", "amount": 4},
    {"amount": 5},
    {"type": "album_packs", "amount": 2, "extra_data": {"item_id": "p1"}},
    {"type": "multi_item", "amount": 1, "extra_data": {"items": [
      {"type": "multi_item", "amount": 1, "extra_data": {"items": [{"type": "chips", "amount": 10}]}}]},
     "converted_item": {"type": "diamonds", "amount": 6}}])");
  ASSERT_EQ(items.size(), 7u);
  EXPECT_EQ(items[0].ItemType, Shield);
  // The path is made of bundle and asset name; the version isn't part of it.
  EXPECT_EQ(items[0].GraphicData->AssetPath(), "art/a/b");
  EXPECT_EQ(items[1].ItemType, Shield);
  EXPECT_EQ(items[1].ItemAmount, 7);
  EXPECT_FALSE(items[1].Equals(items[0]));
  EXPECT_EQ(static_cast<int>(items[2].ItemType), 99);
  EXPECT_EQ(static_cast<int>(items[3].ItemType), 0);  // an unknown type doesn't spoil the message
  EXPECT_EQ(items[3].ItemAmount, 4);
  EXPECT_EQ(items[5].GetExtraData<VSLItemIdExtraData>()->ItemID, "p1");
  const auto& nested = items[6].GetExtraData<VSLMultiItemExtraData>()->Items.at(0);
  EXPECT_EQ(nested.GetExtraData<VSLMultiItemExtraData>()->Items.at(0).ItemAmount, 10);
  EXPECT_EQ(items[6].ConvertItemData->ItemType, Diamonds);
  EXPECT_THAT(Reported(), testing::Contains(testing::HasSubstr("Failed to parse item type from value unheard_of")));
}

TEST_F(EconomyTest, EqualItemsAddUp) {
  const Items rewards{{Chips, 100}, Pack("a", 1), {Xp, 9}, {Chips, 50}, Pack("a", 2), Pack("b", 1)};
  // The second argument sets types apart: Xp moves to the end although it came third, and Clear
  // leaves it in place. Packs add up only with the same id, 1 + 2 for "a", while "b" stays on its
  // own.
  VSLItemsDataAggregated aggregated(rewards, {Xp});
  EXPECT_EQ(aggregated.ToString(), "Chips:150, AlbumPack:3, AlbumPack:1, Xp:9");
  aggregated.Clear();
  EXPECT_EQ(aggregated.ToString(), "Xp:9");

  const auto sums = VSLCurrencyDataExtensions::AggregateRewards(rewards, {{Chips, 1}});
  // Without types set apart the order is that of first appearance, and the extra chip makes 100 +
  // 50 + 1 = 151.
  EXPECT_EQ(Summary(sums), "Chips:151, AlbumPack:3, Xp:9, AlbumPack:1");
}

TEST_F(EconomyTest, GiftsAreClaimedWithTheirContents) {
  // Contents are claimed level by level: first the outer gift and the diamonds, then the inner
  // gift and the tickets, and finally the chips of the inner gift.
  items->RewardsClaimed({Gift({Gift({{Chips, 10}}), {Tickets, 2}}), {Diamonds, 5}});
  EXPECT_EQ(TakeSeen(), "MultiItem 1, Diamonds 5, MultiItem 1, Tickets 2, Chips 10");
  // Xp was set apart, so it isn't claimed with the rest.
  items->RewardsClaimed(VSLItemsDataAggregated({{Chips, 1}, {Xp, 2}}, {Xp}));
  EXPECT_EQ(TakeSeen(), "Chips 1");
  wallet.balances = {{VSLCurrency::diamonds, 100}, {VSLCurrency::album_packs, 8}};
  // The amounts are new balances, and the events carry the difference to the wallet's 100: 120
  // gives 20 and 70 gives -30. The second isn't measured against the 120 just before it. Chips
  // have no balance and count in full, and the pack is passed on as 3 in spite of the 8 in the
  // wallet.
  items->RewardsClaimedNewBalance({{Diamonds, 120}, {Diamonds, 70}, Pack("a", 3), {Chips, 5}});
  EXPECT_EQ(TakeSeen(), "Diamonds 20, Diamonds -30, AlbumPack 3, Chips 5");
}

TEST_F(EconomyTest, TheIconIsTheItemsOwnBeforeThatOfItsType) {
  // Runs a few frames between request and result, because the icon may have to be loaded from a
  // bundle first.
  const auto name = [&](VSLItemBaseData item) {
    const auto icon = items->RequestIcon(std::move(item));
    Frames(5);
    return icon.Result() ? icon.Result()->name : "none";
  };
  const auto art = [](const char* asset) { return std::make_shared<VSLAssetConfigData>("currencies", asset); };
  VSLPacksDataResponse packs;
  // Only p1 gets graphics, so p2 shows what happens without any: no icon and a report.
  packs.PacksGraphics = {{"p1", {.RewardsGraphics = art("store/card_pack")}}};
  items->OnPacksDataReceived(std::make_shared<VSLPacksDataResponse>(packs));
  EXPECT_EQ(name({Diamonds, 1}), "diamond");
  EXPECT_EQ(name({Diamonds, 1, art("store/chest")}), "chest");
  // A graphic of its own that can't be found falls back to the icon of the type.
  EXPECT_EQ(name({Diamonds, 1, art("store/unheard_of")}), "diamond");
  EXPECT_EQ(name(Pack("p1", 1)), "card_pack");
  EXPECT_EQ(name(Pack("p2", 1)), "none");
  EXPECT_THAT(Reported(), testing::Contains(testing::HasSubstr("No icon provider found for item type: AlbumPack")));
}

TEST_F(EconomyTest, WhatTheServerGivesSlidesInAsAToast) {
  events->InvokeVSLEvent(VSLOnLobbyReadyEvent());
  // The lobby can become ready more than once. Handling the push twice would show as "Chips 50000,
  // Chips 50000" below.
  events->InvokeVSLEvent(VSLOnLobbyReadyEvent());
  Socket::Push("currency_rewards", R"({"title": "A gift for you", "subtitle": "Enjoy!",
                                       "rewarded_items": [{"type": "chips", "amount": 50000}]})");
  // The reward is claimed as soon as the push arrives, whereas the toast needs some frames to
  // appear.
  EXPECT_EQ(TakeSeen(), "Chips 50000");
  Frames(10);
  auto* toast = World::Find<RewardToastDialog>();
  ASSERT_TRUE(toast);
  EXPECT_EQ(toast->GetNode().FindDescendant("titleText")->Get<Engine::Text>()->text, "A gift for you");
  EXPECT_EQ(toast->GetNode().FindDescendant("amountText")->Get<Engine::Text>()->text, "50K");
  EXPECT_EQ(toast->GetNode().FindDescendant("icon")->Get<Image>()->sprite->name, "chips");
}

// ---- Views

struct ItemViews : EconomyTest {
  template <class T>
  T& Show(const std::string& path) {
    // Works on a copy, so that changes to the view don't reach the loaded asset. The component has
    // to sit on the asset's root node, as only that node is asked for it.
    Node& node = Assets::Load<Node>(path)->Copy();
    Frames(1);
    return *node.Get<T>();
  }
  static std::string AmountOf(const Component& view) { return view.GetNode().FindDescendant("amountText")->Get<Engine::Text>()->text; }
};

TEST_F(ItemViews, AnItemShowsItsAmount) {
  auto& view = Show<VSLBaseItemView>("ui/reward_item");
  const auto amount = [&](const VSLItemBaseData& item) {
    view.Init(item);
    return AmountOf(view);
  };
  EXPECT_EQ(amount({Chips, 12'300}), "12.3K");
  // A single gift shows no number, and neither does it show the amount of its contents; from
  // several gifts on, their count is shown.
  EXPECT_EQ(amount(Gift({{Chips, 5000}})), "");
  EXPECT_EQ(amount(Gift({{Chips, 5000}}, 3)), "3");
  EXPECT_EQ(amount({Chips, 200}), "200");

  VSLReactiveObject<std::int32_t> multiplier(3);
  // Applies to the item shown last, 200 chips: times 3 is 600, times 4 is 800.
  view.SetMultiplier(multiplier);
  EXPECT_EQ(AmountOf(view), "600");
  multiplier = 4;
  EXPECT_EQ(AmountOf(view), "800");
  // Back in the pool the view must no longer follow the multiplier: 5 would make it 1000, but 800
  // stays.
  view.OnReturnedToPool();
  multiplier = 5;
  EXPECT_EQ(AmountOf(view), "800");
}

TEST_F(ItemViews, NoOtherPictureStandsInForOneThatIsStillLoading) {
  auto& view = Show<VSLBaseItemView>("ui/reward_item");
  const auto& icon = *view.GetNode().FindDescendant("icon")->Get<Image>();
  view.Init({Chips, 5000});
  EXPECT_TRUE(icon.IsEnabled());
  // Set only after the first icon is there, so the view has an old picture that it could wrongly
  // keep. While the new one loads the image is switched off, and it comes back with the right
  // sprite.
  bundles.isSlow = true;
  view.Init({Diamonds, 1, std::make_shared<VSLAssetConfigData>("album_packs", "packs/pack_3")});
  EXPECT_FALSE(icon.IsEnabled());
  Frames(5);
  EXPECT_TRUE(icon.IsEnabled());
  EXPECT_EQ(icon.sprite->name, "pack_3");
}

TEST_F(ItemViews, ATooltipListsWhatIsInAGift) {
  auto& tooltip = Show<VSLRewardToolTip>("ui/reward_tooltip");
  tooltip.Init(Gift({{Chips, 50'000}, {Diamonds, 3}}));
  tooltip.TryShow();
  std::string shown;
  for (const auto& one : tooltip.GetNode().Find("items")->Children()) {
    // The container may also hold inactive children, which aren't part of what the player sees.
    if (one->IsActive()) shown += AmountOf(*one->Get<VSLBaseItemView>()) + " ";
  }
  EXPECT_EQ(shown, "50K 3 ");
}

TEST_F(ItemViews, MilestonesStandWhereTheyAreReached) {
  auto& bar = Show<VSLMilestonesProgressBarComponent>("ui/milestones_bar");
  VSLMilestonesProgressBarData data;
  for (const float points : {100.f, 250.f, 500.f}) data.ProgressMilestones.push_back({points, {{Diamonds, 5}}});
  data.ProgressionConditions = {{"chips_won", {.PointsGain = 20, .WinAmount = 10'000}}};
  // The amount starts exactly at the first milestone, which already counts as reached.
  data.ProgressData = {VSLReactiveObject<float>(100), 500};
  const VSLReactiveObject<VSLMilestonesProgressBarData> progress(data);
  bar.Init(progress);

  Node& container = *bar.GetNode().Find("milestonesContainer");
  // Gives each milestone's place in percent, followed by a plus sign if its check mark is shown.
  // The last one sits at 0.93 of the container's width, hence that factor. Places follow the
  // points: 100 of 500 is 20%, 250 of 500 is 50%.
  const auto places = [&] {
    std::string text;
    for (const auto& one : container.Children()) {
      text += Format("{0:0}%", 100 * one->AnchoredPosition().x / (container.Size().x * 0.93f));
      text += one->Find("completeCheckMark")->IsActive() ? "+ " : " ";
    }
    return text;
  };
  EXPECT_EQ(places(), "20%+ 50% 100% ");
  // The bar was given progress and not data, so the amount set here has to reach it through the
  // reactive value. ForceInvoke then makes the bar update.
  data.ProgressData.CurrentAmount = 250;
  progress.ForceInvoke();
  EXPECT_EQ(places(), "20%+ 50%+ 100% ");

  // Pressing toggles the tooltip, so the second press closes it again and the next call starts
  // from the same state. The frames in between give it time to open and close.
  const auto told = [&] {
    bar.OnPress();
    Frames(10);
    std::string text;
    for (auto* label : bar.GetNode().Find("progressTooltip")->GetAllInChildren<VSLTextComponent>()) {
      text += label->GetTextComponent()->text + "|";
    }
    bar.OnPress();
    Frames(10);
    return text;
  };
  // Only the condition for won chips was supplied; the other two lines show +0. The next milestone
  // is at 500, which leaves 250 points from 250.
  EXPECT_EQ(told(), "Every ball|+0|For 10,000 chips won|+20|Every bumper finished|+0|250 points to the next reward|");
  // Beyond the last milestone the remainder stops at 0 and doesn't become -100.
  data.ProgressData.CurrentAmount = 600;
  EXPECT_THAT(told(), testing::HasSubstr("|0 points"));
}

}  // namespace
}  // namespace Vostrel
