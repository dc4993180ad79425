#pragma once

#include <memory>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "Core/Services/VSLBaseService.h"

namespace Vostrel {

// One service class of the program: its name and how to make one.
struct VSLServiceType {
  std::string name;
  std::unique_ptr<VSLBaseService> (*create)();
};

template <class S>
VSLServiceType ServiceType() {
  return {std::string(ShortTypeName<S>()), []() -> std::unique_ptr<VSLBaseService> {
            TypeOf<S>();  // so that injection finds the fields by the object alone
            return std::make_unique<S>();
          }};
}

// Builds the services, owns them and finds them by their interfaces.
class VSLServiceLocator {
 public:
  VSLServiceLocator();
  ~VSLServiceLocator();
  VSLServiceLocator(const VSLServiceLocator&) = delete;

  // The locator; null before the boot.
  static VSLServiceLocator* Instance() { return _instance; }
  // Counts the starts of the program in this process.
  static std::size_t Program() { return _program; }

  // Set once the services that need a player have all reported.
  bool IsFinishedLoadingFeatures = false;

  // `registered` is told, once, whether the service came up. One that throws counts as disabled.
  void Register(const VSLServiceType& type, std::function<void(bool enabled)> registered);

  // The service with an interface; none, with a report, when no such service has come up.
  template <class T>
  Ref<T> GetCachedService() const {
    const auto service = FindCachedService<T>();
    if (!service) ReportMissing(FullTypeName<T>());
    return service;
  }
  // Looks for a service without reporting a missing one, for callers that wait for it.
  template <class T>
  Ref<T> FindCachedService() const {
    const auto found = _services.find(&TypeOf<T>());
    return found == _services.end() ? nullptr : static_cast<T*>(found->second.asInterface);
  }
  Object* GetCachedService(const TypeInfo& interface) const;

  // Whether this build leaves a service out, in which case its absence isn't reported.
  bool IsDisabled(std::string_view interface) const;
  static void ReportMissing(std::string_view interface);

 private:
  struct Mapped {
    VSLBaseService* service;
    void* asInterface;
  };
  void Map(VSLBaseService& service);

  static VSLServiceLocator* _instance;
  static inline std::size_t _program = 0;
  std::vector<std::unique_ptr<VSLBaseService>> _built;
  std::unordered_map<const TypeInfo*, Mapped> _services;
  std::set<std::string> _disabled;  // by their interfaces
};

// GetService<IVSLPopupService>()->IsShowingPopups()
template <class T>
Ref<T> GetService() {
  if (const auto* locator = VSLServiceLocator::Instance()) return locator->GetCachedService<T>();
  VSLServiceLocator::ReportMissing(FullTypeName<T>());
  return {};
}

// A service by its interface, without a report when there is none, for callers that can do without it.
template <class T>
Ref<T> FindService() {
  const auto* locator = VSLServiceLocator::Instance();
  return locator ? locator->FindCachedService<T>() : Ref<T>();
}

// Fills the object's injected fields that are still none: d.Injected<&Card::_eventsService>() in its Describe.
void InitializeServices(Object& object);

}  // namespace Vostrel
