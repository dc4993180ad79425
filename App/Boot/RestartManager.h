#pragma once

#include "App/Server/LoginResponse.h"
#include "Engine/Data/DateTime.h"

namespace Vostrel {

ENUMERATION(RestartType, None, AppRelogin, AppRestart)

// What is done when the player comes back after a long time. The server decides it at every login.
class RestartManager {
 public:
  // Begins anew with each login, and tells analytics of a restart before it.
  void Init(const std::optional<LoginResponse::RestartConfig>& config, Callback<> relogin = {});

  void OnGameSuspend() { _pauseStartTime = DateTime::UtcNow(); }
  // True when the game starts anew, and nothing else is worth doing.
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
