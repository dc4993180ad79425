/*
 * Times the frames of a table with five seated players while cards, chips, bets and winners are
 * all set going. The setup copies the table and the seats and keeps pointers to their parts. The
 * callback given to bench.Run then restarts everything every 60 calls, and sends the bets to the
 * pot in between.
 */
#include "Bench/FrameBench.h"
#include "Features/Table/CardsController.h"
#include "Features/Table/PlayerView.h"
#include "Features/Table/PokerChipsCollectionEffect.h"
#include "Features/Table/TableMood.h"

namespace {

using namespace Vostrel;

constexpr double kLimit = 0.002;  // seconds that a frame may take

// Five players at the table, and everything that can move does at once.
void FullTable(benchmark::State& state) {
  FrameBench bench;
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
  int frame = 0;
  bench.Run(state, kLimit, [&] {
    if (frame++ % 60 == 0) {
      board.ResetCards();
      board.UpdateData({"AS", "KD", "7C", "2H", "TD"});
      chips.Spawn({.count = 20, .to = {300, -600}});
      // frame has already been raised, so it is 1, 61, 121 here, and the breath is held at 1 and
      // 121 but not at 61.
      mood.HoldBreath(frame % 120 == 1);
      mood.Celebrate();
      for (auto* seat : seats) {
        seat->ResetView();
        seat->SetTurn(true);
        seat->SetAllIn(true);
        seat->SetWinner("AS", "$900");
        // The amount differs each time, 1235 and then 1295, so the label gets new text.
        seat->betLabel->SetBetType("raise", std::to_string(1234 + frame));
      }
    }
    // True at 30, 90 and so on, 29 calls after each restart.
    if (frame % 60 == 30) {
      for (auto* seat : seats) seat->betLabel->MoveBetToTablepot({0, 390, 0});
    }
  });
}
BENCHMARK(FullTable)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
