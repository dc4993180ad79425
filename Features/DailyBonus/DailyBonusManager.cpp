/*
 * Carries the daily bonus from login to payout. The login reply becomes _settings, two lobby steps
 * announce and then queue the calendar, and the calendar or a day about to end sends the claim.
 * AskForRewards repeats the request until a reply comes, the day is over or the settings change,
 * and GiveRewards credits and shows what was won. The steps share _settings, where null means
 * nothing to offer, and _claim, which goes from Open to Sent and on to Done or Refused.
 */
#include "Features/DailyBonus/DailyBonusManager.h"

#include "App/AppManager.h"
#include "App/Lobby/LobbyStep.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/LoginPart.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Items/VSLCurrencyDataExtensions.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Engine/Data/Preferences.h"

namespace Vostrel {
namespace {

constexpr std::string_view DAILY_BONUS_HASH_KEY = "daily_bonus_data_hash",  // goes with each login
    DAILY_BONUS_DATA_KEY = "daily_bonus_cached_data";
constexpr std::int32_t kAutoClaimUnderSeconds = 20;
constexpr double kAskAgainAfter = 30;
const std::string kPopup = "daily_bonus";

// The server leaves the metadata out when the device has them already.
Json MetadataOf(const DailyBonusResponse& response) {
  if (!Trimmed(response.hash).empty()) return response.metadata;
  const auto kept = Preferences::GetString(DAILY_BONUS_DATA_KEY);
  return kept.empty() ? Json() : ParseJson(kept);
}

void Keep(const DailyBonusResponse& response) {
  if (Trimmed(response.hash).empty()) return;
  Preferences::SetString(DAILY_BONUS_HASH_KEY, response.hash);
  Preferences::SetString(DAILY_BONUS_DATA_KEY, JsonText(response.metadata));
}

const LoginPart<DailyBonusResponse> part{
    "reward_calendar", [](const DailyBonusResponse& response) { DailyBonusManager::Instance()->GenerateSettingsFromResponse(response); }};

Routine ShowDailyBonus() {
  DailyBonusManager::Instance()->CheckAndShowDailyBonusDialog();
  co_return;
}
// Announced early, so that offers queued during the lobby's start wait for the calendar.
Routine AnnounceDailyBonus() {
  DailyBonusManager::Instance()->AnnounceDialog();
  co_return;
}
const LobbyStep announcement{LobbyStart::Widgets, &AnnounceDailyBonus}, step{LobbyStart::DailyBonus, &ShowDailyBonus};

}  // namespace

void DailyBonusManager::Describe(Description<DailyBonusManager>& d) {
  using T = DailyBonusManager;
  d.Injected<&T::_eventsService, &T::_popupService, &T::_itemsService>();
}

void DailyBonusManager::Init() {
  _eventsService->AddEventListener(this, &DailyBonusManager::OnSocketReconnect);
  _eventsService->AddEventListener<VSLOnUserLogOutEvent>(this, &DailyBonusManager::Forget);
}

// Runs at logout and before each login's reply is read. Dropping the settings also stops an
// AskForRewards still waiting for the old ones.
void DailyBonusManager::Forget() {
  _settings = nullptr;
  _claim = Claim::Open;
  WasDailyPopupShown = false;
}

void DailyBonusManager::GenerateSettingsFromResponse(const DailyBonusResponse& response) {
  Forget();
  if (!response.enabled || !response.status) return;
  Guarded([&] {
    DailyBonusMetadata metadata;
    if (!VSLJsonParsers::Default().ReadJson(MetadataOf(response), metadata)) return;
    // Stored only once the metadata could be read, so an unreadable reply doesn't replace the good
    // copy. This comes before the check of status_changed, so the copy is renewed even when there
    // is no calendar to show.
    Keep(response);
    if (response.status->status_changed) _settings = std::make_shared<DailyBonusSettings>(response, metadata);
  });
  // With 20 seconds or fewer left the claim goes out at login, without a start position; with 21
  // it waits for the calendar.
  if (ShouldAutoClaim()) SendClaimMessage();
}

// ---- The calendar

// True when the day would end before the player has seen the calendar.
bool DailyBonusManager::ShouldAutoClaim() const { return _settings && _settings->FetchRemainingSeconds() <= kAutoClaimUnderSeconds; }

bool DailyBonusManager::IsDialogDue() const {
  const bool isNew = Models().IsNewUserFlow() || (Models().isFirstLaunch && Models().lobbyData && Models().lobbyData->firstTimeInLobby);
  // A finished claim keeps the calendar due even after the day is over, so a reward claimed
  // automatically is still shown. An unclaimed one lapses with the day.
  return _settings && !WasDailyPopupShown && !isNew && (_claim == Claim::Done || !_settings->IsOver());
}

void DailyBonusManager::AnnounceDialog() {
  if (IsDialogDue()) _popupService->RegisterAutoOpenPriorityByCtegory(VSLPopupPriorityCategory::DailyBonus);
}

void DailyBonusManager::CheckAndShowDailyBonusDialog() {
  if (!IsDialogDue() || Hud().curScreenType != VSLScreensEnum::LOBBY) return;
  if (ShouldAutoClaim()) SendClaimMessage();
  const auto popup = std::make_shared<VSLBasePopupData>();
  popup->PopupID = kPopup;
  popup->PopupAssetName = "daily_bonus_basic/daily_bonus";
  popup->BundleVersion = _settings->Metadata().bundle_version;
  popup->DisplayPriority = _popupService->GetCategoryPriority(VSLPopupPriorityCategory::DailyBonus);
  popup->SupportingScreens = {VSLScreensEnum::LOBBY};
  // Asked again because the popup may wait in the queue while the player logs out or the day ends.
  popup->IsAutoShowValid = [this] { return IsDialogDue(); };
  popup->OpenActions.Add(this, [this] { WasDailyPopupShown = true; });
  // A calendar that closed without a claim is offered again. After a refusal the next login offers it.
  popup->CloseActions.Add(this, [this] { WasDailyPopupShown = _claim != Claim::Open; });
  AnnounceDialog();
  _popupService->AddPopupToDisplayQueue(popup);
}

// ---- The claim

void DailyBonusManager::SendClaimMessage(std::optional<Vector3> from) {
  // Open and Refused pass, so a refused claim can be sent again, but two requests never run side
  // by side for the same settings.
  if (!_settings || _claim == Claim::Sent || _claim == Claim::Done) return;
  _claim = Claim::Sent;
  _flightStart = from;
  AskForRewards();
}

Task<> DailyBonusManager::AskForRewards() {
  const Ref self(this);
  // Holding the old settings keeps their address from being reused, so the comparison of pointers
  // reliably tells a new login's settings from these.
  const auto claimed = _settings;
  const auto isWaiting = [&] { return self && _settings == claimed; };  // the next login tells anew whether a reward waits
  while (isWaiting()) {
    const auto answer = co_await Ask<DailyBonusClaimUpdateResponse>("reward_calendar_claim");
    if (!isWaiting()) co_return;
    if (answer && answer->status_changed) {
      _claim = Claim::Done;
      co_return co_await GiveRewards(answer->updated_level);
    }
    if (answer.reply) {
      // A refused claim may be repeated. "Nothing to claim" means that an earlier claim went through and its answer was lost.
      _claim = answer ? Claim::Done : Claim::Refused;
      VSLLogger::LogException(Format("The daily bonus can't be claimed: {0} ({1})", answer.error.Message, answer.error.ErrorCode));
      AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
      co_return;
    }
    // No reply came. On a live connection the pause keeps the requests 30 seconds apart; on a lost
    // one, the wait for the connection is pause enough.
    if (VSLSocketIOHandler::IsSocketConnected) co_await RealSeconds(kAskAgainAfter);
    co_await Connected();
    if (isWaiting() && claimed->IsOver()) {
      _claim = Claim::Refused;
      AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);  // only the answer may have been lost
      co_return;
    }
  }
}

