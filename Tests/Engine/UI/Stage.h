/*
 * Gives UI tests a world in which nodes are placed by plain rectangles, and touch gestures that
 * also run the frames needed to deliver them. Gestures go through the static Input, the same for
 * all tests.
 */
#pragma once

#include "Engine/Input/Input.h"
#include "Engine/UI/TouchArea.h"
#include "Tests/Engine/World.h"

// A world with boxes to touch. All positions are those of lower left corners.
class StageTest : public WorldTest {
 protected:
  // Touches and selection would otherwise live on into the next test.
  ~StageTest() override { Engine::Input::Clear(); }

  static Engine::Node& Place(const std::string& name, Engine::Rect area, Engine::Node* parent = nullptr) {
    auto& node = Engine::Node::New(name, parent);
    // With anchors and pivot at 0, the position is the offset from the parent's lower left corner.
    node.SetAnchors({0, 0}, {0, 0});
    node.SetPivot({0, 0});
    node.SetSizeDelta(area.Size());
    node.SetAnchoredPosition({area.x, area.y});
    return node;
  }
  static Engine::Node& Box(const std::string& name, Engine::Rect area, Engine::Node* parent = nullptr) {
    auto& node = Place(name, area, parent);
    node.Add<Engine::TouchArea>();
    return node;
  }
  static void Tap(const Engine::Node& node) {
    Engine::Input::Tap(node);
    Frames(1);
  }
  // Swipes by one step in each frame.
  static void Swipe(Engine::Vector2 from, Engine::Vector2 to, int steps = 5, double seconds = 0.02) {
    Engine::Input::Press(from);
    // Starts at 1, as step 0 would not move, and ends exactly on the target.
    for (int i = 1; i <= steps; ++i) {
      Engine::Input::Drag(Engine::Lerp(from, to, float(i) / float(steps)));
      Frames(1, seconds);
    }
    Engine::Input::Release();
    Frames(1, seconds);
  }
};
