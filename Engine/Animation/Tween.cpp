/*
 * Makes tweens and steers them through handles that share a TweenRun. Runs that move a value read
 * and write it through a pair of functions, and Begin puts every new run into the one list behind
 * Runs(), which RunAll steps and tidies. Settings and playing calls go straight to the shared run,
 * so all copies of a handle see them. A tween put into a sequence is marked as nested, after which
 * the sequence moves it and RunAll drops it from the list.
 */
#include "Engine/Animation/Tween.h"

#include <algorithm>
#include <numbers>

#include "Engine/Animation/Random.h"
#include "Engine/Animation/TweenRun.h"
#include "Engine/Scene/Node.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Image.h"

namespace Engine {
namespace {

// The list shares ownership of the runs, which is why a tween goes on when nobody keeps its
// handle.
std::vector<std::shared_ptr<TweenRun>>& Runs() {
  static std::vector<std::shared_ptr<TweenRun>> runs;
  return runs;
}

// The guard tells whether the object still exists; the id lets KillAll and CompleteAll find the
// tween by its object.
TweenRun::Aim AimAt(const Object& object) { return {Guard(object), object.InstanceId()}; }

// The plain pointer is only used while the guard of the run's subject holds.
template <class T, class V, class Class>
std::shared_ptr<ValueRun> Moving(T& subject, V (Class::*get)() const, void (Class::*set)(V), V to, float seconds) {
  auto run =
      std::make_shared<ValueRun>([&subject, get] { return ToNumbers((subject.*get)()); },
                                 [&subject, set](const Numbers& now) { (subject.*set)(FromNumbers<V>(now)); }, ToNumbers(to), seconds);
  // Without the subject, MoveTo could not notice that the object is gone and would call the
  // functions above with a dangling reference.
  run->subject = AimAt(subject);
  return run;
}
// The same for a plain field, which is written directly without any setter.
template <class T, class V, class Class>
std::shared_ptr<ValueRun> Moving(T& subject, V Class::* field, V to, float seconds) {
  auto run =
      std::make_shared<ValueRun>([&subject, field] { return ToNumbers(subject.*field); },
                                 [&subject, field](const Numbers& now) { subject.*field = FromNumbers<V>(now); }, ToNumbers(to), seconds);
  run->subject = AimAt(subject);
  return run;
}

// Takes its values from the path instead of mixing start and target, so the target given to the
// base stays empty. The node's position at the beginning has no influence: it jumps to wherever
// the path starts.
class PathRun : public ValueRun {
 public:
  PathRun(Node& node, Path path, float seconds)
      : ValueRun([&node] { return ToNumbers(node.Position()); },
                 [&node](const Numbers& now) { node.SetPosition(FromNumbers<Vector3>(now)); }, {}, seconds),
        _path(std::move(path)) {
    subject = AimAt(node);
  }

 protected:
  Numbers At(double progress) const override { return ToNumbers(_path.At(progress)); }

 private:
  Path _path;
};

// Works out all swings in advance as offsets from the starting value and then moves in straight
// lines from one to the next. The first and the last offset are zero, which brings the node back
// to its start.
class ShakeRun : public ValueRun {
 public:
  ShakeRun(Node& node, Vector3 (Node::*get)() const, void (Node::*set)(Vector3), float seconds, const Shake& shake)
      : ValueRun([&node, get] { return ToNumbers((node.*get)()); },
                 [&node, set](const Numbers& now) { (node.*set)(FromNumbers<Vector3>(now)); }, {}, seconds) {
    subject = AimAt(node);
    // At least two swings, as with one there would be no offset between the two zeros. A vibrato
    // of 10 over 0.5 seconds gives 5 swings, so 4 offsets between the zeros.
    const int swings = std::max(2, static_cast<int>(std::lround(shake.vibrato * seconds)));
    float angle = RandomBetween(0, 360);
    _offsets.emplace_back();
    for (int i = 1; i < swings; ++i) {
      float missed = RandomBetween(-shake.randomness, shake.randomness);
      // Harmonic keeps the size of the miss but fixes its sign: negative for odd swings, positive
      // for even ones.
      if (shake.mode == Shake::Randomness::Harmonic) missed = std::abs(missed) * (i % 2 == 0 ? 1.f : -1.f);
      // Half a turn leads to the opposite side. From 30 degrees with a miss of -20 the next swing
      // points to 190.
      angle += 180 + missed;
      const float turn = angle * std::numbers::pi_v<float> / 180;
      // Depth has no angle of its own, so it changes sign with each swing and shrinks with the
      // miss: at 60 degrees half the strength is left.
      const float depth = std::cos(missed * std::numbers::pi_v<float> / 180) * (i % 2 == 0 ? 1.f : -1.f);
      // With 5 swings the offsets in between keep 0.8, 0.6, 0.4 and 0.2 of their strength.
      const float left = shake.fadesOut ? 1 - static_cast<float>(i) / static_cast<float>(swings) : 1;
      _offsets.emplace_back(shake.strength.x * std::cos(turn) * left, shake.strength.y * std::sin(turn) * left,
                            shake.strength.z * depth * left);
    }
    _offsets.emplace_back();
  }

