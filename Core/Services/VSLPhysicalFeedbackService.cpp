/*
 * Maps the haptic feedback data to its wire keys and to a line of text, and describes the service
 * to the type system. The wire keys are strings of their own, so renaming a member doesn't change
 * the message.
 */
#include "Core/Services/VSLPhysicalFeedbackService.h"

#include "Engine/Data/Format.h"

namespace Vostrel {

void VSLHapticFeedbackData::Describe(Description<VSLHapticFeedbackData>& d) {
  using T = VSLHapticFeedbackData;
  d.Wire<&T::Intensitiy>("intensity").Wire<&T::Sharpness>("sharpness").Wire<&T::IsRumble>("is_rumble");
}

void VSLPhysicalFeedbackService::Describe(Description<VSLPhysicalFeedbackService>& d) {
  d.Base<VSLBaseService>().Implements<IVSLPhysicalFeedbackService>();
}

std::string VSLHapticFeedbackData::ToString() const {
  return Format("Intensity: {0}, Sharpness: {1}, IsRumble: {2}", Intensitiy, Sharpness, IsRumble);
}

}  // namespace Vostrel
