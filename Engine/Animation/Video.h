#pragma once

#include "Engine/Assets/Asset.h"
#include "Engine/Scene/Component.h"

namespace Engine {

// Stands for a film: a JSON file in Videos/ that tells how long it is. There is nothing to see.
class VideoClip : public Asset {
 public:
  float length = 10;  // seconds
  float frameRate = 30;
  static void Describe(Description<VideoClip>& d);
};

// Runs as if it showed its clip.
class VideoPlayer : public Component {
 public:
  Ref<VideoClip> clip;
  Ref<Texture> target;  // where the pictures would go
  bool loops = false;
  bool playsWhenEnabled = false;
  Callback<> prepared;
  Callback<> finished;  // at the end of every round

  void Prepare();  // ready one frame later
  bool IsPrepared() const { return _state >= State::Ready; }
  void Play();  // prepares first if need be
  void Pause();
  void Stop();  // back to the start; the video has to be prepared again
  bool IsPlaying() const { return _plays && IsPrepared(); }
  // The number of the frame that shows; -1 before the first.
  std::int64_t Frame() const;
  float Time() const { return _time; }

  void OnEnabled() override;
  void OnDisabled() override { Stop(); }
  void OnUpdate() override;
  static void Describe(Description<VideoPlayer>& d);

 private:
  enum class State { Idle, Preparing, Ready, Shown } _state = State::Idle;
  bool _plays = false;
  float _time = 0;
};

}  // namespace Engine
