/*
 * Runs the pachinko event: it fetches the state, loads the list of recorded falls, takes drops and
 * claims what was won. Fetch fills _featureData and LoadRuns makes the run logic, and both must
 * succeed before the event is set running. A drop then goes from TryRunPachinko through Drop to
 * the run logic, which calls back into PlayFall for the animation and OnServerResponse for the
 * reply. The reply is stored without telling the views, and Drop publishes it after the landing.
 * _isBallRunning guards this stretch against second drops, fresh states and balance changes.
 */
#include "Features/Pachinko/VSLPachinkoService.h"

#include "App/AppManager.h"
#include "App/Dialogs/ErrorNotice.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Helpers/GrowingPause.h"
#include "Core/Services/ServerTimeService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Core/Tutorials/VSLFtueStateManager.h"
#include "Features/Banners/IVSLBannersService.h"
#include "Features/Offers/OutOfCurrencyService.h"

namespace Vostrel {
namespace {

constexpr float kForPrize = 1.5f;  // an event that is over stays until the player has seen what the ball gave

std::shared_ptr<VSLItemsDataAggregated> NewSession() {
  return std::make_shared<VSLItemsDataAggregated>(std::vector<VSLItemBaseData>(), std::vector{VSLItemType::PachinkoBalls});
}

}  // namespace

void VSLPachinkoService::Describe(Description<VSLPachinkoService>& d) {
  using T = VSLPachinkoService;
  d.Base<VSLBaseService>().Implements<IVSLPachinkoService>().Implements<IVSLRewardsClaimer>();
  d.Injected<&T::_httpService, &T::_eventsService, &T::_popupService, &T::_factoryService, &T::_dynamicActionsService>();
}

void VSLPachinkoService::Start() {
  _rewards = NewSession();
  _event.Ended.Add(this, [this] {
    // Without run logic IsReady is false, and the next event has to load its own manifest and
    // bucket count.
    _runLogic = nullptr;
    _isBallRunning = false;  // a log-out ends a drop halfway
  });
  _event.FetchWhileOn(FEATURE_NAME, [this] { return Fetch(); });
  _event.FetchAgain();  // the login was before this service
  _eventsService->AddEventListener(this, &VSLPachinkoService::OnCurrencyChanged);
  _eventsService->AddEventListener(this, &VSLPachinkoService::OnPopupOpened);
  _eventsService->AddEventListener(this, &VSLPachinkoService::OnPopupClosed);
  OnInitComplete();
}

// ---- The event

Task<bool> VSLPachinkoService::Fetch() {
  co_await EndWith(this);
  auto state =
      co_await _httpService->SendHttpRequestAsync<VSLPachinkoFeatureResponseBody>({.Path = {FEATURE_NAME, "state"}, .MayBeMissing = true});
  // Config() and the progress bar are dereferenced without a check later on, so a state that lacks
  // them is refused here, before it can replace the one in use.
  if (!state || state->ErrorData || !state->ConfigData || !state->PromoBar || state->Buckets.empty()) {
    VSLLogger::Log("There is no state of the pachinko board");
    co_return false;
  }
  // This is asked after the request and not before it, since a drop may begin while the state is
  // on its way.
  if (_isBallRunning) co_return true;  // the drop's answer is newer than this state
  const auto secondsLeft = (state->EndTimestampUTC - ServerTimeService::CurrentServerDateTime()).TotalSeconds();
  state->MirrorBuckets();
  // The progress arrives apart from the bar. It has to be joined to it before the bar is copied
  // into _promoBar below.
  state->PromoBar->ProgressData = state->PromoBarProgress;
  _featureData = std::move(*state);
  _promoBar = *_featureData.PromoBar;
  VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::balls, _featureData.BallsBalance);
  OnFeatureDataFetched.SafeInvoke();
  // An event that is over still has its last state stored and announced, but its recordings are
  // not loaded.
  if (secondsLeft <= 0) {
    _event.End();
    co_return false;
  }
  // The recordings come before RunUntil, as a board without run logic could not take a drop.
  if (!co_await LoadRuns()) co_return false;
  const auto [bundle, board] = SplitAssetPath(Config().BoardData.ScreenAssetName);
  _event.RunUntil({.bundle_name = bundle,
                   .bundle_version = Config().PachinkoBundleVersion,
                   .dialog_name = board,
                   .icon_name = SplitAssetPath(Config().WidgetData.widget_prefab).second},
                  _featureData.EndTimestampUTC);
  co_return true;
}

