/*
 * Describes the base component and sends its impressions to the injected events service. Init
 * fills that service, so it has to run before the first impression.
 */
#include "Core/Base/VSLBaseMono.h"

#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {

void VSLBaseMono::Describe(Description<VSLBaseMono>& d) {
  d.Base<Component>().Fields<&VSLBaseMono::analyticsArgs>().Injected<&VSLBaseMono::EventsService>();
}

void VSLBaseMono::Init() { InitializeServices(*this); }

void VSLBaseMono::InvokeImpressionEvent(const std::string& impressionName, const std::string& action, bool isView) {
  // Without names from the template the feature is empty, but the event is still sent.
  const std::string feature = analyticsArgs.empty() ? "" : analyticsArgs.front();
  InvokeImpressionEvent(VSLOnBaseImpressionEvent(isView, feature, impressionName, action));
}

void VSLBaseMono::InvokeImpressionEvent(const VSLOnBaseImpressionEvent& event) { EventsService->InvokeVSLEvent(event); }

}  // namespace Vostrel
