#pragma once

#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "Engine/Assets/Assets.h"
#include "Engine/Loop/Frame.h"
#include "Engine/Render/Font.h"
#include "Engine/Render/Painter.h"
#include "Engine/Render/Screen.h"
#include "Engine/Scene/Node.h"

// The built game on a screen that draws nothing, to measure what its frames take beside the drawing calls.
class FrameBench {
 public:
  FrameBench() {
    Engine::Assets::Open("build/assets/Resources");
    Engine::Screen::Open({Engine::Screen::Kind::Measured, 1080, 1920, ""});
    if (!Engine::Font::Default()) Engine::Font::LoadUsual("build/assets/Resources/Fonts");
  }
  ~FrameBench() {
    Engine::World::Clear();
    Engine::Assets::Close();
  }

  // Measures frames, each after a preparation that isn't measured. `limit` is in seconds.
  template <class F>
  void Run(benchmark::State& state, double limit, F&& prepare) {
    double taken = 0, longest = 0;
    for (auto _ : state) {
      prepare();
      const auto start = std::chrono::steady_clock::now();
      Engine::RunFrame(1.0 / 60);
      const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
      state.SetIterationTime(time.count());
      taken += time.count();
      longest = std::max(longest, time.count());
    }
    state.counters["ratio"] = taken / static_cast<double>(state.iterations()) / limit;
    state.counters["longest_ms"] = longest * 1000;
    state.counters["quads"] = static_cast<double>(Engine::Screen::LastFrame().QuadCount());
  }
};
