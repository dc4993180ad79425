#pragma once

#include <deque>

#include "Core/Base/VSLBaseMono.h"
#include "Core/Content/IVSLPoolService.h"

namespace Vostrel {

// Holds the latest few poolables and gives older ones back to their pool.
class VSLObjectsHolder : public VSLBaseMono {
 public:
  static void Describe(Description<VSLObjectsHolder>& d);

  void OnCreated() override { Init(); }
  void Add(IVSLPoolable& poolable);
  void ReturnFirstObject();
  void ReturnAllPoolables();

 private:
  std::int32_t cap = 5;
  Ref<Node> holder;
  Ref<IVSLPoolService> _poolService;
  std::deque<Ref<IVSLPoolable>> _objectsQueue;
};

}  // namespace Vostrel
