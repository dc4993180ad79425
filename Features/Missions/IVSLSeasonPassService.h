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
  // The player turns to the tab, or away from it.
  virtual void OnTabFocusChanged(bool isFocused) = 0;
  virtual void ClearAllTooltips() = 0;
  // For the tutorial: runs the bar up to a milestone.
  virtual Routine ShowSliderProgressAsync(std::int32_t milestone, bool isMystery, bool isFtue) = 0;
};

// A season of milestones, reached with the tokens that missions give. Features/SeasonPass provides it; the missions ask
// with FindService and work without it.
class IVSLSeasonPassService : public virtual IVSLBaseService {
 public:
  // False while no season runs.
  virtual bool IsEnabled() const = 0;
  virtual bool HasPass() const = 0;
  virtual bool IsLastDay() const = 0;
  virtual std::int64_t SecondsLeft() const = 0;
  virtual std::int32_t GetIndicatorCount() const = 0;  // 1 when there are prizes to collect
  virtual const VSLSeasonPassModel& Model() const = 0;

  // ---- For the bar over the missions
  virtual std::int32_t GetMilestoneCount() const = 0;         // without the mystery boxes
  virtual std::int32_t GetCurrentMilestoneIndex() const = 0;  // the milestone that the player works towards
  virtual std::int64_t GetSeasonTokenBalance() const = 0;     // tokens towards the current milestone
  virtual std::int64_t GetMilestoneRequiredTokens(std::int32_t milestone) const = 0;
  virtual std::optional<VSLItemBaseData> GetMilestonePrize(
      std::int32_t milestone) const = 0;  // premium with the pass; none for a mystery box

  // Puts the season's tab into `parent`. None without a season.
  virtual Task<Ref<IVSLSeasonPassTab>> GenerateSeasonPassTabComponent(Ref<Node> parent) = 0;
  virtual void ShowCollectPopup(bool autoShow, Callback<> opened = {}, Callback<> closed = {}) = 0;
  virtual void ShowPassPurchasePopup(VSLPurchaseTrigger trigger) = 0;

  // Both return whether they succeeded. Collected prizes fly to their counters.
  virtual Task<bool> CollectPrizes() = 0;
  virtual Task<bool> StartPassPurchase(VSLPurchaseTrigger trigger) = 0;

  Callback<> OnSeasonPassModelUpdatedMessage;  // the season, its progress or its prizes have changed
  Callback<> SeasonPassRewardsCollected, PurchasePassSuccessMessage;
  Callback<VSLPurchaseTrigger> PurchasePassButtonClicked;  // the popup calls it; the tab offers the pass
  Callback<std::int64_t> OnSeasonPassTimerUpdate;          // seconds left; at 0 the missions' popup closes
};

}  // namespace Vostrel
