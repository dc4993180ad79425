#pragma once

#include "Core/Base/VSLSingleton.h"
#include "Engine/Sound/Sound.h"

namespace Vostrel {

// The game's sounds by the names of VSLSoundsEnum, as the player's settings allow them. One that may be cut short has
// the place of PlaySound, where the next one replaces it.
class SoundsManager : public VSLSingleton<SoundsManager> {
 public:
  static void Describe(Description<SoundsManager>& d);

  void PlaySound(std::string_view name, bool loop = false);
  void PlayOneSound(std::string_view name);  // over whatever plays; twice in a frame is once, as it would only be louder
  void StopSound(std::string_view name);
  void PlayMusic(std::string_view name, bool loop = true);
  void StopMusic(std::string_view name);

  // To be called when the player has changed his settings.
  void InitSoundFX();
  void InitMusicFx();
  Callback<bool> OnSFXMuteEvent;

  void Init() override;

 private:
  Voice _effect, _music;
  std::pair<std::int64_t, std::string> _last;  // the frame and name of the last PlayOneSound
};

}  // namespace Vostrel
