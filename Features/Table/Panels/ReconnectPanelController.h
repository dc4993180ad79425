#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Animator.h"

namespace Vostrel {

// Tells that the connection is being sought; it turns as long as it is shown.
class ReconnectPanelController : public Component {
 public:
  static void Describe(Description<ReconnectPanelController>& d);
  void OnEnabled() override { spinner->SetBool("isLoading", true); }

 private:
  Ref<Animator> spinner;
};

}  // namespace Vostrel