Task<bool> VSLPachinkoService::LoadRuns() {
  co_await EndWith(this);
  // The manifest is loaded once for an event, while the next result is renewed with each state
  // that gets this far.
  if (!_runLogic) {
    auto runs = co_await _factoryService->RequestJsonAsset<VSLPachinkoRunsManifest>(
        {Config().AnimationBundleName, Config().ManifestAssetName, Config().AnimationsBundleVersion});
    if (!runs) co_return false;
    _runLogic = std::make_unique<VSLPachinkoRunLogic>(std::move(*runs), _featureData.Buckets.size());
  }
  _runLogic->SetNextResult(_featureData.NextRunResult);
  co_return true;
}

void VSLPachinkoService::OnCurrencyChanged(const VSLOnCurrencyChangeEvent& event) {
  // Changes during a fall are passed over, or the count would give away the result before the ball
  // lands.
  if (event.CurrencyType == VSLCurrency::balls && !_isBallRunning) _balls = event.Amount;
}

void VSLPachinkoService::ShowOwnedBalls() { _balls = VSLCurrenciesService::Instance()->Balance(VSLCurrency::balls); }

// ---- A drop

void VSLPachinkoService::TryRunPachinko(std::int32_t buttonIndex, std::int32_t multiplier, Play play) {
  // One ball at a time: the flag is set before Drop starts, so a second tap ends here.
  if (_isBallRunning || !IsReady()) return;
  VSLLogger::Log(Format("TryRunPachinko {0} {1}", buttonIndex, multiplier));
  _isBallRunning = true;
  // The price is taken off at once: with 100 balls and a multiplier of 5, 95 are shown while the
  // server is still being asked. ShowOwnedBalls puts the count right if the drop fails.
  _balls = _balls.ReactiveValue() - multiplier;
  Drop({buttonIndex, multiplier}, std::move(play));
}

Task<> VSLPachinkoService::Drop(VSLPachinkoRunRequestBody drop, Play play) {
  co_await EndWith(this);
  // Lives until this coroutine ends, so the event is held through the fall and also through the
  // pause after it.
  const auto hold = _event.Hold();
  const auto trouble = co_await _runLogic->TryRunPachinko(
      drop, [this, play](auto fall, auto isGranted) { return PlayFall(std::move(fall), isGranted, play); },
      {this, &VSLPachinkoService::OnServerResponse});
  // Must come before both ways out: Fetch would otherwise drop the new state, and
  // OnCurrencyChanged would ignore the new balance.
  _isBallRunning = false;
  if (trouble) {
    // Makes IsAnythingToCollect true even with no rewards listed, so that a claim can still fetch
    // a prize from the server.
    _hasLostDrop = true;
    ShowOwnedBalls();
    ShowError({.message = *trouble});
    co_await Fetch();  // the drop may have got through
    co_return;
  }
  VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::balls, _featureData.BallsBalance);
  // Here the views hear of what OnServerResponse stored: first the rewards, then the progress bar.
  _rewards->InvokeChanges();
  _promoBar.ForceInvoke();
  if (Config().IsShowOutOfOnRunComplete) CheckOutOfBallsScenario();
  co_await Seconds(kForPrize);
}

Task<> VSLPachinkoService::PlayFall(VSLPachinkoRunLogic::Fall fall, Task<bool> isGranted, Play play) {
  co_await EndWith(this);
  std::optional<VSLPachinkoBallAnimationData> clip;
  if (!fall.clip.empty()) {
    VSLLogger::Log(Format("RunAnimation: {0} - fileName", fall.clip));
    clip = co_await _factoryService->RequestJsonAsset<VSLPachinkoBallAnimationData>(
        {Config().AnimationBundleName, fall.clip, Config().AnimationsBundleVersion});
    // A recording that fails to load doesn't fail the drop. The view gets an empty clip, just as
    // when no recording was found.
    if (!clip) VSLLogger::LogException("Run Pachinko Animation failed to load: " + fall.clip);
  }
  co_await play(std::move(fall.key), std::move(clip), isGranted);
}

// Stores the reply silently: the views are told once the ball has landed.
void VSLPachinkoService::OnServerResponse(const VSLPachinkoRunResponseBody& reply) {
  _featureData.BallsBalance = reply.BallsBalance;
  _rewards->AddRewards(reply.RewardsGain, false);
  _promoBar.ReactiveValue().ProgressData.CurrentAmount.SetValueSilent(reply.PromoBarProgress.CurrentAmount.ReactiveValue());
  auto& bumpers = _featureData.BumpersProgress;
  // Only the part that both lists have is copied: with 5 bumpers here and 3 in the reply, the last
  // 2 keep their progress.
  for (std::size_t i = 0; i < std::min(bumpers.size(), reply.BumpersProgress.size()); ++i) bumpers[i] = reply.BumpersProgress[i];
}

