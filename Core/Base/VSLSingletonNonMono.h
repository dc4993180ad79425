#pragma once

#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Loop/MainThread.h"

namespace Vostrel {

// A plain object with one instance, made when first asked for. Its injected fields are filled before Init, with the
// services that are there at that moment. When the program starts anew, with other services, so does the object.
template <class T>
class VSLSingletonNonMono : public Object {
 public:
  static Ref<T> Instance() {
    if (_instance && _program != VSLServiceLocator::Program()) Reset();
    if (!_instance) {
      _program = VSLServiceLocator::Program();
      TypeOf<T>();
      _instance = new T();
      InitializeServices(*_instance);
      _instance->Init();
    }
    return _instance;
  }

  // Makes the next Instance a new one. The old one may be the caller, so it is only destroyed in the next frame.
  static void Reset() {
    if (T* old = std::exchange(_instance, nullptr)) {
      PostToMainThread([kept = std::shared_ptr<T>(old)] {});
    }
  }

 protected:
  virtual void Init() {}

 private:
  static inline T* _instance = nullptr;
  static inline std::size_t _program = 0;
};

}  // namespace Vostrel
