#pragma once

#include <array>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Base/Math.h"
#include "Engine/Scene/Component.h"

namespace Engine {

void Destroy(Object* object);
void DestroyNow(Object* object);

enum class Inactive { Skipped, Included };
enum class Keep { WorldPlacement, LocalPlacement };

// A thing of a scene: a name, a place in the hierarchy, a rectangle, and components that make it do something.
// Positions have y pointing up; the units are those of the design size.
class Node final : public Object {
 public:
  // Makes a node; without a parent it is a root of the current scene.
  static Node& New(std::string name, Node* parent = nullptr, bool active = true);
  ~Node() override;

  std::string name, tag;

  // ---- Activity
  bool IsActive() const { return _active; }
  bool IsActiveInHierarchy() const { return _activeInHierarchy; }
  void SetActive(bool active);

  // ---- Hierarchy
  Node* Parent() const { return _parent; }
  void SetParent(Node* parent, Keep keep = Keep::WorldPlacement);
  std::size_t ChildCount() const { return _children.size(); }
  Node& Child(std::size_t index) const { return *_children.at(index); }
  std::span<const std::unique_ptr<Node>> Children() const { return _children; }
  std::size_t SiblingIndex() const;
  void SetSiblingIndex(std::size_t index);
  void SetAsFirstSibling() { SetSiblingIndex(0); }
  void SetAsLastSibling() { SetSiblingIndex(std::size_t(-1)); }
  bool IsChildOf(const Node& ancestor) const;  // also true for the node itself
  // Finds a node by its path, "panel/title"; null when there is none.
  Node* Find(std::string_view path) const;
  // The first descendant of that name, depth first.
  Node* FindDescendant(std::string_view name) const;

  // ---- Components. T may be a class or an interface. Order: this node, then its children, depth first.
  template <class T>
  T& Add() {
    return static_cast<T&>(Attach(std::make_unique<T>(), TypeOf<T>()));
  }
  Component& Add(const TypeInfo& type);
  std::span<const std::unique_ptr<Component>> Components() const { return _components; }
  template <class T>
  T* Get() const;
  template <class T>
  T* GetInParents() const;  // from this node up
  template <class T>
  T* GetInChildren(Inactive inactive = Inactive::Skipped) const;
  template <class T>
  std::vector<T*> GetAllInChildren(Inactive inactive = Inactive::Skipped) const;
  template <class F>
  void ForEach(const F& visit, Inactive inactive = Inactive::Skipped);

  // Calls the described method of that name on every component that has it.
  void Send(std::string_view method) { Send(method, nullptr, nullptr); }
  template <class A>
  void Send(std::string_view method, const A& argument) {
    Send(method, &ValueTypeOf<A>(), &argument);
  }

  // ---- Rectangle. Anchors are fractions of the parent's rectangle; a root's parent is the screen.
  Vector2 AnchorMin() const { return _place.anchorMin; }
  Vector2 AnchorMax() const { return _place.anchorMax; }
  Vector2 Pivot() const { return _place.pivot; }
  Vector2 AnchoredPosition() const { return _place.position; }  // of the pivot, from the anchors
  Vector2 SizeDelta() const { return _place.sizeDelta; }        // size beyond the anchors' distance
  void SetAnchors(Vector2 min, Vector2 max);
  void SetPivot(Vector2 pivot);
  void SetAnchoredPosition(Vector2 position);
  void SetSizeDelta(Vector2 size);
  Vector2 OffsetMin() const;  // of the lower left corner from its anchor
  Vector2 OffsetMax() const;
  void SetOffsets(Vector2 min, Vector2 max);

  Vector2 Size() const { return _size; }
  void SetSize(Vector2 size);  // by the size beyond the anchors; the pivot stays
  Rect GetRect() const;        // about the pivot

  // ---- Placement. Rotation in degrees about x, y, z; turning about x or y narrows the picture.
  Vector3 LocalPosition() const;  // of the pivot, from the parent's pivot
  void SetLocalPosition(Vector3 position);
  Vector3 Rotation() const { return _place.rotation; }
  void SetRotation(Vector3 degrees);
  Vector3 Scale() const { return _place.scale; }
  void SetScale(Vector3 scale);
  Vector3 Position() const;  // in the world, whose origin is the screen's lower left corner
  void SetPosition(Vector3 position);
  const Affine& ToWorld() const;
  Vector2 ToLocal(Vector2 worldPoint) const { return ToWorld().Inverse()(worldPoint); }
  // Lower left, upper left, upper right, lower right.
  std::array<Vector2, 4> WorldCorners() const;

