/*
 * Plays clips on a fixed table of SDL_mixer channels, one table slot for each channel. The device
 * is opened under a lock, either ahead of time by Prepare or by the first clip that is read. Play
 * fills a free slot and hands back a Voice, which names the channel and a serial number; a later
 * sound on that channel gets another serial, so an old Voice can't stop it. Stopping, muting and
 * closing all walk the same table.
 */
#include "Engine/Sound/Sound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <mutex>
#include <set>
#include <stdexcept>

#include "Engine/Assets/Assets.h"
#include "Engine/Loop/Aside.h"
#include "Engine/Loop/Clock.h"

namespace Engine {
namespace {

const AssetLoader<SoundClip> loader({"wav", "ogg"}, [](std::string bytes) -> Ref<Asset> { return SoundClip::Read(bytes); });

constexpr int kChannels = 32;
// Two bytes a sample, so 44100 * 2 * 2 = 176400 bytes make one second.
constexpr int kRate = 44100, kSpeakers = 2, kBytesASecond = kRate * kSpeakers * 2;

struct Playing {
  Ref<SoundClip> clip;
  Sound::How how;
  double until = 0;  // real time
  std::uint32_t serial = 0;
};

struct Mixer {
  std::mutex opening;
  std::atomic<bool> open = false;
  std::set<std::string, std::less<>> missing;
  std::array<Playing, kChannels> channels;
  std::array<bool, 2> isMuted{};  // by SoundKind
};

Mixer& Current() {
  static Mixer mixer;
  return mixer;
}

// A failed attempt shuts the audio subsystem again, so that the next driver hint is read by a
// fresh start.
bool OpenWith(const char* driver) {
  if (driver) SDL_SetHint(SDL_HINT_AUDIODRIVER, driver);  // the environment is read by other threads
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
  // The last 0 allows no change of format: SDL converts for the hardware, and kBytesASecond stays
  // right for every loaded clip.
  if (Mix_OpenAudioDevice(kRate, AUDIO_S16SYS, kSpeakers, 1024, nullptr, 0) == 0) return true;
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
  return false;
}

// A caller that comes while another thread is opening waits at the lock and then finds the device
// open.
bool Open() {
  auto& mixer = Current();
  const std::lock_guard lock(mixer.opening);
  // The dummy driver plays into nothing, at the pace of a real one.
  if (!mixer.open && (OpenWith(nullptr) || OpenWith("dummy"))) {
    Mix_AllocateChannels(kChannels);
    mixer.open = true;
  }
  return mixer.open;
}

// A looping sound counts as active until End clears its clip; one that plays once runs out by the
// clock, without asking the mixer.
bool IsActive(const Playing& playing) { return playing.clip && (playing.how.loops || Clock::RealTime() < playing.until); }

void SetLoudness(int channel) {
  if (!Current().open) return;
  const auto& how = Current().channels[static_cast<std::size_t>(channel)].how;
  const float volume = Sound::IsMuted(how.kind) ? 0 : std::clamp(how.volume, 0.f, 1.f);
  // Half volume gives 0.5 * 128 = 64. Muting only sets 0 here and leaves how.volume alone, so
  // unmuting brings the old loudness back.
  Mix_Volume(channel, static_cast<int>(volume * MIX_MAX_VOLUME));
}

void End(int channel) {
  Mix_HaltChannel(channel);
  Current().channels[static_cast<std::size_t>(channel)].clip = nullptr;
}

}  // namespace

// ---- Clips

SoundClip::~SoundClip() { Mix_FreeChunk(_chunk); }

// Null means that no device could be opened, while bad bytes throw. The chunk holds decoded
// samples, so the bytes are needed only during the call.
Ref<SoundClip> SoundClip::Read(const std::string& bytes) {
  if (!Open()) return nullptr;
  SDL_RWops* file = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
  if (!file) throw std::runtime_error("The sound is empty");
  Mix_Chunk* chunk = Mix_LoadWAV_RW(file, 0);
  SDL_RWclose(file);
  if (!chunk) throw std::runtime_error(Mix_GetError());
  const auto clip = NewAsset<SoundClip>();
  clip->_chunk = chunk;
  // The chunk is already in the device's format: 352800 bytes last 2 seconds.
  clip->_length = static_cast<float>(chunk->alen) / kBytesASecond;
  return clip;
}

// ---- Voices

void Voice::Stop() const {
  if (IsPlaying()) End(_channel);
}

bool Voice::IsPlaying() const {
  if (_channel < 0) return false;
  const auto& playing = Current().channels[static_cast<std::size_t>(_channel)];
  // If this voice has serial 5 and its channel was since given to serial 9, the voice is over even
  // though the channel sounds.
  return playing.serial == _serial && IsActive(playing);
}

// ---- Playing

void Sound::Prepare() {
  PrepareAside([] { Open(); });
}

Ref<SoundClip> Sound::Find(std::string_view name) {
  auto* clip = Assets::Load<SoundClip>("Sounds/" + std::string(name));
  // The set takes each name once, so a sound asked for every frame is reported a single time.
  if (!clip && Current().missing.emplace(name).second) ReportError("No sound " + std::string(name));
  return clip;
}

Voice Sound::Play(std::string_view name, const How& how) { return Play(Find(name), how); }

Voice Sound::Play(const Ref<SoundClip>& clip, const How& how) {
  if (!clip) return {};
  auto& channels = Current().channels;
  const auto free = std::ranges::find_if_not(channels, IsActive);
  if (free == channels.end()) return {};  // all channels are busy; one more sound would not be heard anyway
  static std::uint32_t last = 0;
  *free = {clip, how, Clock::RealTime() + clip->_length, ++last};
  Voice voice;
  voice._channel = static_cast<int>(free - channels.begin());
  voice._serial = last;
  // Needs the slot filled above, and comes before playing so that the channel doesn't start at its
  // previous sound's volume.
  SetLoudness(voice._channel);
  Mix_PlayChannel(voice._channel, clip->_chunk, how.loops ? -1 : 0);
  return voice;
}

template <class Which>
static void StopWhere(const Which& which) {
  for (int channel = 0; channel < kChannels; ++channel) {
    const auto& playing = Current().channels[static_cast<std::size_t>(channel)];
    // Tests the clip rather than IsActive: the conditions may then read the clip, and slots of
    // finished sounds are emptied too.
    if (playing.clip && which(playing)) End(channel);
  }
}

void Sound::Stop(std::string_view name) {
  StopWhere([&](const Playing& playing) { return playing.clip->name == name; });
}
void Sound::StopOnce(SoundKind kind) {
  StopWhere([&](const Playing& playing) { return playing.how.kind == kind && !playing.how.loops; });
}
void Sound::StopAll() {
  StopWhere([](const Playing&) { return true; });
}

void Sound::SetMuted(SoundKind kind, bool muted) {
  // The flag goes first, since SetLoudness reads it for each channel.
  Current().isMuted[static_cast<std::size_t>(kind)] = muted;
  for (int channel = 0; channel < kChannels; ++channel) SetLoudness(channel);
}
bool Sound::IsMuted(SoundKind kind) { return Current().isMuted[static_cast<std::size_t>(kind)]; }

void Sound::Pause(bool paused) { paused ? Mix_Pause(-1) : Mix_Resume(-1); }

void Sound::Close() {
  const std::lock_guard lock(Current().opening);
  if (!Current().open) return;
  // Channels are halted while the mixer is still open. The flag falls last, under the lock that
  // Open takes, so a later Open starts the device anew.
  StopAll();
  Current().missing.clear();
  Mix_CloseAudio();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
  Current().open = false;
}

}  // namespace Engine
