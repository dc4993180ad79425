#pragma once

#include "Core/Economy/VSLAfterPurchaseData.h"
#include "Core/Items/VSLItemBaseData.h"
#include "Core/Services/IVSLBaseService.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

class VSLSeasonPassModel;

// The track of milestones, as the missions' popup needs it.
class IVSLSeasonPassTab {
 public:
  virtual ~IVSLSeasonPassTab() = default;
  virtual Node& TabNode() const = 0;
  // The player turns to it or away. The first time it may still build itself.
  virtual void OnTabFocusChanged(bool isFocused) = 0;
  virtual void ClearAllTooltips() = 0;
  // For the tutorial: the way to the first milestone.
  virtual Routine ShowSliderProgressAsync(std::int32_t milestone, bool isMystery, bool isFtue) = 0;
};

// A season of milestones, reached with the tokens that missions give. It takes them from the missions service's
// OnCollectResponseFlow.
class IVSLSeasonPassService : public virtual IVSLBaseService {
 public:
  // False without a season, and then the numbers are 0: the missions do without it.
  virtual bool IsEnabled() const = 0;
  virtual bool HasPass() const = 0;
  virtual bool IsLastDay() const = 0;
  virtual std::int32_t GetIndicatorCount() const = 0;  // 1 when there are prizes to collect
  virtual const VSLSeasonPassModel& Model() const = 0;

  // ---- For the bar over the missions, which catches up with them by itself
  virtual std::int32_t GetMilestoneCount() const = 0;         // without the mysterious ones
  virtual std::int32_t GetCurrentMilestoneIndex() const = 0;  // that the player works towards
  virtual std::int64_t GetSeasonTokenBalance() const = 0;     // towards that one
  virtual std::int64_t GetMilestoneRequiredTokens(std::int32_t milestone) const = 0;
  virtual std::optional<VSLItemBaseData> GetMilestonePrize(std::int32_t milestone) const = 0;  // the player's best; none: a secret

  // Fills `parent`. None when it can't be had.
  virtual Task<Ref<IVSLSeasonPassTab>> GenerateSeasonPassTabComponent(Ref<Node> parent) = 0;
  virtual void ShowCollectPopup(bool autoShow, Callback<> opened = {}, Callback<> closed = {}) = 0;
  virtual void ShowPassPurchasePopup(VSLPurchaseTrigger trigger) = 0;

  // Both tell whether it was good. What was collected is the player's then, and flies to its counters.
  virtual Task<bool> CollectPrizes() = 0;
  virtual Task<bool> StartPassPurchase(VSLPurchaseTrigger trigger) = 0;

  Callback<> OnSeasonPassModelUpdatedMessage;  // any of the above has changed
  Callback<> SeasonPassRewardsCollected, PurchasePassSuccessMessage;
  Callback<VSLPurchaseTrigger> PurchasePassButtonClicked;  // the popup calls it; the tab offers the pass
  Callback<std::int64_t> OnSeasonPassTimerUpdate;          // seconds left; at 0 the missions' popup closes
};

}  // namespace Vostrel
