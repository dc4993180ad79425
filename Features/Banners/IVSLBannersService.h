#pragma once

#include "Core/Services/IVSLBaseService.h"
#include "Engine/Scene/Node.h"
#include "Features/Banners/VSLBannerPopupData.h"

namespace Vostrel {

ENUMERATION(VSLBannerIconLocation, lobby, table, elevator)

// The server's banners: what runs, its icons in the lobby and at the table, its popups, and what their buttons do.
class IVSLBannersService : public virtual IVSLBaseService {
 public:
  using Banner = std::shared_ptr<VSLBannerInfo>;

  // ---- What there is. None when no such banner runs; ask again after OnBannersUpdateRecieved.
  virtual Banner GetBannerInfo(std::int32_t id) const = 0;
  virtual std::shared_ptr<const VSLBannerAssetsInfo> GetBannerAssetsInfoById(std::int32_t id) const = 0;
  virtual bool HasActionBannerOfType(std::string_view action) const = 0;  // one of VSLBannerActions
  virtual void RequestBanners() = 0;
  virtual void TryRequestBanners() = 0;  // unless the list is less than 30 seconds old
  // Ends a banner: its icons go.
  virtual void RemoveAndClearBannerInfo(const Banner& banner) = 0;

  Callback<> OnBannersUpdateRecieved;  // there is another list
  Callback<> OnBannersRefreshed;       // the server has told which of them still run

  // ---- Popups. Each closes when it is asked to, and runs the callback once it has closed.
  Callback<std::int32_t, const Callback<>&> CloseBannerRequest;
  virtual void OnIconButtonClick(const Banner& banner) = 0;
  // What the popup of a rolling offer shows. The banner must have a cashier and its pictures.
  virtual VSLRollingOfferDialogSettings CreateRollingOfferDialogSettings(const Banner& banner, bool autoOpened) const = 0;
  virtual VSLDynamicBannerPopupSettings CreateDynamicPopupDialogSettings(const Banner& banner, bool autoOpened) const = 0;
  // Does what a banner's button is for. `clickSource` is for analytics: "click" or "close".
  virtual void ActionButtonClick(const Banner& banner, const std::string& clickSource) = 0;
  virtual void SendBannerClickedAnalytics(const Banner& banner, const std::string& clickSource) = 0;
  // `ctaIndex` tells which button it was; -1 for a banner with one button.
  virtual void ClaimReward(std::int32_t id, std::int32_t ctaIndex = -1) = 0;
  // An offer was bought or claimed, maybe after its popup had closed. The banner may open again before the server's next list
  // comes. `isStepDone`: the next offer of a chain has its turn.
  virtual void RememberTaken(std::int32_t id, const VSLPricingOfferData& offer, bool isStepDone) = 0;

  // ---- Icons
  Callback<std::int32_t> CloseLobbyIconRequest, CloseTableIconRequest;
  Callback<std::int32_t, bool> SetIconIndicatorRequest;
  void UpdateBannerIndicator(std::int32_t id, bool shown) { SetIconIndicatorRequest.SafeInvoke(id, shown); }
  virtual void RequestElevatroBannerIcon(Node& parent) = 0;  // for the banner with the trigger "elevator"

  // ---- Moments at which a banner with a custom trigger opens
  virtual void OnElevatorPopupOpenedByUser() = 0;
  virtual void OnPachinkoPopupOpenedByUser() = 0;

  // ---- What the server tells
  virtual void OnGotBannersData(std::vector<Banner> banners) = 0;
  virtual void RefreshBannerInfoData(const std::vector<std::int32_t>& ids) = 0;
  virtual void OnGotBannerViewResponse(const VSLBannerViewResponse& response) = 0;
  virtual void UpdateClaimedRewardBanner(const VSLBannerClaimRewardResponse& response) = 0;
};

}  // namespace Vostrel