// ---- Balls

std::vector<std::int32_t> VSLPachinkoService::GetPachinkoDenominations() const {
  std::vector<std::int32_t> offered;
  for (const auto& [multiplier, minimum] : _featureData.MultiplierOptions) {
    // Each option names the balls one must own to be offered it, which need not equal the
    // multiplier. With minimums of 0, 50 and 200, a player with 60 balls gets the first two.
    if (minimum <= _balls.ReactiveValue()) offered.push_back(multiplier);
  }
  return offered;
}

void VSLPachinkoService::CheckOutOfBallsScenario() {
  if (_balls.ReactiveValue() >= 1) return;
  OutOfCurrencyService::Instance()->ShowOutOfBallsPopup(VSLPurchaseTrigger::pachinko, Config().OutOfBallsAssetName);
}

VSLGeneralPanelInfoData VSLPachinkoService::GetPachinkoHowToGetBallsData() const {
  VSLGeneralPanelInfoData panel{.Texts = {_featureData.GetBallsPanelData.HowToGetBallsText}};
  for (const auto& [way, amount] : _featureData.GetBallsPanelData.HandsToAmount) {
    const auto known = Config().GetBallsPanelMap.find(way);
    // Ways without an amount, or which the config has no entry for, are left out. Picture and text
    // are added together, so after the heading they stay in step.
    if (amount <= 0 || known == Config().GetBallsPanelMap.end()) continue;
    panel.AddInfoData(known->second);
    panel.Texts.push_back(Format("{0:N0}", amount));
  }
  return panel;
}

// ---- The board

void VSLPachinkoService::OpenPachinkoScreen(std::string pageID) {
  if (!IsReady()) return;
  const auto popup = std::make_shared<VSLBasePopupData>();
  _event.FillPopup(*popup);
  popup->ToDirectPageID = std::move(pageID);
  popup->OpenActions.Add([] {
    if (const auto banners = FindService<IVSLBannersService>()) banners->OnPachinkoPopupOpenedByUser();
  });
  _popupService->AddPopupToDisplayQueue(popup);
}

bool VSLPachinkoService::IsShowFtue() const {
  std::int32_t steps = -1;
  return !VSLFtueStateManager::GetFtueStateByFeature(FEATURE_NAME, steps);
}

// A new object takes the place of the old one, so whoever still holds the earlier pointer keeps
// the earlier totals.
void VSLPachinkoService::ResetPachinkoSession() { _rewards = NewSession(); }

// A claim gives only what is left to collect, so it is safe to send it again.
Task<> VSLPachinkoService::SendCollectedRewardsUpdate() {
  co_await EndWith(this);
  IsAwaitingRewards = true;
  constexpr int kTries = 5;
  GrowingPause pause;
  for (int i = 0; i < kTries; ++i) {
    const auto reply = co_await _httpService->SendHttpRequestAsync<VSLPachinkoBaseResponseBody>(
        {.Path = {FEATURE_NAME, "claim"}, .HttpMethod = "POST", .ReadTimeout = 15});
    // The first answer, good or bad, ends the wait and tells the listeners. Later tries run behind
    // their backs, and the exchange keeps them from being told twice.
    if (std::exchange(IsAwaitingRewards, false)) OnGotRewards.SafeInvoke();
    if (reply && !reply->ErrorData) {
      // Only an accepted claim clears this. After five failures it stays as it was, and there can
      // still be something to collect.
      _hasLostDrop = false;
      break;
    }
    VSLLogger::LogError("Error While updating Server with Pachinko Collected Rewards, Error: " +
                        (reply ? reply->ErrorData->Message : "no answer"));
    co_await RealSeconds(pause.Next());
  }
  // The balance is asked for after failure too, since a claim may have been carried out though its
  // answer was lost.
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
}

// The board makes room while a pack of cards is opened.
void VSLPachinkoService::StepAside(const std::string& popupId, const char* clip) const {
  // Popups open before the first state has come, and Config() must not be called until then.
  if (!_featureData.ConfigData || popupId != Config().UnpackPopupID) return;
  _dynamicActionsService->DoDynamicAction(VSLDynamicActionType::play_animation_clip, {"pachinko_screen_holder", clip});
}

}  // namespace Vostrel
