/*
 * Reuses copies of templates. CreateObject takes a resting object of the template or copies it,
 * and notes the template under the object's id; PoolObject starts TakeBack, which uses that note
 * to find the queue the object goes back to.
 */
#include "App/Flights/PoolingBehaviour.h"

namespace Vostrel {

void PoolingBehaviour::Describe(Description<PoolingBehaviour>& d) { d.Base<Component>(); }

Ref<Node> PoolingBehaviour::CreateObject(const Ref<Node>& prefab, Node& parent, const std::string& name, bool isActive) {
  if (!prefab) return nullptr;
  auto& resting = pooledObjects[prefab->InstanceId()];
  while (!resting.empty() && !resting.front()) resting.pop();
  Ref<Node> object;
  if (resting.empty()) {
    object = &prefab->Copy(&parent);
  } else {
    object = resting.front();
    resting.pop();
    object->SetParent(&parent, Keep::LocalPlacement);
  }
  if (!name.empty()) object->name = name;
  object->SetActive(isActive);
  createdToPrefabMap[object->InstanceId()] = prefab;
  return object;
}

void PoolingBehaviour::PoolObject(const Ref<Node>& object, float destroyAfter, bool forceDestroy) {
  if (object) StartRoutine(TakeBack(object, destroyAfter, forceDestroy));
}

Routine PoolingBehaviour::TakeBack(Ref<Node> object, float destroyAfter, bool forceDestroy) {
  if (destroyAfter > 0) co_await Seconds(destroyAfter);
  // The object may have been destroyed during the wait.
  if (!object) co_return;
  // Taking the note out means an object can be handed back once per CreateObject; a second time it
  // counts as foreign and is destroyed.
  const auto made = createdToPrefabMap.extract(object->InstanceId());
  if (forceDestroy || !made || !made.mapped()) {
    Destroy(object.Get());
    co_return;
  }
  object->SetActive(false);
  object->SetParent(&GetNode(), Keep::LocalPlacement);
  pooledObjects[made.mapped()->InstanceId()].push(object);
}

}  // namespace Vostrel
