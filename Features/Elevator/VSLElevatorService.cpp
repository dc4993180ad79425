#include "Features/Elevator/VSLElevatorService.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Dialogs/ErrorNotice.h"
#include "App/Events/EventIcons.h"
#include "App/Screens/HUDManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Items/IVSLItemsService.h"
#include "Core/Server/VSLConnectionService.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Sound/Sound.h"
#include "Features/Banners/IVSLBannersService.h"
#include "Features/Offers/OutOfCurrencyService.h"

namespace Vostrel {
namespace {

constexpr std::int32_t ERROR_CODE_NOT_ENOUGH_TOKENS = 1000;
constexpr int MAX_RECOVER_ATTEMPTS = 3, MAX_CONNECTION_ATTEMPTS_COUNT = 600;
constexpr auto kTokens = VSLCurrency::elevator_tokens;

bool IsAnswerLost(std::int32_t code) {
  using enum VSLServerMessageError::Code;
  return code == TimedOut || code == Disconnected || code == NotReadable;
}

// On a floor without doors nobody could go on.
Task<Answer<VSLElevatorGuessResponse>> AskAboutRide(std::string request) {
  auto answer = co_await Ask<VSLElevatorGuessResponse>(request);
  if (answer && answer->currentStep.options.empty()) answer = {std::nullopt, {VSLServerMessageError::NotReadable, "No doors"}};
  co_return answer;
}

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
  _event.FetchWhileOn("elevator", [this] { return Fetch(); });
  OnInitComplete();
}

// ---- The event

Task<bool> VSLElevatorService::Fetch() {
  co_await EndWith(this);
  const auto answer = co_await Ask<VSLElevatorGuessResponse>("get_elevator_data");
  if (!answer) {
    VSLLogger::LogError("No elevator data: " + answer.error.ToString());
    co_return false;
  }
  if (!answer->metadata || !answer->metadata->is_enabled) co_return true;
  if (!_data) _data = std::make_unique<VSLElevatorData>();
  _data->Update(*answer);
  SyncTokens();
  LiveEventLooks looks = _data->MetaData();
  if (!_data->MetaData().show_table_icon) looks.table_icon_name.clear();
  _event.Run(std::move(looks), answer->time_left_seconds);
  co_return true;
}

void VSLElevatorService::OnContent() { _data->Settings = _event.Content()->Load<VSLElevatorSettings>("ElevatorSettings"); }

void VSLElevatorService::OnEnded() {
  _event.ResetShownCount();
  _data = nullptr;
}

void VSLElevatorService::OnLogin(const VSLElevatorLoginData& login) {
  if (login.wasSwitched) _event.ResetShownCount();
}

void VSLElevatorService::OnGotElevatorTableProgressResponse(const VSLElevatorTableProgressResponse& news) {
  if (!_data) return;
  _data->Response.bar = news;
  // They are the player's, whether he sees the bar or not.
  for (const auto tokens : news.prizes) VSLCurrenciesService::Instance()->TryAddCurrencyAmount(kTokens, tokens);
  OnTableProgressAction.SafeInvoke();
}

void VSLElevatorService::PlaySound(ElevatorSoundEvent sound) {
  const auto* data = HasContent() ? _data->Settings->SoundMap.TryGetValue(sound) : nullptr;
  if (data) PlayLater(*data);
}

// ---- The ride

Task<bool> VSLElevatorService::StartPlay() {
  co_await EndWith(this);
  while (_data) {
    if (VSLCurrenciesService::Instance()->HasEnoughCurrency(kTokens, _data->CurrentStep().fee)) {
      co_return co_await Send("start_elevator");
    }
    if (!co_await BuyTokens()) break;
  }
  co_return false;
}

Task<bool> VSLElevatorService::BuyTokens() {
  return OutOfCurrencyService::Instance()->ShowOutOfTokensPopup(VSLPurchaseTrigger::elevator);
}

Task<bool> VSLElevatorService::Send(std::string request) {
  co_await EndWith(this);
  if (!_data || _isAsking || !VSLSocketIOHandler::IsSocketConnected) co_return false;
  _isAsking = true;
  const auto hold = _event.Hold();
  const auto before = _data->State();
  const auto floor = _data->CurrentStep().index;
  auto answer = co_await AskAboutRide(request);
  if (IsAnswerLost(answer.error.ErrorCode)) {
    answer = co_await AskHowThingsStand(answer);
  }
  _isAsking = false;
  if (answer) {
    Learn(*answer);
    // Each request changes the state or the floor, so that this also tells whether one without an answer was heard.
    co_return _data->State() != before || _data->CurrentStep().index != floor;
  }
  VSLLogger::LogError("The elevator refuses " + request + ": " + answer.error.ToString());
  if (answer.error.ErrorCode == ERROR_CODE_NOT_ENOUGH_TOKENS) {
    AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
    if (!co_await BuyTokens()) co_return false;
    co_return co_await Send(request);
  }
  ShowError({.message = answer.reply ? answer.error.Message : "The elevator doesn't answer. Please try again!"});
  if (!answer.reply) co_return false;
  // Who was refused may have got off elsewhere, and would stand before closed doors for ever.
  if (const auto truth = co_await Ask<VSLElevatorGuessResponse>("get_elevator_data"); truth && _data) Learn(*truth);
  co_return false;
}

void VSLElevatorService::Learn(const VSLElevatorGuessResponse& news) {
  const auto before = _data->State();
  _data->Update(news);
  SyncTokens();
  _owesPrizes |= before == ElevatorGameState::Guess && !_data->IsRiding();
}

// The ride goes on at the server, whatever reaches this phone.
Task<VSLElevatorService::Reply> VSLElevatorService::AskHowThingsStand(Reply lost) {
  for (int attempt = 0; attempt < MAX_RECOVER_ATTEMPTS && IsAnswerLost(lost.error.ErrorCode); ++attempt) {
    if (!co_await VSLNetworkHelper::WaitForConnection(MAX_CONNECTION_ATTEMPTS_COUNT)) break;
    co_await Seconds(1);
    lost = co_await AskAboutRide("get_elevator_data");
  }
  co_return lost;
}

// Only downwards: what is won comes by itself.
void VSLElevatorService::SyncTokens() {
  const auto owned = VSLCurrenciesService::Instance()->Balance(kTokens);
  Hud().ConsumeCurrency(kTokens, owned - _data->Response.tokens_balance, {.duration = 0.3f, .particles = false});
}

void VSLElevatorService::ClaimPrizes(Vector3 from) {
  if (!std::exchange(_owesPrizes, false) || !_data) return;
  const auto& balances = _data->Response.UpdateItemsBalance;
  std::vector<VSLItemBaseData> packs;
  for (const auto& item : balances) {
    if (item.ItemType == VSLItemType::AlbumPack) {
      packs.push_back(item);
      continue;
    }
    const auto gained = item.ItemAmount - VSLCurrenciesService::Instance()->GetCurrentCurrencyByType(item.ItemType);
    Hud().RewardCurrency(CurrencyOf(item.ItemType), gained, {.duration = 0.6f, .start = from});
  }
  if (!packs.empty()) GetService<IVSLItemsService>()->RewardsClaimed(packs);
  if (balances.empty()) AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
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
  popup->OpenActions.Add([] {
    if (const auto banners = FindService<IVSLBannersService>()) banners->OnElevatorPopupOpenedByUser();
  });
  _popupService->AddPopupToDisplayQueue(popup);
  Impression("lobby", "elevator_icon_active", "click");
}

// The banner has an icon in the elevator, too.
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
  popup->PopupID = "tokens_info";
  popup->PopupAssetName = _data->MetaData().bundle_name + "/" + _data->MetaData().token_info_dialog;
  popup->PopupCategory = VSLPopupCategory::Info;
  popup->CanBeShownWithOldDialogs = popup->CanBeShownWithOtherPopups = true;
  _popupService->AddPopupToDisplayQueue(popup);
}

}  // namespace Vostrel
