/*
 * Runs a service's life: Begin stores the completion callback and calls Start, from which a
 * service reports success, standby or failure through Report. SetReady is a separate, later step,
 * and Dispose undoes both states.
 */
#include "Core/Services/VSLBaseService.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {

void VSLBaseService::Describe(Description<VSLBaseService>& d) { d.Plain(); }

void VSLBaseService::Begin(std::string name, Completion onCompleteLoad) {
  _name = std::move(name);
  VSLLogger::Log(_name + " constructor");
  _onCompleteLoadAction = std::move(onCompleteLoad);
  InitializeServices(*this);
  Start();
}

void VSLBaseService::Report(bool enabled) {
  // Calls a copy, because the action may lead to Dispose, which clears the member.
  if (const auto action = _onCompleteLoadAction) action(*this, enabled);
}

Task<> VSLBaseService::OnInitComplete() {
  co_await EndWith(this);
  // Start may call this from within Begin; the wait lets Begin return before the report.
  co_await NextFrame();
  _isInit = true;
  Report(true);
  VSLLogger::Log(_name + " OnInitComplete");
}

void VSLBaseService::OnInitFailed() {
  Report(false);
  VSLLogger::Log(_name + " OnInitFailed");
}

Task<> VSLBaseService::SetServiceStandby() {
  co_await EndWith(this);
  co_await NextFrame();
  // Reports success but leaves _isInit false, unlike OnInitComplete.
  Report(true);
}

void VSLBaseService::SetReady() {
  _isReady = true;
  // Emptied before the call, so each listener runs once even if SetReady is called again.
  std::exchange(OnReady, {})();
  VSLLogger::Log(_name + " SetReady");
}

void VSLBaseService::Dispose() {
  _onCompleteLoadAction = nullptr;
  _isInit = _isReady = false;
  RemoveListeners();
  VSLLogger::Log(_name + " Dispose");
}

void VSLBaseService::ReleaseService(const Callback<>& released) {
  Dispose();
  released();
  VSLLogger::Log(_name + " ReleaseService");
}

void VSLBaseService::AddListeners() { VSLLogger::Log(_name + " AddListeners"); }
void VSLBaseService::RemoveListeners() { VSLLogger::Log(_name + " RemoveListeners"); }

}  // namespace Vostrel
