/*
 * Announces on the event bus which table a node stands for.
 */
#include "App/Events/TablePlace.h"

#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

const Registered<TablePlace> registered;

FIELDS_OF(Component, TablePlace, &T::kind)

void TablePlace::SetTable(std::int32_t tableId) {
  // Kept even when there is no bus, so OnStart can announce it later.
  _tableId = tableId;
  if (const auto events = FindService<IVSLEventsService>()) events->InvokeVSLEvent(VSLOnTablePlaceEvent(GetNode(), kind, tableId));
}

}  // namespace Vostrel
