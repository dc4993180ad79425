#pragma once

#include "Core/Economy/VSLCurrencyView.h"
#include "Core/Items/VSLBaseItemView.h"
#include "Core/Motion/VSLFillTween.h"
#include "Core/Views/VSLTooltipComponent.h"
#include "Engine/UI/Button.h"
#include "Features/Missions/VSLDailyMissionsModel.h"

namespace Vostrel {

class IVSLDailyMissionsService;

// A mission, or an empty slot, as the model has it. Its animator has the states Idle, Ready (it can be collected),
// Collect, New and Unlock.
class VSLDailyMissionsMissionPanelComponent : public VSLBaseMono {
 public:
  void Initialize(std::int32_t index, VSLMissionType type);
  void Refresh();
  void RefreshOffer();  // only whether an empty slot sells an extra mission
  void OnAnswered(bool isNew);
  void AnimateProgress(const VSLDailyMissionsMissionProgressUpdate& update);
  void SetTimerText(std::int64_t secondsLeft);
  void SetLoader(bool isShown);
  Routine UnlockAsync();
  // Where the mission's rewards begin to fly.
  Vector3 ClaimPosition() const { return claimPanel->Position(); }
  std::ptrdiff_t RewardSlots() const { return std::ssize(Rewards); }
  Node& RewardNode(std::size_t index) const { return Rewards.at(index)->GetNode(); }

  Callback<VSLGenericTooltipComponent&> OnToolTipButtonClicked;
  static void Describe(Description<VSLDailyMissionsMissionPanelComponent>& d);

 private:
  void ShowMission(const VSLDailyMissionMissionData& mission);
  void ShowFinished(bool isFinished);
  void OnCollectButtonClicked();
  void OnPurchaseMissionButtonClicked();
  void ToolTipButtonClickHandler() { OnToolTipButtonClicked.SafeInvoke(*_toolTip); }
  Routine BringNew();

  std::int32_t _index = 0;
  VSLMissionType _type = VSLMissionType::Regular;
  Ref<IVSLDailyMissionsService> _dailyMissionsService;

  Ref<Animator> _animator;
  Ref<Node> _missionReadyContainer, _missionEmptyContainer, premiumLook, _goldenLock, _loadingContainer, claimPanel;
  Ref<Image> _picture;
  Ref<Text> _headlineText, _descriptionText, _timerText, _costText;
  std::vector<Ref<VSLBaseItemView>> Rewards;
  Ref<VSLFillTween> _progressBar;
  Ref<Button> _collectButton, _purchaseButton;
  Ref<VSLGenericTooltipComponent> _toolTip;
};

}  // namespace Vostrel
