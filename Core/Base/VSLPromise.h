#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Loop/Task.h"

namespace Vostrel {

// Waits for several things at once:
//
//   VSLPromise promise;
//   promise.AddTask(Load()).AddRoutine(Blink()).AddTween(fade).OnComplete().Add(this, &View::Show);
//   promise.AwaitCompletion();
//
// A handle: the waiting goes on without it.
class VSLPromise {
 public:
  template <class T>
  VSLPromise& AddTask(Task<T> task) {
    return Add(std::move(task));
  }
  // Runs by itself, not as part of a component.
  VSLPromise& AddRoutine(Routine routine) { return Add(Routines::Start(std::move(routine), nullptr)); }
  // Anything else that can be awaited. A tween that is killed has ended too.
  template <class T>
  VSLPromise& AddTween(T tween) {
    return Add(std::move(tween));
  }

  Callback<>& OnComplete() { return _state->onComplete; }

  // Runs OnComplete once, when everything added so far has ended. A failure is reported. The promise is then empty.
  Task<> AwaitCompletion() { return Await(_state); }
  void Dispose() { *_state = {}; }

 private:
  struct State {
    std::vector<Task<>> tasks;
    Callback<> onComplete;
  };

  template <class T>
  static Task<> EndOf(T awaited) {
    co_await awaited;
  }
  template <class T>
  VSLPromise& Add(T awaited) {
    _state->tasks.push_back(EndOf(std::move(awaited)));
    return *this;
  }
  static Task<> Await(std::shared_ptr<State> state);

  std::shared_ptr<State> _state = std::make_shared<State>();
};

}  // namespace Vostrel
