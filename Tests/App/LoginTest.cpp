/*
 * Plays sign-in, and what a signed-in player does next, against a server that the tests script.
 * Ask fetches a reply and Complete hands it to the game, which fills the shared models, raises the
 * login event and opens the lobby; the steps are separate, so a test can alter the reply or push
 * messages in between. Effects of pushes and requests don't show at once, so tests wait for them
 * with Until. SignedIn logs in first, for tests that need a player. The last two tests only call
 * functions on plain data.
 */
#include "App/AppManager.h"
#include "App/Boot/GeoManager.h"
#include "App/Purchases/PurchaseVerification.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/LoginPart.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Economy/VSLOfferPurchaseData.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Server/VSLSocketIOService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/SecureStorage.h"
#include "Engine/Data/Settings.h"
#include "Engine/Kits/StandIn.h"
#include "Features/Friends/ContactsManager.h"
#include "Features/Friends/InviteSharing.h"
#include "Features/SignIn/LoginCompletion.h"
#include "Features/Vault/VaultMilestones.h"
#include "Features/Wheels/WheelsModel.h"
#include "Tests/App/OnlineGame.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;
using testing::Field;

using LoginTest = OnlineGameTest;

TEST_F(LoginTest, FillsTheGameAndOpensTheLobby) {
  std::string announced;
  events->AddEventListener<VSLOnUserLoggedInEvent>([&](const VSLOnUserLoggedInEvent& event) { announced = event.UserCID; });
  const auto registered = Ask("register_v2", {{"displayName", "Maya Brook"}});
  ASSERT_TRUE(Complete(AuthenticationSuccessType::Register, registered));
  const auto id = models->PlayerId();
  EXPECT_FALSE(id.empty());
  EXPECT_EQ(announced, id);
  EXPECT_EQ(models->playerModel->playerDisplay, "Maya Brook");
  EXPECT_TRUE(VSLCurrenciesService::Instance()->HasEnoughCurrency(VSLCurrency::chips, 250000));
  EXPECT_FALSE(models->lobbyData->tables.empty());
  EXPECT_TRUE(Wheels().luckyWheelData->enabled);
  EXPECT_TRUE(models->isFirstLaunch);
  EXPECT_EQ(Hud().curScreenType, VSLScreensEnum::LOBBY);

  // What the phone keeps is enough to come back as the same player.
  const auto password = SecureStorage::Get("playerPass");
  // The password is read before this log-out, but the player id is read from Preferences after it.
  // Logging out must drop playerModel and still leave playerId stored, or the next login has no
  // cid to send.
  app->LogOut();
  EXPECT_FALSE(models->playerModel);
  const auto again = Ask("login_v2", {{"cid", Preferences::GetString("playerId")}, {"password", *password}});
  ASSERT_TRUE(Complete(AuthenticationSuccessType::Login, again));
  EXPECT_EQ(models->PlayerId(), id);
  EXPECT_EQ(kits.Last("attribution.setCustomerUserId").at("id"), Json(id));

  // The server's later pushes change the same models.
  server->Push("set_player_attribute", {{"key", "btf_shakes"}, {"value", 3}});
  // Pushed after the attribute, so waiting for this framerate covers both messages;
  // playerAttributes is then read without a wait of its own.
  server->Push("gotConfig", {{"config_data", {{"framerate", 30}, {"kick_timer", 0}}}});
  ASSERT_TRUE(Until([&] { return models->configData.framerate == 30; }));
  EXPECT_EQ(models->configData.kickTimer, 15);
  EXPECT_EQ(models->playerModel->playerAttributes.at("btf_shakes"), 3);
}

struct IParade : virtual IVSLBaseService {
  std::int64_t floats = 0;
};
struct ParadeService : VSLBaseService, IParade {
  static void Describe(Description<ParadeService>& d) { d.Base<VSLBaseService>().Implements<IParade>(); }
  void Start() override { OnInitComplete(); }
};
struct ParadeData {
  std::int64_t floats = 0;
  static void Describe(Description<ParadeData>& d) { d.Fields<&ParadeData::floats>(); }
};
// "parade" is the key of this part's object in the login data. While no IParade is registered the
// handler does nothing, so a value that comes too early is lost unless the handler runs again
// later.
const LoginPart<ParadeData> parade{"parade", [](const ParadeData& data) {
                                     if (const auto service = FindService<IParade>()) service->floats = data.floats;
                                   }};

