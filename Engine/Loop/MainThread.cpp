#include "Engine/Loop/MainThread.h"

#include <mutex>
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

}  // namespace

void PostToMainThread(std::function<void()> action) {
  std::lock_guard hold(Posted().lock);
  Posted().actions.push_back(std::move(action));
}

void RunPosted() {
  std::vector<std::function<void()>> actions;
  {
    std::lock_guard hold(Posted().lock);
    actions.swap(Posted().actions);
  }
  for (const auto& action : actions) Guarded(action);
}

}  // namespace Engine
