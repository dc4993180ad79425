/*
 * Declares the service behind item rewards, their collect popup and item icons. Callers use it
 * through IVSLItemsService, while the socket listener drives OnCurrencyRewards. Its own state is
 * small: the icon providers and the album's pack list, both used only to find icons.
 */
#pragma once

#include "Core/Content/IVSLAssetFactoryService.h"
#include "Core/Events/IVSLEventsService.h"
#include "Core/Items/IVSLItemsService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Server/IVSLHttpService.h"
#include "Core/Services/VSLBaseService.h"

namespace Vostrel {

// A declaration is enough for a parameter in a header, even by value; the definition is included
// where the method is written.
struct VSLItemsPushData;

class VSLItemsService : public VSLBaseService, public IVSLItemsService {
 public:
  static constexpr std::string_view API_CURRENCY_REWARD = "currency_rewards";
  static void Describe(Description<VSLItemsService>& d);

  void RewardsClaimed(const Items& items) override;
  // Claims only the shown list; what was sorted into IgnoredRewards isn't announced.
  void RewardsClaimed(const VSLItemsDataAggregated& items) override { RewardsClaimed(items.Rewards); }
  void RewardsClaimedNewBalance(const Items& items) override;

  Task<Ref<Sprite>> RequestIcon(VSLItemBaseData item, std::shared_ptr<VSLAssetConfigData> asset) override;
  std::shared_ptr<VSLAssetConfigData> RequestIconConfig(const VSLItemBaseData& item) const override;
  void RegisterProvider(IVSLItemsIconProvider& provider) override;
  void UnRegisterProvider(IVSLItemsIconProvider& provider) override;

  void OpenGenericRewardsCollectPopup(const Items& items, std::shared_ptr<VSLRewardCollectPopupData> popupData,
                                      bool isShownWithOtherPopups) override;
  void OpenGenericRewardsCollectPopup(std::shared_ptr<VSLItemsDataAggregated> items, std::shared_ptr<VSLRewardCollectPopupData> popupData,
                                      bool isShownWithOtherPopups) override;

  // A list handed in here replaces the kept one and, if not null, spares RequestPackIcon its own
  // request.
  void OnPacksDataReceived(std::shared_ptr<VSLPacksDataResponse> packs) override { _packsData = std::move(packs); }
  // Credits what the server has pushed, and shows its notice.
  Task<> OnCurrencyRewards(VSLItemsPushData push);

 protected:
  void Start() override;

 private:
  void OnUserLoggedIn();
  std::vector<Ref<IVSLItemsIconProvider>> ProvidersOf(VSLItemType type) const;
  Task<Ref<Sprite>> RequestPackIcon(VSLItemBaseData item);

  Ref<IVSLAssetFactoryService> _factoryService;
  Ref<IVSLEventsService> _eventsService;
  Ref<IVSLPopupService> _popupService;
  // May be empty; pack icons then depend on OnPacksDataReceived.
  Ref<IVSLHttpService> _httpService;
  // In the order they are asked. Entries may become empty, so check each before use.
  std::vector<Ref<IVSLItemsIconProvider>> _iconProviders;
  // Null until the first good answer or OnPacksDataReceived.
  std::shared_ptr<VSLPacksDataResponse> _packsData;
};

}  // namespace Vostrel
