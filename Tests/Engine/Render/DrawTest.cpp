/*
 * Draws small scenes into a picture in memory and compares single places with the colours they
 * should have. Tests build nodes with Box and Fill, call Show to run a frame and read the picture
 * back, and ask At for a colour. Places are in design units with y upwards, four to a pixel at the
 * usual window. The scene stays between two calls of Show, so later steps of a test build on what
 * earlier ones changed.
 */
#include "Engine/Render/Material.h"
#include "Engine/Render/Painter.h"
#include "Tests/Engine/Render/Shown.h"

namespace {

using namespace Engine;

constexpr Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1}, kBlack{0, 0, 0, 1};

// Red, green / blue, white from the upper left, each 8 pixels wide.
Ref<Sprite> FourColours() {
  Picture picture(16, 16);
  for (int y = 0; y < 16; ++y) {
    for (int x = 0; x < 16; ++x) {
      const bool right = x >= 8, low = y >= 8;
      // Row 0 is the top one. Upper right: right is 1 and low 0, so red is 0, green 255 and blue
      // 0.
      const std::uint8_t pixel[] = {std::uint8_t(right == low ? 255 : 0), std::uint8_t(right ? 255 : 0), std::uint8_t(low ? 255 : 0), 255};
      std::ranges::copy(pixel, picture.At(x, y));
    }
  }
  return MakeSprite(*MakeTexture(picture));
}

using Drawing = Shown;

TEST_F(Drawing, SpritesStandUprightInTheirPlace) {
  auto& image = Fill(Box(100, 200, 400, 400), Color::White());
  image.sprite = FourColours();
  Show();
  EXPECT_TRUE(IsNear(At(150, 550), kRed));
  EXPECT_TRUE(IsNear(At(450, 550), kGreen));
  EXPECT_TRUE(IsNear(At(150, 250), kBlue));
  EXPECT_TRUE(IsNear(At(450, 250), Color::White()));
  EXPECT_TRUE(IsNear(At(90, 250), kBlack));

  // The sprite is square, so in 800 by 400 it covers 400 by 400, from x 100 to 500: 450 is still
  // white and 600 empty.
  image.GetNode().SetSize({800, 400});
  image.keepsAspect = true;  // about the pivot, which is at the left
  Show();
  EXPECT_TRUE(IsNear(At(450, 250), Color::White()));
  EXPECT_TRUE(IsNear(At(600, 250), kBlack));

  // A quarter turn about the lower left corner lays the picture over x 200 to 600. The place 50,
  // 350 inside the image, which is red, comes to 600 - 350, 200 + 50.
  image.GetNode().SetRotation({0, 0, 90});
  image.GetNode().SetAnchoredPosition({600, 200});
  Show();
  EXPECT_TRUE(IsNear(At(250, 250), kRed));
  // Hits count in the whole node, not just where the picture is: 250, 900 lies 700 along its 800
  // units, where nothing is drawn.
  EXPECT_TRUE(image.IsHit({250, 900}));
  EXPECT_FALSE(image.IsHit({650, 250}));
}

TEST_F(Drawing, SlicesKeepTheirBordersAndTilesTheirSize) {
  auto& image = Fill(Box(0, 0, 1000, 400), Color::White());
  image.sprite = FourColours();
  image.sprite->border = {7, 7, 7, 7};
  image.mode = Image::Mode::Sliced;
  Show();
  EXPECT_TRUE(IsNear(At(6, 396), kRed));
  EXPECT_TRUE(IsNear(At(994, 396), kGreen));
  EXPECT_TRUE(IsNear(At(100, 396), kRed, 0.2f));  // the middle is stretched
  image.sprite->pixelsPerUnit = 0.16f;            // tiles of 100
  image.mode = Image::Mode::Tiled;
  Show();
  // Tile 7 runs from 700 to 800, so 725, 75 is in its upper left quarter.
  EXPECT_TRUE(IsNear(At(725, 75), kRed));
  EXPECT_TRUE(IsNear(At(775, 75), kGreen));
  EXPECT_TRUE(IsNear(At(775, 325), Color::White()));
}

TEST_F(Drawing, HairlinesStayVisibleAnywhere) {
  // Each bar is half a pixel high, and steps of 10.5 units are 2.625 pixels, so the bars fall
  // differently on the rows. Together they must still give the light of their true area: 16 of the
  // 96 units.
  for (int i = 0; i < 8; ++i) Fill(Box(0, 100 + float(i) * 10.5f, 400, 2), Color::White());
  Show();
  EXPECT_NEAR(Light({0, 96, 400, 96}), 8 * 2 / 96.f, 0.01f);
}

