#pragma once

#include "App/Events/LiveEvent.h"
#include "Core/Content/IVSLPoolService.h"
#include "Core/Economy/HeldBack.h"
#include "Core/Events/VSLScreenEvents.h"
#include "Core/Events/VSLTableEvents.h"
#include "Core/Items/IVSLItemsService.h"
#include "Core/Items/VSLOnItemsRewardEvent.h"
#include "Core/Services/IVSLFeaturesToggleService.h"
#include "Core/Services/VSLBaseService.h"
#include "Features/Album/AlbumCollection.h"
#include "Features/Album/IVSLAlbumCollectionService.h"

namespace Vostrel {

// Once the album is there, what has been won is shown one thing after the other: packs to open, the sets that they
// completed, the complete album.
class VSLAlbumCollectionService : public VSLBaseService, public IVSLAlbumCollectionService, public IVSLItemsIconProvider {
 public:
  static void Describe(Description<VSLAlbumCollectionService>& d);

  void OpenAlbumScreen(const std::string& pageId) override;
  DateTime GetFeatureEndUtcTime() const override { return _event.EndTimeUtc(); }
  bool IsEventTimeEnded() const override;
  Task<bool> LearnHowThingsStand() override;

  bool IsAlbumComplete() const override { return Album().IsComplete(); }
  VSLProgressData GetAlbumProgressData() const override { return Album().Progress(); }
  std::vector<VSLItemBaseData> GetAlbumRewards() const override { return Album().Economy().CompleteRewards; }
  std::vector<VSLCardSetData> GetAllSetsData() const override { return Album().Economy().CardSets; }
  std::vector<VSLItemBaseData> GetSetRewards(const std::string& setId) const override;
  VSLAlbumSetIconComponentData GetSetIconComponentData(const std::string& id) const override { return Album().SetIcon(id); }
  std::vector<std::shared_ptr<VSLInAlbumCardComponentData>> GetCardsComponentDataPerSetID(const std::string& setId) const override {
    return Album().CardsOfSet(setId);
  }
  void OnSetWatched(const std::string& setId) override { Album().SetWatched(setId); }
  std::vector<VSLGeneralPanelInfoData> GetInfoPagesData() const override { return Album().Economy().AlbumConfigData.InfoPagesData; }

  Task<std::optional<VSLUnpackResponseBody>> RequestUnpack(std::vector<std::string> packIds) override;
  Task<std::optional<VSLStarterPackResponseBody>> RequestStarterPack() override;
  std::vector<VSLUnpackCardsComponentData> GetCardsDataForUnpack(const std::vector<VSLPacksResponse>& packs) const override;
  const VSLPackGraphicsData* GetPackGraphicsData(const std::string& packId) const override;

  void ShowSetCollectAnimation(const std::string& setId) override;
  void ShowAlbumCollectAnimation() override;
  Task<> RequestReset() override;

  VSLAlbumDuplicateViewData GetDuplicateStoreData() override;
  void RequestRefreshDuplicateStore() override { Album().RefreshStore(); }
  Task<> RequestDuplicateStoreExchange(std::shared_ptr<VSLAlbumDuplicateStoreItemData> item) override;

  const VSLAlbumPrefabsData& GetPrefabsData() const override { return Album().Content().AlbumPrefabsData; }
  const VSLFtueStepsConfig* AlbumFtueStepsConfig() const override;
  const VSLFtueStepsConfig* DuplicateStoreStepsConfig() const override;

  // ---- Icons of packs
  Task<Ref<Sprite>> ProvideIcon(VSLItemBaseData item) override;
  std::shared_ptr<VSLAssetConfigData> ProvideIconConfig(const VSLItemBaseData& item) const override;
  const std::set<VSLItemType>& ItemType() const override;
  void RegisterSelf() override { _itemService->RegisterProvider(*this); }
  void UnRegisterSelf() override { _itemService->UnRegisterProvider(*this); }

 protected:
  void Start() override;

 private:
  AlbumCollection& Album() const;  // throws before the first album has loaded

  // ---- Its data
  Task<bool> Fetch();
  Task<> OnContent();
  void OnEnded();
  void ShowLobbyIcon();

  // ---- What has been won
  void OnLobbyReady();
  void Greet();  // once both the lobby and the album are ready
  void OnItemsRewarded(const VSLOnItemsRewardEvent& event);
  Task<> TakePacks(std::vector<VSLItemIDAmountPair> packs);
  Task<bool> FetchPendingPacks();
  void OnSitout(const VSLOnSitoutEvent&);
  void OnScreenChanged(const VSLOnScreenChangedEvent&) {
    _unshownPrizes.clear();
    _isLobbyReady = false;
  }
  void OnPopupClosed(const VSLOnPopupClosedEvent& event);
  void ShowNext(bool isOverOthers);
  void ShowPacks(bool isOverOthers);
  void ShowFinishedSet();
  void ShowPrize(const std::string& key, std::vector<VSLItemBaseData> rewards);
  bool IsOpen(const VSLBasePopupData& popup) const { return _popupService->IsPopupActive(popup.PopupID); }

  Ref<IVSLPoolService> _poolService;
  Ref<IVSLItemsService> _itemService;
  Ref<IVSLPopupService> _popupService;
  Ref<IVSLEventsService> _eventsService;
  Ref<IVSLAssetFactoryService> _factoryService;
  Ref<IVSLFeaturesToggleService> _featuresToggleService;

  LiveEvent _event{{.name = "album", .popupId = "album_popup", .category = VSLPopupPriorityCategory::Album}};
  std::unique_ptr<AlbumCollection> _album;
  VSLPacksDataResponse _packsData;
  VSLCardAlbumCollectionState _featureData;  // the latest answers, from which the collection is made
  VSLAlbumEconomyState _economyData;

  std::vector<VSLItemIDAmountPair> _pendingPacks;
  std::shared_ptr<VSLAlbumUnpackPopupData> _unpackPopup = std::make_shared<VSLAlbumUnpackPopupData>();
  Subscription _unpacking;                         // keeps the album from ending while packs are being opened
  std::vector<std::string> _finishedSets;          // to be celebrated
  std::map<std::string, HeldBack> _unshownPrizes;  // by set
  bool _isAlbumFinished = false;                   // the album is complete, and its celebration still to come
  bool _isCelebrating = false;                     // the album's screen celebrates; nothing else is shown until it closes
  bool _isLobbyReady = false;
  bool _hasUnpackFailed = false;  // packs are offered again with the next lobby or the next pack
  bool _isRequestingExchange = false;
};

}  // namespace Vostrel
