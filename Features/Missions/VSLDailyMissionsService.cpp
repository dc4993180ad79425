/*
 * Keeps the day's missions in step with the server and offers them to the lobby, the popup and the
 * toasters. Fetch stores an answer and sets the live event running; once the event's content is
 * ready OnContent builds the model, and when the event ends the model is dropped. Pushes, collects
 * and purchases then change slots in that model and raise messages for the views. Much of the work
 * is coroutines, so _model can vanish across an await and is tested again after it.
 */
#include "Features/Missions/VSLDailyMissionsService.h"

#include "App/AppManager.h"
#include "App/Dialogs/DialogTemplates.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/ErrorNotice.h"
#include "App/Dialogs/NewerNotice.h"
#include "App/Events/EventIcons.h"
#include "App/Lobby/LobbyStep.h"
#include "App/Lobby/VSLBottomBarPubSub.h"
#include "App/Screens/HUDManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Helpers/Strings.h"
#include "Core/Helpers/VSLPlayerUtils.h"
#include "Core/Items/VSLItemBaseDataExtensions.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Server/ServerPush.h"
#include "Core/Services/ServerTimeService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Assets/Assets.h"
#include "Features/Banners/BannerAction.h"
#include "Features/Missions/VSLDailyMissionsPopup.h"
#include "Features/Missions/VSLDailyMissionsWidget.h"
#include "Features/Offers/OutOfCurrencyService.h"