TEST_F(Drawing, FillsGrowFromTheirStart) {
  struct Case {
    Image::Fill fill;
    float amount;
    bool fromEnd, clockwise;
    Vector2 seen, unseen;
  };
  // The box spans 100 to 300 and 200 to 400, so 0.3 of it is 60 units: 110 is in, 170 is out. The
  // radial fill starts at the top: 0.3 is 108 degrees, just past the right side, and 0.9 is 324,
  // which leaves out 190, 390 at about 354.
  const Case cases[] = {
      {Image::Fill::Horizontal, 0.3f, false, true, {110, 300}, {170, 300}},
      {Image::Fill::Horizontal, 0.3f, true, true, {290, 300}, {230, 300}},
      {Image::Fill::Vertical, 0.3f, false, true, {200, 210}, {200, 270}},
      {Image::Fill::Vertical, 0.3f, true, true, {200, 390}, {200, 330}},
      {Image::Fill::Radial, 0.3f, false, true, {280, 310}, {120, 310}},
      {Image::Fill::Radial, 0.3f, false, false, {120, 310}, {280, 310}},
      {Image::Fill::Radial, 0.9f, false, true, {120, 310}, {190, 390}},
  };
  auto& image = Fill(Box(100, 200, 200, 200), Color::White());
  image.mode = Image::Mode::Filled;
  for (const auto& [fill, amount, fromEnd, clockwise, seen, unseen] : cases) {
    image.fill = fill;
    image.fillAmount = amount;
    image.fillsFromEnd = fromEnd;
    image.clockwise = clockwise;
    Show();
    EXPECT_TRUE(IsNear(At(seen.x, seen.y), Color::White())) << int(fill) << " " << amount;
    EXPECT_TRUE(IsNear(At(unseen.x, unseen.y), kBlack)) << int(fill) << " " << amount;
  }
}

TEST_F(Drawing, GroupsFadeAndOwnOrdersRaise) {
  Node& raised = Box(0, 0, 200, 200);
  raised.Add<Canvas>().order = 5;
  Fill(raised, kRed);
  Node& later = Box(0, 0, 300, 300);
  auto& group = later.Add<Group>();
  group.alpha = 0.5f;
  Fill(Box(0, 0, 300, 300, &later), kGreen);
  Node& free = Box(200, 200, 50, 50, &later);
  free.Add<Group>().ignoresParentGroups = true;
  Fill(free, kBlue);
  Show();
  // The order 5 has no effect before ownOrder is set, so the later green lies over the red at half
  // strength.
  EXPECT_TRUE(IsNear(At(100, 100), {0.5f, 0.5f, 0, 1}));
  EXPECT_TRUE(IsNear(At(280, 280), {0, 0.5f, 0, 1}));
  EXPECT_TRUE(IsNear(At(225, 225), kBlue));

  raised.Get<Canvas>()->ownOrder = true;
  Show();
  EXPECT_TRUE(IsNear(At(100, 100), kRed));
  raised.Get<Canvas>()->order = -1;
  Show();
  EXPECT_TRUE(IsNear(At(100, 100), {0.5f, 0.5f, 0, 1}));
}

TEST_F(Drawing, MasksCutWhatIsBelowThem) {
  Node& outer = Box(100, 100, 400, 400);
  outer.Add<Mask>().radius = 100;
  Node& inner = Box(200, -100, 400, 400, &outer);  // 300..700, 0..400
  inner.Add<Mask>();
  Fill(Box(-1000, -1000, 3000, 3000, &inner), kRed);
  Fill(Box(-1000, -1000, 3000, 1250, &outer), kGreen).GetNode().SetAsFirstSibling();
  Show();
  // Inside both masks is x 300 to 500, y 100 to 400. The green is drawn first and ends at y 350,
  // so 400, 450 shows neither.
  EXPECT_TRUE(IsNear(At(400, 300), kRed));
  EXPECT_TRUE(IsNear(At(200, 300), kGreen));
  EXPECT_TRUE(IsNear(At(400, 450), kBlack));  // above the inner one
  EXPECT_TRUE(IsNear(At(600, 300), kBlack));  // beside the outer one
  EXPECT_TRUE(IsNear(At(110, 110), kBlack));  // its corner
  EXPECT_TRUE(IsNear(At(490, 110), kBlack));  // the same corner cuts what both cut
  outer.SetRotation({0, 0, 45});
  Show();
  // Turned about its lower left corner, the outer mask has 100, 300 at about 141, 141 inside it,
  // while 300, 150 falls below its lower edge.
  EXPECT_TRUE(IsNear(At(100, 300), kGreen));
  EXPECT_TRUE(IsNear(At(300, 150), kBlack));
}

TEST_F(Drawing, RetiredHiddenAndDisabledThingsAreNotSeen) {
  auto& image = Fill(Box(0, 0, 200, 200), kRed);
  image.SetEnabled(false);
  Show();
  EXPECT_TRUE(IsNear(At(100, 100), kBlack));
  image.SetEnabled(true);
  image.GetNode().SetActive(false);
  Show();
  EXPECT_TRUE(IsNear(At(100, 100), kBlack));
  image.GetNode().SetActive(true);
  Destroy(&image.GetNode());
  // A destroyed node stays in the world until the next frame, and Show would run one. Drawing
  // without a frame checks that it is skipped at once.
  Screen::Draw();
  picture = Screen::Read();
  EXPECT_TRUE(IsNear(At(100, 100), kBlack));
}

