#pragma once

#include "Engine/UI/Text.h"
#include "Features/Reelvane/SlotConfiguration.h"
#include "Features/Table/Hud/HudPanel.h"

namespace Vostrel {

// Where other features show themselves at the table: a bar for missions at the top. They are told with every state of
// the table; icons stand in the EventTray.
class FeaturePlaces : public HudPanel {
 public:
  static void Describe(Description<FeaturePlaces>& d);
  static Ref<FeaturePlaces> Instance() { return _instance; }

  Ref<Node> _missionRoot;

  void Draw(const HudState& state) override;
  void OnCreated() override { _instance = this; }

 private:
  static inline Ref<FeaturePlaces> _instance;
};

// The slot machine, for who waits for the next hand.
class SlotButton : public HudPanel {
 public:
  static void Describe(Description<SlotButton>& d);
  static bool IsOffered(const HudState& state, const SlotConfiguration& slots, std::int32_t tableId);

  void Draw(const HudState& state) override;
  void Hide() override { slotButtonPanel->SetActive(false); }

 private:
  void OnSlotButtonClicked();

  Ref<Node> slotButtonPanel;
  Ref<Text> slotButtonLabel;
};

}  // namespace Vostrel
