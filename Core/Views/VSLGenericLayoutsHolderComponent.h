#pragma once

#include "Core/Base/VSLBaseMono.h"

namespace Vostrel {

// Shows the layout that was made for a count: a row of three stars for 3.
class VSLGenericLayoutsHolderComponent : public VSLBaseMonoOf<int> {
 public:
  using VSLBaseMonoOf::Init;
  // Shows a layout without hiding the one shown before: OnReset does that.
  void Init(int amount) override;
  void OnReset() override;
  static void Describe(Description<VSLGenericLayoutsHolderComponent>& d);

 private:
  std::vector<Ref<Node>> layouts;  // for 1, 2, 3...
  Ref<Node> _currentActiveLayout;
};

}  // namespace Vostrel
