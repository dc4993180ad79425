#include <benchmark/benchmark.h>

#include <cstdlib>

namespace {

[[maybe_unused]] const int silenced = setenv("SDL_AUDIODRIVER", "dummy", 1);  // not every machine has a sound card

}  // namespace

BENCHMARK_MAIN();
