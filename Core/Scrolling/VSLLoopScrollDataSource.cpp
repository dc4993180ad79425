/*
 * Gives a cell its index through VSLLoopScrollRectItem if it has one, otherwise by a message; one
 * instance can serve many lists because it holds no state.
 */
#include "Core/Scrolling/VSLLoopScrollDataSource.h"

#include "Core/Scrolling/VSLLoopScrollRectItem.h"

namespace Vostrel {

const std::shared_ptr<VslLoopScrollSendIndexSource>& VslLoopScrollSendIndexSource::Instance() {
  static const auto instance = std::make_shared<VslLoopScrollSendIndexSource>();
  return instance;
}

void VslLoopScrollSendIndexSource::ProvideData(Node& cell, int index) {
  if (auto* item = cell.Get<VSLLoopScrollRectItem>()) item->ScrollCellIndex(index);
  else cell.Send("ScrollCellIndex", index);
}

void VslLoopScrollSendIndexSource::Clear(Node& cell, int index) {
  // Cells without that component are not told.
  if (auto* item = cell.Get<VSLLoopScrollRectItem>()) item->ClearCellIndex(index);
}

}  // namespace Vostrel
