#pragma once

#include "Core/Services/IVSLBaseService.h"
#include "Features/Album/VSLAlbumViewData.h"

namespace Vostrel {

// The album of cards, which runs for some weeks. Cards come out of packs, and packs are rewards like any others: whoever
// gives one claims it with IVSLItemsService::RewardsClaimed, and the album offers to open it.
class IVSLAlbumCollectionService : public virtual IVSLBaseService {
 public:
  // `pageId` is one of VSLAlbumPopupPages, or empty for the main page.
  virtual void OpenAlbumScreen(const std::string& pageId) = 0;
  virtual DateTime GetFeatureEndUtcTime() const = 0;
  virtual bool IsEventTimeEnded() const = 0;
  // Fetches cards, points, cooldowns, packs and balances anew. False: not now; it goes on trying in the background.
  virtual Task<bool> LearnHowThingsStand() = 0;

  // ---- The collection
  virtual bool IsAlbumComplete() const = 0;
  virtual VSLProgressData GetAlbumProgressData() const = 0;
  virtual std::vector<VSLItemBaseData> GetAlbumRewards() const = 0;
  virtual std::vector<VSLCardSetData> GetAllSetsData() const = 0;
  virtual std::vector<VSLItemBaseData> GetSetRewards(const std::string& setId) const = 0;
  virtual VSLAlbumSetIconComponentData GetSetIconComponentData(const std::string& setId) const = 0;
  virtual std::vector<std::shared_ptr<VSLInAlbumCardComponentData>> GetCardsComponentDataPerSetID(const std::string& setId) const = 0;
  virtual void OnSetWatched(const std::string& setId) = 0;  // its new cards are no longer new
  virtual std::vector<VSLGeneralPanelInfoData> GetInfoPagesData() const = 0;

  // ---- Packs. A request that is refused or not answered gives nothing.
  virtual Task<std::optional<VSLUnpackResponseBody>> RequestUnpack(std::vector<std::string> packIds) = 0;
  virtual Task<std::optional<VSLStarterPackResponseBody>> RequestStarterPack() = 0;
  virtual std::vector<VSLUnpackCardsComponentData> GetCardsDataForUnpack(const std::vector<VSLPacksResponse>& packs) const = 0;
  virtual const VSLPackGraphicsData* GetPackGraphicsData(const std::string& packId) const = 0;  // null: an unknown pack

  // ---- Prizes. They were credited with the pack that completed the set or the album, and are only shown now.
  virtual void ShowSetCollectAnimation(const std::string& setId) = 0;
  virtual void ShowAlbumCollectAnimation() = 0;
  virtual Task<> RequestReset() = 0;  // begins a complete album anew

  // ---- Duplicates
  virtual VSLAlbumDuplicateViewData GetDuplicateStoreData() = 0;
  virtual void RequestRefreshDuplicateStore() = 0;
  // Ends with a VSLOnDuplicateStorePurchaseComplete. Nothing happens while another one is on its way.
  virtual Task<> RequestDuplicateStoreExchange(std::shared_ptr<VSLAlbumDuplicateStoreItemData> item) = 0;

  // ---- Its content
  virtual const VSLAlbumPrefabsData& GetPrefabsData() const = 0;
  // The steps of a tutorial; null once the player has been through it.
  virtual const VSLFtueStepsConfig* AlbumFtueStepsConfig() const = 0;
  virtual const VSLFtueStepsConfig* DuplicateStoreStepsConfig() const = 0;
};

}  // namespace Vostrel
