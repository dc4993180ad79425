// What the buttons of banners do, and what the server answers to it.

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/ErrorNotice.h"
#include "App/Purchases/FreeOffers.h"
#include "App/Purchases/PurchaseResponseManager.h"
#include "App/Purchases/PurchaseVerification.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/Links.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Data/Serializer.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Phone.h"
#include "Features/Banners/BannerAction.h"
#include "Features/Banners/VSLBannersService.h"
#include "Features/Store/StoreManager.h"

namespace Vostrel {
namespace {

// Tells where a purchase began: the lobby is reported as login, any other place as poker_table.
VSLAfterPurchaseData FromBanner(std::int32_t id) {
  const bool isInLobby = TriggerHere() == VSLPurchaseTrigger::lobby;
  return {
      .Source = VSLPurchaseSource::po, .Trigger = isInLobby ? VSLPurchaseTrigger::login : VSLPurchaseTrigger::poker_table, .BannerId = id};
}

}  // namespace

// Reports the click first, then acts by the type of banner. Claims are sent without waiting for
// the reply, so a banner may close before the server has answered. A Purchase banner isn't claimed
// here; its id travels with the purchase instead.
void VSLBannersService::ActionButtonClick(const Banner& banner, const std::string& clickSource) {
  using enum VSLBannerType;
  SendBannerClickedAnalytics(banner, clickSource);
  const auto id = banner->id;
  switch (banner->banner_type) {
    case None: return Close(id);
    case Info:
    case Reward: ClaimReward(id); return Close(id);
    case Sale:
    case Coupon: ClaimReward(id); return OpenStore(id);
    case Link:
      OpenLink(*banner);
      ClaimReward(id);
      return Close(id);
    case Purchase: Buy(*banner); return Close(id);
    case Action: {
      const auto type = banner->extra ? banner->extra->action_type : "";
      const auto* action = BannerAction::Find(*banner);
      // An unknown action is claimed as well. Actions that run Alone decide for themselves whether
      // to claim.
      if (!action || action->runs != BannerAction::Runs::Alone) ClaimReward(id);
      // The lambda holds its own copy of banner, as the caller's reference may be gone when the
      // closing ends.
      if (action && action->runs == BannerAction::Runs::AfterClosing) return Close(id, [action, banner] { action->run(*banner); });
      // What is left runs OverBanner or Alone, and closes the banner itself.
      if (action) return action->run(*banner);
      if (type.empty()) VSLLogger::LogException(Format("Banner {0} names no action", id));
      // A banner with an unknown action stays open, unless its button is the only way out.
      if (type.empty() || banner->closable < 1) Close(id);
      return;
    }
    case RollingOffer:
    // Callers must not send these two types here.
    case DynamicBanner: throw std::out_of_range("Such a banner has buttons of its own: " + banner->type);
  }
}

void VSLBannersService::OpenStore(std::int32_t id) {
  Callback<> closed;
  // The store is asked for from the closing callback, so it doesn't open over the banner, and then
  // waits for the purchase manager to be initialized.
  closed.Add(this, [this, id] {
    DialogsManager::Instance()->ShowDialogAfterPurchaseManagerInitialized(*this,
                                                                          [id] { StoreManager::Instance()->ShowDialog(FromBanner(id)); });
  });
  Close(id, closed);
}

void VSLBannersService::OpenLink(const VSLBannerInfo& banner) {
  // On this and the next return no page opens, but ActionButtonClick still claims and closes the
  // banner.
  if (!banner.extra) return;
  const auto& url = banner.extra->url;
  if (!TextHelper::RegexMatch(url, "^https?://")) {
    return VSLLogger::LogException("Refused the link of banner " + std::to_string(banner.id));
  }
  LinkParameters queries;
  for (const auto& name : banner.extra->queries) {
    // cid is the one name that gets a value, the player's id. Other names are logged and left out,
    // and the link opens without them.
    if (name == "cid") queries["cid"] = TextHelper::EscapeURL(Models().PlayerId());
    else VSLLogger::LogException("Trying to append unsupported query string to link banner: \"" + name + "\" query");
  }
  Kits::Phone().OpenUrl(VSLGeneralUtils::BuildUrl(url, queries));
}

// The PurchaseResponseManager tells the player how the purchase ends.
void VSLBannersService::Buy(const VSLBannerInfo& banner) {
  const auto* cashier = banner.FirstCashier();
  const auto* offer = banner.FirstOffer();
  // The caller closes the banner even when there is nothing to buy.
  if (!offer) return VSLLogger::LogException("There is nothing to buy in banner " + std::to_string(banner.id));
  PurchaseResponseManager::Instance()->Buy(
      {.CashierId = cashier->id, .OfferId = offer->id, .BannerId = banner.id, .Sku = offer->price.sku, .Segments = cashier->segments},
      FromBanner(banner.id));
}

// ---- Claims

namespace {

// UpdateClaimedRewardBanner hears the reply. Without one the gift may have been given all the same.
Task<> ClaimBanner(std::int32_t id, std::string data) {
  // data is taken by value because this coroutine goes on after ClaimReward has returned and its
  // temporary string is gone.
  const auto answer =
      co_await Ask<VSLBannerClaimRewardResponse>("banner_claim", {{"banner_id", Boxed(std::to_string(id))}, {"claim_data", Boxed(data)}});
  if (answer.reply) co_return;
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
  AppManager::Instance()->Send(VSLNetworkEnum::BANNERS_REFRESH);
}

}  // namespace

void VSLBannersService::ClaimReward(std::int32_t id, std::int32_t ctaIndex) {
  // A negative ctaIndex means that no particular button is named. An index of 2 is sent as
  // {"cta_index":2}.
  ClaimBanner(id, ctaIndex < 0 ? "" : JsonText(JsonObject{{"cta_index", ctaIndex}}));
}

void VSLBannersService::UpdateClaimedRewardBanner(const VSLBannerClaimRewardResponse& response) {
  const auto banner = GetBannerInfo(response.banner);
  // A banner that is no longer known is just logged: its rewards are still handed on below.
  if (!banner) VSLLogger::LogError(Format("Claimed banner id {0} not found", response.banner));
  if (response.IsError()) {
    AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
    // Other types of banner fail without a message to the player.
    if (banner && banner->banner_type == VSLBannerType::Reward) ShowError({response.error->message});
  } else if (response.ok) {
    if (banner) {
      // Written into the banner at once, ahead of the refresh requested below.
      banner->claim_count = response.claim_count;
      banner->lobby_auto_open = response.auto_open;
    }
    // An answer may be ok and yet bring no rewards; then there is nothing to announce.
    if (!response.rewards_new_format.empty()) _itemsService->RewardsClaimed(response.rewards_new_format);
  }
  // Asked for after every answer, whether it brought an error, a success or neither.
  AppManager::Instance()->Send(VSLNetworkEnum::BANNERS_REFRESH);
}

// ---- Analytics

void VSLBannersService::SendBannerClickedAnalytics(const Banner& banner, const std::string& clickSource) {
  AnalyticsManager::Parameters parameters{{VSLDataKey::trigger, NameUnlessNone(TriggerHere())},
                                          {VSLDataKey::banner_type, Boxed(banner->type)},
                                          {VSLDataKey::banner_id, banner->id}};
  // A banner with nothing for sale is reported without the keys below. Segments and offer are
  // added separately, each if the cashier has them, so either can be absent.
  if (const auto* cashier = banner->FirstCashier()) {
    parameters[VSLDataKey::cashier_id] = cashier->id;
    if (std::string ids; cashier->GetSegmentsIds(ids)) {
      parameters[VSLDataKey::segment_id] = Boxed(ids);
      parameters[VSLDataKey::segment_type] = Boxed(cashier->segments.type);
    }
    if (std::string id; cashier->GetOfferId(id)) parameters[VSLDataKey::offer_id] = Boxed(id);
  }
  Impression("banners", "banners_popup", clickSource, std::move(parameters));
}

}  // namespace Vostrel
