/*
 * Plays sounds from files written to a scratch folder and checks which of them still run after a
 * given time, a stop or a mute. A Voice stands for one playing of a sound, and the tests follow
 * those handles.
 */
#include "Engine/Sound/Sound.h"

#include "Engine/Assets/Assets.h"
#include "Tests/Engine/Data/ScratchData.h"
#include "Tests/Engine/World.h"

namespace {

using namespace Engine;

// One second of silence.
std::string Wave() {
  constexpr char header[] = "RIFF\xa4\x3e\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x40\x1f\0\0\x80\x3e\0\0\2\0\x10\0data\x80\x3e\0\0";
  // The header contains zero bytes, so its length must be given: a string made from the pointer
  // alone would end at the first of them.
  return std::string(header, 44) + std::string(16000, '\0');
}

struct Sounds : WorldTest {
  const ScratchData folder;
  std::vector<std::string> reports;

  Sounds() {
    for (const auto* name : {"Sounds/Tick.wav", "Sounds/Song.wav"}) WriteFile(folder / name, Wave());
    Assets::Open(Folders::Data());
    SetReportSink({[this](std::string_view line, const auto&) { reports.emplace_back(line); }, {}});
  }
  // This body runs before the folder member is destroyed, so assets and sound are closed while
  // their files still exist.
  ~Sounds() override {
    Assets::Close();
    Sound::Close();
    SetReportSink({});
  }
};

TEST_F(Sounds, PlayForTheirLengthOrUntilStopped) {
  Sound::SetMuted(SoundKind::Effect, false);  // also before anything was ever played
  EXPECT_NEAR(Sound::Find("Tick")->Length(), 1, 0.01);
  const Voice tick = Sound::Play("Tick"), over = Sound::Play("Tick", {.volume = 0.5f});
  const Voice song = Sound::Play("Song", {.loops = true, .kind = SoundKind::Music});
  Frames(1, 0.5);
  over.Stop();
  EXPECT_TRUE(tick.IsPlaying());
  EXPECT_FALSE(over.IsPlaying());
  Frames(1, 0.6);
  EXPECT_FALSE(tick.IsPlaying());
  // The new sound takes over the place of the finished one. The old handle must neither report it
  // as its own nor stop it.
  const Voice next = Sound::Play("Tick");
  EXPECT_FALSE(tick.IsPlaying()) << "its place was taken by another";
  tick.Stop();
  EXPECT_TRUE(next.IsPlaying());
  // Muting silences music but doesn't end it, so the song is still playing when the sound returns.
  Sound::SetMuted(SoundKind::Music, true);
  Frames(1, 0.5);
  EXPECT_TRUE(song.IsPlaying());
  Sound::SetMuted(SoundKind::Music, false);
  Sound::StopOnce(SoundKind::Effect);
  EXPECT_FALSE(next.IsPlaying());
  EXPECT_TRUE(song.IsPlaying());
  Sound::Stop("Song");
  EXPECT_FALSE(song.IsPlaying());
}

TEST_F(Sounds, MissingOnesAreSilent) {
  EXPECT_FALSE(Sound::Play("Missing").IsPlaying());
  EXPECT_FALSE(Sound::Play("Missing").IsPlaying());
  EXPECT_EQ(reports.size(), 1u);
  EXPECT_THROW(SoundClip::Read("junk"), std::runtime_error);
  // No frame passes, so none of these can finish and free its place.
  for (int i = 0; i < 40; ++i) Sound::Play("Tick");
  EXPECT_FALSE(Sound::Play("Tick").IsPlaying()) << "no room for more";
}

}  // namespace
