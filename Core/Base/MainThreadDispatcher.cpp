/*
 * Carries actions from other threads to the main thread through one locked queue. Enqueue adds to
 * it and, if there is no dispatcher yet, posts the making of one; OnUpdate then empties the queue
 * in each frame. The queue lives apart from the component, so actions can wait in it before an
 * instance exists.
 */
#include "Core/Base/MainThreadDispatcher.h"

#include <deque>
#include <iostream>
#include <mutex>
#include <sstream>
#include <thread>

#include "Engine/Loop/MainThread.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {
namespace {

struct ExecutionQueue {
  std::mutex lock;
  std::deque<std::function<void()>> actions;
};

ExecutionQueue& Queue() {
  static ExecutionQueue queue;
  return queue;
}

// Read while statics are initialised, which happens on the thread that starts the program.
const std::thread::id mainThread = std::this_thread::get_id();

template <class... Parts>
void Say(const Parts&... parts) {
  // The line is put together first and written in one piece, so that parts from several threads
  // don't mix.
  std::ostringstream line;
  line << "[MainThreadDispatcher] ";
  (line << ... << parts) << "\n";
  std::clog << line.str();
}

}  // namespace

bool MainThreadDispatcher::IsMainThread() { return std::this_thread::get_id() == mainThread; }

Ref<MainThreadDispatcher> MainThreadDispatcher::Instance() {
  if (!_instance) {
    // The reference is set by OnCreated of the new component, not here.
    Node::New("MainThreadDispatcher").Add<MainThreadDispatcher>();
    Say("Auto-created instance");
  }
  return _instance;
}

void MainThreadDispatcher::Enqueue(std::function<void()> action) {
  if (!action) return Say("Attempted to enqueue null Action");
  {
    const std::lock_guard hold(Queue().lock);
    Queue().actions.push_back(std::move(action));
  }
  // Reads the atomic flag, as `_instance` is for the main thread only. Several threads may post
  // this; the later calls find the instance and make no other.
  if (!_exists) PostToMainThread([] { Instance(); });  // the dispatcher that runs the queue is made on the main thread
  if (!IsMainThread()) Say("Action enqueued from background thread (Thread ID: ", std::this_thread::get_id(), ")");
}

void MainThreadDispatcher::OnCreated() {
  if (_instance) {
    Say("Duplicate instance detected, destroying...");
    return Destroy(&GetNode());
  }
  _instance = this;
  _exists = true;
  World::SurviveScenes(GetNode());
  Say("Initialized on main thread (Thread ID: ", mainThread, ")");
}

void MainThreadDispatcher::OnDestroyed() {
  // A duplicate that is destroyed must not clear the flag of the real one.
  if (_instance == this) _exists = false;
}

// The lock isn't held while an action runs: it may queue others, or wait for a thread that does.
void MainThreadDispatcher::OnUpdate() {
  // Runs until the queue is empty, so what an action queues here still runs in the same frame.
  while (true) {
    std::function<void()> next;
    {
      const std::lock_guard hold(Queue().lock);
      if (Queue().actions.empty()) return;
      next = std::move(Queue().actions.front());
      Queue().actions.pop_front();
    }
    // An action that throws is logged, and those behind it still run.
    try {
      next();
    } catch (const std::exception& failure) {
      Say("Error executing queued action: ", failure.what());
    }
  }
}

}  // namespace Vostrel
