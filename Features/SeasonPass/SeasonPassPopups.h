#pragma once

#include "Core/Items/VSLBaseItemsContainerView.h"
#include "Core/Popups/VSLBasePopup.h"
#include "Features/Missions/IVSLSeasonPassService.h"

namespace Vostrel {

// Closes the season's popups: the pass was bought, or the season is over.
struct VSLSeasonPassClosePopupsEvent : IVSLEvent {};

struct VSLSeasonPassPurchasePopupData : VSLBasePopupData {
  VSLPurchaseTrigger Trigger = VSLPurchaseTrigger::season_pass;
};

struct VSLSeasonPassEndedPopupData : VSLBasePopupData {
  std::vector<VSLItemBaseData> Rewards;
};

class SeasonPassPopup : public VSLBasePopup {
 public:
  using VSLBasePopup::Init;
  void Init(std::shared_ptr<VSLBasePopupData> data) override;
  static void Describe(Description<SeasonPassPopup>& d);

 protected:
  // `button` is disabled until the app store has answered.
  Task<> BuyPass(VSLPurchaseTrigger trigger, Ref<Button> button);

  Ref<IVSLSeasonPassService> _seasonPassService;
};

// The prizes of the reached milestones. A player without the pass also sees what it would add.
class VSLSeasonPassCollectPopup : public SeasonPassPopup {
 public:
  void Init(std::shared_ptr<VSLBasePopupData> data) override;
  void OnCloseClicked() override;
  static void Describe(Description<VSLSeasonPassCollectPopup>& d);

 private:
  void ShowPrizes();
  void OnCollectPrizesClicked() { Collect(); }
  void OnPurchaseClicked() { BuyPass(VSLPurchaseTrigger::collect_rewards, purchaseButton); }
  Task<> Collect();

  Ref<Node> freeRewards, premiumRewards, lockIcon;
  Ref<VSLBaseItemsContainerView> freeRewardsLayout, premiumRewardsLayout;
  Ref<Button> collectPrizesButton, purchaseButton;
  Ref<Text> buyPassText, mainSubtitleText, claimAndEarnText;
};

// Sells the pass.
class VSLSeasonPassPurchasePopup : public SeasonPassPopup {
 public:
  void Init(std::shared_ptr<VSLBasePopupData> data) override;
  static void Describe(Description<VSLSeasonPassPurchasePopup>& d);

 private:
  void OnCTAButtonClicked();

  Ref<Node> now, ahead;  // each is hidden when it has no prizes
  Ref<VSLBaseItemsContainerView> rewardsContainer, rewardsAhead;
  Ref<Button> ctaButton;
  Ref<Text> ctaButtonLabel;
};

// What the last season has left for the player.
class VSLSeasonPassEndedPopup : public SeasonPassPopup {
 public:
  void Init(std::shared_ptr<VSLBasePopupData> data) override;
  static void Describe(Description<VSLSeasonPassEndedPopup>& d);

 protected:
  void OnPopupClosed() override;

 private:
  Ref<VSLBaseItemsContainerView> rewardsRoot;
};

}  // namespace Vostrel
