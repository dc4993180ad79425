/*
 * Decides on coming back whether the pause was long enough for a restart, and reports that restart
 * after the next login. OnGameSuspend notes the time, TryRestartOnGameResume measures the pause
 * against the policy from Init and stores a RestartData in Preferences, and the following Init
 * sends it to analytics. After a full restart the stored text is what carries these numbers over
 * to the new run.
 */
#include "App/Boot/RestartManager.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Screens/HUDManager.h"
#include "Core/Base/VSLLogger.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Phone.h"

namespace Vostrel {
namespace {

constexpr std::string_view RESTART_DATA_KEY = "RestartData";

// Stored under its field names, so renaming one breaks the link to data that an earlier run has
// stored.
struct RestartData {
  std::int32_t pauseDuration = 0, suspendTimeOut = 0, restartType = 0, lastScreen = 0;
  std::int64_t restartInitiationTime = 0;  // Unix seconds
  static void Describe(Description<RestartData>& d) {
    using T = RestartData;
    d.Fields<&T::pauseDuration, &T::suspendTimeOut, &T::restartType, &T::lastScreen, &T::restartInitiationTime>();
  }
};

std::int64_t NowSeconds() { return Clock::UtcMs() / 1000; }

}  // namespace

void RestartManager::Init(const std::optional<LoginResponse::RestartConfig>& config, Callback<> relogin) {
  // Comes before the check of config, so that a stored restart is reported even if this login
  // brings no policy.
  SendAfterRestartAnalytics();
  if (!config) return VSLLogger::LogException("restartConfig in login_data is null");
  _reloginCallback = std::move(relogin);
  _restartType = static_cast<RestartType>(config->restart_type);
  _suspendTimeOutSec = config->seconds_delay;
  VSLLogger::Log(Format("Initialized restart type : {0} time out : {1}", EnumName(_restartType), _suspendTimeOutSec));
}

bool RestartManager::TryRestartOnGameResume() {
  const double pause = (DateTime::UtcNow() - _pauseStartTime).TotalSeconds();
  VSLLogger::Log(Format("OnResume pauseDuration {0} .Restart type : {1}. Configured time ot : {2}", pause, EnumName(_restartType),
                        _suspendTimeOutSec));
  // With a limit of 600 seconds a pause of 599 does nothing and one of 600 counts. A negative
  // limit turns restarts off.
  if (_restartType == RestartType::None || _suspendTimeOutSec < 0 || pause < _suspendTimeOutSec) return false;
  // Before the restart, since the program may not get to it afterwards. For AppRelogin it is
  // stored too, but the answer is false.
  SaveRestartData(static_cast<std::int32_t>(pause));
  return _restartType == RestartType::AppRestart && TryFullRestart();
}

bool RestartManager::TryFullRestart() {
  VSLLogger::Log("Restart Android");
  if (Kits::Phone().Restart()) return true;
  VSLLogger::LogError("The phone didn't start the game anew");
  return false;
}

bool RestartManager::Relogin() {
  if (!_reloginCallback) {
    VSLLogger::LogException("Trying relogin. Relogin callback is null");
    return false;
  }
  _reloginCallback();
  return true;
}

void RestartManager::SaveRestartData(std::int32_t pauseSeconds) const {
  const auto screen = Hud().curScreenType;
  const RestartData data{pauseSeconds, _suspendTimeOutSec, static_cast<std::int32_t>(_restartType), static_cast<std::int32_t>(screen),
                         NowSeconds()};
  Preferences::SetString(RESTART_DATA_KEY, FieldNameJson().Text(data));
  // Written out at once, as the restart may follow right away.
  Preferences::Save();
}

void RestartManager::SendAfterRestartAnalytics() const {
  if (!Preferences::HasKey(RESTART_DATA_KEY)) return;
  RestartData data;
  if (!Guarded([&] { FieldNameJson().Read(Preferences::GetString(RESTART_DATA_KEY), data); })) return;
  // Removed before sending, so that a restart is reported once and not again at the next login.
  Preferences::DeleteKey(RESTART_DATA_KEY);
  AnalyticsManager::LogTexts(VSLEventNames::player_relogin,
                             {{VSLDataKey::time_in_background, std::to_string(data.pauseDuration)},
                              {VSLDataKey::max_time_before_relogin, std::to_string(data.suspendTimeOut)},
                              {VSLDataKey::restart_type, std::to_string(data.restartType)},
                              {VSLDataKey::current_scene, EnumName(static_cast<VSLScreensEnum>(data.lastScreen))},
                              {VSLDataKey::restart_duration, std::to_string(NowSeconds() - data.restartInitiationTime)}});
}

}  // namespace Vostrel
