#pragma once

#include "App/Session/RewardData.h"
#include "Core/Dialogs/VSLBaseToaster.h"
#include "Core/Dialogs/VSLDialogOf.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// A new level and the chips for it.
class LevelUpDialog : public VSLDialogOf<LevelUpData, VSLBaseToaster> {
 public:
  static void Describe(Description<LevelUpDialog>& d);

 private:
  void Show(const LevelUpData& levelUp) override;
  Ref<Text> levelText, rewardText;
};

}  // namespace Vostrel
