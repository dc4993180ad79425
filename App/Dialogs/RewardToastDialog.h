#pragma once

#include "Core/Dialogs/VSLBaseToaster.h"
#include "Core/Items/VSLBaseItemView.h"
#include "Core/Items/VSLItemsPushData.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// Chips or other goods that the server gave the player. Takes a VSLItemsPushData and shows its first item.
class RewardToastDialog : public VSLBaseToaster {
 public:
  static void Describe(Description<RewardToastDialog>& d);
  void Initialize(const Boxed& data = {}) override;

 private:
  Ref<Text> titleText, subtitleText;
  Ref<VSLBaseItemView> rewardView;
};

}  // namespace Vostrel
