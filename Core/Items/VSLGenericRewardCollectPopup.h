#pragma once

#include "Core/Items/VSLBaseItemsContainerView.h"
#include "Core/Items/VSLRewardCollectPopupData.h"
#include "Core/Popups/VSLBasePopup.h"

namespace Vostrel {

// Rewards for the player to collect. With a collect button it stays until they are claimed.
class VSLGenericRewardCollectPopup : public VSLBasePopupOf<VSLRewardCollectPopupData> {
 public:
  static void Describe(Description<VSLGenericRewardCollectPopup>& d);
  using VSLBasePopupOf::Init;
  void Init(std::shared_ptr<VSLBasePopupData> popupData) override;

 protected:
  std::string FeatureName() const override { return "rewards"; }
  std::string ImpressionName() const override { return "panding_reward"; }

 private:
  void SetTexts();

  Ref<VSLBaseItemsContainerView> itemsContainerView;
  Ref<VSLTextComponent> subTitleText;
};

}  // namespace Vostrel
