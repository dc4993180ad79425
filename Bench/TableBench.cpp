#include <benchmark/benchmark.h>

#include <chrono>

#include "Engine/Assets/Assets.h"
#include "Engine/Loop/Frame.h"
#include "Engine/Render/Font.h"
#include "Engine/Render/Painter.h"
#include "Engine/Render/Screen.h"
#include "Features/Table/CardsController.h"
#include "Features/Table/PlayerView.h"
#include "Features/Table/PokerChipsCollectionEffect.h"
#include "Features/Table/TableMood.h"

namespace {

using namespace Vostrel;

constexpr double kLimit = 0.002;  // seconds of each frame

// Five players at the table, and everything that can move does at once.
void FullTable(benchmark::State& state) {
  Assets::Open("build/assets/Resources");
  Screen::Open({Screen::Kind::Measured, 1080, 1920, ""});
  if (!Font::Default()) Font::LoadUsual("build/assets/Resources/Fonts");
  Node& table = *Assets::Load<Node>("Prefabs/game/table")->Copy().FindDescendant("room");
  auto& mood = *table.GetInParents<TableMood>();
  auto& places = *table.FindDescendant("playersTablePosition");
  std::vector<PlayerView*> seats;
  for (int place = 0; place < 5; ++place) {
    auto* seat = Assets::Load<Node>("Prefabs/game/seat")->Copy(&places.Child(std::size_t(place))).Get<PlayerView>();
    seat->SetPlace(place);
    seat->betLabel->UpdatePosition(place);
    seat->SetPlayer("Player", "1");
    seats.push_back(seat);
  }
  auto& board = *table.GetInChildren<CardsController>();
  auto& chips = *table.GetInChildren<PokerChipsCollectionEffect>();
  double taken = 0;
  int frame = 0;
  for (auto _ : state) {
    if (frame++ % 60 == 0) {
      board.ResetCards();
      board.UpdateData({"AS", "KD", "7C", "2H", "TD"});
      chips.Spawn({.count = 20, .to = {300, -600}});
      mood.HoldBreath(frame % 120 == 1);
      mood.Celebrate();
      for (auto* seat : seats) {
        seat->ResetView();
        seat->SetTurn(true);
        seat->SetAllIn(true);
        seat->SetWinner("AS", "$900");
        seat->betLabel->SetBetType("raise", std::to_string(1234 + frame));
      }
    }
    if (frame % 60 == 30) {
      for (auto* seat : seats) seat->betLabel->MoveBetToTablepot({0, 390, 0});
    }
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
BENCHMARK(FullTable)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
