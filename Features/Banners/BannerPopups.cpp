// How banners are shown: each kind has a popup of its own.

#include "App/AppManager.h"
#include "Features/Banners/VSLBannersService.h"

namespace Vostrel {
namespace {

using enum VSLBannerType;

template <class Request>
std::shared_ptr<VSLBasePopupData> RequestFor(std::int32_t id, const std::string& name, std::string asset) {
  const auto request = std::make_shared<Request>();
  request->bannerId = id;
  // The id makes the name differ for each banner: a rolling offer with id 7 gets
  // "banners_rolling_offer_popup_7".
  request->PopupID = name + std::to_string(id);
  request->PopupAssetName = std::move(asset);
  request->LocalAsset = true;
  return request;
}

}  // namespace

// Builds the request that fits the banner's type, adds what depends on how it is opened, and
// queues it. The callbacks capture the id instead of the banner, so they look it up in the list
// that is current when they run.
void VSLBannersService::ShowBannerPopup(const Banner& banner, const Opening& opening) {
  const auto id = banner->id;
  std::shared_ptr<VSLBasePopupData> request;
  if (banner->banner_type == RollingOffer) {
    request = RequestFor<VSLRollingOfferPopupData>(id, "banners_rolling_offer_popup_", "Prefabs/dialogs/tall/rolling_offer");
  } else if (banner->banner_type == DynamicBanner) {
    // The bundle and the prefab are named only in extra, so without it there is nothing to open.
    if (!banner->extra) return;
    request =
        RequestFor<VSLDynamicBannerPopupData>(id, "banners_dynamic_popup_", banner->extra->bundle_name + "/" + banner->extra->prefab_name);
    // Overrides the true that RequestFor has set, as this prefab comes from a bundle.
    request->LocalAsset = false;
    request->BundleVersion = banner->extra->bundle_version;
  } else {
    request = RequestFor<VSLActionBannerPopupData>(id, "banners_action_popup_", "Prefabs/dialogs/tall/popup");
  }
  request->DisplayPriority = banner->priority;
  // A popup that the player asked for opens at once, whatever else is shown.
  request->CanBeShownWithOldDialogs = request->CanBeShownWithOtherPopups = !opening.isAutomatic;
  // The comparison rests on the enum's order: only RollingOffer and DynamicBanner can be limited.
  request->Limited = opening.isLimited && banner->banner_type >= RollingOffer;
  request->AutoShow = opening.isAutomatic;
  request->UserAction = !opening.isAutomatic;
  if (opening.isAutomatic) {
    request->SupportingScreens = {VSLScreensEnum::LOBBY};
    // Asked later, when the service may be gone, the banner may have ended or may already have
    // opened by itself. The Ref is tested first for that reason.
    request->IsAutoShowValid = [self = Ref(this), id] {
      return self && !self->_bannersAutoOpenedThisSession.contains(id) && self->GetBannerInfo(id);
    };
  } else {
    _askedFor = request;
    // The cast gives null for the other two kinds, so only a dynamic banner's request starts with
    // loading set.
    if (auto* fetched = dynamic_cast<VSLDynamicBannerPopupData*>(request.get())) fetched->loading.emplace();
  }
  request->OpenActions.Add(this, [this, id, isAutomatic = opening.isAutomatic] { OnBannerOpened(id, isAutomatic); });
  request->CloseActions.Add(this, [this, id] { _shownBanners.erase(id); });
  _popupService->AddPopupToDisplayQueue(request);
}

void VSLBannersService::OnBannerOpened(std::int32_t id, bool isAutomatic) {
  // Noted on opening and not on queueing, so a popup that was queued but never opened may still
  // open by itself later in the session.
  if (isAutomatic) _bannersAutoOpenedThisSession.insert(id);
  _shownBanners.insert(id);
  AppManager::Instance()->Send(
      VSLNetworkEnum::BANNER_VIEW,
      std::map<std::string, std::string>{{"banner_id", std::to_string(id)}, {"was_auto_opened", isAutomatic ? "True" : "False"}});
}

// Updates the banner held here, so that a popup opened again before the next list shows the offer
// as taken. An unknown banner, cashier or offer changes nothing.
void VSLBannersService::RememberTaken(std::int32_t id, const VSLPricingOfferData& offer, bool isStepDone) {
  const auto banner = GetBannerInfo(id);
  if (!banner || !banner->FirstCashier()) return;
  auto& offers = banner->cashier.cashiers.front().offers;
  const auto taken = std::ranges::find(offers, offer.id, &VSLPricingOfferData::id);
  if (taken == offers.end()) return;
  // Counts from the offer passed in, not from the stored one: if it says 1, the stored offer
  // becomes 2.
  taken->already_purchased = offer.already_purchased + 1;
  // Taking the offer at index 1 makes current_step 2. After the last offer the step equals the
  // number of offers, and OfferAt then gives null.
  if (isStepDone) banner->current_step = static_cast<std::int32_t>(taken - offers.begin()) + 1;
}

// FirstCashier is dereferenced unchecked, so the caller must make sure that there is a cashier. A
// missing extra is no problem: its defaults are used.
VSLRollingOfferDialogSettings VSLBannersService::CreateRollingOfferDialogSettings(const Banner& banner, bool autoOpened) const {
  const auto extra = banner->extra.value_or(VSLBannerExtraData());
  return {.ID = banner->id,
          .Cashier = *banner->FirstCashier(),
          .AssetsInfo = GetBannerAssetsInfoById(banner->id),
          .Timer = banner->expire,
          .ProgressIndex = banner->current_step,
          .Subtitle = extra.rolling_offer_subtitle,
          .InfoText = extra.info,
          .OfferInfoText = extra.offer_info_text,
          .TooltipDuration = extra.tooltip_duration,
          .Color = extra.rolling_offer_color,
          .AutoOpened = autoOpened};
}

// Needs a cashier just as the rolling offer's settings do.
VSLDynamicBannerPopupSettings VSLBannersService::CreateDynamicPopupDialogSettings(const Banner& banner, bool autoOpened) const {
  const auto extra = banner->extra.value_or(VSLBannerExtraData());
  VSLDynamicBannerPopupSettings settings{.ID = banner->id,
                                         .Cashier = *banner->FirstCashier(),
                                         .Timer = banner->expire,
                                         .AutoOpened = autoOpened,
                                         .BannerTypeForAnalytics = extra.banner_type,
                                         .AlreadyClaimed = banner->claim_count,
                                         .MaxClaims = banner->max_claims,
                                         .TooltipText = extra.info,
                                         .TooltipOpenDuration = extra.tooltip_duration};
  // If a key comes twice, the later text wins.
  for (const auto& [key, value] : extra.texts) settings.TextsDict[key] = value;
  if (const auto pictures = GetBannerAssetsInfoById(banner->id)) settings.ImagesDict = pictures->extra_sprites;
  return settings;
}

}  // namespace Vostrel
