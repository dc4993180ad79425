/*
 * Moves the enabled animated components each time RunAll is called. In an Animator, Play and
 * CrossFade only note a wish in _next; the next Animate fulfils it, or else advances the time and
 * follows the transitions. A ClipPlayer knows no transitions and begins its clip at once. Both
 * give their time and the one shown before to a ClipRun, which sets the values and sends the
 * events in between.
 */
#include "Engine/Animation/Animator.h"

#include <algorithm>

#include "Engine/Loop/Clock.h"
#include "Engine/Scene/Node.h"

namespace Engine {
namespace {

const Registered<Animator, ClipPlayer> registered;

// A moment before the start, so that events at the start are passed.
constexpr double kNothingShown = -1e-9;

std::vector<AnimatedComponent*>& Moving() {
  static std::vector<AnimatedComponent*> moving;
  return moving;
}

}  // namespace

void AnimatedComponent::OnEnabled() { Moving().push_back(this); }

// Nulled instead of erased, because this may happen while RunAll walks the list; RunAll erases the
// nulls afterwards.
void AnimatedComponent::OnDisabled() { std::ranges::replace(Moving(), this, static_cast<AnimatedComponent*>(nullptr)); }

void AnimatedComponent::RunAll() {
  auto& moving = Moving();
  // The count is fixed beforehand, so a component enabled during the walk first moves in the next
  // one. An index stays good when push_back moves the list.
  for (std::size_t i = 0, count = moving.size(); i < count; ++i) {
    AnimatedComponent* component = moving[i];
    if (component && !component->IsRetired()) Guarded([&] { component->Animate(Clock::Delta()); });
  }
  std::erase(moving, nullptr);
}

void AnimatedComponent::Describe(Description<AnimatedComponent>& d) { d.Base<Component>(); }

// ---- Animator

void Animator::Prepare() {
  if (_prepared == animations) return;
  // State, wish and values belong to the old asset, so they all go when another is set.
  _prepared = animations;
  _state = nullptr;
  _next = {};
  _values.clear();
  if (!animations) return;
  for (const auto& parameter : animations->parameters) _values.push_back(parameter.initial);
}

std::size_t Animator::ParameterOf(Name name, Animations::Kind kind) {
  Prepare();
  for (std::size_t i = 0; i < _values.size(); ++i) {
    const auto& parameter = animations->parameters[i];
    if (parameter.id == name.id && parameter.kind == kind) return i;
  }
  ReportError("The animator of " + GetNode().name + " has no parameter " +
              (name.text.empty() ? std::to_string(name.id) : std::string(name.text)));
  return _values.size();
}

void Animator::Set(Name name, Animations::Kind kind, int value) {
  const auto parameter = ParameterOf(name, kind);
  if (parameter < _values.size()) _values[parameter] = value;
}
int Animator::Get(Name name, Animations::Kind kind) {
  const auto parameter = ParameterOf(name, kind);
  return parameter < _values.size() ? _values[parameter] : 0;
}

const AnimationClip* Animator::Wanted(std::string_view state) const {
  const auto* clip = animations ? animations->Find(state) : nullptr;
  if (!clip) ReportError("The animator of " + GetNode().name + " has no state " + std::string(state));
  return clip;
}

void Animator::Play(std::string_view state, float from) {
  Prepare();
  const auto* clip = Wanted(state);
  if (!clip) return;
  const bool isUnderWay = clip == _state && (clip->loops || _time < clip->length);
  // Asking for the state that is under way only drops a pending wish. One that has ended and
  // doesn't loop starts again.
  if (from == kOwnTime && isUnderWay) _next = {};
  else _next = {clip, std::max(0.f, from), 0};
}

// A part of 0.25 of a state 2 seconds long fades for 0.5 seconds.
void Animator::CrossFade(std::string_view state, float part) { CrossFadeSeconds(state, part * ClipLength(state)); }

void Animator::CrossFadeSeconds(std::string_view state, float seconds) {
  Prepare();
  if (const auto* clip = Wanted(state)) _next = {clip, 0, seconds};
}

Animator::State Animator::CurrentState() const {
  if (!_prepared || !_state) return {};
  // The time is in lengths and isn't wrapped, so halfway through its third round a loop gives 2.5.
  // A length of 0 counts as played once.
  return {_state->name, _state->length, _state->length > 0 ? static_cast<float>(_time / _state->length) : 1};
}

float Animator::ClipLength(std::string_view clip) const {
  if (!animations || animations->clips.empty()) return 0;
  const auto* found = clip.empty() ? &animations->clips.front() : animations->Find(clip);
  return found ? found->length : 0;
}

void Animator::Enter(const AnimationClip& clip, float from, float fade) {
  _state = &clip;
  _time = from * clip.length;
  // Starting part way passes over the events up to that point; from the beginning, an event at 0
  // is still sent.
  _shown = from > 0 ? _time : kNothingShown;
  _next = {};
  _run.Start(clip, GetNode(), _time, fade);
}

void Animator::FollowTransitions() {
  const float time = CurrentState().time;
  for (const auto& transition : _prepared->transitions) {
    // A transition from any state doesn't lead into the current one unless it has a trigger, or
    // lasting conditions would restart the state each frame.
    if (transition.from ? transition.from != _state : transition.to == _state && !transition.hasTrigger) continue;
    if (transition.after > 0 && time < transition.after) continue;
    const auto holds = [&](const auto& condition) { return condition.Holds(_values[condition.parameter]); };
    if (!std::ranges::all_of(transition.conditions, holds)) continue;
    for (const auto& [parameter, test, value] : transition.conditions) {
      // Triggers are used up only by the transition that is taken; bools and ints keep their
      // values.
      if (_prepared->parameters[parameter].kind == Animations::Kind::Trigger) _values[parameter] = 0;
    }
    return Enter(*transition.to, 0, transition.fade);
  }
}

void Animator::Animate(float seconds) {
  Prepare();
  if (!_prepared) return;
  if (_next.clip) {
    // A state that was asked for shows for at least one frame, whatever its transitions say.
    Enter(*_next.clip, _next.from, _next.fade);
  } else {
    if (_state) _time += seconds * speed;
    else if (_prepared->start) Enter(*_prepared->start, 0, 0);
    FollowTransitions();
  }
  // exchange updates _shown before Show runs, since an event sent there may destroy this
  // component.
  if (_state) _run.Show(_time, std::exchange(_shown, _time));
}

void Animator::OnDisabled() {
  AnimatedComponent::OnDisabled();
  // Disabling the component alone keeps the state. When the node is inactive it is dropped, and a
  // start state is entered anew later.
  if (!GetNode().IsActiveInHierarchy()) _state = nullptr;
}

void Animator::Describe(Description<Animator>& d) { d.Base<AnimatedComponent>().Fields<&Animator::animations, &Animator::speed>(); }

// ---- Clip player

const AnimationClip* ClipPlayer::Find(std::string_view name) const {
  if (!animations || animations->clips.empty()) return nullptr;
  if (name.empty()) name = clip;
  return name.empty() ? &animations->clips.front() : animations->Find(name);
}

float ClipPlayer::Length(std::string_view name) const {
  const auto* found = Find(name);
  return found ? found->length : 0;
}

void ClipPlayer::Play() {
  const auto* found = Find({});
  if (!found) return ReportError("The clip player of " + GetNode().name + " has no clip " + clip);
  if (found != _playing) Begin(*found);
}

void ClipPlayer::Play(std::string_view name) {
  clip = name;
  // Cleared so that Play() restarts the clip even if it is the one playing.
  _playing = nullptr;
  Play();
}

void ClipPlayer::Begin(const AnimationClip& begun) {
  if (!IsActiveAndEnabled()) return;
  _source = animations;
  _playing = &begun;
  _time = 0;
  _shown = kNothingShown;
  _run.Start(begun, GetNode());
}

void ClipPlayer::Rewind() {
  if (_playing) Begin(*_playing);
}

void ClipPlayer::Stop() { _playing = nullptr; }

void ClipPlayer::OnEnabled() {
  AnimatedComponent::OnEnabled();
  if (playsWhenEnabled) Play();
}

void ClipPlayer::OnDisabled() {
  AnimatedComponent::OnDisabled();
  Stop();
}

void ClipPlayer::Animate(float seconds) {
  // _playing points into that asset, so it must not be used once the asset is gone.
  if (!_source) _playing = nullptr;
  if (!_playing) return;
  // The first frame shows time 0, because _shown is still negative then.
  if (_shown >= 0) _time += seconds;
  // Cleared before Show, so that a clip started by one of the last events isn't wiped afterwards.
  // Show still sets the final values.
  if (!_playing->loops && _time >= _playing->length) _playing = nullptr;
  _run.Show(_time, std::exchange(_shown, _time));
}

void ClipPlayer::Describe(Description<ClipPlayer>& d) {
  d.Base<AnimatedComponent>().Fields<&ClipPlayer::animations, &ClipPlayer::clip, &ClipPlayer::playsWhenEnabled>();
}

}  // namespace Engine
