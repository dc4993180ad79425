/*
 * Checks pictures and textures apart from how they are drawn: encoding and decoding, scaling,
 * reading back, letting go of what is unseen, and cutting sprites out of sheets. HalfClear gives a
 * picture whose pixels are known, half of them partly transparent, to compare with what comes
 * back. Tests with Screenshots open a window in memory, the others do without one.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "Engine/Render/SpriteSheet.h"
#include "Engine/Render/Texture.h"
#include "Tests/Engine/Render/Shown.h"

namespace {

using namespace Engine;

Picture HalfClear() {
  Picture picture(40, 20);
  for (int y = 0; y < 20; ++y) {
    for (int x = 0; x < 40; ++x) {
      const std::uint8_t pixel[] = {std::uint8_t(x < 20 ? 128 : 0), 0, std::uint8_t(x < 20 ? 0 : 255), std::uint8_t(x < 20 ? 128 : 255)};
      std::ranges::copy(pixel, picture.At(x, y));
    }
  }
  return picture;
}

TEST(Pictures, SurviveBeingEncoded) {
  const Picture picture = HalfClear();
  const auto png = DecodePicture(EncodePng(picture));
  ASSERT_TRUE(png);
  EXPECT_EQ(png->pixels, picture.pixels);
  // JPEG has no alpha and loses detail, so the size and a strong blue well away from the edge are
  // all that is asked.
  const auto jpeg = DecodePicture(EncodeJpeg(picture));
  ASSERT_TRUE(jpeg);
  EXPECT_EQ(jpeg->width, 40);
  EXPECT_EQ(jpeg->height, 20);
  EXPECT_GT(jpeg->At(35, 10)[2], 200);
}

TEST(Pictures, AreNoneInBrokenFiles) {
  auto broken = EncodePng(HalfClear());
  // Enough for the signature and the header, 33 bytes together, so the file is taken for a PNG and
  // fails later.
  broken.resize(60);
  const std::vector<std::uint8_t> prose{'h', 'e', 'l', 'l', 'o'};
  testing::internal::CaptureStderr();  // the decoder's own words would look like a fault of the run
  for (const auto& bytes : {broken, prose, std::vector<std::uint8_t>()}) EXPECT_FALSE(DecodePicture(bytes));
  EXPECT_THAT(testing::internal::GetCapturedStderr(), testing::StartsWith("libpng error"));
}

TEST(Textures, KeepTheirSizeWithoutAScreen) {
  const auto before = LivingTextures();
  {
    const auto texture = MakeTexture(HalfClear());
    EXPECT_EQ(texture->width, 40);
    const auto sprite = MakeSprite(*texture, 10);
    EXPECT_EQ(sprite->Size(), (Vector2{4, 2}));
    ScaleTexture(*texture, 7, 9);
    EXPECT_EQ(texture->height, 9);
    // Scaling keeps the same texture object, and the sprite shares it, so just one more is alive.
    EXPECT_EQ(LivingTextures(), before + 1);
  }
  EXPECT_EQ(LivingTextures(), before);
}

using Screenshots = Shown;

TEST_F(Screenshots, AreReadScaledAndRead) {
  Fill(Box(0, 960, 1080, 960), {1, 0, 0, 1});
  Frames(1);
  const auto shot = Screen::Capture();
  EXPECT_EQ(shot->width, 270);
  EXPECT_EQ(shot->height, 480);
  ScaleTexture(*shot, 64, 36);
  EXPECT_EQ(shot->width, 64);
  const Picture small = ReadTexture(*shot);
  // Row 5 of 36 is still in the red upper half: neither capture, scaling nor reading turns the
  // picture over.
  EXPECT_GT(small.At(32, 5)[0], 250);
  EXPECT_LT(small.At(32, 30)[0], 5);
}

// Cards and faces appear in the middle of the game, where nothing waits for a picture.
TEST_F(Screenshots, BuiltInPicturesStayUntilMemoryIsLow) {
  Frames(100);
  ForgetUnseenPictures();  // those of other tests
  const auto png = EncodePng(HalfClear());
  const auto read = [&] { return std::string(png.begin(), png.end()); };
  const Ref<Texture> builtIn = MakeTextureOfFile({40, 20}, "card", FileOrigin::BuiltIn, read);
  const Ref<Texture> downloaded = MakeTextureOfFile({40, 20}, "place", FileOrigin::Downloaded, read);
  Node& scene = Box(0, 0, 100, 100);
  for (const auto& texture : {builtIn, downloaded}) Box(0, 0, 40, 20, &scene).Add<Image>().sprite = MakeSprite(*texture);
  Show();
  scene.SetActive(false);
  Frames(100);
  EXPECT_TRUE(builtIn->handle && downloaded->handle) << "a few are kept";
  const std::size_t bytes = 40 * 20 * 4;
  // The number is how many bytes of unseen downloads may stay. The 40 * 20 * 4 = 3200 bytes fit at
  // first; then none may stay, and just the downloaded picture goes. An empty handle tells that a
  // picture is not loaded.
  EXPECT_EQ(ForgetUnseenDownloads(bytes), 0u);
  EXPECT_EQ(ForgetUnseenDownloads(0), bytes);
  EXPECT_TRUE(builtIn->handle && !downloaded->handle);
  Recall(*downloaded);
  // PNG loses nothing, so the recalled pixels must be equal to the byte.
  EXPECT_EQ(ReadTexture(*downloaded).pixels, HalfClear().pixels);
  EXPECT_EQ(ForgetUnseenPictures(), bytes) << "what has just been recalled is about to be shown";
  EXPECT_FALSE(builtIn->handle);
}

TEST(SpriteSheets, GiveTheirSoundSprites) {
  int reports = 0;
  SetReportSink({.line = [&](auto, auto&) { ++reports; }, .exception = [&](auto&, auto&) { ++reports; }});
  const auto sheet = LoadSpriteSheet(
      R"({"pages":["a.png","b.png"],"sprites":{
        "panel":{"page":1,"x":4,"y":6,"w":30,"h":20,"border":[1,2,3,4],"pivot":[0,1]},
        "lost":{"page":7,"x":0,"y":0,"w":1,"h":1},
        "bad":{"page":0}}})",
      [](const std::string& page) {
        const auto texture = MakeTexture(64, 64);
        texture->name = page;
        return texture;
      });
  // One for page 7 of a sheet that has two, one for the sprite without a place.
  EXPECT_EQ(reports, 2);
  // Broken JSON gives an empty sheet instead of an exception.
  EXPECT_TRUE(LoadSpriteSheet("{", [](auto&) { return nullptr; }).empty());
  SetReportSink({});
  ASSERT_EQ(sheet.size(), 1u);
  const Sprite& panel = *sheet.at("panel");
  // Pages are counted from 0, so page 1 is the second.
  EXPECT_EQ(panel.texture->name, "b.png");
  EXPECT_EQ(panel.area, (Rect{4, 6, 30, 20}));
  EXPECT_EQ(panel.border, (Sides{1, 2, 3, 4}));
  EXPECT_EQ(panel.pivot, (Vector2{0, 1}));
}

}  // namespace
