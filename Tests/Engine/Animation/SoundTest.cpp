#include "Engine/Sound/Sound.h"

#include <filesystem>
#include <fstream>

#include "Tests/Engine/World.h"

namespace {

using namespace Engine;

// One second of silence.
std::vector<std::uint8_t> Wave() {
  std::vector<std::uint8_t> bytes;
  const auto text = [&](std::string_view letters) { bytes.insert(bytes.end(), letters.begin(), letters.end()); };
  const auto number = [&](std::uint32_t value, int size) {
    for (int i = 0; i < size; ++i) bytes.push_back(static_cast<std::uint8_t>(value >> (8 * i)));
  };
  text("RIFF"), number(36 + 16000, 4), text("WAVEfmt "), number(16, 4), number(1, 2), number(1, 2), number(8000, 4);
  number(16000, 4), number(2, 2), number(16, 2), text("data"), number(16000, 4);
  bytes.resize(bytes.size() + 16000);
  return bytes;
}

struct Sounds : WorldTest {
  const std::string folder = testing::TempDir() + "sounds";
  std::vector<std::string> reports;

  Sounds() {
    std::filesystem::create_directories(folder);
    const auto bytes = Wave();
    for (const auto* name : {"Tick", "Song"}) {
      std::ofstream(folder + "/" + name + ".wav", std::ios::binary)
          .write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    }
    Sound::SetFolder(folder);
    SetReportSink({[this](std::string_view line, const auto&) { reports.emplace_back(line); }, {}});
  }
  ~Sounds() override {
    Sound::Close();
    SetReportSink({});
    std::filesystem::remove_all(folder);
  }
};

TEST_F(Sounds, PlayForTheirLengthOrUntilStopped) {
  EXPECT_NEAR(Sound::Find("Tick")->Length(), 1, 0.01);
  const Voice tick = Sound::Play("Tick"), over = Sound::Play("Tick", {.volume = 0.5f});
  const Voice song = Sound::Play("Song", {.loops = true, .kind = SoundKind::Music});
  Frames(1, 0.5);
  over.Stop();
  EXPECT_TRUE(tick.IsPlaying());
  EXPECT_FALSE(over.IsPlaying());
  Frames(1, 0.6);
  EXPECT_FALSE(tick.IsPlaying());
  const Voice next = Sound::Play("Tick");
  EXPECT_FALSE(tick.IsPlaying()) << "its place was taken by another";
  tick.Stop();
  EXPECT_TRUE(next.IsPlaying());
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
  const std::uint8_t junk[] = {1, 2, 3};
  EXPECT_FALSE(SoundClip::Read("junk", junk));
  for (int i = 0; i < 40; ++i) Sound::Play("Tick");
  EXPECT_FALSE(Sound::Play("Tick").IsPlaying()) << "no room for more";
}

}  // namespace
