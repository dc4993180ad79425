/*
 * Makes deep copies of node trees in two passes. The first builds nodes and components, inactive,
 * and records which copy belongs to which original. The second fills the component fields by their
 * type descriptions and redirects references through that record. It has to wait for the first,
 * since a field may refer to a node that is built later. Activity comes last, so that the copy's
 * hooks find its fields filled.
 */
#include <unordered_map>

#include "Engine/Scene/Node.h"

namespace Engine {
namespace {

// The copy of each original object.
using Copies = std::unordered_map<const Object*, Object*>;

void CopyValue(const ValueType& type, void* to, const void* from, const Copies& copies);

void CopyFields(const TypeInfo& type, void* to, const void* from, const Copies& copies) {
  if (type.base) {
    CopyFields(*type.base, static_cast<char*>(to) + type.baseOffset, static_cast<const char*>(from) + type.baseOffset, copies);
  }
  for (const auto& field : type.fields) {
    if (!field.marks.notSerialized) CopyValue(*field.type, field.In(to), field.In(from), copies);
  }
}

void CopyEntry(const ValueType& type, void* to, const void* key, const void* value, const Copies& copies) {
  CopyValue(type.element(), type.insert(to, key), value, copies);
}

void CopyValue(const ValueType& type, void* to, const void* from, const Copies& copies) {
  switch (type.kind) {
    case Kind::Record: return CopyFields(type.record(), to, from, copies);
    case Kind::Reference: {
      // A target outside the copied tree isn't in the map, so the reference keeps pointing at it.
      type.copy(to, from);
      const auto found = copies.find(type.object(from));
      if (found != copies.end()) type.assign(to, found->second);
      return;
    }
    case Kind::List:
    case Kind::Holder:
      // Such a list is copied whole by type.copy below, which gets no map of copies.
      if (!type.append || type.changed) break;
      type.clear(to);
      for (std::size_t i = 0; i < type.count(from); ++i) {
        CopyValue(type.element(), type.append(to), type.at(const_cast<void*>(from), i), copies);
      }
      return;
    case Kind::Map: {
      struct Context {
        const ValueType& type;
        void* to;
        const Copies& copies;
      } context{type, to, copies};
      type.clear(to);
      // The callback captures nothing, so what it needs travels through the state pointer as a
      // Context.
      return type.walk(
          from,
          [](void* state, const void* key, const void* value) {
            const auto& [map, target, known] = *static_cast<Context*>(state);
            CopyEntry(map, target, key, value, known);
          },
          &context);
    }
    default: break;
  }
  if (type.copy) type.copy(to, from);
}

}  // namespace

Node& Node::Copy(Node* parent, Keep keep) const {
  Copies copies;
  std::vector<std::pair<const Component*, Component*>> components;

  const auto build = [&](const auto& self, const Node& source, Node* under) -> Node& {
    Node& copy = New(source.name, under, false);
    copy.tag = source.tag;
    copy._place = source._place;
    copy._size = source._size;
    copies[&source] = &copy;
    for (const auto& component : source._components) {
      Component& made = copy.Add(component->Type());
      made._enabled = component->_enabled;
      copies[component.get()] = &made;
      components.emplace_back(component.get(), &made);
    }
    // Set directly, without UpdateActivity: the copied root is still inactive, so nothing below it
    // could wake yet.
    for (const auto& child : source._children) self(self, *child, &copy)._active = child->_active;
    return copy;
  };

  Node& root = build(build, *this, parent);
  root.name += "(Clone)";
  for (const auto& [source, made] : components) {
    CopyFields(source->Type(), dynamic_cast<void*>(made), dynamic_cast<const void*>(source), copies);
  }
  if (keep == Keep::WorldPlacement) root.SetPosition(Position());
  // The copied size came from the old parent. With anchors 0 to 1 and a sizeDelta of -20, 480
  // under a parent of 500 becomes 280 under one of 300.
  root.UpdateSize();
  root.SetActive(_active);
  return root;
}

}  // namespace Engine
