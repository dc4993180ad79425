#pragma once

#include "Features/Table/Hud/HudPanel.h"

namespace Vostrel {

// Tells other features of every state of the table. Its template has the places for their views.
class FeaturePlaces : public HudPanel {
 public:
  static void Describe(Description<FeaturePlaces>& d);
  void Draw(const HudState& state) override;
};

}  // namespace Vostrel
