#pragma once

#include "Engine/UI/Canvas.h"
#include "Engine/UI/Text.h"
#include "Features/Table/Hud/HudPanel.h"

namespace Vostrel {

// Offers the slot machine while the player waits for the next hand, and closes it when he has moves again.
class SlotButton : public HudPanel {
 public:
  static void Describe(Description<SlotButton>& d);

  void Draw(const HudState& state) override;
  void Hide() override;
  void OnUpdate() override;

 private:
  void OnSlotButtonClicked();
  void Open();

  Ref<Node> slotButtonPanel;
  Ref<Text> slotButtonLabel;
  Ref<Group> aside;  // is hidden while the machine would half cover it
  bool _isMachineOpen = false;
  double _nextReport = 0;
};

}  // namespace Vostrel
