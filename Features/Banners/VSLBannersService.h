/*
 * Declares the service that owns the banners, their pictures and their icons, and that records
 * which popups are open or have opened by themselves. Server messages come in through the public
 * handlers, screen and table events through private listeners, and both lead to the same methods
 * for showing. Pictures, downloads and records are all kept by banner id, because a new list
 * replaces the banner objects.
 */
#pragma once

#include <set>

#include "Core/Economy/IVSLPurchaseService.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Events/VSLScreenEvents.h"
#include "Core/Events/VSLTableEvents.h"
#include "Core/Items/IVSLItemsService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLBaseService.h"
#include "Engine/Loop/Task.h"
#include "Features/Banners/IVSLBannersService.h"

namespace Vostrel {

class VSLBannersService : public VSLBaseService, public IVSLBannersService {
 public:
  static void Describe(Description<VSLBannersService>& d);

  Banner GetBannerInfo(std::int32_t id) const override;
  std::shared_ptr<const VSLBannerAssetsInfo> GetBannerAssetsInfoById(std::int32_t id) const override;
  bool HasActionBannerOfType(std::string_view action) const override;
  void RequestBanners() override;
  void TryRequestBanners() override;
  void RemoveAndClearBannerInfo(const Banner& banner) override;

  void OnIconButtonClick(const Banner& banner) override;
  VSLRollingOfferDialogSettings CreateRollingOfferDialogSettings(const Banner& banner, bool autoOpened) const override;
  // The settings are returned by value, so a popup can go on with them after its banner has left
  // the list.
  VSLDynamicBannerPopupSettings CreateDynamicPopupDialogSettings(const Banner& banner, bool autoOpened) const override;
  void ActionButtonClick(const Banner& banner, const std::string& clickSource) override;
  void SendBannerClickedAnalytics(const Banner& banner, const std::string& clickSource) override;
  void ClaimReward(std::int32_t id, std::int32_t ctaIndex = -1) override;
  void RememberTaken(std::int32_t id, const VSLPricingOfferData& offer, bool isStepDone) override;

  void RequestElevatroBannerIcon(Node& parent) override;

  void OnElevatorPopupOpenedByUser() override { ShowTriggered("on_elevator_dialogue_close"); }
  void OnPachinkoPopupOpenedByUser() override { ShowTriggered("on_pachinko_dialogue_close"); }

  void OnGotBannersData(std::vector<Banner> banners) override;
  void RefreshBannerInfoData(const std::vector<std::int32_t>& ids) override;
  void OnGotBannerViewResponse(const VSLBannerViewResponse& response) override;
  void UpdateClaimedRewardBanner(const VSLBannerClaimRewardResponse& response) override;

 protected:
  void Start() override;
  void AddListeners() override;

 private:
  // ---- The list
  void Take(VSLBannerInfo& banner);
  void Forget();  // drops all banners at a log-out
  void SortByPriority();
  bool WaitsForAnotherLobby(const VSLBannerInfo& banner) const;
  bool CanBeShown(const VSLBannerInfo& banner) const;

  // ---- Pictures
  void CheckBannersAssets();
  Task<> DownloadBannerAssets(Banner banner);

  // ---- Showing
  struct Opening {
    // isAutomatic marks openings without a press on an icon. isLimited is set by the lobby's own
    // opening, but not by ShowTriggered.
    bool isAutomatic = false, isLimited = false;
  };
  void ShowBanners();
  void TryShowBannerAndIcon(const Banner& banner);
  void ShowBannerPopup(const Banner& banner, const Opening& opening);
  Banner FindTriggered(std::string_view trigger) const;  // the banner with that custom trigger, if it is ready
  void ShowTriggered(std::string_view trigger);
  void OnBannerOpened(std::int32_t id, bool isAutomatic);
  Ref<Node> CreateIcon(const VSLBannerInfo& banner, Node* parent, VSLBannerIconLocation location, std::int32_t index = 0);
  void UpdateTableIcon();

  void OnEnterLobby();
  void OnLobbyReady();
  void OnScreenChanged(const VSLOnScreenChangedEvent& event);
  void OnTableUpdate(const VSLOnGameUpdateEvent& event);

  // ---- What the buttons do
  void Close(std::int32_t id, const Callback<>& closed = {}) { CloseBannerRequest.SafeInvoke(id, closed); }
  void OpenStore(std::int32_t id);
  static void OpenLink(const VSLBannerInfo& banner);
  static void Buy(const VSLBannerInfo& banner);

  // Holds no null entries, as OnGotBannersData drops them, so the loops use each banner without a
  // check.
  std::vector<Banner> _banners;  // the highest priority first
  // Shared with running downloads and with callers, so an entry may be erased while its pictures
  // are still in use.
  std::map<std::int32_t, std::shared_ptr<VSLBannerAssetsInfo>> _pictures;
  // Ids whose pictures are being fetched, so that a new list doesn't start the same download
  // twice.
  std::set<std::int32_t> _downloading;
  std::set<std::int32_t> _bannersAutoOpenedThisSession;  // since the lobby was last left
  std::set<std::int32_t> _shownBanners;                  // whose popup is open
  std::weak_ptr<VSLBasePopupData> _askedFor;             // the popup that a press on an icon has queued
  // Far enough in the past for the first TryRequestBanners to send a request: at time 5 the list
  // counts as a billion seconds old. Forget goes back to this value.
  double _lastTimeBannersUpdated = -1e9;

  // While false, lobby icons and automatic lobby popups wait; table icons don't depend on it.
  bool _lobbyReady = false;
  std::int32_t _iconsCount = 0;
  Ref<Node> _lobbyIconHolder, _tableIcon;
  // Has a meaning only while _tableIcon is set.
  std::int32_t _tableIconId = 0;
  bool _isAtTable = false, _isPrivateTable = false;

  Ref<IVSLPurchaseService> _purchaseService;
  Ref<IVSLPopupService> _popupService;
  Ref<IVSLEventsService> _eventsService;
  Ref<IVSLItemsService> _itemsService;
};

}  // namespace Vostrel