// All is credited at once; one currency flies after the other.
Task<> DailyBonusManager::GiveRewards(float updatedLevel) {
  using enum VSLItemType;
  co_await EndWith(this);
  const auto player = Models().playerModel;
  if (!player) co_return;
  std::vector<std::pair<VSLItemBaseData, HeldBack>> currencies;
  std::vector<VSLItemBaseData> others;
  const auto& status = _settings->Status();
  for (const auto& item : VSLCurrencyDataExtensions::AggregateRewards(status.rewards_v2, status.tier_rewards_v2)) {
    // The server keeps shields for the calendar; experience comes as the new level.
    if (item.ItemType == Shield || item.ItemType == ConvertedShield || item.ItemType == Xp || item.ItemType == MultiItem) continue;
    if (item.ItemType == AlbumPack) others.push_back(item);
    else currencies.emplace_back(item, Hud().Credit(std::vector{item}));
  }
  // The loop above skips every MultiItem, so they are taken here from both lists as the server
  // sent them.
  for (const auto* rewards : {&status.rewards_v2, &status.tier_rewards_v2}) {
    std::ranges::copy_if(*rewards, std::back_inserter(others), [](const auto& item) { return item.ItemType == MultiItem; });
  }
  if (!others.empty()) _itemsService->RewardsClaimed(others);

  const bool isSeen = _flightStart.has_value();
  // A claim without a start position, sent by the manager itself, shows no particles or text. The
  // currency model is left alone because Credit has already dealt with the amounts.
  const RewardShow show{.duration = HUDRewards::chipsAnimationDuration,
                        .particles = isSeen,
                        .text = isSeen,
                        .start = _flightStart,
                        .updateCurrencyModel = false};
  const Callback<> landed(this, &DailyBonusManager::OnRewardLanded);
  // The whole number is added before the first flight, 3 for two currencies, so that the dialog
  // doesn't see zero and close during the delay between two flights.
  _flying += static_cast<int>(currencies.size()) + 1;  // and the experience
  for (auto& [item, held] : currencies) {
    // The delays leave time for a logout. The gain is then shown as 0, so it isn't told to another
    // player, but the call is still made because its flight is already counted.
    Hud().RewardCurrency(CurrencyOf(item.ItemType), Models().playerModel == player ? item.ItemAmount : 0, show, landed);
    held.reset();
    float delay = 0;
    if (isSeen && RewardAnimationManager::Instance()->FetchDelayForType(CurrencyOf(item.ItemType), delay)) co_await Seconds(delay);
  }
  // Experience is shown as the difference of levels: from 12.25 to 12.5 it is 0.25.
  Hud().RewardExperience(Models().playerModel == player ? updatedLevel - player->playerTotalLevel() : 0, show, landed);
}

}  // namespace Vostrel
