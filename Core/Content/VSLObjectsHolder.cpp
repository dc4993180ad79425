/*
 * Queues poolables in order of arrival and hands the oldest to the pool service when there are
 * more than cap.
 */
#include "Core/Content/VSLObjectsHolder.h"

#include <algorithm>

#include "Core/Base/VSLLogger.h"

namespace Vostrel {
namespace {

const Registered<VSLObjectsHolder> registered;

}  // namespace

void VSLObjectsHolder::Describe(Description<VSLObjectsHolder>& d) {
  d.Base<VSLBaseMono>().Fields<&VSLObjectsHolder::cap, &VSLObjectsHolder::holder>();
  d.Injected<&VSLObjectsHolder::_poolService>();
}

void VSLObjectsHolder::Add(IVSLPoolable& poolable) {
  if (std::ranges::find(_objectsQueue, &poolable) != _objectsQueue.end()) {
    return VSLLogger::LogException("Trying to add object to holder that is already in the holder " + poolable.PoolID + " -- " +
                                   poolable.PooledObjectID);
  }
  _objectsQueue.push_back(&poolable);
  dynamic_cast<Component&>(poolable).GetNode().SetParent(holder.Get());
  // With a cap of 5, the sixth object sends back the first. The new one is already queued, so it
  // counts too.
  if (std::cmp_greater(_objectsQueue.size(), cap)) ReturnFirstObject();
}

// The queue must not be empty. The entry is removed before the pool is called, and one whose
// object is gone is just dropped.
void VSLObjectsHolder::ReturnFirstObject() {
  const auto first = _objectsQueue.front();
  _objectsQueue.pop_front();
  if (first) _poolService->ReturnPoolable(*first);
}

void VSLObjectsHolder::ReturnAllPoolables() {
  while (!_objectsQueue.empty()) ReturnFirstObject();
}

}  // namespace Vostrel
