/*
 * Declares the popup that ties the balance, the ball, the field and the panels together. Input
 * goes through IsBlocked, except that a press during a fall only speeds the ball up. The service
 * says whether a ball is running, so the view keeps no flag of its own for that.
 */
#pragma once

#include "Core/Items/VSLBaseItemsContainerView.h"
#include "Core/Items/VSLMilestonesProgressBarComponent.h"
#include "Core/Motion/VSLAnimationPlay.h"
#include "Core/Popups/VSLBasePopup.h"
#include "Core/Views/VSLTimerComponent.h"
#include "Features/Pachinko/PachinkoField.h"
#include "Features/Pachinko/PachinkoGuides.h"
#include "Features/Pachinko/VSLPachinkoBalanceView.h"
#include "Features/Pachinko/VSLPachinkoBall.h"

namespace Vostrel {

// The board: the player chooses a hole, the ball finds its way, and what it gave is collected when he leaves.
class VSLPachinkoBoardView : public VSLBasePopup {
 public:
  static void Describe(Description<VSLPachinkoBoardView>& d);
  using VSLBasePopup::Init;
  void Init(std::shared_ptr<VSLBasePopupData> data) override;
  void OpenToDirectPage(const std::string& pageID) override;
  bool ClosePage(const std::string& pageID) override;
  void OnRelogin() override;

  void OnBallDropButtonPressed(std::int32_t hole);
  // Needs no check for a running ball, since each fall starts by setting the speed back to 1.
  void OnFieldPressed() { ballComponent->Hurry(); }
  void OnHowToGetPanelButtonPressed(bool isOpen);
  void OnInfoPanelButtonPressed(bool isOpen) override;
  void OnCloseClicked() override;

 protected:
  void OnPopupClosed() override;

 private:
  // True also before Init has finished and during the short blocks that the view sets itself.
  bool IsBlocked() const { return _pachinkoService->IsBallRunning() || !IsInitialized || IsUIBlocked(); }
  void InitField();
  void ShowBumpers();
  // isGranted is the server's word on the run and may still be open when this is called.
  Task<> PlayFall(VSLPachinkoSeedKey key, std::optional<VSLPachinkoBallAnimationData> clip, Task<bool> isGranted);
  Task<> UndoHitsUnless(Task<bool> isGranted);
  void OnBallMoved(Vector2 position);
  void OnBumperHit(std::int32_t index, Task<bool> isGranted);
  void OnBallRunComplete(std::int32_t bucket);
  Routine ShowHowToGet(bool isOpen);
  void TellOfCollectPanel(const std::string& action);
  void OnCollectPressed();
  // Returns true only to the call that handed the rewards over.
  bool TakeRewards();

  Ref<IVSLPachinkoService> _pachinkoService;
  Ref<IVSLPhysicalFeedbackService> _physicalFeedback;
  Ref<IVSLItemsService> _itemsService;

  Ref<VSLPachinkoBalanceView> balanceView;
  Ref<VSLPachinkoHowToGetInfo> howToPanel;
  Ref<VSLGamePachinkoBallComponent> ballComponent;
  Ref<Node> field, balls;
  Ref<VSLMilestonesProgressBarComponent> rewardProgressBarComponent;
  Ref<VSLBaseItemsContainerView> totalRewardsContainerView;
  // May be missing on a board, so it is tested before use.
  Ref<VSLPachinkoFtueSequencerComponent> ftueSequencerComponent;
  Ref<Animator> _BallDropButtonsAnimator;
  Ref<VSLBaseCollectItemsPanel> collectRewardsPanel;
  Ref<VSLTimerComponent> timer;
  float _delayBeforeOpenHowToGetPanel = 0.13f;
  std::string _stateNameWaveLight = "wave_light";

  // The place in these two lists is the index that a recorded hit or a run's end bucket refers to,
  // so the order matters.
  std::vector<Ref<VSLPachinkoBonusBumperComponent>> _bumpers;
  std::vector<Ref<VSLPachinkoRewardBucketComponent>> _buckets;
  std::vector<Ref<PachinkoPeg>> _pegs;
  std::shared_ptr<VSLItemsDataAggregated> _rewards;
  // Never goes back to false in this class: one view collects once.
  bool _isAlreadyCollected = false;
};

}  // namespace Vostrel
