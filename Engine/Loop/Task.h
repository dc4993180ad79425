#pragma once

#include <coroutine>
#include <exception>
#include <memory>
#include <optional>
#include <vector>

#include "Engine/Base/Report.h"
#include "Engine/Loop/Routine.h"

namespace Engine {

namespace Detail {

struct Nothing {};
template <class T>
using Stored = std::conditional_t<std::is_void_v<T>, Nothing, T>;

template <class T>
struct TaskState {
  std::optional<Stored<T>> result;
  std::exception_ptr failure;
  std::vector<std::coroutine_handle<>> waiting;
  bool observed = false;

  bool IsDone() const { return result || failure; }
  void Finish() {
    for (const auto next : std::exchange(waiting, {})) Routines::Resume(next);
  }
  ~TaskState() {
    if (failure && !observed) Routines::ReportFailure(failure);
  }
};

template <class T>
struct TaskPromise;

}  // namespace Detail

// Work that goes on by itself: it starts when called, resumes on the main thread and does not end with its caller, unless
// it begins with `co_await EndWith(this)`. What may be gone after a wait is held by Ref and tested. Tasks and routines can
// await it, also several times; a failure that nobody awaits is reported.
template <class T = void>
class Task {
 public:
  using promise_type = Detail::TaskPromise<T>;

  explicit Task(std::shared_ptr<Detail::TaskState<T>> state) : _state(std::move(state)) {}

  bool IsDone() const { return _state->IsDone(); }
  bool HasFailed() const { return _state->failure != nullptr; }

  // The result of a finished task; throws what made it fail.
  T Result() const {
    _state->observed = true;
    if (_state->failure) std::rethrow_exception(_state->failure);
    if constexpr (!std::is_void_v<T>) return *_state->result;
  }

  struct Awaiter : Wait {
    explicit Awaiter(std::shared_ptr<Detail::TaskState<T>> state) : _state(std::move(state)) {}
    bool await_ready() const noexcept { return _state->IsDone(); }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> waiting) {
      if constexpr (std::is_same_v<Promise, Routine::promise_type>) {
        Wait::await_suspend(waiting);
      } else {
        _waiting = waiting;
        _state->waiting.push_back(waiting);
      }
    }
    ~Awaiter() override {
      if (_waiting) std::erase(_state->waiting, _waiting);
    }
    bool IsOver() override { return _state->IsDone(); }
    T await_resume() const { return Task(_state).Result(); }

   private:
    std::shared_ptr<Detail::TaskState<T>> _state;
    std::coroutine_handle<> _waiting;
  };
  Awaiter operator co_await() const { return Awaiter(_state); }

 private:
  std::shared_ptr<Detail::TaskState<T>> _state;
};

// A task finished by hand, for results that come from callbacks. Only the first outcome counts.
template <class T = void>
class TaskSource {
 public:
  Task<T> Get() const { return Task<T>(_state); }
  template <class... V>
  void Complete(V&&... value) const {
    if (_state->IsDone()) return;
    _state->result.emplace(std::forward<V>(value)...);
    _state->Finish();
  }
  void Fail(std::exception_ptr failure) const {
    if (_state->IsDone()) return;
    _state->failure = std::move(failure);
    _state->Finish();
  }
  void Cancel() const { Fail(std::make_exception_ptr(Cancelled())); }

 private:
  std::shared_ptr<Detail::TaskState<T>> _state = std::make_shared<Detail::TaskState<T>>();
};

namespace Detail {

template <class T>
struct TaskPromiseBase {
  TaskSource<T> source;

  Task<T> get_return_object() {
    Routines::Remember(Self());
    return source.Get();
  }
  std::suspend_never initial_suspend() noexcept { return {}; }
  std::suspend_never final_suspend() noexcept { return {}; }
  void unhandled_exception() { source.Fail(std::current_exception()); }
  ~TaskPromiseBase() {
    if (Routines::Forget(Self())) source.Cancel();
  }
  std::coroutine_handle<> Self();
  void WaitFor(Wait& wait, std::coroutine_handle<> waiting) { Routines::ResumeAfter(wait, waiting); }
};

template <class T>
std::coroutine_handle<> TaskPromiseBase<T>::Self() {
  return std::coroutine_handle<TaskPromise<T>>::from_promise(static_cast<TaskPromise<T>&>(*this));
}

template <class T>
struct TaskPromise : TaskPromiseBase<T> {
  template <class V>
  void return_value(V&& value) {
    this->source.Complete(std::forward<V>(value));
  }
};

template <>
struct TaskPromise<void> : TaskPromiseBase<void> {
  void return_void() { source.Complete(); }
};

}  // namespace Detail

// As the first line of a task: once the object is gone, nothing of the task runs any more, and who waits for it gets a
// Cancelled.
struct EndWith {
  explicit EndWith(Object* owner) : owner(owner) {}
  bool await_ready() const noexcept { return false; }
  bool await_suspend(std::coroutine_handle<> task) const {
    Routines::SetOwner(task, *owner);
    return false;
  }
  void await_resume() const noexcept {}

  Object* owner;
};

// Ends when all have ended; then fails with the first failure, if there was one.
inline Task<> WhenAll(std::vector<Task<>> tasks) {
  std::exception_ptr failure;
  for (const auto& task : tasks) {
    try {
      co_await task;
    } catch (...) {
      if (!failure) failure = std::current_exception();
    }
  }
  if (failure) std::rethrow_exception(failure);
}

}  // namespace Engine
