#pragma once

#include "Core/Base/VSLBaseMono.h"

namespace Vostrel {

// Tells analytics that a component was shown or used, by the names that its template gives: of the feature and of the
// impression, which may be the same. Without names nothing is told.
inline void ReportImpression(VSLBaseMono& component, const std::string& action = "open", bool isView = true) {
  const auto& names = component.analyticsArgs;
  if (!names.empty()) component.InvokeImpressionEvent(names[names.size() > 1 ? 1 : 0], action, isView);
}

}  // namespace Vostrel
