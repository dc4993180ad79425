#pragma once

#include "Core/Services/IVSLBaseService.h"
#include "Engine/Loop/Task.h"
#include "Engine/Scene/Node.h"
#include "Features/Missions/VSLDailyMissionsData.h"

namespace Vostrel {

class VSLDailyMissionsModel;

ENUMERATION(VSLDailyMissionsPopupOpenState, Default, SeasonPassView, InfoScreen)
ENUMERATION(VSLContentTab, Missions, Progress)

// The missions of the day. Their popup has a second tab for the season pass, whose tokens they give.
class IVSLDailyMissionsService : public virtual IVSLBaseService {
 public:
  // False while the feature is switched off or locked, and until its data and bundle have come.
  virtual bool IsEnabled() const = 0;
  virtual VSLDailyMissionsModel* Model() const = 0;  // null until its content has come
  virtual bool HasMissionToCollect() const = 0;
  virtual std::int64_t SecondsLeft() const = 0;  // of the day

  virtual void OpenDailyMissions(VSLDailyMissionsPopupOpenState openState = VSLDailyMissionsPopupOpenState::Default) = 0;
  // The rewards fly to their counters from `from`. Collects go out one after the other.
  virtual Task<> CollectRequest(std::int32_t index, VSLMissionType type, Vector3 from) = 0;
  // Buys an extra mission for an empty slot. A player who lacks the tokens is offered some first; `onSendRequest` is called after that.
  virtual Task<> TryPurchaseMission(std::int32_t index, VSLMissionType type, Callback<> onSendRequest) = 0;
  virtual bool PurchaseInProgress() const = 0;
  virtual bool IsUpdateSeasonViewOnCollectInProcess() const = 0;                 // a collect is out, or its answer is being told
  virtual bool IsWaitingFor(std::int32_t index, VSLMissionType type) const = 0;  // a collect or purchase of that slot has no answer yet

  // The season says whether the player has its pass, which unlocks the premium missions.
  virtual void FollowPass(bool hasPass) = 0;

  Callback<std::int64_t> OnTimerUpdate;  // seconds left of the day; at 0 the next day's missions are asked for
  Callback<> OnDailyMissionsModelUpdatedMessage;
  Callback<const VSLDailyMissionsMissionProgressUpdate&> OnDailyMissionsGotMissionProgressionMessage;
  // A successful collect, once the model has it. The season pass listens before any view does.
  Callback<const VSLDailyMissionsMissionCollectResponse&> OnCollectResponseFlow;
  Callback<> OnDailyMissionsError;  // a collect failed, yet the server may have paid it
  // A collect or purchase has ended: the slot's index and row, and whether the slot holds something new.
  Callback<std::int32_t, VSLMissionType, bool> OnSlotAnswered;
  Callback<> OnPremiumUnlocked;
};

}  // namespace Vostrel
