#pragma once

#include "App/Boot/RestartManager.h"
#include "Core/Base/VSLSingleton.h"
#include "Core/Popups/IVSLPopupSurroundings.h"
#include "Core/Popups/VSLAlertsManager.h"
#include "Core/Server/IVSLMessageSender.h"
#include "Core/Server/VSLConnectionService.h"
#include "Core/Server/VSLNetworkEnum.h"
#include "Core/Server/VSLSocketIOHandler.h"

namespace Vostrel {

struct VSLRebuyItemData;
struct ConversionData;
struct ConfigResponse;

// The game as a whole: its connection to the server, the session, and leaving it. Made when the services are up.
// Its requests and pushes stand with the features.
class AppManager : public VSLSingleton<AppManager>, public IVSLPopupSurroundings, public IVSLMessageSender {
 public:
  static void Describe(Description<AppManager>& d);

  // Asks the game server, as the features' GameRequests tell. Without a connection it is dropped, and the result false.
  // The answer is a push.
  bool Send(VSLNetworkEnum requestType, const Boxed& argument = {});
  // The same for messages, which get their own answers; features use ServerCommunicationService.
  bool Send(const VSLServerMessageBase& message) override;
  Callback<VSLNetworkEnum> onRequestSent;

  // ---- The session
  bool loggedIn = false;
  // The player's models are filled and the features are up: from now on his pushes are heard.
  void OnLoggedIn();
  std::string SessionID = "none";
  void OnSessionStart(const std::string& sessionId);
  void OnSessionEnd();
  void LogOut();
  void OnUserActionLogOut();
  void CloseAllPopupsAndDialogs();
  void OpenPurchaseRebuy(const VSLRebuyItemData& rebuy);  // offers chips to a player who is short of them
  static void Quit();
  RestartManager Restarts;  // after a long time in the background

  // ---- What screens wait for
  Callback<> OnReconnectEvent;
  Callback<bool> OnApplicationChangePause;
  Callback<std::int64_t> onClaimedInboxReward;  // chips in all; 0 when the server refused

  // From the server.
  void OnConfig(const ConfigResponse& response);

  // ---- IVSLPopupSurroundings
  bool MayOpenByItself() const override;
  bool MayOffer() const override;
  bool IsAnyDialogShowing() const override;
  float LobbyDelaySeconds() const override;
  void ShowScreenUI() override;
  void ShowToaster(std::string_view type, Node& toaster, const Boxed& data) override;

  void Init() override;
  void OnStart() override;
  void OnApplicationPause(bool paused) override;
  void OnApplicationQuit() override;

 private:
  void StartConnect();
  bool SendNow(VSLNetworkEnum requestType, const Boxed& argument);
  bool Emit(const std::string& eventName, JsonObject data);

  void OnGotEvent(const std::string& event, const Json& message);
  void OnConnect();
  Routine AskForConfig();
  void OnGotConversionData(const ConversionData& data);
  void OnDisconnect();
  void OnReconnected();
  void OnReconnectingAttempt();
  void OnConnectionStatusChanged(VSLConnectionState previous, VSLConnectionState state);

  Ref<VSLSocketIOHandler> _socketHandler;
  bool _gotConfigData = false, _isAppQuitting = false;
  bool _isBalanceDue = false;
  RoutineHandle _askingForConfig;
  std::unique_ptr<VSLAlertsManager> _alertsManager;
  Ref<IVSLPopupService> _popupService;
};

}  // namespace Vostrel
