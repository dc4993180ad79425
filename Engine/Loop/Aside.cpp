#include "Engine/Loop/Aside.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "Engine/Loop/MainThread.h"

namespace Engine {
namespace {

class Workers {
 public:
  Workers() {
    PostToMainThread([] {});  // what the threads post to must outlive them
    const auto count = std::clamp(std::thread::hardware_concurrency() / 2, 1u, 4u);
    for (unsigned i = 0; i < count; ++i) _threads.emplace_back([this](std::stop_token stop) { Run(stop); });
  }

  void Add(std::function<void()> job) {
    {
      const std::lock_guard lock(_mutex);
      _jobs.push_back(std::move(job));
    }
    _more.notify_one();
  }

 private:
  void Run(const std::stop_token& stop) {
    for (;;) {
      std::function<void()> job;
      {
        std::unique_lock lock(_mutex);
        if (!_more.wait(lock, stop, [this] { return !_jobs.empty(); })) return;
        job = std::move(_jobs.front());
        _jobs.pop_front();
      }
      job();
    }
  }

  std::mutex _mutex;
  std::condition_variable_any _more;
  std::deque<std::function<void()>> _jobs;
  std::vector<std::jthread> _threads;
};

}  // namespace

Task<> RunAside(std::function<void()> work) {
  static Workers workers;
  const TaskSource<> done;
  workers.Add([done, work = std::move(work)] {
    std::exception_ptr failure;
    try {
      work();
    } catch (...) {
      failure = std::current_exception();
    }
    PostToMainThread([done, failure] { failure ? done.Fail(failure) : done.Complete(); });
  });
  return done.Get();
}

}  // namespace Engine
