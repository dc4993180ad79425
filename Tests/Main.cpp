#include <gtest/gtest.h>

#include "Tests/Engine/Data/ScratchData.h"

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  const ScratchData data;  // tests run side by side, and never on the player's own data
  return RUN_ALL_TESTS();
}
