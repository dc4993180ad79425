#pragma once

#include "App/Events/EventIcons.h"
#include "Engine/UI/Text.h"
#include "Features/Table/Panels/TablePanel.h"

namespace Vostrel {

// The one place that live events have at the table. Their icons take turns there: first those that asked for a turn, then
// the urgent ones. With several icons, a touch opens the row of all.
class EventTray : public TablePanel, public IEventIconPlace {
 public:
  static void Describe(Description<EventTray>& d);

  bool AddIcon(Node& icon, bool isEnableExisting = true) override;
  void RemoveIcon(Node& icon, bool isDestroy, bool isKeepEnabled = false) override;
  void BringToFront(Node& icon, float seconds) override;
  void AskForTurn(Node& icon, float seconds) override;

  void OnCreated() override;
  void OnEnabled() override { StartRoutine(TakeTurns()); }

 private:
  Routine TakeTurns();
  void OnOpen() override { Arrange(); }
  Tween Move(bool isOpening) override;
  // The active icons, the urgent ones first.
  std::vector<Ref<Node>> Shown();
  void Arrange();
  void ShowNext();
  void GiveTurn(Node& icon, float seconds);

  Ref<Node> place, row, all;  // `all` lies over the place and opens the row
  Ref<Text> count;
  std::vector<Ref<Node>> _icons;
  Ref<Node> _current;
  std::vector<std::pair<Ref<Node>, float>> _asking;  // icons that wait for a turn, with their seconds
  // Seconds for which the current icon still plays, and stays. They stand still while the top bar hides the tray.
  float _playing = 0, _turnLeft = 0;
};

}  // namespace Vostrel
