// What the game sends to the server and to analytics at which moment. Each row starts the game once, so a row holds all that
// its moment sends.

#include "Tests/App/Moments.h"

// Signing in and out, the session

// Friends, profile and settings

// The lobby, balances and wheels

// The table and the ready room

// Side games

// Vault, chip master and VIP

// Missions, season and live ops

// Daily bonus, builder and album

// Elevator and pachinko
#include "Features/Pachinko/IVSLPachinkoService.h"

// Store, offers and banners
#include "App/Purchases/PurchaseResponseManager.h"
#include "Features/Banners/IVSLBannersService.h"
#include "Features/Offers/OutOfCurrencyService.h"
#include "Features/SignIn/AuthenticationService.h"
#include "Features/SignIn/LinkCallbackHandler.h"
#include "Features/Table/Panels/GameMenuPanel.h"

namespace Vostrel {
namespace {

using Play = MomentsTest;

const GameMoment kMoments[] = {
    // ---- Signing in and out, the session
    {"login", "", [](Play& game) { return game.With({}), game.StartToLobby(); },
     {Sends("login_v2", {{"cid", "7001"}, {"code", nullptr}}), Logs("start_session", {{"session_id", "*"}}), LogsNo("create_new_user")}},
    {"reconnect", "", [](Play& game) { return game.Lobby() && (game.server.CutConnections(), true); },
     {Sends("get_balance"), SendsNo("login_v2"), SendsNo("get_config")}},

    // ---- Friends, profile and settings

    // ---- The lobby, balances and wheels

    // ---- The table and the ready room

    // ---- Side games

    // ---- Vault, chip master and VIP

    // ---- Missions, season and live ops

    // ---- Daily bonus, builder and album

    // ---- Elevator and pachinko
    {"pachinko_collect", "pachinko",
     [](Play& game) {
       if (!game.Lobby() || !Play::Until([] { return GetService<IVSLPachinkoService>()->IsReady(); })) return false;
       game.server.Tell("/practice/pachinko", {{"next", {{"result_index", 0}, {"bumper_hits", JsonArray{0, 0}}}}});
       const auto pachinko = GetService<IVSLPachinkoService>();
       pachinko->OpenPachinkoScreen();
       return Play::Until([&] { return Play::Touch("hole2"), pachinko->IsBallRunning(); }) && Play::Leave();
     },
     {Logs("impression", {{"impression_name", "collect_reward_popup"}, {"action", "open"}, {"event_type", "impression_view"}}),
      Logs("impression", {{"impression_name", "collect_reward_popup"}, {"action", "click"}, {"event_type", "impression_action"}}),
      Logs("impression", {{"impression_name", "collect_reward_popup"}, {"action", "close"}, {"event_type", "impression_view"}, {"data", "*"}}),
      Sends("/rest/pachinko/claim")}},

    // ---- Store, offers and banners
    {"back_during_a_purchase", "",
     [](Play& game) {
       if (!game.Lobby({{"verify_purchase_v2", {{"silent", true}}}})) return false;
       game.kits.Answer("store.buy", {{"receipt", "paid"}});
       PurchaseResponseManager::Instance()->Buy({.CashierId = 1, .OfferId = 1, .Sku = "chips_1"}, {.Source = VSLPurchaseSource::store});
       for (const bool isPaused : {true, false}) GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnApplicationPauseEvent(isPaused));
       return true;
     },
     {Sends("verify_purchase_v2"), SendsNo("banners_refresh")}},
    {"leaving_a_table_with_old_banners", "",
     [](Play& game) {
       if (!game.Lobby() || !game.SitDown(0, 1)) return false;
       Play::Frames(31, 1);
       return game.Mark() && (GameMenuPanel::LeaveToLobby(), true);
     },
     {Sends("banners"), SendsNo("banners_refresh")}},
    {"link_without_its_banner", "",
     [](Play& game) {
       using enum VSLAuthenticaionType;
       game.kits.Answer("facebook.logIn", {{"raw", R"({"user_id":"42","access_token":"fb-token"})"}});
       if (!game.Lobby()) return false;
       AuthenticationService::TryLink(Facebook, LinkCallbackHandler::For(Facebook));
       return Play::Until([] { return Models().playerModel->facebookId == "42"; });
     },
     {Sends("link_v2"), SendsNo("banners_refresh")}},
    {"link_from_a_banner", "",
     [](Play& game) {
       game.kits.Answer("facebook.logIn", {{"raw", R"({"user_id":"42","access_token":"fb-token"})"}});
       if (!game.Lobby()) return false;
       const VSLBannerInfo banner{.id = 5, .extra = VSLBannerExtraData{.action_type = "add_facebook"}, .banner_type = VSLBannerType::Action};
       return GetService<IVSLBannersService>()->ActionButtonClick(std::make_shared<VSLBannerInfo>(banner), "click"), true;
     },
     {Sends("link_v2"), SendsNo("link_v2", {{"source", "Banner"}}), Sends("banner_claim", {{"banner_id", 5}})}},
    {"chips_offer_bought", "",
     [](Play& game) {
       if (!game.Lobby()) return false;
       game.kits.Answer("store.buy", {{"receipt", "paid"}});
       OutOfCurrencyService::Instance()->ShowOutOfCurrecnyOfferDialog({VSLDialogPurchaseType::FIND_TABLE, Models().lobbyData->tables.front()});
       return Play::Press("offer2");
     },
     {Logs("impression", {{"feature_name", "out_of_currency"}, {"action", "purchase"}, {"currency_type", "chips"}}),
      Logs("impression", {{"feature_name", "out_of_currency"}, {"action", "close"}, {"currency_type", "chips"}})}},
};

TEST_P(MomentsTest, SendsWhatItsRowSays) {
  const auto& moment = GetParam();
  ASSERT_TRUE(moment.happens(*this)) << Open() << Story();
  const auto told = [this](const Outgoing& outgoing) {
    auto text = outgoing.event + (" " + JsonText(outgoing.members)) + "\nOf that name there were:";
    for (const auto& message : Since(outgoing)) text += "\n" + JsonText(message);
    return text;
  };
  const auto isComplete = [&] {
    return std::ranges::all_of(moment.outgoing, [this](const Outgoing& one) { return !one.isWanted || HasGoneOut(one); });
  };
  // What must go out has 20 seconds of the game's time; what must not is looked for half a second after that.
  Until([&, end = Clock::RealTime() + 20] { return isComplete() || Clock::RealTime() > end; });
  for (int i = 0; i < 10; ++i) Frame(0.05);
  ASSERT_TRUE(Settle()) << Story();
  for (const auto& one : moment.outgoing) EXPECT_EQ(HasGoneOut(one), one.isWanted) << told(one);
}

INSTANTIATE_TEST_SUITE_P(All, MomentsTest, testing::ValuesIn(kMoments), [](const auto& info) { return std::string(info.param.name); });

}  // namespace
}  // namespace Vostrel
