#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/UI/Button.h"

namespace Vostrel {

// Takes the player to any table.
class QuickJoinButtonView : public Component {
 public:
  void SetInteractable(bool isInteractable) { _button->interactable = isInteractable; }
  void OnQuickJoinButtonClicked();
  static void Describe(Description<QuickJoinButtonView>& d);

 private:
  Ref<Button> _button;
};

}  // namespace Vostrel
