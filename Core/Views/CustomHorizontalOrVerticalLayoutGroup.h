#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/UI/LayoutGroup.h"

namespace Vostrel {

// The base of the program's own rows and columns.
class CustomHorizontalOrVerticalLayoutGroup : public BoxLayout {
 public:
  static void Describe(Description<CustomHorizontalOrVerticalLayoutGroup>& d) { d.Base<BoxLayout>(); }
};

}  // namespace Vostrel
