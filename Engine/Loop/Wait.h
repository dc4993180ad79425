#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <type_traits>
#include <utility>

#include "Engine/Loop/Clock.h"

namespace Engine {

enum class Phase { Frame, Physics, EndOfFrame };

// What a routine or task can co_await. It lives in the waiting coroutine; the scheduler asks it once a frame, in
// its phase, whether it is over.
class Wait {
 public:
  explicit Wait(Phase phase = Phase::Frame) : _phase(phase) {}
  virtual ~Wait() = default;
  virtual bool IsOver() = 0;
  Phase In() const { return _phase; }

  bool await_ready() const noexcept { return false; }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> waiting) {
    Begin();
    waiting.promise().WaitFor(*this, waiting);
  }
  void await_resume() const noexcept {}

 protected:
  virtual void Begin() { _since = Clock::Frame(); }
  bool IsLaterFrame() const { return Clock::Frame() > _since; }

 private:
  Phase _phase;
  std::int64_t _since = 0;
};

struct NextFrame : Wait {
  bool IsOver() override { return IsLaterFrame(); }
};

struct EndOfFrame : Wait {
  EndOfFrame() : Wait(Phase::EndOfFrame) {}
  bool IsOver() override { return true; }
};

struct PhysicsStep : Wait {
  PhysicsStep() : Wait(Phase::Physics) {}
  bool IsOver() override { return IsLaterFrame(); }
};

// Game time: stands still while the game is paused. Resumes in a later frame even after 0 seconds. The same
// object can be awaited again and again.
struct Seconds : Wait {
  explicit Seconds(double seconds) : _seconds(seconds) {}
  bool IsOver() override { return IsLaterFrame() && Clock::Time() >= _until; }

 protected:
  void Begin() override {
    Wait::Begin();
    _until = Clock::Time() + _seconds;
  }

 private:
  double _seconds, _until = 0;
};

struct RealSeconds : Wait {
  explicit RealSeconds(double seconds) : _seconds(seconds) {}
  bool IsOver() override { return IsLaterFrame() && Clock::RealTime() >= _until; }

 protected:
  void Begin() override {
    Wait::Begin();
    _until = Clock::RealTime() + _seconds;
  }

 private:
  double _seconds, _until = 0;
};

// Waits for a condition; goes on at once when it already holds. A condition that throws fails the waiting coroutine.
struct Until : Wait {
  explicit Until(std::function<bool()> condition) : _condition(std::move(condition)) {}
  bool await_ready() const { return _condition(); }
  bool IsOver() override {
    try {
      return _condition();
    } catch (...) {
      _failure = std::current_exception();
      return true;
    }
  }
  void await_resume() const {
    if (_failure) std::rethrow_exception(_failure);
  }

 private:
  std::function<bool()> _condition;
  std::exception_ptr _failure;
};

}  // namespace Engine
