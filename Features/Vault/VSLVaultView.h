#pragma once

#include "Core/Economy/IVSLPurchaseService.h"
#include "Core/Items/VSLBaseItemsContainerView.h"
#include "Core/Items/VSLRewardToolTip.h"
#include "Core/Popups/VSLBasePopup.h"
#include "Core/Views/VSLTimerComponent.h"
#include "Engine/Animation/Tween.h"
#include "Features/Vault/IVSLVaultService.h"

namespace Vostrel {

// A gift that comes on top once the vault holds enough. Until then a press tells what is in it.
class VSLVaultMilestoneComponent : public Component {
 public:
  static void Describe(Description<VSLVaultMilestoneComponent>& d);
  void SetMilestoneData(bool isLocked, const std::vector<VSLItemBaseData>& rewards, bool isOpen);

 private:
  Ref<Node> lockedHolder, reachedHolder;
  Ref<VSLRewardToolTip> toolTip;
  Ref<Button> toolTipButton;
};

// The vault with what it holds, and the button that buys it open. Follows what comes in while it is looked at.
class VSLVaultView : public VSLBasePopup {
 public:
  static void Describe(Description<VSLVaultView>& d);

  void Init(std::shared_ptr<VSLBasePopupData> injectedData) override;
  void OnTablePlayerTurn() override { CloseOnceOpen(); }
  void OnCloseClicked() override;
  void OnCTAButtonClicked();
  void OnHit();     // the hammer has hit the door,
  void OnBroken();  // and has brought it down

 protected:
  void InvokeImpressionEvent(const std::string& impressionName, const std::string& action, bool isView) override;
  void InvokeCloseClickImpressionEvent() override {}

 private:
  void ShowTexts();
  void ShowMilestones();
  // Counts from what the player has seen to what there is now.
  void Fill(std::int64_t seen, std::int64_t shown = 0);
  void ShowProgress(std::int64_t amount);
  void OnProgress(const VSLOnVaultTableProgress& event);
  void OnPurchaseEnded(const VSLOnVaultPurchaseEnded& event);
  Routine Break();

  Ref<IVSLVaultService> _vaultService;
  Ref<IVSLPurchaseService> _purchaseService;
  Ref<Text> _vaultSubtitleLabel, _vaultAmountLabel, _vaultCTAButtonLabel, _progressBarLabel;
  Ref<Button> _vaultCTAButton;
  Ref<Animator> _dialogAnimator;
  Ref<VSLTimerComponent> _timer;
  Ref<Image> _progressBarFillImage, _breakAnimationItem, _breakButtonItem;
  Ref<Node> _benefitsGameObj, _noBenefitsText;
  Ref<VSLBaseItemsContainerView> _benefitsItemsContainer, _rewardsItemsContainer;
  std::vector<Ref<VSLVaultMilestoneComponent>> _milestoneComponents;
  std::vector<Ref<Sprite>> breakItems;  // the hammers, one for each milestone's slot

  VSLVaultData _vaultData;  // a copy, which stays as it is during the break
  Ref<VSLVaultSettings> _settings;
  Tween _filling;
  bool _isBreaking = false;
};

}  // namespace Vostrel
