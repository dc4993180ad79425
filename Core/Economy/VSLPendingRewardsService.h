#pragma once

#include "Core/Economy/IVSLPendingRewardsService.h"
#include "Core/Economy/VSLPendingRewardsData.h"
#include "Core/Events/VSLScreenEvents.h"
#include "Core/Items/IVSLItemsService.h"
#include "Core/Server/IVSLSocketIOService.h"
#include "Core/Services/IVSLFeaturesToggleService.h"
#include "Core/Services/VSLBaseService.h"

namespace Vostrel {

class VSLPendingRewardsService : public VSLBaseService, public IVSLPendingRewardsService {
 public:
  static constexpr std::string_view FEATURE_TOGGLE_TYPE = "appcharge";
  static constexpr std::string_view API_GET_PENDING_REWARDS = "get_pending_rewards";
  static constexpr std::string_view API_CLAIM_PENDING_REWARDS = "claim_pending_rewards";
  static constexpr std::string_view APP_CHARGE_SOURCE_KEY = "purchase_appcharge";
  static void Describe(Description<VSLPendingRewardsService>& d);

  void OnLobbyReady(bool isFirstLobbyOpen) override;

 protected:
  void Start() override;
  void AddListeners() override;
  void RemoveListeners() override;

 private:
  // Rewards whose popup is queued or open, until the server has confirmed the claim. The popup may also be dropped.
  struct Waiting {
    std::vector<std::string> transactionIds;
    std::weak_ptr<VSLRewardCollectPopupData> popup;
    bool isClaimed = false;  // the server was asked
  };

  void OnApplicationPause(const VSLOnApplicationPauseEvent& event);
  void OnSocketReconnect();
  bool IsAppChargeEnabled() const;
  void Check(VSLPendingRewardTrigger trigger, bool isEverySource = false);
  bool IsWaiting();  // while rewards wait, no new ones are asked for
  void OnPendingRewards(const VSLPendingRewardsGetData& answer);
  void Show(const VSLPendingRewards& rewards, bool isShownWithOtherPopups);
  void Claim(const std::vector<std::string>& transactionIds);
  void OnClaimed(const VSLPendingRewardsClaimData& answer);

  Ref<IVSLSocketIOService> _socketIOService;
  Ref<IVSLEventsService> _eventsService;
  Ref<IVSLItemsService> _itemsService;
  Ref<IVSLFeaturesToggleService> _featuresToggleService;
  std::vector<Waiting> _waiting;
};

}  // namespace Vostrel