TEST_F(Drawing, MaterialsChangeColours) {
  auto& image = Fill(Box(0, 0, 200, 200), kRed);
  image.sprite = FourColours();
  image.color = Color::White();
  Material material;
  image.material = &material;
  // Replaces shader and numbers but leaves the material's colours, so a colour set once holds
  // until it is cleared.
  const auto shown = [&](const char* shader, const char* number, float value) {
    material.shader = shader;
    material.numbers = {{number, value}};
    Show();
    return At(50, 150);  // red by itself
  };
  EXPECT_TRUE(IsNear(shown("Saturation", "_Saturation", 0), {0.3f, 0.3f, 0.3f, 1}));
  EXPECT_TRUE(IsNear(shown("Flash", "_Flash", 1), Color::White()));
  material.SetColor("_Color", {0.5f, 1, 1, 1});
  EXPECT_TRUE(IsNear(shown("Plain", "_Other", 1), {0.5f, 0, 0, 1}));
  material.colors.clear();
  Fill(Box(0, 0, 200, 200), kBlue).GetNode().SetAsFirstSibling();
  EXPECT_TRUE(IsNear(shown("Additive", "_Additive", 1), {1, 0, 1, 1}));

  int reports = 0;
  SetReportSink({.line = [&](auto, auto&) { ++reports; }});
  // This shader gives one report, and the sprite keeps its own colours.
  EXPECT_TRUE(IsNear(shown("Liquid", "_Flow", 1), kRed));
  SetReportSink({});
  EXPECT_EQ(reports, 1);
}

TEST_F(Drawing, TheLeastIsTheDesignSizeInEveryWindow) {
  struct Case {
    int width, height;
    Vector2 units;
  };
  // The smaller of width / 1080 and height / 1920 is the scale. For 600 by 800 that is 800 / 1920,
  // so the window is 1440 units wide; neither side falls below the design.
  for (const auto& [width, height, units] : {Case{90, 210, {1080, 2520}}, Case{270, 480, {1080, 1920}}, Case{600, 800, {1440, 1920}}}) {
    ASSERT_TRUE(Screen::Open({Screen::Kind::Memory, width, height, ""}));
    EXPECT_EQ(World::ScreenSize(), units);
    EXPECT_EQ(Screen::ToWorld({1, 0}), units);
    auto& image = Fill(Box(units.x - 20, units.y - 20, 20, 20), kRed);
    Show();
    EXPECT_TRUE(IsNear(At(units.x - 5, units.y - 5), kRed));
    DestroyNow(&image.GetNode());
  }
  EXPECT_FLOAT_EQ(Screen::PixelsPerUnit(), 800 / 1920.f);
  Screen::SetSafeInsets({0, 30, 0, 10});
  // The insets are window pixels: 800 - 30 - 10 = 760 high, starting at 10.
  EXPECT_EQ(Screen::SafeArea(), (Rect{0, 10, 600, 760}));
  Screen::SetSafeInsets({});
}

TEST_F(Drawing, AnotherPictureInTheSameTextureIsSeen) {
  Picture red(4, 4), green(4, 4);
  for (std::size_t i = 0; i < red.pixels.size(); i += 4) red.pixels[i] = red.pixels[i + 3] = 255;
  for (std::size_t i = 0; i < green.pixels.size(); i += 4) green.pixels[i + 1] = green.pixels[i + 3] = 255;
  AddSmaller(green);
  const auto texture = MakeTexture(red);
  Box(0, 0, 1080, 1920).Add<Image>().sprite = MakeSprite(*texture);
  Show();
  Show();
  EXPECT_TRUE(IsNear(At(500, 900), {1, 0, 0, 1}));
  SetPicture(*texture, green);
  Show();
  EXPECT_TRUE(IsNear(At(500, 900), {0, 1, 0, 1}));
}

TEST_F(Drawing, MoreThanOneBufferOfQuadsIsDrawn) {
  auto& image = Fill(Box(0, 0, 1080, 1900), Color::White());
  image.sprite = FourColours();
  image.sprite->pixelsPerUnit = 0.64f;  // 25 units: 44 * 76 tiles
  image.mode = Image::Mode::Tiled;
  for (int i = 0; i < 5; ++i) image.GetNode().Copy();
  auto& last = Fill(Box(0, 0, 50, 50), kRed);
  last.sprite = image.sprite;
  Show();
  EXPECT_GT(Screen::LastFrame().QuadCount(), 16384u);
  // Six images of 3344 tiles are 20064 quads, and this box comes after them. Its tint multiplies
  // the sprite: red stays red, green turns black.
  EXPECT_TRUE(IsNear(At(5, 45), kRed));
  EXPECT_TRUE(IsNear(At(45, 45), {0, 0, 0, 1}));
}

}  // namespace
