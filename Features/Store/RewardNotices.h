#pragma once

#include "App/Session/RewardData.h"
#include "Core/Dialogs/VSLDialogOf.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// Chips that a coupon brought. They fly to their counter when it closes.
class ClaimCouponDialog : public VSLDialogOf<ClaimCouponData> {
 public:
  static void Describe(Description<ClaimCouponDialog>& d);
  void OnCloseClick() override;
  void PerformBackAction() override { OnCloseClick(); }
  void OnDisabled() override;

 private:
  void Show(const ClaimCouponData& coupon) override;
  Ref<Text> rewardText;
};

// Chips that wait in the inbox.
struct CollectRewardData {
  std::int64_t reward = 0;
  std::int32_t id = 0;  // of the message
};

// Offers such chips. Once the server has granted them, the balance counts up and the dialog closes.
class CollectRewardDialog : public VSLDialogOf<CollectRewardData> {
 public:
  static void Describe(Description<CollectRewardDialog>& d);
  void OnCloseClick() override;
  void PerformBackAction() override { OnCloseClick(); }

 private:
  void Show(const CollectRewardData& data) override;
  void OnClaimed(std::int64_t reward) { _claimed = reward; }
  Routine Collect();

  Ref<Button> collectButton;
  Ref<Text> rewardText, balanceText;
  Ref<Node> balance;  // shown in place of the button once the reward is granted
  Ref<Animator> _pulse;
  std::int32_t _id = 0;
  std::optional<std::int64_t> _claimed;  // once the server has answered; 0: it refused
};

}  // namespace Vostrel
