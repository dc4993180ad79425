/*
 * Times how long Node::Copy takes for a template of 100 nodes and 180 components. Only the copying
 * is timed; destroying each copy is not.
 */
#include <benchmark/benchmark.h>

#include <chrono>

#include "Engine/Scene/Node.h"

namespace {

using namespace Engine;

constexpr double kLimit = 0.001;  // seconds: a dialog opens within a frame

// The text is too long for a string's own buffer, so each copied Part has to allocate, and the
// refs give it links to nodes and to other parts.
struct Part : Component {
  std::string text = "a text of some length that needs memory";
  Ref<Node> target;
  Color color;
  std::vector<Ref<Part>> others;
  float size = 3;
  static void Describe(Description<Part>& d) {
    d.Base<Component>().Fields<&Part::text, &Part::target, &Part::color, &Part::others, &Part::size>();
  }
};

// A dialog's worth of nodes, three deep, with two components each that point at each other.
void CopyTemplate(benchmark::State& state) {
  Node& root = Node::New("dialog", &World::Shelf());
  for (int i = 0; i < 9; ++i) {
    Node& row = Node::New("row", &root);
    for (int j = 0; j < 10; ++j) {
      Node& cell = Node::New("cell", &row);
      auto& first = cell.Add<Part>();
      auto& second = cell.Add<Part>();
      first.target = &row;
      second.others = {&first, &second};
    }
  }
  double total = 0;
  for (auto _ : state) {
    const auto start = std::chrono::steady_clock::now();
    Node& copy = root.Copy();
    const std::chrono::duration<double> taken = std::chrono::steady_clock::now() - start;
    // With UseManualTime only this time counts, which keeps DestroyNow out of the result.
    state.SetIterationTime(taken.count());
    total += taken.count();
    // Destroyed at once, so that copies don't pile up over the iterations.
    DestroyNow(&copy);
  }
  // A mean of 0.5 ms gives 0.5.
  state.counters["ratio"] = total / static_cast<double>(state.iterations()) / kLimit;
  World::Clear();
}
BENCHMARK(CopyTemplate)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
