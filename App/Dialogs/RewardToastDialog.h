#pragma once

#include "Core/Dialogs/VSLBaseToaster.h"
#include "Core/Dialogs/VSLDialogOf.h"
#include "Core/Items/VSLBaseItemView.h"
#include "Core/Items/VSLItemsPushData.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// Chips or other goods that the server gave the player. Shows the first item.
class RewardToastDialog : public VSLDialogOf<VSLItemsPushData, VSLBaseToaster> {
 public:
  static void Describe(Description<RewardToastDialog>& d);

 private:
  void Show(const VSLItemsPushData& push) override;
  Ref<Text> titleText, subtitleText;
  Ref<VSLBaseItemView> rewardView;
};

}  // namespace Vostrel
