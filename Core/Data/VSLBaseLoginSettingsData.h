#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// Whether a way to log in is offered.
struct VSLBaseLoginSettingsData {
  bool IsEnabled = false;
  static void Describe(Description<VSLBaseLoginSettingsData>& d);
};

}  // namespace Vostrel
