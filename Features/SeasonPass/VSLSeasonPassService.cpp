#include "Features/SeasonPass/VSLSeasonPassService.h"

#include "App/AppManager.h"
#include "App/Lobby/LobbyStep.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/LoginPart.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Server/ServerPush.h"
#include "Core/Services/ServerTimeService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/SeasonPass/SeasonPassPopups.h"
#include "Features/SeasonPass/VSLSeasonPassTabComponent.h"

namespace Vostrel {
namespace {

constexpr std::int64_t kDay = 24 * 60 * 60;
constexpr std::int64_t kLastCall = 5;  // seconds before a season's end, when nobody collects any more

// ---- Where the rest of the game meets it

VSLSeasonPassService* Season() {
  return dynamic_cast<VSLSeasonPassService*>(FindService<IVSLSeasonPassService>().Get());
}

void OnLogin(const VSLSeasonPassLoginData& login) {
  if (auto* season = Season()) season->OnLogin(login);
}
const LoginPart<VSLSeasonPassLoginData> part{"season_pass", OnLogin};

void OnProgress(const VSLBaseResponse&) {
  if (auto* season = Season()) season->OnSeasonPassProgress();
}
const ServerPushes pushes{{"season_pass_progress", WirePush<OnProgress>}};

Routine ShowInLobby() {
  if (auto* season = Season()) season->OnLobbyStarts();
  co_return;
}
const LobbyStep step{LobbyStart::Missions, &ShowInLobby};

}  // namespace

void VSLSeasonPassService::Describe(Description<VSLSeasonPassService>& d) {
  using T = VSLSeasonPassService;
  d.Base<VSLBaseService>().Implements<IVSLSeasonPassService>();
  d.Injected<&T::_popupService, &T::_itemsService, &T::_eventsService, &T::_dailyMissionsService>();
}

void VSLSeasonPassService::Start() {
  using T = VSLSeasonPassService;
  _event.Ready.Add(this, &T::OnContent);
  _event.Ended.Add(this, &T::OnEnded);
  _event.Ticked.Add(this, &T::OnTick);
  _event.TimeOver.Add(this, &T::OnTimeOver);
  _event.FetchWhileOn(FEATURE_TOGGLE_TYPE, [this] { return Fetch(); });
  if (_dailyMissionsService) _dailyMissionsService->OnCollectResponseFlow.Add(this, &T::OnMissionCollected);
  OnInitComplete();
}

// ---- The season

Task<bool> VSLSeasonPassService::Fetch() {
  co_await EndWith(this);
  const auto answer = co_await Ask<VSLSeasonPassResponse>("get_season_pass_data");
  if (!answer) {
    VSLLogger::LogError("Get season pass data error - " + answer.error.ToString());
    co_return false;
  }
  if (!answer->metadata.enabled) {
    _event.End();
    co_return true;
  }
  PurchaseResponseManager::Instance()->PurchaseEndedEvent.AddOnce(this, &VSLSeasonPassService::OnPurchaseEnded);
  _model.UpdateData(*answer);
  _event.RunUntil(_model.Metadata(), ServerTimeService::GetDateTime(answer->event_end_ts));
  ShowLeftOver();
  OnSeasonPassModelUpdatedMessage.SafeInvoke();
  co_return true;
}

void VSLSeasonPassService::OnContent() {
  ShowLeftOver();
  OnSeasonPassModelUpdatedMessage.SafeInvoke();
}

void VSLSeasonPassService::OnEnded() {
  _model = {};
  _eventsService->InvokeVSLEvent(VSLSeasonPassClosePopupsEvent());
  OnSeasonPassModelUpdatedMessage.SafeInvoke();
}

void VSLSeasonPassService::OnTick(std::int64_t secondsLeft) {
  OnSeasonPassTimerUpdate.SafeInvoke(secondsLeft);
  if (secondsLeft == kLastCall && _model.HasPrizesToCollect() && !_isPurchasing) TakeLeftOver();
}

// What its popups show isn't to be had any more.
void VSLSeasonPassService::OnTimeOver() {
  _eventsService->InvokeVSLEvent(VSLSeasonPassClosePopupsEvent());
  OnSeasonPassTimerUpdate.SafeInvoke(0);
}

bool VSLSeasonPassService::IsLastDay() const { return IsEnabled() && _event.SecondsLeft() <= kDay; }

std::int64_t VSLSeasonPassService::GetMilestoneRequiredTokens(std::int32_t milestone) const {
  const auto* found = _model.Find(milestone);
  return found ? found->tokens_required : 0;
}

std::optional<VSLItemBaseData> VSLSeasonPassService::GetMilestonePrize(std::int32_t milestone) const {
  if (milestone < 0 || milestone >= _model.MilestonesAmount()) return std::nullopt;
  const auto& reached = *_model.Find(milestone);
  const auto& prizes = HasPass() && !reached.premium_rewards.empty() ? reached.premium_rewards : reached.free_rewards;
  return prizes.empty() ? std::nullopt : std::optional(prizes.front());
}

void VSLSeasonPassService::OnMissionCollected(const VSLDailyMissionsMissionCollectResponse& response) {
  if (!response.season_pass_progress || !_event.IsRunning()) return;
  _model.UpdateProgress(*response.season_pass_progress);
  VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::season_pass, _model.TokenBalance());
  OnSeasonPassModelUpdatedMessage.SafeInvoke();
}

// ---- Where it is seen

Task<Ref<IVSLSeasonPassTab>> VSLSeasonPassService::GenerateSeasonPassTabComponent(Ref<Node> parent) {
  if (!IsEnabled() || !parent) co_return nullptr;
  const auto original = _event.Content()->Load<Node>("SeasonMissionsTab");
  auto* tab = original ? original->Copy(&*parent).Get<VSLSeasonPassTabComponent>() : nullptr;
  if (tab) tab->Init();
  co_return tab;
}

