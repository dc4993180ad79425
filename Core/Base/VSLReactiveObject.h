#pragma once

#include <cmath>

#include "Core/Base/Vostrel.h"
#include "Engine/Data/Boxed.h"

namespace Vostrel {

// A value that tells when it is set. Copies are the same value: its owner hands it to the views that show it.
//
//   VSLReactiveObject<int> Points{0};
//   _points.OnChange().Add(this, &PointsView::Show);   // void Show(int)
//   Points = 5;                                        // notifies, also when it was 5 already
template <class T>
class VSLReactiveObject {
 public:
  VSLReactiveObject() : VSLReactiveObject(T{}) {}
  VSLReactiveObject(T value, Callback<T> onChange = {})
      : _shared(std::make_shared<Shared>(Shared{std::move(value), std::move(onChange)})) {}
  // Absent: equal to no value and neither above nor below any.
  template <std::same_as<std::nullptr_t> None>  // so that 0 is a number
  VSLReactiveObject(None) {}

  bool IsAbsent() const { return !_shared; }

  Callback<T>& OnChange() const { return Held().onChange; }
  // Listens until the returned subscription ends. That keeps the value alive, as a view may outlive the value's owner.
  template <class Object, class Method>
  [[nodiscard]] Subscription Subscribe(Object* object, Method method) const {
    const auto following = std::make_shared<Subscription>(OnChange().Subscribe(object, method));
    return Subscription([held = _shared, following] { following->End(); });
  }
  const T& ReactiveValue() const { return Held().value; }
  void SetValueAndInvoke(T value) const {
    SetValueSilent(std::move(value));
    ForceInvoke();
  }
  void SetValueSilent(T value) const { Held().value = std::move(value); }
  void ForceInvoke() const {
    const auto held = _shared;  // a listener may drop the last holder
    const T value = Held().value;
    Held().onChange.SafeInvoke(value);
  }
  VSLReactiveObject& operator=(T value) {
    SetValueAndInvoke(std::move(value));
    return *this;
  }
  VSLReactiveObject(const VSLReactiveObject&) = default;
  VSLReactiveObject& operator=(const VSLReactiveObject&) = default;

  std::string ToString() const { return Boxed(ReactiveValue()).ToString(); }

  friend bool operator==(const VSLReactiveObject& a, const std::type_identity_t<T>& b) {
    if (a.IsAbsent()) return false;
    if constexpr (std::is_floating_point_v<T>) {
      if (std::isnan(b)) return std::isnan(a.ReactiveValue());
    }
    return a.ReactiveValue() == b;
  }
  friend std::partial_ordering operator<=>(const VSLReactiveObject& a, const std::type_identity_t<T>& b) {
    if (a.IsAbsent()) return std::partial_ordering::unordered;
    if constexpr (std::is_floating_point_v<T>) {  // NaN comes first
      if (std::isnan(a.ReactiveValue()) || std::isnan(b)) return std::isnan(b) <=> std::isnan(a.ReactiveValue());
    }
    if constexpr (std::three_way_comparable<T>) return a.ReactiveValue() <=> b;
    else return std::partial_ordering::unordered;
  }

 private:
  struct Shared {
    T value;
    Callback<T> onChange;
  };
  Shared& Held() const {
    if (!_shared) throw MissingReference("reactive value");
    return *_shared;
  }
  std::shared_ptr<Shared> _shared;
  friend struct Engine::ValueTraits<VSLReactiveObject>;
};

}  // namespace Vostrel

namespace Engine {

// In JSON it is the bare value. What is read or copied is a new value that nobody listens to yet.
template <class T>
struct ValueTraits<Vostrel::VSLReactiveObject<T>> {
  using V = Vostrel::VSLReactiveObject<T>;

  static void Fill(ValueType& type) {
    type.kind = Kind::Holder;
    type.element = &ValueTypeOf<T>;
    type.count = [](const void* holder) -> std::size_t { return static_cast<const V*>(holder)->IsAbsent() ? 0 : 1; };
    type.at = [](void* holder, std::size_t) -> void* { return &static_cast<V*>(holder)->Held().value; };
    type.clear = [](void* holder) { *static_cast<V*>(holder) = V(nullptr); };
    type.append = [](void* holder) -> void* {
      *static_cast<V*>(holder) = V();
      return &static_cast<V*>(holder)->Held().value;
    };
    type.copy = [](void* to, const void* from) {
      const V& original = *static_cast<const V*>(from);
      *static_cast<V*>(to) = original.IsAbsent() ? V(nullptr) : V(original.ReactiveValue());
    };
    type.changed = [](void* holder) { static_cast<V*>(holder)->ForceInvoke(); };
  }
};

}  // namespace Engine
