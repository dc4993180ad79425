#include <benchmark/benchmark.h>

#include <cstdlib>
#include <deque>
#include <new>
#include <thread>

#include "Core/Events/VSLEventsService.h"

namespace {

std::int64_t allocations = 0;

}  // namespace

[[gnu::noinline]] void* operator new(std::size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

namespace Vostrel {
namespace {

constexpr int kListeners = 10;

struct Tick : IVSLEvent {
  explicit Tick(int by) : by(by) {}
  int by;
};

struct Counter : Object {
  void OnTick(const Tick& tick) { benchmark::DoNotOptimize(total += tick.by); }
  int total = 0;
};

// The baseline: the bus may cost at most five times as much as this, and must allocate nothing.
void PlainListOfFunctions(benchmark::State& state) {
  std::deque<Counter> counters(kListeners);
  std::vector<std::function<void(const Tick&)>> listeners;
  for (auto& counter : counters) listeners.emplace_back([&counter](const Tick& tick) { counter.OnTick(tick); });
  for (auto _ : state) {
    const Tick tick(1);
    for (const auto& listener : listeners) listener(tick);
  }
}
BENCHMARK(PlainListOfFunctions);

void EventBus(benchmark::State& state) {
  std::thread([] {}).join();  // locks and counters cost more from the first thread on, as they do in the game
  VSLEventsService service;
  IVSLEventsService& bus = service;
  std::deque<Counter> counters(kListeners);
  for (auto& counter : counters) bus.AddEventListener(&counter, &Counter::OnTick);
  for (int i = 0; i < 1000; ++i) bus.InvokeVSLEvent(Tick(1));  // until the log has its memory
  const auto before = allocations;
  for (auto _ : state) bus.InvokeVSLEvent(Tick(1));
  if (allocations != before) state.SkipWithError("The bus allocates");
}
BENCHMARK(EventBus);

}  // namespace
}  // namespace Vostrel
