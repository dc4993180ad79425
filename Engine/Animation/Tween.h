#pragma once

#include <memory>
#include <string_view>

#include "Engine/Animation/Ease.h"
#include "Engine/Animation/Numbers.h"
#include "Engine/Animation/Path.h"
#include "Engine/Base/Callback.h"
#include "Engine/Loop/Wait.h"
#include "Engine/UI/Layout.h"

namespace Engine {

class Graphic;
class Group;
class Image;
class Node;
class TweenRun;

enum class Loop { Restart, YoYo };

// What a rotation to new angles means: the shortest way there, the angles as given (also more than one turn), or
// so much further than now.
ENUMERATION(Turn, Shortest, Full, Added)

struct Shake {
  enum class Randomness { Full, Harmonic };  // harmonic swings deviate to both sides in turn

  Vector3 strength{1, 1, 1};
  int vibrato = 10;       // swings a second
  float randomness = 90;  // degrees by which a swing may miss the direction opposite to the last one
  bool fadesOut = true;
  Randomness mode = Randomness::Full;
};

inline auto Members(Shake::Randomness) {
  using enum Shake::Randomness;
  return Enumerate<Full, Harmonic>();
}

// Something that changes over time, beginning in the frame after it was made:
//
//   _slide = Tween::Move(GetNode(), {0, 80}, 0.4f).Ease(Ease::OutBack).OnComplete(this, &Toaster::OnShown);
//   _slide.Kill();
//
// This is a handle. Copies mean the same tween, an empty one does nothing, and the tween goes on without any. It
// also goes on while its node is inactive and ends silently when its node is destroyed.
class Tween {
 public:
  Tween() = default;

  // ---- Making
  template <class T, class Get, class Set>
  static Tween To(Get get, Set set, T to, float seconds) {
    return New([get] { return ToNumbers<T>(get()); }, [set](const Numbers& now) { set(FromNumbers<T>(now)); }, ToNumbers(to), seconds);
  }
  template <class T, class Set>
  static Tween Value(T from, std::type_identity_t<T> to, float seconds, Set set) {
    return New([from = ToNumbers(from)] { return from; }, [set](const Numbers& now) { set(FromNumbers<T>(now)); }, ToNumbers(to), seconds);
  }

  static Tween Move(Node& node, Vector2 to, float seconds);  // the anchored position
  static Tween MoveX(Node& node, float to, float seconds) { return Move(node, {to, 0}, seconds).Only(Axis::X); }
  static Tween MoveY(Node& node, float to, float seconds) { return Move(node, {0, to}, seconds).Only(Axis::Y); }
  static Tween MoveLocal(Node& node, Vector3 to, float seconds);
  static Tween MoveWorld(Node& node, Vector3 to, float seconds);
  static Tween Follow(Node& node, Path path, float seconds);  // in the world, from the path's first point
  static Tween Size(Node& node, Vector2 to, float seconds);
  static Tween Scale(Node& node, Vector3 to, float seconds);
  static Tween Scale(Node& node, float to, float seconds) { return Scale(node, Vector3(to, to, to), seconds); }
  static Tween Rotate(Node& node, Vector3 degrees, float seconds, Turn turn = Turn::Shortest);
  static Tween Fade(Graphic& graphic, float alpha, float seconds);
  static Tween Fade(Group& group, float alpha, float seconds);
  static Tween Tint(Graphic& graphic, Color to, float seconds);
  static Tween Fill(Image& image, float amount, float seconds);
  // Shakes end where they began.
  static Tween ShakePosition(Node& node, float seconds, const Shake& shake);
  static Tween ShakeRotation(Node& node, float seconds, const Shake& shake);
  static Tween ShakeScale(Node& node, float seconds, const Shake& shake);

  // Calls back once after some time: a function, or an object and its method.
  template <class... F>
  static Tween Call(float seconds, F&&... done) {
    return Wait(seconds).OnComplete(std::forward<F>(done)...);
  }
  static Tween Wait(float seconds);

  // ---- Settings
  Tween Ease(Engine::Ease ease) const;
  Tween Ease(const AnimationCurve& curve) const;
  Tween Delay(float seconds) const;
  Tween Loops(int count, Loop kind = Loop::Restart) const;  // negative: without end
  Tween Speed(float factor) const;
  Tween InRealTime() const;                 // also while the game is paused
  Tween Snap() const;                       // to whole numbers
  Tween Only(Axis axis) const;              // leaves the other axes to others
  Tween Keep() const;                       // keeps the tween after its end, to be played again
  Tween Target(const Object& owner) const;  // ends with this object too, and is found by it
  Tween Id(std::string_view id) const;

