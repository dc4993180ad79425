/*
 * Connects the push kit with the game. Init restores the stored token data, and OnStart then
 * listens to the kit, whose changes are stored and sent to the server. Questions for the
 * permission are gathered in one list, so that a single answer from the kit serves everybody
 * waiting. Clicks on notifications are logged for analytics only if they come shortly after the
 * game got in front.
 */
#include "App/Notifications/OneSignalManager.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/AtStart.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Events/VSLAlertEvents.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/Settings.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Reports.h"

namespace Vostrel {
namespace {

constexpr std::string_view PUSH_TOKEN_DATA_KEY = "push_token_data";
constexpr double kOpeningSeconds = 2;

}  // namespace

FIELDS(PushTokenData, &T::token, &T::subscribed)

void OneSignalManager::Describe(Description<OneSignalManager>& d) { d.Base<VSLSingleton<OneSignalManager>>(); }

void OneSignalManager::Init() {
  World::SurviveScenes(GetNode());
  Guarded([this] { FieldNameJson().Read(Preferences::GetString(PUSH_TOKEN_DATA_KEY), _pushTokenData); });
}

void OneSignalManager::OnStart() {
  auto& push = Kits::Push();
  // The handlers are added before Initialize, so that nothing the kit reports while starting is
  // missed.
  push.clicked.Add(this, &OneSignalManager::HandleNotificationClicked);
  push.subscriptionChanged.Add(this, &OneSignalManager::OnPushSubscriptionChanged);
  push.Initialize(Settings::Get("pushApplicationId", ""));
  push.ClearShown();
  _inFrontSince = Clock::RealTime();
}

void OneSignalManager::OnApplicationPause(bool isPaused) { _inFrontSince = isPaused ? std::nullopt : std::optional(Clock::RealTime()); }

// Only a click that opened the game counts. The kit tells of it once frames run again, when the game is in front already.
void OneSignalManager::HandleNotificationClicked(const PushClick& click) {
  VSLLogger::Log("OneSignalManager HandleNotificationOpened " + click.notificationId);
  // If the game came to the front at 100 s, a click told at 101 s is logged and one at 103 s
  // isn't. While no time is set, the game is in the background and the click counts too.
  if (_inFrontSince && Clock::RealTime() - *_inFrontSince > kOpeningSeconds) return;
  AnalyticsManager::LogEvent(VSLEventNames::opened_from_push_notification, {{VSLDataKey::promotion_id, Boxed(click.notificationId)}});
}

// ---- The token

void OneSignalManager::OnPushSubscriptionChanged(const PushSubscriptionChange& change) {
  // Kept and stored before sending, since SendPushToken gives up while no player is known; a later
  // call then sends what is held here.
  _pushTokenData = {change.current.token, change.current.optedIn};
  Preferences::SetString(PUSH_TOKEN_DATA_KEY, FieldNameJson().Text(_pushTokenData));
  Kits::Attribution().SetUninstallToken(change.current.token);
  SendPushToken();
}

void OneSignalManager::SendPushToken() {
  if (Models().PlayerId().empty()) return VSLLogger::Log("OneSignalManager SendPushToken no player data, aborting send");
  AppManager::Instance()->Send(VSLNetworkEnum::UPDATE_DEVICE_TOKEN, Boxed(_pushTokenData.subscribed ? _pushTokenData.token : ""));
}

void OneSignalManager::SetUser(const std::string& id) {
  Guarded([&] {
    Kits::Push().AddTag("c_id", id);
    Kits::Push().LogIn(id);
  });
}

// ---- Permission

void OneSignalManager::AskNotificationPermission(const Callback<bool>& answered) {
  auto& waiting = _askNotificationPermissionCallbacks;
  // An entry in the list is the mark that a question is open, so this has to be read before the
  // new callback is added. That is also why the empty callback from OfferNotifications is listed.
  const bool isAsked = !waiting.empty();
  if (!std::ranges::count(waiting, answered)) waiting.push_back(answered);
  if (isAsked) return;
  auto& push = Kits::Push();
  const auto request = [&] { push.RequestPermission(push.HasPermission(), {this, &OneSignalManager::PromptForPushNotificationsReponse}); };
  // When the request fails, no answer would come from the kit. Answering with false empties the
  // list; otherwise later callers would join a question that never ends.
  if (!Guarded(request)) PromptForPushNotificationsReponse(false);
}

void OneSignalManager::OfferNotifications(const std::string& reason) {
  // The flag is set only if the permission is missing, so a player who has it doesn't use up the
  // one offer of this run.
  if (Kits::Push().HasPermission() || std::exchange(_wereOffered, true)) return;
  Callback<> ask;
  ask.Add(this, [this] { AskNotificationPermission({}); });
  GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnAlertEvent({"Notice", reason, "Not now", "Ok"}, VSLAlertPopupType::Generic, ask));
}

void OneSignalManager::PromptForPushNotificationsReponse(bool accepted) {
  VSLLogger::Log(Format("OneSignalManager PromptForPushNotificationsResponse: {0}", accepted));
  acceptedNotificationPermission = accepted;
  // The list is emptied before the callbacks run, so one that asks again opens a new question
  // instead of changing the list being walked through.
  for (const auto& waiting : std::exchange(_askNotificationPermissionCallbacks, {})) waiting.SafeInvoke(accepted);
}

namespace {
// Whoever invites friends wants to know when they come.
const AtStart invitationStart{[] {
  AppManager::Instance()->onRequestSent.Add(&*AppManager::Instance(), [](VSLNetworkEnum request) {
    if (request != VSLNetworkEnum::INVITE_TO_GAME) return;
    OneSignalManager::Instance()->OfferNotifications("We will alert you when your friend joined to the table!");
  });
}};
}  // namespace

}  // namespace Vostrel
