/*
 * Keeps the last known state of each feature and announces every change of it as an event. States
 * come with the login, as pushes over the socket and as answers to requests made when a table is
 * joined or sat out, and they all pass through Apply, which drops the ones that change nothing.
 * SetFeatureToggle changes a state locally and raises the same event. Logging out empties the map.
 */
#include "Core/Services/VSLFeaturesToggleService.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Events/VSLFeatureEvents.h"
#include "Core/Events/VSLTableEvents.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Services/IVSLDynamicActionsService.h"
#include "Core/Services/IVSLFeaturesToggleService.h"

namespace Vostrel {
namespace {

const std::string API_GET_FEATURES_TOGGLE = "features_toggle";

const char* NameOf(FeatureState state) {
  return state == FeatureState::Locked ? "Locked" : state == FeatureState::Enabled ? "Enabled" : "Disabled";
}

}  // namespace

FIELDS(VSLFeatureToggleResponse, &T::features)

void VSLFeaturesToggleService::Describe(Description<VSLFeaturesToggleService>& d) {
  d.Base<VSLBaseService>().Implements<IVSLFeaturesToggleService>();
  d.Injected<&VSLFeaturesToggleService::_eventsService, &VSLFeaturesToggleService::_socketIOService>();
}

FIELDS(FeatureToggleData, &T::type, &T::state, &T::unlock_level)

void VSLDynamicActionData::Describe(Description<VSLDynamicActionData>& d) {
  d.Wire<&VSLDynamicActionData::ActionParameters>("actions_data");
  d.Wire<&VSLDynamicActionData::ActionType>("action_type");
  d.Wire<&VSLDynamicActionData::IsReversible>("is_reversible");
}

// Any text other than "enabled" and "locked", an empty one included, counts as Disabled, so an
// unfamiliar state turns a feature off.
FeatureState ToFeatureState(std::string_view text) {
  if (text == "enabled") return FeatureState::Enabled;
  return text == "locked" ? FeatureState::Locked : FeatureState::Disabled;
}

std::string ToFeatureStateString(FeatureState state) {
  if (state == FeatureState::Enabled) return "enabled";
  return state == FeatureState::Locked ? "locked" : "disabled";
}

void VSLFeaturesToggleService::Start() {
  using Self = VSLFeaturesToggleService;
  _eventsService->AddEventListener<VSLOnJoinTableEvent>(this, &Self::RequestToggles);
  _eventsService->AddEventListener<VSLOnSitoutEvent>(this, &Self::RequestToggles);
  _eventsService->AddEventListener<VSLOnUserLogOutEvent>(this, &Self::Forget);
  // The toggles are known before the features themselves hear of the login.
  _eventsService->AddEventListener(this, &Self::OnUserLoggedIn, 0);
  // The locator makes the service available and the loader starts the next one inside this call,
  // so the listeners are added before it.
  Report(true);
}

void VSLFeaturesToggleService::OnUserLoggedIn(const VSLOnUserLoggedInEvent& event) {
  // Without a socket service there are no pushes, and the features that came with the login still
  // apply.
  if (_socketIOService) {
    // The connection may still have the listener of the last login.
    _socketIOService->Off(API_GET_FEATURES_TOGGLE);
    _socketIOService->On<VSLFeatureToggleResponse>(API_GET_FEATURES_TOGGLE,
                                                   [self = Ref(this)](const auto& response) { self->Apply(response.features); });
  }
  Apply(event.Features);
}

// The listener for pushed toggles takes the answer too. If it is lost, the next table asks again.
void VSLFeaturesToggleService::RequestToggles() {
  const auto lost = [](const VSLServerMessageError& error) { VSLLogger::Log(error.ToString()); };
  ServerCommunicationService::Instance()->SendMessage(std::make_shared<VSLServerMessage<VSLFeatureToggleResponse>>(
                                                          API_GET_FEATURES_TOGGLE, Callback<const VSLFeatureToggleResponse&>(), lost),
                                                      false);
}

// Types that aren't in the list keep their state, so a push may carry just the features that
// changed.
void VSLFeaturesToggleService::Apply(const std::vector<std::shared_ptr<FeatureToggleData>>& features) {
  for (const auto& feature : features) {
    if (!feature) {
      VSLLogger::LogException("FeatureToggle is null");
      continue;
    }
    // A type seen for the first time gets a null entry here, which counts as a change and is
    // filled below.
    auto& known = _featuresToggle[feature->type];
    // The texts are compared as they came. A repeated state raises no event, so listeners can take
    // each event as a change.
    if (known && known->state == feature->state) continue;
    VSLLogger::Log("Updating toggle statue for feature " + feature->type + " to " + feature->state);
    // Stored before the event is raised, so that a listener that asks for the feature already gets
    // the new state.
    known = feature;
    _eventsService->InvokeVSLEvent(VSLOnFeatureToggledEvent(feature));
  }
}

// Null means that nothing is known of the feature, which is not the same as Disabled. The data is
// shared with the map, so a later SetFeatureToggle shows in it.
std::shared_ptr<const FeatureToggleData> VSLFeaturesToggleService::GetFeatureData(const std::string& feature) const {
  const auto found = _featuresToggle.find(feature);
  return found == _featuresToggle.end() ? nullptr : found->second;
}

// The first feature in the list that has data decides alone, and those after it aren't looked at.
// If none has data the answer is true, but an empty list gives false. With "a" unknown and "b"
// locked, the list a, b gives false; with both unknown it gives true.
bool VSLFeaturesToggleService::IsFeaturesEnabled(const std::vector<std::string>& features) const {
  for (const auto& feature : features) {
    if (const auto data = GetFeatureData(feature)) return ToFeatureState(data->state) == FeatureState::Enabled;
  }
  return !features.empty();
}

// Works only on a feature that is already known and sends nothing to the server itself. The change
// lasts until a different state arrives: after "enabled" is set to Disabled here, the next
// "enabled" from the server differs from the stored text and is applied again.
void VSLFeaturesToggleService::SetFeatureToggle(const std::string& feature, FeatureState state) {
  if (feature.empty()) return VSLLogger::LogException("FeatureToggleType is null or empty");
  const auto found = _featuresToggle.find(feature);
  if (found == _featuresToggle.end()) {
    return VSLLogger::LogException("FeatureToggleType " + feature + " not found");
  }
  // This copy of the pointer keeps the data alive even if a listener of the event empties the map.
  const auto data = found->second;
  // Compared as states, not texts, so a feature with an unfamiliar text already counts as Disabled
  // and keeps that text.
  if (ToFeatureState(data->state) == state) {
    return VSLLogger::Log("FeatureToggleType " + feature + " already in state " + NameOf(state));
  }
  data->state = ToFeatureStateString(state);
  _eventsService->InvokeVSLEvent(VSLOnFeatureToggledEvent(data));
}

}  // namespace Vostrel
