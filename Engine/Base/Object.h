#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <utility>

#include "Engine/Base/TypeName.h"

namespace Engine {

class Object;

namespace Detail {
// An object's life state, which outlives the object for as long as somebody refers to it. Main thread only.
struct Life {
  Object* object;
  std::uint32_t holders = 1;
  bool alive = true;
  bool endsWithLastRef = false;

  void Hold() { ++holders; }
  void Release();
};
}  // namespace Detail

// Anything that can be destroyed while others still refer to it: nodes, components, services, assets.
class Object {
 public:
  Object() : _life(new Detail::Life{this}) {}
  virtual ~Object();
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;

  // Makes every Ref to the object test as none, though its memory may stay until the end of the frame.
  void Retire() { _life->alive = false; }
  // Undoes Retire, so that the object's last hooks can run before it is removed.
  void Revive() { _life->alive = true; }
  bool IsRetired() const { return !_life->alive; }

  std::uint64_t InstanceId() const { return _instanceId; }

 protected:
  // For assets made at run time, which nobody else owns: they go with their last Ref.
  void EndWithLastRef() { _life->endsWithLastRef = true; }

 private:
  template <class>
  friend class Ref;
  friend class Guard;

  static std::uint64_t NextInstanceId();

  Detail::Life* _life;
  std::uint64_t _instanceId = NextInstanceId();
};

struct MissingReference : std::runtime_error {
  explicit MissingReference(std::string_view type) : std::runtime_error("A missing " + std::string(type) + " was used") {}
};

// How anything holds an Object. Tests as none once the object is destroyed; using it then throws
// MissingReference, so that a mistake ends the step that made it and not the program.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : _pointer(object), _life(object ? LifeOf(object) : nullptr) {
    if (_life) _life->Hold();
  }
  Ref(const Ref& other) : _pointer(other._pointer), _life(other._life) {
    if (_life) _life->Hold();
  }
  Ref(Ref&& other) noexcept : _pointer(std::exchange(other._pointer, nullptr)), _life(std::exchange(other._life, nullptr)) {}
  template <class U>
    requires(std::convertible_to<U*, T*> && !std::same_as<U, T>)
  Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.Get())) {}
  ~Ref() {
    if (_life) _life->Release();
  }
  Ref& operator=(Ref other) noexcept {
    std::swap(_pointer, other._pointer);
    std::swap(_life, other._life);
    return *this;
  }

  T* Get() const { return _life && _life->alive ? _pointer : nullptr; }
  explicit operator bool() const { return Get() != nullptr; }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (T* object = Get()) return *object;
    throw MissingReference(ShortTypeName<T>());
  }

  // Two references to missing things are equal: both are none.
  friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
  friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
  friend bool operator==(const Ref& a, std::nullptr_t) { return a.Get() == nullptr; }

 private:
  static Detail::Life* LifeOf(T* object) {
    if constexpr (std::derived_from<T, Object>) {
      return static_cast<const Object*>(object)->_life;
    } else {
      const auto* base = dynamic_cast<const Object*>(object);
      if (!base) throw std::logic_error(std::string(ShortTypeName<T>()).append(" is implemented by no Object"));
      return base->_life;
    }
  }

  T* _pointer = nullptr;
  Detail::Life* _life = nullptr;
};

// Remembers whether an object still lives, without knowing its type.
class Guard {
 public:
  Guard() = default;
  explicit Guard(const Object& object) : _life(object._life) { _life->Hold(); }
  Guard(const Guard& other) : _life(other._life) {
    if (_life) _life->Hold();
  }
  Guard(Guard&& other) noexcept : _life(std::exchange(other._life, nullptr)) {}
  ~Guard() {
    if (_life) _life->Release();
  }
  Guard& operator=(Guard other) noexcept {
    std::swap(_life, other._life);
    return *this;
  }

  // Whether the object still lives; also true for an empty guard.
  bool Holds() const { return !_life || _life->alive; }
  // Whether the object is destroyed for good, and not only retired.
  bool HasEnded() const { return _life && !_life->object; }

 private:
  Detail::Life* _life = nullptr;
};

}  // namespace Engine
