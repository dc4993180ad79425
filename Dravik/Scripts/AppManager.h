#pragma once

#include "Core/BaseMono/VSLSingleton.h"
#include "Core/Services/Popup/Alerts/VSLAlertsManager.h"
#include "Core/Services/Popup/IVSLPopupSurroundings.h"

namespace Vostrel {

class AppManager : public VSLSingleton<AppManager>, public IVSLPopupSurroundings {
 public:
  static void Describe(Description<AppManager>& d) { d.Base<VSLSingleton<AppManager>>(); }

  void SendChangeCountry(const std::string& newCountry);
  void OnUserActionLogOut();
  void CloseAllPopupsAndDialogs();
  static void Quit();

  bool IsAnyDialogShowing() const override;
  float LobbyDelaySeconds() const override;

  void Init() override { World::SurviveScenes(GetNode()); }
  void OnStart() override;

 private:
  std::unique_ptr<VSLAlertsManager> _alertsManager;
};

}  // namespace Vostrel
