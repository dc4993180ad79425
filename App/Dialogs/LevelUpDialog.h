#pragma once

#include "Core/Dialogs/VSLBaseToaster.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// A new level and the chips for it. Takes a LevelUpData.
class LevelUpDialog : public VSLBaseToaster {
 public:
  static void Describe(Description<LevelUpDialog>& d);

  void Initialize(const Boxed& data = {}) override;

 private:
  Ref<Text> levelText, rewardText;
};

}  // namespace Vostrel
