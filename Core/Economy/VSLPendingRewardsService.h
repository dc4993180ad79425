/*
 * Declares a service that asks the server for rewards waiting for the player, shows them in popups
 * and claims them. Handlers for the lobby, an application pause and a socket reconnect stand
 * beside Check, and the server's answers arrive in OnPendingRewards and OnClaimed. Between the
 * two, _waiting ties each popup to the batches it shows.
 */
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
  // The event bus finds a listener by its class of event, owner and method, so a removal has to
  // name the same three as the registration in AddListeners.
  void RemoveListeners() override;

 private:
  // One popup, queued or open, until the server has answered its claim.
  struct Waiting {
    std::vector<VSLPendingRewards> batches;
    // Held weakly, so an entry doesn't keep the popup's data alive; lock it and expect null before
    // use.
    std::weak_ptr<VSLRewardCollectPopupData> popup;
    bool isClaimed = false;  // the claim was sent
  };

  void OnApplicationPause(const VSLOnApplicationPauseEvent& event);
  void OnSocketReconnect();
  void OnLobbyFlowEnded();
  bool IsAppChargeEnabled() const;
  void Check(VSLPendingRewardTrigger trigger, bool isEverySource = false);
  bool IsWaiting();  // while a popup waits, nothing new is asked for
  void OnPendingRewards(const VSLPendingRewardsGetData& answer);
  void Show(const VSLPendingRewardsGetData& answer);
  void Show(std::vector<VSLPendingRewards> batches, bool isShownWithOtherPopups);
  void Claim(const VSLRewardCollectPopupData* popup);
  void OnClaimed(const VSLPendingRewardsClaimData& answer);
  void CloseUnanswered(const std::weak_ptr<VSLRewardCollectPopupData>& claimed);

  Ref<IVSLSocketIOService> _socketIOService;
  Ref<IVSLEventsService> _eventsService;
  Ref<IVSLItemsService> _itemsService;
  Ref<IVSLFeaturesToggleService> _featuresToggleService;
  std::vector<Waiting> _waiting;
  bool _isLobbyBusy = false;                       // the player is shown around, for instance
  // Has room for one answer only: storing another replaces it.
  std::optional<VSLPendingRewardsGetData> _later;  // came meanwhile
};

}  // namespace Vostrel
