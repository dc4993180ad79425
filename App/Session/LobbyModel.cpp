/*
 * Looks up tables by id and tests opening hours.
 */
#include "App/Session/LobbyModel.h"

namespace Vostrel {

bool LobbyModel::NextOpen::IsOpenAt(std::int32_t hour) const {
  // With 22 to 6, hour 23 passes the first test and 3 the second, while 6 is closed.
  return start <= end ? start <= hour && hour < end : start <= hour || hour < end;
}

const VSLTableData* LobbyModel::GetTableData(std::int32_t tableId) const {
  const auto found = std::ranges::find(tables, tableId, &VSLTableData::tableId);
  return found == tables.end() ? nullptr : &*found;
}

VSLTableData* LobbyModel::GetTableData(std::int32_t tableId) {
  return const_cast<VSLTableData*>(std::as_const(*this).GetTableData(tableId));
}

}  // namespace Vostrel
