/*
 * Follows pending rewards from the server's answer through the collect popups to the claim and the
 * rewards seen, with the test playing the server. Socket::Push delivers its messages, Socket::sent
 * holds what the client sends, and Frames lets popups open and close in between. A tapped popup
 * claims its own transaction ids and pays out when the answer comes. The trigger in the answer
 * decides the pace: with Lobby the popups come one after the other, with SocketReconnect side by
 * side.
 */
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Events/VSLScreenEvents.h"
#include "Core/Items/VSLGenericRewardCollectPopup.h"
#include "Engine/Input/Input.h"
#include "Tests/Core/Economy/Economy.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct PendingRewards : EconomyTest {
  PendingRewards() {
    GetService<IVSLPopupService>()->OnLobbyStarted();
    Frames(80);  // until popups may open
    // The list is static and the tests compare it exactly, so whatever was sent during the start
    // has to go first.
    Socket::sent.clear();
  }
  ~PendingRewards() override { Input::Clear(); }

  // The %d takes the trigger. The ids tell which popup a claim came from: "a" is the chips, "b"
  // and "c" are the diamonds.
  static constexpr const char* kTwo = R"({"trigger": %d, "rewards_per_source": [
    {"source": "Web Shop", "transaction_ids": ["a"], "rewards": [{"type": "chips", "amount": 10}]},
    {"source": "purchase_appcharge", "transaction_ids": ["b", "c"], "rewards": [{"type": "diamonds", "amount": 5}]}]})";
  void Answer(VSLPendingRewardTrigger trigger) {
    // snprintf cuts what doesn't fit, so a much longer kTwo needs a larger buffer, or the pushed
    // JSON would be broken.
    char text[600];
    std::snprintf(text, sizeof text, kTwo, static_cast<int>(trigger));
    Socket::Push("get_pending_rewards", text);
    Frames(30);
  }
  static std::vector<VSLGenericRewardCollectPopup*> Open() { return World::FindAll<VSLGenericRewardCollectPopup>(); }
  // Sends the claim but doesn't finish it: the popup stays until the test pushes an answer.
  static void Collect(VSLBasePopup& popup) {
    Input::Tap(*popup.GetNode().FindDescendant("collectButton"));
    Frames(1);
  }
  // Empties the list as it returns it, so each check sees just what was sent since the last one.
  static std::vector<std::string> TakeSent() { return std::exchange(Socket::sent, {}); }
};

TEST_F(PendingRewards, AreAskedForAtTheirMoments) {
  const auto service = GetService<IVSLPendingRewardsService>();
  // The flag sets the scope: with true the request names no sources, with false it names
  // purchase_appcharge. The empty answer in between leaves nothing to collect, since an
  // uncollected reward would hold back the next request.
  service->OnLobbyReady(true);
  Socket::Push("get_pending_rewards", R"({"trigger": 1, "rewards_per_source": []})");
  Frames(1);
  service->OnLobbyReady(false);
  EXPECT_THAT(TakeSent(), ElementsAre(R"(get_pending_rewards{"cid":"u7","trigger":1})",
                                      R"(get_pending_rewards{"cid":"u7","trigger":1,"sources":["purchase_appcharge"]})"));
  // The pause and return give one request with trigger 0, the reconnect one with trigger 2. Until
  // the appcharge feature is enabled, neither is sent.
  const auto comeBack = [&] {
    events->InvokeVSLEvent(VSLOnApplicationPauseEvent(true));
    events->InvokeVSLEvent(VSLOnApplicationPauseEvent(false));
    events->InvokeVSLEvent(VSLOnSocketReconnectEvent());
  };
  comeBack();
  EXPECT_THAT(TakeSent(), IsEmpty());
  Socket::Push("features_toggle", R"({"features": [{"type": "appcharge", "state": "enabled"}]})");
  comeBack();
  EXPECT_THAT(TakeSent(), ElementsAre(R"(get_pending_rewards{"cid":"u7","trigger":0,"sources":["purchase_appcharge"]})",
                                      R"(get_pending_rewards{"cid":"u7","trigger":2,"sources":["purchase_appcharge"]})"));
}

