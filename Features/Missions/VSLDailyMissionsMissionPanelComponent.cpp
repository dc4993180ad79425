/*
 * Draws one mission slot and sends the player's clicks on it to the missions' service. The card
 * keeps no copy of the mission: Refresh looks it up in the model by index and type, so those two
 * must be set first, which Initialize does. Clicks start a request, the answer comes back through
 * OnAnswered, and a new mission is then brought in by animation. Progress updates take a separate
 * path and move just the bar until it is full.
 */
#include "Features/Missions/VSLDailyMissionsMissionPanelComponent.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/SoundsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/AnimationUtilities.h"
#include "Core/Helpers/Times.h"
#include "Engine/Data/Format.h"
#include "Engine/Input/Input.h"
#include "Features/Missions/IVSLDailyMissionsService.h"

namespace Vostrel {
namespace {

const Registered<VSLDailyMissionsMissionPanelComponent> registered;

constexpr auto TIMER_TEXT_FORMAT = "Mission refreshes in {0}";
constexpr float kShortWait = 0.35f;  // seconds that need no loader

}  // namespace

void VSLDailyMissionsMissionPanelComponent::Describe(Description<VSLDailyMissionsMissionPanelComponent>& d) {
  using T = VSLDailyMissionsMissionPanelComponent;
  d.Base<VSLBaseMono>().Injected<&T::_dailyMissionsService>();
  d.Fields<&T::_animator, &T::_missionReadyContainer, &T::_missionEmptyContainer, &T::premiumLook, &T::_goldenLock, &T::_loadingContainer,
           &T::claimPanel, &T::_picture, &T::_headlineText, &T::_descriptionText, &T::_timerText, &T::_costText, &T::Rewards,
           &T::_progressBar, &T::_collectButton, &T::_purchaseButton, &T::_toolTip>();
  d.Methods<&T::OnCollectButtonClicked, &T::OnPurchaseMissionButtonClicked, &T::ToolTipButtonClickHandler>();
}

void VSLDailyMissionsMissionPanelComponent::Initialize(std::int32_t index, VSLMissionType type) {
  Init();
  _index = index;
  _type = type;
  premiumLook->SetActive(type == VSLMissionType::Premium);
  Refresh();
}

// ---- Showing

void VSLDailyMissionsMissionPanelComponent::Refresh() {
  const auto* model = _dailyMissionsService->Model();
  const auto* mission = model ? model->Find(_index, _type) : nullptr;
  // Without a model or such a slot the card stays as it was.
  if (!mission) return;
  _missionReadyContainer->SetActive(!mission->IsEmpty());
  _missionEmptyContainer->SetActive(mission->IsEmpty());
  // Has to be set before ShowFinished, which reads this node to decide whether the bar is visible.
  _goldenLock->SetActive(model->IsLocked(_type));
  // Asks the service instead of just hiding the loader, so a refresh in the middle of a request
  // keeps it.
  SetLoader(_dailyMissionsService->IsWaitingFor(_index, _type));
  RefreshOffer();
  _costText->text = std::to_string(model->ExtraMissionPrice(_type).value);
  _picture->sprite = model->PictureOf(mission->type);
  if (mission->IsEmpty()) ShowFinished(false);
  else ShowMission(*mission);
}

void VSLDailyMissionsMissionPanelComponent::RefreshOffer() {
  const auto* model = _dailyMissionsService->Model();
  const bool isOffered = model && model->IsPurchasable(_index, _type);
  // Button and timer take turns: a slot that sells nothing shows when missions refresh.
  _purchaseButton->GetNode().SetActive(isOffered);
  _timerText->GetNode().SetActive(!isOffered);
}

void VSLDailyMissionsMissionPanelComponent::ShowMission(const VSLDailyMissionMissionData& mission) {
  _headlineText->text = mission.title.ToString();
  _descriptionText->text = mission.subtitle.ToString();
  // Hidden first, so that a mission with fewer rewards than the one before leaves no old ones on
  // the card.
  for (const auto& reward : Rewards) reward->GetNode().SetActive(false);
  InitComponentsWithData(Rewards, mission.rewards, true);
  _progressBar->Init(
      {.CurrentAmount = VSLReactiveObject(static_cast<float>(mission.progress)), .MaxAmount = static_cast<float>(mission.cap)});
  ShowFinished(mission.finished);
}

void VSLDailyMissionsMissionPanelComponent::ShowFinished(bool isFinished) {
  _progressBar->GetNode().SetActive(!isFinished && !_goldenLock->IsActive());
  _collectButton->GetNode().SetActive(isFinished);
  _animator->Play(isFinished ? "Ready" : "Idle");
}

void VSLDailyMissionsMissionPanelComponent::AnimateProgress(const VSLDailyMissionsMissionProgressUpdate& update) {
  // With an old progress of 3 and a new one of 5, the bar jumps to 3 and then fills to 5. If that
  // finished the mission, the collect button appears after the filling, not before.
  _progressBar->SetFillImmediate(static_cast<float>(update.old_progress));
  Callback<> filled;
  // The flag is copied into the callback because the update is a reference and may be gone when
  // the bar is full.
  filled.Add(this, [this, isFinished = update.mission.finished] {
    if (isFinished) ShowFinished(true);
  });
  _progressBar->FillTo(static_cast<float>(update.mission.progress), filled);
}

void VSLDailyMissionsMissionPanelComponent::SetTimerText(std::int64_t secondsLeft) {
  _timerText->text = Format(TIMER_TEXT_FORMAT, VSLGeneralUtils::GetTimeFormattedText(secondsLeft, true));
}

void VSLDailyMissionsMissionPanelComponent::SetLoader(bool isShown) { _loadingContainer->SetActive(isShown); }

Routine VSLDailyMissionsMissionPanelComponent::UnlockAsync() {
  co_await PlayState(_animator, "Unlock");
  // The lock and the state Idle or Ready are set from the model once the unlocking has played.
  Refresh();
}

Routine VSLDailyMissionsMissionPanelComponent::BringNew() {
  co_await PlayState(_animator, "Collect");
  // Between the two animations, so the old mission is still seen leaving and the new one is seen
  // arriving. The second Refresh brings the animator from New to Idle or Ready.
  Refresh();
  co_await PlayState(_animator, "New");
  Refresh();
}

// ---- Collecting and buying

void VSLDailyMissionsMissionPanelComponent::OnCollectButtonClicked() {
  Impression("daily_mission", "collect_prizes", "collect");
  // The loader follows what the service says after 0.35 seconds: an answer within 0.2 seconds
  // never shows it, a slower one does until OnAnswered hides it.
  Tween::Call(kShortWait, this, [this] { SetLoader(_dailyMissionsService->IsWaitingFor(_index, _type)); });
  const auto* model = _dailyMissionsService->Model();
  const auto* mission = model ? model->Find(_index, _type) : nullptr;
  // Checked against the model again, as the mission may have changed since the button was shown.
  if (mission && mission->finished) _dailyMissionsService->CollectRequest(_index, _type, ClaimPosition());
}

void VSLDailyMissionsMissionPanelComponent::OnPurchaseMissionButtonClicked() {
  // Touches with more than one finger and clicks during a running purchase are ignored, so one
  // purchase is asked for at a time.
  if (Input::TouchCount() > 1 || _dailyMissionsService->PurchaseInProgress()) return;
  Impression("daily_mission", "inpurchase_bonus_mission", "click");
  Callback<> sent;
  // The loader waits for this callback, so a purchase that doesn't get that far leaves the card as
  // it is.
  sent.Add(this, [this] { SetLoader(true); });
  _dailyMissionsService->TryPurchaseMission(_index, _type, sent);
}

void VSLDailyMissionsMissionPanelComponent::OnAnswered(bool isNew) {
  SetLoader(false);
  if (!isNew) return;
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::GIFT);
  // The animation is for a card that is active; a hidden one takes over the new mission at once.
  if (IsActiveAndEnabled()) StartRoutine(BringNew());
  else Refresh();
}

}  // namespace Vostrel
