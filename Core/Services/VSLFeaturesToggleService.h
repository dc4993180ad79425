/*
 * Declares the store of feature states and the shape of the server's message that fills it. Other
 * services read it through the interface, while its contents change through the private event
 * handlers and SetFeatureToggle.
 */
#pragma once

#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Server/IVSLSocketIOService.h"
#include "Core/Services/IVSLFeaturesToggleService.h"
#include "Core/Services/VSLBaseService.h"

namespace Vostrel {

// Serves both for toggles the server pushes and for the answer to a request. An entry may be null,
// which Apply logs and passes over.
struct VSLFeatureToggleResponse {
  std::vector<std::shared_ptr<FeatureToggleData>> features;
  static void Describe(Description<VSLFeatureToggleResponse>& d);
};

class VSLFeaturesToggleService : public VSLBaseService, public IVSLFeaturesToggleService {
 public:
  static void Describe(Description<VSLFeaturesToggleService>& d);

  std::shared_ptr<const FeatureToggleData> GetFeatureData(const std::string& feature) const override;
  bool IsFeaturesEnabled(const std::vector<std::string>& features) const override;
  void SetFeatureToggle(const std::string& feature, FeatureState state) override;

 protected:
  void Start() override;

 private:
  void OnUserLoggedIn(const VSLOnUserLoggedInEvent& event);
  void Forget() { _featuresToggle.clear(); }
  void RequestToggles();
  void Apply(const std::vector<std::shared_ptr<FeatureToggleData>>& features);

  Ref<IVSLEventsService> _eventsService;
  Ref<IVSLSocketIOService> _socketIOService;
  // Keyed by the feature's type, with the state kept as the server's text. It is empty before the
  // first login and after a logout.
  std::unordered_map<std::string, std::shared_ptr<FeatureToggleData>> _featuresToggle;
};

}  // namespace Vostrel
