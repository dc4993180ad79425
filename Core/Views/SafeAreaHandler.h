#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// Keeps a container clear of notches and rounded corners.
class SafeAreaHandler : public Component {
 public:
  void OnCreated() override;
  static void Describe(Description<SafeAreaHandler>& d);

  Ref<Node> containerToFit;
};

}  // namespace Vostrel
