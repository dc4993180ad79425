/*
 * Keeps the tree of nodes and what follows from it: activity, size and world placement. A change
 * of place goes through SetPlace, which marks the cached world transforms as outdated and passes
 * new sizes down; ToWorld computes a transform again when someone asks. Activity also flows down
 * from the parent, waking or putting to sleep the components on its way. Hooks run in the middle
 * of these walks and may change the tree, which is why many loops go by index and ask for the size
 * again.
 */
#include "Engine/Scene/Node.h"

#include <algorithm>
#include <numbers>

#include "Engine/Scene/Walks.h"

namespace Engine {

std::vector<std::unique_ptr<Node>>& RootsOfScene();

namespace {

constexpr float kRadians = std::numbers::pi_v<float> / 180;

// The length of the transformed x axis. A node turned by 90 degrees with scale 2 has a = 0 and b =
// 2, which gives scale 2 and, below, a turn of 90.
float ScaleOf(const Affine& placement) { return std::hypot(placement.a, placement.b); }
float TurnOf(const Affine& placement) { return std::atan2(placement.b, placement.a) / kRadians; }

// A copy of a place with one member changed.
template <class Place, class T>
Place With(Place place, T Place::* part, std::type_identity_t<T> value) {
  place.*part = value;
  return place;
}

}  // namespace

Node& Node::New(std::string name, Node* parent, bool active) {
  std::unique_ptr<Node> made(new Node());
  Node& node = *made;
  node.name = std::move(name);
  node._active = active;
  // Set before Siblings is called, which picks the list by the parent.
  node._parent = parent;
  node.Siblings().push_back(std::move(made));
  node.UpdateSize();
  if (parent) parent->Notify(&Component::OnChildrenChanged);
  node.UpdateActivity();
  return node;
}

Node::~Node() {
  // World::RemoveDestroyed loops until this list is empty, so a removed node has to take itself
  // off. This also covers a queued child that goes with its parent.
  if (_dying) std::erase(Walks::Current().dyingNodes, this);
}

// ---- Activity

void Node::SetActive(bool active) {
  if (_active == active) return;
  _active = active;
  UpdateActivity();
  if (_parent) _parent->Notify(&Component::OnChildrenChanged);
}

void Node::UpdateActivity() {
  // A root follows its own flag alone, except the shelf, which stays inactive so that nothing on
  // it wakes.
  const bool active = _active && (_parent ? _parent->_activeInHierarchy : this != &World::Shelf());
  if (active == _activeInHierarchy) return;
  _activeInHierarchy = active;
  // A hook may change the activity again; that change has then updated the remaining components.
  for (std::size_t i = 0; i < _components.size() && _activeInHierarchy == active; ++i) {
    if (active) {
      _components[i]->Wake();
    } else {
      // Routines outlive a merely disabled component, so they are stopped here even where Sleep
      // has nothing to do.
      _components[i]->StopAllRoutines();
      _components[i]->Sleep();
    }
  }
  for (std::size_t i = 0; i < _children.size() && _activeInHierarchy == active; ++i) {
    _children[i]->UpdateActivity();
  }
}

// ---- Hierarchy

std::vector<std::unique_ptr<Node>>& Node::Siblings() const { return _parent ? _parent->_children : RootsOfScene(); }

void Node::SetParent(Node* parent, Keep keep) {
  if (parent == _parent) return;
  // Moving a node below itself would close a circle, and the walks up the parents would not end.
  if (parent && parent->IsChildOf(*this)) return ReportError(name + " can't be moved into itself");

  // Read before the move, because these values depend on the old parent.
  const Vector3 position = Position();
  const Vector2 size = _size;
  const Affine before = _parent ? _parent->ToWorld() : Affine();

  auto& from = Siblings();
  const auto place = std::ranges::find(from, this, &std::unique_ptr<Node>::get);
  // Holds the node while it is in neither list; erasing the entry would otherwise delete it.
  auto self = std::move(*place);
  from.erase(place);
  Node* left = std::exchange(_parent, parent);
  Siblings().push_back(std::move(self));
  MarkMoved();

  if (keep == Keep::WorldPlacement) {
    const Affine after = parent ? parent->ToWorld() : Affine();
    Place moved = _place;
    // Below a parent scaled to zero no scale could keep the size, so the scale is left alone and
    // the division avoided.
    if (const float scale = ScaleOf(after); scale > 0) {
      // From a parent of scale 2 to one of 0.5 the ratio is 4, so a scale of 1 becomes 4 and the
      // node looks as large as before.
      const float ratio = ScaleOf(before) / scale;
      moved.scale = {moved.scale.x * ratio, moved.scale.y * ratio, moved.scale.z};
    }
    moved.rotation.z += TurnOf(before) - TurnOf(after);
    SetPlace(moved);
    SetSize(size);
    SetPosition(position);
  }
  // Needed for LocalPlacement, where the anchors now measure another parent.
  UpdateSize();
  Notify(&Component::OnRectChanged);
  if (left) left->Notify(&Component::OnChildrenChanged);
  if (parent) parent->Notify(&Component::OnChildrenChanged);
  // Last, so that hooks run by a change of activity find the node placed under its new parent.
  UpdateActivity();
}

std::size_t Node::SiblingIndex() const {
  const auto& siblings = Siblings();
  return std::ranges::find(siblings, this, &std::unique_ptr<Node>::get) - siblings.begin();
}

void Node::SetSiblingIndex(std::size_t index) {
  auto& siblings = Siblings();
  const auto from = siblings.begin() + static_cast<std::ptrdiff_t>(SiblingIndex());
  // An index past the end means the last place; SetAsLastSibling relies on that.
  const auto to = siblings.begin() + static_cast<std::ptrdiff_t>(std::min(index, siblings.size() - 1));
  if (from == to) return;
  // Shifts the nodes in between by one and keeps their order: in a, b, c, d, moving a to index 2
  // gives b, c, a, d, and moving d to index 1 gives a, d, b, c.
  if (from < to) std::rotate(from, from + 1, to + 1);
  else std::rotate(to, from, from + 1);
  if (_parent) _parent->Notify(&Component::OnChildrenChanged);
}

bool Node::IsChildOf(const Node& ancestor) const {
  for (const Node* node = this; node; node = node->_parent) {
    if (node == &ancestor) return true;
  }
  return false;
}

Node* Node::Find(std::string_view path) const {
  const auto slash = path.find('/');
  const auto head = path.substr(0, slash);
  for (const auto& child : _children) {
    if (child->name != head) continue;
    if (slash == std::string_view::npos) return child.get();
    // Siblings may share a name, so a dead end below one child lets the search go on with the
    // next.
    if (Node* found = child->Find(path.substr(slash + 1))) return found;
  }
  return nullptr;
}

Node* Node::FindDescendant(std::string_view wanted) const {
  for (const auto& child : _children) {
    if (child->name == wanted) return child.get();
    if (Node* found = child->FindDescendant(wanted)) return found;
  }
  return nullptr;
}

// ---- Components

Component& Node::Attach(std::unique_ptr<Component> component, const TypeInfo& type) {
  Component& attached = *component;
  attached._node = this;
  attached._type = &type;
  _components.push_back(std::move(component));
  // On an active node OnCreated and OnEnabled run inside this call, so the node and type have to
  // be set by now.
  if (_activeInHierarchy) attached.Wake();
  return attached;
}

Component& Node::Add(const TypeInfo& type) {
  // Owned as an Object until the cast has succeeded, so that an object of another kind is freed
  // when this throws. A type without createObject ends in the same exception.
  std::unique_ptr<Object> made(type.createObject ? type.createObject() : nullptr);
  auto* component = dynamic_cast<Component*>(made.get());
  if (!component) throw std::logic_error(std::string(type.name) + " can't be made as a component");
  (void)made.release();
  return Attach(std::unique_ptr<Component>(component), type);
}

void Node::Send(std::string_view method, const ValueType* type, const void* argument) {
  for (std::size_t i = 0; i < _components.size(); ++i) {
    Component& component = *_components[i];
    void* object = dynamic_cast<void*>(&component);
    const auto* found = component.Type().FindMethod(method, object);
    // A method without a parameter is called whatever was sent; one with a parameter needs exactly
    // the type that was sent.
    if (found && (!found->argument || found->argument == type)) found->call(object, argument);
  }
}

// Calls a hook on the components that have had OnCreated, disabled ones included. The others are
// skipped, since no hook may come before OnCreated.
template <class Hook>
void Node::Notify(Hook hook) {
  for (std::size_t i = 0; i < _components.size(); ++i) {
    if (_components[i]->_created) Guarded([&] { (_components[i].get()->*hook)(); });
  }
}

// ---- Rectangle

Vector2 Node::ParentSize() const { return _parent ? _parent->_size : World::ScreenSize(); }
// The screen's pivot is its lower left corner, which puts the origin of the world there.
Vector2 Node::ParentPivot() const { return _parent ? _parent->_place.pivot : Vector2{}; }

void Node::SetPlace(const Place& place) {
  const auto& now = _place;
  if (place.anchorMin == now.anchorMin && place.anchorMax == now.anchorMax && place.pivot == now.pivot && place.position == now.position &&
      place.sizeDelta == now.sizeDelta && place.rotation == now.rotation && place.scale == now.scale && place.z == now.z) {
    return;
  }
  _place = place;
  MarkMoved();
  UpdateSize();
}

void Node::UpdateSize() {
  // Anchors 0 to 1 in a parent 1080 wide with a sizeDelta of -40 give 1040. Where both anchors are
  // equal, sizeDelta is the size itself.
  const Vector2 size = (_place.anchorMax - _place.anchorMin) * ParentSize() + _place.sizeDelta;
  if (size == _size) return;
  _size = size;
  MarkMoved();
  // Children first, so that this node's hooks find the sizes below already updated. The walk stops
  // at a node whose size stays the same.
  for (std::size_t i = 0; i < _children.size(); ++i) _children[i]->UpdateSize();
  Notify(&Component::OnRectChanged);
}

void Node::MarkMoved() {
  if (_moved) return;  // the nodes below are marked already
  _moved = true;
  for (const auto& child : _children) child->MarkMoved();
}

void Node::SetAnchors(Vector2 min, Vector2 max) { SetPlace(With(With(_place, &Place::anchorMin, min), &Place::anchorMax, max)); }

void Node::SetPivot(Vector2 pivot) { SetPlace(With(_place, &Place::pivot, pivot)); }
void Node::SetAnchoredPosition(Vector2 position) { SetPlace(With(_place, &Place::position, position)); }
void Node::SetSizeDelta(Vector2 size) { SetPlace(With(_place, &Place::sizeDelta, size)); }

Vector2 Node::OffsetMin() const { return _place.position - _place.sizeDelta * _place.pivot; }
Vector2 Node::OffsetMax() const { return _place.position + _place.sizeDelta * (Vector2{1, 1} - _place.pivot); }

void Node::SetOffsets(Vector2 min, Vector2 max) {
  Place place = _place;
  place.sizeDelta = max - min;
  // The inverse of OffsetMin and OffsetMax: offsets 10 and 110 with pivot 0.5 give a sizeDelta of
  // 100 and a position of 60, and 60 - 100 * 0.5 is 10 again.
  place.position = min + place.sizeDelta * place.pivot;
  SetPlace(place);
}

void Node::SetSize(Vector2 size) { SetSizeDelta(size - (_place.anchorMax - _place.anchorMin) * ParentSize()); }

Rect Node::GetRect() const { return {-_size.x * _place.pivot.x, -_size.y * _place.pivot.y, _size.x, _size.y}; }

// ---- Placement

Vector3 Node::LocalPosition() const {
  // The pivot picks a point between the two anchors, and the position counts from there. For a
  // root with anchors of 0.5 on a screen 1080 wide, a position of 10 gives 540 + 10 = 550.
  const Vector2 anchor = _place.anchorMin + (_place.anchorMax - _place.anchorMin) * _place.pivot;
  const Vector2 local = (anchor - ParentPivot()) * ParentSize() + _place.position;
  return {local.x, local.y, _place.z};
}

void Node::SetLocalPosition(Vector3 position) {
  const Vector3 now = LocalPosition();
  Place place = _place;
  // Anchors and parent stay, so moving the anchored position by the difference moves the local one
  // by as much.
  place.position += Vector2(position) - Vector2(now);
  place.z = position.z;
  SetPlace(place);
}

void Node::SetRotation(Vector3 degrees) { SetPlace(With(_place, &Place::rotation, degrees)); }
void Node::SetScale(Vector3 scale) { SetPlace(With(_place, &Place::scale, scale)); }

Vector3 Node::Position() const {
  const Affine& world = ToWorld();
  float z = 0;
  // Depth is a plain sum up the parents, untouched by their scale or turn; SetPosition subtracts
  // the parent's share again.
  for (const Node* node = this; node; node = node->_parent) z += node->_place.z;
  return {world.tx, world.ty, z};
}

void Node::SetPosition(Vector3 position) {
  const Vector2 local = _parent ? _parent->ToLocal(position) : Vector2(position);
  const float above = _parent ? _parent->Position().z : 0;
  SetLocalPosition({local.x, local.y, position.z - above});
}

const Affine& Node::ToWorld() const {
  if (!_moved) return _toWorld;
  const Vector3 at = LocalPosition();
  const auto& turn = _place.rotation;
  const float c = std::cos(turn.z * kRadians), s = std::sin(turn.z * kRadians);
  // Turning about y narrows the width by the cosine: scale 2 at 60 degrees gives 1. Past 90
  // degrees it turns negative and mirrors the picture.
  const float wide = _place.scale.x * std::cos(turn.y * kRadians);
  const float high = _place.scale.y * std::cos(turn.x * kRadians);
  const Affine local{c * wide, s * wide, -s * high, c * high, at.x, at.y};
  // This brings the parents up to date first, so a node that isn't marked has no marked ancestor.
  // MarkMoved relies on it when it stops at a marked node.
  _toWorld = _parent ? _parent->ToWorld() * local : local;
  _moved = false;
  return _toWorld;
}

std::array<Vector2, 4> Node::WorldCorners() const {
  const Affine& world = ToWorld();
  const Rect rect = GetRect();
  return {world({rect.x, rect.y}), world({rect.x, rect.Top()}), world({rect.Right(), rect.Top()}), world({rect.Right(), rect.y})};
}

// ---- End

void Node::MarkRetired(bool retired) {
  const auto mark = [retired](Object& object) { retired ? object.Retire() : object.Revive(); };
  mark(*this);
  for (const auto& component : _components) mark(*component);
  for (const auto& child : _children) child->MarkRetired(retired);
}

void Node::Remove() {
  // Revived, so that the last hooks can still use the nodes and components that go with them.
  MarkRetired(false);
  // Set directly, since SetActive would tell the parent now; it is told once, after the node has
  // left its list.
  _active = false;
  UpdateActivity();
  ForEach(
      [](Node& node) {
        for (const auto& component : node._components) component->Remove();
      },
      Inactive::Included);
  MarkRetired(true);

  Node* parent = _parent;
  auto& siblings = Siblings();
  const auto place = std::ranges::find(siblings, this, &std::unique_ptr<Node>::get);
  // Keeps the node alive to the end of this function. It is deleted on return, so callers must not
  // touch it afterwards.
  const auto self = std::move(*place);
  siblings.erase(place);
  if (parent) parent->Notify(&Component::OnChildrenChanged);
}

}  // namespace Engine
