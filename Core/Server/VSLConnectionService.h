#pragma once

#include "Core/Base/VSLSingleton.h"

namespace Vostrel {

ENUMERATION(VSLConnectionState, DISCONNECTED, CONNECTED)

// Watches whether the phone reaches the internet at all, by asking a fixed host again and again: at once after a
// change, then less and less often.
class VSLConnectionService : public VSLSingleton<VSLConnectionService> {
 public:
  VSLConnectionState State() const { return _state; }
  Callback<VSLConnectionState, VSLConnectionState> OnConnectionStatusChanged;  // the previous one and the new one

  // The state as it was last seen, without starting to watch.
  static VSLConnectionState LastState();

  void Init() override;

 private:
  Routine Watch();
  void SetState(VSLConnectionState state);

  VSLConnectionState _state = VSLConnectionState::CONNECTED;
  std::int32_t _sameInARow = 0;
};

struct VSLNetworkHelper {
  // Waits a second up to that many times for the game server's connection; tells whether it came.
  static Task<bool> WaitForConnection(std::int32_t maxAttempts);
};

}  // namespace Vostrel