namespace Vostrel {
namespace {

constexpr std::int32_t DAILY_MISSION_BOTTOM_BAR_INJECTION_INDEX = 3;

// ---- Pushes, the lobby, banners and notices

VSLDailyMissionsService* Missions() { return dynamic_cast<VSLDailyMissionsService*>(FindService<IVSLDailyMissionsService>().Get()); }

void OnProgress(const VSLDailyMissionsMissionProgressUpdate& update) {
  if (auto* missions = Missions()) missions->OnDailyMissionsProgress(update);
}
const ServerPushes pushes{{"daily_missions_progress", WirePush<OnProgress>}};

Routine ShowInLobby() {
  if (auto* missions = Missions()) missions->OnLobbyStarts();
  co_return;
}
const LobbyStep step{LobbyStart::Missions, &ShowInLobby};

// A banner gives the state's name, in any case, or its number.
std::optional<VSLDailyMissionsPopupOpenState> OpenStateOf(const std::string& text) {
  using State = VSLDailyMissionsPopupOpenState;
  // Numbers are tried first, so text that parses as one is not compared with the names.
  if (const auto number = ParseNumber<std::int32_t>(text)) return static_cast<State>(*number);
  for (const auto& member : EnumOf<State>().members) {
    if (VSLGeneralUtils::NormalizedString(member.name) == VSLGeneralUtils::NormalizedString(text)) return static_cast<State>(member.value);
  }
  return std::nullopt;
}

void OpenFromBanner(const VSLBannerInfo& banner) {
  auto* missions = Missions();
  if (!missions) return;
  const auto wanted = banner.extra ? banner.extra->action_extra : "";
  const auto state = OpenStateOf(wanted);
  // Text that fits no state is logged, and the popup still opens, in its default state.
  if (!state) VSLLogger::LogException("Could not parse action banner extra action data " + wanted + ", opening in default state");
  missions->OpenDailyMissions(state.value_or(VSLDailyMissionsPopupOpenState::Default));
}
const BannerAction fromBanner{VSLBannerActions::DAILY_MISSIONS, &OpenFromBanner};

Node* FetchToaster(VSLDialogsEnum, Node& parent) {
  const auto* missions = Missions();
  // The template belongs to the event's settings, so there is no toaster to copy until the
  // missions are enabled.
  if (!missions || !missions->IsEnabled()) return nullptr;
  return &missions->Model()->Settings().ToasterTemplate->Copy(&parent);
}
const DialogSource toasters{{VSLDialogsEnum::daily_missions_progress_toaster, &FetchToaster}};

// The notice that waits for a slot fills its bar from where it began to the newer progress.
bool TakeNewerProgress(Boxed& waiting, const Boxed& newer) {
  const auto *before = waiting.As<VSLDailyMissionsMissionProgressUpdate>(), *now = newer.As<VSLDailyMissionsMissionProgressUpdate>();
  // False leaves the waiting notice as it was, since the newer one is about another slot.
  if (!before || !now || before->index != now->index || before->type != now->type) return false;
  auto joined = *now;
  // A waiting step from 2 to 3 and a newer one from 3 to 5 become one from 2 to 5. If the newer
  // one starts at 4, the two don't meet and it keeps its own start.
  if (before->mission.progress == now->old_progress) joined.old_progress = before->old_progress;
  waiting = Boxed(joined);
  return true;
}
bool IsFinished(const Boxed& news) {
  const auto* update = news.As<VSLDailyMissionsMissionProgressUpdate>();
  return update && update->mission.finished;
}
const NewerNotice newerProgress{VSLDialogsEnum::daily_missions_progress_toaster, &TakeNewerProgress, &IsFinished};

}  // namespace

void VSLDailyMissionsService::Describe(Description<VSLDailyMissionsService>& d) {
  using T = VSLDailyMissionsService;
  d.Base<VSLBaseService>().Implements<IVSLDailyMissionsService>();
  d.Injected<&T::_eventsService, &T::_popupService, &T::_itemsService, &T::_featuresToggleService>();
}

// The handlers are added before FetchWhileOn, so they are in place for whatever the first fetch
// sets off.
void VSLDailyMissionsService::Start() {
  _event.Ready.Add(this, &VSLDailyMissionsService::OnContent);
  _event.Ended.Add(this, &VSLDailyMissionsService::OnEnded);
  _event.Ticked.Add(this, [this](std::int64_t seconds) { OnTimerUpdate.SafeInvoke(seconds); });
  _event.TimeOver.Add(this, [this] { OnTimerUpdate.SafeInvoke(0); });
  _event.FetchWhileOn(FEATURE_TOGGLE_TYPE, [this] { return Fetch(); });
  _eventsService->AddEventListener(this, &VSLDailyMissionsService::OnFeatureToggled);
  _eventsService->AddEventListener(this, &VSLDailyMissionsService::OnScreenChanged);
  OnInitComplete();
}

// ---- The day

Task<bool> VSLDailyMissionsService::Fetch() {
  co_await EndWith(this);
  const auto answer = co_await Ask<VSLDailyMissionsResponse>("daily_missions_get_data", {{"cid", Boxed(VSLPlayerUtils::GetCID())}});
  if (!answer) {
    // False stands for a request that failed. An answer that is dropped or says disabled still
    // returns true, because the server did reply.
    VSLLogger::LogError("Failed to get daily missions data: " + answer.error.ToString());
    co_return false;
  }
  // The season may have been switched off while the request was under way, and the answer must not
  // bring the missions back.
  if (IsSeasonOff()) co_return true;
  if (!answer->metadata.enabled) {
    _featuresToggleService->SetFeatureToggle(FEATURE_TOGGLE_TYPE, FeatureState::Disabled);
    co_return true;
  }
  _response = *answer;
  _response.metadata.table_icon_name = "TableWidget";
  // _response has to be stored before RunUntil, since OnContent builds the model from it. A model
  // that exists is updated in place, so pointers obtained from Model() stay good across a refresh.
  if (_model) _model->UpdateResponseData(_response);
  _event.RunUntil(_response.metadata, ServerTimeService::GetDateTime(_response.day_end_ts));
  if (_model) OnDailyMissionsModelUpdatedMessage.SafeInvoke();
  co_return true;
}

void VSLDailyMissionsService::OnContent() {
  const auto settings = _event.Content()->Load<VSLDailyMissionsSettings>("DailyMissionsSettings");
  // Without settings no model is built, and IsEnabled stays false if there was none before.
  if (!settings) return;
  _model = std::make_unique<VSLDailyMissionsModel>(settings, _response);
  ShowLobbyWidget();
  OnDailyMissionsModelUpdatedMessage.SafeInvoke();
}

void VSLDailyMissionsService::OnEnded() {
  // Cleared before ShowLobbyWidget, which then finds the missions disabled and takes the button
  // away.
  _model = nullptr;
  ShowLobbyWidget();
}

void VSLDailyMissionsService::FollowPass(bool hasPass) {
  // Stored even without a model, so that one built later starts with the right state.
  _response.premium_purchased = hasPass;
  // Goes on when the lock contradicts the pass: locked with a pass gets unlocked, unlocked without
  // one gets locked. Locked without a pass, or unlocked with one, is already right and raises no
  // message.
  if (!_model || _model->IsLocked(VSLMissionType::Premium) != hasPass) return;
  _model->SetVIPPurchased(hasPass);
  (hasPass ? OnPremiumUnlocked : OnDailyMissionsModelUpdatedMessage).SafeInvoke();
}

// ---- The popup and the buttons

void VSLDailyMissionsService::OpenDailyMissions(VSLDailyMissionsPopupOpenState openState) {
  if (!IsEnabled()) return;
  const auto popup = std::make_shared<VSLDailyMissionsPopupData>();
  _event.FillPopup(*popup);
  // A bundle "missions_a" and a PopupID "DailyMissionsView" give "missions_a/DailyMissionsView".
  popup->PopupAssetName = _event.Looks().bundle_name + "/" + popup->PopupID;
  popup->CanBeShownWithOldDialogs = popup->CanBeShownWithOtherPopups = true;
  popup->OpenState = openState;
  // Opened on the season pass, the popup does not mark the missions as read when it closes.
  if (openState != VSLDailyMissionsPopupOpenState::SeasonPassView) {
    popup->CloseActions.Add(this, [this] {
      // The event may have ended while the popup was open.
      if (_model) _model->SetRead();
    });
  }
  _popupService->AddPopupToDisplayQueue(popup);
}

void VSLDailyMissionsService::OnLobbyStarts() {
  _isLobbyOpen = true;
  ShowLobbyWidget();
}

void VSLDailyMissionsService::OnScreenChanged(const VSLOnScreenChangedEvent& event) {
  // From here ShowLobbyWidget does nothing until OnLobbyStarts sets the flag again.
  if (event.CurrentScreen != VSLScreensEnum::LOBBY) _isLobbyOpen = false;
}

void VSLDailyMissionsService::OnFeatureToggled(const VSLOnFeatureToggledEvent& event) {
  const auto& type = event.FeatureToggleData->type;
  if (type != FEATURE_TOGGLE_TYPE && type != SEASON_TOGGLE_TYPE) return;
  // A disabled season ends the event, whichever of the two toggles changed. When the season comes
  // back and nothing is running, the data is fetched anew, as Fetch drops its answers while the
  // season is off.
  if (IsSeasonOff()) _event.End();
  else if (type == SEASON_TOGGLE_TYPE && !_event.IsRunning()) _event.FetchNow();
  ShowLobbyWidget();
}

// The missions pay for the season's prizes, and go with it.
bool VSLDailyMissionsService::IsSeasonOff() const {
  const auto season = _featuresToggleService->GetFeatureData(SEASON_TOGGLE_TYPE);
  // A season toggle that isn't known counts as not off.
  return season && ToFeatureState(season->state) == FeatureState::Disabled;
}

// The locked button is built into the client: the server names the bundle only to players who have missions.
void VSLDailyMissionsService::ShowLobbyWidget() {
  if (!_isLobbyOpen) return;
  const auto toggle = _featuresToggleService->GetFeatureData(FEATURE_TOGGLE_TYPE);
  Ref<Node> wanted;
  const bool isLocked = toggle && ToFeatureState(toggle->state) == FeatureState::Locked;
  if (isLocked && !IsSeasonOff()) wanted = Assets::Load<Node>("Prefabs/missions/locked_button");
  else if (IsEnabled()) wanted = _model->Settings().LobbyIconTemplate;
  // The right button is already there, so it is kept and not published a second time.
  if (_lobbyWidget && wanted && wanted == _lobbyWidgetTemplate) return;
  // Reached when the template changes, as from locked to open, or when no button is wanted. The
  // exchange clears the field, so it does not point to a destroyed node.
  Destroy(std::exchange(_lobbyWidget, nullptr).Get());
  _lobbyWidgetTemplate = wanted;
  if (!wanted) return;
  VSLAddExternalWidgetMessage message;
  _lobbyWidget = &wanted->Copy();
  _lobbyWidget->SetActive(true);
  _lobbyWidget->Get<VSLDailyMissionsWidget>()->Init();
  message.Widget = _lobbyWidget;
  message.Index = DAILY_MISSION_BOTTOM_BAR_INJECTION_INDEX;
  VSLBottomBarPubSub::Publish(message);
}

// ---- Progress

void VSLDailyMissionsService::OnDailyMissionsProgress(const VSLDailyMissionsMissionProgressUpdate& update) {
  // An update that the model refuses brings neither a notice nor a message.
  if (!_model || update.IsError() || !_model->UpdateMissionData(update.index, update.type, update.mission)) return;
  ShowProgressionToaster(update);
  OnDailyMissionsGotMissionProgressionMessage.SafeInvoke(update);
}

// The update is taken by value because the coroutine goes on after its caller has returned, when a
// reference might be dead.
Task<> VSLDailyMissionsService::ShowProgressionToaster(VSLDailyMissionsMissionProgressUpdate update) {
  co_await EndWith(this);
  constexpr auto type = VSLDialogsEnum::daily_missions_progress_toaster;
  // The same update already waits or is on show, so it isn't queued twice.
  if (DialogsManager::Instance()->IsSpecificDialogueInQueueOrDisplayed(type, Boxed(update))) co_return;
  co_await Seconds(_model->ProgressDelaySeconds(update.mission.type));
  if (!_model || _popupService->IsPopupActive(DAILY_MISSIONS_POPUP_ID)) co_return;  // the popup's card shows the progress itself
  DialogsManager::Instance()->AddToasterToQueue(type, Boxed(update));
}

// ---- Collecting

// Puts the slot's new mission into the model. After a failure all that the request may have touched is asked for.
template <class Reply>
Task<std::optional<Reply>> VSLDailyMissionsService::AskForSlot(std::string event, std::int32_t index, VSLMissionType type) {
  co_await EndWith(this);
  const auto answer = co_await Ask<Reply>(event, {{"type", static_cast<std::int32_t>(type)}, {"index", index}});
  if (!answer) {
    VSLLogger::LogError(Format("{0} failed: {1}", event, answer.error.ToString()));
    // The player sees the error when a reply came with it; otherwise it is just logged.
    if (answer.reply) ShowError({answer.error.Message});
    AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
    _event.FetchNow();
    co_return std::nullopt;
  }
  if (_model) {
    // The slot is taken from the answer, not from the arguments.
    _model->UpdateMissionData(answer->index, answer->type, answer->new_mission);
    _model->UpdateHasExtra(answer->type, answer->has_extra);
  }
  co_return answer.reply;
}

Task<> VSLDailyMissionsService::CollectRequest(std::int32_t index, VSLMissionType type, Vector3 from) {
  co_await EndWith(this);
  // A slot that is already waiting is refused, so pressing twice sends one request.
  if (!_waitingSlots.emplace(index, type).second) co_return;
  const auto hold = _event.Hold();
  while (_isCollecting) co_await NextFrame();
  // Collects go one at a time: the loop above lets a second slot wait, frame by frame, until the
  // first has cleared this flag.
  _isCollecting = true;
  std::optional<VSLDailyMissionsMissionCollectResponse> collected;
  // The model may have gone during that wait. Nothing is sent then, and the empty result takes the
  // error path below.
  if (_model) collected = co_await AskForSlot<VSLDailyMissionsMissionCollectResponse>("daily_missions_collect", index, type);
  if (collected) {
    Give(collected->rewards, from);
    // Sent while _isCollecting is still true, which tells the popup not to let its header catch up
    // before the tokens arrive.
    OnCollectResponseFlow.SafeInvoke(*collected);
  } else {
    OnDailyMissionsError.SafeInvoke();
  }
  _isCollecting = false;
  // Erased before OnSlotAnswered, so a listener that asks IsWaitingFor already gets false.
  _waitingSlots.erase({index, type});
  OnSlotAnswered.SafeInvoke(index, type, collected.has_value());
}

// Season tokens are left out: the season takes their new balance from the answer.
void VSLDailyMissionsService::Give(const std::vector<VSLItemBaseData>& rewards, Vector3 from) {
  std::vector<VSLItemBaseData> others;
  for (const auto& reward : rewards) {
    if (reward.ItemType == VSLItemType::SeasonPass) continue;
    // Packs and multi-items are gathered for one call to the items service, while the rest go to
    // the HUD as currency. For 30 season tokens, 500 of a currency and an album pack, the 30 are
    // skipped, the 500 fly from the card and the pack is claimed below.
    if (reward.ItemType == VSLItemType::AlbumPack || reward.ItemType == VSLItemType::MultiItem) others.push_back(reward);
    else Hud().RewardCurrency(CurrencyOf(reward.ItemType), reward.ItemAmount, {.duration = 0.6f, .start = from});
  }
  if (!others.empty()) _itemsService->RewardsClaimed(others);
}

// ---- Extra missions

Task<> VSLDailyMissionsService::TryPurchaseMission(std::int32_t index, VSLMissionType type, Callback<> onSendRequest) {
  co_await EndWith(this);
  // A lambda because it is asked twice: the missions, or another purchase, may have changed things
  // while the player was in the token popup.
  const auto isOffered = [=, this] { return !_isPurchasing && _model && _model->IsPurchasable(index, type); };
  if (!isOffered()) co_return;
  const auto hold = _event.Hold();
  constexpr auto currency = VSLCurrency::elevator_tokens;
  // Read before the request, since the answer changes the model and with it perhaps the price.
  const auto price = _model->ExtraMissionPrice(type).value;
  if (!VSLCurrenciesService::Instance()->HasEnoughCurrency(currency, price)) {
    const bool hasBought = co_await OutOfCurrencyService::Instance()->ShowOutOfTokensPopup(VSLPurchaseTrigger::daily_missions);
    if (!hasBought || !isOffered()) co_return;
  }
  _isPurchasing = true;
  // Marked before onSendRequest runs, so the caller's callback already sees the slot as waiting.
  _waitingSlots.emplace(index, type);
  onSendRequest.SafeInvoke();
  const auto bought = co_await AskForSlot<VSLDailyMissionsPurchaseMissionResponse>("daily_missions_buy_extra_mission", index, type);
  _isPurchasing = false;
  _waitingSlots.erase({index, type});
  // The shown balance goes down after the server has agreed, so a refusal leaves it untouched.
  if (bought) Hud().ConsumeCurrency(currency, price, {.duration = 0.4f, .particles = false});
  OnSlotAnswered.SafeInvoke(index, type, bought.has_value());
}

}  // namespace Vostrel
