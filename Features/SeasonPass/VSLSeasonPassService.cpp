/*
 * Runs the season: fetches it, keeps it in the model, opens its popups and carries out collecting
 * and buying. Fetch puts a good answer into the model and then starts `_event`, whose callbacks
 * report content, ticks and the end. Views are told through OnSeasonPassModelUpdatedMessage and
 * read the model, so the model is changed before the message goes out. Prizes of an ended season
 * wait in `_leftOver` until they can be shown in the lobby. Collecting and buying each hold a flag
 * that turns away a second call while one is under way.
 */
#include "Features/SeasonPass/VSLSeasonPassService.h"

#include "App/AppManager.h"
#include "App/Dialogs/ErrorNotice.h"
#include "App/Dialogs/InfoToaster.h"
#include "App/Lobby/LobbyStep.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/LoginPart.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Services/ServerTimeService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/SeasonPass/SeasonPassPopups.h"
#include "Features/SeasonPass/VSLSeasonPassTabComponent.h"

namespace Vostrel {
namespace {

// In seconds, to be compared with what `_event` has left.
constexpr std::int64_t kDay = 24 * 60 * 60;

// ---- The login and the lobby

VSLSeasonPassService* Season() { return dynamic_cast<VSLSeasonPassService*>(FindService<IVSLSeasonPassService>().Get()); }

// Season() is null when the registered service isn't a VSLSeasonPassService; the login's prizes
// are then passed over.
void OnLogin(const VSLSeasonPassLoginData& login) {
  if (auto* season = Season()) season->OnLogin(login);
}
const LoginPart<VSLSeasonPassLoginData> part{"season_pass", OnLogin};

// Only queues a popup and ends at once, so it doesn't wait for the player to close it.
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
  _event.Ticked.Add(this, [this](std::int64_t secondsLeft) { OnSeasonPassTimerUpdate.SafeInvoke(secondsLeft); });
  _event.TimeOver.Add(this, &T::OnTimeOver);
  // Comes after the callbacks have been added, so that what a fetch sets off finds them in place.
  _event.FetchWhileOn(FEATURE_TOGGLE_TYPE, [this] { return Fetch(); });
  _eventsService->AddEventListener<VSLOnLobbyReadyEvent>(&_event, &LiveEvent::FetchNow);
  _eventsService->AddEventListener<VSLOnUserLoggedInEvent>(this, &T::OnLoggedIn);
  _eventsService->AddEventListener<VSLOnUserLogOutEvent>(this, &T::OnLoggedOut);
  // The season also works without the missions service, but then gets its progress from fetches
  // alone.
  if (_dailyMissionsService) {
    _dailyMissionsService->OnCollectResponseFlow.Add(this, &T::OnMissionCollected);
    _dailyMissionsService->OnDailyMissionsError.Add(&_event, &LiveEvent::FetchNow);
  }
  OnInitComplete();
}

// A pass that was paid in an earlier run may be granted before the season has been fetched.
void VSLSeasonPassService::OnLoggedIn() {
  PurchaseResponseManager::Instance()->PurchaseEndedEvent.AddOnce(this, &VSLSeasonPassService::OnPurchaseEnded);
}

// ---- The season

Task<bool> VSLSeasonPassService::Fetch() {
  co_await EndWith(this);
  const auto answer = co_await Ask<VSLSeasonPassResponse>("get_season_pass_data");
  if (!answer) {
    VSLLogger::LogError("Get season pass data error - " + answer.error.ToString());
    co_return false;
  }
  // A season that is switched off is a valid answer, hence true. The prizes left over are shown
  // with the looks from this answer, as the model isn't updated on this path.
  if (!answer->metadata.enabled) {
    _event.End();
    ShowLeftOver(answer->metadata);
    co_return true;
  }
  // The model comes first: the missions are told of the pass from it, and RunUntil is given its
  // metadata.
  _model.UpdateData(*answer);
  TellMissionsOfPass();
  _event.RunUntil(_model.Metadata(), ServerTimeService::GetDateTime(answer->event_end_ts));
  // If the content isn't ready yet, OnContent shows the left-over prizes later.
  if (_event.IsReady()) ShowLeftOver(_event.Looks());
  OnSeasonPassModelUpdatedMessage.SafeInvoke();
  co_return true;
}

void VSLSeasonPassService::TellMissionsOfPass() {
  if (_dailyMissionsService) _dailyMissionsService->FollowPass(_model.HasPass());
}

void VSLSeasonPassService::OnContent() {
  ShowLeftOver(_event.Looks());
  OnSeasonPassModelUpdatedMessage.SafeInvoke();
}

void VSLSeasonPassService::OnEnded() {
  // Emptied before anyone is told, so that listeners find no milestones, prizes or pass.
  _model = {};
  _eventsService->InvokeVSLEvent(VSLSeasonPassClosePopupsEvent());
  OnSeasonPassModelUpdatedMessage.SafeInvoke();
}

// The popups close, as the ended season's prizes and pass can't be had any more.
void VSLSeasonPassService::OnTimeOver() {
  // Unlike OnEnded, this leaves the model as it is and tells the timers 0.
  _eventsService->InvokeVSLEvent(VSLSeasonPassClosePopupsEvent());
  OnSeasonPassTimerUpdate.SafeInvoke(0);
}

bool VSLSeasonPassService::IsLastDay() const { return IsEnabled() && _event.SecondsLeft() <= kDay; }

std::int64_t VSLSeasonPassService::GetMilestoneRequiredTokens(std::int32_t milestone) const {
  // Find goes on into the repeating boxes, so milestones beyond the track have a requirement too.
  // Where it finds none, the answer is 0.
  const auto* found = _model.Find(milestone);
  return found ? found->tokens_required : 0;
}

std::optional<VSLItemBaseData> VSLSeasonPassService::GetMilestonePrize(std::int32_t milestone) const {
  // Only milestones of the track have a prize to show here; boxes give nullopt. The check also
  // keeps the dereference of Find's result valid.
  if (milestone < 0 || milestone >= _model.MilestonesAmount()) return std::nullopt;
  const auto& reached = *_model.Find(milestone);
  // With the pass the premium prize is preferred, but a milestone that has none falls back to its
  // free one.
  const auto& prizes = HasPass() && !reached.premium_rewards.empty() ? reached.premium_rewards : reached.free_rewards;
  return prizes.empty() ? std::nullopt : std::optional(prizes.front());
}

void VSLSeasonPassService::OnMissionCollected(const VSLDailyMissionsMissionCollectResponse& response) {
  // Not every mission brings season progress, and progress that comes while no season is running
  // is dropped.
  if (!response.season_pass_progress || !_event.IsRunning()) return;
  _model.UpdateProgress(*response.season_pass_progress);
  VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::season_pass, _model.TokenBalance());
  OnSeasonPassModelUpdatedMessage.SafeInvoke();
}

