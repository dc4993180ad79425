#include "App/Dialogs/LevelUpDialog.h"

#include "App/Session/RewardData.h"
#include "Core/Helpers/TextHelper.h"

namespace Vostrel {
namespace {
const Registered<LevelUpDialog> registered;
}

void LevelUpDialog::Describe(Description<LevelUpDialog>& d) {
  d.Base<VSLBaseToaster>().Fields<&LevelUpDialog::levelText, &LevelUpDialog::rewardText>();
  d.Methods<&LevelUpDialog::OnCloseClick>();
}

void LevelUpDialog::Initialize(const Boxed& data) {
  VSLBaseToaster::Initialize(data);
  const auto* levelUp = data.As<LevelUpData>();
  if (!levelUp) return OnCloseClick();
  levelText->text = std::to_string(levelUp->level);
  rewardText->text = TextHelper::CurrencyString(levelUp->coins);
}

}  // namespace Vostrel
