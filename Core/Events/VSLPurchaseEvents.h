#pragma once

#include "Core/Economy/VSLAfterPurchaseData.h"
#include "Core/Events/IVSLEventsService.h"

namespace Vostrel {

// A purchase failed at the app store.
struct VSLOnPurchaseFailedEvent : IVSLEvent {
  VSLOnPurchaseFailedEvent(VSLPurchaseSource source, VSLPurchaseTrigger trigger) : Source(source), Trigger(trigger) {}
  const VSLPurchaseSource Source;
  const VSLPurchaseTrigger Trigger;
};

}  // namespace Vostrel
