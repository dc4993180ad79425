#include "Core/Services/VSLPhysicalFeedbackService.h"

#include "Engine/Data/Format.h"

namespace Vostrel {

std::string VSLHapticFeedbackData::ToString() const {
  return Format("Intensity: {0}, Sharpness: {1}, IsRumble: {2}", Intensitiy, Sharpness, IsRumble);
}

}  // namespace Vostrel
