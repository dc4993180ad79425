#pragma once

#include "Core/Services/VSLBaseService.h"

namespace Vostrel {

struct VSLHapticFeedbackData {
  float Intensitiy = 0, Sharpness = 0;
  bool IsRumble = false;  // a rumble rather than a tap

  static void Describe(Description<VSLHapticFeedbackData>& d);
  std::string ToString() const;
};

class IVSLPhysicalFeedbackService : public virtual IVSLBaseService {
 public:
  virtual void PerformHapticFeedback(const VSLHapticFeedbackData& feedback) = 0;
};

// Takes requests for vibration, though no device vibrates yet.
class VSLPhysicalFeedbackService : public VSLBaseService, public IVSLPhysicalFeedbackService {
 public:
  static void Describe(Description<VSLPhysicalFeedbackService>& d);
  void PerformHapticFeedback(const VSLHapticFeedbackData&) override {}

 protected:
  void Start() override { OnInitComplete(); }
};

}  // namespace Vostrel
