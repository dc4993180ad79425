/*
 * Finds the layout arranged for a number of items and returns where its nodes stand at that
 * moment.
 */
#include "Core/Views/VSLMultiLayoutComponent.h"

#include "Core/Base/VSLLogger.h"

namespace Vostrel {

FIELDS(VSLLayoutData, &T::ItemCount, &T::Nodes, &T::LayoutName)

const Registered<VSLMultiLayoutComponent> registered;

std::optional<std::vector<Vector3>> VSLMultiLayoutComponent::TryGetLayoutForItemCount(int itemCount) const {
  // The first entry with this count wins; a second one is never reached.
  const auto layout = std::ranges::find(LayoutsOptions, itemCount, &VSLLayoutData::ItemCount);
  if (layout == LayoutsOptions.end()) {
    VSLLogger::LogException(Format("Layout not found for item count {0} in {1}", itemCount, Name()));
    return {};
  }
  std::vector<Vector3> places;
  // Copies, so the result doesn't follow nodes that move later.
  for (const auto& node : layout->Nodes) places.push_back(node->Position());
  return places;
}

FIELDS_OF(Component, VSLMultiLayoutComponent, &T::LayoutsOptions)

}  // namespace Vostrel
