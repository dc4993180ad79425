/*
 * Builds services, keeps them in the order they were built and maps each one that came up under
 * its interfaces. Lookups and the injection of fields read that map, so a service finds only those
 * that reported enabled before it asked. Names of services that didn't come up are kept apart, so
 * that their absence isn't reported at each lookup.
 */
#include "Core/Services/VSLServiceLocator.h"

#include "Core/Base/VSLLogger.h"

namespace Vostrel {

VSLServiceLocator* VSLServiceLocator::_instance = nullptr;

VSLServiceLocator::VSLServiceLocator() {
  ++_program;
  // The first locator stays the current one; a second is logged and never becomes the instance.
  if (_instance) {
    VSLLogger::LogException("VSLServiceLocator already exists");
  } else {
    _instance = this;
  }
}

VSLServiceLocator::~VSLServiceLocator() {
  // Services end in reverse order, as each may still use those that were there before it.
  while (!_built.empty()) {
    VSLLogger::Log(_built.back()->Name() + " destructor");
    // Guarded one by one, so that a service that throws while ending doesn't keep the others from
    // ending. It leaves the list only after that.
    Guarded([&] { _built.back()->Dispose(); });
    _built.pop_back();
  }
  if (_instance == this) _instance = nullptr;
}

void VSLServiceLocator::Register(const VSLServiceType& type, std::function<void(bool)> registered) {
  VSLLogger::Log("Registering " + type.name);
  // Shared by all copies of the report function, so the first report counts and later ones are
  // ignored, whether they come during Begin or long after it.
  const auto hasReported = std::make_shared<bool>(false);
  const auto report = [this, registered = std::move(registered), hasReported, name = type.name](VSLBaseService* service, bool enabled) {
    if (std::exchange(*hasReported, true)) return;
    VSLLogger::Log(name + " loaded");
    if (enabled) {
      Map(*service);
    } else {
      // Stored as the interface's name without its namespace, the form IsDisabled looks up:
      // VSLPopupService is kept as IVSLPopupService.
      _disabled.insert("I" + name);
      VSLLogger::LogWarning("[" + name + " is disabled and was not added to '_services']");
    }
    registered(enabled);
  };
  VSLBaseService* service = nullptr;
  const bool started = Guarded([&] {
    // The pointer is set before Begin runs, so that a service that throws there can still be
    // retired below. It stays null if creating the service is what failed.
    service = _built.emplace_back(type.create()).get();
    service->Begin(type.name, [report](VSLBaseService& one, bool enabled) { report(&one, enabled); });
  });
  // A service that had reported before it threw keeps that result. One that returned without a
  // report may still give it later.
  if (started || *hasReported) return;
  VSLLogger::LogError(type.name + " failed to start");
  if (service) service->Retire();  // ends the service's listeners and waits
  report(nullptr, false);
}

void VSLServiceLocator::Map(VSLBaseService& service) {
  VSLLogger::Log(service.Name() + " is enabled");
  const auto& base = TypeOf<IVSLBaseService>();
  for (const auto* interface : TypeOf(service).AllInterfaces()) {
    // The common base is skipped because every service has it, and interfaces that don't derive
    // from it aren't services.
    if (interface == &base || !interface->Is(base)) continue;
    VSLLogger::Log(service.Name() + " is assignable from " + std::string(interface->name));
    // If two services share an interface, the first to come up keeps it. The cast pointer is
    // stored too, as an interface may lie at another address within the object than the object
    // itself.
    _services.try_emplace(interface, &service, interface->cast(&service));
  }
}

Object* VSLServiceLocator::GetCachedService(const TypeInfo& interface) const {
  const auto found = _services.find(&interface);
  if (found != _services.end()) return found->second.service;
  if (!IsDisabled(interface.name)) ReportMissing(interface.name);
  return nullptr;
}

bool VSLServiceLocator::IsDisabled(std::string_view interface) const {
  // Cuts off the namespace: in "Vostrel::IVSLPopupService" the last colon is at 8, so the name is
  // taken from 9. Without a colon, rfind gives npos, adding 1 wraps to 0 and the whole name is
  // used.
  return _disabled.contains(std::string(interface.substr(interface.rfind(':') + 1)));
}

void VSLServiceLocator::ReportMissing(std::string_view interface) {
  VSLLogger::LogException("Service of type " + std::string(interface) + " is not registered.");
}

void InitializeServices(Object& object) {
  const auto& type = TypeOf(object);
  void* start = type.cast ? type.cast(&object) : nullptr;
  type.ForEachField(start, [](const FieldInfo& field, void* owner) {
    // A field that already has a value is left alone, so injecting twice does no harm and a
    // service set by hand stays.
    if (!field.marks.injected || field.type->object(field.In(owner))) return;
    const auto& interface = field.type->record();
    if (const auto* locator = VSLServiceLocator::Instance()) {
      field.type->assign(field.In(owner), locator->GetCachedService(interface));
    } else {
      VSLServiceLocator::ReportMissing(interface.name);
    }
  });
}

}  // namespace Vostrel
