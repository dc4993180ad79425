#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <vector>

#include "Engine/Base/Object.h"
#include "Engine/Base/Report.h"

namespace Engine {

// Tells one target of a Callback from another: the same object and method give the same identity, a lambda
// gets one of its own when it is added.
struct CallbackId {
  const void* object = nullptr;
  std::array<std::byte, 2 * sizeof(void*)> method{};

  static CallbackId New() {
    static std::uintptr_t last = 0;
    ++last;
    CallbackId id;
    std::memcpy(id.method.data(), &last, sizeof last);
    return id;
  }
  friend bool operator==(const CallbackId&, const CallbackId&) = default;
};

// Ends a subscription when it goes out of scope. Keep it in the owner: Component::Own does that.
class Subscription {
 public:
  Subscription() = default;
  explicit Subscription(std::function<void()> end) : _end(std::move(end)) {}
  Subscription(Subscription&& other) noexcept : _end(std::exchange(other._end, nullptr)) {}
  Subscription& operator=(Subscription&& other) noexcept {
    End();
    _end = std::exchange(other._end, nullptr);
    return *this;
  }
  ~Subscription() { End(); }
  // A failing end is reported, not thrown: it usually runs in a destructor.
  void End() noexcept {
    if (auto end = std::exchange(_end, nullptr)) Guarded(end);
  }

 private:
  std::function<void()> _end;
};

// A callback with any number of targets, called in the order added. A call walks the targets that were there
// when it began; a target whose object is gone is skipped.
template <class... Args>
class Callback {
 public:
  using Function = std::function<void(Args...)>;

  Callback() = default;
  Callback(std::nullptr_t) {}
  template <class F>
    requires(std::invocable<F&, Args...> && !std::same_as<std::remove_cvref_t<F>, Callback>)
  Callback(F function) {
    Add(std::move(function));
  }
  template <class T, class C, class R>
  Callback(T* object, R (C::*method)(Args...)) {
    Add(object, method);
  }

  template <class T, class C, class R>
  void Add(T* object, R (C::*method)(Args...)) {
    C* target = object;
    Append({Identify(object, method), GuardOf(object), [target, method](Args... args) { (target->*method)(args...); }});
  }

  // The function is skipped once its owner is gone.
  template <class T, class F>
    requires(std::derived_from<T, Object> && std::invocable<F&, Args...> && !std::is_member_pointer_v<F>)
  CallbackId Add(T* owner, F function) {
    const auto id = CallbackId::New();
    Append({id, Guard(*owner), std::move(function)});
    return id;
  }

  template <class F>
    requires std::invocable<F&, Args...>
  CallbackId Add(F function) {
    const auto id = CallbackId::New();
    Append({id, Guard(), std::move(function)});
    return id;
  }

  // Takes over the targets of another callback, which keep their identities.
  void Add(const Callback& other) {
    if (!other._targets) return;
    const auto added = other._targets;
    for (const auto& target : *added) Append(target);
  }

  template <class T, class C, class R>
  void Remove(T* object, R (C::*method)(Args...)) {
    Remove(Identify(object, method));
  }
  void Remove(const CallbackId& id) {
    if (Holds(id)) std::erase_if(Own(), [&](const Target& target) { return target.id == id; });
  }
  void Remove(const Callback& other) {
    if (!other._targets) return;
    const auto removed = other._targets;
    for (const auto& target : *removed) Remove(target.id);
  }
  void Clear() { _targets.reset(); }

  // Adds the target only once, however often this is called; adding it again moves it to the end.
  template <class T, class C, class R>
  void AddOnce(T* object, R (C::*method)(Args...)) {
    Remove(object, method);
    Add(object, method);
  }

  // Adds a target until the returned subscription ends. The callback must outlive the subscription.
  template <class T, class C, class R>
  [[nodiscard]] Subscription Subscribe(T* object, R (C::*method)(Args...)) {
    Add(object, method);
    return Subscription([this, id = Identify(object, method)] { Remove(id); });
  }

  bool Holds(const CallbackId& id) const {
    if (!_targets) return false;
    for (const auto& target : *_targets) {
      if (target.id == id) return true;
    }
    return false;
  }
  std::size_t Count() const { return _targets ? _targets->size() : 0; }
  explicit operator bool() const { return Count() != 0; }

  // An exception of a target ends the call and reaches the caller.
  void operator()(Args... args) const {
    const auto targets = _targets;
    if (!targets) return;
    for (const auto& target : *targets) {
      if (target.guard.Holds()) target.function(args...);
    }
  }

  // A failing target is reported and the next one still runs.
  void SafeInvoke(Args... args) const {
    const auto targets = _targets;
    if (!targets) return;
    for (const auto& target : *targets) {
      if (target.guard.Holds()) Guarded(target.function, args...);
    }
  }

  // Equal when both have the same targets in the same order.
  friend bool operator==(const Callback& a, const Callback& b) {
    if (a.Count() != b.Count()) return false;
    for (std::size_t i = 0; i < a.Count(); ++i) {
      if (!((*a._targets)[i].id == (*b._targets)[i].id)) return false;
    }
    return true;
  }

 private:
  struct Target {
    CallbackId id;
    Guard guard;
    Function function;
  };

  template <class T, class C, class R>
  static CallbackId Identify(T* target, R (C::*method)(Args...)) {
    const C* object = target;
    static_assert(sizeof method <= sizeof(CallbackId::method));
    CallbackId id{static_cast<const void*>(object)};
    std::memcpy(id.method.data(), &method, sizeof method);
    return id;
  }
  template <class T>
  static Guard GuardOf(T* object) {
    if constexpr (std::derived_from<T, Object>) return Guard(*object);
    return Guard();
  }

  // Walks in progress and copies of this callback share the list; it is copied before it changes under them.
  std::vector<Target>& Own() {
    if (!_targets) _targets = std::make_shared<std::vector<Target>>();
    if (_targets.use_count() > 1) _targets = std::make_shared<std::vector<Target>>(*_targets);
    return *_targets;
  }
  void Append(Target target) {
    auto& targets = Own();
    if (targets.size() < targets.capacity()) return targets.push_back(std::move(target));
    // Growing moves every target anyway, so those whose object is gone are dropped here. They are destroyed last, since that
    // may end a subscription to this callback.
    std::size_t living = 0;
    for (const auto& held : targets) living += !held.guard.HasEnded();
    std::vector<Target> grown;
    grown.reserve(2 * living + 1);
    for (auto& held : targets) {
      if (!held.guard.HasEnded()) grown.push_back(std::move(held));
    }
    grown.push_back(std::move(target));
    const auto gone = std::exchange(targets, std::move(grown));
  }

  std::shared_ptr<std::vector<Target>> _targets;
};

}  // namespace Engine
