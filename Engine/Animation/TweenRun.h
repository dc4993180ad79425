#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Animation/Tween.h"

namespace Engine {

// What a Tween handle refers to. Its time runs from 0 over the delay and all loops to Length().
class TweenRun {
 public:
  struct Way {
    bool back = false;
    bool silent = false;  // moves values without telling anybody
  };
  struct Aim {
    Guard guard;
    std::uint64_t id = 0;
  };

  explicit TweenRun(float seconds);
  virtual ~TweenRun() = default;

  double seconds, delay = 0, speed = 1;
  int loops = 1;
  Loop loop = Loop::Restart;
  Engine::Ease ease = Engine::Ease::OutQuad;
  std::optional<AnimationCurve> curve;
  bool realTime = false, kept = false, nested = false;
  Aim subject, owner;  // the object that moves, and the object that the tween belongs to
  std::string id;
  Callback<> onStart, onUpdate, onComplete, onKill;

  double Length() const;
  bool IsAlive() const { return _alive; }
  bool IsPaused() const { return _paused; }
  bool IsComplete() const { return _complete; }
  // Whether the tween has reached the end that it plays towards.
  bool HasArrived() const { return _backwards ? _time <= 0 : _complete; }
  bool IsUntouched() const { return _time <= 0 && !_complete; }
  double Time() const { return _time; }
  bool IsAimedAt(std::uint64_t object) const { return subject.id == object || owner.id == object; }
  virtual void KillAimedAt(std::uint64_t object);

  void Advance();
  void MoveTo(double time, Way way);
  void Play(bool backwards);
  void Pause() { _paused = true; }
  void Rewind();
  void Complete();
  void Kill();

 protected:
  virtual void Begin() {}
  virtual void Show(double progress, Way way) {}
  virtual void Jump(double progress) {}  // between two loops
  virtual void End() {}

 private:
  bool IsOrphaned() const { return !subject.guard.Holds() || !owner.guard.Holds(); }
  // Shows a place between the ends of the running loop; false when that was the tween's end.
  bool ShowCycle(double progress, Way way);
  bool Tell(const Callback<>& callback, Way way) const;
  void Settle();
  void Fail();

  double _time = 0;
  std::int64_t _since;  // frame
  int _cycle = 0;
  bool _alive = true, _paused = false, _backwards = false, _begun = false, _complete = false;
};

// Moves the parts of a value from their start to their target.
class ValueRun : public TweenRun {
 public:
  using Get = std::function<Numbers()>;
  using Set = std::function<void(const Numbers&)>;

  ValueRun(Get get, Set set, const Numbers& to, float seconds) : TweenRun(seconds), _get(std::move(get)), _set(std::move(set)), _to(to) {}

  bool snaps = false;
  std::optional<Axis> only;
  Turn turn = Turn::Full;

 protected:
  void Begin() override;
  void Show(double progress, Way way) override;
  virtual Numbers At(double progress) const { return Mix(_from, _to, progress); }

  Numbers _from{};

 private:
  Get _get;
  Set _set;
  Numbers _to;
};

class SequenceRun : public TweenRun {
 public:
  SequenceRun() : TweenRun(0) { ease = Engine::Ease::Linear; }

  void Insert(double at, std::shared_ptr<TweenRun> run);
  void Shift(double by);
  double LastStart() const { return _lastStart; }
  void KillAimedAt(std::uint64_t object) override;

 protected:
  void Show(double progress, Way way) override;
  void Jump(double progress) override { Show(progress, {progress == 0, true}); }
  void End() override;

 private:
  struct Item {
    double at;
    std::shared_ptr<TweenRun> run;
  };
  std::vector<Item> _items;  // by time
  double _lastStart = 0;
};

}  // namespace Engine
