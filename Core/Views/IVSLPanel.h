#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// A part of a screen that opens and closes, such as the information on a popup.
class IVSLPanel {
 public:
  virtual ~IVSLPanel() = default;
  virtual void Init() = 0;
  virtual void TryShow() = 0;
  virtual void Hide(bool instantly) = 0;
};

}  // namespace Vostrel
