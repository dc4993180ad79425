#pragma once

#include <vector>

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// Copies of a template that are made as they are needed, for a list whose length changes. They go with it.
template <class T>
class ObjectGenerator {
 public:
  ObjectGenerator(T& original, Node* container) : _template(&original), _container(container) {}
  ~ObjectGenerator() { Dispose(); }
  ObjectGenerator(const ObjectGenerator&) = delete;

  std::size_t Count() const { return _createdObjects.size(); }
  // With `forceCreate` an index beyond the end gets one new object, the next in order.
  bool TryGet(int index, Ref<T>& object, bool forceCreate, bool& wasCreated) {
    object = nullptr;
    wasCreated = index >= 0 && forceCreate && std::cmp_greater_equal(index, Count());
    if (index < 0) return false;
    if (wasCreated) {
      Node& copy = NodeOf(*_template).Copy(_container.Get());
      if constexpr (std::is_same_v<T, Node>) _createdObjects.push_back(&copy);
      else _createdObjects.push_back(copy.template Get<T>());
      object = _createdObjects.back();
    } else {
      object = _createdObjects.at(static_cast<std::size_t>(index));
    }
    return static_cast<bool>(object);
  }
  bool TryGet(int index, Ref<T>& object, bool forceCreate) {
    bool wasCreated = false;
    return TryGet(index, object, forceCreate, wasCreated);
  }
  auto begin() const { return _createdObjects.begin(); }
  auto end() const { return _createdObjects.end(); }

  void Dispose() {
    for (const auto& object : std::exchange(_createdObjects, {})) {
      if (object) Destroy(&NodeOf(*object));
    }
  }

 private:
  static Node& NodeOf(T& object) {
    if constexpr (std::is_same_v<T, Node>) return object;
    else return object.GetNode();
  }

  std::vector<Ref<T>> _createdObjects;
  Ref<T> _template;
  Ref<Node> _container;
};

}  // namespace Vostrel
