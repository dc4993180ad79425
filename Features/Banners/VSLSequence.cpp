/*
 * Plays the steps found among a node's components in their order, and puts items under the node of
 * a container.
 */
#include "Features/Banners/VSLSequence.h"

namespace Vostrel {
namespace {

const Registered<VSLSequence, VSLContainer> registered;

}  // namespace

FIELDS_OF(Component, VSLSequenceAction, &T::waitTillDone)

void VSLSequence::Describe(Description<VSLSequence>& d) { d.Base<Component>().Methods<&VSLSequence::Play>(); }

void VSLContainer::Describe(Description<VSLContainer>& d) { d.Base<Component>().Optional<&VSLContainer::ItemsHolder>(); }

Task<> VSLSequence::Run() {
  // Collected before the first one runs, as a step may change or destroy the node.
  std::vector<Ref<VSLSequenceAction>> steps;
  for (const auto& component : GetNode().Components()) {
    if (auto* step = dynamic_cast<VSLSequenceAction*>(component.get())) steps.emplace_back(step);
  }
  for (const auto& step : steps) {
    if (!step) co_return;
    // Read before Run, since a step such as VSLActionCloseDialog may take itself away with the
    // popup.
    const bool waits = step->waitTillDone;
    const auto running = step->Run();
    if (waits) co_await running;
  }
}

void VSLContainer::SetItem(Node* item) {
  _item = item;
  if (item) item->SetParent(ItemsHolder ? ItemsHolder.Get() : &GetNode());
}

void VSLContainer::ResetItemPosition() {
  if (_item) _item->SetLocalPosition({});
}

}  // namespace Vostrel
