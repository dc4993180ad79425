#pragma once

#include "App/Analytics/AnalyticsManager.h"
#include "App/Content/StorageManager.h"
#include "Core/Base/VSLBaseMono.h"
#include "Core/Services/VSLServicesLoader.h"
#include "Core/Views/ProgressBars.h"

namespace Vostrel {

class VSLBaseDialog;

// What the server says before a client may start.
ENUMERATION(ServerStatus, failed, noInternet, ready, softUpdate, mustUpdate, maintanence)

// Stands in the first scene and brings the game up, from the services to the main scene:
//   GameStarter.cpp         the order of it all
//   GameStarterStatus.cpp   whether this client may start
//   GameStarterContent.cpp  the bundles without which nothing works
class GameStarter : public VSLBaseMono {
 public:
  static void Describe(Description<GameStarter>& d);

  void OnStart() override { StartRoutine(LoadServices()); }
  void OnUpdate() override;

 private:
  Routine LoadServices();
  Routine PrepareScripts();
  void OnInitialVSLManagersLoadComplete();
  void CreateSingletons();
  void LoadGame();
  Routine LoadMainScene();
  Routine WaitForCountry();
  Routine OpenMainScene();

  // ---- Status
  Routine CheckServerStatus();
  ServerStatus ReadServerStatus(const std::string& body);
  ServerStatus ReadMaintenance(const std::string& body);
  void ShowDialogForServerStatus(ServerStatus status);
  void HideProgress();
  void OnServerStatusDialogClosed(VSLBaseDialog* dialog);

  // ---- Content
  Routine PrepareContent();
  Routine LearnWhatIsOffered();
  Routine Insist(Task<bool> (*learn)(), double end);
  Routine CheckStoredBundles(AnalyticsManager::Texts about);
  Routine ForceEssentialDownload(AssetDownloadMethod method);

  static void Mark(std::string status, int progress, AnalyticsManager::Texts more = {});
  void ShowPercent(float fraction);

  Ref<SimpleProgressBar> m_loadingProgress;
  Ref<Text> m_noInternetConnection, m_notice;
  Ref<VSLServicesLoader> servicesLoader;

  std::vector<std::string> essential_bundles{
      "essential_prefabs", "lobby_table_carousel", "registration_flow_basic", "store_basic",      "currencies", "bottom_bar_basic",
      "lobby_ftue",        "gifts_basic",          "out_of_chips_1",          "layering_system_1"};

  std::string serverMessage;
  float remoteTimeout = 3;  // seconds
};

}  // namespace Vostrel
