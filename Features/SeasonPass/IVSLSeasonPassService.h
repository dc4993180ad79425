#pragma once

#include "Core/Economy/VSLAfterPurchaseData.h"
#include "Core/Services/IVSLBaseService.h"
#include "Core/Views/VSLSpriteOverrides.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// The track of milestones, in the place that the missions' popup has for it.
class IVSLSeasonPassTab {
 public:
  virtual ~IVSLSeasonPassTab() = default;
  virtual void InitTab() = 0;
  virtual Node& TabNode() const = 0;
  virtual void OnTabFocusChanged(bool isFocused) = 0;
  virtual void ClearAllTooltips() = 0;
  virtual Routine ShowSliderProgressAsync(std::int32_t milestone, bool isMystery, bool isFtue) = 0;
};

// A season of milestones, reached with the tokens that missions give. Without a season every number is 0, and the
// missions do without it.
class IVSLSeasonPassService : public virtual IVSLBaseService {
 public:
  // Ends when it is known whether there is a season, at the latest after some seconds.
  virtual Task<> InitSeason() = 0;
  virtual void CheckIfSeasonEnded() = 0;  // shows what the last one brought
  virtual bool IsEnabled() const = 0;
  virtual bool HasPass() const = 0;
  virtual std::int32_t GetIndicatorCount() const = 0;  // 1 when there are prizes to collect

  // ---- For the bar over the missions
  virtual std::int32_t GetMilestoneCount() const = 0;  // without the mysterious ones
  virtual std::int32_t GetCurrentMilestoneIndex() const = 0;
  virtual std::int32_t GetPreviousMilestoneIndex() const = 0;  // the one that the bar showed last
  virtual std::int32_t MilestonesCompletedInUpdate() const = 0;
  virtual std::int64_t GetSeasonTokenBalance() const = 0;
  virtual std::int64_t GetMilestoneRequiredTokens(std::int32_t milestone) const = 0;
  virtual void OnDailyViewProgressCompleted() = 0;  // the bar has caught up

  virtual const VSLSpriteOverrideMap& SpriteOverrides() const = 0;
  // None when it can't be had.
  virtual Task<Ref<IVSLSeasonPassTab>> GenerateSeasonPassTabComponent(Ref<Node> parent) = 0;
  virtual void ShowCollectPopup(bool autoShow, Callback<> opened = {}, Callback<> closed = {}) = 0;

  Callback<> SeasonPassRewardsCollected, OnSeasonPassModelUpdatedMessage, PurchasePassSuccessMessage;
  Callback<VSLPurchaseTrigger> PurchasePassButtonClicked;  // the popup calls it; the tab offers the pass
};

}  // namespace Vostrel
