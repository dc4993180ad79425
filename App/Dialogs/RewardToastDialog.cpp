/*
 * Fills a toast from pushed data: two texts, and a view of the first item if there is one.
 */
#include "App/Dialogs/RewardToastDialog.h"

namespace Vostrel {
namespace {
const Registered<RewardToastDialog> registered;
}

FIELDS_OF(VSLBaseToaster, RewardToastDialog, &T::titleText, &T::subtitleText, &T::rewardView)

void RewardToastDialog::Show(const VSLItemsPushData& push) {
  const auto* item = push.items.empty() ? nullptr : &push.items.front();
  VSLLogger::Log(Format("VSLRewardToastDialog Initialize with data: {0} {1} {2} {3}", push.title, push.subtitle,
                        item ? item->ItemAmount : 0, item ? EnumName(item->ItemType) : "none"));
  titleText->text = push.title;
  subtitleText->text = push.subtitle;
  // With no item the node is hidden and Init is skipped, since there is nothing to hand it.
  rewardView->GetNode().SetActive(item);
  if (item) rewardView->Init(*item);
}

}  // namespace Vostrel
