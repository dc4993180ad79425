#pragma once

#include "Core/Events/IVSLEventsService.h"
#include "Core/Services/IVSLBaseService.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// The mission that runs now.
struct VSLLiveOpsData {
  std::string id, bundle_id;  // its name, and that of its content
  std::int32_t bundle_ver = 1;
  std::int32_t timer_threshold = 0;  // seconds from which on its end is near
};

// A mission that runs for some time, in which tables count more than others.
class IVSLLiveOpsService : public virtual IVSLBaseService {
 public:
  virtual bool IsLiveOpsActive() const = 0;
  virtual bool ShowIcon() const = 0;  // in the lobby
  virtual const VSLLiveOpsData& LiveOpsData() const = 0;
  virtual std::int32_t GetTableMultiplier(std::int32_t tableId) const = 0;  // 0: none
  virtual std::string GetTimeRemainingString() const = 0;
  virtual bool HasTimerPassedThreshold() const = 0;
  // Copies a part of the mission's content; null, with a report, when there is no such asset.
  virtual Node* CreateComponentInstance(const std::string& assetName, Node* parent) = 0;
  virtual void ReportLiveOpsIconClicked() = 0;
  virtual void ReportPopupOpenEvent(const std::string& caller) = 0;

  Callback<> OnLiveOpsUpdated, OnLiveOpsTimeRemainingUpdate;
};

// The mission's popup sends the player to a table, and is told to close.
struct VSLOnCtaPressedInMissionPopupEvent : IVSLEvent {};
struct VSLCloseMissionPopupEvent : IVSLEvent {};

}  // namespace Vostrel
