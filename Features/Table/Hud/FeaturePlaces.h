#pragma once

#include "Engine/UI/Canvas.h"
#include "Engine/UI/Text.h"
#include "Features/Reelvane/SlotConfiguration.h"
#include "Features/Table/Hud/HudPanel.h"

namespace Vostrel {

// Tells other features of every state of the table. They have their places in its template, icons in the EventTray.
class FeaturePlaces : public HudPanel {
 public:
  static void Describe(Description<FeaturePlaces>& d);
  void Draw(const HudState& state) override;
};

// The slot machine, for who waits for the next hand.
class SlotButton : public HudPanel {
 public:
  static void Describe(Description<SlotButton>& d);
  static bool IsOffered(const HudState& state, const SlotConfiguration& slots, std::int32_t tableId);

  void Draw(const HudState& state) override;
  void Hide() override;
  void OnUpdate() override;

 private:
  void OnSlotButtonClicked();
  static void CloseSlots();

  Ref<Node> slotButtonPanel;
  Ref<Text> slotButtonLabel;
  Ref<Group> aside;  // what the machine would half cover
  bool _isMachineOpen = false;
  double _nextReport = 0;
};

}  // namespace Vostrel
