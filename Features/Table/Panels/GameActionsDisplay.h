#pragma once

#include "Core/Scrolling/VSLLoopScrollRect.h"
#include "Core/Scrolling/VSLLoopScrollRectItem.h"
#include "Engine/UI/LayoutGroup.h"
#include "Engine/UI/Text.h"
#include "Features/Table/CardBuilder.h"
#include "Features/Table/GameModel.h"
#include "Features/Table/Panels/MiniGestureRecognizer.h"
#include "Features/Table/Panels/TablePanel.h"

namespace Vostrel {

// Who won the last hands, and how.
class GameActionsLog {
 public:
  using Hand = std::vector<GameModel::WinnerData>;
  struct Line {
    std::string title, cards;  // "AS,KD"; none when nobody had to show them
    friend bool operator==(const Line&, const Line&) = default;
  };
  static constexpr std::size_t k_maxGameActionItems = 30;  // the welcome row included

  // Adds a hand. False when the log has it already, or when nobody won anything.
  bool Add(const Hand& hand);
  void Clear() { m_gamesData.clear(); }
  const std::vector<Hand>& Hands() const { return m_gamesData; }  // the latest first

  static std::vector<Line> LinesOf(const Hand& hand);

 private:
  std::vector<Hand> m_gamesData;
};

class GameActionItemEntry : public Component {
 public:
  static void Describe(Description<GameActionItemEntry>& d);
  float Populate(const GameActionsLog::Line& line);  // returns the line's height

 private:
  Ref<Text> m_title;
  Ref<Node> m_cardsRoot;
  std::vector<Ref<CardBuilder2D>> m_hand;
};

// One hand of the log; the first row greets the player.
class GameActionItem : public VSLLoopScrollRectItem {
 public:
  static void Describe(Description<GameActionItem>& d);

  void ScrollCellIndex(int index) override;
  Vector2 Size() const override { return {GetNode().Size().x, m_layout->preferredHeight}; }
  void SetSize(Vector2 size) override { m_layout->preferredHeight = size.y; }

 private:
  Ref<Node> m_info;
  Ref<Text> text_title;
  std::vector<Ref<GameActionItemEntry>> m_entries;
  Ref<LayoutElement> m_layout;
};

// The log slides up from the bottom: first a part of it, and all when it is pulled further.
class GameActionsDisplay : public TablePanel {
 public:
  static void Describe(Description<GameActionsDisplay>& d);
  enum class DisplaySize : std::int32_t { Hidden, Partial, Full };

  void OnStart() override;
  void OnButtonPressed();
  void SetDisplaySize(DisplaySize size);
  DisplaySize CurrentDisplaySize() const { return _size; }

  const GameActionsLog& Log() const { return _log; }
  bool HasNews() const { return newMark->IsActive(); }
  static std::string Welcome();

 private:
  void OnOpen() override;
  Tween Move(bool isOpening) override;
  void OnState() override;
  void Refresh();
  void OnSwipe(Vector2 movement);
  void OnSwipeEnd(MiniGestureRecognizer::SwipeDirection direction);
  void OnDragReachBounds(VSLLoopScrollRect*, Vector2 offset);
  float Place(DisplaySize size) const;
  Tween Slide();

  Ref<VSLLoopVerticalScrollRect> m_scroller;
  Ref<MiniGestureRecognizer> m_gestureRecognizer;
  Ref<Node> newMark;
  float partialHeight = 800;
  float _listFoot = 0;
  DisplaySize _size = DisplaySize::Hidden;
  GameActionsLog _log;
  std::int32_t _gameId = 0;
  Tween _slide;
};

}  // namespace Vostrel
