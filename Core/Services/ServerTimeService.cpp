/*
 * Estimates the server's clock from message time stamps. UpdateLatency feeds a median over recent
 * round trips, UpdateServerTime turns a stamp into an offset, and the current time is the device's
 * clock less that offset.
 */
#include "Core/Services/ServerTimeService.h"

#include <algorithm>

#include "Core/Base/VSLLogger.h"
#include "Engine/Loop/Clock.h"

namespace Vostrel {
namespace {

constexpr std::size_t LATENCY_LIST_SIZE = 30;

// Half of the round trip, in milliseconds.
std::int64_t LatencyOf(std::int64_t clientRequestTimestamp) { return (Clock::UtcMs() - clientRequestTimestamp) / 2; }

}  // namespace

void ServerTimeService::UpdateServerTime(std::int64_t serverTime, std::int64_t clientRequestTimestamp) {
  const auto latency = clientRequestTimestamp > 0 ? LatencyOf(clientRequestTimestamp) : _medianLatency;
  // With the device at 10000, a stamp of 9000 and a request sent at 9800, the latency is 100 and
  // the offset 900, so the server's time now is 9100.
  _serverOffset = Clock::UtcMs() - serverTime - latency;
}

void ServerTimeService::UpdateLatency(std::int64_t clientRequestTimestamp) {
  LatencyList.push_back(LatencyOf(clientRequestTimestamp));
  if (LatencyList.size() > LATENCY_LIST_SIZE) LatencyList.pop_front();
  // Sorts a copy, since the list must stay in order of arrival for the oldest to drop out.
  auto sorted = LatencyList;
  std::ranges::sort(sorted);
  const auto middle = sorted.size() / 2;
  // An even count takes the mean of the middle two: 40 and 60 give 50.
  _medianLatency = sorted.size() % 2 ? sorted[middle] : (sorted[middle - 1] + sorted[middle]) / 2;
  VSLLogger::Log("medianLatency: " + std::to_string(_medianLatency) + "ms");
}

std::int64_t ServerTimeService::CurrentServerTime() { return Clock::UtcMs() - _serverOffset; }

TimeSpan ServerTimeService::GetTimeSpan(std::int64_t timestamp) { return GetDateTime(timestamp) - CurrentServerDateTime(); }

void ServerTimeService::Reset() {
  LatencyList.clear();
  _medianLatency = _serverOffset = 0;
}

}  // namespace Vostrel