// The service is registered from inside the login event, so it doesn't exist yet when Complete is
// called. The 7 reaches it only if login data is still handed out once the service has started.
TEST_F(LoginTest, AServiceThatStartsAfterItHearsItsPartToo) {
  auto& services = *VSLServiceLocator::Instance();
  events->AddEventListener<VSLOnUserLoggedInEvent>([&](const VSLOnUserLoggedInEvent&) {
    services.IsFinishedLoadingFeatures = false;
    services.Register(ServiceType<ParadeService>(), [&](bool) { services.IsFinishedLoadingFeatures = true; });
  });
  server->Scenario(ParseJson(R"({"register_v2": {"merge": {"login_data": {"parade": {"floats": 7}}}}})"));
  ASSERT_TRUE(Complete(AuthenticationSuccessType::Register, Ask("register_v2")));
  EXPECT_EQ(GetService<IParade>()->floats, 7);
}

// One push for each stage. "before" has no player and is dropped. "behind the reply" arrives after
// the server's answer but before Complete, so it is held and delivered once the login completes.
// "playing" is heard as it comes. "gone" follows the log-out and must not turn up in the second
// login either.
TEST_F(LoginTest, APlayersPushesAreHeardFromHisLoginToHisLogOut) {
  std::vector<std::string> heard;
  events->AddEventListener<VSLOnGotProfileEvent>([&](const auto& event) { heard.push_back(event.ProfileData->full_name); });
  // A second listener to the same message. Each push that gets through adds its name and then
  // "too", so the expected list also fixes that the event comes before this handler.
  GetService<IVSLSocketIOService>()->On<VSLProfileResponse>("gotProfile", [&](const auto&) { heard.push_back("too"); });
  const auto push = [this](const char* name) {
    server->Push("gotProfile", JsonObject{{"profile_data", JsonObject{{"player_id", "5"}, {"full_name", name}}}});
    Ask("user_init");  // its answer comes behind the push
  };
  push("before");
  const auto registered = Ask("register_v2");
  push("behind the reply");
  EXPECT_THAT(heard, ElementsAre());
  ASSERT_TRUE(Complete(AuthenticationSuccessType::Register, registered));
  push("playing");
  app->LogOut();
  push("gone");
  ASSERT_TRUE(Complete(AuthenticationSuccessType::Register, Ask("register_v2")));
  EXPECT_THAT(heard, ElementsAre("behind the reply", "too", "playing", "too"));
}

TEST_F(LoginTest, AnOldVersionMustBeUpdated) {
  auto answer = Ask("register_v2");
  answer.login_data->login_data->isHardUpdate = true;
  EXPECT_FALSE(Complete(AuthenticationSuccessType::Login, answer));
  EXPECT_FALSE(models->playerModel);
}

// ---- Signed in

struct SignedIn : LoginTest {
  // ASSERT_TRUE can't be used in a constructor, since it returns from the function. A failed login
  // is therefore reported here, but the test body still runs.
  SignedIn() { EXPECT_TRUE(Complete(AuthenticationSuccessType::Register, Ask("register_v2"))); }
};

