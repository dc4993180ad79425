#include <gtest/gtest.h>

#include <cstdlib>

#include "Tests/Engine/Data/ScratchData.h"

// Otherwise the leak checker guesses where thread-local data of libraries lies. A wrong guess, one run in a hundred or
// so, crashes it after all tests have passed.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }

int main(int argc, char** argv) {
  setenv("SDL_NO_SIGNAL_HANDLERS", "1", 1);  // a run that hangs can be ended
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  setenv("TZ", "UTC", 1);
  testing::InitGoogleTest(&argc, argv);
  const ScratchData data;  // tests run side by side, and never on the player's own data
  return RUN_ALL_TESTS();
}
