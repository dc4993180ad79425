/*
 * Events that tell listeners about a feature's toggle, its end and its tutorial steps; they only
 * carry data.
 */
#pragma once

#include <memory>

#include "Core/Events/IVSLEventsService.h"

namespace Vostrel {

struct FeatureToggleData;

struct VSLOnFeatureToggledEvent : IVSLEvent {
  explicit VSLOnFeatureToggledEvent(std::shared_ptr<const Vostrel::FeatureToggleData> data) : FeatureToggleData(std::move(data)) {}
  // The member hides the type of the same name inside this struct, hence the qualified
  // Vostrel::FeatureToggleData. The forward declaration is enough for a shared_ptr.
  std::shared_ptr<const Vostrel::FeatureToggleData> FeatureToggleData;
};

struct VSLOnFeatureEndedEvent : IVSLEvent {
  explicit VSLOnFeatureEndedEvent(std::string featureName) : FeatureName(std::move(featureName)) {}
  std::string FeatureName;
};

// A step of a feature's tutorial has begun.
struct VSLOnFeatureFTUEStepEvent : IVSLEvent {
  VSLOnFeatureFTUEStepEvent(std::string feature, std::int32_t step) : Feature(std::move(feature)), Step(step) {}
  std::string Feature;
  std::int32_t Step;
};

}  // namespace Vostrel
