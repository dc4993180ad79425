#pragma once

#include "Engine/Base/Callback.h"
#include "Engine/Data/Serializer.h"

namespace Engine {

// The way to outside software: calls by name ("store.buy") with named arguments. A phone has one that reaches its
// libraries; everywhere else it is the StandIn.
class KitBridge {
 public:
  virtual ~KitBridge() = default;
  virtual Json Get(const std::string& call, const JsonObject& arguments) = 0;
  // The answer comes on the main thread, a frame later at the earliest.
  virtual void Ask(const std::string& call, JsonObject arguments, std::function<void(const Json&)> answer) = 0;

  static KitBridge& Current();
  // Sets the bridge and returns the previous one. The kits start anew: nobody listens to them yet, and no login is known.
  static KitBridge* Use(KitBridge* bridge);
};

// Runs a function in the next frame.
void Later(std::function<void()> function);

// Base of the kits, which give the calls their types.
class Kit {
 public:
  explicit Kit(std::string name) : _name(std::move(name)) {}
  Kit(const Kit&) = delete;
  Kit& operator=(const Kit&) = delete;

  // Raises an event that came from outside, such as "push.clicked".
  static void Raise(const std::string& event, const Json& data);

 protected:
  void Tell(std::string_view call, JsonObject arguments = {}) const {
    KitBridge::Current().Ask(Named(call), std::move(arguments), [](const Json&) {});
  }
  template <class R>
  R Get(std::string_view call, const JsonObject& arguments = {}) const {
    return Read<R>(KitBridge::Current().Get(Named(call), arguments));
  }
  template <class R, class F>
  void Ask(std::string_view call, JsonObject arguments, F answer) const {
    KitBridge::Current().Ask(Named(call), std::move(arguments),
                             [answer = std::move(answer), alive = std::weak_ptr(_alive)](const Json& json) {
                               if (!alive.expired()) answer(Read<R>(json));
                             });
  }
  // Sends the kit's events to a callback, which takes their data.
  template <class V>
  void Connect(std::string_view event, const Callback<V>& callback) const {
    Listen(Named(event), [&callback](const Json& data) { callback.SafeInvoke(Read<std::remove_cvref_t<V>>(data)); });
  }

  template <class V>
  static Json Write(const V& value) {
    return FieldNameJson().Write(value);
  }

 private:
  template <class R>
  static R Read(const Json& json) {
    R result{};
    FieldNameJson().ReadJson(json, result);
    return result;
  }
  static void Listen(const std::string& event, std::function<void(const Json&)> listener);
  std::string Named(std::string_view call) const { return _name + "." + std::string(call); }

  std::string _name;
  std::shared_ptr<bool> _alive = std::make_shared<bool>();
};

}  // namespace Engine
