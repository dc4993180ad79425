/*
 * Gives render tests a small window in memory and ways to fill and read it. SetUp opens it, Box
 * with Fill or Write puts things into the world, and Show runs a frame and keeps the result in
 * picture, which At and Light read. Both see what was last read into it, so a change to the scene
 * needs another Show before they are asked.
 */
#pragma once

#include "Engine/Render/Font.h"
#include "Engine/Render/Screen.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Tests/Engine/World.h"

// A scene drawn into memory, a quarter as large as designed.
struct Shown : WorldTest {
  Engine::Picture picture;

  void SetUp() override {
    ASSERT_TRUE(Engine::Screen::Open({Engine::Screen::Kind::Memory, 270, 480, ""}));
    // The default font can outlive a test, so it is loaded just when there is none.
    if (!Engine::Font::Default()) Engine::Font::LoadUsual("build/assets/Resources/Fonts");
  }
  ~Shown() override { Engine::Screen::Close(); }

  // A node whose lower left corner is at x, y.
  static Engine::Node& Box(float x, float y, float width, float height, Engine::Node* parent = nullptr) {
    Engine::Node& node = Engine::Node::New("box", parent);
    // With both anchors on the parent's lower left corner the size delta is the size itself.
    node.SetAnchors({0, 0}, {0, 0});
    node.SetPivot({0, 0});
    node.SetSizeDelta({width, height});
    node.SetAnchoredPosition({x, y});
    return node;
  }
  static Engine::Image& Fill(Engine::Node& node, Engine::Color color) {
    auto& image = node.Add<Engine::Image>();
    image.color = color;
    return image;
  }
  static Engine::Text& Write(Engine::Node& node, std::string text, float size = 40) {
    auto& label = node.Add<Engine::Text>();
    label.text = std::move(text);
    label.size = size;
    return label;
  }

  void Show() {
    Frames(1);
    picture = Engine::Screen::Read();
  }
  // The colour at a place of the scene.
  Engine::Color At(float x, float y) const {
    const float scale = Engine::Screen::PixelsPerUnit();
    // Row 0 is the top while y grows upwards: at 0.25 pixels per unit, 150, 550 is column 37, row
    // 480 - 1 - 137 = 342.
    const auto* pixel = picture.At(int(x * scale), picture.height - 1 - int(y * scale));
    return {float(pixel[0]) / 255, float(pixel[1]) / 255, float(pixel[2]) / 255, 1};
  }
  // The part of an area that the text or shape covers, for white on black.
  float Light(const Engine::Rect& area) const {
    // Reads green alone, which is enough for white on black. The area must span at least one
    // pixel, or there is nothing to divide by.
    const float scale = Engine::Screen::PixelsPerUnit();
    double sum = 0;
    int count = 0;
    for (int y = int(area.y * scale); y < int(area.Top() * scale); ++y) {
      for (int x = int(area.x * scale); x < int(area.Right() * scale); ++x, ++count) {
        sum += picture.At(x, picture.height - 1 - y)[1];
      }
    }
    return float(sum / 255 / count);
  }
};

// Alpha is not compared.
inline testing::AssertionResult IsNear(Engine::Color a, Engine::Color b, float tolerance = 0.02f) {
  if (std::abs(a.r - b.r) < tolerance && std::abs(a.g - b.g) < tolerance && std::abs(a.b - b.b) < tolerance) {
    return testing::AssertionSuccess();
  }
  return testing::AssertionFailure() << a.r << " " << a.g << " " << a.b << " is not " << b.r << " " << b.g << " " << b.b;
}
