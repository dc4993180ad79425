#pragma once

#include "Core/Economy/VSLAfterPurchaseData.h"
#include "Core/Events/IVSLEventsService.h"

namespace Vostrel {

// The app store didn't sell it.
struct VSLOnPurchaseFailedEvent : IVSLEvent {
  VSLOnPurchaseFailedEvent(VSLPurchaseSource source, VSLPurchaseTrigger trigger) : Source(source), Trigger(trigger) {}
  const VSLPurchaseSource Source;
  const VSLPurchaseTrigger Trigger;
};

}  // namespace Vostrel
