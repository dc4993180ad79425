/*
 * Runs the socket connection to the game server and the player's session on top of it. Init
 * prepares the socket handler and the singletons, and OnStart adds the listeners before it
 * connects. Until a configuration has come, a connect starts AskForConfig, which repeats its
 * request until OnConfig sets _gotConfigData and opens the sign-in; after that, a reconnect goes
 * to OnReconnected. Requests and messages both leave through Emit, which drops them when the
 * socket isn't connected. LogOut ends the session before the models forget the player.
 */
#include "App/AppManager.h"

#include <SDL.h>

#include "App/Analytics/AnalyticsManager.h"
#include "App/AtStart.h"
#include "App/Boot/GlobalEnumSettings.h"
#include "App/Content/DownloadManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/VSLNoConnectionPopup.h"
#include "App/Screens/HUDManager.h"
#include "App/Screens/IScreenCover.h"
#include "App/Screens/NavigationManager.h"
#include "App/Server/GameRequests.h"
#include "App/Server/RequestEnvelope.h"
#include "App/Server/Requests.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/AwayManager.h"
#include "App/Session/ModelsManager.h"
#include "App/Session/VSLRebuyItemData.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Events/VSLTableEvents.h"
#include "Core/Helpers/GrowingPause.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Server/ServerPush.h"
#include "Core/Services/ServerTimeService.h"
#include "Core/Services/VSLPermissionsService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Loop/Frame.h"

