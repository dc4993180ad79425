#pragma once

#include "App/Screens/Loading.h"
#include "Core/Popups/VSLBasePopupData.h"
#include "Features/Banners/VSLBannerInfo.h"

// Requests for the banners' popups, and what the popups with offers need to know.
namespace Vostrel {

struct VSLActionBannerPopupData : VSLBasePopupData {
  std::int32_t bannerId = 0;
};
struct VSLDynamicBannerPopupData : VSLBasePopupData {
  std::int32_t bannerId = 0;
  std::optional<Loading> loading;  // while its template is fetched for a player who waits
};
struct VSLRollingOfferPopupData : VSLBasePopupData {
  std::int32_t bannerId = 0;
};

struct VSLDynamicBannerPopupSettings {
  std::int32_t ID = 0;
  VSLCashierData Cashier;
  std::int64_t Timer = 0;  // seconds left
  bool AutoOpened = false;
  std::map<std::string, std::string> TextsDict;
  std::map<std::string, Ref<Sprite>> ImagesDict;
  std::string BannerTypeForAnalytics;
  std::int32_t AlreadyClaimed = 0, MaxClaims = 0;
  std::string TooltipText;
  std::int32_t TooltipOpenDuration = 0;
};

struct VSLRollingOfferDialogSettings {
  std::int32_t ID = 0;
  VSLCashierData Cashier;
  std::shared_ptr<const VSLBannerAssetsInfo> AssetsInfo;
  std::int64_t Timer = 0;  // seconds left
  std::int32_t ProgressIndex = 0;
  std::string Subtitle, InfoText, OfferInfoText;
  std::int32_t TooltipDuration = 0;
  std::string Color;
  bool AutoOpened = false;
};

}  // namespace Vostrel
