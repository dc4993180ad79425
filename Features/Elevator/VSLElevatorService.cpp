/*
 * Keeps the elevator ride in step with the server and pays out what it wins. Fetch fills _data;
 * start, guess and quit go through Send, which lets one request out at a time and hands the answer
 * to Learn. When a ride ends, Learn has the prizes credited, and they wait in _prizes until
 * ClaimPrizes shows them. OnEnded can drop _data during any wait, so the coroutines check it again
 * afterwards.
 */
#include "Features/Elevator/VSLElevatorService.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Dialogs/ErrorNotice.h"
#include "App/Events/EventIcons.h"
#include "App/Screens/HUDManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Items/IVSLItemsService.h"
#include "Core/Items/VSLItemBaseDataExtensions.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Sound/Sound.h"
#include "Features/Banners/IVSLBannersService.h"
#include "Features/Offers/OutOfCurrencyService.h"

namespace Vostrel {
namespace {

constexpr std::int32_t ERROR_CODE_NOT_ENOUGH_TOKENS = 1000;
constexpr int MAX_RECOVER_ATTEMPTS = 3;
constexpr auto API_ELEVATOR = "get_elevator_data", API_ELEVATOR_START = "start_elevator";
constexpr auto kTokens = VSLCurrency::elevator_tokens;

// Tells errors that leave open whether the server carried out the request from plain refusals.
// Only the former are worth asking about again.
bool IsAnswerLost(std::int32_t code) {
  using enum VSLServerMessageError::Code;
  return code == TimedOut || code == Disconnected || code == NotReadable;
}

using Reply = Answer<VSLElevatorGuessResponse>;

// An answer without doors counts as unreadable, as nobody could go on from such a floor.
Task<Reply> AskAboutRide(std::string request) {
  auto answer = co_await Ask<VSLElevatorGuessResponse>(request);
  if (answer && answer->currentStep.options.empty()) answer = {std::nullopt, {VSLServerMessageError::NotReadable, "No doors"}};
  co_return answer;
}

// After a lost answer: the ride goes on at the server, whatever reaches this phone.
Task<Reply> AskHowThingsStand(Ref<VSLElevatorData> ride, Reply lost) {
  // Asks for the present state instead of repeating the request, which might make the same move
  // twice. The loop ends after three attempts, on an answer or refusal, or when the ride is gone.
  for (int attempt = 0; attempt < MAX_RECOVER_ATTEMPTS && IsAnswerLost(lost.error.ErrorCode); ++attempt) {
    co_await Connected();
    co_await Seconds(1);
    if (!ride) break;
    lost = co_await AskAboutRide(API_ELEVATOR);
  }
  co_return lost;
}

bool IsPack(const VSLItemBaseData& item) { return item.ItemType == VSLItemType::AlbumPack; }

// How much these new balances are above the present ones. Packs are told as gains already.
std::vector<VSLItemBaseData> GainsOf(std::vector<VSLItemBaseData> balances) {
  for (auto& item : balances) {
    if (IsPack(item)) continue;
    const auto owned = VSLCurrenciesService::Instance()->GetCurrentCurrencyByType(item.ItemType);
    // With 500 owned, a new balance of 800 gives a gain of 300. A balance of 450 gives 0 and not
    // -50, as max raises it to 500 first.
    item.ItemAmount = std::max(item.ItemAmount, owned) - owned;
  }
  return balances;
}

// Takes the sound by value, since the settings it comes from may be gone when the delay is over.
Task<> PlayLater(ElevatorSoundData sound) {
  co_await Seconds(sound.StartDelay);
  Sound::Play(sound.Clip);
}

}  // namespace

void VSLElevatorService::Describe(Description<VSLElevatorService>& d) {
  using T = VSLElevatorService;
  d.Base<VSLBaseService>().Implements<IVSLElevatroService>();
  d.Injected<&T::_eventsService, &T::_popupService>();
}

void VSLElevatorService::Start() {
  _event.Ready.Add(this, &VSLElevatorService::OnContent);
  _event.Ended.Add(this, &VSLElevatorService::OnEnded);
  _event.mayShow = [this] { return HasContent(); };
  _event.FetchWhileOn("elevator", [this] { return Fetch(); });
  OnInitComplete();
}

// ---- The event

Task<bool> VSLElevatorService::Fetch() {
  co_await EndWith(this);
  const auto answer = co_await Ask<VSLElevatorGuessResponse>(API_ELEVATOR);
  if (!answer) {
    VSLLogger::LogError("No elevator data: " + answer.error.ToString());
    co_return false;
  }
  // No enabled event is still a successful fetch, with nothing to run; false is kept for a failed
  // request.
  if (!answer->metadata || !answer->metadata->is_enabled) co_return true;
  if (!_data) _data = std::make_unique<VSLElevatorData>();
  _data->Update(*answer);
  SyncTokens();
  LiveEventLooks looks = _data->MetaData();
  // Cleared in the copy alone, so the metadata keeps its icon name.
  if (!_data->MetaData().show_table_icon) looks.table_icon_name.clear();
  _event.Run(std::move(looks), answer->time_left_seconds);
  co_return true;
}

// HasContent stays false until the settings are here, which holds back the popups and sounds even
// when the ride data has come.
void VSLElevatorService::OnContent() { _data->Settings = _event.Content()->Load<VSLElevatorSettings>("ElevatorSettings"); }

void VSLElevatorService::OnEnded() {
  _event.ResetShownCount();
  // This also turns the ride reference in a waiting Send null, by which it knows to stop.
  _data = nullptr;
  _prizes.clear();
  _heldPrizes.reset();
}

void VSLElevatorService::OnLogin(const VSLElevatorLoginData& login) {
  if (login.wasSwitched) _event.ResetShownCount();
}

void VSLElevatorService::OnGotElevatorTableProgressResponse(const VSLElevatorTableProgressResponse& news) {
  if (!_data) return;
  _data->Response.bar = news;
  // The tokens are the player's, whether he sees the bar or not, so no label waits for it.
  for (const auto tokens : news.prizes) Hud().Credit({{kTokens, tokens}}).reset();
  OnTableProgressAction.SafeInvoke();
}

void VSLElevatorService::PlaySound(ElevatorSoundEvent sound) {
  const auto* data = HasContent() ? _data->Settings->SoundMap.TryGetValue(sound) : nullptr;
  if (data) PlayLater(*data);
}

// ---- The ride

Task<bool> VSLElevatorService::StartPlay() {
  co_await EndWith(this);
  // A purchase may still fall short of the fee, so the balance is checked again after each one.
  // The loop ends with a request, a declined purchase or the loss of the data.
  while (_data) {
    if (VSLCurrenciesService::Instance()->HasEnoughCurrency(kTokens, _data->CurrentStep().fee)) {
      co_return co_await Send(API_ELEVATOR_START);
    }
    if (!co_await BuyTokens()) break;
  }
  co_return false;
}

Task<bool> VSLElevatorService::BuyTokens() { return OutOfCurrencyService::Instance()->ShowOutOfTokensPopup(VSLPurchaseTrigger::elevator); }

// Carries a start, guess or quit to the server. True means that the state or the floor has
// changed; false covers a refusal, a lost answer, a closed connection or another request under
// way.
Task<bool> VSLElevatorService::Send(std::string request) {
  co_await EndWith(this);
  if (!_data || _isAsking || !VSLSocketIOHandler::IsSocketConnected) co_return false;
  const auto hold = _event.Hold();
  const Ref<VSLElevatorData> ride = _data.get();  // a log-out ends it in spite of the hold
  // Kept for comparison with the answer: a guess that leads from floor 2 to 3 shows in the index,
  // one that ends in Lose shows in the state.
  const auto before = ride->State();
  const auto floor = ride->CurrentStep().index;
  _isAsking = true;
  auto answer = co_await AskAboutRide(request);
  if (IsAnswerLost(answer.error.ErrorCode)) answer = co_await AskHowThingsStand(ride, answer);
  // Must be cleared before the retry below, or the nested Send would be turned away by this flag.
  _isAsking = false;
  if (!ride) co_return false;
  if (answer) {
    Learn(*answer);
    // Each request changes the state or the floor, so that this also tells whether one without an answer was heard.
    co_return ride->State() != before || ride->CurrentStep().index != floor;
  }
  VSLLogger::LogError("The elevator refuses " + request + ": " + answer.error.ToString());
  if (answer.error.ErrorCode == ERROR_CODE_NOT_ENOUGH_TOKENS && request == API_ELEVATOR_START) {
    // The server counts fewer tokens than StartPlay saw, so the balance is requested anew.
    AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
    if (!co_await BuyTokens()) co_return false;
    co_return co_await Send(request);
  }
  ShowError({.message = answer.reply ? answer.error.Message : "The elevator doesn't answer. Please try again!"});
  if (!answer.reply) co_return false;
  // A refused player may have got off on another device, and would stand before closed doors for ever.
  _isAsking = true;
  const auto truth = co_await AskAboutRide(API_ELEVATOR);
  _isAsking = false;
  if (truth && ride) Learn(*truth);
  co_return false;
}

void VSLElevatorService::Learn(const VSLElevatorGuessResponse& news) {
  // Update overwrites the state, so the old one is read first. Prizes are credited when a ride in
  // Guess turns out to be over.
  const auto before = _data->State();
  _data->Update(news);
  SyncTokens();
  if (before == ElevatorGameState::Guess && !_data->IsRiding()) CreditPrizes();
}

// Lowers the tokens to the server's balance. Those that are won are credited where they are shown.
void VSLElevatorService::SyncTokens() {
  const auto owned = VSLCurrenciesService::Instance()->Balance(kTokens);
  Hud().ConsumeCurrency(kTokens, owned - _data->Response.tokens_balance, {.duration = 0.3f, .particles = false});
}

void VSLElevatorService::CreditPrizes() {
  const auto& balances = _data->Response.UpdateItemsBalance;
  // GainsOf compares with the present balances, so it has to run before Credit raises them.
  // Without new balances the listed prizes are taken as they are.
  _prizes = balances.empty() ? _data->Response.AllPizes : GainsOf(balances);
  _heldPrizes = Hud().Credit(_prizes);
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);  // the answer to a recovery may name no prize at all
  // With the popup closed nobody else would show the prizes, so they are claimed at once.
  if (!_popupService->IsPopupActive(kPopupId)) ClaimPrizes({});
}

