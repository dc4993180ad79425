#include "Core/Services/VSLPhysicalFeedbackService.h"

#include "Engine/Data/Format.h"

namespace Vostrel {

FIELDS(VSLHapticFeedbackData, &T::Intensitiy, &T::Sharpness, &T::IsRumble)

void VSLPhysicalFeedbackService::Describe(Description<VSLPhysicalFeedbackService>& d) {
  d.Base<VSLBaseService>().Implements<IVSLPhysicalFeedbackService>();
}

std::string VSLHapticFeedbackData::ToString() const {
  return Format("Intensity: {0}, Sharpness: {1}, IsRumble: {2}", Intensitiy, Sharpness, IsRumble);
}

}  // namespace Vostrel
