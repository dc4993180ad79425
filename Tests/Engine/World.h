#pragma once

#include <gtest/gtest.h>

#include "Engine/Animation/Tween.h"
#include "Engine/Loop/Frame.h"
#include "Engine/Scene/Node.h"

// An empty world for each test, stepped by hand.
class WorldTest : public testing::Test {
 public:
  // Called before each frame, for a server that keeps the time of the frames.
  static inline std::function<void(double seconds)> beforeFrame;

 protected:
  ~WorldTest() override {
    Engine::World::Clear();
    Engine::Tween::KillAll();
  }

  static void Frames(int count, double seconds = 0.1) {
    for (int i = 0; i < count; ++i) {
      if (beforeFrame) beforeFrame(seconds);
      Engine::RunFrame(seconds);
    }
  }
};
