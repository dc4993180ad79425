#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "Engine/Assets/Asset.h"

struct Mix_Chunk;

namespace Engine {

// A sound in memory.
class SoundClip : public Asset {
 public:
  ~SoundClip() override;

  // Makes a clip from the bytes of a WAV or OGG file; throws when they are neither.
  static Ref<SoundClip> Read(const std::string& bytes);

  float Length() const { return _length; }  // seconds

 private:
  friend class Sound;
  Mix_Chunk* _chunk = nullptr;
  float _length = 0;
};

enum class SoundKind { Effect, Music };

// A sound that was started. Copies mean the same one.
class Voice {
 public:
  void Stop() const;
  bool IsPlaying() const;

 private:
  friend class Sound;
  int _channel = -1;
  std::uint32_t _serial = 0;
};

// Plays the built-in clips of Sounds/ by name, or given ones:
//
//   Sound::Play("Check");
//   _music = Sound::Play("Spin_Music_full", {.loops = true, .kind = SoundKind::Music});
//
// A device without sound is no failure: everything then happens in silence.
class Sound {
 public:
  struct How {
    bool loops = false;
    float volume = 1;
    SoundKind kind = SoundKind::Effect;
  };

  // Opens the device on another thread, as that takes longer than a frame. Without this the first sound opens it.
  static void Prepare();

  // A clip by name, loaded once. None when there is no such file, which is reported once.
  static Ref<SoundClip> Find(std::string_view name);

  // Plays a clip on top of whatever is playing.
  static Voice Play(std::string_view name, const How& how);
  static Voice Play(std::string_view name) { return Play(name, How()); }
  static Voice Play(const Ref<SoundClip>& clip, const How& how);
  static Voice Play(const Ref<SoundClip>& clip) { return Play(clip, How()); }

  static void Stop(std::string_view name);
  static void StopOnce(SoundKind kind);  // stops all sounds that don't loop
  static void StopAll();

  // Muted sounds go on unheard.
  static void SetMuted(SoundKind kind, bool muted);
  static bool IsMuted(SoundKind kind);
  // Pauses all sound while the program is in the background.
  static void Pause(bool paused);
  // To be called before the program ends, after the assets are closed.
  static void Close();
};

}  // namespace Engine
