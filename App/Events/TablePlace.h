#pragma once

#include "Core/Events/IVSLEventsService.h"
#include "Engine/Scene/Component.h"

namespace Vostrel {

// The corner of a table's card in the lobby, beside a table's name elsewhere, and above the table that the player sits at.
ENUMERATION(TablePlaceKind, Card, Badge, Bar)

struct VSLOnTablePlaceEvent : IVSLEvent {
  VSLOnTablePlaceEvent(Node& place, TablePlaceKind kind, std::int32_t tableId) : Place(&place), Kind(kind), TableId(tableId) {}
  Ref<Node> Place;
  TablePlaceKind Kind;
  std::int32_t TableId;  // 0: none yet
};

// An empty node where a live event may show what a table counts for it. It is announced on the bus when it starts and
// whenever it stands for another table, so the view around it knows no event.
class TablePlace : public Component {
 public:
  void SetTable(std::int32_t tableId);
  void OnStart() override { SetTable(_tableId); }
  static void Describe(Description<TablePlace>& d);

 private:
  TablePlaceKind kind = TablePlaceKind::Badge;
  std::int32_t _tableId = 0;
};

}  // namespace Vostrel
