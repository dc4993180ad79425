/*
 * Lends out list cells from a pool that is looked up at the first request, and passes returned
 * cells back to it.
 */
#include "Core/Scrolling/VSLLoopScrollTemplateSource.h"

#include "Core/Base/VSLLogger.h"

namespace Vostrel {

void VSLLoopScrollTemplateSource::Describe(Description<VSLLoopScrollTemplateSource>& d) {
  d.Fields<&VSLLoopScrollTemplateSource::templateName, &VSLLoopScrollTemplateSource::poolSize,
           &VSLLoopScrollTemplateSource::templateObject>()
      .Field<&VSLLoopScrollTemplateSource::inited>({.notSerialized = true});
}

Node* VSLLoopScrollTemplateSource::GetObject() {
  if (!inited) {
    // A template object takes precedence over the name that was set.
    if (templateObject) templateName = templateObject->name;
    _pool = VSLTemplatePool::Get(templateName, templateObject.Get(), poolSize);
    if (!_pool) {
      // As inited stays false, the next request looks again.
      VSLLogger::LogError("There is no cell template " + templateName);
      return nullptr;
    }
    inited = true;
  }
  return _pool->Take();
}

void VSLLoopScrollTemplateSource::ReturnObject(Node& cell) {
  // Sent before the pool takes the cell back, and even when there is no pool.
  cell.Send("ScrollCellReturn");
  if (_pool) _pool->Return(cell);
}

}  // namespace Vostrel
