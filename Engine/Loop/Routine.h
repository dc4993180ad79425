#pragma once

#include <coroutine>
#include <exception>
#include <memory>
#include <stdexcept>
#include <utility>
#include <vector>

#include "Engine/Loop/Wait.h"

namespace Engine {

class Component;
class Object;
class RoutineRun;

// Thrown into whoever waits for something that was given up on purpose. Nobody needs to be told of it.
struct Cancelled : std::runtime_error {
  Cancelled() : std::runtime_error("Cancelled") {}
};

// A function that waits: it returns Routine and uses co_await. It runs once a component starts it:
//
//   Routine Door::Open(float seconds) {   // arguments by value: they live as long as the routine
//     co_await Seconds(seconds);
//     co_await Swing();                   // another routine, run as part of this one
//   }
//   _opening = StartRoutine(Open(0.5f));
//
// Never a capturing lambda: the captures would be gone after the first wait.
class [[nodiscard]] Routine {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  explicit Routine(Handle handle) : _handle(handle) {}
  Routine(Routine&& other) noexcept : _handle(std::exchange(other._handle, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(_handle, other._handle);
    return *this;
  }
  ~Routine() {
    if (_handle) _handle.destroy();
  }

  // Awaiting a routine runs it as part of the one that awaits it.
  struct Nested;
  Nested operator co_await() &&;

 private:
  friend class RoutineRun;
  Handle _handle;
};

// A started routine. Copies refer to the same run; it stays set after the routine has finished.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  explicit RoutineHandle(std::shared_ptr<RoutineRun> run) : _run(std::move(run)) {}

  explicit operator bool() const { return _run != nullptr; }
  bool IsRunning() const;
  // Stops the routine: its running step finishes, and nothing runs after that.
  void Stop() const;

  // Awaiting the handle waits until the routine has finished or was stopped.
  struct Finished;
  Finished operator co_await() const;

 private:
  std::shared_ptr<RoutineRun> _run;
};

struct RoutineHandle::Finished : Wait {
  explicit Finished(RoutineHandle handle) : _handle(std::move(handle)) {}
  bool await_ready() const { return !_handle.IsRunning(); }
  bool IsOver() override { return !_handle.IsRunning(); }

 private:
  const RoutineHandle _handle;
};

inline RoutineHandle::Finished RoutineHandle::operator co_await() const { return Finished(*this); }

// The scheduler of all routines and of the waits of tasks.
class Routines {
 public:
  // Starts a routine, whose first step runs inside this call. Without an owner it runs until it ends.
  static RoutineHandle Start(Routine routine, Component* owner);
  static void StopAllOf(const Component& owner);
  static void Run(Phase phase);
  // Ends everything; for the end of the program and between tests.
  static void Clear();
  static std::size_t Count();

  static void ResumeAfter(Wait& wait, std::coroutine_handle<> waiting);
  // Registers a running task, so that Clear can end one that waits for something that never comes.
  static void Remember(std::coroutine_handle<> task);
  // Unregisters a task; true when it ended because its owner did.
  static bool Forget(std::coroutine_handle<> task);
  static void SetOwner(std::coroutine_handle<> task, Object& owner);
  static void ReportFailure(const std::exception_ptr& failure);
  // Resumes a task, or ends it if its owner is gone.
  static void Resume(std::coroutine_handle<> task);
};

struct Routine::promise_type {
  RoutineRun* run = nullptr;
  std::exception_ptr failure;

  Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception() { failure = std::current_exception(); }
  void WaitFor(Wait& wait, std::coroutine_handle<>);
};

struct Routine::Nested {
  Routine inner;
  bool await_ready() const noexcept { return false; }
  void await_suspend(Handle outer);
  void await_resume() const {
    if (inner._handle.promise().failure) std::rethrow_exception(inner._handle.promise().failure);
  }
};

inline Routine::Nested Routine::operator co_await() && { return Nested{std::move(*this)}; }

}  // namespace Engine
