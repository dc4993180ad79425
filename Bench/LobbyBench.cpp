#include <benchmark/benchmark.h>

#include <chrono>

#include "App/Events/EventIcon.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/DateTime.h"
#include "Engine/Loop/Frame.h"
#include "Engine/Render/Font.h"
#include "Engine/Render/Painter.h"
#include "Engine/Render/Screen.h"

namespace {

using namespace Vostrel;

constexpr double kLimit = 0.001;  // seconds of each frame
constexpr int kTables = 4;

const Node& FromBundle(const std::string& bundle, const std::string& name) {
  return *Bundle::Open("build/assets/Bundles/AssetBundles/Android/" + bundle + "+1")->Load<Node>(name);
}

// The lobby at rest: its evening and lights, the tables, the bar, and the icons of eight events that count down.
void LobbyWithAllEvents(benchmark::State& state) {
  Assets::Open("build/assets/Resources");
  Screen::Open({Screen::Kind::Measured, 1080, 1920, ""});
  if (!Font::Default()) Font::LoadUsual("build/assets/Resources/Fonts");
  Assets::Load<Node>("Scenes/LobbyScreen")->FindDescendant("_ambience")->Copy();
  for (int i = 0; i < kTables; ++i) FromBundle("lobby_table_carousel", "TableCard").Copy();
  FromBundle("bottom_bar_basic", "BottomBar").Copy();
  Node& icons = Assets::Load<Node>("ui/event_icons")->Copy();
  const auto end = DateTime::UtcNow() + TimeSpan::FromSeconds(5000);
  for (auto* icon : icons.GetAllInChildren<EventIcon>()) icon->CountTo(end);
  double taken = 0;
  for (auto _ : state) {
    const auto start = std::chrono::steady_clock::now();
    RunFrame(1.0 / 60);
    const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
    state.SetIterationTime(time.count());
    taken += time.count();
  }
  state.counters["ratio"] = taken / static_cast<double>(state.iterations()) / kLimit;
  state.counters["quads"] = static_cast<double>(Screen::LastFrame().QuadCount());
  World::Clear();
  Assets::Close();
}
BENCHMARK(LobbyWithAllEvents)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
