/*
 * Follows logged events from AnalyticsManager to the kits and to the collector on a local server,
 * then does the same for deep links, conversion data and push notifications. AnalyticsTest boots
 * the analytics service against that server; its helpers hand over a configuration, log level_up
 * events and read back what was collected. LinksTest adds a connected player and raises kit events
 * by name. Settings, models and preferences are global, so the constructor prepares them before
 * booting. Frames drives the game by hand, while Until waits for what has to cross the network.
 */
#include "App/Analytics/AnalyticsConfiguration.h"
#include "App/Analytics/AnalyticsManager.h"
#include "App/Analytics/AppsFlyerManager.h"
#include "App/AppManager.h"
#include "App/Notifications/OneSignalManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Events/VSLAnalyticsService.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/Settings.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/StandIn.h"
#include "Tests/Core/Server/Online.h"
#include "Tests/Engine/Data/ScratchData.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::UnorderedElementsAre;
using enum VSLEventNames;

struct AnalyticsTest : OnlineTest {
  ScratchData data;
  StandIn kits;
  // Read before the constructor's body boots anything, so that whatever the server has received
  // under this name already stays out of Collected(). A test may move the mark forward.
  std::size_t receivedBefore = CountReceived("analytics");

  AnalyticsTest() {
    // All that the boot may read comes first: wiped preferences, the local server's address and
    // the kit's answer to the dependency check.
    Preferences::DeleteAll();
    Settings::Set("servers.DEV.host", "127.0.0.1");
    Settings::Set("servers.DEV.port", server->Port());
    Settings::Set("server", "DEV");
    kits.Answer("crashReports.checkDependencies", "available");
    Boot<VSLAnalyticsService>();
    AnalyticsManager::Instance();
    Frames(3);
  }
  ~AnalyticsTest() override {
    // This flag is static and outlives the test. A test that raised it would otherwise leave the
    // next one looking connected.
    VSLSocketIOHandler::IsSocketConnected = false;
    World::Clear();
    Settings::Reset();
  }

  // Hands over a whole configuration, not a patch: changes replace the two defaults by key, and
  // what an earlier call set is gone unless it is given again. Unless a test says otherwise,
  // level_up is the only event listed.
  void Configure(JsonObject changes) {
    JsonObject all{{"analytics_url", server->Url("/topics/events")}, {"analytics_endpoint_data", Endpoints({{level_up, 0}})}};
    for (auto& [key, value] : changes) all[key] = value;
    AnalyticsConfiguration::Take(all);
  }
  // Keeps the order and any duplicates, which matters to the test that lists unmute twice.
  static Json Endpoints(const std::vector<std::pair<VSLEventNames, int>>& events) {
    JsonArray list;
    for (const auto& [event, skipped] : events) {
      list.push_back({{"event_type", static_cast<int>(event)}, {"event_endpoint", skipped}});
    }
    return list;
  }
  // The collected events since the test began.
  std::vector<Json> Collected() {
    auto all = server->Received("analytics");
    // The server returns its whole log. With a mark of 4 and 6 events received, the last 2 remain.
    all.erase(all.begin(), all.begin() + static_cast<std::ptrdiff_t>(receivedBefore));
    return all;
  }
  // Levels are logged as numbers but arrive as text, hence as_string() here and the quoted levels
  // in the expectations.
  std::vector<std::string> CollectedLevels() {
    std::vector<std::string> levels;
    for (const auto& event : Collected()) levels.emplace_back(event.at("data").at("level").as_string());
    return levels;
  }
  void LevelUp(int level) { AnalyticsManager::LogEvent(level_up, {{VSLDataKey::level, level}}, true); }
};