void VSLSeasonPassService::Show(std::shared_ptr<VSLBasePopupData> popup, const std::string& id, bool isByItself,
                                bool isOverOthers) {
  _event.FillPopup(*popup);
  popup->PopupID = id;
  popup->PopupAssetName = _event.Looks().bundle_name + "/" + id;
  popup->AutoShow = isByItself;
  popup->UserAction = !isByItself;
  popup->CanBeShownWithOldDialogs = popup->CanBeShownWithOtherPopups = isOverOthers;
  _popupService->AddPopupToDisplayQueue(std::move(popup));
}

void VSLSeasonPassService::ShowCollectPopup(bool autoShow, Callback<> opened, Callback<> closed) {
  if (!IsEnabled()) return;
  const auto popup = std::make_shared<VSLBasePopupData>();
  popup->OpenActions = std::move(opened);
  popup->CloseActions = std::move(closed);
  Show(popup, "CollectScreen", autoShow);
}

void VSLSeasonPassService::ShowPassPurchasePopup(VSLPurchaseTrigger trigger) {
  if (!IsEnabled() || _model.HasPass()) return;
  const auto popup = std::make_shared<VSLSeasonPassPurchasePopupData>();
  popup->Trigger = trigger;
  Show(popup, "PassPurchaseScreen", false);
}

// ---- The end of a season

void VSLSeasonPassService::OnLobbyStarts() {
  if (_leftOver.empty()) return;
  _popupService->RegisterAutoOpenPriorityByCtegory(VSLPopupPriorityCategory::DailyMissions);
  ShowLeftOver();
}

// What nobody collected comes with the next login. Who is playing gets it now, and sees it when the next season begins.
Task<> VSLSeasonPassService::TakeLeftOver() {
  co_await EndWith(this);
  const auto prizes = co_await TakePrizes();
  if (!prizes) co_return;
  _leftOver.insert(_leftOver.end(), prizes->begin(), prizes->end());
  OnSeasonPassModelUpdatedMessage.SafeInvoke();
  _eventsService->InvokeVSLEvent(VSLSeasonPassClosePopupsEvent());
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
}

void VSLSeasonPassService::ShowLeftOver() {
  if (_leftOver.empty() || !_event.IsReady() || _event.SecondsLeft() <= kLastCall || Hud().curScreenType != VSLScreensEnum::LOBBY) return;
  const auto popup = std::make_shared<VSLSeasonPassEndedPopupData>();
  popup->Rewards = std::exchange(_leftOver, {});
  Show(popup, "NewSeasonScreen", true, false);
}

// ---- Collecting

Task<std::optional<std::vector<VSLItemBaseData>>> VSLSeasonPassService::TakePrizes() {
  co_await EndWith(this);
  if (!IsEnabled() || std::exchange(_isCollecting, true)) co_return std::nullopt;
  const auto hold = _event.Hold();
  const auto answer = co_await Ask<VSLBaseResponse>("season_pass_collect");
  _isCollecting = false;
  if (!answer) {
    VSLLogger::LogError("Failed to collect the season's prizes: " + answer.error.ToString());
    if (!answer.reply) {
      // It may have got through. Until the server has told, nobody collects the same prizes again.
      _model.SetCollected();
      OnSeasonPassModelUpdatedMessage.SafeInvoke();
      AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
    }
    _event.FetchAgain();
    co_return std::nullopt;
  }
  auto prizes = _model.PrizesToCollect();
  _model.SetCollected();
  co_return prizes;
}

Task<bool> VSLSeasonPassService::CollectPrizes() {
  co_await EndWith(this);
  const auto prizes = co_await TakePrizes();
  if (!prizes) co_return false;
  if (!prizes->empty()) _itemsService->RewardsClaimed(*prizes);
  SeasonPassRewardsCollected.SafeInvoke();
  OnSeasonPassModelUpdatedMessage.SafeInvoke();
  co_return true;
}

// ---- The pass

Task<bool> VSLSeasonPassService::StartPassPurchase(VSLPurchaseTrigger trigger) {
  co_await EndWith(this);
  const auto* offer = _model.Offer();
  if (!offer || std::exchange(_isPurchasing, true)) co_return false;
  const auto hold = _event.Hold();
  const auto& cashier = _model.Cashier();
  const auto outcome = co_await PurchaseResponseManager::Instance()->Buy(
      {.CashierId = cashier.id, .OfferId = offer->id, .Sku = offer->price.sku, .Segments = cashier.segments},
      {.Source = VSLPurchaseSource::season_pass, .Trigger = trigger,
       .BuyInAction = VSLDialogPurchaseType::SEASON_PASS, .HasOwnThanks = true});
  _isPurchasing = false;
  if (outcome == VSLPurchaseStatus::Verified) OnPassPurchased();
  co_return outcome == VSLPurchaseStatus::Verified;
}

void VSLSeasonPassService::OnPassPurchased() {
  _model.SetPassPurchased();
  _eventsService->InvokeVSLEvent(VSLSeasonPassClosePopupsEvent());
  PurchasePassSuccessMessage.SafeInvoke();
  OnSeasonPassModelUpdatedMessage.SafeInvoke();
}

// One that was paid earlier counts for the season that runs when the server grants it.
void VSLSeasonPassService::OnPurchaseEnded(const VSLAfterPurchaseData& data, const PurchaseOutcome& outcome) {
  const auto* pass = _model.Offer();
  const bool isPass = pass && data.CashierId == _model.Cashier().id && data.OfferId == pass->id;
  if (isPass && !_isPurchasing && outcome == VSLPurchaseStatus::Verified) OnPassPurchased();
}

}  // namespace Vostrel
