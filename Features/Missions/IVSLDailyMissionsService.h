#pragma once

#include "Core/Services/IVSLBaseService.h"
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
  virtual void CollectRequest(std::int32_t index, VSLMissionType type) = 0;
  // Offers tokens first to who lacks them. `onSendRequest` runs once the mission is really asked for.
  virtual void TryPurchaseMission(std::int32_t index, VSLMissionType type, Callback<> onSendRequest) = 0;
  virtual bool PurchaseInProgress() const = 0;
  // From the press on a collect button until the season's bar has caught up; no other mission is collected meanwhile.
  bool IsUpdateSeasonViewOnCollectInProcess = false;

  // ---- The missions
  Callback<std::int64_t> OnTimerUpdate;  // seconds left of the day
  Callback<> OnTimerExpired;             // the next day's missions have been asked for
  Callback<> OnDailyMissionsModelUpdatedMessage;
  Callback<const VSLDailyMissionsMissionProgressUpdate&> OnDailyMissionsGotMissionProgressionMessage;
  // Only good answers, once the model has them. The season pass listens before any view does.
  Callback<const VSLDailyMissionsMissionCollectResponse&> OnCollectResponseFlow;
  Callback<const VSLDailyMissionsPurchaseMissionResponse&> OnDailyMissionsGotPurchaseMissionResponseMessage;
  Callback<> OnDailyMissionsDisabled;  // until its toggle is on again
  Callback<> OnDailyMissionsError;     // what is shown may be wrong, so the popup closes

  // ---- The season pass calls these; the popup and the widgets listen
  Callback<VSLContentTab> OnSwitchTabFromCode;
  Callback<std::int64_t> OnSeasonPassTimerUpdate;  // seconds left
  Callback<> OnSeasonPassTimerExpired;
  // The milestone that was reached, and whether there is something to collect. After a mission was collected it comes
  // before the season pass's own current milestone changes.
  Callback<std::int32_t, bool> OnSeasonPassProgressUpdate;
};

}  // namespace Vostrel
