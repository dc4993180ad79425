/*
 * Brings up the services in two rounds, one at boot and one at the first login, each strictly one
 * after another. The report of a service, good or bad, starts the next, and an empty queue runs
 * the round's completion callback. The host component owns the locator and lives on a node that
 * survives scene changes.
 */
#include "Core/Services/VSLServicesLoader.h"

#include <deque>

#include "Core/Base/VSLLogger.h"
#include "Core/Base/VSLStaticMono.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Events/VSLPlayerEvents.h"

namespace Vostrel {
namespace {

const Registered<VSLServicesLoader> registered;

// Owns the services for as long as the program runs.
class ServicesHost : public Component {
 public:
  void LoadAtBoot(VSLServiceTable services, Callback<> loaded) {
    _services.assign(services.atBoot.begin(), services.atBoot.end());
    _afterLogin = std::move(services.afterLogin);
    _onCompleteLoadAction = std::move(loaded);
    // The login is listened for only when the boot round has ended, so the second round can't
    // start in the middle of the first. The events service must have come up by then.
    _onCompleteLoadAction.Add([this] { _eventsService->AddEventListener(this, &ServicesHost::OnUserLoggedIn); });
    InitNextService();
  }

 private:
  // A service that never reports stops the round here, as nothing else moves the queue on.
  void InitNextService() {
    if (_services.empty()) return _onCompleteLoadAction.SafeInvoke();
    const auto next = std::move(_services.front());
    _services.pop_front();
    VSLLogger::Log("InitNextService " + next.name);
    _serviceLocator.Register(next, [this, name = next.name](bool enabled) {
      // Guarded so that a listener that throws can't keep the next service from starting.
      if (enabled) Guarded([&] { OnServiceLoaded(name); });
      InitNextService();
    });
  }

  void OnServiceLoaded(const std::string& name) {
    // The events service is itself one of those loaded, so services that come up before it aren't
    // announced.
    if (!_eventsService) _eventsService = GetService<IVSLEventsService>();
    if (_eventsService) _eventsService->InvokeVSLEvent(VSLOnServiceLoadedEvent(name));
  }

  void OnUserLoggedIn(const VSLOnUserLoggedInEvent&) {
    // Later logins must not build the second round of services again.
    _eventsService->RemoveEventListener(this, &ServicesHost::OnUserLoggedIn);
    // Replaces the boot callback, which would otherwise run a second time at the end of this
    // round.
    _onCompleteLoadAction = [this] { _serviceLocator.IsFinishedLoadingFeatures = true; };
    VSLLogger::Log("FeaturesLoad");
    _services.assign(_afterLogin.begin(), _afterLogin.end());
    InitNextService();
  }

  // Declared first and so destroyed last, after the other members.
  VSLServiceLocator _serviceLocator;
  std::deque<VSLServiceType> _services;
  std::vector<VSLServiceType> _afterLogin;
  Callback<> _onCompleteLoadAction;
  Ref<IVSLEventsService> _eventsService;
};

}  // namespace

void VSLServicesLoader::Describe(Description<VSLServicesLoader>& d) { d.Base<Component>(); }

void VSLServicesLoader::InitialServicesLoad(Callback<> loaded) {
  VSLLogger::TakeEngineReports();
  VSLLogger::Log("InitialLoad");
  Node& host = Node::New("VSLStaticMono");
  host.Add<VSLStaticMono>();
  World::SurviveScenes(host);
  VSLLogger::Log("CreateStaticMono Done");
  host.Add<ServicesHost>().LoadAtBoot(services, std::move(loaded));
}

}  // namespace Vostrel
