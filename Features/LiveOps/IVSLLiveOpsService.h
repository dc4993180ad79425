#pragma once

#include "Core/Services/IVSLBaseService.h"
#include "Engine/Data/DateTime.h"
#include "Engine/Scene/Node.h"
#include "Features/LiveOps/VSLLiveOpsData.h"

namespace Vostrel {

// A mission that runs for some days: hands at the tables give points, at some tables more than at others, and each bar
// that they fill has a prize. Its views are templates of the bundle that the server names.
class IVSLLiveOpsService : public virtual IVSLBaseService {
 public:
  virtual bool IsLiveOpsActive() const = 0;  // a live op runs and its bundle is loaded
  virtual bool IsShowMissionBarInGame() const = 0;
  virtual const VSLLiveOpsData& LiveOpsData() const = 0;
  virtual const VSLMissionProgressData& LocalPlayerMissionData() const = 0;
  // The table's multiplier of points, 0 when it gives none. Without an id: the table that the player sits at.
  virtual std::int32_t GetTableMultiplier(std::int32_t tableId = 0) const = 0;

  virtual DateTime EndTimeUtc() const = 0;
  virtual std::string GetTimeRemainingString() const = 0;
  virtual bool HasTimerPassedThreshold() const = 0;

  // Copies one of the mission's views; null, with a report, when its bundle has none of that name.
  virtual Node* CreateComponentInstance(const std::string& assetName, Node* parent) = 0;
  virtual void OnIconPressed() = 0;
  virtual void ReportPopupClosedEvent(const std::string& source, const std::string& trigger) = 0;
  virtual void ReportTableBarVisible(bool isVisible) = 0;

  Callback<> OnLiveOpsUpdated;                     // the live op began, was loaded, made progress or ended
  Callback<> OnLiveOpsTimeRemainingUpdate;         // each second
  Callback<const VSLMissionProgressData&> OnGain;  // the player's points of one hand; the server has paid their prizes
};

}  // namespace Vostrel
