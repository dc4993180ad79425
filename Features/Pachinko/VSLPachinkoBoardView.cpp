/*
 * Runs the board from opening to collecting. A press on a hole asks the service for a run, and the
 * service calls back PlayFall, which plays the ball while the server's answer may still be
 * pending. Bumper hits and peg touches are shown during the fall, but the bucket and its prize
 * wait until the run is granted. What was won gathers in _rewards, and TakeRewards hands it over
 * at most once, whichever way the board is left.
 */
#include "Features/Pachinko/VSLPachinkoBoardView.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Flights/RewardAnimationManager.h"
#include "App/Screens/Loading.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Items/IVSLItemsService.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Sound/Sound.h"

namespace Vostrel {
namespace {

const Registered<VSLPachinkoBoardView> registered;

constexpr float kBetweenDrops = 0.1f;
constexpr float kThump = 10;  // how far the board jumps as a ball lands
constexpr auto kHowToGet = "how_to_get", kCollect = "collect_reward_popup";

// Inactive parts are included so that a hidden one doesn't shift the indexes of those after it.
// Buckets and bumpers are later picked by their place in these lists.
template <class T>
std::vector<Ref<T>> Parts(const Node& field) {
  std::vector<Ref<T>> parts;
  for (T* part : field.GetAllInChildren<T>(Inactive::Included)) parts.emplace_back(part);
  return parts;
}

}  // namespace

void VSLPachinkoBoardView::Describe(Description<VSLPachinkoBoardView>& d) {
  using T = VSLPachinkoBoardView;
  d.Base<VSLBasePopup>().Injected<&T::_pachinkoService, &T::_physicalFeedback, &T::_itemsService>();
  d.Fields<&T::balanceView, &T::howToPanel, &T::ballComponent, &T::field, &T::balls, &T::rewardProgressBarComponent,
           &T::totalRewardsContainerView, &T::_BallDropButtonsAnimator, &T::collectRewardsPanel, &T::timer,
           &T::_delayBeforeOpenHowToGetPanel, &T::_stateNameWaveLight>();
  d.Optional<&T::ftueSequencerComponent>();
  d.Methods<&T::OnBallDropButtonPressed, &T::OnFieldPressed, &T::OnHowToGetPanelButtonPressed>();
}

// ---- Opening

void VSLPachinkoBoardView::Init(std::shared_ptr<VSLBasePopupData> data) {
  VSLBasePopup::Init(std::move(data));
  // The session is reset before its rewards are fetched, so that _rewards belongs to the new
  // session. The totals view and the collect panel are given this same object.
  _pachinkoService->ResetPachinkoSession();
  _rewards = _pachinkoService->GetPachinkoSessionRewardsAggregating();
  balanceView->Init(_pachinkoService->GetPachinkoBallsAmount());
  rewardProgressBarComponent->Init(_pachinkoService->GetPachinkoRewardProgressBar());
  totalRewardsContainerView->Init(_rewards);
  timer->Init(_pachinkoService->GetFeatureData().EndTimestampUTC);
  if (const auto flights = RewardAnimationManager::Instance()) flights->SetCounter(VSLCurrency::balls, *balls);
  InitField();
  // The tutorial has its own step that plays the light on the drop buttons, so here it starts only
  // without the tutorial.
  if (_pachinkoService->IsShowFtue() && ftueSequencerComponent) ftueSequencerComponent->Begin();
  else _BallDropButtonsAnimator->Play(_stateNameWaveLight);
}

void VSLPachinkoBoardView::InitField() {
  _bumpers = Parts<VSLPachinkoBonusBumperComponent>(*field);
  _buckets = Parts<VSLPachinkoRewardBucketComponent>(*field);
  _pegs = Parts<PachinkoPeg>(*field);
  ShowBumpers();
  // Fresh feature data sets up the bumpers again, while the buckets are set up only once, here.
  _pachinkoService->OnFeatureDataFetched.Add(this, &VSLPachinkoBoardView::ShowBumpers);
  InitComponentsWithData(_buckets, _pachinkoService->GetFeatureData().Buckets);
  for (const auto& bucket : _buckets) bucket->SetMultiplier(balanceView->Multiplier());
  ballComponent->Moved.Add(this, &VSLPachinkoBoardView::OnBallMoved);
}

void VSLPachinkoBoardView::ShowBumpers() { InitComponentsWithData(_bumpers, _pachinkoService->GetFeatureData().BumpersProgress); }

// ---- A drop

void VSLPachinkoBoardView::OnBallDropButtonPressed(std::int32_t hole) {
  // Has to come before IsBlocked, which is also true while a ball runs. A second press on a hole
  // thus hurries the ball instead of being lost.
  if (_pachinkoService->IsBallRunning()) return OnFieldPressed();
  if (IsBlocked()) return;
  StartRoutine(BlockUiForSeconds(kBetweenDrops));
  const auto balls = _pachinkoService->GetPachinkoBallsAmount().ReactiveValue();
  // With 3 balls and x5 chosen, the multiplier falls to the last offer that fits, and nothing is
  // dropped by this press. With no balls the multiplier stays as it is.
  if (balls < balanceView->Multiplier().ReactiveValue()) {
    if (balls > 0) balanceView->TrySetClosestMultiplier();
    return _pachinkoService->CheckOutOfBallsScenario();
  }
  _BallDropButtonsAnimator->Play("still");
  VSLLogger::Log(Format("OnBallDropButtonPressed ballIndex: {0}", hole));
  _pachinkoService->TryRunPachinko(hole, balanceView->Multiplier().ReactiveValue(),
                                   [self = Ref(this)](auto... fall) { return self->PlayFall(std::move(fall)...); });
}

// Plays one run from the hole to the prize. The fall doesn't wait for isGranted, so a refusal can
// come before or after the landing, and both cases end without a prize.
Task<> VSLPachinkoBoardView::PlayFall(VSLPachinkoSeedKey key, std::optional<VSLPachinkoBallAnimationData> clip, Task<bool> isGranted) {
  co_await EndWith(this);
  VSLLogger::Log("OnRunPachinkoResponse seedKeyData: " + key.ToString());
  const auto* hole = field->FindDescendant(Format("hole{0}", key.StartIndex));
  if (!hole) co_return VSLLogger::LogException(Format("The board has no hole {0}", key.StartIndex));
  if (auto* animator = hole->Get<Animator>()) animator->SetTrigger("Drop");
  Sound::Play("pachinko_drop");
  _physicalFeedback->PerformHapticFeedback(_pachinkoService->GetFeatureData().ConfigData->HapticsData.Press);
  // Copied now because key is moved into Run below, and the index is still needed after the
  // landing.
  const auto bucket = key.EndBucketIndex;
  Callback<std::int32_t> onBumperHit;
  onBumperHit.Add(this, [this, isGranted](std::int32_t index) { OnBumperHit(index, isGranted); });
  // Isn't awaited: it watches the answer beside the fall, so the bumpers can be put right while
  // the ball is still in the air.
  UndoHitsUnless(isGranted);
  co_await ballComponent->Run(
      {std::move(key), std::move(clip), hole->AnchoredPosition(), balanceView->Multiplier().ReactiveValue(), onBumperHit});
  // The loading screen appears only if the ball has landed before the answer came.
  if (!isGranted.IsDone()) {
    const Loading loading;
    co_await isGranted;
  }
  // Stands before the check of the result, so the buttons light up again after a refused run too.
  _BallDropButtonsAnimator->Play(_stateNameWaveLight);
  if (!isGranted.Result()) co_return;
  OnBallRunComplete(bucket);
  // A bucket index outside the board skips the flight of the prize. The landing itself has already
  // been shown by OnBallRunComplete, which checks the index for its own use.
  if (bucket < 0 || bucket >= std::ssize(_buckets)) co_return;
  // Won balls fly to the ball counter, and other prizes to the totals.
  const bool isBall = _buckets[bucket]->Gives(VSLItemType::PachinkoBalls);
  co_await _buckets[bucket]->SendPrize(&GetNode(), isBall ? balls : Ref(&totalRewardsContainerView->GetNode()));
}

// Hits are shown before the server has agreed to the run. If it refuses, the bumpers are set up
// again from the feature data.
Task<> VSLPachinkoBoardView::UndoHitsUnless(Task<bool> isGranted) {
  co_await EndWith(this);
  if (!co_await isGranted) ShowBumpers();
}

void VSLPachinkoBoardView::OnBallMoved(Vector2 position) {
  // Doesn't stop at the first peg touched, because each peg keeps its own touched state and has to
  // hear of every position.
  for (const auto& peg : _pegs) {
    if (peg->Feel(position)) Sound::Play("pachinko_peg");
  }
}

void VSLPachinkoBoardView::OnBumperHit(std::int32_t index, Task<bool> isGranted) {
  if (index < 0 || index >= std::ssize(_bumpers)) return VSLLogger::LogException(Format("There is no bumper {0}", index));
  _bumpers[index]->PlayBumperHit(balanceView->Multiplier().ReactiveValue(), isGranted);
  Sound::Play("pachinko_bumper");
}

void VSLPachinkoBoardView::OnBallRunComplete(std::int32_t bucket) {
  if (bucket >= 0 && bucket < std::ssize(_buckets)) _buckets[bucket]->OnHit();
  Tween::ShakePosition(*field, 0.25f, {.strength = {0, kThump, 0}});
  Sound::Play("pachinko_win");
  _physicalFeedback->PerformHapticFeedback(_pachinkoService->GetFeatureData().ConfigData->HapticsData.BallDropEnd);
}

// ---- Panels

void VSLPachinkoBoardView::OpenToDirectPage(const std::string& pageID) {
  // The panel gets its data before the base class opens the page.
  if (pageID == kHowToGet) howToPanel->InitAndShow(_pachinkoService->GetPachinkoHowToGetBallsData());
  VSLBasePopup::OpenToDirectPage(pageID);
}

bool VSLPachinkoBoardView::ClosePage(const std::string& pageID) {
  if (pageID == kHowToGet) howToPanel->Hide(false);
  VSLBasePopup::ClosePage(pageID);
  return true;
}

void VSLPachinkoBoardView::OnHowToGetPanelButtonPressed(bool isOpen) {
  if (!IsBlocked()) StartRoutine(ShowHowToGet(isOpen));
}

Routine VSLPachinkoBoardView::ShowHowToGet(bool isOpen) {
  // The UI stays blocked during the delay, so a second press can't start another opening or
  // closing.
  co_await BlockUiForSeconds(_delayBeforeOpenHowToGetPanel);
  if (isOpen) OpenToDirectPage(kHowToGet);
  else ClosePage(kHowToGet);
}

void VSLPachinkoBoardView::OnInfoPanelButtonPressed(bool isOpen) {
  if (!IsBlocked()) SetInfoPanel(isOpen);
}

// ---- Collecting

void VSLPachinkoBoardView::OnCloseClicked() {
  // One click undoes one layer. An open how-to or info panel is hidden first. Then, if there are
  // rewards not yet collected, the first click opens the collect panel and the next one collects.
  // With nothing left to collect, the board closes.
  if (IsBlocked()) return;
  for (auto* panel : {static_cast<VSLBaseGenericView*>(howToPanel.Get()), dynamic_cast<VSLBaseGenericView*>(infoPanel.Get())}) {
    if (panel && panel->IsPanelActive()) return panel->Hide(false);
  }
  if (_isAlreadyCollected || _rewards->Rewards.empty()) return VSLBasePopup::OnCloseClicked();
  if (collectRewardsPanel->GetNode().IsActive()) return OnCollectPressed();
  collectRewardsPanel->GetNode().SetActive(true);
  collectRewardsPanel->Init(_rewards, {this, &VSLPachinkoBoardView::OnCollectPressed});
  TellOfCollectPanel("open");
}

void VSLPachinkoBoardView::TellOfCollectPanel(const std::string& action) {
  Impression(FeatureName(), kCollect, action,
             {{VSLDataKey::event_type, "impression_view"}, {VSLDataKey::data, Boxed(_rewards->ToString())}});
}

void VSLPachinkoBoardView::OnCollectPressed() {
  // Only the call that really collects goes on, so a second press neither reports nor closes
  // again.
  if (!TakeRewards()) return;
  Impression(FeatureName(), kCollect, "click");
  TellOfCollectPanel("close");
  VSLBasePopup::OnCloseClicked();
}

bool VSLPachinkoBoardView::TakeRewards() {
  // The exchange comes first and sets the flag on the very first call, so every later call returns
  // false whatever the other two checks say.
  if (std::exchange(_isAlreadyCollected, true) || !_rewards || !_pachinkoService->IsAnythingToCollect()) return false;
  if (!_rewards->Rewards.empty()) _itemsService->RewardsClaimed(*_rewards);
  _pachinkoService->SendCollectedRewardsUpdate();
  return true;
}

// A new login has credited what was won, so the board must not give it again.
void VSLPachinkoBoardView::OnRelogin() {
  // With the flag set, TakeRewards does nothing when the popup closes, and a click on close skips
  // the collect panel.
  _isAlreadyCollected = true;
  VSLBasePopup::OnRelogin();
}

// What was won is collected also when the event ends, or something else takes the screen.
void VSLPachinkoBoardView::OnPopupClosed() {
  // After OnCollectPressed this call finds the flag set and gives nothing twice.
  TakeRewards();
  VSLBasePopup::OnPopupClosed();
}

}  // namespace Vostrel
