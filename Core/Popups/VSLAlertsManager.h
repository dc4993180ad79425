#pragma once

#include "Core/Popups/IVSLPopupService.h"

namespace Vostrel {

struct VSLOnAlertEvent;

// Turns alerts into popups for as long as it lives.
class VSLAlertsManager : public Object {
 public:
  VSLAlertsManager();

 private:
  void OnAlertEvent(const VSLOnAlertEvent& event);

  Ref<IVSLPopupService> _popupService;
  Ref<IVSLEventsService> _eventsService;
};

}  // namespace Vostrel
