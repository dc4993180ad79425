#pragma once

#include "Features/SeasonPass/VSLSeasonPassData.h"

namespace Vostrel {

// The running season, which every view reads here.
class VSLSeasonPassModel {
 public:
  // ---- Changes
  void UpdateData(VSLSeasonPassResponse season);
  void UpdateProgress(const VSLDailyMissionsSeasonProgressUpdate& progress);
  void SetCollected();
  void SetPassPurchased() { _season.premium_purchased = true; }

  // ---- Milestones. Those of the track come first; the boxes after them repeat without end.
  const std::vector<VSLSeasonPassMilestoneData>& Milestones() const { return _season.milestones; }
  std::int32_t MilestonesAmount() const { return static_cast<std::int32_t>(_season.milestones.size()); }
  const VSLSeasonPassMilestoneData* Find(std::int32_t milestone) const;  // null if there is none
  std::int32_t CurrentMilestone() const { return _season.current_milestone; }
  std::int32_t LastMilestoneCollected() const { return _season.last_collected_milestone; }
  std::int64_t TokenBalance() const { return _season.tokens_balance; }
  float PartOfCurrent() const;  // 0 to 1
  std::string MysteryBoxText() const;

  // ---- Prizes
  const VSLCollectableSeasonPrizes& CollectablePrizes() const { return _season.total_prizes; }
  std::vector<VSLItemBaseData> PrizesToCollect() const;     // the free ones, and with the pass the premium ones too
  std::int32_t FirstToCollect(bool isPremium) const;        // the earliest milestone whose prize waits, else the current one
  std::vector<VSLItemBaseData> PremiumPrizesAhead() const;  // of the milestones still to come
  bool HasPrizesToCollect() const { return !PrizesToCollect().empty(); }

  // ---- The pass
  bool HasPass() const { return _season.premium_purchased; }
  const VSLCashierData& Cashier() const { return _season.cashier; }
  const VSLPricingOfferData* Offer() const { return Cashier().offers.empty() ? nullptr : &Cashier().offers.front(); }
  std::string PriceText() const { return Offer() ? Offer()->price.GetString() : ""; }

  const VSLSeasonPassMetaData& Metadata() const { return _season.metadata; }

 private:
  VSLSeasonPassResponse _season;
  std::vector<VSLSeasonPassMilestoneData> _mysteryMilestones;
};

}  // namespace Vostrel
