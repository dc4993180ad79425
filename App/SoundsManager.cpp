/*
 * Plays effects and music through one voice each, so a new sound there cuts off the one before,
 * while PlayOneSound plays beside them without a voice. The mute states come from the settings
 * only in InitSoundFX and InitMusicFx, and the play methods then ask Sound for them. A name of the
 * wrong kind is ignored.
 */
#include "App/SoundsManager.h"

#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Engine/Data/Format.h"
#include "Engine/Loop/Clock.h"

namespace Vostrel {
namespace {

bool IsMusic(std::string_view name) { return name == VSLSoundsEnum::SPIN_MUSIC_FULL; }
// The winner's fanfare has taken the place of this one.
bool IsEffect(std::string_view name) { return !IsMusic(name) && name != VSLSoundsEnum::WIN; }

}  // namespace

void SoundsManager::Describe(Description<SoundsManager>& d) { d.Base<VSLSingleton<SoundsManager>>(); }

void SoundsManager::Init() {
  World::SurviveScenes(GetNode());
  InitSoundFX();
  InitMusicFx();
}

void SoundsManager::InitSoundFX() {
  const bool isMuted = !Models().settingsData.soundFxEnabled;
  Sound::SetMuted(SoundKind::Effect, isMuted);
  OnSFXMuteEvent.SafeInvoke(isMuted);
  // Muting comes first, so that no new effect can start once the running ones are dealt with.
  if (isMuted) Sound::StopOnce(SoundKind::Effect);
}

void SoundsManager::InitMusicFx() {
  const bool isMuted = !Models().settingsData.musicEnabled;
  Sound::SetMuted(SoundKind::Music, isMuted);
  // Switching music on again starts nothing by itself; that takes another PlayMusic.
  if (isMuted) _music.Stop();
}

void SoundsManager::PlaySound(std::string_view name, bool loop) {
  if (Sound::IsMuted(SoundKind::Effect) || !IsEffect(name)) return;
  _effect.Stop();
  _effect = Sound::Play(name, {.loops = loop});
}

void SoundsManager::PlayOneSound(std::string_view name) {
  if (Sound::IsMuted(SoundKind::Effect) || !IsEffect(name)) return;
  const std::pair now(Clock::Frame(), std::string(name));
  // The new pair is stored in either case. A second "click" right after the first in frame 120
  // equals it and is dropped; in frame 121 the pair differs and it plays.
  if (std::exchange(_last, now) != now) Sound::Play(name);
}

void SoundsManager::StopSound(std::string_view name) {
  // The name only tells the kind: whichever effect holds the voice is stopped.
  if (IsEffect(name)) _effect.Stop();
}

void SoundsManager::PlayMusic(std::string_view name, bool loop) {
  const bool isMuted = Sound::IsMuted(SoundKind::Music);
  // Logged ahead of the checks, so calls that play nothing show up as well.
  VSLLogger::Log(Format("PlayMusic isMusicMute: {0} sound: {1} isLoop: {2}", isMuted, std::string(name), loop));
  if (isMuted || !IsMusic(name)) return;
  _music.Stop();
  _music = Sound::Play(name, {.loops = loop, .kind = SoundKind::Music});
}

void SoundsManager::StopMusic(std::string_view name) {
  if (IsMusic(name)) _music.Stop();
}

}  // namespace Vostrel
