#pragma once

#include <deque>

#include "Core/Base/Vostrel.h"
#include "Engine/Data/DateTime.h"

namespace Vostrel {

// The server's clock as the client knows it from the server's messages. Time stamps are Unix milliseconds.
class ServerTimeService {
 public:
  // Sets the clock by a message that the server sent at `serverTime`, in answer to a request sent at `clientRequestTimestamp`.
  // That is 0 for a push, for which the median latency is assumed.
  static void UpdateServerTime(std::int64_t serverTime, std::int64_t clientRequestTimestamp);
  static void UpdateLatency(std::int64_t clientRequestTimestamp);

  static std::int64_t CurrentServerTime();
  static DateTime CurrentServerDateTime() { return DateTime::FromUnixMs(CurrentServerTime()); }
  // The time from now to a time stamp; negative when it has passed.
  static TimeSpan GetTimeSpan(std::int64_t timestamp);
  static DateTime GetDateTime(std::int64_t timestamp) { return DateTime::FromUnixMs(timestamp); }

  static std::int64_t MedianLatency() { return _medianLatency; }
  static void Reset();

 private:
  static inline std::deque<std::int64_t> LatencyList;
  static inline std::int64_t _medianLatency = 0;
  static inline std::int64_t _serverOffset = 0;  // how far the device's clock is ahead
};

}  // namespace Vostrel
