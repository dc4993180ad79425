/*
 * Turns a name such as "position", "alpha" or "position.y" into a way to read and write that value
 * as Numbers. The constructor searches once, and Use stores a pointer with functions that know its
 * real type, so Get and Set search no more. A name that leads nowhere leaves _get unset.
 */
#include "Engine/Animation/Animations.h"
#include "Engine/Scene/Node.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Graphic.h"

namespace Engine {

Property::Property(Node& node, std::string_view name) {
  Find(node, name);
  const auto dot = name.rfind('.');
  // The whole name was tried first, so a field whose own name is a single letter wins over a part
  // of a value.
  if (_get || dot == std::string_view::npos || dot + 2 != name.size()) return;
  const auto letter = std::string_view("xyzwrgba").find(name.back());
  if (letter == std::string_view::npos) return;
  // Colour letters share the places of the axes: g is found at 5, and 5 % 4 gives 1, the same as
  // y.
  _part = static_cast<int>(letter % 4);
  Find(node, name.substr(0, dot));
}

template <auto Getter, auto Setter>
void Property::Use(Node& node) {
  _guard = Guard(node);
  _object = &node;
  _get = [](void* object) { return ToNumbers((static_cast<Node*>(object)->*Getter)()); };
  _set = [](void* object, const Numbers& value) {
    using Value = decltype((std::declval<Node&>().*Getter)());
    (static_cast<Node*>(object)->*Setter)(FromNumbers<Value>(value));
  };
}

template <class T>
void Property::Use(const Object& owner, void* field) {
  _guard = Guard(owner);
  _object = field;
  _get = [](void* value) { return ToNumbers(*static_cast<T*>(value)); };
  _set = [](void* value, const Numbers& numbers) { *static_cast<T*>(value) = FromNumbers<T>(numbers); };
}

void Property::Find(Node& node, std::string_view name) {
  if (name == "position") return Use<&Node::AnchoredPosition, &Node::SetAnchoredPosition>(node);
  if (name == "size") return Use<&Node::Size, &Node::SetSize>(node);
  if (name == "scale") return Use<&Node::Scale, &Node::SetScale>(node);
  if (name == "rotation") return Use<&Node::Rotation, &Node::SetRotation>(node);
  if (name == "active") return Use<&Node::IsActive, &Node::SetActive>(node);
  if (name == "alpha") {
    auto* graphic = node.Get<Graphic>();
    // A group wins over a graphic. A node with neither is given a group, so merely looking up
    // alpha can change the node.
    if (auto* group = node.Get<Group>(); group || !graphic) {
      if (!group) group = &node.Add<Group>();
      return Use<float>(*group, &group->alpha);
    }
    return Use<float>(*graphic, &graphic->color.a);
  }
  if (const auto dot = name.find('.'); dot != std::string_view::npos) {
    FindField(node, name.substr(0, dot), name.substr(dot + 1));
  }
}

void Property::FindField(Node& node, std::string_view wanted, std::string_view name) {
  for (const auto& component : node.Components()) {
    // Climbs the base types, so the name of a base type also finds components derived from it.
    const TypeInfo* type = &component->Type();
    while (type && type->name != wanted) type = type->base;
    if (!type || component->IsRetired()) continue;
    // This cast gives the start of the most derived object, which can differ from the address of
    // the component part.
    void* object = dynamic_cast<void*>(component.get());
    const auto* field = component->Type().FindField(name, object);
    if (!field) continue;
    void* value = field->In(object);
    const auto kind = field->type->type;
    if (kind == typeid(float)) return Use<float>(*component, value);
    if (kind == typeid(std::int32_t)) return Use<std::int32_t>(*component, value);
    if (kind == typeid(bool)) return Use<bool>(*component, value);
    if (kind == typeid(Color)) return Use<Color>(*component, value);
    if (kind == typeid(Vector2)) return Use<Vector2>(*component, value);
    if (kind == typeid(Vector3)) return Use<Vector3>(*component, value);
  }
}

Numbers Property::Get() const {
  Numbers value = _get(_object);
  if (_part >= 0) value = {value[static_cast<std::size_t>(_part)]};
  return value;
}

void Property::Set(const Numbers& value) const {
  if (_part < 0) return _set(_object, value);
  // The setter takes whole values only, so the other parts are read back first: with _part 1, {3,
  // 5, 0} and a new 9 become {3, 9, 0}.
  Numbers whole = _get(_object);
  whole[static_cast<std::size_t>(_part)] = value[0];
  _set(_object, whole);
}

}  // namespace Engine
