#pragma once

#include "Features/Table/Moves.h"

namespace Vostrel {

// How the hand stands for the player himself.
enum class HandMode : std::int32_t {
  Playing,
  Folded,
  AllIn,
  Won,       // he has more than before the hand
  PaidBack,  // he gets back a part of what he had bet
};

struct HudState {
  const GameModel& game;
  const PlayerModel& player;
  VSLTableData::GameType type = VSLTableData::GameType::Regular;
  HandMode mode = HandMode::Playing;
  bool isOwnTurn = false, isOver = false;  // `isOver`: the hand has ended
  std::string winningCards;

  // The player holds cards and may still make a move in this hand.
  bool CanAct() const { return mode == HandMode::Playing && !isOver && player.hasCards && player.playerAction != "wait"; }
};

// A part of what lies around the table. Each draws itself anew from every state.
class HudPanel : public Component {
 public:
  static void Describe(Description<HudPanel>& d) { d.Base<Component>(); }
  template <class T>
  static void FillHooks(T* none, TypeInfo& info) {
    Component::FillHooks(none, info);
    DescribeAsBase<T>(info);
  }

  virtual void Draw(const HudState& state) = 0;
  virtual void BeginHand() {}
  virtual void Hide() {}  // without a hand there is nothing to draw
};

}  // namespace Vostrel
