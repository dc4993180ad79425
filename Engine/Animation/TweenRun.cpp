/*
 * Keeps the time of a tween and turns it into loops, progress and callbacks. Advance adds the
 * frame's time, MoveTo finds the loop and the place in it, and ShowCycle passes the eased progress
 * to Show, where values are written or a sequence moves its parts by their own MoveTo. Callbacks
 * may kill or rewind the tween midway, so the steps after them check its state again.
 */
#include "Engine/Animation/TweenRun.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "Engine/Loop/Clock.h"

namespace Engine {
namespace {
// Sums of frame times miss round numbers by less than this.
constexpr double kInstant = 1e-5;
}  // namespace

// Counting from the current frame keeps a new tween from moving in the frame that made it.
TweenRun::TweenRun(float seconds) : seconds(std::max(0.f, seconds)), _since(Clock::Frame()) {}

// The delay comes once, not in each loop: 0.5 + 2 * 3 gives 6.5.
double TweenRun::Length() const { return loops < 0 ? std::numeric_limits<double>::infinity() : delay + seconds * loops; }

void TweenRun::Advance() {
  if (!_alive || _paused || _since == Clock::Frame()) return;
  const double passed = (realTime ? Clock::RealDelta() : Clock::Delta()) * speed;
  MoveTo(_backwards ? _time - passed : _time + passed, {_backwards});
  // Settling happens here and not in MoveTo, so a nested tween survives its end and can be played
  // back or looped by its sequence.
  if (_alive && HasArrived()) Settle();
}

void TweenRun::MoveTo(double to, Way way) {
  if (!_alive) return;
  if (IsOrphaned()) {
    _alive = false;
    return End();
  }
  const double length = Length();
  // A time just short of the end becomes exactly the end, which the test for completion relies on.
  _time = length - to < kInstant ? length : std::max(0.0, to);
  if (!_begun) {
    // The start value is read only once the delay is over, so it is the one the subject has by
    // then.
    if (_time < delay || way.back) return;
    _begun = true;
    try {
      Begin();
    } catch (...) {
      return Fail();
    }
    if (!Tell(onStart, way)) return;
  }

  const double played = std::max(0.0, _time - delay);
  int cycle = 0;
  if (seconds > 0) cycle = static_cast<int>((played + kInstant) / seconds);
  // At the very end of 3 loops the division gives 3; the clamp keeps loop 2, shown at progress 1.
  if (loops >= 0) cycle = std::clamp(cycle, 0, std::max(0, loops - 1));
  while (_cycle != cycle) {
    const bool on = cycle > _cycle;
    // Each loop crossed is shown up to its edge, so a long frame skips no callbacks inside a
    // sequence.
    if (!ShowCycle(on ? 1 : 0, way)) return;
    _cycle += on ? 1 : -1;
    if (loop == Loop::Restart) Jump(on ? 0 : 1);
  }
  const double progress = seconds > 0 ? std::clamp(played / seconds - cycle, 0.0, 1.0) : way.back ? 0 : 1;
  if (!ShowCycle(progress, way)) return;

  const bool wasComplete = _complete;
  // Moving back clears completion, for a tween without length even at time 0, so it can complete
  // again.
  _complete = _time >= length && (!way.back || (wasComplete && length > 0));
  if (Tell(onUpdate, way) && _complete && !wasComplete) Tell(onComplete, way);
}

bool TweenRun::ShowCycle(double progress, Way way) {
  if (loop == Loop::YoYo && _cycle % 2 != 0) {
    // Mirrored before easing, so the way back retraces the same curve: 0.25 becomes 0.75.
    progress = 1 - progress;
    way.back = !way.back;
  }
  try {
    Show(curve ? curve->At(static_cast<float>(progress)) : Eased(ease, progress), way);
  } catch (...) {
    Fail();
  }
  return _alive;
}

bool TweenRun::Tell(const Callback<>& callback, Way way) const {
  if (!way.silent) callback.SafeInvoke();
  return _alive;
}

void TweenRun::Fail() {
  ReportCurrentException();
  Kill();
}

void TweenRun::Settle() {
  if (kept) _paused = true;
  else Kill();
}

void TweenRun::Play(bool backwards) {
  // A tween that was paused gets none of this frame's time.
  if (_paused) _since = Clock::Frame();
  _paused = false;
  _backwards = backwards;
}

void TweenRun::Rewind() {
  _paused = true;
  _backwards = false;
  MoveTo(0, {true, true});
}

void TweenRun::Complete() {
  if (loops < 0) return Kill();
  MoveTo(Length(), {});
  if (_alive && _complete) Settle();
}

void TweenRun::Kill() {
  if (!_alive) return;
  // Set first, so that a Kill from End or onKill returns at once.
  _alive = false;
  End();
  onKill.SafeInvoke();
  // The callbacks may hold this tween, which would then never end.
  for (auto* callback : {&onStart, &onUpdate, &onComplete, &onKill}) callback->Clear();
}

void TweenRun::KillAimedAt(std::uint64_t object) {
  if (IsAimedAt(object)) Kill();
}

// ---- Values

void ValueRun::Begin() {
  _from = _get();
  for (std::size_t i = 0; i < _to.size(); ++i) {
    // From 350 to 10 the remainder of -340 is 20, so the target becomes 370.
    if (turn == Turn::Shortest) _to[i] = _from[i] + std::remainder(_to[i] - _from[i], 360);
    if (turn == Turn::Added) _to[i] += _from[i];
  }
}

void ValueRun::Show(double progress, Way) {
  Numbers now = At(progress);
  if (snaps) std::ranges::transform(now, now.begin(), [](double part) { return std::round(part); });
  if (only) {
    const auto part = static_cast<std::size_t>(*only);
    const double moved = now[part];
    // The other parts are read afresh, so another tween can move them meanwhile.
    now = _get();
    now[part] = moved;
  }
  _set(now);
}

// ---- Sequences

void SequenceRun::Insert(double at, std::shared_ptr<TweenRun> run) {
  run->nested = true;
  if (run->loops < 0) {
    ReportError("A tween without an end plays once in a sequence");
    run->loops = 1;
  }
  const double length = run->speed > 0 ? run->Length() / run->speed : 0;
  seconds = std::max(seconds, at + length);
  _lastStart = at;
  // Parts with the same start keep the order in which they were added.
  const auto place = std::ranges::upper_bound(_items, at, {}, &Item::at);
  _items.insert(place, {at, std::move(run)});
}

void SequenceRun::Shift(double by) {
  for (auto& item : _items) item.at += by;
  _lastStart += by;
  seconds += by;
}

void SequenceRun::Show(double progress, Way way) {
  // The walk goes by index and with copies, as callbacks may add to the sequence.
  const double now = progress * seconds;
  const std::size_t count = _items.size();
  for (std::size_t i = 0; i < count && (way.silent || IsAlive()); ++i) {
    // Backwards the last part goes first, so the earliest one has the final say over a shared
    // value.
    const Item item = _items[way.back ? count - 1 - i : i];
    const double local = (now - item.at) * item.run->speed;
    if (way.back) {
      if (!item.run->IsUntouched() && local <= item.run->Length()) item.run->MoveTo(local, way);
    } else {
      if (local < -kInstant) break;
      // Finished parts are left alone, or they would overwrite what later ones have set.
      if (!item.run->IsComplete()) item.run->MoveTo(local, way);
    }
  }
}

void SequenceRun::End() {
  for (const auto& item : _items) item.run->Kill();
}

void SequenceRun::KillAimedAt(std::uint64_t object) {
  TweenRun::KillAimedAt(object);
  for (std::size_t i = 0; i < _items.size(); ++i) _items[i].run->KillAimedAt(object);
}

}  // namespace Engine
