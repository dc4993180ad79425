#pragma once

#include <limits>

#include "Engine/Animation/Animations.h"
#include "Engine/Scene/Component.h"

namespace Engine {

// A component that is stepped once a frame, together with the tweens.
class AnimatedComponent : public Component {
 public:
  void OnEnabled() override;
  void OnDisabled() override;
  virtual void Animate(float seconds) = 0;

  // Steps all animated components; called once a frame.
  static void RunAll();

  static void Describe(Description<AnimatedComponent>& d);
};

// Plays the states of an animations file and goes from one to another by its transitions. What is asked for here
// shows at the end of the frame's routines, so it is the current state one frame later. Each time its node becomes
// active it begins anew; parameters stay.
class Animator : public AnimatedComponent {
 public:
  // A state or parameter by name, a parameter also by Hash(name).
  struct Name {
    Name(std::int32_t id) : id(id) {}
    template <class T>
      requires std::convertible_to<const T&, std::string_view>
    Name(const T& text) : text(text), id(Animations::Hash(this->text)) {}
    std::string_view text;
    std::int32_t id;
  };
  struct State {
    std::string_view name;
    float length = 0;  // seconds
    float time = 1;    // parts of the length since the start; goes on growing past 1

    bool Is(std::string_view other) const { return name == other; }
  };
  static constexpr float kOwnTime = -std::numeric_limits<float>::infinity();

  Ref<Animations> animations;
  float speed = 1;

  static std::int32_t Hash(std::string_view name) { return Animations::Hash(name); }

  void SetTrigger(Name trigger) { Set(trigger, Animations::Kind::Trigger, 1); }
  void SetBool(Name name, bool value) { Set(name, Animations::Kind::Bool, value); }
  void SetInteger(Name name, int value) { Set(name, Animations::Kind::Int, value); }
  bool GetBool(Name name) { return Get(name, Animations::Kind::Bool) != 0; }

  // Plays a state from a fraction of its length. By default a state that is playing goes on, and any other starts at 0.
  void Play(std::string_view state, float from = kOwnTime);
  // Fades into a state, over a fraction of that state's length or over seconds.
  void CrossFade(std::string_view state, float part = 0);
  void CrossFadeSeconds(std::string_view state, float seconds);

  // The state that plays; it has no name when nothing does.
  State CurrentState() const;
  bool HasState(std::string_view state) const { return animations && animations->Find(state); }
  // The length of a clip, of the first one when no name is given; 0 when there is no such clip.
  float ClipLength(std::string_view clip = {}) const;

  void OnDisabled() override;
  void Animate(float seconds) override;
  static void Describe(Description<Animator>& d);

 private:
  const AnimationClip* Wanted(std::string_view state) const;
  std::size_t ParameterOf(Name name, Animations::Kind kind);
  void Set(Name name, Animations::Kind kind, int value);
  int Get(Name name, Animations::Kind kind);
  void Prepare();
  void Enter(const AnimationClip& clip, float from, float fade);
  void FollowTransitions();

  Ref<Animations> _prepared;
  std::vector<int> _values;
  const AnimationClip* _state = nullptr;
  double _time = 0, _shown = 0;  // seconds; _shown is that of the last frame
  struct {
    const AnimationClip* clip = nullptr;
    float from = 0, fade = 0;
  } _next;
  ClipRun _run;
};

// Plays single clips of an animations file.
class ClipPlayer : public AnimatedComponent {
 public:
  Ref<Animations> animations;
  std::string clip;  // the default clip; empty: the first
  bool playsWhenEnabled = false;

  // The length of a clip; 0 when there is no such clip.
  float Length(std::string_view name = {}) const;
  bool Has(std::string_view name = {}) const { return Find(name) != nullptr; }
  // Without a name the default clip plays, or goes on if it is playing. A named clip becomes the default and begins.
  void Play();
  void Play(std::string_view name);
  void Rewind();
  void Stop();
  bool IsPlaying() const { return _playing != nullptr; }

  void OnEnabled() override;
  void OnDisabled() override;
  void Animate(float seconds) override;
  static void Describe(Description<ClipPlayer>& d);

 private:
  const AnimationClip* Find(std::string_view name) const;
  void Begin(const AnimationClip& clip);

  Ref<Animations> _source;
  const AnimationClip* _playing = nullptr;
  double _time = 0, _shown = 0;
  ClipRun _run;
};

}  // namespace Engine