TEST_F(PendingRewards, AreCollectedOneAfterTheOther) {
  Answer(VSLPendingRewardTrigger::Lobby);
  ASSERT_EQ(Open().size(), 1u);
  // A Ref turns false once its popup is destroyed, so it can be tested after the claim, when a
  // plain pointer would dangle.
  const Ref<VSLGenericRewardCollectPopup> first = Open()[0];
  Collect(*first);
  // purchase_appcharge comes first although the answer lists it second. Nothing is paid out yet;
  // that waits for the server's answer.
  EXPECT_THAT(TakeSent(), ElementsAre(R"(claim_pending_rewards{"cid":"u7","transaction_ids":["b","c"]})"));
  EXPECT_EQ(TakeSeen(), "");
  Socket::Push("claim_pending_rewards", R"({"transaction_ids": ["b", "c"]})");
  Frames(30);
  EXPECT_FALSE(first);
  EXPECT_EQ(TakeSeen(), "Diamonds 5");

  GetService<IVSLPendingRewardsService>()->OnLobbyReady(false);
  EXPECT_THAT(TakeSent(), IsEmpty());  // while the other one is still to be collected
  ASSERT_EQ(Open().size(), 1u);
  const auto text = Open()[0]->GetNode().FindDescendant("subTitleText")->Get<Text>()->text;
  EXPECT_EQ(text, "Your Web Shop\nUnclaimed Rewards");
  Collect(*Open()[0]);
  // An answer without any ids settles the tapped claim as well.
  Socket::Push("claim_pending_rewards", "{}");
  Frames(30);
  EXPECT_EQ(TakeSeen(), "Chips 10");
  TakeSent();
  GetService<IVSLPendingRewardsService>()->OnLobbyReady(false);
  EXPECT_EQ(TakeSent().size(), 1u);
}

TEST_F(PendingRewards, WhatWaitsForABusyLobbyIsOfferedOnce) {
  // After this call a Lobby answer waits for VSLOnLobbyReadyEvent. Without it the popup would open
  // at once, as in the test above.
  GetService<IVSLPendingRewardsService>()->OnLobbyReady(false);
  Answer(VSLPendingRewardTrigger::Lobby);
  EXPECT_THAT(Open(), IsEmpty());
  // Trigger 0 doesn't wait for the lobby. It repeats the batch "b", "c" that is already waiting.
  Socket::Push("get_pending_rewards", R"({"trigger": 0, "rewards_per_source": [
      {"source": "purchase_appcharge", "transaction_ids": ["b", "c"], "rewards": [{"type": "diamonds", "amount": 5}]}]})");
  Frames(30);
  ASSERT_EQ(Open().size(), 1u);
  Collect(*Open()[0]);
  Socket::Push("claim_pending_rewards", R"({"transaction_ids": ["b", "c"]})");
  Frames(30);
  TakeSent();
  // The waiting answer is released now. Its "b" and "c" were claimed meanwhile, so just "a" is
  // offered.
  events->InvokeVSLEvent(VSLOnLobbyReadyEvent());
  Frames(30);
  ASSERT_EQ(Open().size(), 1u);
  Collect(*Open()[0]);
  EXPECT_THAT(TakeSent(), ElementsAre(R"(claim_pending_rewards{"cid":"u7","transaction_ids":["a"]})"));
}

