// The banners' part of the connection.

#include "App/AppManager.h"
#include "App/AtStart.h"
#include "App/Purchases/PurchaseResponseManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Server/GameRequests.h"
#include "Core/Server/ServerPush.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Banners/IVSLBannersService.h"

namespace Vostrel {
namespace {

using enum VSLNetworkEnum;

// An error leaves the present list as it is, and a message that comes while there is no banners
// service is dropped.
void OnGotBanners(const BannersResponse& response) {
  const auto banners = FindService<IVSLBannersService>();
  if (banners && !response.IsError()) banners->OnGotBannersData(response.banners);
}
void OnGotBannerRefresh(const BannersRefreshResponse& response) {
  const auto banners = FindService<IVSLBannersService>();
  if (banners && !response.IsError()) banners->RefreshBannerInfoData(response.banners);
}
// Unlike the handlers for lists and views, this one passes an error on too, so the service also
// hears of a claim that failed.
void OnGotBannerClaimReward(const VSLBannerClaimRewardResponse& response) {
  if (const auto banners = FindService<IVSLBannersService>()) banners->UpdateClaimedRewardBanner(response);
}
void OnGotBannerViewResponse(const VSLBannerViewResponse& response) {
  const auto banners = FindService<IVSLBannersService>();
  if (banners && !response.IsError()) banners->OnGotBannerViewResponse(response);
}
// Takes no response, so the loader goes whatever the server answered.
void OnGotBannerActivate() { Hud().ClearLoader(); }

const GameRequests requests{
    {GET_BANNERS, {"banners"}},
    {BANNERS_REFRESH, {"banners_refresh"}},
    {BANNER_VIEW, {"banner_view", {Tell::Members}}},
    {BANNER_ACTIVATE, {"banner_activate", {Tell::Members}}},
};

// The names tie each message to its handler. Four of them also stand in requests; banner_claim is
// only received here.
const ServerPushes pushes{
    {"banners", WirePush<OnGotBanners>},
    {"banners_refresh", Push<OnGotBannerRefresh>},
    {"banner_claim", WirePush<OnGotBannerClaimReward>},
    {"banner_activate", Push<OnGotBannerActivate>},
    {"banner_view", Push<OnGotBannerViewResponse>},
};

// Asks for the banners anew, as some may have come or ended meanwhile.
void Refresh() {
  // On other screens nothing is sent.
  const auto screen = Hud().curScreenType;
  if (screen != VSLScreensEnum::LOBBY && screen != VSLScreensEnum::GAME) return;
  AppManager::Instance()->Send(BANNERS_REFRESH);
}

// A reconnect and a return from pause go through Refresh and its check of the screen. A finished
// purchase sends its request directly, on whatever screen it ends.
const AtStart start{[] {
  const auto events = GetService<IVSLEventsService>();
  events->AddEventListener<VSLOnSocketReconnectEvent>([](const VSLOnSocketReconnectEvent&) { Refresh(); });
  events->AddEventListener<VSLOnApplicationPauseEvent>([](const VSLOnApplicationPauseEvent& event) {
    // The app store's own window pauses the game too, and the banner that sells must outlast that.
    const auto purchases = FindService<IVSLPurchaseService>();
    // Only the end of a pause counts. Without a purchase service no purchase is taken to be
    // running.
    if (!event.Paused && !(purchases && purchases->PurchasingInProcess)) Refresh();
  });
  PurchaseResponseManager::Instance()->PurchaseEndedEvent.Add([](const VSLAfterPurchaseData& data, const PurchaseOutcome& outcome) {
    // Only a verified purchase with a banner's id above 0 asks the server again. BANNERS_REFRESH
    // brings back nothing but ids, which can't move current_step, so a rolling offer asks for the
    // full list.
    if (outcome != VSLPurchaseStatus::Verified || data.BannerId <= 0) return;
    // Which step of a chain is the next stands only in the whole list.
    AppManager::Instance()->Send(data.Source == VSLPurchaseSource::rolling_offer ? GET_BANNERS : BANNERS_REFRESH);
  });
}};

}  // namespace
}  // namespace Vostrel