// ---- The tab and the popups

Task<Ref<IVSLSeasonPassTab>> VSLSeasonPassService::GenerateSeasonPassTabComponent(Ref<Node> parent) {
  if (!IsEnabled() || !parent) co_return nullptr;
  const auto original = _event.Content()->Load<Node>("SeasonMissionsTab");
  // The result is null if the bundle lacks the tab or the copy lacks the component, so callers
  // must check it.
  auto* tab = original ? original->Copy(&*parent).Get<VSLSeasonPassTabComponent>() : nullptr;
  if (tab) tab->Init();
  co_return tab;
}

void VSLSeasonPassService::Show(std::shared_ptr<VSLBasePopupData> popup, const LiveEventLooks& season, const std::string& id,
                                bool isByItself, bool isOverOthers) {
  // Filled first, so that the fields set below have the last word.
  _event.FillPopup(*popup);
  popup->PopupID = id;
  // For a bundle "abc" and the id "CollectScreen" the asset is "abc/CollectScreen".
  popup->PopupAssetName = season.bundle_name + "/" + id;
  popup->BundleVersion = season.bundle_version;
  popup->AutoShow = isByItself;
  popup->UserAction = !isByItself;
  popup->CanBeShownWithOldDialogs = popup->CanBeShownWithOtherPopups = isOverOthers;
  _popupService->AddPopupToDisplayQueue(std::move(popup));
}

void VSLSeasonPassService::ShowCollectPopup(bool autoShow, Callback<> opened, Callback<> closed) {
  // Without an enabled season both callbacks are dropped: neither `opened` nor `closed` is called.
  if (!IsEnabled()) return;
  const auto popup = std::make_shared<VSLBasePopupData>();
  popup->OpenActions = std::move(opened);
  popup->CloseActions = std::move(closed);
  Show(popup, _event.Looks(), "CollectScreen", autoShow);
}

void VSLSeasonPassService::ShowPassPurchasePopup(VSLPurchaseTrigger trigger) {
  if (!IsEnabled() || _model.HasPass()) return;
  const auto popup = std::make_shared<VSLSeasonPassPurchasePopupData>();
  popup->Trigger = trigger;
  Show(popup, _event.Looks(), "PassPurchaseScreen", false);
}

// ---- The end of a season

void VSLSeasonPassService::OnLobbyStarts() {
  if (_leftOver.empty()) return;
  _popupService->RegisterAutoOpenPriorityByCtegory(VSLPopupPriorityCategory::DailyMissions);
  // While the content is still loading nothing is shown here; OnContent tries again.
  if (_event.IsReady()) ShowLeftOver(_event.Looks());
}

// `season` is the one that has just begun or, without a next one, that which has ended.
void VSLSeasonPassService::ShowLeftOver(const LiveEventLooks& season) {
  // Returning here keeps the prizes, so a later call can still show them.
  if (_leftOver.empty() || season.bundle_name.empty() || Hud().curScreenType != VSLScreensEnum::LOBBY) return;
  const auto popup = std::make_shared<VSLSeasonPassEndedPopupData>();
  // The exchange empties `_leftOver`, so that the next fetch doesn't queue the same popup again.
  popup->Rewards = std::exchange(_leftOver, {});
  Show(popup, season, "NewSeasonScreen", true, false);
}

