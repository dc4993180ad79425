#include "Engine/Kits/Kits.h"

#include <gmock/gmock.h>

#include "Engine/Kits/Notifications.h"
#include "Engine/Kits/Phone.h"
#include "Engine/Kits/RemoteFiles.h"
#include "Engine/Kits/Reports.h"
#include "Engine/Kits/Social.h"
#include "Engine/Kits/StandIn.h"
#include "Engine/Kits/Store.h"
#include "Engine/Kits/VideoCall.h"
#include "Engine/Loop/Frame.h"
#include "Engine/Loop/MainThread.h"
#include "Tests/Engine/Data/ScratchData.h"

namespace {

using namespace Engine;
using testing::ElementsAre;

// Reads the answers from the source tree, so these tests also notice when that settings file no
// longer fits the kits.
JsonObject ShippedAnswers() {
  return ParseJson(*ReadFile(std::filesystem::path(SOURCE_DIR) / "Assets/Resources/Settings/kits.json")).as_object();
}

TEST(Kits, AnswersComeAFrameLater) {
  StandIn kits;
  kits.Answer("facebook.logIn", {{"raw", R"({"user_id":"7","access_token":"t"})"}});
  std::optional<FacebookLogin> answer;
  Kits::Facebook().LogIn({"email"}, [&](const auto& login) { answer = login; });
  // The callback must not run inside LogIn, so callers can rely on their own code finishing first.
  EXPECT_FALSE(answer);
  RunPosted();
  ASSERT_TRUE(answer);
  EXPECT_EQ(Kits::Facebook().Token()->user_id, "7");
  EXPECT_EQ(JsonText(kits.Last("facebook.logIn")), R"({"permissions":["email"]})");
  Kits::Facebook().LogOut();
  EXPECT_FALSE(Kits::Facebook().IsLoggedIn());
}

TEST(Kits, ALaterStandInHearsNothingOfTheOneBefore) {
  int answers = 0;
  {
    StandIn kits;
    Kits::Google().SignIn({}, [&](const GoogleAccount&) { ++answers; });
    kits.Raise("push.clicked", JsonObject());
  }
  StandIn kits;
  Kits::Push().clicked.Add([&](const PushClick&) { ++answers; });
  RunPosted();
  EXPECT_EQ(answers, 0);
}

TEST(Kits, EventsReachTheirCallbacksWithTheirData) {
  StandIn kits(ShippedAnswers());
  std::vector<std::string> seen;
  Kits::Push().subscriptionChanged.Add([&](const PushSubscriptionChange& change) { seen.push_back(change.current.token); });
  Kits::Attribution().conversionData.Add([&](const JsonObject& data) { seen.push_back(JsonText(data)); });
  Kits::VideoCall().joined.Add([&](const VideoCallEvent& event) { seen.push_back(event.channel); });
  // These three calls set off the events, and the order in which they were made is the order
  // expected below.
  Kits::Push().Initialize("app");
  Kits::Attribution().Start();
  Kits::VideoCall().Join("", "room5", 3);
  RunPosted();
  EXPECT_THAT(seen, ElementsAre("practice-push-token", R"({"af_status":"Organic","is_first_launch":false})", "room5"));
}

TEST(StoreKit, APaidPurchaseStaysOpenUntilItIsConfirmed) {
  const ScratchData data;
  std::string receipt;
  {
    StandIn kits(ShippedAnswers());
    auto& store = Kits::Store();
    store.purchased.Add([&](const StoreProduct& product) { receipt = product.receipt; });
    store.Initialize("test", {"chips1", "chips_2"}, [](const std::string& error) { EXPECT_EQ(error, ""); });
    RunPosted();
    EXPECT_EQ(store.Find("chips_2")->priceText, "$4.99");
    store.Buy("chips1");
    RunPosted();
    EXPECT_NE(receipt, "");
  }
  // Acts as the next start of the game. The receipt wasn't confirmed, so the store has to offer
  // the same one again.
  StandIn kits;
  auto& store = Kits::Store();
  store.Initialize("test", {"chips1"}, {});
  RunPosted();
  EXPECT_EQ(store.Find("chips1")->receipt, receipt);
  store.Confirm("chips1");
  // Initializing once more shows that the confirmed purchase doesn't come back.
  store.Initialize("test", {"chips1"}, {});
  RunPosted();
  EXPECT_EQ(store.Find("chips1")->receipt, "");

  kits.Answer("store.buy", {{"failure", {{"reason", "UserCancelled"}}}});
  std::string reason;
  store.failed.Add([&](const StoreProduct&, const StoreFailure& failure) { reason = EnumName(failure.reason); });
  store.Buy("chips1");
  RunPosted();
  EXPECT_EQ(reason, "UserCancelled");
}

TEST(StoreKit, APendingPurchaseIsPaidLaterAlsoWithoutTheGame) {
  const ScratchData data;
  const auto open = []() -> StoreKit& {
    Kits::Store().Initialize("test", {"chips1"}, {});
    RunPosted();
    return Kits::Store();
  };
  // The purchase gets paid 60 seconds after it was made.
  const JsonObject later{{"store", {{"buy", {{"pendingSeconds", 60}}}}}};
  Clock::SetUtcMs(1'000'000);
  {
    const StandIn kits(later);
    auto& store = open();
    store.Buy("chips1");
    RunPosted();
    EXPECT_EQ(store.Find("chips1")->receipt, "");
  }
  Clock::SetUtcMs(1'061'000);
  const StandIn kits(later);
  const auto& store = open();
  // The payment is noticed while frames run, not necessarily during Initialize.
  for (int i = 0; i < 3; ++i) RunFrame(0.1);
  EXPECT_NE(store.Find("chips1")->receipt, "");
}

TEST(PhoneKit, OpensPagesAndLettersOnly) {
  StandIn kits;
  EXPECT_TRUE(Kits::Phone().OpenUrl("HTTPS://dravik.example/a?b=c"));
  EXPECT_TRUE(Kits::Phone().OpenUrl("mailto:help@dravik.example?subject=Hi"));
  // A web address needs its two slashes, so "https:evil" is refused, and so is one with a space in
  // it.
  for (const auto url : {"", "file:///etc/passwd", "javascript:alert(1)", "https:evil", "intent://x", "--help", "http://a b"}) {
    EXPECT_FALSE(Kits::Phone().OpenUrl(url)) << url;
  }
  // Refused addresses must not even reach the platform: just the two accepted ones are counted.
  EXPECT_EQ(kits.Count("phone.openUrl"), 2u);
}

TEST(PermissionKit, RemembersWhatWasGranted) {
  StandIn kits(JsonObject{{"permissions", {{"answers", {{"contacts", "deniedForever"}}}}}});
  std::vector<PermissionAnswer> answers;
  for (const auto name : {"camera", "contacts"}) {
    // Checked before the request, since a grant has to come from the answer and not from a
    // default.
    EXPECT_FALSE(Kits::Permissions().IsGranted(name));
    Kits::Permissions().Request(name, [&](PermissionAnswer answer) { answers.push_back(answer); });
  }
  RunPosted();
  EXPECT_THAT(answers, ElementsAre(PermissionAnswer::granted, PermissionAnswer::deniedForever));
  EXPECT_TRUE(Kits::Permissions().IsGranted("camera"));
  EXPECT_FALSE(Kits::Permissions().IsGranted("contacts"));
}

TEST(RemoteFileKit, KeepsWhatWasUploadedBelowItsFolder) {
  const ScratchData data;
  const StandIn kits;
  const auto& files = Kits::RemoteFiles();
  // The length is given because the bytes contain a zero, which would otherwise end the string
  // after one byte.
  const auto uploaded = files.Upload("dev", "screenshots/a.jpg", std::string("\xff\0x", 3));
  const auto outside = files.Upload("dev", "../../x", "");
  // The last argument is the largest size allowed: 3 just fits the three bytes, while 2 makes the
  // task fail.
  const Task<std::string> reads[] = {files.Read("dev", "screenshots/a.jpg", 3), files.Read("dev", "screenshots/a.jpg", 2),
                                     files.GetUrl("dev", "other.jpg")};
  RunPosted();
  std::vector<std::string> replies;
  // Result throws if its task failed. Turning both ends into text lets one list check all the
  // tasks in order.
  const auto note = [&](auto result) {
    try {
      replies.push_back(result());
    } catch (const std::runtime_error& error) {
      replies.push_back(error.what());
    }
  };
  // The comma drops the result of the upload and gives empty text for success.
  note([&] { return uploaded.Result(), ""; });
  for (const auto& read : reads) note([&] { return read.Result(); });
  note([&] { return outside.Result(), ""; });
  EXPECT_THAT(replies,
              ElementsAre("", std::string("\xff\0x", 3), "The file is too large", "There is no such file", testing::HasSubstr("no name")));
}

TEST(Kits, ReportsCarryTypedParameters) {
  StandIn kits(ShippedAnswers());
  Kits::Analytics().LogEvent("level_up", {{"level", 5}, {"ratio", 0.5f}, {"name", "x"}});
  // Numbers stay numbers in the JSON and are not turned into strings.
  EXPECT_EQ(JsonText(kits.Last("analytics.logEvent")), R"({"name":"level_up","parameters":{"level":5,"ratio":0.5,"name":"x"}})");
  std::string link;
  Kits::Attribution().inviteLinkGenerated.Add([&](const std::string& made) { link = made; });
  Kits::Attribution().GenerateInviteLink({{"deep_link_value", "invite"}, {"code", "a&b"}});
  RunPosted();
  // The "&" inside a value is escaped as %26, or it would start another parameter.
  EXPECT_EQ(link, "https://dravik.example/invite?deep_link_value=invite&code=a%26b");
}

}  // namespace
