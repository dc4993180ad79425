/*
 * Keeps time for a clip and neither decodes pictures nor writes to the target. Prepare and Play
 * only set the state; each OnUpdate moves it on, from Preparing to Ready to Shown, then adds up
 * the time and reports the end of a round.
 */
#include "Engine/Animation/Video.h"

#include "Engine/Loop/Clock.h"

namespace Engine {
namespace {
const Registered<VideoClip, VideoPlayer> registered;
}

void VideoClip::Describe(Description<VideoClip>& d) { d.Fields<&VideoClip::length, &VideoClip::frameRate>(); }

void VideoPlayer::Prepare() {
  if (clip && _state == State::Idle) _state = State::Preparing;
}

void VideoPlayer::Play() {
  Prepare();
  _plays = true;
}

void VideoPlayer::Pause() { _plays = false; }

void VideoPlayer::Stop() {
  _state = State::Idle;
  _plays = false;
  _time = 0;
}

std::int64_t VideoPlayer::Frame() const { return clip && _state == State::Shown ? static_cast<std::int64_t>(_time * clip->frameRate) : -1; }

void VideoPlayer::OnEnabled() {
  if (playsWhenEnabled) Play();
}

void VideoPlayer::OnUpdate() {
  if (!clip || _state == State::Idle) return;
  if (_state == State::Preparing) {
    // Set before the callback, so that a handler that calls Stop isn't overruled afterwards.
    _state = State::Ready;
    return prepared.SafeInvoke();
  }
  if (!_plays) return;
  if (_state == State::Shown) _time += Clock::Delta();
  _state = State::Shown;
  if (_time < clip->length) return;
  // With a length of 10, a time of 10.25 loops to 0.25, so the overshoot isn't lost. A length of 0
  // bypasses fmod, which would give NaN.
  _time = loops && clip->length > 0 ? std::fmod(_time, clip->length) : clip->length;
  _plays = loops;
  finished.SafeInvoke();
}

void VideoPlayer::Describe(Description<VideoPlayer>& d) {
  d.Base<Component>().Fields<&VideoPlayer::clip, &VideoPlayer::target, &VideoPlayer::loops, &VideoPlayer::playsWhenEnabled>();
}

}  // namespace Engine
