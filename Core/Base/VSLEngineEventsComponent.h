#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"
#include "Engine/UI/Event.h"

namespace Vostrel {

// Moments in the life of a node, as flags.
ENUMERATION(VSLInvokeOrder, OnEnabled = 1, OnDisabled = 2, OnInvoke = 4, OnDestroyed = 8)

struct VSLEngineEventWrapper {
  Event<> EngineEvent;
  float DelayBeforeInvoke = 0;  // seconds
  VSLInvokeOrder InvokeOrder{};
  static void Describe(Description<VSLEngineEventWrapper>& d);
};

// Does what data binds to the moments of its node's life:
//   <VSLEngineEventsComponent><hooks><item InvokeOrder="OnEnabled" EngineEvent="shine.Play"/></hooks></VSLEngineEventsComponent>
class VSLEngineEventsComponent : public Component {
 public:
  std::vector<VSLEngineEventWrapper> hooks;

  void InvokeAction() { Run(VSLInvokeOrder::OnInvoke); }
  void OnEnabled() override { Run(VSLInvokeOrder::OnEnabled); }
  void OnDisabled() override { Run(VSLInvokeOrder::OnDisabled); }
  void OnDestroyed() override { Run(VSLInvokeOrder::OnDestroyed); }
  static void Describe(Description<VSLEngineEventsComponent>& d);

 private:
  void Run(VSLInvokeOrder moment);
};

}  // namespace Vostrel
