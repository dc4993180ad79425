#pragma once

#include <optional>

#include "Core/Items/IVSLItemsIconProvider.h"
#include "Core/Items/VSLRewardCollectPopupData.h"
#include "Core/Services/IVSLBaseService.h"

namespace Vostrel {

struct VSLPacksDataResponse;

// Gives the player what he has won, and knows how items look.
class IVSLItemsService : public virtual IVSLBaseService {
 public:
  using Items = std::vector<VSLItemBaseData>;

  // Raises a VSLOnItemsRewardEvent, upon which the rewards are credited and fly to their counters.
  virtual void RewardsClaimed(const Items& items) = 0;
  // The same for an aggregate, without its ignored rewards.
  virtual void RewardsClaimed(const VSLItemsDataAggregated& items) = 0;
  // The same for items whose amounts are the new balances, not the gains.
  virtual void RewardsClaimedNewBalance(const Items& items) = 0;

  // The item's own picture, else that of its type; none, with a report, when nobody knows one.
  virtual Task<Ref<Sprite>> RequestIcon(VSLItemBaseData item, std::shared_ptr<VSLAssetConfigData> asset = {}) = 0;
  virtual std::shared_ptr<VSLAssetConfigData> RequestIconConfig(const VSLItemBaseData& item) const = 0;
  virtual void RegisterProvider(IVSLItemsIconProvider& provider) = 0;
  virtual void UnRegisterProvider(IVSLItemsIconProvider& provider) = 0;

  // Shows the rewards in a popup, and claims them when it closes.
  virtual void OpenGenericRewardsCollectPopup(const Items& items, std::shared_ptr<VSLRewardCollectPopupData> popupData = {},
                                              bool isShownWithOtherPopups = false) = 0;
  virtual void OpenGenericRewardsCollectPopup(std::shared_ptr<VSLItemsDataAggregated> items,
                                              std::shared_ptr<VSLRewardCollectPopupData> popupData = {},
                                              bool isShownWithOtherPopups = false) = 0;

  virtual void OnPacksDataReceived(std::shared_ptr<VSLPacksDataResponse> packs) = 0;
};

}  // namespace Vostrel
