/*
 * Keeps actions in one list behind a mutex and takes the list out whole, so they run or are
 * destroyed without the lock.
 */
#include "Engine/Loop/MainThread.h"

#include <mutex>
#include <utility>
#include <vector>

#include "Engine/Base/Report.h"

namespace Engine {
namespace {

struct Queue {
  std::mutex lock;
  std::vector<std::function<void()>> actions;
};

Queue& Posted() {
  static Queue queue;
  return queue;
}

std::vector<std::function<void()>> TakePosted() {
  const std::lock_guard hold(Posted().lock);
  return std::exchange(Posted().actions, {});
}

}  // namespace

void PostToMainThread(std::function<void()> action) {
  std::lock_guard hold(Posted().lock);
  Posted().actions.push_back(std::move(action));
}

void RunPosted() {
  // As the lock is free here, an action may post another; that one waits for the next call.
  for (const auto& action : TakePosted()) Guarded(action);
}

void DropPosted() {
  while (!TakePosted().empty()) {  // the last ones may have posted more as they went
  }
}

}  // namespace Engine
