#pragma once

#include "Core/BaseMono/VSLSingleton.h"
#include "Core/Network/VSLNetworkEnum.h"
#include "Core/Server/VSLServerMessage.h"
#include "Core/Services/Popup/Alerts/VSLAlertsManager.h"
#include "Core/Services/Popup/IVSLPopupSurroundings.h"

namespace Vostrel {

// The game as a whole: what it sends to the server, and leaving it. Made when the services are up.
class AppManager : public VSLSingleton<AppManager>, public IVSLPopupSurroundings {
 public:
  static void Describe(Description<AppManager>& d);

  // Sends a request to the game server; the argument is what that request needs, mostly an id or a record.
  void Send(VSLNetworkEnum requestType, const Boxed& argument = {});
  void Send(VSLServerMessageBase& message);

  void SendChangeCountry(const std::string& newCountry);
  void OnUserActionLogOut();
  void CloseAllPopupsAndDialogs();
  static void Quit();

  bool IsAnyDialogShowing() const override;
  float LobbyDelaySeconds() const override;

  void Init() override;

 private:
  std::unique_ptr<VSLAlertsManager> _alertsManager;
  Ref<IVSLPopupService> _popupService;
};

}  // namespace Vostrel