// ---- Collecting

Task<bool> VSLSeasonPassService::CollectPrizes() {
  co_await EndWith(this);
  // IsEnabled is asked first: if the flag were set before that check failed, nothing would clear
  // it and no later collect could start.
  if (!IsEnabled() || std::exchange(_isCollecting, true)) co_return false;
  // Noted before the request, as the model may change during the wait. A refusal is shown only to
  // a player who had something to collect.
  const bool showsRefusal = _model.HasPrizesToCollect();
  const auto hold = _event.Hold();
  const auto answer = co_await Ask<VSLBaseResponse>("season_pass_collect");
  _isCollecting = false;
  // An error with a reply is a refusal and leaves the prizes in the model. Either way the balance
  // and the season are asked for again.
  if (!answer) {
    VSLLogger::LogError("Failed to collect the season's prizes: " + answer.error.ToString());
    if (answer.reply && showsRefusal) ShowError({answer.error.Message});
    if (!answer.reply) {
      // The request may have got through: the same prizes aren't offered again until the server has told how things stand.
      _model.SetCollected();
      OnSeasonPassModelUpdatedMessage.SafeInvoke();
    }
    AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
    _event.FetchNow();
    co_return false;
  }
  // Has to be taken before SetCollected, which clears the lists it is made from.
  const auto prizes = _model.PrizesToCollect();
  _model.SetCollected();
  _event.FetchNow();
  if (!prizes.empty()) _itemsService->RewardsClaimed(prizes);
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);  // for what was in chests
  SeasonPassRewardsCollected.SafeInvoke();
  OnSeasonPassModelUpdatedMessage.SafeInvoke();
  co_return true;
}

// ---- The pass

Task<bool> VSLSeasonPassService::StartPassPurchase(VSLPurchaseTrigger trigger) {
  co_await EndWith(this);
  const auto* offer = _model.Offer();
  // Without an offer the flag stays untouched, as the check ends before the exchange.
  if (!offer || std::exchange(_isPurchasing, true)) co_return false;
  const auto hold = _event.Hold();
  // `offer` and `cashier` point into the model, which a fetch may replace during the purchase, so
  // neither is used after the wait.
  const auto& cashier = _model.Cashier();
  const auto outcome = co_await PurchaseResponseManager::Instance()->Buy(
      {.CashierId = cashier.id, .OfferId = offer->id, .Sku = offer->price.sku, .Segments = cashier.segments},
      {.Source = VSLPurchaseSource::season_pass,
       .Trigger = trigger,
       .BuyInAction = VSLDialogPurchaseType::SEASON_PASS,
       .HasOwnThanks = true});
  _isPurchasing = false;
  if (outcome == VSLPurchaseStatus::Verified) OnPassPurchased();
  co_return outcome == VSLPurchaseStatus::Verified;
}

void VSLSeasonPassService::OnPassPurchased() {
  // The steps below depend on this: the missions are told of the pass from the model, and
  // HasPrizesToCollect now counts premium prizes too.
  _model.SetPassPurchased();
  TellMissionsOfPass();
  // Sent before the collect popup is opened below, which would otherwise be closed with the rest.
  _eventsService->InvokeVSLEvent(VSLSeasonPassClosePopupsEvent());
  PurchasePassSuccessMessage.SafeInvoke();
  OnSeasonPassModelUpdatedMessage.SafeInvoke();
  if (World::Find<VSLSeasonPassTabComponent>()) return;  // the open track thanks the player by dropping its locks
  ShowInfo("Thank you! The Tamsel Pass is yours.");
  // Buying the pass frees the premium prizes of milestones already reached, so they are offered
  // right away, but not in the middle of a game.
  if (!Hud().IsInsideGame() && _model.HasPrizesToCollect()) ShowCollectPopup(true, {}, {});
  _event.FetchNow();
}

// A pass that was paid earlier counts for the season that runs when the server grants it.
void VSLSeasonPassService::OnPurchaseEnded(const VSLAfterPurchaseData& data, const PurchaseOutcome& outcome) {
  const auto* pass = _model.Offer();
  // A purchase without the season's source still counts if both its cashier and its offer match
  // the model's. Before a season is fetched there is no offer, and only the source can tell.
  const bool isPass =
      data.Source == VSLPurchaseSource::season_pass || (pass && data.CashierId == _model.Cashier().id && data.OfferId == pass->id);
  // While `_isPurchasing` is set, StartPassPurchase calls OnPassPurchased itself; without this
  // check the player could be thanked twice.
  if (isPass && !_isPurchasing && outcome == VSLPurchaseStatus::Verified) OnPassPurchased();
}

}  // namespace Vostrel