// Two purchases take three requests: the first reply to chips_1 names chips_0 and grants nothing,
// so chips_1 is asked for again, and only then is chips_2 granted.
TEST_F(SignedIn, PurchasesAreVerifiedOneAfterTheOther) {
  std::vector<std::string> granted;
  auto& verification = *PurchaseVerification::Instance();
  verification.OnVerifiedPurchase.Add(
      &*models, [&](const StoreProduct&, const PurchaseDataReponse& response) { granted.push_back(response.purchase_data->productId); });
  const auto before = CountReceived("verify_purchase_v2");
  server->Scenario({{"verify_purchase_v2", {{"merge", {{"purchase_data", {{"productId", "chips_0"}}}}}, {"times", 1}}}});
  const auto payload = [](int offer) { return FieldNameJson().Text(VSLOfferPurchaseData{.CashierId = 1, .OfferId = offer}); };
  verification.SendVerifyPurchase({.id = "chips_1", .receipt = "r1"}, payload(1));
  verification.SendVerifyPurchase({.id = "chips_2", .receipt = "r2"}, payload(2));
  ASSERT_TRUE(Until([&] { return granted.size() == 2; }));
  EXPECT_THAT(granted, ElementsAre("chips_1", "chips_2"));
  EXPECT_EQ(CountReceived("verify_purchase_v2"), before + 3);
}

TEST_F(SignedIn, TheWheelTurnsOnlyForASpin) {
  int spins = 0;
  Wheels().onSpinWheel.Add(&*app, [&] { ++spins; });
  app->Send(VSLNetworkEnum::SPIN_WHEEL);
  ASSERT_TRUE(Until([&] { return spins == 1; }));
  EXPECT_TRUE(Wheels().luckyWheelData->winData);
  EXPECT_GT(Wheels().luckyWheelData->nextSpin, 3600);
  server->Scenario({{"gotWheel", {{"refuse", {{"code", 409}, {"message", "No spins"}}}}}});
  app->Send(VSLNetworkEnum::SPIN_WHEEL);
  // A refused spin doesn't raise onSpinWheel, so there is no count to wait for. The sign that the
  // refusal was handled is that the first spin's winData is gone.
  ASSERT_TRUE(Until([&] { return !Wheels().luckyWheelData->winData; }));
  EXPECT_EQ(spins, 1);
}

TEST_F(SignedIn, OnlyAnswersWithBalancesChangeThem) {
  const auto balance = [] {
    std::int64_t amount = 0;
    VSLCurrenciesService::Instance()->TryGetCurrencyByType(VSLCurrency::chips, amount);
    return amount;
  };
  const auto before = balance();
  ASSERT_GT(before, 0);
  const auto error = ParseJson(R"({"error": {"code": 500, "error": "broken", "message": "Sorry"}})");
  server->Push("balance_update", error);
  server->Push("balance_update", ParseJson(R"({"currencies": [{"CurrencyType": "moon_dust", "Amount": 5}]})"));
  server->Push("gotWheelData", error);
  // Serves as a marker: it is sent last, so once the new name shows, the three pushes before it
  // have been handled. The extra frames leave room for later effects.
  server->Push("gotProfile", JsonObject{{"profile_data", JsonObject{{"player_id", models->PlayerId()}, {"full_name", "Kim"}}}});
  ASSERT_TRUE(Until([&] { return models->playerModel->playerDisplay == "Kim"; }));
  Frames(5);
  EXPECT_EQ(balance(), before);
  EXPECT_TRUE(Wheels().luckyWheelData->enabled);
  server->Push("balance_update", ParseJson(R"({"currencies": [{"CurrencyType": 1, "Amount": 70}]})"));
  EXPECT_TRUE(Until([&] { return balance() == 70; }));
}

TEST_F(SignedIn, ACountryBringsItsFlagAndDialCode) {
  server->Push("gotChangeCountry", ParseJson(R"({"change_country": {"country": "IL"}})"));
  ASSERT_TRUE(Until([&] { return models->playerModel->country == "IL"; }));
  // Read without waiting, so the dial code and flag must be set by the time the new country can be
  // seen in playerModel.
  EXPECT_EQ(GeoManager::Instance()->countryDialCode, "+972");
  EXPECT_EQ(GeoManager::Instance()->countryFlag, GeoManager::FlagOf("IL"));
}

TEST_F(SignedIn, EachAskerOfALinkGetsHisOwn) {
  kits.Answer("attribution.generateInviteLink", {{"link", "https://dravik.example/i?c=7"}, {"error", ""}});
  int shared = 0;
  // The second request is made without waiting for the first. Each callback has to run and each
  // asker gets a share of his own, so requests must not replace one another.
  for (int i = 0; i < 2; ++i) InviteSharing::Instance()->InviteLinkFromBanner([&] { ++shared; });
  ASSERT_TRUE(Until([&] { return shared == 2; }));
  EXPECT_EQ(kits.Count("phone.share"), 2u);
}

