/*
 * Keeps the running season's state and works out from it what the views ask for. UpdateData
 * replaces the whole season and parts its milestones into the track and the mystery boxes, while
 * UpdateProgress and SetCollected change only counters and waiting prizes. The queries compute
 * their answers afresh on each call, and Find joins both milestone lists under one index.
 */
#include "Features/SeasonPass/VSLSeasonPassModel.h"

#include "Core/Helpers/Sum.h"
#include "Core/Helpers/VSLFormatters.h"
#include "Core/Items/VSLCurrencyDataExtensions.h"

namespace Vostrel {

void VSLSeasonPassModel::UpdateData(VSLSeasonPassResponse season) {
  _season = std::move(season);
  auto& all = _season.milestones;
  // Both groups keep the server's order. The returned range lies inside `all`, so the boxes are
  // copied out before they are erased there.
  const auto mysteries = std::ranges::stable_partition(all, [](const auto& milestone) { return !milestone.mystery; });
  _mysteryMilestones.assign(mysteries.begin(), mysteries.end());
  all.erase(mysteries.begin(), mysteries.end());
  _season.current_milestone = std::max(_season.current_milestone, 0);
  // The current milestone is raised to 0 first, as clamp needs an upper bound that isn't below the
  // lower one. With -1 reached and 5 collected, both become 0.
  _season.last_collected_milestone = std::clamp(_season.last_collected_milestone, 0, _season.current_milestone);
}

void VSLSeasonPassModel::UpdateProgress(const VSLDailyMissionsSeasonProgressUpdate& progress) {
  _season.current_milestone = std::max(progress.current_milestone, 0);
  _season.tokens_balance = progress.balance;
  _season.total_prizes = progress.total_prizes;
}

void VSLSeasonPassModel::SetCollected() {
  _season.total_prizes.free.clear();
  // Without the pass the premium prizes stay, so that they can be collected once it is bought.
  if (HasPass()) _season.total_prizes.premium.clear();
  _season.last_collected_milestone = _season.current_milestone;
}

const VSLSeasonPassMilestoneData* VSLSeasonPassModel::Find(std::int32_t milestone) const {
  if (milestone < 0) return nullptr;
  const auto index = static_cast<std::size_t>(milestone), count = Milestones().size();
  if (index < count) return &Milestones()[index];
  // With 10 milestones and 2 boxes, index 13 gives (13 - 10) % 2 = 1, the second box.
  return _mysteryMilestones.empty() ? nullptr : &_mysteryMilestones[(index - count) % _mysteryMilestones.size()];
}

float VSLSeasonPassModel::PartOfCurrent() const {
  const auto* current = Find(CurrentMilestone());
  // A requirement of 0 would otherwise be a division by zero. A balance of 30 with 120 required
  // gives 0.25.
  if (!current || current->tokens_required <= 0) return 0;
  return std::clamp(static_cast<float>(TokenBalance()) / static_cast<float>(current->tokens_required), 0.f, 1.f);
}

std::string VSLSeasonPassModel::MysteryBoxText() const {
  return Format(Metadata().mystery_box_tooltip_text_format, MilestonesAmount() - 1);
}

std::vector<VSLItemBaseData> VSLSeasonPassModel::PrizesToCollect() const {
  const auto& [free, premium] = CollectablePrizes();
  return HasPass() ? VSLCurrencyDataExtensions::AggregateRewards(free, premium) : free;
}

// The server tells only the sum of the waiting prizes, so milestones are counted back until it is used up. After a pass was
// bought, premium prizes wait at milestones before the last collected one.
std::int32_t VSLSeasonPassModel::FirstToCollect(bool isPremium) const {
  const auto amountOf = [](const std::vector<VSLItemBaseData>& prizes) {
    std::int64_t amount = 0;
    for (const auto& prize : prizes) amount = Sum(amount, prize.ItemAmount);
    return amount;
  };
  auto milestone = CurrentMilestone();
  constexpr std::int32_t kFarthestBack = 1000;
  // Boxes repeat without end and may have no prize of this kind, so the count back needs a limit.
  const auto first = std::max(milestone - kFarthestBack, 0);
  for (auto waiting = amountOf(isPremium ? CollectablePrizes().premium : CollectablePrizes().free); waiting > 0 && milestone > first;) {
    const auto* reached = Find(--milestone);
    // With milestone 5 current and 300 waiting, prizes of 100 at 4 and 200 at 3 use up the sum,
    // and 3 is returned. A negative amount counts as 0, so the sum never grows.
    if (reached) waiting -= std::max<std::int64_t>(amountOf(isPremium ? reached->premium_rewards : reached->free_rewards), 0);
  }
  return milestone;
}

std::vector<VSLItemBaseData> VSLSeasonPassModel::PremiumPrizesAhead() const {
  std::vector<VSLItemBaseData> prizes;
  // Covers the track only: a player who has come to the boxes gets an empty list. Find can't
  // return null within these bounds.
  for (std::int32_t i = CurrentMilestone(); i < MilestonesAmount(); ++i) {
    const auto& more = Find(i)->premium_rewards;
    prizes.insert(prizes.end(), more.begin(), more.end());
  }
  return VSLCurrencyDataExtensions::AggregateRewards(prizes);
}

}  // namespace Vostrel