  // A deep copy with the name + "(Clone)": references inside the copy point inside the copy, the others stay.
  // Its hooks run inside this call when it is active.
  Node& Copy(Node* parent = nullptr, Keep keep = Keep::LocalPlacement) const;

 private:
  friend class Component;
  friend class World;
  friend void Destroy(Object*);
  friend void DestroyNow(Object*);

  struct Place {
    Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f}, position, sizeDelta{100, 100};
    Vector3 rotation, scale{1, 1, 1};
    float z = 0;
  };

  Node() = default;

  Component& Attach(std::unique_ptr<Component> component, const TypeInfo& type);
  void Send(std::string_view method, const ValueType* type, const void* argument);
  std::vector<std::unique_ptr<Node>>& Siblings() const;
  void UpdateActivity();
  void MarkRetired(bool retired);
  void SetPlace(const Place& place);
  void UpdateSize();
  void MarkMoved();
  template <class Hook>
  void Notify(Hook hook);
  void Remove();
  Vector2 ParentSize() const;
  Vector2 ParentPivot() const;

  Node* _parent = nullptr;
  std::vector<std::unique_ptr<Node>> _children;
  std::vector<std::unique_ptr<Component>> _components;
  bool _active = true, _activeInHierarchy = false, _survivesScenes = false, _dying = false;
  Place _place;
  Vector2 _size{100, 100};
  mutable Affine _toWorld;
  mutable bool _moved = true;
};

// Removes a node or component, at the latest at the end of the frame. References to it test as none at once.
void Destroy(Object* object);
// Like Destroy, without waiting for the end of the frame.
void DestroyNow(Object* object);

// Everything that is in the loaded scene.
class World {
 public:
  static std::span<const std::unique_ptr<Node>> Roots();
  static Vector2 ScreenSize();
  static void SetScreenSize(Vector2 size);

  static const std::string& SceneName();
  // Removes the roots that don't survive scenes; what is made from now on belongs to the new scene.
  static void BeginScene(std::string name);
  static void SurviveScenes(Node& root);

  template <class T>
  static std::vector<T*> FindAll(Inactive inactive = Inactive::Skipped);
  template <class T>
  static T* Find(Inactive inactive = Inactive::Skipped);

  // An inactive place outside of every scene, for templates. Searches don't find what is on it.
  static Node& Shelf();

  // ---- Steps of a frame
  static void Start();
  static void Update();
  static void LateUpdate();
  static void RemoveDestroyed();

  static void Pause(bool paused);
  static void Quit();
  // Removes everything, for the end of the program and between tests.
  static void Clear();
};

template <class T>
T* Node::Get() const {
  for (const auto& component : _components) {
    if (T* found = dynamic_cast<T*>(component.get()); found && !component->IsRetired()) return found;
  }
  return nullptr;
}

template <class T>
T* Node::GetInParents() const {
  for (const Node* node = this; node; node = node->_parent) {
    if (T* found = node->Get<T>()) return found;
  }
  return nullptr;
}

template <class T>
T* Node::GetInChildren(Inactive inactive) const {
  if (inactive == Inactive::Skipped && !_activeInHierarchy) return nullptr;
  if (T* found = Get<T>()) return found;
  for (const auto& child : _children) {
    if (T* found = child->GetInChildren<T>(inactive)) return found;
  }
  return nullptr;
}

template <class T>
std::vector<T*> Node::GetAllInChildren(Inactive inactive) const {
  std::vector<T*> found;
  const_cast<Node*>(this)->ForEach(
      [&](Node& node) {
        for (const auto& component : node._components) {
          if (T* one = dynamic_cast<T*>(component.get()); one && !component->IsRetired()) found.push_back(one);
        }
      },
      inactive);
  return found;
}

template <class F>
void Node::ForEach(const F& visit, Inactive inactive) {
  if (inactive == Inactive::Skipped && !_activeInHierarchy) return;
  visit(*this);
  for (std::size_t i = 0; i < _children.size(); ++i) _children[i]->ForEach(visit, inactive);
}

template <class T>
std::vector<T*> World::FindAll(Inactive inactive) {
  std::vector<T*> found;
  for (const auto& root : Roots()) {
    const auto below = root->GetAllInChildren<T>(inactive);
    found.insert(found.end(), below.begin(), below.end());
  }
  return found;
}

template <class T>
T* World::Find(Inactive inactive) {
  for (const auto& root : Roots()) {
    if (T* found = root->GetInChildren<T>(inactive)) return found;
  }
  return nullptr;
}

}  // namespace Engine
