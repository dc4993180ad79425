/*
 * Runs rewards against a practice server on the local machine, over its real connections. The
 * fixture points the settings at that server, boots the services and signs a player in, so a test
 * starts in a ready lobby. Answers take their own time, so the tests poll with Until instead of
 * counting frames. A listener adds each reward event to one text, which both tests compare.
 */
#include "App/AppManager.h"
#include "App/Content/AssetBundleService.h"
#include "App/Dialogs/RewardToastDialog.h"
#include "App/Screens/HUDManager.h"
#include "App/Server/VSLHttpService.h"
#include "App/Session/ModelsManager.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Items/VSLGenericRewardCollectPopup.h"
#include "Core/Server/VSLSocketIOService.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/Settings.h"
#include "Engine/Input/Input.h"
#include "Tests/Core/Economy/Economy.h"
#include "Tests/Core/Server/Online.h"

namespace Vostrel {
namespace {

struct RewardsOnline : OnlineTest {
  // One server is started for the whole suite and serves the packed bundles as downloadable
  // content.
  static void SetUpTestSuite() { server = new Testing::PracticeServer({"--content", (kPacked / "Bundles").string()}); }

  RewardsOnline() {
    AssetBundleService::Reset();  // it may know another server
    Preferences::DeleteAll();
    Settings::Set("server", "DEV");
    Settings::Set("servers.DEV.host", "127.0.0.1");
    // The port comes from the running server, so the address is written here, before the services
    // boot.
    Settings::Set("servers.DEV.port", server->Port());
    // Both roots lead to the same server, so content comes from it whichever of them is used.
    for (const auto* root : {"content.DEV", "content.PRO"}) Settings::Set(root, Json(server->Url("")));
    Assets::Open(kPacked / "Resources");
    Boot<VSLHttpService, VSLSocketIOService, VSLAssetFactoryService, VSLPopupService, VSLItemsService, VSLFeaturesToggleService>();
    models = ModelsManager::Instance();
    models->playerModel = std::make_shared<PlayerModel>(PlayerModel{.playerId = "100500"});
    Hud().curScreenType = VSLScreensEnum::AUTHENTICATION;  // so that the sign-in screen needn't load
    AppManager::Instance()->OnLoggedIn();
    // The configuration arrives some time after OnLoggedIn, and the socket login below waits for
    // it.
    EXPECT_TRUE(Until([this] { return !models->configData.RestApiUrl.empty(); }));
    GetService<IVSLSocketIOService>()->Send("login_v2", {{"cid", "100500"}, {"password", "secret"}});
    // Added before the events below, so that no reward they bring is missed. The "; " after each
    // event keeps two events apart from one with the same items.
    events->AddEventListener<VSLOnItemsRewardEvent>(
        [this](const VSLOnItemsRewardEvent& event) { claimed += VSLItemsDataAggregated(event.ItemsData).ToString() + "; "; });
    events->InvokeVSLEvent(VSLOnUserLoggedInEvent("100500", {}));
    events->InvokeVSLEvent(VSLOnLobbyReadyEvent());
  }
  ~RewardsOnline() override {
    // The nodes go while the assets they show are still open, and the settings go last.
    Input::Clear();
    World::Clear();
    Assets::Close();
    VSLCurrenciesAssetsProvider::Reset();
    Settings::Reset();
  }

  StandIn kits;
  Ref<ModelsManager> models;
  std::string claimed;
};

TEST_F(RewardsOnline, ArePresentedCollectedAndGone) {
  bool isUp = false;
  VSLServiceLocator::Instance()->Register(ServiceType<VSLPendingRewardsService>(), [&](bool enabled) { isUp = enabled; });
  ASSERT_TRUE(Until([&] { return isUp; }));
  // The call asks for the rewards and holds the answer back; the event then lets the popup open.
  GetService<IVSLPendingRewardsService>()->OnLobbyReady(true);
  events->InvokeVSLEvent(VSLOnLobbyReadyEvent());
  // Searched anew each time, because the popup is destroyed after the claim and a kept pointer
  // would dangle.
  const auto popup = [] { return World::Find<VSLGenericRewardCollectPopup>(); };
  ASSERT_TRUE(Until([&] { return popup() != nullptr; }));
  Frames(10);

  Input::Tap(*popup()->GetNode().FindDescendant("collectButton"));
  ASSERT_TRUE(UntilReceived("claim_pending_rewards"));
  ASSERT_TRUE(Until([&] {
    // Each try also runs a frame, so that the popup can close while the test waits.
    Frames(1, 0.05);
    return !popup();
  }));
  EXPECT_EQ(claimed, "Chips:50000, Diamonds:25, Spins:2; ");

  // Counted first, so that the wait below needs a new request and isn't satisfied by the earlier
  // one.
  const auto asked = CountReceived("get_pending_rewards");
  GetService<IVSLPendingRewardsService>()->OnLobbyReady(true);
  events->InvokeVSLEvent(VSLOnLobbyReadyEvent());
  ASSERT_TRUE(UntilReceived("get_pending_rewards", asked + 1));
  Frames(20);
  // Both are checked because a popup could be waiting in the queue without being in the world yet.
  EXPECT_TRUE(GetService<IVSLPopupService>()->PopupsQueue().empty());
  EXPECT_FALSE(popup());
}

TEST_F(RewardsOnline, APushShowsItsToastAndPacksTheirArt) {
  server->Push("currency_rewards", ParseJson(R"({"title": "A gift for you", "subtitle": "Enjoy!", "rewarded_items": [
      {"type": "album_packs", "amount": 2, "extra_data": {"item_id": "1"}}]})"));
  const auto toast = [] { return World::Find<RewardToastDialog>(); };
  ASSERT_TRUE(Until([&] { return toast() != nullptr; }));
  EXPECT_EQ(claimed, "AlbumPack:2; ");
  const auto& icon = *toast()->GetNode().FindDescendant("icon")->Get<Image>();
  // The art comes later than the toast, so the sprite may be null at first. Item id "1" leads to
  // the sprite "pack_1".
  EXPECT_TRUE(Until([&] { return icon.sprite && icon.sprite->name == "pack_1"; }));
}

}  // namespace
}  // namespace Vostrel