 protected:
  Numbers At(double progress) const override {
    // Eases may overshoot 0 and 1, hence the clamp. With 6 offsets a progress of 0.5 gives place
    // 2.5, halfway between offsets 2 and 3.
    const double place = std::clamp(progress, 0.0, 1.0) * static_cast<double>(_offsets.size() - 1);
    // At progress 1 the place is the last offset, which has no successor; the swing before it is
    // used with a fraction of 1.
    const auto swing = std::min(static_cast<std::size_t>(place), _offsets.size() - 2);
    const Vector3 offset = Lerp(_offsets[swing], _offsets[swing + 1], static_cast<float>(place - static_cast<double>(swing)));
    return {_from[0] + offset.x, _from[1] + offset.y, _from[2] + offset.z};
  }

 private:
  std::vector<Vector3> _offsets;
};

}  // namespace

// ---- Making

Tween Tween::Begin(std::shared_ptr<TweenRun> run) {
  Runs().push_back(run);
  return Tween(std::move(run));
}

Tween Tween::New(std::function<Numbers()> get, std::function<void(const Numbers&)> set, const Numbers& to, float seconds) {
  return Begin(std::make_shared<ValueRun>(std::move(get), std::move(set), to, seconds));
}

Tween Tween::Move(Node& node, Vector2 to, float seconds) {
  return Begin(Moving(node, &Node::AnchoredPosition, &Node::SetAnchoredPosition, to, seconds));
}
Tween Tween::MoveLocal(Node& node, Vector3 to, float seconds) {
  return Begin(Moving(node, &Node::LocalPosition, &Node::SetLocalPosition, to, seconds));
}
Tween Tween::MoveWorld(Node& node, Vector3 to, float seconds) {
  return Begin(Moving(node, &Node::Position, &Node::SetPosition, to, seconds));
}
Tween Tween::Follow(Node& node, Path path, float seconds) { return Begin(std::make_shared<PathRun>(node, std::move(path), seconds)); }
Tween Tween::Size(Node& node, Vector2 to, float seconds) { return Begin(Moving(node, &Node::Size, &Node::SetSize, to, seconds)); }
Tween Tween::Scale(Node& node, Vector3 to, float seconds) { return Begin(Moving(node, &Node::Scale, &Node::SetScale, to, seconds)); }
Tween Tween::Rotate(Node& node, Vector3 degrees, float seconds, Turn turn) {
  const auto run = Moving(node, &Node::Rotation, &Node::SetRotation, degrees, seconds);
  // The run reads this when it begins, to work out its final target from the angles at that time.
  run->turn = turn;
  return Begin(run);
}
Tween Tween::Fade(Graphic& graphic, float alpha, float seconds) {
  return Begin(Moving(graphic, &Graphic::Alpha, &Graphic::SetAlpha, alpha, seconds));
}
Tween Tween::Fade(Group& group, float alpha, float seconds) { return Begin(Moving(group, &Group::alpha, alpha, seconds)); }
Tween Tween::Tint(Graphic& graphic, Color to, float seconds) { return Begin(Moving(graphic, &Graphic::color, to, seconds)); }
Tween Tween::Fill(Image& image, float amount, float seconds) { return Begin(Moving(image, &Image::fillAmount, amount, seconds)); }
Tween Tween::ShakePosition(Node& node, float seconds, const Shake& shake) {
  return Begin(std::make_shared<ShakeRun>(node, &Node::LocalPosition, &Node::SetLocalPosition, seconds, shake));
}
Tween Tween::ShakeRotation(Node& node, float seconds, const Shake& shake) {
  return Begin(std::make_shared<ShakeRun>(node, &Node::Rotation, &Node::SetRotation, seconds, shake));
}
Tween Tween::ShakeScale(Node& node, float seconds, const Shake& shake) {
  return Begin(std::make_shared<ShakeRun>(node, &Node::Scale, &Node::SetScale, seconds, shake));
}
// A bare run shows nothing; it only lets time pass and calls its callbacks.
Tween Tween::Wait(float seconds) { return Begin(std::make_shared<TweenRun>(seconds)); }

// ---- Settings

Tween Tween::Ease(Engine::Ease ease) const {
  if (_run) {
    _run->ease = ease;
    // A curve takes precedence over an ease when values are shown, so an earlier one has to go.
    _run->curve.reset();
  }
  return *this;
}
Tween Tween::Ease(const AnimationCurve& curve) const {
  if (_run) _run->curve = curve;
  return *this;
}
Tween Tween::Delay(float seconds) const {
  if (_run) _run->delay = std::max(0.f, seconds);
  return *this;
}
Tween Tween::Loops(int count, Loop kind) const {
  if (_run) {
    // Zero loops would leave nothing to play and count as one. Negative counts stay, as they mean
    // no end.
    _run->loops = count == 0 ? 1 : count;
    _run->loop = kind;
  }
  return *this;
}
Tween Tween::Speed(float factor) const {
  if (_run) _run->speed = std::max(0.f, factor);
  return *this;
}
Tween Tween::InRealTime() const {
  if (_run) _run->realTime = true;
  return *this;
}
Tween Tween::Snap() const {
  // Only runs with values can snap. The cast gives null for waits, sequences and empty handles
  // alike, which leaves them as they are.
  if (auto* value = dynamic_cast<ValueRun*>(_run.get())) value->snaps = true;
  return *this;
}
Tween Tween::Only(Axis axis) const {
  if (auto* value = dynamic_cast<ValueRun*>(_run.get())) value->only = axis;
  return *this;
}
Tween Tween::Keep() const {
  if (_run) _run->kept = true;
  return *this;
}
Tween Tween::Target(const Object& owner) const {
  if (_run) _run->owner = AimAt(owner);
  return *this;
}
Tween Tween::Id(std::string_view id) const {
  if (_run) _run->id = id;
  return *this;
}

static Callback<>& CallbackOf(TweenRun& run, int moment) {
  // The order must match the enumeration Moment, whose value is the index.
  Callback<>* const all[] = {&run.onStart, &run.onUpdate, &run.onComplete, &run.onKill};
  return *all[moment];
}

Tween Tween::Set(Moment moment, Callback<> callback) const {
  // A dead tween takes no callbacks. Kill clears them because they may hold the tween itself, and
  // one set afterwards would restore that circle.
  if (IsAlive()) CallbackOf(*_run, static_cast<int>(moment)) = std::move(callback);
  return *this;
}
Tween Tween::Add(Moment moment, const Callback<>& callback) const {
  if (IsAlive()) CallbackOf(*_run, static_cast<int>(moment)).Add(callback);
  return *this;
}

// ---- Playing

void Tween::Pause() const {
  if (_run) _run->Pause();
}
void Tween::Play() const {
  if (_run) _run->Play(false);
}
void Tween::PlayBackwards() const {
  if (_run) _run->Play(true);
}
void Tween::Rewind() const {
  if (_run) _run->Rewind();
}
void Tween::Restart() const {
  // Rewind has to come first: it leaves the tween paused, and Play then releases it without giving
  // it this frame's time.
  Rewind();
  Play();
}
void Tween::Complete() const {
  if (_run) _run->Complete();
}
void Tween::Kill() const {
  if (_run) _run->Kill();
}

// The walk goes by index, as callbacks may begin new tweens.
void Tween::KillAll(const Object& target) {
  for (std::size_t i = 0, count = Runs().size(); i < count; ++i) {
    // A copy, not a reference: a callback that begins a tween may make the list move its elements.
    // Tweens begun during the walk lie beyond count and are left alone.
    const auto run = Runs()[i];
    run->KillAimedAt(target.InstanceId());
  }
}
void Tween::CompleteAll(const Object& target) {
  for (std::size_t i = 0, count = Runs().size(); i < count; ++i) {
    const auto run = Runs()[i];
    // Nested tweens are left to their sequence, which would otherwise disagree with them about the
    // time.
    if (!run->nested && run->IsAimedAt(target.InstanceId())) run->Complete();
  }
}
void Tween::KillAll(std::string_view id) {
  for (std::size_t i = 0, count = Runs().size(); i < count; ++i) {
    const auto run = Runs()[i];
    if (run->id == id) run->Kill();
  }
}
void Tween::KillAll() {
  for (std::size_t i = 0, count = Runs().size(); i < count; ++i) {
    const auto run = Runs()[i];
    run->Kill();
  }
}

void Tween::RunAll() {
  auto& runs = Runs();
  for (std::size_t i = 0, count = runs.size(); i < count; ++i) {
    const auto run = runs[i];
    if (!run->nested) run->Advance();
  }
  // Removal waits until the walk is over, so that indexes stay valid. Kept tweens are still alive
  // at their end and therefore remain.
  std::erase_if(runs, [](const auto& run) { return run->nested || !run->IsAlive(); });
}

// ---- State

bool Tween::IsAlive() const { return _run && _run->IsAlive(); }
bool Tween::IsPlaying() const { return IsAlive() && !_run->IsPaused() && !_run->HasArrived(); }
bool Tween::IsComplete() const { return _run && _run->IsComplete(); }

float Tween::Elapsed() const {
  if (!_run) return 0;
  // The delay does not count. With 2 seconds, 3 loops and a delay of 1, time 4 means 3 of 6
  // seconds, so 0.5; without an end it would be the remainder of 3 by 2, also 0.5.
  const double played = std::max(0.0, _run->Time() - _run->delay), seconds = _run->seconds;
  if (_run->IsComplete() || seconds <= 0) return _run->IsComplete() ? 1 : 0;
  return static_cast<float>(_run->loops < 0 ? std::fmod(played, seconds) / seconds : played / (seconds * _run->loops));
}
float Tween::Duration() const { return _run ? static_cast<float>(_run->seconds) : 0; }

// A kept tween stays alive at its end, so being alive is not enough to go on waiting. An empty
// handle counts as ended.
bool Tween::Ended::HasEnded() const { return !_tween.IsAlive() || _tween._run->HasArrived(); }

// ---- Sequences

Sequence Sequence::New() {
  auto run = std::make_shared<SequenceRun>();
  Begin(run);
  return Sequence(std::move(run));
}

Sequence Sequence::Insert(float at, const Tween& tween) const {
  auto* own = static_cast<SequenceRun*>(_run.get());
  // A sequence must not contain itself, or moving it would never return. The cast above holds
  // because New gives every sequence a SequenceRun.
  if (own && own->IsAlive() && tween.IsAlive() && tween != *this) own->Insert(std::max(0.f, at), tween._run);
  return *this;
}
// The duration of a sequence is the latest end of its parts, not the end of the one added last.
Sequence Sequence::Append(const Tween& tween) const { return Insert(Duration(), tween); }
Sequence Sequence::Join(const Tween& tween) const {
  return Insert(_run ? static_cast<float>(static_cast<SequenceRun*>(_run.get())->LastStart()) : 0, tween);
}
Sequence Sequence::Wait(float seconds) const { return Append(Tween::Wait(seconds)); }
Sequence Sequence::WaitFirst(float seconds) const {
  if (_run) static_cast<SequenceRun*>(_run.get())->Shift(std::max(0.f, seconds));
  return *this;
}

}  // namespace Engine