TEST_F(AnalyticsTest, EventsTakeTurnsAndTellWhoSendsThem) {
  // An id of "0" counts as no id, so events carry the saved 77 instead.
  Models().playerModel = std::make_shared<PlayerModel>(PlayerModel{.playerId = "0"});
  Preferences::SetString("playerId", "77");
  std::vector<std::string> told;
  AnalyticsManager::Instance()->Channel(EventEndpoint::mixpanel) = [&](const std::string& name, const AnalyticsManager::NamedTexts& texts) {
    told.push_back(name + " " + texts.at("user_id") + (texts.contains("message") ? " message" : ""));
    EXPECT_EQ(texts.at("flow_id"), AnalyticsManager::flowUID());
    EXPECT_EQ(texts.at("session_id"), "none");
  };
  AnalyticsManager::LogEvent(mute);
  // A user_id given by the caller wins over the player's own, and an empty message is dropped: the
  // entry reads "unmute 5", not "unmute 5 message".
  AnalyticsManager::LogEvent(unmute, {{VSLDataKey::user_id, 5}, {VSLDataKey::message, ""}});
  AnalyticsManager::LogEvent(level_up, {}, true);
  // Logged last but told first, because the true sends it at once. The other two wait in line and
  // leave one per frame, in the order they were logged.
  EXPECT_THAT(told, ElementsAre("level_up 77"));
  Frames(1);
  EXPECT_THAT(told, ElementsAre("level_up 77", "mute 77"));
  Frames(1);
  EXPECT_THAT(told, ElementsAre("level_up 77", "mute 77", "unmute 5"));

  events->InvokeVSLEvent(VSLOnLobbyReadyEvent());
  Frames(1);
  EXPECT_EQ(told.back(), "technical_event 77");
}

TEST_F(AnalyticsTest, TheServerDecidesWhereEventsGo) {
  // For unmute the 6 counts and the later -1 has no effect, or nobody would get it. By the table
  // below, 6 still lets Firebase and the collector have the event, 7 the collector alone, and -1
  // nobody. game_start isn't listed: both kits get it, the collector doesn't.
  Configure({{"analytics_endpoint_data", Endpoints({{mute, -1}, {unmute, 6}, {unmute, -1}, {level_up, 7}, {purchase_verified, 0}})}});
  const struct {
    VSLEventNames event;
    std::size_t firebase, appsflyer, collected;
  } cases[] = {{mute, 0, 0, 0}, {unmute, 1, 0, 1}, {level_up, 0, 0, 1}, {game_start, 1, 1, 0}};
  std::size_t collected = 0;
  for (const auto& one : cases) {
    // The kits count calls since the test began, so each case looks at the difference it makes.
    const auto firebase = kits.Count("analytics.logEvent"), appsflyer = kits.Count("attribution.logEvent");
    AnalyticsManager::LogEvent(one.event, {}, true);
    EXPECT_EQ(kits.Count("analytics.logEvent") - firebase, one.firebase) << EnumName(one.event);
    EXPECT_EQ(kits.Count("attribution.logEvent") - appsflyer, one.appsflyer) << EnumName(one.event);
    collected += one.collected;
  }
  // Gives the batch time to leave, and an unwanted event time to show up. The sum is 2 here, from
  // unmute and level_up.
  Frames(60);
  EXPECT_TRUE(Until([&] { return Collected().size() == collected; }));

  AnalyticsManager::LogEvent(purchase_verified, {{VSLDataKey::price, "4.99"}, {VSLDataKey::iso_code, "USD"}}, true);
  // One price takes two forms: attribution gets the text "4.99" under two keys, Firebase gets the
  // number 4.99.
  const auto paid = kits.Last("attribution.logEvent")["parameters"].as_object();
  EXPECT_EQ(paid.at("af_revenue"), "4.99");
  EXPECT_EQ(paid.at("af_price"), "4.99");
  EXPECT_EQ(paid.at("af_currency"), "USD");
  EXPECT_EQ(kits.Last("analytics.logEvent")["parameters"].as_object().at("value"), 4.99);
}

