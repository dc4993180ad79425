#pragma once

#include <gtest/gtest.h>

#include "Engine/Animation/Tween.h"
#include "Engine/Loop/Frame.h"
#include "Engine/Scene/Node.h"

// An empty world for each test, stepped by hand.
class WorldTest : public testing::Test {
 protected:
  ~WorldTest() override {
    Engine::World::Clear();
    Engine::Tween::KillAll();
  }

  static void Frames(int count, double seconds = 0.1) {
    for (int i = 0; i < count; ++i) Engine::RunFrame(seconds);
  }
};
