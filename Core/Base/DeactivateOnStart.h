#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// For what only has to wake before it is needed.
class DeactivateOnStart : public Component {
 public:
  static void Describe(Description<DeactivateOnStart>& d);
  void OnStart() override { GetNode().SetActive(false); }
};

}  // namespace Vostrel