TEST_F(AnalyticsTest, BatchesGoWhenFullOrUrgentOrInTime) {
  // Logged before the server's configuration is there. The event is kept and goes out once
  // Configure has named the collector.
  LevelUp(1);
  AnalyticsManager::LogEvent(mute, {}, true);  // the configuration below leaves this event out
  Clock::SetUtcMs(Clock::UtcMs() + 5000);
  Configure({{"max_batch_size", 2}});
  ASSERT_TRUE(Until([&] { return Collected().size() == 1; }));
  const auto first = Collected()[0].at("data").as_object();
  // The collector is told an event's age rather than its creation time. The clock moved on by 5000
  // ms between logging and sending, so the age can't be less.
  EXPECT_GE(std::stoll(std::string(first.at("delta_timestamp").as_string())), 5000);
  EXPECT_FALSE(first.contains("event_creation_timestamp"));
  EXPECT_TRUE(first.at("user_id").is_null());

  VSLSocketIOHandler::IsSocketConnected = true;
  // Two events fill a batch of 2, so they needn't wait for the time to run out.
  LevelUp(2);
  LevelUp(3);
  EXPECT_TRUE(Until([&] { return Collected().size() == 3; }));
  // A single event doesn't fill the batch. It leaves because enough time passes within the 51
  // frames.
  LevelUp(4);
  Frames(51);
  EXPECT_TRUE(Until([&] { return Collected().size() == 4; }));
  // As a trigger event, level 5 goes at once and alone. The batch size of 2 no longer applies,
  // since this configuration doesn't repeat it.
  Configure({{"trigger_events", {static_cast<int>(level_up)}}});
  LevelUp(5);
  EXPECT_TRUE(Until([&] { return Collected().size() == 5; }));
  EXPECT_THAT(CollectedLevels(), ElementsAre("1", "2", "3", "4", "5"));
}

TEST_F(AnalyticsTest, NothingIsLostOrSentTwice) {
  Configure({{"retries", 1}});
  // Each attempt is refused, so after the one retry the batch has to end up in the preferences.
  server->Scenario({{"/topics/events", {{"status", 500}}}});
  LevelUp(1);
  Frames(51);
  const auto isStored = [] { return Preferences::HasKey("NativeAnalyticsBatches"); };
  ASSERT_TRUE(Until(isStored));
  LevelUp(2);
  World::Pause(true);  // stores it beside the stored ones
  server->Scenario(JsonObject());
  // Moves the mark past whatever the server received while it was refusing, so that only
  // deliveries after the pause count. It has to happen before the game resumes and sends again.
  receivedBefore = CountReceived("analytics");
  World::Pause(false);
  EXPECT_TRUE(Until([&] { return Collected().size() == 2; }));
  EXPECT_FALSE(isStored());

  // An event that is stored while it is on its way, and arrives all the same.
  server->Scenario({{"/topics/events", {{"delay", 5500}}}});  // longer than the time to the next batch
  LevelUp(3);
  Frames(51);
  // The batch is on its way and the server still holds back its answer. Storing it now guards
  // against the game being killed; the late success must then remove the stored copy, even while
  // paused, or level 3 would be sent again on return.
  World::Pause(true);
  EXPECT_TRUE(isStored());
  EXPECT_TRUE(Until([&] { return !isStored(); }));
  World::Pause(false);
  Frames(51);
  // Levels 1 and 2 were stored separately, so their order on arrival isn't fixed. A third level
  // sent twice would make four entries and fail.
  EXPECT_THAT(CollectedLevels(), UnorderedElementsAre("1", "2", "3"));
}

TEST_F(AnalyticsTest, WhatWasStoredWaitsForTheServersConfiguration) {
  Configure({});
  LevelUp(1);
  World::Pause(true);
  Models().analyticsConfigurationModel = {};  // as in the next run
  // The stored event has to outlast 60 frames on the built-in configuration, and is delivered once
  // when Configure names the collector again.
  AnalyticsConfiguration::UseBuiltIn();
  World::Pause(false);
  Frames(60);
  Configure({});
  EXPECT_TRUE(Until([&] { return Collected().size() == 1; }));
}