TEST_F(SignedIn, InvitationsAreSharedAsLinks) {
  kits.Answer("attribution.generateInviteLink", {{"link", "https://dravik.example/i?c=7"}, {"error", ""}});
  VSLSocketIOHandler::IsSocketConnected = false;
  ContactsManager::Instance()->CreatePhonesSMSTo("+15550001");
  ContactsManager::Instance()->CheckPhonesSMS(false);
  VSLSocketIOHandler::IsSocketConnected = true;
  // The first message was stuck for want of a connection; this one gets no answer before the
  // connection is cut. The lobby's link made afterwards must go to phone.share and not to either
  // of them.
  server->Scenario({{"invite", {{"silent", true}, {"times", 1}}}});
  ContactsManager::Instance()->CreatePhonesSMSTo("+15550001");
  ContactsManager::Instance()->CheckPhonesSMS(false);
  bool isBack = false;
  app->OnReconnectEvent.Add([&] { isBack = true; });
  server->CutConnections();
  ASSERT_TRUE(Until([&] { return isBack; }));
  Frames(1);
  InviteSharing::Instance()->GenerateShareDeeplink("", "", InviteNewPlayerSource::lobby);
  ASSERT_TRUE(Until([&] { return kits.Count("phone.share") == 1; }));
  EXPECT_EQ(kits.Count("phone.composeSms"), 0u) << "this link isn't for whom no message could be written";
  EXPECT_EQ(kits.Last("phone.share").at("text"), "Play poker with me! https://dravik.example/i?c=7");
  EXPECT_EQ(models->mostRecentInviteLink, "https://dravik.example/i?c=7");

  // One greeting for each friend, also after the game was restarted.
  const auto before = CountReceived("send_hello");
  // Of 8, 8, 9 two are sent. Checking that the last one is 9 tells 8, 9 apart from 8, 8, which
  // would reach the same count.
  for (const auto* friendId : {"8", "8", "9"}) InviteSharing::Instance()->SendHelloNotification(friendId);
  EXPECT_TRUE(UntilReceived("send_hello", before + 2));
  EXPECT_EQ(server->Received("send_hello").back().at("playerId"), "9");
}

// With a cap of 1000 the shares are 900, 250, 500 and 750. In rising order 900 is the fourth and
// falls out; 500 has lost its rewards and is left out too. The limit counts before empty ones are
// removed, or 900 would move up.
TEST(Vaults, HaveThreeMilestonesAtMost) {
  VaultResponse vault{.cap = 1000};
  for (const float share : {0.9f, 0.25f, 0.5f, 0.75f}) {
    vault.milestones.push_back({.rewards = {{.ItemAmount = 1}}, .percentage = share});
  }
  vault.milestones[2].rewards.clear();
  EXPECT_THAT(GetMilestones(vault), ElementsAre(Field(&VSLMilestone::requiredAmount, 250), Field(&VSLMilestone::requiredAmount, 750)));
}

// "ghost" comes first in each row and at most one more name follows. Phone and Facebook together
// have a name of their own, the text "NULL" counts as no Facebook id, and Apple wins over Google.
TEST(LoginTypes, AreNamedForAnalytics) {
  const struct {
    PlayerModel player;
    const char* types;
  } cases[] = {{{}, "ghost"},
               {{.playerPhone = "1", .facebookId = "9"}, "ghost, fb_phone"},
               {{.facebookId = "9"}, "ghost, fb"},
               {{.playerPhone = "1", .facebookId = "NULL"}, "ghost, phone"},
               {{.googleId = "7", .appleId = "8"}, "ghost, apple"},
               {{.googleId = "7"}, "ghost, google"}};
  for (const auto& [player, types] : cases) EXPECT_EQ(player.LoginTypes(), types);
}

}  // namespace
}  // namespace Vostrel
