#pragma once

#include "Core/Services/IVSLBaseService.h"

namespace Vostrel {

// The base of all services. The locator builds a service, fills its injected fields and then calls Start, where the
// service sets itself up and reports, once, whether it has come up: OnInitComplete, SetServiceStandby or
// OnInitFailed, there or later. Only services that came up can be found by others.
class VSLBaseService : public Object, public virtual IVSLBaseService {
 public:
  using Completion = std::function<void(VSLBaseService& service, bool enabled)>;

  static void Describe(Description<VSLBaseService>& d);
  template <class T>
  static void FillHooks(T* none, TypeInfo& info) {
    IVSLBaseService::FillHooks(none, info);
    DescribeAsBase<T>(info);
  }

  // Injects and starts the service; the locator calls it.
  void Begin(std::string name, Completion onCompleteLoad);
  const std::string& Name() const { return _name; }

  Task<> OnInitComplete() override;
  void ReleaseService(const Callback<>& released = {}) override;
  virtual void Dispose();
  bool IsInit() const override { return _isInit; }
  bool IsReady() const override { return _isReady; }

 protected:
  virtual void Start() = 0;

  void OnInitFailed();
  // Reports enabled in the next frame, though the service will come up only when its feature turns on.
  virtual Task<> SetServiceStandby();
  // Runs and forgets what was added to OnReady.
  virtual void SetReady();
  virtual void AddListeners();
  virtual void RemoveListeners();
  // Tells the locator at once whether the service is enabled.
  void Report(bool enabled);

  Callback<> OnReady;
  bool _isInit = false, _isReady = false;

 private:
  std::string _name;
  Completion _onCompleteLoadAction;
};

}  // namespace Vostrel
