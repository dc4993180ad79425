#pragma once

#include "Core/Services/IVSLBaseService.h"
#include "Engine/Base/Json.h"

namespace Vostrel {

// The game's socket for features with messages of their own.
class IVSLSocketIOService : public virtual IVSLBaseService {
 public:
  // Calls back with every message of that name, or only with the next one, read as a T. Only a signed-in player is told.
  template <class T>
  void On(const std::string& eventName, std::function<void(const T&)> callback, bool once = false) {
    Listen(
        eventName, ValueTypeOf<T>(), [callback = std::move(callback)](const void* message) { callback(*static_cast<const T*>(message)); },
        once);
  }
  // Removes all listeners of that name, whoever added them.
  virtual void Off(const std::string& eventName) = 0;
  virtual void Send(const std::string& eventName, const JsonObject& parameters) = 0;

 protected:
  virtual void Listen(const std::string& eventName, const ValueType& type, std::function<void(const void* message)> callback,
                      bool once) = 0;
};

}  // namespace Vostrel