TEST_F(AnalyticsTest, OnlySoundConfigurationsCount) {
  const struct {
    JsonObject changes;
    bool isTaken;
  } cases[] = {{{{"analytics_endpoint_data", JsonArray()}}, false},
               {{{"analytics_url", "events"}}, false},
               {{{"timeout", 0}, {"retries", -2}, {"max_batch_size", 25}}, true}};
  // A reference, so it shows what each Configure call leaves in the shared model. The valid case
  // comes last because the checks after the loop read its values.
  auto& taken = Models().analyticsConfigurationModel;
  for (const auto& [changes, isTaken] : cases) {
    Configure(changes);
    EXPECT_EQ(taken.IsValid(), isTaken) << JsonText(changes);
  }
  // Numbers out of range don't spoil a configuration: timeout 0 becomes 6 and retries -2 becomes
  // 3, while 25 is kept as it is.
  EXPECT_EQ(taken.timeout, 6);
  EXPECT_EQ(taken.retries, 3);
  EXPECT_EQ(taken.max_batch_size, 25);

  // Emptied first, so that the 126 events can only come from the answer to this request.
  taken = {};
  AnalyticsConfiguration::Request();
  EXPECT_TRUE(Until([&] { return taken.EventsConfiguration.size() == 126; }));
}

// ---- Where players come from, and notifications

struct LinksTest : AnalyticsTest {
  Ref<AppManager> app;

  // The player and the connection must be there before a test raises links, since these are
  // reported to the game server as messages.
  LinksTest() {
    app = AppManager::Instance();
    Models().playerModel = std::make_shared<PlayerModel>(PlayerModel{.playerId = "100077"});
    AppsFlyerManager::Instance();
    EXPECT_TRUE(UntilConnected());
  }
  static std::vector<std::string> Told(std::string_view event, std::string_view key) {
    std::vector<std::string> told;
    for (const auto& message : server->Received(event)) told.emplace_back(message.at(key).as_string());
    return told;
  }
  void Open(const JsonObject& link) {
    kits.Raise("attribution.deepLink", link);
    // Kit events are taken up on a later frame, not inside Raise.
    Frames(2);
  }
};

TEST_F(LinksTest, LinksWaitForTheLobbyAndCountOnce) {
  const JsonObject invite{{"deep_link_value", "invite"}, {"deep_link_sub1", "first"}, {"link", "https://x/1"}};
  Open(invite);
  // Replaces the first invite while both wait for the lobby, so "second" is the one that gets
  // sent. "first" was never sent and still counts when it is opened again below. The waiting links
  // also survive the destruction of the manager's node.
  Open({{"deep_link_value", "invite"}, {"deep_link_sub1", "second"}});
  Open({{"deep_link_value", "coupon"}, {"deep_link_sub1", "c7"}});
  DestroyNow(&AppsFlyerManager::Instance()->GetNode());  // he leaves the game, and comes back
  AppsFlyerManager::Instance();
  AppsFlyerManager::Instance()->OnLobbyReady();
  Frames(2, 0.01);
  Open(invite);
  EXPECT_THAT(kits.Last("attribution.log")["text"].as_string().c_str(), HasSubstr("https://x/1"));
  EXPECT_TRUE(UntilReceived("referral_code", 2));
  EXPECT_THAT(Told("referral_code", "referralCode"), ElementsAre("second", "first"));
  // The coupon takes longer than the invites: after the few frames so far it hasn't gone out,
  // after ten more it has.
  EXPECT_EQ(CountReceived("claim_coupon"), 0);
  Frames(10);
  EXPECT_TRUE(UntilReceived("claim_coupon"));
  EXPECT_THAT(Told("claim_coupon", "couponId"), ElementsAre("c7"));
  // A link opened while offline is kept and sent when the connection is back.
  VSLSocketIOHandler::IsSocketConnected = false;
  Open({{"deep_link_value", "invite"}, {"deep_link_sub1", "third"}});
  VSLSocketIOHandler::IsSocketConnected = true;
  EXPECT_TRUE(UntilReceived("referral_code", 3));
}

