/*
 * Invokes the events that data has bound to a moment, at once or after a delay.
 */
#include "Core/Base/VSLEngineEventsComponent.h"

#include "Core/Base/VSLCoroutineRunner.h"
#include "Core/Helpers/VSLWaits.h"

namespace Vostrel {
namespace {

const Registered<VSLEngineEventsComponent> registered;

}  // namespace

FIELDS(VSLEngineEventWrapper, &T::EngineEvent, &T::DelayBeforeInvoke, &T::InvokeOrder)

void VSLEngineEventsComponent::Run(VSLInvokeOrder moment) {
  // Goes through a copy, since an event may change the hooks while they are run.
  for (const auto& hook : std::vector(hooks)) {
    // One hook can stand for several moments: a value of 3 fires on both OnEnabled and OnDisabled.
    if (!(static_cast<int>(hook.InvokeOrder) & static_cast<int>(moment))) continue;
    if (hook.DelayBeforeInvoke <= 0) {
      hook.EngineEvent.SafeInvoke();
      continue;
    }
    auto later = VSLGeneralUtils::Wait(hook.DelayBeforeInvoke, [event = hook.EngineEvent] { event.SafeInvoke(); });
    const bool isLeaving = moment == VSLInvokeOrder::OnDisabled || moment == VSLInvokeOrder::OnDestroyed;
    // The node is going off or away, so the delayed event is left to the shared runner, which
    // outlasts it.
    if (isLeaving) VSLCoroutineRunner::StartCoroutine(std::move(later));
    else StartRoutine(std::move(later));
  }
}

void VSLEngineEventsComponent::Describe(Description<VSLEngineEventsComponent>& d) {
  d.Base<Component>().Fields<&VSLEngineEventsComponent::hooks>().Methods<&VSLEngineEventsComponent::InvokeAction>();
}

}  // namespace Vostrel
