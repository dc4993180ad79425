/*
 * Times whole frames of two scenes: a screen full of images and texts, which rests, moves or has
 * texts changed, and five practice cameras. The malloc defined here takes the place of the C
 * library's in the whole program, and its counter gives the first benchmark its allocations per
 * frame. Both benchmarks run three frames before they measure, and clear the world at the end.
 */
#include <benchmark/benchmark.h>

#include <atomic>
#include <chrono>
#include <cstddef>

#include "Engine/Assets/Assets.h"
#include "Engine/Kits/PracticeCamera.h"
#include "Engine/Loop/Frame.h"
#include "Engine/Render/Font.h"
#include "Engine/Render/Painter.h"
#include "Engine/Render/Screen.h"
#include "Engine/Scene/Node.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"

namespace {
// Atomic because any thread may allocate. Relaxed order is enough, as nothing but the count itself
// depends on it.
std::atomic<long> allocations;
}

// Counts everything that is allocated, whoever asks for it.
extern "C" void* __libc_malloc(std::size_t size);
extern "C" void* malloc(std::size_t size) {
  // This counts calls, not bytes. The memory comes from glibc's internal name for its allocator,
  // since calling malloc here would recurse without end.
  allocations.fetch_add(1, std::memory_order_relaxed);
  return __libc_malloc(size);
}

namespace {

using namespace Engine;

// The values travel as benchmark arguments, 0 to 2, and come back through state.range(0).
enum Change { Still, Moving, Counting };

// 1,000 visible nodes, every second one a text, all over the screen.
void BM_Frame(benchmark::State& state) {
  constexpr int kNodes = 1000, kColumns = 20;
  Screen::Open({Screen::Kind::Measured, 1080, 1920, ""});
  if (!Font::Default()) Font::LoadUsual("build/assets/Resources/Fonts");
  const auto sprite = MakeSprite(*MakeTexture(64, 64));
  sprite->border = {20, 20, 20, 20};
  Node& root = Node::New("root");
  std::vector<Text*> texts;
  for (int i = 0; i < kNodes; ++i) {
    Node& node = Node::New("node", &root);
    node.SetSizeDelta({100, 40});
    // Nodes 2k and 2k + 1 share a place, an image and a text: 0 and 1 are at (-475, -840), 998 and
    // 999 at (475, 840).
    node.SetAnchoredPosition({float(i / 2 % kColumns) * 50 - 475, float(i / 2 / kColumns) * 70 - 840});
    if (i % 2) {
      auto& text = node.Add<Text>();
      text.text = "1,250,000";
      text.size = 20;
      texts.push_back(&text);
    } else {
      auto& image = node.Add<Image>();
      image.sprite = sprite;
      image.mode = Image::Mode::Sliced;
    }
  }
  for (int i = 0; i < 3; ++i) RunFrame(0.016);

  const auto change = Change(state.range(0));
  // Taken after the setup and the first frames, so their allocations don't count.
  const long before = allocations;
  int frame = 0;
  for (auto _ : state) {
    ++frame;
    if (change == Moving) root.SetAnchoredPosition({float(frame % 100) * 0.37f, 0});
    if (change == Counting) {
      // Every tenth of the 500 texts changes, and each gets a new number every frame: texts[10]
      // shows 1000017 in frame 1 and 1000024 in frame 2.
      for (std::size_t i = 0; i < texts.size(); i += 10) texts[i]->text = std::to_string(1'000'000 + frame * 7 + int(i));
    }
    RunFrame(0.016);
  }
  state.counters["allocations/frame"] = double(allocations - before) / double(state.iterations());
  state.counters["quads"] = double(Screen::LastFrame().QuadCount());
  state.SetLabel(change == Still ? "unchanged" : change == Moving ? "all moving" : "50 texts changing");
  World::Clear();
}
BENCHMARK(BM_Frame)->Arg(Still)->Arg(Moving)->Arg(Counting)->Unit(benchmark::kMicrosecond);

// The players at a full table, as their cameras show them.
void BM_FiveCameras(benchmark::State& state) {
  constexpr double kLimit = 0.0005;  // seconds
  Screen::Open({Screen::Kind::Measured, 1080, 1920, ""});
  Assets::Open("build/assets/Resources");
  for (int i = 0; i < 5; ++i) {
    Node& place = Node::New("place");
    place.SetSize({264, 264});
    Assets::Load<Node>("ui/practice_camera")->Copy(&place).Get<PracticeCamera>()->Show(std::to_string(i + 1));
  }
  for (int i = 0; i < 3; ++i) RunFrame(0.016);
  const auto start = std::chrono::steady_clock::now();
  for (auto _ : state) RunFrame(0.016);
  const std::chrono::duration<double> taken = std::chrono::steady_clock::now() - start;
  // The mean frame as a share of the limit: 0.25 ms gives 0.5, and more than 1 is too slow.
  state.counters["of_limit"] = taken.count() / double(state.iterations()) / kLimit;
  World::Clear();
  Assets::Close();
}
BENCHMARK(BM_FiveCameras)->Unit(benchmark::kMicrosecond);

}  // namespace
