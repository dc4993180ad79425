/*
 * Pings an address over and over to learn whether the network is there, and tells listeners when
 * that changes. Separately, WaitForConnection polls the socket's own flag.
 */
#include "Core/Server/VSLConnectionService.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Engine/Data/Settings.h"
#include "Engine/Net/Http.h"

namespace Vostrel {
namespace {

constexpr auto MAX_LATENCY = std::chrono::seconds(3);
constexpr float kWaitMin = 0.3f, kWaitMax = 5;

VSLConnectionState lastState = VSLConnectionState::CONNECTED;

}  // namespace

VSLConnectionState VSLConnectionService::LastState() { return lastState; }

void VSLConnectionService::Init() {
  World::SurviveScenes(GetNode());
  StartRoutine(Watch());
}

Routine VSLConnectionService::Watch() {
  // With no address set the loop never starts, and the state stays as it began.
  const auto address = Settings::Get("pingAddress", "");
  while (!address.empty()) {
    const HttpAnswer answer = co_await Http::Get(address).Timeout(MAX_LATENCY).Answer();
    const auto state = answer.failure ? VSLConnectionState::DISCONNECTED : VSLConnectionState::CONNECTED;
    // Compared before SetState overwrites _state, or every result would look like a repeat.
    _sameInARow = state == _state ? _sameInARow + 1 : 1;
    SetState(state);
    // The wait grows while nothing changes: 0.3 seconds, 0.6, 0.9, up to 5 from the 17th equal
    // result. A change brings it back to 0.3.
    co_await Seconds(std::min(kWaitMax, kWaitMin * static_cast<float>(_sameInARow)));
  }
}

void VSLConnectionService::SetState(VSLConnectionState state) {
  if (state == _state) return;
  const auto previous = std::exchange(_state, state);
  lastState = state;
  VSLLogger::Log("ConnectionService ===>>> connection state changed from :  " + EnumName(previous) + " to " + EnumName(state));
  OnConnectionStatusChanged.SafeInvoke(previous, state);
}

Task<bool> VSLNetworkHelper::WaitForConnection(std::int32_t maxAttempts) {
  std::int32_t attempts = 0;
  // An open socket returns true without a wait. With 3 attempts it is checked after 0, 1 and 2
  // seconds, and false comes after 3.
  for (; attempts < maxAttempts && !VSLSocketIOHandler::IsSocketConnected; ++attempts) co_await Seconds(1);
  co_return attempts < maxAttempts;
}

}  // namespace Vostrel
