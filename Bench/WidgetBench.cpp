/*
 * Times the late update and the layout of two widget trees, without drawing them: a column of rows
 * at rest, and a long list that keeps scrolling. Each benchmark builds its tree and hands its
 * frame to Measure, which repeats it and reports the mean as a share of kLimit. Measure also
 * clears the world, so the nodes must not be used after it.
 */
#include <benchmark/benchmark.h>

#include <chrono>

#include "Core/Scrolling/VSLLoopScrollRect.h"
#include "Engine/Loop/Clock.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Text.h"

namespace {

using namespace Engine;

constexpr double kLimit = 0.0005;  // seconds that a frame may take

// Runs the frame's part of it again and again.
template <class Frame>
void Measure(benchmark::State& state, Frame frame) {
  const auto start = std::chrono::steady_clock::now();
  for (auto _ : state) frame();
  const std::chrono::duration<double> taken = std::chrono::steady_clock::now() - start;
  state.counters["of_limit"] = taken.count() / static_cast<double>(state.iterations()) / kLimit;
  World::Clear();
}

Node& MakeRow(Node* parent) {
  Node& row = Node::New("row", parent);
  row.Add<RowLayout>();
  row.Add<Button>();
  for (int i = 0; i < 5; ++i) Node::New("text", &row).Add<Text>().text = "a text of some length";
  return row;
}

// A full screen on which nothing happens: 500 texts in 100 rows that are buttons.
void IdleScreen(benchmark::State& state) {
  Node& column = Node::New("column");
  column.Add<ColumnLayout>();
  for (int i = 0; i < 100; ++i) MakeRow(&column);
  // The first layout is done before timing, so the loop meets a settled tree.
  Layouts::Run();
  Measure(state, [] {
    World::LateUpdate();
    Layouts::Run();
  });
}
BENCHMARK(IdleScreen)->Unit(benchmark::kMicrosecond);

// A list of 10,000 rows flung past, a new row with every second frame.
void FlungList(benchmark::State& state) {
  Node& view = Node::New("view");
  view.SetSize({1000, 1500});
  Node& content = Node::New("content", &view);
  content.SetAnchors({0, 1}, {1, 1});
  content.SetPivot({0, 1});
  content.Add<ColumnLayout>().childForceExpandHeight = false;
  content.Add<ContentFitter>().vertical = ContentFitter::Fit::Preferred;
  auto& list = view.Add<Vostrel::VSLLoopVerticalScrollRect>();
  list.content = &content;
  list.totalCount = 10000;
  list.templateSource = std::make_shared<Vostrel::VSLLoopScrollTemplateSource>();
  Node& row = MakeRow(nullptr);
  row.Add<LayoutElement>().preferredHeight = 100;
  // This row is only the template, so it stays inactive and without a parent.
  row.SetActive(false);
  list.templateSource->templateObject = &row;
  list.RefillCells();
  Measure(state, [&] {
    // No RunFrame is called here, so the clock has to be moved by hand.
    Clock::Advance(0.016);
    // Turns the list back beyond row 9,000 and forward again below row 1,000; in between the
    // list's own velocity stays. 3000 for 0.016 seconds is 48, about half a row.
    list.velocity = {0, list.itemTypeEnd > 9000 ? -3000.f : list.itemTypeStart < 1000 ? 3000.f : list.velocity.y};
    World::LateUpdate();
    Layouts::Run();
  });
}
BENCHMARK(FlungList)->Unit(benchmark::kMicrosecond);

}  // namespace