TEST_F(PendingRewards, ManyAreCollectedAtOnce) {
  // Makes 3000 batches of 10 chips and spreads them over the sources by i % sources. With 2 that
  // is 1500 batches each for "Shop 0" and "Shop 1", and one popup per source. With 3000 each batch
  // has its own source, and a single popup takes them all.
  const auto answer = [](int sources) {
    std::string all;
    for (int i = 0; i < 3000; ++i) {
      all += std::string(i ? "," : "") + R"({"source": "Shop )" + std::to_string(i % sources) + R"(", "transaction_ids": [")" +
             std::to_string(i) + R"("], "rewards": [{"type": "chips", "amount": 10}]})";
    }
    Socket::Push("get_pending_rewards", R"({"trigger": 2, "rewards_per_source": [)" + all + "]}");
    Frames(30);
  };
  answer(2);
  EXPECT_EQ(Open().size(), 2u);
  for (auto* popup : Open()) popup->CloseOnceOpen();
  Frames(30);
  // Drops the chips of the first answer, so that the sum at the end counts the second one alone.
  TakeSeen();
  answer(3000);
  ASSERT_EQ(Open().size(), 1u);
  TakeSent();
  Collect(*Open()[0]);
  EXPECT_EQ(TakeSent().size(), 3000u) << "each batch has a claim of its own";
  // One id out of 3000 is enough to settle the whole popup: 3000 * 10 = 30000 chips.
  Socket::Push("claim_pending_rewards", R"({"transaction_ids": ["0"]})");
  Frames(30);
  EXPECT_EQ(TakeSeen(), "Chips 30000");
}

TEST_F(PendingRewards, AClaimClosesOnlyItsOwnPopup) {
  Answer(VSLPendingRewardTrigger::SocketReconnect);
  ASSERT_EQ(Open().size(), 2u);
  // Nobody has tapped here. The server's message alone closes the popup with that id and pays it
  // out.
  Socket::Push("claim_pending_rewards", R"({"transaction_ids": ["a"]})");
  Frames(30);
  EXPECT_EQ(Open().size(), 1u);
  EXPECT_EQ(TakeSeen(), "Chips 10");
  // The ids come in another order than in the offer and still match their batch.
  Socket::Push("claim_pending_rewards", R"({"transaction_ids": ["c", "b"]})");
  Frames(30);
  EXPECT_TRUE(Open().empty());
  EXPECT_EQ(TakeSeen(), "Diamonds 5");
}

TEST_F(PendingRewards, AnyAnswerToTheClaimClosesIt) {
  // The first answer names a part of the batch, the second an id that isn't in it. The second
  // round also shows that the same ids can be offered again.
  for (const auto* answer : {R"({"transaction_ids": ["b"]})", R"({"transaction_ids": ["x"]})"}) {
    Socket::Push("get_pending_rewards", R"({"trigger": 2, "rewards_per_source": [
        {"source": "Shop", "transaction_ids": ["b", "c"], "rewards": [{"type": "diamonds", "amount": 5}]}]})");
    Frames(30);
    Collect(*Open().at(0));
    Socket::Push("claim_pending_rewards", answer);
    Frames(30);
    ASSERT_THAT(Open(), IsEmpty()) << answer;
  }
}

TEST_F(PendingRewards, ARefusedClaimBringsNothing) {
  Answer(VSLPendingRewardTrigger::SocketReconnect);
  Collect(*Open().at(1));
  // An error closes the tapped popup without paying, and leaves the other one open.
  Socket::Push("claim_pending_rewards", R"({"error": {"code": 409, "error": "claimed", "message": "Claimed already"}})");
  Frames(30);
  EXPECT_EQ(Open().size(), 1u);
  EXPECT_EQ(TakeSeen(), "");
}

TEST_F(PendingRewards, TheServerHearsOfAPopupThatClosedOtherwise) {
  Answer(VSLPendingRewardTrigger::Lobby);
  // Closing without the button still claims and pays, so the reward isn't lost.
  Open().at(0)->CloseOnceOpen();
  Frames(30);
  EXPECT_EQ(TakeSeen(), "Diamonds 5");
  EXPECT_THAT(TakeSent(), ElementsAre(R"(claim_pending_rewards{"cid":"u7","transaction_ids":["b","c"]})"));
}

}  // namespace
}  // namespace Vostrel
