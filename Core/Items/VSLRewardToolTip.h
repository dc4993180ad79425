#pragma once

#include "Core/Items/VSLBaseItemView.h"
#include "Core/Views/VSLBaseTooltip.h"

namespace Vostrel {

// Lists what a multi item holds.
class VSLRewardToolTip : public VSLBaseTooltip {
 public:
  static void Describe(Description<VSLRewardToolTip>& d);
  using VSLBaseTooltip::Init;
  void Init(const VSLItemBaseData& item);  // ignores anything but a multi item
  void Init(const std::vector<VSLItemBaseData>& items);
  void SetItems(const std::vector<VSLItemBaseData>& items);
  void TryShow() override;

 private:
  std::vector<Ref<VSLBaseItemView>> itemsView;
  std::size_t _numOfAvailableRewards = 0;
};

}  // namespace Vostrel
