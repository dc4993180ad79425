#include "App/Events/EventIcon.h"
#include "Bench/FrameBench.h"
#include "Engine/Data/DateTime.h"

namespace {

using namespace Vostrel;

constexpr double kLimit = 0.001;  // seconds that a frame may take
constexpr int kTables = 4;

const Node& FromBundle(const std::string& bundle, const std::string& name) {
  return *Bundle::Open("build/assets/Bundles/AssetBundles/Android/" + bundle + "+1")->Load<Node>(name);
}

// The lobby at rest: its evening and lights, the tables, the bar, and the icons of eight events that count down.
void LobbyWithAllEvents(benchmark::State& state) {
  FrameBench bench;
  Assets::Load<Node>("Scenes/LobbyScreen")->FindDescendant("_ambience")->Copy();
  for (int i = 0; i < kTables; ++i) FromBundle("lobby_table_carousel", "TableCard").Copy();
  FromBundle("bottom_bar_basic", "BottomBar").Copy();
  Node& icons = Assets::Load<Node>("ui/event_icons")->Copy();
  const auto end = DateTime::UtcNow() + TimeSpan::FromSeconds(5000);
  for (auto* icon : icons.GetAllInChildren<EventIcon>()) icon->CountTo(end);
  bench.Run(state, kLimit, [] {});
}
BENCHMARK(LobbyWithAllEvents)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
