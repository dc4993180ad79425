#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Data/Format.h"

namespace Vostrel {

// Shows a value as text.
class IVSLTextSetter {
 public:
  virtual ~IVSLTextSetter() = default;
  virtual void SetText(const Boxed& value, bool useDelay = false, const CustomFormatter* formatProvider = nullptr) = 0;
};

}  // namespace Vostrel
