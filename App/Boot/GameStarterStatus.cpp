/*
 * Finds out before loading whether the game server is up, under maintenance or asks for an update,
 * and acts on it. CheckServerStatus asks the game server, then the maintenance service if no
 * status was got; the two Read methods turn a reply into a ServerStatus and leave its text in
 * serverMessage; ShowDialogForServerStatus loads the game or shows a dialog. Without a connection
 * the round is broken off and begun anew once there is one, so each round first clears the flags
 * in configData.
 */
#include "App/Boot/BootResponses.h"
#include "App/Boot/GameStarter.h"
#include "App/Boot/GeoManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/VSLNoConnectionPopup.h"
#include "App/Server/GameApi.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Server/VSLConnectionService.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Settings.h"

namespace Vostrel {
namespace {

using enum ServerStatus;

constexpr int kStatusTries = 3, kMaintenanceTries = 5;
constexpr float kStatusTimeout = 4, kMaintenanceTimeout = 3;
// Both count from the start of the round and only stop new tries. If two status requests run out,
// 4 + 0.15 + 4 + 0.15 = 8.3 seconds are gone and the third isn't made.
constexpr double kLongestForStatus = 8, kLongestForAll = 12;
constexpr float _internetConnectionDelay = 0.15f;

bool IsConnected() { return VSLConnectionService::Instance()->State() == VSLConnectionState::CONNECTED; }

// The maintenance service answers even when the game server is down.
std::string MaintenanceUrl() {
  const auto& country = GeoManager::Instance()->countryCode;
  return Models().configData.GetServiceAddress("maintenance") + (country.empty() ? "" : "?country=" + country);
}

}  // namespace

Routine GameStarter::CheckServerStatus() {
  auto& config = Models().configData;
  for (;;) {
    m_loadingProgress->SetVisible(true);
    config.isMaintenanceBreak = config.isMustUpdate = false;
    config.maintenanceMessage.clear();
    const double start = Clock::RealTime();
    Mark("server_init_start", 5);
    auto status = failed;
    const auto mayAskAgain = [&](double longest) { return status == failed && Clock::RealTime() - start < longest; };
    for (int i = 0; i < kStatusTries && mayAskAgain(kLongestForStatus); ++i) {
      if (const auto body = co_await GameApi::Get("status", {GameApi::DeviceId(), kStatusTimeout})) status = ReadServerStatus(*body);
      else co_await Seconds(_internetConnectionDelay);
    }
    Mark("server_init_end", 5, {{VSLDataKey::duration, Format("{0}", Clock::RealTime() - start)}});

    if (status == failed && !IsConnected()) {
      HideProgress();
      VSLNoConnectionPopup::Show();
      while (!IsConnected()) co_await Seconds(_internetConnectionDelay);
      VSLNoConnectionPopup::CloseAll();
      continue;
    }
    // The second condition grants one question even after 12 seconds. Only a missing body leads to
    // another try; the first body that comes ends the loop, readable or not.
    for (int i = 0; i < kMaintenanceTries && (mayAskAgain(kLongestForAll) || (i == 0 && status == failed)); ++i) {
      const auto body = co_await GameApi::GetUrl(MaintenanceUrl(), kMaintenanceTimeout);
      if (!body) continue;
      status = ReadMaintenance(*body);
      break;
    }
    co_return ShowDialogForServerStatus(status);
  }
}

ServerStatus GameStarter::ReadServerStatus(const std::string& body) {
  ServerStatusResponseData reply;
  if (!Guarded([&] { FieldNameJson().Read(body, reply); })) return failed;
  if (reply.bootstrap) {
    Models().authenticationEnabledButtons = reply.bootstrap->buttons_enabled;
    auto& endpoint = StorageManager::assetDownloadRule.endpoint;
    // The server's choice counts only while the rule leaves it to the server; an endpoint set
    // otherwise stays.
    if (endpoint == AssetDownloadEndpoint::ServerConfig) endpoint = reply.bootstrap->endpoint;
  }
  remoteTimeout = std::max(reply.remoteTimeout, 1.f);
  serverMessage = reply.versionMessage;
  // Maintenance goes before a forced update, and that before a soft one, if the reply has several.
  if (reply.maintenanceBreak == 1) return maintanence;
  if (reply.isForce) return mustUpdate;
  return reply.isSoft ? softUpdate : ready;
}

ServerStatus GameStarter::ReadMaintenance(const std::string& body) {
  MaintenanceData reply;
  // The value failed also means here that no maintenance is announced, and the game then loads.
  if (!Guarded([&] { FieldNameJson().Read(body, reply); }) || !reply.maintenance) return failed;
  serverMessage = reply.message;
  return maintanence;
}

void GameStarter::ShowDialogForServerStatus(ServerStatus status) {
  if (status == failed || status == ready) return LoadGame();  // an unanswered status check doesn't keep the game from starting
  HideProgress();
  auto& config = Models().configData;
  const auto dialogs = DialogsManager::Instance();
  switch (status) {
    case softUpdate: {
      const Ref<VSLBaseDialog> dialog = dialogs->ShowDialog(VSLDialogsEnum::update, false);
      // The game waits for the closing of this dialog; the other two dialogs get no such handler.
      return dialog->OnDialogClosed.AddOnce(this, &GameStarter::OnServerStatusDialogClosed);
    }
    case mustUpdate:
      config.isMustUpdate = true;
      dialogs->ShowDialog(VSLDialogsEnum::update, true);
      return;
    default:
      config.isMaintenanceBreak = true;
      config.maintenanceMessage = serverMessage;
      dialogs->ShowDialog(VSLDialogsEnum::maintenance);
  }
}

// No progress is shown behind the update or maintenance notice.
void GameStarter::HideProgress() {
  m_loadingProgress->StopProgressRoutine();
  m_loadingProgress->SetVisible(false);
}

void GameStarter::OnServerStatusDialogClosed(VSLBaseDialog* dialog) {
  dialog->OnDialogClosed.Remove(this, &GameStarter::OnServerStatusDialogClosed);
  m_loadingProgress->SetVisible(true);
  LoadGame();
}

}  // namespace Vostrel