namespace Vostrel {
namespace {

const Registered<AppManager> registered;

constexpr double kConfigPatience = 4;  // seconds for an answer
constexpr std::string_view kStoredVersion = "storedVersionNumber";

VSLScreensEnum CurrentScreen() { return Hud().curScreenType; }
bool IsInLobbyOrGame() { return CurrentScreen() == VSLScreensEnum::LOBBY || CurrentScreen() == VSLScreensEnum::GAME; }

void LogPermissions(const std::string& trigger) {
  VSLPermissionsService::UpdatePersistentFlags();
  const auto told = [](bool isAllowed) { return isAllowed ? "True" : "False"; };
  AnalyticsManager::LogEvent(VSLEventNames::update_permissions,
                             {{VSLDataKey::trigger, Boxed(trigger)},
                              {VSLDataKey::camera_is_allowed, told(VSLPermissionsService::IsCameraAllowed())},
                              {VSLDataKey::mic_is_allowed, told(VSLPermissionsService::IsMicrophoneAllowed())}});
}

}  // namespace

void AppManager::Describe(Description<AppManager>& d) { d.Base<VSLSingleton<AppManager>>().Injected<&AppManager::_popupService>(); }

// ---- Beginning

void AppManager::Init() {
  World::SurviveScenes(GetNode());
  // Holds until OnConfig puts the configured framerate in its place.
  FrameRate::target = 60;
  IVSLPopupSurroundings::Current = this;
  IVSLMessageSender::Current = this;
  _socketHandler = &Node::New("Main Socket Handler", &GetNode()).Add<VSLSocketIOHandler>();

  const auto& version = GlobalEnumSettings::Instance().appVersion;
  // The new number is stored at once, so this sets isNewVersion only in the first run after a
  // change of version.
  if (Preferences::GetString(kStoredVersion) != version) {
    Models().isNewVersion = true;
    Preferences::SetString(kStoredVersion, version);
  }
  NavigationManager::Instance();
  DownloadManager::Instance();
  AwayManager::Instance();
  // C++ leaves the order of static objects open between source files, so no function registered
  // here may count on one from another file having run before it.
  for (const auto start : AtStart::All()) Guarded(start);
  // The popup service is optional: without it there is no alerts manager, and the other methods
  // check _popupService before they use it.
  if (!_popupService) return;
  _alertsManager = std::make_unique<VSLAlertsManager>();
  _popupService->TryReplaceMainCanvas();
}

void AppManager::OnStart() {
  // The handlers are added before StartConnect, so that even a quick connection finds them in
  // place.
  _socketHandler->OnGotEvent.Add(this, &AppManager::OnGotEvent);
  _socketHandler->On("connect", this, &AppManager::OnConnect);
  _socketHandler->On("disconnect", this, &AppManager::OnDisconnect);
  _socketHandler->On("reconnect_attempt", this, &AppManager::OnReconnectingAttempt);
  VSLConnectionService::Instance()->OnConnectionStatusChanged.Add(this, &AppManager::OnConnectionStatusChanged);
  EventsService->AddEventListener<VSLOnJoinTableEvent>([](const auto&) { LogPermissions("join_table"); });
  StartConnect();
  LogPermissions("app_loads");
}

void AppManager::StartConnect() {
  const auto& config = Models().configData;
  _socketHandler->CreateSocketManager(config.GetGameServer(),
                                      {{"username", Preferences::GetString("playerId")},
                                       {"os", GlobalEnumSettings::GetClientOS()},
                                       {"version", std::to_string(GlobalEnumSettings::Instance().GetMustUpdateVersion())},
                                       {"flow_id", AnalyticsManager::flowUID()}});
  AnalyticsManager::LogEvent(VSLEventNames::request_socket_connect);
}

// ---- Sending

bool AppManager::Send(VSLNetworkEnum requestType, const Boxed& argument) {
  // Other requests go out within this call, so their result tells whether they were sent.
  if (requestType != VSLNetworkEnum::GET_BALANCE) return SendNow(requestType, argument);
  // One question for the balance serves a whole frame, and goes out behind all that the frame asks for.
  if (!VSLSocketIOHandler::IsSocketConnected) return false;
  // The first call in a frame sets the flag and posts the task; a second one finds it set and
  // returns true without posting. For the balance, true therefore means that the question is due,
  // not that it has gone out.
  if (std::exchange(_isBalanceDue, true)) return true;
  PostToMainThread([self = Ref(this)] {
    // The task runs later, when the manager may be gone, hence the Ref and this check.
    if (!self) return;
    // Cleared before the sending, so that a failed send doesn't keep the next question from being
    // posted.
    self->_isBalanceDue = false;
    if (Models().playerModel) self->SendNow(VSLNetworkEnum::GET_BALANCE, {});
  });
  return true;
}

// Makes the request for the type and hands it to Emit. A type for which GameRequests makes nothing
// is logged and gives false. The request's onSent and then onRequestSent are called only when Emit
// has returned true, so listeners aren't told of a dropped request.
bool AppManager::SendNow(VSLNetworkEnum requestType, const Boxed& argument) {
  VSLLogger::Log("Request type: " + EnumName(requestType));
  bool isSent = false;
  Guarded([&] {
    auto request = GameRequests::Make(requestType, argument);
    if (!request) return VSLLogger::Log("Nothing to ask for: " + EnumName(requestType));
    isSent = Emit(request->event, request->data);
    if (!isSent) return;
    if (request->onSent) request->onSent(request->data);
    onRequestSent.SafeInvoke(requestType);
  });
  return isSent;
}

// Goes straight to Emit, so onRequestSent isn't called for these messages.
bool AppManager::Send(const VSLServerMessageBase& message) { return Emit(message.EventName, message.Parameters()); }

bool AppManager::Emit(const std::string& eventName, JsonObject data) {
  if (!VSLSocketIOHandler::IsSocketConnected) {
    // No answer will come to a request that is dropped, so a loader waiting for one would stay on
    // the screen.
    Hud().ClearLoader();
    return false;
  }
  auto message = RequestEnvelope();
  // The request's own values replace fields of the same name in the envelope.
  for (auto& [key, value] : data) message[key] = std::move(value);
  if (IsLoginOrRegisterEvent(eventName)) AddLoginFields(eventName, message);
  // Set last, so it replaces a value of the same name from the data. OnGotEvent reads this field
  // from the server's messages to work out the latency.
  message["client_request_ts"] = Clock::UtcMs();
  VSLLogger::Log("SEND " + eventName);
  return _socketHandler->Send(eventName, message);
}

// ---- The connection

// Every message of the server may carry its time, by which the clock is set.
void AppManager::OnGotEvent(const std::string&, const Json& message) {
  // A message that is no object, a missing key and a value that is no whole number all give 0,
  // which the checks below take as "not told". The error code keeps to_number from throwing.
  const auto time = [&](std::string_view key) {
    const auto* members = message.if_object();
    const auto* value = members ? members->if_contains(key) : nullptr;
    boost::system::error_code notWhole;
    return value ? value->to_number<std::int64_t>(notWhole) : 0;
  };
  const auto sent = time("client_request_ts"), server = time("server_ts");
  if (server > 0) ServerTimeService::UpdateServerTime(server, sent);
  if (sent > 0) ServerTimeService::UpdateLatency(sent);
}

void AppManager::OnConnect() {
  VSLNoConnectionPopup::CloseAll();
  if (!_gotConfigData) {
    // A connection may drop and return while the routine is still asking. Stopping the old one
    // leaves a single routine at work, which asks at once and begins with a fresh pause.
    _askingForConfig.Stop();
    _askingForConfig = StartRoutine(AskForConfig());
    return;
  }
  if (VSLSocketIOHandler::DidReconnect) OnReconnected();
}

// The sign-in can't begin without the configuration, so it is asked for until it comes.
Routine AppManager::AskForConfig() {
  // The first request goes out without a wait, and _gotConfigData is looked at again after each
  // pause. If pause.Next() gives 2, the wait is 4 + 2 = 6 seconds. A request dropped for want of a
  // connection needs no care here, as the next round repeats it.
  for (GrowingPause pause; !_gotConfigData; co_await RealSeconds(kConfigPatience + pause.Next())) {
    Send(VSLNetworkEnum::CONFIG);
  }
}

void AppManager::OnConfig(const ConfigResponse& response) {
  Models().UpdateConfigData(response.config_data);
  FrameRate::target = Models().configData.framerate;
  // Added before ForceInvokeAllEvents, so that what this call sets off can reach the listener.
  Models().ConversionData.OnGotConversionData.AddOnce(this, &AppManager::OnGotConversionData);
  Models().ConversionData.ForceInvokeAllEvents(false);
  // A later configuration updates the models and the framerate, but must not report the app as
  // loaded again or throw the player back to the sign-in.
  if (std::exchange(_gotConfigData, true)) return;
  AnalyticsManager::FireAppLoadedEvent();
  Hud().ShowScreen(VSLScreensEnum::AUTHENTICATION);
}

void AppManager::OnGotConversionData(const ConversionData& data) {
  if (Trimmed(data.RawData).empty()) return;
  Send(VSLNetworkEnum::CONVERSION_DATA, ConversionDataRequest{data.Source, CurrentScreen(), data.RawData});
}

void AppManager::OnDisconnect() {
  // When the app is quitting, the loss of the connection is expected and needs no popup.
  if (_isAppQuitting) return;
  VSLNoConnectionPopup::Show();
}

void AppManager::OnReconnectingAttempt() { Hud().ClearLoader(); }

void AppManager::OnReconnected() {
  OnReconnectEvent.SafeInvoke();
  EventsService->InvokeVSLEvent(VSLOnSocketReconnectEvent());
  if (loggedIn) Send(VSLNetworkEnum::GET_BALANCE);  // what he got or spent last may have been lost on the way
  // Read once, before the screen is changed below; the check near the end relies on this earlier
  // value.
  const auto screen = CurrentScreen();
  // Inside a game the screen is left alone. Elsewhere a signed-in player who isn't in the lobby is
  // taken there, and one who isn't signed in is taken to the sign-in unless he is in the lobby or
  // already there.
  if (!Models().isInsideGame) {
    if (screen != VSLScreensEnum::LOBBY && loggedIn) {
      CloseAllPopupsAndDialogs();
      Hud().BackToLobby();
    } else if (screen != VSLScreensEnum::LOBBY && screen != VSLScreensEnum::AUTHENTICATION) {
      Hud().ShowScreen(VSLScreensEnum::AUTHENTICATION);
    }
    Hud().UpdateScreen(VSLScreensEnum::ALL, "reconnected");
  }
  // A player who was at the sign-in when the connection came back leaves here, so the loader and
  // the UI aren't released on his behalf.
  if (screen == VSLScreensEnum::AUTHENTICATION) return;
  Hud().ClearLoader();
  Hud().EnableUI(true);
}

// In the lobby and at the table, the loss of the game server counts instead.
void AppManager::OnConnectionStatusChanged(VSLConnectionState, VSLConnectionState state) {
  if (IsInLobbyOrGame()) return;
  if (state == VSLConnectionState::CONNECTED) VSLNoConnectionPopup::CloseAll();
  else VSLNoConnectionPopup::Show();
}

// ---- The session

void AppManager::OnSessionStart(const std::string& sessionId) {
  SessionID = sessionId;
  AnalyticsManager::LogEvent(VSLEventNames::start_session, {{VSLDataKey::session_id, Boxed(SessionID)}});
}

void AppManager::OnSessionEnd() {
  AnalyticsManager::LogEvent(VSLEventNames::end_session, {{VSLDataKey::session_id, Boxed(SessionID)}}, true);  // while it knows the player
  SessionID = "none";
}

void AppManager::OnLoggedIn() {
  loggedIn = true;
  _socketHandler->HearPlayerPushes();
}

// The order matters. The player's pushes are dropped and the waiting requests failed before the
// dialogs close, and OnSessionEnd comes before Models().Logout(), because its event still needs
// the player and the SessionID. It doesn't change the screen; OnUserActionLogOut does that after
// calling it.
void AppManager::LogOut() {
  _socketHandler->DropPlayerPushes();
  ServerCommunicationService::Instance()->FailWaiting();
  CloseAllPopupsAndDialogs();
  loggedIn = false;
  OnSessionEnd();
  Models().Logout();
}

void AppManager::OnUserActionLogOut() {
  // Nothing that waits for this player is for the next one.
  if (_popupService) _popupService->DropWaiting();
  DialogsManager::Instance()->ClearToastersQueue();
  LogOut();
  if (_popupService) _popupService->DropWaiting();  // closing popups may have queued others
  DialogsManager::Instance()->DestroyClosedDialogs();
  EventsService->InvokeVSLEvent(VSLOnUserLogOutEvent());
  AuthenticationDataService::ForgetPlayer();
  Hud().ShowScreen(VSLScreensEnum::AUTHENTICATION);
}

void AppManager::CloseAllPopupsAndDialogs() {
  DialogsManager::Instance()->CloseAllDialogs();
  if (_popupService) _popupService->DestroyAll();
}

// ---- Leaving

void AppManager::OnApplicationPause(bool paused) {
  const auto purchases = FindService<IVSLPurchaseService>();
  const bool isPurchasing = purchases && purchases->PurchasingInProcess;
  if (paused) Restarts.OnGameSuspend();
  else if (!isPurchasing && Restarts.TryRestartOnGameResume()) return;
  OnApplicationChangePause.SafeInvoke(paused);
  EventsService->InvokeVSLEvent(VSLOnApplicationPauseEvent(paused));
  if (paused) return;
  // The player can change permissions in the phone's settings while the app is in the background,
  // so they are reported anew.
  LogPermissions("back_from_background");
}

void AppManager::OnApplicationQuit() {
  _isAppQuitting = true;
  VSLSingleton::OnApplicationQuit();
}

void AppManager::OpenPurchaseRebuy(const VSLRebuyItemData& rebuy) {
  if (const auto offers = IVSLOutOfCurrencyService::Current) offers->ShowOutOfCurrecnyOfferDialog(rebuy);
  else VSLLogger::LogException("No feature offers chips");
}

// This only queues the event. Code after the call still runs, and the app ends once the event loop
// has handled SDL_QUIT.
void AppManager::Quit() {
  SDL_Event quit{.type = SDL_QUIT};
  SDL_PushEvent(&quit);
}

// A screen cover and the new player's flow count as dialogs here, even when DialogsManager shows
// none.
bool AppManager::IsAnyDialogShowing() const {
  return IScreenCover::Current || Models().IsNewUserFlow() || DialogsManager::Instance()->IsAnyDialogShowing();
}

bool AppManager::MayOpenByItself() const {
  // Without a current screen there is nothing to interrupt, so the answer is true.
  const auto screen = Hud().CurrentScreen();
  return !screen || screen->MayBeInterrupted();
}

// A player gets no offers before he has played a hand.
bool AppManager::MayOffer() const { return Models().playerModel && Models().playerModel->handsplayed > 0; }

float AppManager::LobbyDelaySeconds() const { return Models().configData.delay_banners_lobby; }

void AppManager::ShowScreenUI() { Hud().EnableUI(true); }

void AppManager::ShowToaster(std::string_view type, Node& toaster, const Boxed& data) {
  DialogsManager::Instance()->ShowDialogue(type, &toaster, data, true);
}

namespace {
// A reply without "config_data" is ignored, and AskForConfig asks again.
void OnGotConfig(const Json& message) {
  ConfigResponse response;
  if (!FieldNameJson().ReadJson(message, response)) return;
  const auto* data = message.get_object().if_contains("config_data");
  // A null or a list under the key is ignored like a missing one, so OnConfig doesn't overwrite
  // the models with it.
  if (data && data->is_object()) AppManager::Instance()->OnConfig(response);
}

// A reply with login_data starts the keeping of the player's pushes, because OnLoggedIn lets them
// be heard only later, when his models are filled. A reply without it changes nothing.
void OnLoginReply(const Json& reply) {
  const auto* login = reply.is_object() ? reply.get_object().if_contains("login_data") : nullptr;
  if (login && login->is_object()) VSLSocketIOHandler::Instance()->KeepPlayerPushes();
}

// Registered at the start of the program, before there is a player. Login and registration share a
// handler, as it looks for login_data in both replies.
const AnybodysPushes pushes{{"gotConfig", Push<OnGotConfig>}, {"login_v2", OnLoginReply}, {"register_v2", OnLoginReply}};
}  // namespace

}  // namespace Vostrel
