#pragma once

#include "Core/Popups/IVSLPopupService.h"

namespace Vostrel {

struct VSLAlertPopupData;
struct VSLOnAlertEvent;

// Turns alerts into popups for as long as it lives.
class VSLAlertsManager : public Object {
 public:
  VSLAlertsManager();

 private:
  void OnAlertEvent(const VSLOnAlertEvent& event);

  std::vector<std::weak_ptr<VSLAlertPopupData>> _alerts;  // alerts that wait or are open
  Ref<IVSLPopupService> _popupService;
  Ref<IVSLEventsService> _eventsService;
};

}  // namespace Vostrel