  // Each callback is a function, an object and its method, or an object and a function that is skipped once the object is gone.
  // It replaces the callback set before; nullptr removes it.
  template <class... F>
  Tween OnStart(F&&... f) const {
    return Set(Moment::Start, Made(std::forward<F>(f)...));
  }
  template <class... F>
  Tween OnUpdate(F&&... f) const {
    return Set(Moment::Update, Made(std::forward<F>(f)...));
  }
  template <class... F>
  Tween OnComplete(F&&... f) const {
    return Set(Moment::Complete, Made(std::forward<F>(f)...));
  }
  template <class... F>
  Tween OnKill(F&&... f) const {
    return Set(Moment::Kill, Made(std::forward<F>(f)...));
  }
  template <class... F>
  Tween AlsoOnUpdate(F&&... f) const {
    return Add(Moment::Update, Made(std::forward<F>(f)...));
  }
  template <class... F>
  Tween AlsoOnComplete(F&&... f) const {
    return Add(Moment::Complete, Made(std::forward<F>(f)...));
  }

  // ---- Playing
  void Pause() const;
  void Play() const;  // goes on, forwards
  void PlayBackwards() const;
  void Rewind() const;    // back to the start, and waits there
  void Restart() const;   // rewinds and plays
  void Complete() const;  // jumps to the end; one without an end is killed
  void Kill() const;      // stays as it is now; completion is not reported

  // Kills the tweens whose node, component or owner this is, also inside of sequences.
  static void KillAll(const Object& target);
  static void CompleteAll(const Object& target);
  static void KillAll(std::string_view id);
  static void KillAll();

  // ---- State
  bool IsAlive() const;
  bool IsPlaying() const;  // neither paused nor at its end
  bool IsComplete() const;
  float Elapsed() const;   // as a fraction, loops included; of the running loop when there is no end
  float Duration() const;  // seconds, of one loop
  friend bool operator==(const Tween&, const Tween&) = default;

  // Awaited, waits until the tween reaches its end or is killed.
  struct Ended;
  Ended operator co_await() const;

  // Steps all tweens; called once a frame.
  static void RunAll();

 protected:
  explicit Tween(std::shared_ptr<TweenRun> run) : _run(std::move(run)) {}
  static Tween Begin(std::shared_ptr<TweenRun> run);
  friend class Sequence;

  std::shared_ptr<TweenRun> _run;

 private:
  enum class Moment { Start, Update, Complete, Kill };

  template <class... F>
  static Callback<> Made(F&&... f) {
    if constexpr (sizeof...(F) == 1) {
      return Callback<>(std::forward<F>(f)...);
    } else {
      Callback<> made;
      made.Add(std::forward<F>(f)...);
      return made;
    }
  }
  static Tween New(std::function<Numbers()> get, std::function<void(const Numbers&)> set, const Numbers& to, float seconds);
  Tween Set(Moment moment, Callback<> callback) const;
  Tween Add(Moment moment, const Callback<>& callback) const;
};

struct Tween::Ended : Engine::Wait {
  explicit Ended(Tween tween) : _tween(std::move(tween)) {}
  bool await_ready() const { return HasEnded(); }
  bool IsOver() override { return HasEnded(); }

 private:
  bool HasEnded() const;
  const Tween _tween;
};

inline Tween::Ended Tween::operator co_await() const { return Ended(*this); }

// Tweens that play one after another or together, as one tween:
//
//   Sequence::New().Append(grow).Join(fade).Wait(0.2f).Call(shine).Append(shrink).OnComplete(...)
//
// What goes into a sequence plays only as a part of it. The sequence itself is linear unless an ease is set.
class Sequence : public Tween {
 public:
  Sequence() = default;
  static Sequence New();

  Sequence Append(const Tween& tween) const;
  Sequence Join(const Tween& tween) const;  // begins with the one added last
  Sequence Insert(float at, const Tween& tween) const;
  Sequence Wait(float seconds) const;
  Sequence WaitFirst(float seconds) const;  // a pause at the start, which delays everything added so far
  template <class... F>
  Sequence Call(F&&... f) const {
    return Append(Tween::Call(0, std::forward<F>(f)...));
  }
  template <class... F>
  Sequence CallAt(float at, F&&... f) const {
    return Insert(at, Tween::Call(0, std::forward<F>(f)...));
  }

 private:
  explicit Sequence(std::shared_ptr<TweenRun> run) : Tween(std::move(run)) {}
};

}  // namespace Engine
