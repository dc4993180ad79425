#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// Switches its node off once that has woken, until it is needed.
class DeactivateOnStart : public Component {
 public:
  static void Describe(Description<DeactivateOnStart>& d);
  void OnStart() override { GetNode().SetActive(false); }
};

}  // namespace Vostrel
