/*
 * Keeps a stepped clock and the waits begun on it, sorted by due time and guarded by one lock.
 * Advance moves the clock first, then takes out the due waits one by one, calling the stepper
 * before each.
 */
#include "Engine/Net/NetworkTime.h"

#include <map>
#include <mutex>

namespace Engine::NetworkTime {
namespace {

std::atomic<bool> stepped;
std::function<void()> stepper;
std::mutex waitsLock;
std::chrono::milliseconds elapsed;
std::multimap<std::chrono::milliseconds, std::function<void()>> waits;

std::function<void()> TakeDue() {
  const std::lock_guard hold(waitsLock);
  if (waits.empty() || waits.begin()->first > elapsed) return {};
  return std::move(waits.extract(waits.begin()).mapped());
}

}  // namespace

void BeginSteps(std::function<void()> beforeActing) {
  stepper = std::move(beforeActing);
  stepped = true;
}

void EndSteps() {
  const std::lock_guard hold(waitsLock);
  stepped = false;
  waits.clear();
}

void AboutToAct() {
  if (stepped) stepper();
}

bool IsStepped() { return stepped; }

void Advance(std::chrono::milliseconds time) {
  {
    const std::lock_guard hold(waitsLock);
    elapsed += time;
  }
  // The lock is free while a wait runs, so the wait may call After; a span of 0 begun there still
  // runs in this loop.
  while (const auto then = TakeDue()) {
    AboutToAct();
    then();
  }
}

void After(std::chrono::milliseconds time, std::function<void()> then) {
  const std::lock_guard hold(waitsLock);
  waits.emplace(elapsed + time, std::move(then));
}

}  // namespace Engine::NetworkTime
