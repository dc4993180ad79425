#pragma once

#include "App/Server/LoginResponse.h"
#include "Engine/Data/DateTime.h"

namespace Vostrel {

ENUMERATION(RestartType, None, AppRelogin, AppRestart)

// What is done when the player comes back after a long time. The server decides it at every login.
class RestartManager {
 public:
  // Takes the policy of a login, and tells analytics if a restart came before it.
  void Init(const std::optional<LoginResponse::RestartConfig>& config, Callback<> relogin = {});

  void OnGameSuspend() { _pauseStartTime = DateTime::UtcNow(); }
  // True when the program restarts; the caller then skips what it does on coming back.
  bool TryRestartOnGameResume();
  bool TryFullRestart();
  bool Relogin();

 private:
  void SaveRestartData(std::int32_t pauseSeconds) const;
  void SendAfterRestartAnalytics() const;

  DateTime _pauseStartTime = DateTime::UtcNow();
  std::int32_t _suspendTimeOutSec = 30'000;
  RestartType _restartType = RestartType::None;
  Callback<> _reloginCallback;
};

}  // namespace Vostrel
