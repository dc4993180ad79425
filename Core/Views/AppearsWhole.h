#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Component.h"

namespace Vostrel {

// Keeps its Group out of sight until all pictures have been read, so that none of its parts comes before the others.
class AppearsWhole : public Component {
 public:
  static void Describe(Description<AppearsWhole>& d);
  void OnStart() override;

 private:
  Routine Appear();
};

}  // namespace Vostrel
