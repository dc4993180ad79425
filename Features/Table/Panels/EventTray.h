#pragma once

#include "App/Events/EventIcons.h"
#include "Engine/UI/Text.h"
#include "Features/Table/Panels/TablePanel.h"

namespace Vostrel {

// The one place that live events have at the table. Their icons take turns there, those that want something first; with
// several, a touch opens the row of all.
class EventTray : public TablePanel, public IEventIconPlace {
 public:
  static void Describe(Description<EventTray>& d);

  bool AddIcon(Node& icon, bool isEnableExisting = true) override;
  void RemoveIcon(Node& icon, bool isDestroy, bool isKeepEnabled = false) override;
  void BringToFront(Node& icon) override;

  void OnCreated() override;
  void OnEnabled() override { StartRoutine(TakeTurns()); }

 private:
  Routine TakeTurns();
  void OnOpen() override { Arrange(); }
  Tween Move(bool isOpening) override;
  // Those that are to be seen, the urgent ones first.
  std::vector<Ref<Node>> Shown();
  void Arrange();
  void ShowNext();

  Ref<Node> place, row, all;  // `all` lies over the place and opens the row
  Ref<Text> count;
  std::vector<Ref<Node>> _icons;
  Ref<Node> _current;
};

}  // namespace Vostrel
