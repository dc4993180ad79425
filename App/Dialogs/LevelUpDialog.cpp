/*
 * Fills the level-up toaster, with the level as a plain number and the coins as text formatted by
 * TextHelper, each time it is shown.
 */
#include "App/Dialogs/LevelUpDialog.h"

#include "Core/Helpers/TextHelper.h"

namespace Vostrel {
namespace {
const Registered<LevelUpDialog> registered;
}

void LevelUpDialog::Describe(Description<LevelUpDialog>& d) {
  d.Base<VSLBaseToaster>().Fields<&LevelUpDialog::levelText, &LevelUpDialog::rewardText>();
}

void LevelUpDialog::Show(const LevelUpData& levelUp) {
  levelText->text = std::to_string(levelUp.level);
  rewardText->text = TextHelper::CurrencyString(levelUp.coins);
}

}  // namespace Vostrel
