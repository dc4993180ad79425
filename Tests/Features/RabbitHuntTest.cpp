/*
 * Tests the sale of a look at the board cards that would have come, offered when a hand ends
 * early. UntilOffered fixes the board and lets the others fold, a tap on the offer sends the
 * request, and Face tells which cards were opened. Around this path the tests check the price, the
 * limit of one hunt a hand, and answers that come late, incomplete or not at all.
 */
#include "Features/RabbitHunt/VSLRabbitHuntController.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/TableModel.h"
#include "Tests/Features/AtTheTable.h"

namespace Vostrel {
namespace {

struct RabbitHuntTest : TableGameTest {
  static VSLRabbitHuntButtonComponent* Offer() { return World::Find<VSLRabbitHuntButtonComponent>(); }
  // The button can still be there after a hunt, but can no longer be pressed. Both are asked, so
  // that a used offer doesn't count as open.
  static bool IsOpenToBuy() { return Offer() && Offer()->GetNode().Get<Button>()->interactable; }
  // The chips at the table and the balance are taken together, so that moving chips from one to
  // the other doesn't look like a price or a prize.
  static std::int64_t Chips() { return Models().playerModel->potOnTable + Balance(); }
  // An empty string means that the card is not open. Otherwise it is the picture's name, which
  // ends in lower case, as "qc" for the QC dealt by the server.
  static std::string Face(std::size_t place) {
    const auto& card = *World::Find<CardsController>()->GetNode().FindDescendant("cards")->GetAllInChildren<CardBuilder3D>().at(place);
    const auto* face = card.GetNode().FindDescendant("face");
    return face->IsActiveInHierarchy() ? face->Get<Image>()->sprite->name : "";
  }
  // Plays until a rabbit hunt is offered: everybody else folds before the flop.
  bool UntilOffered() {
    JsonObject moves;
    for (int seat = 1; seat <= 5; ++seat) moves[std::to_string(seat)] = JsonArray{"fold"};
    server.Tell("/practice/hand", {{"board", "QC 8S 3C 2H 5D"}, {"moves", moves}});
    // The condition also plays: each check makes a move until the offer is there. The stage of the
    // hand is asked too, because the offer alone doesn't show that the hand has been decided.
    return Until([] {
      Move(1);
      return Offer() && Table().gameData->hand >= GameEnum::GAME_HAND_SHOW_WINS;
    });
  }
};

TEST_F(RabbitHuntTest, TheCardsThatWouldHaveComeAreSoldOnceAHand) {
  WithoutPresents();
  server.OpenTables(JsonObject{{"seed", 7}, {"pace", 0.3}});
  ASSERT_TRUE(StartToLobby()) << Story();
  ASSERT_TRUE(SitDown()) << Story();
  // The first hunt is free and the second is paid, so every expectation in the loop turns on
  // isFree.
  for (const bool isFree : {true, false}) {
    SCOPED_TRACE(isFree);
    ASSERT_TRUE(UntilOffered()) << Story();
    EXPECT_TRUE(IsOpenToBuy());
    EXPECT_EQ(Face(0), "");
    EXPECT_EQ(Offer()->GetNode().FindDescendant("currencyIcon")->IsActive(), !isFree);
    Frames(2, 0.05);
    EXPECT_EQ(std::string_view(Offer()->GetNode().Get<Animator>()->CurrentState().name) == "Free", isFree);
    const auto chips = Chips();
    Input::Tap(Offer()->GetNode());
    // The hand ended before the flop, so the hunt opens the three flop cards, QC, 8S and 3C. The
    // fourth place must stay closed.
    EXPECT_TRUE(Until([] { return Face(2).ends_with("3c"); })) << Face(2) << Story();
    EXPECT_TRUE(Face(0).ends_with("qc"));
    EXPECT_EQ(Face(3), "");
    EXPECT_FALSE(IsOpenToBuy());
    ASSERT_TRUE(Until([] { return Table().gameData->hand > GameEnum::GAME_HAND_SHOW_WINS; }));
    // Winning the blinds brings at least one big blind when the hunt was free. When it was paid,
    // the price pulls the gain below that.
    EXPECT_EQ(Chips() - chips < Table().gameData->tableData->bb, !isFree);  // the pot of the blinds, and the price
    ASSERT_TRUE(Until([] { return Face(0).empty(); })) << Story();          // the next hand
  }
  const auto shownPrice = [] {
    // Inactive nodes are included because the offer is hidden between hands while its price can
    // still be read.
    return World::Find<VSLRabbitHuntButtonComponent>(Inactive::Included)->GetNode().FindDescendant("priceText")->Get<Text>()->text;
  };
  const auto price = shownPrice();
  GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnBetAllInPerformedEvent());  // his chips cover the bet
  EXPECT_EQ(shownPrice(), price);
  // An answer with too few cards opens those that it has, and a refusal ends the offers at this table.
  server.Scenario({{"rabbit_hunt_use", {{"merge", {{"cards", JsonArray{"QC"}}}}, {"times", 1}}}});
  ASSERT_TRUE(UntilOffered()) << Story();
  Input::Tap(Offer()->GetNode());
  EXPECT_TRUE(Until([] { return Face(0).ends_with("qc"); })) << Story();
  EXPECT_EQ(Face(2), "");
  ASSERT_TRUE(Until([] { return Face(0).empty(); }));
  server.Scenario({{"rabbit_hunt_use", {{"refuse", {{"code", 403}, {"message", "no"}}}}}});
  ASSERT_TRUE(UntilOffered()) << Story();
  Input::Tap(Offer()->GetNode());
  EXPECT_TRUE(Until([] { return !Offer(); })) << Story();
}

TEST_F(RabbitHuntTest, GoingAllInMakesNoHuntFree) {
  // The price is fixed at 200 and marked as not free, so a hunt that became free by going all in
  // would show in the text at the end.
  const JsonObject price{{"is_next_free_use", false}, {"price", 200}, {"price_text", "200"}};
  server.Scenario({{"get_pending_rewards", {{"merge", {{"rewards_per_source", JsonArray()}}}}},
                   {"rabbit_hunt_get_state", {{"merge", {{"price_metadata", price}}}}}});
  server.OpenTables(JsonObject{{"seed", 7}, {"bots", 1}, {"turn", 60}});
  server.Tell("/practice/hand", ParseJson(R"({"chips": {"1": 1900}, "moves": {"2": ["raise 1500", "fold"]}})"));
  ASSERT_TRUE(StartToLobby() && SitDown()) << Story();
  // Is asked again and again until the button reads "All in"; on earlier turns it makes an
  // ordinary move and returns false. The label is read before the click, which ends the turn.
  const auto goAllIn = [] {
    if (!IsTurn()) return false;
    auto& raise = *World::Find<MovesPanel>()->GetNode().FindDescendant("btnAction");
    const bool isAllIn = raise.GetInChildren<Text>()->text == "All in";
    isAllIn ? raise.GetInChildren<Button>()->Click() : Move(1);
    return isAllIn;
  };
  ASSERT_TRUE(Until(goAllIn) && Until([] { return Offer() != nullptr; })) << Story();
  EXPECT_EQ(Offer()->GetNode().FindDescendant("priceText")->Get<Text>()->text, "200");
}

TEST_F(RabbitHuntTest, AHuntInTheHandsLastMomentStaysToBeSeen) {
  WithoutPresents();
  server.OpenTables(JsonObject{{"seed", 7}, {"pace", 0.8}});
  ASSERT_TRUE(StartToLobby() && SitDown() && UntilOffered()) << Story();
  ASSERT_TRUE(Until([] { return Table().gameData->hand > GameEnum::GAME_HAND_SHOW_WINS; }));
  // The tap is held back until the hand is nearly over. The card must still be open 1.5 later,
  // when clearing the table for the next hand could have taken it away.
  Wait(0.5);
  Input::Tap(Offer()->GetNode());
  Wait(1.5);
  EXPECT_THAT(Face(0), testing::EndsWith("qc")) << Story();
}

TEST_F(RabbitHuntTest, WhatWasPaidForIsToldWhenTheBoardCannotShowIt) {
  // Each trouble comes with the words that the notice must contain. If the answer arrives after
  // the hand, the cards are named in it; if it is cut, nobody knows whether the price was taken,
  // and the notice says so.
  const std::tuple<const char*, JsonObject, const char*> troubles[] = {
      {"an answer after the hand", {{"delay", 12000}, {"times", 1}}, "Q♣ 8♠ 3♣"},
      {"a cut", {{"cut", true}, {"times", 1}}, "may have been paid"},
  };
  WithoutPresents();
  server.OpenTables(JsonObject{{"seed", 7}, {"pace", 0.1}, {"turn", 60}});
  ASSERT_TRUE(StartToLobby()) << Story();
  ASSERT_TRUE(SitDown()) << Story();
  for (const auto& [name, trouble, told] : troubles) {
    SCOPED_TRACE(name);
    // Waiting for a turn first makes sure that a hand is being played, so the offer of the round
    // before isn't taken for the new one.
    ASSERT_TRUE(Until(&IsTurn)) << Story();
    ASSERT_TRUE(UntilOffered()) << Story();
    server.Scenario({{"rabbit_hunt_use", trouble}});
    Offer()->GetNode().Get<Button>()->Click();
    EXPECT_TRUE(Until([&] {
      const auto* notice = Find(VSLDialogsEnum::information, "_text");
      return notice && notice->Get<Text>()->text.find(told) != std::string::npos;
    })) << Story();
  }
  EXPECT_EQ(server.Received("rabbit_hunt_use").size(), std::size(troubles));  // a second one might be paid again
}

}  // namespace
}  // namespace Vostrel