void VSLElevatorService::ClaimPrizes(Vector3 from) {
  // Emptying _prizes first means that a second call finds nothing left to claim.
  auto prizes = std::exchange(_prizes, {});
  const auto packs = VSLItemBaseDataExtensions::FilteredItemsByType(prizes, std::array{VSLItemType::AlbumPack});
  std::erase_if(prizes, IsPack);
  Hud().AnimateCurrencyRewards(prizes, {}, from);
  // The labels are let go only after the animation has been started.
  _heldPrizes.reset();
  if (!packs.empty()) GetService<IVSLItemsService>()->RewardsClaimed(packs);
}

// ---- Its popups

std::shared_ptr<VSLBasePopupData> VSLElevatorService::NewPopup() const {
  auto popup = std::make_shared<VSLBasePopupData>();
  _event.FillPopup(*popup);
  return popup;
}

void VSLElevatorService::OnIconClick() {
  if (!HasContent()) return;
  const auto popup = NewPopup();
  // Runs when the popup opens, which can be later than the click as popups queue up. The banner
  // service may be absent.
  popup->OpenActions.Add([] {
    if (const auto banners = FindService<IVSLBannersService>()) banners->OnElevatorPopupOpenedByUser();
  });
  _popupService->AddPopupToDisplayQueue(popup);
  Impression("lobby", "elevator_icon_active", "click");
}

// The banner's icon may stand in the elevator's own popup, which is open already then.
void VSLElevatorService::ShowElevatorPopupFromBanner() {
  if (!HasContent()) return;
  const auto popup = NewPopup();
  if (_popupService->IsPopupActive(popup->PopupID)) return;
  popup->CanBeShownWithOtherPopups = true;
  _popupService->AddPopupToDisplayQueue(popup);
}

void VSLElevatorService::ShowTokensInfoDialog() {
  if (!HasContent()) return;
  const auto popup = NewPopup();
  // Its own id keeps this dialog from passing for the elevator popup in the IsPopupActive checks.
  popup->PopupID = "tokens_info";
  popup->PopupAssetName = _data->MetaData().bundle_name + "/" + _data->MetaData().token_info_dialog;
  popup->PopupCategory = VSLPopupCategory::Info;
  popup->CanBeShownWithOldDialogs = popup->CanBeShownWithOtherPopups = true;
  _popupService->AddPopupToDisplayQueue(popup);
}

}  // namespace Vostrel
