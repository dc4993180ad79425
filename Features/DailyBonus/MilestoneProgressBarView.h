#pragma once

#include "App/Flights/GiftOpenEffectDisplay.h"
#include "Core/Items/VSLRewardToolTip.h"
#include "Features/DailyBonus/DailyBonusSettings.h"

namespace Vostrel {

// The bar over all tiers, with a gift at the end of each. A tap on a gift shows what is in it.
class MilestoneProgressBarView : public Component {
 public:
  void Initialize(const DailyBonusSettings& settings);
  Vector3 FillEnd() const { return fillEndPoint->Position(); }
  Routine Fill();  // up to today
  Routine Empty();
  Routine OpenGift(std::vector<VSLItemBaseData> rewards, Ref<Node> over);
  static void Describe(Description<MilestoneProgressBarView>& d);

 private:
  Routine FillTo(float part, float seconds, Ease ease);
  float WidthAt(float part) const;
  void OnMilestoneClicked(std::size_t tier);
  void PutTooltipOver(const Node& icon);

  Ref<Node> milestoneIconContainer, milestoneIcon;  // the icon is copied for each tier
  Ref<Node> fillRect, fillEndPoint;
  Ref<VSLRewardToolTip> tooltip;
  Ref<Node> tooltipTip;  // points at the gift
  float tooltipRoom = 1040;
  Ref<DailyBonusGiftOpenEffectDisplay> giftOpenEffect;

  std::vector<Ref<Node>> _icons;
  std::vector<MilestoneData> _tiers;
  std::size_t _tier = 0, _explained = 0;  // today's tier, and the one whose tooltip was opened last
  float _today = 0;                       // the fill after today
};

}  // namespace Vostrel
