#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Loop/Task.h"

namespace Vostrel {

// What code asks for by GetService<IVSLPopupService>(). Every service interface derives from this one:
//
//   class IVSLPopupService : public virtual IVSLBaseService { ... };
class IVSLBaseService {
 public:
  virtual ~IVSLBaseService() = default;

  // Reports in the next frame that the service has come up.
  virtual Task<> OnInitComplete() = 0;
  virtual void ReleaseService(const Callback<>& released = {}) = 0;
  virtual bool IsInit() const = 0;
  virtual bool IsReady() const = 0;

  // Tells the locator which of a class's interfaces are services.
  template <class T>
  static void FillHooks(T*, TypeInfo& info) {
    if constexpr (!std::is_same_v<T, IVSLBaseService>) info.interfaces.push_back(&TypeOf<IVSLBaseService>());
  }
};

}  // namespace Vostrel