TEST_F(LinksTest, TheServerLearnsWhereThePlayerCameFrom) {
  kits.Raise("attribution.rawConversionData", "{\"campaign\":\"spring\"}");
  kits.Raise("attribution.conversionData", {{"campaign_id", 7}, {"is_first_launch", true}, {"orig_cost", 1.5}});
  EXPECT_TRUE(UntilReceived("conversion_data"));
  EXPECT_EQ(Models().campaign_id, "7");
  // Searches all calls rather than the last one, as other events may be logged after first_launch.
  EXPECT_TRUE(Until([this] {
    return std::ranges::any_of(kits.Calls(), [](const StandIn::Call& call) {
      return call.name == "analytics.logEvent" && call.arguments.at("name") == "first_launch";
    });
  }));
}

TEST_F(LinksTest, TheServerGetsThePushToken) {
  const auto push = OneSignalManager::Instance();
  kits.Answer("push.hasPermission", true);
  kits.Answer("push.requestPermission", true);
  Frames(1);
  const auto change = [&](bool isOptedIn) {
    kits.Raise("push.subscriptionChanged", {{"current", {{"token", "t1"}, {"optedIn", isOptedIn}}}});
    Frames(2);
  };
  change(true);
  // Opting out sends an empty token to the server, so that it stops using "t1". The attribution
  // kit keeps the real one.
  change(false);
  EXPECT_TRUE(UntilReceived("update_device_token", 2));
  EXPECT_THAT(Told("update_device_token", "deviceToken"), ElementsAre("t1", ""));
  EXPECT_EQ(kits.Last("attribution.setUninstallToken")["token"], "t1");

  int answers = 0;
  // other is a copy of one and counts as the same callback, so the answer is 1 + 10 = 11 and not
  // 12. All three askings share a single request to the kit.
  const Callback<bool> one = [&](bool accepted) { answers += accepted; }, other = one,
                       third = [&](bool accepted) { answers += 10 * accepted; };
  for (const auto& asking : {one, other, third}) push->AskNotificationPermission(asking);
  Frames(2);
  EXPECT_EQ(answers, 11);
  EXPECT_EQ(kits.Count("push.requestPermission"), 1);

  // The return type has to be spelled out, because a lambda that only throws would return void.
  // Both askings must hear false: a failed request may not leave the next one waiting for an
  // answer.
  kits.AnswerWith("push.requestPermission", [](const JsonObject&) -> Json { throw std::runtime_error("No window"); });
  std::vector<bool> told;
  for (int i = 0; i < 2; ++i) Guarded([&] { push->AskNotificationPermission([&](bool accepted) { told.push_back(accepted); }); });
  EXPECT_THAT(told, ElementsAre(false, false));
}

// No frame runs in the background, so the click that brings the player back is heard after his return.
TEST_F(LinksTest, OnlyANotificationThatOpensTheGameCounts) {
  std::vector<std::string> opened;
  AnalyticsManager::Instance()->Channel(EventEndpoint::mixpanel) = [&](const std::string& name, const AnalyticsManager::NamedTexts& texts) {
    if (name == "opened_from_push_notification") opened.push_back(texts.at("promotion_id"));
  };
  // The short frames let the click be heard soon after a start or a return, as a real one would
  // be. The long ones then put enough time behind it that the next click falls within play.
  const auto click = [this](const char* id) {
    kits.Raise("push.clicked", {{"notificationId", id}});
    Frames(30, 0.01);
    Frames(10, 1);
  };
  OneSignalManager::Instance();
  Frames(1, 0.01);
  click("starts it");
  click("while he plays");
  // Pausing and resuming without a frame in between is how a return from the background looks to
  // the game.
  World::Pause(true);
  World::Pause(false);
  click("brings him back");
  click("while he plays on");
  EXPECT_THAT(opened, ElementsAre("starts it", "brings him back"));
}

}  // namespace
}  // namespace Vostrel
