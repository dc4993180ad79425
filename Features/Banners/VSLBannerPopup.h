/*
 * Declares the popup for one-button banners, which is opened with a banner's id and keeps that
 * banner for as long as it is up. Its private methods split the work into pictures, offer and two
 * routines that run beside them. The three table events all leave through CloseOnceOpen, not
 * through ClosePopup.
 */
#pragma once

#include "Core/Items/VSLBaseItemsContainerView.h"
#include "Core/Popups/VSLBasePopup.h"
#include "Core/Views/VSLBaseTooltip.h"
#include "Features/Banners/IVSLBannersService.h"

namespace Vostrel {

// The popup of every banner that has one button. Its pictures come with the banner.
class VSLBannerPopup : public VSLBasePopupOf<VSLActionBannerPopupData> {
 public:
  using VSLBasePopupOf::Init;
  void Init(std::shared_ptr<VSLBasePopupData> popupData) override;
  void ClosePopup() override;
  void OnBackPressed() override;
  void OnTablePlayerTurn() override { CloseOnceOpen(); }
  void OnTableHost() override { CloseOnceOpen(); }
  void OnStopGame() override { CloseOnceOpen(); }

  // Takes no argument, so that a button can be wired to it; the source handed on is fixed to
  // "click".
  void OnActionClick() { OnActionButtonClick("click"); }
  static void Describe(Description<VSLBannerPopup>& d);

 protected:
  // With empty bodies, calls to these two report nothing for this popup.
  void InvokeOpenImpressionEvent() override {}
  void InvokeCloseImpressionEvent() override {}
  void InvokeCloseClickImpressionEvent() override;

 private:
  void OnActionButtonClick(const std::string& clickSource);
  void OnCloseRequest(std::int32_t id, const Callback<>& closed);
  void Refresh();
  bool HasAllPictures(const VSLBannerAssetsInfo* pictures) const;
  void ShowPictures(const VSLBannerAssetsInfo& pictures);
  void ShowOffer();
  Routine Count();
  Routine BlockButton();

  Ref<IVSLBannersService> _bannersService;
  Ref<Image> bgImage, headerImage, actionButtonImage, closeButtonImage, badgeBg;
  Ref<Button> actionButton;
  Ref<Node> infoRoot, badgeRoot, offerRoot, wasAmountRoot, wasPriceRoot;
  Ref<VSLBaseTooltip> tooltip;
  Ref<Text> badgeNum, badgeLiner, timerText, amountText, amountCrossedText, priceText, crossedPriceText, claimCountText;
  Ref<VSLBaseItemsContainerView> rewards;
  // Held here as well as in the service's list, since the banner can leave that list while the
  // popup is open.
  IVSLBannersService::Banner _banner;
};

}  // namespace Vostrel
