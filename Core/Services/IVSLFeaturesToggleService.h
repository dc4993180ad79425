#pragma once

#include <memory>

#include "Core/Services/IVSLBaseService.h"

namespace Vostrel {

enum class FeatureState : std::int32_t { Disabled, Enabled, Locked };

// What the server says about one feature of this player.
struct FeatureToggleData {
  std::string type;   // "pachinko"
  std::string state;  // "disabled", "enabled", "locked"; anything else is disabled
  std::int64_t unlock_level = 0;

  static void Describe(Description<FeatureToggleData>& d);
};

FeatureState ToFeatureState(std::string_view text);
std::string ToFeatureStateString(FeatureState state);

class IVSLFeaturesToggleService : public virtual IVSLBaseService {
 public:
  // What is known of a feature; null when the server never named it.
  virtual std::shared_ptr<const FeatureToggleData> GetFeatureData(const std::string& feature) const = 0;
  // Whether the features are on: the first of them that the server named decides. When it named none, they are on.
  virtual bool IsFeaturesEnabled(const std::vector<std::string>& features) const = 0;
  // Switches a feature locally, as when its data turns out to be unusable.
  virtual void SetFeatureToggle(const std::string& feature, FeatureState state) = 0;
};

}  // namespace Vostrel
