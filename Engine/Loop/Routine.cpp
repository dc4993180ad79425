/*
 * Drives coroutines from the frame loop. A started routine runs at once until it waits; Run then
 * asks the stored waits of its phase and resumes the coroutines whose wait is over. Routines are
 * kept as runs that own their frames, while tasks own themselves and are listed by address until
 * they end. The waits lie inside the suspended coroutines, so a stored wait must be dropped before
 * its coroutine is resumed or destroyed.
 */
#include "Engine/Loop/Routine.h"

#include <algorithm>
#include <optional>
#include <unordered_map>

#include "Engine/Base/Report.h"
#include "Engine/Scene/Component.h"

namespace Engine {

// One started routine with those nested in it. The stack holds the chain of awaiting coroutines,
// innermost last. Only the outermost is owned here; each other one belongs to the Nested object in
// the frame that awaits it.
class RoutineRun : public std::enable_shared_from_this<RoutineRun> {
 public:
  RoutineRun(Routine routine, const Component* owner) : _outermost(std::move(routine)), _owner(owner) { Enter(_outermost._handle); }

  void Enter(Routine::Handle handle) {
    handle.promise().run = this;
    _stack.push_back(handle);
  }

  // Runs on until the routine waits or ends.
  void Step() {
    _wait = nullptr;
    _stepping = true;
    // When A awaits B, Enter pushes B and sets no wait, so B is resumed next in this same loop.
    // Once B is done it is popped and A goes on, where Nested::await_resume throws B's failure, if
    // any.
    while (!_stack.empty() && !_wait && !_stopped) {
      const auto current = _stack.back();
      current.resume();
      if (!current.done()) continue;
      const auto failure = current.promise().failure;
      _stack.pop_back();
      if (_stack.empty() && failure) Routines::ReportFailure(failure);
    }
    _stepping = false;
    if (_stopped || _stack.empty()) Release();
  }

  void Stop() {
    _stopped = true;
    // A routine that stops itself is still running, and destroying a running coroutine is
    // undefined, so Step releases it once it has suspended.
    if (!_stepping) Release();
  }

  void WaitFor(Wait& wait) { _wait = &wait; }
  // A routine whose owner was destroyed in this frame is never due: the owner's references are none already.
  bool IsDue(Phase phase) { return _wait && !(_owner && _owner->IsRetired()) && _wait->In() == phase && _wait->IsOver(); }
  bool IsRunning() const { return !_stopped && !_stack.empty(); }
  const Component* Owner() const { return _owner; }

 private:
  void Release() {
    // These point into the frames that are destroyed next. The routine is moved out of its member
    // first, so a destructor that calls Stop again finds nothing left to destroy.
    _stack.clear();
    _wait = nullptr;
    const Routine ended = std::exchange(_outermost, Routine(nullptr));
  }

  Routine _outermost;
  std::vector<Routine::Handle> _stack;
  const Component* _owner;
  Wait* _wait = nullptr;
  bool _stepping = false, _stopped = false;
};

namespace {

struct WaitingTask {
  Wait* wait;
  std::coroutine_handle<> handle;
};

std::vector<std::shared_ptr<RoutineRun>>& Runs() {
  static std::vector<std::shared_ptr<RoutineRun>> runs;
  return runs;
}
// The running tasks by their addresses, each with the object that it ends with.
std::unordered_map<void*, std::optional<Ref<Object>>>& UnderWay() {
  // Never destroyed: tasks may still end while the program does.
  static auto& tasks = *new std::unordered_map<void*, std::optional<Ref<Object>>>();
  return tasks;
}
std::vector<WaitingTask>& Tasks() {
  static std::vector<WaitingTask> tasks;
  return tasks;
}
// The object that the task ends with is gone.
bool IsOrphan(std::coroutine_handle<> task) {
  const auto known = UnderWay().find(task.address());
  return known != UnderWay().end() && known->second && !*known->second;
}

}  // namespace

void Routine::promise_type::WaitFor(Wait& wait, std::coroutine_handle<>) { run->WaitFor(wait); }

void Routine::Nested::await_suspend(Handle outer) { outer.promise().run->Enter(inner._handle); }

bool RoutineHandle::IsRunning() const { return _run && _run->IsRunning(); }

void RoutineHandle::Stop() const {
  if (_run) _run->Stop();
}

RoutineHandle Routines::Start(Routine routine, Component* owner) {
  const auto run = std::make_shared<RoutineRun>(std::move(routine), owner);
  Runs().push_back(run);
  run->Step();
  return RoutineHandle(run);
}

void Routines::StopAllOf(const Component& owner) {
  for (std::size_t i = 0; i < Runs().size(); ++i) {
    const auto run = Runs()[i];
    if (run->Owner() == &owner) run->Stop();
  }
}

void Routines::Run(Phase phase) {
  // What starts or begins to wait during the walk has its turn in the next one.
  const auto runs = Runs().size();
  for (std::size_t i = 0; i < runs && i < Runs().size(); ++i) {
    const auto run = Runs()[i];
    if (run->IsDue(phase)) run->Step();
  }
  std::erase_if(Runs(), [](const auto& run) { return !run->IsRunning(); });

  const auto tasks = Tasks().size();
  for (std::size_t i = 0; i < tasks && i < Tasks().size(); ++i) {
    const auto [wait, task] = Tasks()[i];
    // An orphan's wait isn't asked: its condition may read the object that is gone.
    if (!task || (!IsOrphan(task) && (wait->In() != phase || !wait->IsOver()))) continue;
    // Cleared before resuming: the task may wait again, which adds a new entry and can move the
    // whole list.
    Tasks()[i].handle = nullptr;
    Resume(task);
  }
  std::erase_if(Tasks(), [](const WaitingTask& task) { return !task.handle; });
}

void Routines::Clear() {
  for (const auto& run : std::exchange(Runs(), {})) run->Stop();
  Tasks().clear();
  // Without owners, Forget returns false for the tasks destroyed below, so their end doesn't
  // cancel their results and resume whoever waits. Each destroyed task unlists itself, which ends
  // the loop.
  for (auto& [task, owner] : UnderWay()) owner.reset();
  while (!UnderWay().empty()) std::coroutine_handle<>::from_address(UnderWay().begin()->first).destroy();
}

std::size_t Routines::Count() {
  return std::ranges::count_if(Runs(), [](const auto& run) { return run->IsRunning(); });
}

void Routines::ResumeAfter(Wait& wait, std::coroutine_handle<> waiting) { Tasks().push_back({&wait, waiting}); }

void Routines::Remember(std::coroutine_handle<> task) { UnderWay().try_emplace(task.address()); }
bool Routines::Forget(std::coroutine_handle<> task) {
  const auto known = UnderWay().extract(task.address());
  return known && known.mapped() && !*known.mapped();
}
void Routines::SetOwner(std::coroutine_handle<> task, Object& owner) { UnderWay()[task.address()] = &owner; }

void Routines::Resume(std::coroutine_handle<> task) {
  // Destroying the task runs its promise's destructor, which cancels the result, so whoever waits
  // gets a Cancelled.
  if (IsOrphan(task)) task.destroy();
  else task.resume();
}

void Routines::ReportFailure(const std::exception_ptr& failure) {
  Guarded([&] {
    try {
      std::rethrow_exception(failure);
    } catch (const Cancelled&) {
    }
  });
}

}  // namespace Engine
