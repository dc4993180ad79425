#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// The base of what the server tells about a feature.
struct VSLEnabledBase {
  bool enabled = false;
  static void Describe(Description<VSLEnabledBase>& d);
};

}  // namespace Vostrel
