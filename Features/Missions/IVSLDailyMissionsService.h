#pragma once

#include "Core/Services/IVSLBaseService.h"
#include "Engine/Loop/Task.h"
#include "Engine/Scene/Node.h"
#include "Features/Missions/VSLDailyMissionsData.h"

namespace Vostrel {

class VSLDailyMissionsModel;

ENUMERATION(VSLDailyMissionsPopupOpenState, Default, SeasonPassView, InfoScreen)
ENUMERATION(VSLContentTab, Missions, Progress)

// The missions of the day: what there is, how far it is, what was collected. The popup that shows them has a second tab
// for the season pass, whose tokens they give.
class IVSLDailyMissionsService : public virtual IVSLBaseService {
 public:
  // False as long as there is nothing to show: switched off, without its content, or while it is asked for anew.
  virtual bool IsEnabled() const = 0;
  virtual VSLDailyMissionsModel* Model() const = 0;  // null until its content has come
  virtual bool HasMissionToCollect() const = 0;


  virtual void OpenDailyMissions(VSLDailyMissionsPopupOpenState openState = VSLDailyMissionsPopupOpenState::Default) = 0;
  // Whether it was good. Then the rewards are the player's, and fly to their counters from there.
  virtual Task<bool> CollectRequest(std::int32_t index, VSLMissionType type, Vector3 from) = 0;
  // An extra mission for an empty place. Who lacks the tokens is offered some first; `onSendRequest` comes after that.
  virtual Task<bool> TryPurchaseMission(std::int32_t index, VSLMissionType type, Callback<> onSendRequest) = 0;
  virtual bool PurchaseInProgress() const = 0;
  // From the press on a collect button until the season's bar has caught up; no other mission is collected meanwhile.
  bool IsUpdateSeasonViewOnCollectInProcess = false;

  // ---- The missions
  Callback<std::int64_t> OnTimerUpdate;  // seconds left of the day; 0: the next one's missions are asked for
  Callback<> OnDailyMissionsModelUpdatedMessage;
  Callback<const VSLDailyMissionsMissionProgressUpdate&> OnDailyMissionsGotMissionProgressionMessage;
  // Only good answers, once the model has them. The season pass listens before any view does.
  Callback<const VSLDailyMissionsMissionCollectResponse&> OnCollectResponseFlow;

  // The season pass has something to show on its tab.
  Callback<VSLContentTab> OnSwitchTabFromCode;
};

}  // namespace Vostrel
