#pragma once

#include <optional>

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

struct VSLLayoutData {
  int ItemCount = 0;
  std::vector<Ref<Node>> Nodes;  // one for each item
  std::string LayoutName;
  static void Describe(Description<VSLLayoutData>& d);
};

// Places for things, arranged by hand for each number of them.
class VSLMultiLayoutComponent : public Component {
 public:
  std::vector<VSLLayoutData> LayoutsOptions;

  // The places in the world as they are now; none, and a report, when there is no such layout.
  std::optional<std::vector<Vector3>> TryGetLayoutForItemCount(int itemCount) const;
  static void Describe(Description<VSLMultiLayoutComponent>& d);
};

}  // namespace Vostrel
