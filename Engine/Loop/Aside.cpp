/*
 * Runs jobs on a few worker threads. RunAside() reports the end of its job through the main
 * thread's queue, while PrepareAside() puts jobs in _later, which the workers turn to only when
 * _jobs is empty. One mutex guards both queues and the count that WaitForAside() waits on.
 */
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
    PostToMainThread([] {});  // creates the main thread's queue first, so that it outlives the threads
    // Half the hardware threads, kept within 1 and 4: 16 gives 4, 6 gives 3, and 0, for an unknown
    // number, gives 1.
    const auto count = std::clamp(std::thread::hardware_concurrency() / 2, 1u, 4u);
    for (unsigned i = 0; i < count; ++i) _threads.emplace_back([this](std::stop_token stop) { Run(stop); });
  }

  void Add(std::function<void()> job, bool canWait = false) {
    {
      const std::lock_guard lock(_mutex);
      (canWait ? _later : _jobs).push_back(std::move(job));
      ++_unfinished;
    }
    _more.notify_one();
  }

  void Wait() {
    std::unique_lock lock(_mutex);
    _idle.wait(lock, [this] { return _unfinished == 0; });
  }

 private:
  void Run(const std::stop_token& stop) {
    for (;;) {
      std::function<void()> job;
      {
        std::unique_lock lock(_mutex);
        // False means that a stop was requested and both queues are empty, so jobs still queued
        // are run before a thread ends.
        if (!_more.wait(lock, stop, [this] { return !_jobs.empty() || !_later.empty(); })) return;
        auto& next = _jobs.empty() ? _later : _jobs;
        job = std::move(next.front());
        next.pop_front();
      }
      // Runs without the lock, so other workers can go on. An exception leaving a thread ends the
      // program, so RunAside() catches those of its work.
      job();
      const std::lock_guard lock(_mutex);
      if (--_unfinished == 0) _idle.notify_all();
    }
  }

  std::mutex _mutex;
  std::condition_variable_any _more, _idle;
  int _unfinished = 0;
  std::deque<std::function<void()>> _jobs, _later;
  // Declared last, so that the threads are stopped and joined before the members they use are
  // destroyed.
  std::vector<std::jthread> _threads;
};

Workers& AllWorkers() {
  static Workers workers;
  return workers;
}

}  // namespace

Task<> RunAside(std::function<void()> work) {
  const TaskSource<> done;
  AllWorkers().Add([done, work = std::move(work)] {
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

void PrepareAside(std::function<void()> work) { AllWorkers().Add(std::move(work), true); }

void WaitForAside() { AllWorkers().Wait(); }

}  // namespace Engine
