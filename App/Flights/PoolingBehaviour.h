#pragma once

#include <queue>

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// Makes copies of templates and uses them again once they are handed back.
class PoolingBehaviour : public Component {
 public:
  Ref<Node> CreateObject(const Ref<Node>& prefab, Node& parent, const std::string& name = {}, bool isActive = false);
  // Takes an object back after some seconds. One that isn't from here, or no longer wanted, is destroyed.
  void PoolObject(const Ref<Node>& object, float destroyAfter = 0, bool forceDestroy = false);
  static void Describe(Description<PoolingBehaviour>& d);

 private:
  using Id = std::uint64_t;
  Routine TakeBack(Ref<Node> object, float destroyAfter, bool forceDestroy);

  std::map<Id, std::queue<Ref<Node>>> pooledObjects;  // by template
  std::map<Id, Ref<Node>> createdToPrefabMap;         // the templates of what is in use
};

}  // namespace Vostrel
