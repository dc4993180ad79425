#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// A tier's badge, dark unless it is the player's. A touch tells what the tier brings.
class VSLProfileVIPBadge : public VSLBaseMono {
 public:
  void SetTintedActive(bool isActive) { _tintedVIPBadge->SetActive(isActive); }
  void SetTooltipText(const std::string& text) { _tooltipText->text = text; }
  void OnClick() { StartRoutine(ShowTooltip()); }
  void OnDisabled() override { SetTooltipActive(false); }
  static void Describe(Description<VSLProfileVIPBadge>& d);

 private:
  Routine ShowTooltip();
  void SetTooltipActive(bool isActive) { _tooltip->SetActive(isActive); }

  Ref<Node> _tintedVIPBadge, _tooltip;
  Ref<Text> _tooltipText;
};

// The badges of all tiers, shown only to VIPs.
class VSLProfileVIPBadges : public VSLBaseMono {
 public:
  void SetVIPBadgesActive(bool isActive);
  static void Describe(Description<VSLProfileVIPBadges>& d);

 private:
  Ref<Node> vipHolder;
};

}  // namespace Vostrel
